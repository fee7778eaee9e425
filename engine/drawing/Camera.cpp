#include "engine/drawing/Camera.h"

#include <glm/gtc/matrix_transform.hpp>

#include "engine/drawing/Drawing.h"
#include "engine/drawing/ScreenPainter.h"

namespace engine {
namespace {

std::vector<Camera*>& Live() {
  static std::vector<Camera*> cameras;
  return cameras;
}

// What a camera draws into: empty until something is drawn, and a picture like any other once the
// camera has turned away from it.
class DrawnPicture : public Picture {
 public:
  DrawnPicture(int width, int height) : Picture("Drawn", {width, height}) {}
  Pixels Render(float) const override { return _pixels; }
  void Keep(Pixels pixels) { _pixels = std::move(pixels); }

 private:
  Pixels _pixels;
};

}  // namespace

void Camera::OnEnabled() { Live().push_back(this); }
void Camera::OnDisabled() { std::erase(Live(), this); }

Ref<Camera> Camera::Main() {
  for (Camera* camera : Live()) {
    if (camera->object().tag() == "MainCamera") return camera;
  }
  return Live().empty() ? nullptr : Live().front();
}

std::vector<Ref<Camera>> Camera::All() {
  std::vector<Ref<Camera>> all(Live().begin(), Live().end());
  std::stable_sort(all.begin(), all.end(), [](const Ref<Camera>& a, const Ref<Camera>& b) {
    return a->depth() < b->depth();
  });
  return all;
}

Vec2 Camera::pixels() const { return _target ? _target->size() : Screen::Size(); }
float Camera::aspect() const { return pixels().x / pixels().y; }

Box Camera::view() const {
  const Vec2 middle(transform().position()), half(_size * aspect(), _size);
  return {middle - half, middle + half};
}

Vec3 Camera::ScreenToWorld(Vec2 screen) const { return ViewToWorld(screen / pixels()); }
Vec2 Camera::WorldToScreen(Vec3 world) const { return WorldToView(world) * pixels(); }
Vec2 Camera::WorldToView(Vec3 world) const {
  const Box shown = view();
  return (Vec2(world) - shown.min) / shown.size();
}
Vec3 Camera::ViewToWorld(Vec2 at) const {
  const Box shown = view();
  return WithZ(shown.min + at * shown.size());
}

Mat4 Camera::toPixels() const {
  const Box shown = view();
  const Vec2 scale = pixels() / shown.size();
  return glm::translate(glm::scale(Mat4(1), Vec3(scale, 1)), WithZ(-shown.min));
}

bool Camera::Shows(const SceneObject& object) const { return _layers.Has(object.layer()); }

std::shared_ptr<Picture> Camera::DrawInto(int width, int height) {
  DrawToScreen();
  _target = std::make_shared<DrawnPicture>(std::max(1, width), std::max(1, height));
  return _target;
}

void Camera::DrawToScreen() {
  // Whoever still shows the picture keeps what the camera saw last.
  if (_target && _target.use_count() > 1) {
    Drawing& drawing = Drawing::Get();
    if (drawing.hasWindow()) {
      drawing.DrawAtOnce(*this);
    } else {
      static_cast<DrawnPicture&>(*_target).Keep(drawing.Capture(*this));
    }
  }
  _target = nullptr;
}

namespace Screen {
namespace {
Vec2 size{1280, 720};
std::optional<Box> safeArea;
}  // namespace

Vec2 Size() { return size; }
void SetSize(int width, int height) { size = {std::max(1, width), std::max(1, height)}; }
Box SafeArea() { return safeArea.value_or(Box{Vec2(0), size}); }
void SetSafeArea(Box area) { safeArea = area; }
}  // namespace Screen

}  // namespace engine
