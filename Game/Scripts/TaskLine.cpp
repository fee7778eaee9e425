#include "Game/Scripts/TaskLine.h"

#include "Game/Scripts/Attention.h"
#include "Game/Scripts/Extensions/Extensions.h"
#include "Game/Scripts/Gifts.h"
#include "Game/Scripts/Items/ItemController.h"
#include "Game/Scripts/Routing.h"
#include "Game/Scripts/SayInstead.h"
#include "Game/Scripts/SceneSwitcher.h"
#include "Game/Scripts/UI/FinalHearts.h"
#include "audio/AudioController.h"
#include "audio/Takes.h"

namespace Tavimor {
namespace {

constexpr float kRarely = 60;  // seconds between two reminders, in the end
constexpr int kAtALoss = 3;    // wrong choices in a row
constexpr float kLapses = 10;  // seconds after which what the child tried to do is forgotten

const Program::RunOnLoad kTaskLine(Program::Moment::AfterFirstScene, 0, "TaskLine", [] {
  SceneObject::Make("TaskLine").Add<TaskLine>().object().KeepForever();
});

// The yellow buttons' lines say so too, but are repeated by those who show them.
bool SaysWhatToDo(const std::string& line) {
  static const auto kTasks =
      Resources::ReadJson("Tasks").value_or(Json::array()).get<std::set<std::string>>();
  return kTasks.contains(line);
}

// What the voice says of a gesture of the hand; nothing of those that only point.
std::string LineAbout(std::string_view gesture) {
  static const std::map<std::string_view, const char*> kLines{
      {"Tap", "how-tap"},
      {"TapDown", "how-tap"},
      {"Double_Tap", "how-tap"},
      {"Carry", "how-carry"},
      {"CarryAndStay", "how-carry"},
      {"Clean", "how-rub"},
      {"SwipeRight_Left", "how-rub"},
      {"LongHold", "how-hold"},
  };
  const auto found = kLines.find(gesture);
  return found == kLines.end() ? "" : found->second;
}

JXT::Audio::AudioStreamContainer& SpokenLines() {
  return *AudioController::GetGroup(JXT::StreamGroup::VOICE);
}

}  // namespace

void TaskLine::HandCame(std::string_view gesture, Ref<SceneObject> hand) {
  const bool isSeen = !hand || Extensions::IsVisible(hand->transform());
  if (isSeen) Attention::Shown();
  _how = isSeen ? LineAbout(gesture) : "";
  _hand = hand;
  _sinceTry = 0;
  ++_hands;
  _still = 0;
  const bool isEnough = _hands > 1 || _told[_line] > 1;
  if (isEnough && IsDue()) SayAgain();
}

void TaskLine::TappedInVain() {
  _sinceTry = 0;
  _inVain = _hands == 0 || _ago >= kRarely;
}

bool TaskLine::ChoseWrongly() {
  if (_again) return true;
  ++_wrong;
  _sinceWrong = 0;
  const bool isTime = _wrong >= kAtALoss && Attention::Silent() > 0;
  if (!isTime || _line.empty() || !IsDue()) return false;
  TellAgain();
  return true;
}

void TaskLine::ChoseRightly() { _wrong = 0; }

void TaskLine::Forget() {
  _line.clear();
  _wrong = 0;
}

void TaskLine::Remind(const std::string& line) {
  if (_line.empty() && _told.contains(line)) _line = line;  // it was only withdrawn
  const bool hasTapped = Attention::Untouched() < 1;        // else a hand has come
  if (hasTapped && _how == "how-tap") _how.clear();
  if (_line != line) {
    SayInstead(line);
  } else if (IsDue() && Attention::Silent() > 0) {
    TellAgain();
  }
}

void TaskLine::Expect(const std::string& line) { _line = line; }

void TaskLine::Shorten(const std::string& line) {
  _told[line] = _told[_line];
  _line = line;
}

void TaskLine::Withdraw(const std::string& line) {
  if (_line == line) Forget();
}

void TaskLine::OnEnabled() {
  Hear(Scene::ActiveChanged(), &TaskLine::BeginScene);
  Hear(Fingers::Tapped(), [] { _isTap = true; });
  Hear(Fingers::Swiped(), [] { _isTap = false; });
  Hear(DirectionPharmacy::OnMakeRecipe, &TaskLine::Forget);
  for (auto* end : {&ItemController::AllItemEndedWork, &SwitchSceneAfterGift::Earned,
                    &SwitchSceneAfterGift::SwitchSceneWithGift, &FinalHeartsPanel::OnShowHeart}) {
    Hear(*end, &TaskLine::Forget);
  }
  const auto leave = [] {  // the child has done what the voice is still asking for, or won't do it
    for (const PlayingSound& voice : _voices) {
      const auto line = voice.Clip();
      if (line && JXT::Audio::LineOf(*line) == _line) voice.FadeVolume(0, 0.3f);
    }
    Forget();
  };
  Hear(SceneSwitcher::SceneSwitched, {this, leave});
}

void TaskLine::BeginScene() {
  Forget();
  _told.clear();
  _unheeded = 0;
  _still = 0;
}

void TaskLine::OnFrame() {
  constexpr float kWithoutHand = 15;  // seconds
  _ago += Time::Delta();
  _still += Time::Delta();
  _sinceWrong += Time::Delta();
  if (_sinceWrong > kLapses) _wrong = 0;
  _sinceTry = _hand && _hand->activeInScene() ? 0 : _sinceTry + Time::Delta();
  HeedFingers();
  HeedVoices();
  if (_still >= kWithoutHand && IsDue()) SayAgain();
}

// After a touch in vain it has been still for as long as before it.
void TaskLine::HeedFingers() {
  constexpr double kTogether = 0.1;  // seconds; after that long it is no finger of the same hand
  if (Fingers::AtPlay()) {
    const double ago = Time::RealNow() - std::exchange(_touchedAt, Time::RealNow());
    if (!std::exchange(_touches, true) && ago > kTogether) _stillBefore = _still;
    _still = 0;
    _unheeded = std::min(_unheeded, 1);
  } else if (Fingers::Count() == 0 && std::exchange(_touches, false) &&
             std::exchange(_inVain, false)) {
    _still = _stillBefore;
  }
}

void TaskLine::HeedVoices() {
  const bool rejoiced = std::exchange(_rejoices, AudioController::IsSoundPlaying("PatientJoi"));
  if (_rejoices && !rejoiced) Forget();
  const auto before = std::exchange(_voices, SpokenLines().GetAllPlaying());
  for (const PlayingSound& voice : _voices) {
    _still = 0;
    const auto line = voice.Clip();
    if (line && std::ranges::count(before, voice) == 0) Learn(JXT::Audio::LineOf(*line));
  }
}

void TaskLine::Learn(const std::string& line) {
  if (!SaysWhatToDo(line)) return;
  _saidHow = line.starts_with("how-");
  const bool isNew = line != _line && !_saidHow;
  if (isNew) {
    _line = line;
    _how.clear();
    _unheeded = 0;
  }
  ++_told[_line];
  ++_unheeded;
  _ago = 0;
  _hands = 0;
  _wrong = 0;
}

bool TaskLine::IsDue() {
  constexpr int kEnough = 3;
  constexpr float kSoon = 10, kLater = 30;  // seconds
  const auto told = _told.find(_line);
  const int times = told == _told.end() ? 0 : told->second;
  return _unheeded < kEnough && _ago >= (times < 2 ? kSoon : times == 2 ? kLater : kRarely);
}

void TaskLine::SayAgain() {
  if (!_line.empty() && Attention::IsQuiet(0)) TellAgain();
}

void TaskLine::TellAgain() {
  const int enough = _isTap && !_hand ? 1 : 2;
  const bool triesTo = !_how.empty() && _sinceTry < kLapses && _wrong < kAtALoss;
  const bool saysHow = triesTo && !_saidHow && _told[_line] >= enough;
  _again = AudioController::PlayVoice(saysHow ? _how : _line);
}

}  // namespace Tavimor
