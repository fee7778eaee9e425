#include "Game/Scripts/FingerTip/PromptComtroller.h"

#include "Game/Scripts/Attention.h"
#include "Game/Scripts/Effects/Fade.h"
#include "Game/Scripts/FingerTip/PromptWay.h"
#include "Game/Scripts/TaskLine.h"
#include "core/Runtime/SceneManagement/SceneLoaderBase.h"

namespace Tavimor::Prompt {

void FingerPrompt::Play(const std::string& animation, bool loop) {
  _skeletonAnimation->SetEnabled(true);
  _skeletonAnimation->Set(0, animation, loop, 0);
}

void FingerPrompt::Reveal(std::string_view gesture) {
  _hand->SetActive(true);
  Tavimor::Reveal(*_hand, 0.2f);
  TaskLine::HandCame(gesture, _hand);
}

void FingerPrompt::Hide() {
  FadeOut(*_hand, 0.2f);
  _skeletonAnimation->Clear(0, 0);
  _skeletonAnimation->SetEnabled(false);
}

void PromptComtroller::OnEnabled() {
  _currentParametersPrompt = Get<ParametersPrompt>();
  Hear(_fingerPrompt->skeletonAnimation()->OnComplete,
       {this, &PromptComtroller::AnimationComplete});
  const auto sources =
      _itemHavePrompts.empty() ? FindAllInScenes<IHavePrompt>(Inactive::Include) : _itemHavePrompts;
  for (const auto& source : sources) AddSource(source);
}

void PromptComtroller::AddSource(Ref<IHavePrompt> source) {
  if (!source || std::find(_sources.begin(), _sources.end(), source) != _sources.end()) return;
  _sources.push_back(source);
  const auto asks = [this, source](Ref<ParametersPrompt> how, Ref<Transform> item, Vec3 position) {
    if (!live()) return;
    StartShowPrompt(how, item, position);
    _asker = source;
  };
  const auto stops = [this, source] {
    if (live() && (source == _asker || !_itemHavePrompts.empty())) StopShowPrompt();
  };
  source->StartShowPrompt += {this, asks};
  source->StopShowPrompt += {this, stops};
}

void PromptComtroller::StartShowPrompt(Ref<ParametersPrompt> parameters, Ref<Transform> item,
                                       Vec3 position) {
  StopShowPrompt();
  if (parameters && parameters != _currentParametersPrompt) {
    _touched = nullptr;  // another gesture is wanted now
    _currentParametersPrompt = parameters;
  }
  if (!_touched || item != _currentItem) _triesInVain = false;
  if (!_currentParametersPrompt) {
    return LogError(Describe(), ": nothing says how the finger is to be shown");
  }
  _currentItem = item;
  _currentPosition = position;

  _listener.emplace();
  const auto listen = [this](const Ref<DragDropSystem::IInput>& input) {
    if (!input) return;
    const auto touched = [this, input] {
      HeedTouch(dynamic_cast<Component&>(*input));
      HidePrompt();
    };
    input->OnTouched += {&*_listener, touched};
    input->OnEndTouched += {&*_listener, [this] { ShowPrompt(); }};
  };
  const auto& named = _currentParametersPrompt->ObjectsThatCanHidePrompt();
  const auto own = item ? item->Get<DragDropSystem::IInput>() : nullptr;
  std::ranges::for_each(named, listen);
  if (std::ranges::count(named, own) == 0) listen(own);
  ShowPrompt();
}

void PromptComtroller::StopShowPrompt() {
  _asker = nullptr;
  _listener.reset();  // also for a touch that is being told now, and has brought the next hint
  HidePrompt();
}

void PromptComtroller::HidePrompt() {
  _timer.Stop();
  if (_fingerPrompt) _fingerPrompt->Hide();
}

void PromptComtroller::ShowPrompt() {
  _currentRepeat = 0;
  _timer.Stop();
  _timer = StartRoutine(Timer());
}

// What still lies where the child touched it the last time was touched in vain then.
void PromptComtroller::HeedTouch(Component& thing) {
  constexpr float kSamePlace = 0.5f;  // units: some drift
  _triesInVain =
      _touched && _touched->live() && Distance(_touched->transform().position(), _lay) < kSamePlace;
  _touched = thing;
  _lay = thing.transform().position();
}

// Who tries again and again keeps the hand away. So the voice helps as if that had come, unless the
// thing is to be tapped, maybe many times.
void PromptComtroller::HelpWhoTriesInVain() {
  constexpr float kUsed = 0.3f;  // seconds in which one that was of use has brought another hint
  if (!_triesInVain || Fingers::AtPlay() || Attention::Untouched() < kUsed) return;
  _triesInVain = false;
  const bool isLeft = _listener && _touched && _touched->live();  // a slot may have taken it
  const std::string_view gesture = Gesture();
  if (isLeft && gesture.find("Tap") == gesture.npos) TaskLine::HandCame(gesture, nullptr);
}

Ref<PromptWay> PromptComtroller::Way() const {
  const auto way = _currentParametersPrompt->Get<PromptWay>();
  return way || !_currentItem ? way : _currentItem->Get<PromptWay>();
}

std::string_view PromptComtroller::Gesture() const {
  if (const auto way = Way()) return way->Gesture();
  return _currentParametersPrompt->NameAnimation();
}

void PromptComtroller::OnFrame() {
  HelpWhoTriesInVain();
  if (!_fingerPrompt || !_fingerPrompt->isShown() || IsItsTurn()) return;
  HidePrompt();
  ShowPrompt();
}

bool PromptComtroller::IsItsTurn() const {
  if (JXT::SceneLoaderBase::IsLoadingLevel()) return false;  // the child has chosen a way out
  const auto* asker = dynamic_cast<const Object*>(_asker.get());
  return Attention::IsFree() || (asker && Attention::IsWith(*asker));
}

Routine PromptComtroller::Timer() {
  const Ref<ParametersPrompt> how = _currentParametersPrompt;
  co_yield Seconds(how->Time());
  co_yield Until(
      [this] { return !Fingers::AtPlay() && IsItsTurn() && (!_asker || _asker->IsReady()); });
  if (_currentItem) _currentPosition = _currentItem->position();
  _fingerPrompt->transform().SetPosition(_currentPosition + how->OffsetPosition());
  const Ref<PromptWay> way = Way();
  _fingerPrompt->Play(way ? way->Animation() : how->NameAnimation(), how->Loop());
  co_yield EndOfFrame();
  _fingerPrompt->Reveal(Gesture());
  if (_asker) _asker->HandCame();
  if (way) co_yield way->Lead(_fingerPrompt->transform(), _currentItem, _currentPosition);
  for (; _currentItem; co_yield NextFrame()) {
    _fingerPrompt->transform().SetPosition(_currentItem->position() + how->OffsetPosition());
  }
}

void PromptComtroller::AnimationComplete() {
  ++_currentRepeat;
  if (_currentParametersPrompt->Loop() &&
      _currentRepeat < _currentParametersPrompt->CountRepeat()) {
    return;
  }
  HidePrompt();
  ShowPrompt();
}

}  // namespace Tavimor::Prompt
