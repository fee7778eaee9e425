#pragma once

#include "Game/Scripts/Infection/Icons.h"
#include "audio/PlayingSound.h"

// Those who help in the room of the vaccination.
namespace Tavimor::Infection {

// A helper that walks in straight lines, one walk at a time.
class RoomCat : public Component {
  SCENE(RoomCat, Component, _animator)

 protected:
  // The steps end with the walk; the answer is the way.
  Tween Walk(const char* trigger, const Tween& way, PlayingSound steps = nullptr);

  Ref<Animator> _animator;

 private:
  Tween _way;
};

// Holds the open box during the search, and takes it away.
class PimsyFindIntrument : public RoomCat {
  SCENE(PimsyFindIntrument, RoomCat, _target)

 public:
  static inline Event<> OnMoveBack;  // it is gone

 protected:
  void OnEnabled() override;
  void OnStarted() override { StartRoutine(MoveToTarget()); }

 private:
  Routine MoveToTarget();
  void MoveBack() { StartRoutine(MoveBackDelay()); }
  Routine MoveBackDelay();

  Ref<Transform> _target;
  Vec3 _startPos{0};
};

// Comes back with the full box, and puts it on the table when the bacteria are gone.
class PimsyInfection : public RoomCat {
  SCENE(PimsyInfection, RoomCat, _rootPimsy, _rotation, _box, _boxOnTable, _sceneCenter, _tablePos,
        _backgroundPoint)

 public:
  static inline Event<> OnReachesTable;  // the box has landed

 protected:
  void OnEnabled() override;

 private:
  void EnterScene();
  void PlaceBoxToTable() { StartRoutine(MoveBox()); }
  Routine MoveBox();
  Routine ExitScene();

  Ref<Transform> _rootPimsy;
  float _rotation = 0;  // for the animator
  Ref<Transform> _box, _boxOnTable;
  Ref<Transform> _sceneCenter, _tablePos, _backgroundPoint;  // where it waits, puts down and leaves
};

// Looks in at the beginning. The scene starts both of its walks.
class PimsyController : public RoomCat {
  SCENE(PimsyController, RoomCat, _pimsy, _pimsyRootAnimation, MoveToCenter, MoveBack)

 public:
  static inline Event<> OnStandInCenter, OnCompleteMoveBack;

  void MoveToCenter();
  void MoveBack();

 protected:
  int StartOrder() const override { return -1; }  // before whatever sends it on its way
  void OnStarted() override { _startPoint = _pimsy->position(); }

 private:
  Ref<Transform> _pimsy;
  Ref<SceneObject> _pimsyRootAnimation;  // switched off at the end
  Vec3 _startPoint{0};
};

// A sheet on the table; tapped, it flies to the wall.
class PimsyPaper : public Component, public IPointerClick, public IClickWhenCarried {
  SCENE(PimsyPaper, Component, _paperOnTheWall, _root)

 public:
  static inline Event<> OnClickPaper;  // from now on it can be tapped

 protected:
  void OnEnabled() override;
  void OnPointerClick(PointerEvent&) override;

 private:
  void ActivatePaper();
  Routine FlyToWall();

  Ref<Transform> _paperOnTheWall;  // takes its place there
  Ref<Transform> _root;            // its parent on the way
  bool _isInteractive = false;
};

// Fills the cloud of the peeking cat with what is wanted next, while nobody sees it.
class PimsyCloudHolder : public Component {
  SCENE(PimsyCloudHolder, Component, _cloudItems, _pimsy, _vaccinesHolder)

 protected:
  void OnEnabled() override;

 private:
  void RefreshCloud(InstrumentsIdenteficator& current, InstrumentsIdenteficator& next);
  void ShowVaccine() { StartRoutine(RefreshWithDelay()); }
  Routine RefreshWithDelay();
  void EnableItem(Ref<InstrumentsIdenteficator> item);

  std::vector<Ref<InstrumentsIdenteficator>> _cloudItems;  // the vaccines' icons too
  Ref<SceneObject> _pimsy;                                 // active while it peeks
  Ref<VaccinesHolder> _vaccinesHolder;
  Ref<InstrumentsIdenteficator> _wanted;  // none: the vaccine
};

}  // namespace Tavimor::Infection
