#include "Game/Scripts/Dravellis/Camera/CameraSpace.h"

namespace Dravellis {

namespace {
const Camera& Required(const Ref<Camera>& camera) {
  if (!camera) throw std::invalid_argument("camera");
  return *camera;
}
}  // namespace

// --- CameraSpacePosition ---

Vec3 CameraSpacePosition::GetLocalPosition(const Ref<Camera>& camera, Vec2 anchor, float depth,
                                           Vec3 offset) {
  return offset + WithZ((anchor - 0.5f) * Required(camera).view().size(), depth);
}

Vec3 CameraSpacePosition::GetPosition(const Ref<Camera>& camera, Vec2 anchor, float depth,
                                      Vec3 offset) {
  return Required(camera).transform().ToWorld(GetLocalPosition(camera, anchor, depth, offset));
}

Vec3 CameraSpacePosition::GetRotation(const Ref<Camera>& camera) {
  return Required(camera).transform().angles();
}

Vec3 CameraSpacePosition::GetPosition(Vec2 at, float depth, bool useOffset) const {
  return GetPosition(camera(), at, depth, useOffset ? GetOffset() : Vec3(0));
}

void CameraSpacePosition::Reposition() {
  transform().SetPosition(GetPosition(anchor, 0, true));
  if (m_lookAtCamera) transform().SetAngles(GetRotation(camera()));
}

void CameraSpacePosition::OnEnabled() {
  if (m_awakeType == Doable::AwakeType::OnEnable) Reposition();
  if (!m_stayOnPosition) return;
  if (!m_observer) m_observer = CameraObserver::Get(camera());
  Hear(m_observer->viewChanged, {this, &CameraSpacePosition::Reposition});
}

void CameraSpacePosition::OnStarted() {
  if (m_awakeType == Doable::AwakeType::Once) Reposition();
}

// --- TransformBorders ---

Vec3 TransformBorders::Clamped(Vec3 point, Vec3 min, Vec3 max) const {
  for (int i = 0; i < 3; ++i) {
    if (!(static_cast<int>(m_axis) >> i & 1)) continue;
    point[i] = point[i] < min[i] ? min[i] : std::min(point[i], max[i]);
  }
  return point;
}

void TransformBorders::OnFrame() {
  Transform& body = transform();
  if (m_space == BorderSpace::Self) {
    return body.SetLocalPosition(Clamped(body.localPosition(), m_minAnchor, m_maxAnchor));
  }
  Vec3 min = m_minAnchor, max = m_maxAnchor;
  if (m_space == BorderSpace::Camera) {
    const auto camera = Camera::Main();
    const float depth = Distance(Required(camera).transform().position(), body.position());
    min = CameraSpacePosition::GetPosition(camera, m_minAnchor2D, depth, min);
    max = CameraSpacePosition::GetPosition(camera, m_maxAnchor2D, depth, max);
  }
  body.SetPosition(Clamped(body.position(), min, max));
}

// --- CameraAdapter ---

void CameraAdapter::SetCameraSize(float size) {
  _standartCameraSize = size;
  Camera& camera = *Get<Camera>();
  const float aspect = camera.aspect();
  camera.SetSize(size / (_us_16_x_9_standart ? std::min(aspect, 16 / 9.0f) : aspect));
}

}  // namespace Dravellis
