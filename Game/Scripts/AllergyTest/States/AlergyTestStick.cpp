#include "Game/Scripts/AllergyTest/States/AlergyTestStick.h"

#include "Game/Scripts/CharacterSelector.h"
#include "Game/Scripts/Effects/Fade.h"
#include "audio/AudioController.h"

namespace Tavimor::AlergyTest::States {

void AlergyTestStick::OnEnabled() {
  Hear(_testStick->OnEndTouched, {this, &AlergyTestStick::StartHelper});
  Hear(_testStick->OnDragged, {this, &AlergyTestStick::ActiveShadowStick});
}

void AlergyTestStick::OnStarted() {
  constexpr Vec3 kHalfAStick(0, -0.74f, 0);
  _slotTestStick->transform().SetPosition(CharacterSelector::s_instance->PlaceOf("MouthPoint") +
                                          kHalfAStick);
  _defaultScale = transform().localScale();
  StartHelper();
}

void AlergyTestStick::StartHelper() {
  ToDefault();
  _scaleTween = ScaleTo(transform(), _defaultScale * 1.125f, 1).Loops(kEndless);
  After(Seconds(2), {this, &AlergyTestStick::AskForTheFinger});
}

void AlergyTestStick::AskForTheFinger() {
  if (!_testStick->IsDelivered()) StartPrompt(*this);
}

void AlergyTestStick::ActiveShadowStick() {
  FadeIn(_slotTestStick->object());
  ToDefault();
}

void AlergyTestStick::ToDefault() {
  transform().SetLocalScale(_defaultScale);
  _scaleTween.Kill();
}

void AlergyTestStick::Delivered() {
  StopShowPrompt();
  transform().SetParent(nullptr);
  ToDefault();
}

Routine AlergyTestStick::JumpToTestTube() {
  ToDefault();
  AudioController::PlaySound("StickIntoTube");
  const Vec3 tube = _stickHolder->position();
  ScaleTo(transform(), 0.35f, 0.35f).Eased(Ease::InSine);
  co_yield JumpTo(transform(), tube + Vec3(-4, -0.5f, 0), 2, 1, 0.6f).Eased(Ease::InSine);
  ScaleTo(transform(), 0.4f, 0.4f).Eased(Ease::OutSine);
  co_yield JumpTo(transform(), tube + Vec3(0, 0.5f, 0), 5, 1, 0.6f).Eased(Ease::OutSine);
}

}  // namespace Tavimor::AlergyTest::States
