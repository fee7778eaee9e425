#pragma once

#include "Game/Scripts/CameraTools.h"
#include "Game/Scripts/CharacterSelector.h"
#include "Game/Scripts/Masseur/MasseurCats.h"

namespace Tavimor::Masseur {

// Gives the steps their turns, and then sends the patient for an ointment. The first step, the
// water, begins by itself.
class MasseurController : public Component {
  SCENE(MasseurController, Component, masseurItems)

 public:
  static inline Event<> OnCompleteLevel;

 private:
  void OnEnabled() override;
  void EnableNextMasseurItem();
  Routine ShowDiractionPanel();

  std::vector<Ref<MasseurItem>> masseurItems;
  size_t currentMasseurItemIndex = 0;
};

// Who bathes has no clothes on: its own fur, or skin, comes over them.
class Bather : public Component {
  SCENE(Bather, Component, _bare, _fur)

 public:
  void Undress();

 private:
  std::vector<Ref<SpriteRenderer>> _bare;  // switched off at first
  Ref<SpriteRenderer> _fur;                // has its colour
};

// The patient steps into the bath, sits up again, and rejoices at the end.
class CharacterAnimationSwitcher : public Component {
  SCENE(CharacterAnimationSwitcher, Component, _characterSelector, _pimsyGIverMasseur,
        OnRemoveFromBath)

 public:
  Event<> OnRemoveFromBath;

 private:
  void OnEnabled() override;
  void OnDisabled() override { _bathing.Stop(); }
  void Boutle_OnFill() { _bathing = StartRoutine(Bathe()); }
  Routine Bathe();
  void TakePose(AnimatorParameters pose, float height);
  void SetJoi();

  Ref<CharacterSelector> _characterSelector;
  Ref<PimsyGIverMasseur> _pimsyGIverMasseur;
  RoutineHandle _bathing;
};

// Water drips from the patient after the bath, until the towel wipes it.
class WaterDrops : public Component {
  SCENE(WaterDrops, Component, _animationSwitcher)

 private:
  void OnEnabled() override;
  void OnDisabled() override { _tween.Cancel(); }
  void AromaOil_OnAddAromaOil();
  void TowelWash() { Get<Particles>()->Stop(); }

  Ref<CharacterAnimationSwitcher> _animationSwitcher;
  DelayHandle _tween;
};

// Comes close for the bath, goes on to the towel, and shows the whole room again at the end.
class MasseurCameraConroller : public Component {
  SCENE(MasseurCameraConroller, Component, _cameraModificator, _borderChecker, _slave, _towel,
        _pimsyShakinIngridients, _pimsyGIverMasseur)

 private:
  void OnEnabled() override;
  void OnStarted() override { _startScale = Camera::Main()->size(); }

  void SetStartValue();
  void ZoomToSlave();
  void MoveToTowel();
  void ZoomToStart();
  Tween Move(Vec2 place);
  void Zoom(float size) { _cameraModificator->Zoom(size, 1, Ease::Linear); }

  Ref<CameraModificator> _cameraModificator;
  Ref<CameraBorderChecker> _borderChecker;
  Ref<Transform> _slave, _towel;  // the first is the ointment
  Ref<PimsyShakinIngridients> _pimsyShakinIngridients;
  Ref<PimsyGIverMasseur> _pimsyGIverMasseur;
  float _startScale = 5;
};

}  // namespace Tavimor::Masseur
