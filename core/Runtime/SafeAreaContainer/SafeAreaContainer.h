#pragma once

namespace JXT::Utility {

// Keeps its rectangle inside the part of the screen that no notch and no rounded corner covers.
class SafeAreaContainer : public Component {
  SCENE(SafeAreaContainer, Component, ignoreX, ignoreY)

 public:
  static Box SafeArea() { return Screen::SafeArea(); }  // in pixels
  // Its corners and its middle in the world.
  static Vec3 MinSafeAreaWorld();
  static Vec3 MaxSafeAreaWorld();
  static Vec3 CenterSafeAreaWorld();
  static float left() { return MinSafeAreaWorld().x; }
  static float bottom() { return MinSafeAreaWorld().y; }
  static float right() { return MaxSafeAreaWorld().x; }
  static float top() { return MaxSafeAreaWorld().y; }

  static void Refresh(RectTransform& rect, bool IgnoreX, bool IgnoreY);
  static void Refresh(Box safeArea, RectTransform& rect, bool IgnoreX, bool IgnoreY);

 private:
  int StartOrder() const override { return -950; }  // after the canvas, before what it holds
  void OnCreated() override;
  void OnFrame() override { Follow(); }
  void Follow();

  bool ignoreX = false, ignoreY = false;  // whole width, whole height
  Ref<RectTransform> container;
  Box lastSafeArea;
};

// Puts its object at an edge or in the middle of the safe area, or of the camera's view.
// No room uses it yet.
class SafeAreaAlignment : public Component {
  SCENE(SafeAreaAlignment, Component, awakeApply, relativeSafeArea, vAlign, hAlign, xOffset,
        yOffset, SetAlignment)

 public:
  enum class vAlignment { none, top, center, bottom };
  enum class hAlignment { none, left, center, right };

  void SetAlignment();

 private:
  void OnCreated() override;
  void OnStarted() override;

  bool awakeApply = true;  // when it is created, else when it starts
  bool relativeSafeArea = true;
  vAlignment vAlign = vAlignment::none;
  hAlignment hAlign = hAlignment::none;
  float xOffset = 0, yOffset = 0;  // units
};

}  // namespace JXT::Utility
