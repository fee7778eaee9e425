#pragma once

namespace JXT {

// What the camera shows of the world. All of it needs a camera in the scene.
class GetScreen {
 public:
  // The main one, else one named "Main Camera", else any; none if there is none.
  static Ref<Camera> FindCamera();

  static float left() { return View().min.x; }
  static float right() { return View().max.x; }
  static float bottom() { return View().min.y; }
  static float top() { return View().max.y; }
  static float width() { return View().size().x; }
  static float height() { return View().size().y; }

  static Vec3 MinWorld(const Camera& cam);
  static Vec3 MaxWorld(const Camera& cam);
  static Vec3 ScreenToWorldPoint(Vec2 point) { return FindCamera()->ScreenToWorld(point); }
  static Vec2 WorldToScreenPoint(Vec3 point) { return FindCamera()->WorldToScreen(point); }

 private:
  static Box View() { return FindCamera()->view(); }
};

}  // namespace JXT
