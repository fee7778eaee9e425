#pragma once

#include "Game/Scripts/Effects/FinalParticle.h"
#include "Game/Scripts/WashTheFloors/Tools.h"

namespace Tavimor::WashTheFloors {

// One step of the cleaning: it slides in with its tool, and is done when its dirt is gone.
// Meanwhile a piece of that pulses now and then.
class Cleaner : public Component {
  SCENE(Cleaner, Component, _clean, _startPoint, _drag, AllClean, Activated)

 public:
  Event<> Activated, AllClean;

  void Show();

 private:
  void OnEnabled() override;
  void OnDisabled() override { _hint.Stop(); }
  void Arrive();
  void CountCleaned(Ref<SceneObject> piece);
  void GoOn();
  Routine Hint();

  std::vector<Ref<SceneObject>> _clean;  // what is left; each is an IWachRoomItem
  Ref<Transform> _startPoint;
  Maybe<DragCleaner> _drag;  // none for the urn
  RoutineHandle _hint;
};

// Urn, sponge and mop, one after another; then the gift.
class CleaningController : public Component {
  SCENE(CleaningController, Component, _finalParticle, _trashUrn, _sponge, _mop)

  void OnStarted() override { StartRoutine(CleanTheRoom()); }
  Routine CleanTheRoom();

  Ref<FinalParticle> _finalParticle;
  Ref<Cleaner> _trashUrn, _sponge, _mop;
};

}  // namespace Tavimor::WashTheFloors
