#include "Game/Scripts/PharmacyMixture/Shelf.h"

#include "Game/Scripts/Effects/Afterimage.h"
#include "Game/Scripts/Effects/Fade.h"
#include "Game/Scripts/Effects/Pulse.h"
#include "Game/Scripts/Effects/TouchAnswers.h"
#include "Game/Scripts/PharmacyMixture/Search.h"
#include "Game/Scripts/TaskLine.h"
#include "audio/AudioController.h"

namespace PharmaryMixture {

void PromptClickMixture::OnCreated() {
  ShowPrompt += {this, [this](Ref<Tavimor::ParametersPrompt> how, Vec3 where) {
                   StartShowPrompt(how, nullptr, where);
                 }};
  HidePrompt += {this, [this] { StopShowPrompt(); }};
}

void PromptClickMixture::OnEnabled() {
  PromptController::OnEnabled();
  Activate(nullptr);
}

}  // namespace PharmaryMixture

namespace Tavimor::PharmaryMixture {

// --- BlinkingSprite ---

void BlinkingSprite::StartBlinking() {
  _blinkingTween = TintTo(*Get<SpriteRenderer>(), Colour().WithAlpha(0), 0.5f)
                       .Loops(kEndless, Loop::BackAndForth);
}

void BlinkingSprite::StopBlinking() {
  _blinkingTween.Kill();
  SpriteRenderer& light = *Get<SpriteRenderer>();
  FadeTo(light, 0, 0.2f).OnDone({&light, [&light] { light.SetEnabled(false); }});
}

// --- GroupMixtures ---

namespace {

// The answer is the bounce with which it sets off.
Tween SendBottle(Transform& bottle, Vec3 point) {
  return Bounce(bottle, bottle.localScale().x + 0.5f, 0.2f).OnDone({&bottle, [&bottle, point] {
                                                                      MoveTo(bottle, point, 2);
                                                                    }});
}

}  // namespace

Routine GroupMixtures::Leave(Action<> callback, Vec3 point) {
  Get<SortingGroup>()->SetOrder(15);
  const std::vector<SceneObject*> bottles = object().children();
  size_t index = 0;
  do {
    AudioController::PlaySound("Click");
    co_yield SendBottle(bottles.at(index)->transform(), point);
    co_yield Seconds(0.5f);
  } while (++index + 1 < bottles.size());
  AudioController::PlaySound("Click");
  callback();
  SendBottle(bottles.back()->transform(), point);
}

// --- MixtureToFind ---

void MixtureToFind::OnEnabled() {
  Hear(Magnifer::MagniferOnTargetMixture, {this, &MixtureToFind::Show});
}

void MixtureToFind::Show() {
  GoTo(5);
  After(Seconds(4), {this, [this] { GoTo(0); }});
}

void MixtureToFind::GoTo(int order) {
  constexpr float kChange = 0.3f;
  Transform& before = Afterimage(object(), kChange);
  FadeSprites(before.GetAllInChildren<class SpriteRenderer>(), 0, kChange);
  _spriteRenderer->SetOrder(order);
  Reveal(object(), kChange);
}

void MixtureToFind::Activate() {
  transform().SetParent(&object().root());
  SetCanClick(true);
  Get<Collider>()->SetEnabled(true);
  _scalingTween = PulseTo(transform(), 2.2f, 0.5f);
  ScaleTo(_spriteRenderer->transform(), 1, 0.5f);  // it was as small as the others
}

void MixtureToFind::OnPointerClick(PointerEvent&) {
  if (!_canClick) return;
  SetCanClick(false);
  _scalingTween.Kill();
  AudioController::PlaySound("Click");
  MixtureFound(*this);
  // It has another parent now, so the bounce is measured in the world.
  const float bounce = 2.3f / transform().parent()->worldScale().x;
  Bounce(transform(), bounce, 0.2f);
}

void MixtureToFind::SetCanClick(bool canClick) {
  _canClick = canClick;
  if (_hint) _hint->SetActive(canClick);
}

// --- Shelf ---

void Shelf::OnEnabled() {
  Hear(Magnifer::MagniferOnTargetMixture, {this, [this] { _isFound = _isTarget; }});
  Hear(Magnifer::MixtureFound, {this, &Shelf::MakeVisibletargetMixture});
  Hear(MixtureToFind::MixtureFound, {this, &Shelf::DisablePrompt});
}

void Shelf::Selected() {
  _isTarget = true;
  _blikSprite->object().SetActive(true);
  _blikSprite->StartBlinking();
  _mixtureToFind->object().SetActive(true);
  _mixtureToFind->SpriteRenderer().SetPicture(_mixtureSptite);
}

void Shelf::MakeVisibletargetMixture() {
  if (!_isTarget) return;
  _canClick = true;
  _blikSprite->StopBlinking();
  StartShowPrompt(Get<ParametersPrompt>(), _mixtureToFind->transform(), transform().position());
  AudioController::PlayVoice("qm_hosp-87");
}

void Shelf::MoveGroupMixture() {
  if (_isFound) TouchAnswers::Use();  // also while the magnifier or a group leaves
  if (!_canClick || _leaving || _indexGroupMixture >= _groupsMixtures.size()) return;
  _leaving = _groupsMixtures[_indexGroupMixture]->MoveOutScren(
      {this, &Shelf::NextGroupsMixturesActivate}, _positionOutScreen->position());
}

void Shelf::NextGroupsMixturesActivate() {
  if (++_indexGroupMixture == _groupsMixtures.size()) ActivateClickMixture();
}

void Shelf::ActivateClickMixture() {
  Get<Collider>()->SetEnabled(false);
  StopShowPrompt();
  Tavimor::TaskLine::Forget();
  _mixtureToFind->Activate();
}

}  // namespace Tavimor::PharmaryMixture
