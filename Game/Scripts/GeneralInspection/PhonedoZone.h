#pragma once

#include "Game/Scripts/Effects/Fade.h"
#include "Game/Scripts/UI/UIPhonendoZoneSlider.h"
#include "audio/PlayingSound.h"
#include "engine/physics/Physics.h"

namespace Tavimor::GeneralInspection {

// A second of stars, from the particles beside it; then its mark stays.
class PhonedoParticle : public Component {
  SCENE(PhonedoParticle, Component, _mark, Play)

 public:
  void Play();

 private:
  Routine Stop();

  Ref<SceneObject> _mark;
};

// A bright spot on the chest. The bar fills while the phonendoscope rests on it.
class PhonedoZone : public Component, public ITouch {
  SCENE(PhonedoZone, Component, _boom, phonendoZoneSlider)

 public:
  static inline Event<> OnCompletePhonedoZoneProgress;

 protected:
  void OnEnabled() override;
  void OnDisabled() override { _pulse.Kill(); }
  void OnTouchBegan(Collider& other) override;
  void OnTouching(Collider& other) override;
  void OnTouchEnded(Collider&) override;

 private:
  Ref<PhonedoParticle> _boom;  // not below the zone, which is hidden as soon as it is complete
  Ref<UIPhonendoZoneSlider> phonendoZoneSlider;
  PlayingSound _inspectionSound;
  int _steps = 0;  // of physics, with the phonendoscope on it
  bool isProgressComplete = false;
  Tween _pulse;
};

// Shows the zones one after another, and tells what was heard after the last.
class PhonedoZoneController : public Component {
  SCENE(PhonedoZoneController, Component, phonedoZones, _slider)

 public:
  static inline Event<bool> OnGetRezultsPhonedoProcess;  // whether it is a cough; comes first
  static inline Event<> OnCompletePhonedoProcess;

 protected:
  void OnEnabled() override;

 private:
  void EnableFirstZone() { FadeIn(phonedoZones.at(countOfPassedZones)->object()); }
  void EnableNextPhonedoZone();

  static inline bool _isGood = false;  // the next result; they take turns as long as the game runs

  std::vector<Ref<PhonedoZone>> phonedoZones;
  Ref<UIPhonendoZoneSlider> _slider;  // comes with the phonendoscope, and goes when all is heard
  size_t countOfPassedZones = 0;
};

}  // namespace Tavimor::GeneralInspection
