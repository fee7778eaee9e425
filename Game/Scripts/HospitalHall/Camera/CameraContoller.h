#pragma once

#include "Game/Scripts/HospitalHall/Floor/FloorStart.h"
#include "Game/Scripts/HospitalHall/Interaction/InteractiveObject.h"
#include "engine/physics/Physics.h"

namespace Tavimor::HospitalHall {

// Scrolls the view between the ends of the floor. It lies below the main camera, and its collider
// behind all others takes the drags that nothing else wants.
class CameraContoller : public InteractiveObject,
                        public IBeginDrag,
                        public IDrag,
                        public IEndDrag,
                        public IGivesWay {
  SCENE(CameraContoller, InteractiveObject, _liftPoint, _startPoint, _leftBorder, _rightBorder)

 public:
  static inline Ref<CameraContoller> s_instance;
  static inline Event<> OnStartMoveToLift, OnCompleteMoveToLift;

  bool isDrag() const { return _isDrag; }
  Transform& startPoint() const { return *_startPoint; }  // what is dropped lands at its height
  float leftBorder() const { return _leftBorder->position().x; }  // the ends of the floor
  float rightBorder() const { return _rightBorder->position().x; }
  Box floor() const { return {{leftBorder(), 0}, {rightBorder(), 0}}; }
  Box view() const { return _cameraMain->view(); }

  // All keep the view inside the floor.
  void MoveTo(Vec3 point) { Glide(point.x); }
  void MoveToLift();
  void BringBackTo(Vec3 point);        // if the child has scrolled away and does nothing any more
  void SetCameraPosition(Vec3 point);  // at once
  float MoveCamera(bool isRight);      // one frame's step; the answer is how far it went

  void OnBeginDrag(PointerEvent& event) override;
  void OnDrag(PointerEvent& event) override;
  void OnEndDrag(PointerEvent& event) override;

 private:
  void OnCreated() override;
  void OnFrame() override;
  Tween Glide(float x);
  float Inside(float x) const;
  float x() const { return _cameraMain->transform().position().x; }
  void SetX(float x);

  Ref<Transform> _liftPoint;  // where the camera stands to show the lift and its buttons
  Ref<Transform> _startPoint, _leftBorder, _rightBorder;
  Ref<Camera> _cameraMain;
  bool _isDrag = false;
  float _drawn = 0;           // how far the finger has just drawn it; 0 once that rests
  float _targetPosition = 0;  // to which it runs on when the finger has gone
  float _speed = 0;           // with which it does
  Tween _speedTween;
  bool _isBroughtBack = false;  // since the last touch; two hands would draw it to and fro
};

// Lets a floor open with the lift's board whole at the left edge. On a screen that is too narrow
// for that and for what must be seen too, the view begins beside the board, which is never cut.
class OpeningView : public Component {
  SCENE(OpeningView, Component, _board, _mustShow)

 private:
  int StartOrder() const override { return kOpenView; }
  void OnStarted() override;

  Ref<SpriteRenderer> _board;
  Maybe<Transform> _mustShow;
};

// Keeps the box beside it as large as the view.
class CameraColliderFitter : public Component {
  SCENE(CameraColliderFitter, Component)

 private:
  void OnCreated() override { _boxCollider2D = Get<BoxCollider>(); }
  void OnFrame() override;

  Ref<BoxCollider> _boxCollider2D;
};

// A drag that begins on something below it, and that this has no use for, scrolls the hall.
class ScrollsHall : public Component,
                    public IBeginDrag,
                    public IDrag,
                    public IEndDrag,
                    public IGivesWay {
  SCENE(ScrollsHall, Component)

 private:
  void OnBeginDrag(PointerEvent& event) override;
  void OnDrag(PointerEvent& event) override { CameraContoller::s_instance->OnDrag(event); }
  void OnEndDrag(PointerEvent& event) override { CameraContoller::s_instance->OnEndDrag(event); }
};

// While the thing beside it is carried at an edge of the screen, the hall scrolls and takes it
// along. Over what would take it, the hall waits before that, or it would slide away from under it,
// but for at the very edge. At the floor's end the thing is pushed back and dropped.
class BorderChecker : public InteractiveObject {
  SCENE(BorderChecker, InteractiveObject, _dropsAtTheEnd)

 private:
  void OnCreated() override { _objectInput = Get<DragingObject>(); }
  void OnFrame() override;

  bool _dropsAtTheEnd = true;  // not for what may be handed out there
  Ref<DragingObject> _objectInput;
  float _waited = 0;  // seconds, since the thing has come to the edge
};

// Keeps its object a unit inside the two borders. No room uses it yet.
class BorderReturner : public Component {
  SCENE(BorderReturner, Component, _leftBorder, _rightBorder)

 private:
  void OnFrame() override;

  Ref<Transform> _leftBorder, _rightBorder;
};

inline void PutAtX(Transform& thing, float x) { thing.SetPosition(Vec2(x, thing.position().y)); }

}  // namespace Tavimor::HospitalHall
