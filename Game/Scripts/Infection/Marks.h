#pragma once

#include "Game/Scripts/CharacterSelector.h"

// The places on the patient where the treatment goes. All patients stand on one rig, so the scene
// gives them by the names of its parts.
namespace Tavimor::Infection {

// Knows the arm of the patient on stage.
class SilhoueteController : public Component {
  SCENE(SilhoueteController, Component, characterSelector, _boneName, _spriteName)

 public:
  static Ref<Transform> GetParentBone() { return m_silhoueteController->_patientBone; }
  static Ref<SpriteRenderer> GetSpriteRenderer() { return m_silhoueteController->_srPatient; }

 protected:
  void OnCreated() override { m_silhoueteController = this; }
  void OnStarted() override;

 private:
  static inline Ref<SilhoueteController> m_silhoueteController;

  Ref<CharacterSelector> characterSelector;
  std::string _boneName, _spriteName;  // where the marks hang; what the patch lies on
  Ref<Transform> _patientBone;
  Ref<SpriteRenderer> _srPatient;
};

// Knows where each patient gets its injection.
class HandsHolder : public Component {
  SCENE(HandsHolder, Component, _characterSelector, _handName)

 public:
  Ref<Transform> GetCharacterHand(Character patient) const;

 private:
  Ref<CharacterSelector> _characterSelector;
  std::string _handName;
};

// The skin below a rolled-up sleeve, in the colour of its hand.
class BareArm : public Component {
  SCENE(BareArm, Component, _hand)

 protected:
  void OnStarted() override { Get<SpriteRenderer>()->SetColour(_hand->colour()); }

 private:
  Ref<SpriteRenderer> _hand;
};

// Pulses where the held thing belongs. It is inactive when the scene loads.
class Silhouete : public Component {
  SCENE(Silhouete, Component, isChangeParent, _maxScale)

 protected:
  void OnEnabled() override;
  void OnDisabled() override;

  bool isChangeParent = true;  // it goes to the patient's arm

 private:
  float _maxScale = 3.2f;
  Vec3 _restScale{1};
  Tween _pulse;
};

// For the cotton, or the patch.
class CottonSilhouete : public Silhouete {
  SCENE(CottonSilhouete, Silhouete)
};

// For the syringe: over the vial, or beside the arm.
class SuringeSilhouete : public Silhouete {
  SCENE(SuringeSilhouete, Silhouete)

 protected:
  void OnEnabled() override;
};

}  // namespace Tavimor::Infection
