#pragma once

// The three lanes, numbered from the top, and the taps and swipes that choose among them.
namespace Game::AmbulanceRoad {

constexpr int kLanes = 3;

inline int LayerOfLane(int lane) { return Layers::Number(Join("Line_", lane)); }
inline std::string SortingOfLane(int lane) { return Join("Line", lane); }

// What takes the ambulance's shadow. Of several the highest number wins.
struct IRaycastable {
  virtual ~IRaycastable() = default;
  virtual int RaycastIndex() const = 0;
};

namespace TouchControl {

// What takes a tap on the road. Of several the highest number wins.
struct ITouchable {
  virtual ~ITouchable() = default;
  virtual int TouchIndex() const = 0;
};

// Turns gestures into events. Those that begin on the interface don't count.
class TouchController : public Component {
  SCENE(TouchController, Component, _layerMask)

 public:
  static inline Event<Ref<SceneObject>> OnTouchStart;  // none where nothing takes the tap
  static inline Event<> swipped_up, swipped_down;

 private:
  void OnEnabled() override;
  void Tap(const PointerEvent& finger);
  void Swipe(SwipeDirection direction);

  LayerMask _layerMask;
};

}  // namespace TouchControl

using TouchControl::ITouchable;
using TouchControl::TouchController;

// A lane: its y is where wheels stand.
class LineController : public Component, public ITouchable, public IRaycastable {
  SCENE(LineController, Component, touchIndex, raycastIndex, lineIndex, EnableCollider, TapOn)

 public:
  static inline Event<int> OnTap;

  int TouchIndex() const override { return touchIndex; }
  int RaycastIndex() const override { return raycastIndex; }
  void EnableCollider(bool enable);
  void TapOn() { OnTap(lineIndex); }

 private:
  void OnEnabled() override {
    Hear(TouchController::OnTouchStart, {this, &LineController::Touched});
  }
  void Touched(Ref<SceneObject> what);

  int touchIndex = 0, raycastIndex = 0, lineIndex = 0;
};

// Switches the lanes below it off while the ambulance changes between them.
class AllLinesController : public Component {
  SCENE(AllLinesController, Component, EnableLines)

 public:
  void EnableLines(bool enable);

 private:
  void OnEnabled() override;
  void Lock() { EnableLines(false); }
  void Unlock() { EnableLines(true); }
};

// An effect that belongs to one lane. No room uses it yet.
class EffectsController : public Component {
  SCENE(EffectsController, Component, ChangeObjLayer, ChangeRenderLayer)

 public:
  void ChangeObjLayer(int index) { object().SetLayer(LayerOfLane(index)); }
  void ChangeRenderLayer(const std::string& layerName) {
    Get<SortingGroup>()->SetSorting(layerName);
  }
};

}  // namespace Game::AmbulanceRoad
