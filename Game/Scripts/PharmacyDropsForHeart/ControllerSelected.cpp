#include "Game/Scripts/PharmacyDropsForHeart/ControllerSelected.h"

#include "Game/Scripts/Effects/SwitchOff.h"
#include "Game/Scripts/Extensions/AnotherRandomIndex.h"
#include "Game/Scripts/PharmacyDropsForHeart/Prescription.h"
#include "Game/Scripts/Routing.h"
#include "Game/Scripts/SayInstead.h"
#include "Game/Scripts/ShowJoy.h"
#include "audio/AudioController.h"

namespace Tavimor::PharmacyDropsForHeart {

// --- Mixture ---

void Mixture::OnCreated() {
  _particle = GetInChildren<Particles>(Inactive::Include);
  _spriteRenderer = Get<SpriteRenderer>();
}

void Mixture::SetMixture(std::shared_ptr<Picture> sprite) {
  Sequence(this)
      .Then(ScaleTo(transform(), 0, 0.1f))
      .Call({this, [this, sprite] { _spriteRenderer->SetPicture(sprite); }})
      .Then(ScaleTo(transform(), 1, 0.1f));
}

void Mixture::OnPointerClick(PointerEvent&) {
  _particle->Play();
  MixtureSelected(*this);
}

// --- Sheet ---

void Sheet::SetSheet(Mixture& wanted) {
  HidePicture().OnDone({this, [this, bottle = Ref<Mixture>(wanted)] {
                          _index = bottle->Index();
                          ShowPicture(bottle->Sprite(), 0.7f);
                        }});
}

void Sheet::SetSheet(std::shared_ptr<Picture> tick) {
  _transformMixtureOnSheet->object().SetActive(true);
  HidePicture().OnDone({this, [this, tick] {
                          _transformMixtureOnSheet->SetLocalPosition({0.38f, -2.35f, 0});
                          ShowPicture(tick, 1.3f);
                        }});
}

Tween Sheet::HidePicture() {
  _animator->SetTrigger("Shake");
  AudioController::PlaySound("Drop");
  KillTweens(*_transformMixtureOnSheet);
  return ScaleTo(*_transformMixtureOnSheet, 0, 0.5f);
}

void Sheet::ShowPicture(std::shared_ptr<Picture> picture, float scale) {
  _transformMixtureOnSheet->Get<SpriteRenderer>()->SetPicture(std::move(picture));
  ScaleTo(*_transformMixtureOnSheet, scale, 0.5f);
  _particle->Play();
}

void Sheet::Drop() {
  _index.reset();
  _animator->SetTrigger("Drop");
  AudioController::PlaySound("SheetFall");
  After(Seconds(2), SwitchOff(*this));
}

// --- ControllerSelected ---

void ControllerSelected::OnEnabled() {
  Hear(DropstForHeartPimsyController::SheetOnCupboard, {this, &ControllerSelected::ActivateSheet});
  Hear(Mixture::MixtureSelected, {this, &ControllerSelected::CheakCorrectSelect});
}

void ControllerSelected::ActivateSheet() {
  if (_indexSheet++ >= 0) {
    _currentSheet->Drop();
    --_countNeedMixtures;
  }
  MixedMixtures();
  StartRoutine(EnableNextSheet());
}

// The last picture stays with the last bottle.
void ControllerSelected::MixedMixtures() {
  auto left = _spritesForMixture;
  for (const auto& mixture : _mixtures) {
    const int index = Random::Range(0, static_cast<int>(left.size()) - 1);
    mixture->SetMixture(left.at(index));
    left.erase(left.begin() + index);
  }
}

Routine ControllerSelected::EnableNextSheet() {
  co_yield Seconds(0.5f);
  _currentSheet = _sheets.at(_indexSheet);
  _currentSheet->object().SetActive(true);
  _randomMixture = AnotherRandomIndex(_mixtures, _randomMixture);
  Mixture& wanted = *_mixtures.at(_randomMixture);
  _currentSheet->SetSheet(wanted);
  StartPrompt(wanted, Get<ParametersPrompt>());
  SelectedCorrectMixture();
}

void ControllerSelected::CheakCorrectSelect(Mixture& tapped) {
  if (!_currentSheet) return;
  if (!_currentSheet->Index()) return TouchAnswers::Use();  // between two sheets
  if (_praised == &tapped && AudioController::IsSoundPlaying("qm_hosp-15")) {
    return TouchAnswers::Use();  // it was tapped twice
  }
  if (tapped.Index() != _currentSheet->Index() || !_isActive) {
    SayNo();
    return;
  }
  StopShowPrompt();
  TaskLine::ChoseRightly();
  SayInstead("qm_hosp-15");
  _praised = tapped;
  AudioController::PlaySound("Click");
  if (_indexSheet <= _countNeedMixtures) return ActivateSheet();

  PlayJoySound("Tadam");
  _currentSheet->SetSheet(_correctFlag);
  AllMixtureSelecteed();
  StartRoutine(EnabledNextScene());
}

Routine ControllerSelected::EnabledNextScene() {
  _isActive = false;
  PharmacySceneSwither::MedicineMade();
  ShowJoy(*CharacterSelector::s_instance->characterAnimatorController(), AnimatorParameters::Joi);
  co_yield Seconds(3);
  PharmacySceneSwither::PharmacySceneEnded();
}

}  // namespace Tavimor::PharmacyDropsForHeart
