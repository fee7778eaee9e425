#include "Game/Scripts/Dravellis/Camera/Focus.h"

namespace Dravellis {

// --- CameraFocusAnimator ---

void CameraFocusAnimator::CollectDefaults() {
  m_defaultPosition = transform().position();
  m_defaultOrthoSize = Get<Camera>()->size();
}

void CameraFocusAnimator::FocusCamera(Vec3 position, float orthoSize) {
  m_cameraOrthoTween.Kill();
  m_cameraOrthoTween = m_cameraOrthoParams.Fill(ZoomTo(*Get<Camera>(), orthoSize, orthoTime()));
  m_cameraMoveTween.Kill();
  m_cameraMoveTween = m_cameraMoveParams.Fill(MoveTo(transform(), position, moveTime()));
}

// --- FocusOnEntry ---

void FocusOnEntry::SetOrder(const SortingOrderParams& order) {
  for (const auto& renderer : m_renderers) order.Fill(*renderer);
}

float FocusOnEntry::Run(const Nodes& nodes) {
  m_routine.Cancel();
  for (const Nodes* all : {&m_resetNodes, &m_animationNodes}) {
    for (const auto& node : *all) {
      if (node) node->Cancel();
    }
  }
  float longest = 0;
  for (const auto& node : nodes) {
    if (!node) continue;
    node->Do();
    longest = std::max(longest, node->totalTime());
  }
  return longest;
}

void FocusOnEntry::Play() {
  Run(m_animationNodes);
  m_isOpen = true;
}

void FocusOnEntry::Stop() {
  if (!object().activeInScene() || !std::exchange(m_isOpen, false)) return;
  m_routine = After(Seconds(Run(m_resetNodes)), {this, &FocusOnEntry::HasStopped});
}

void FocusOnEntry::Stop(Action<> stopped) {
  Stop();
  m_stopped = std::move(stopped);
  if (!m_routine.running()) HasStopped();
}

// --- FocusOnController ---

void FocusOnController::OnCreated() {
  Singleton::OnCreated();
  if (!isInstance()) return;
  Expand(m_defaultCount);
  Scene::ActiveChanged() += {this, &FocusOnController::UnfocusAll};
}

void FocusOnController::Expand(int amount) {
  while (m_prefab && count() < amount) {
    m_instances.push_back(CopyInactive(m_prefab->object(), &object()).Get<FocusOnEntry>());
  }
}

int FocusOnController::Focus(const Ref<Transform>& thing, const SortingOrderParams& order) {
  if (!thing) return -1;
  const Vec3 scale = thing->worldScale();
  return Focus(thing->position(), Length(scale) < 1e-5f ? Vec3(1) : scale, order);
}

int FocusOnController::Focus(Vec3 position, Vec3 scale, const SortingOrderParams& order) {
  if (m_instances.empty()) Expand(4);
  if (m_instances.empty()) {
    if (!std::exchange(m_toldMissingPrefab, true)) LogError(Describe(), " has no marker to copy");
    return -1;
  }
  const int index = std::exchange(m_nextIndex, (m_nextIndex + 1) % count());
  FocusOnEntry& marker = *m_instances[index];
  marker.object().SetActive(true);
  marker.transform().SetPosition(position);
  marker.transform().SetLocalScale(scale);
  marker.SetOrder(order);
  marker.Play();
  return index;
}

void FocusOnController::Unfocus(int index) {
  if (index < 0 || index >= count()) return;
  FocusOnEntry& marker = *m_instances[index];
  marker.Stop({&marker, &FocusOnEntry::Disable});
}

void FocusOnController::UnfocusAll() {
  for (const auto& marker : m_instances) marker->Stop();
  m_nextIndex = 0;
}

}  // namespace Dravellis
