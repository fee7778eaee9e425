#pragma once

#include "engine/drawing/Picture.h"
#include "engine/scene/Layers.h"
#include "engine/scene/Transform.h"

namespace engine {

// Shows the part of the world around it: `size` units above and below its middle.
class Camera : public Component {
  SCENE(Camera, Component, _size, _depth, _background, _layers)

 public:
  static Ref<Camera> Main();  // the live one on an object with the tag "MainCamera", else the first
  static std::vector<Ref<Camera>> All();  // the live ones, in drawing order

  float size() const { return _size; }
  void SetSize(float size) { _size = size; }
  float depth() const { return _depth; }  // lower ones draw first
  void SetDepth(float depth) { _depth = depth; }
  float aspect() const;  // width by height
  Box view() const;      // what it shows of the world

  // Screen points are pixels from the lower left; view points 0..1.
  Vec3 ScreenToWorld(Vec2 screen) const;  // at z 0
  Vec2 WorldToScreen(Vec3 world) const;
  Vec2 WorldToView(Vec3 world) const;
  Vec3 ViewToWorld(Vec2 view) const;

  // Draws into a picture in place of the screen, afresh in each frame. Who still holds the picture
  // when the camera turns back to the screen keeps what it saw last.
  std::shared_ptr<Picture> DrawInto(int width, int height);
  void DrawToScreen();

  Colour background() const { return _background; }
  void SetBackground(Colour colour) { _background = colour; }

  const std::shared_ptr<Picture>& target() const { return _target; }
  bool Shows(const SceneObject& object) const;  // by its layer
  Mat4 toPixels() const;                        // from the world to pixels from the lower left
  Vec2 pixels() const;                          // the size of what it draws on

 private:
  void OnEnabled() override;
  void OnDisabled() override;

  float _size = 5;
  float _depth = 0;
  Colour _background{0, 0, 0, 0};  // drawn first; an invisible one leaves what is there
  LayerMask _layers{~0u};          // it shows only these
  std::shared_ptr<Picture> _target;
};

// Gets a call after the camera on its own object has drawn.
struct IAfterDraw {
  virtual ~IAfterDraw() = default;
  virtual void OnDrawn() = 0;
};

namespace Screen {
Vec2 Size();  // in pixels
void SetSize(int width, int height);
Box SafeArea();  // in pixels
void SetSafeArea(Box area);
}  // namespace Screen

}  // namespace engine
