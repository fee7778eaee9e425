#include "Game/Scripts/Dravellis/Camera/CameraObserver.h"

namespace Dravellis {

Ref<CameraObserver> CameraObserver::Get(const Ref<Camera>& camera) {
  if (!camera) return nullptr;
  auto& known = m_observers[&camera->object()];
  if (!known) known = camera->object().Add<CameraObserver>();
  return known;
}

bool CameraObserver::Release(const Ref<Camera>& camera) {
  const auto known = m_observers.find(camera ? &camera->object() : nullptr);
  if (known == m_observers.end() || !known->second || known->second->hasListeners()) return false;
  m_observers.erase(known);
  return true;
}

bool CameraObserver::hasListeners() const {
  return !viewChanged.empty() || (m_settings.watchPosition && !translatedUnsafe.empty()) ||
         (m_settings.watchRotation && !rotatedUnsafe.empty()) ||
         (m_settings.watchOrthoScale && !orthoSizeUnsafe.empty()) ||
         (m_settings.watchAspect && !aspectUnsafe.empty());
}

void CameraObserver::OnCreated() {
  m_observers.try_emplace(&object(), this);
  const auto raise = [this]<class T>(Event<T, T>& event) {
    return Action<T, T>(this, [this, &event](T before, T now) {
      m_viewChanged = true;
      event(before, now);
    });
  };
  m_positionObserver.emplace([this] { return transform().position(); }, raise(translatedUnsafe));
  m_rotationObserver.emplace([this] { return transform().angles(); }, raise(rotatedUnsafe));
  const auto camera = object().Get<Camera>();
  m_orthoSizeObserver.emplace([camera] { return camera->size(); }, raise(orthoSizeUnsafe));
  m_aspectObserver.emplace([camera] { return camera->aspect(); }, raise(aspectUnsafe));
}

void CameraObserver::Observe(UpdateType now) {
  if (now != m_whenUpdate || !m_aspectObserver) return;
  if (m_settings.watchPosition) m_positionObserver->Observe();
  if (m_settings.watchRotation) m_rotationObserver->Observe();
  if (m_settings.watchOrthoScale) m_orthoSizeObserver->Observe();
  if (m_settings.watchAspect) m_aspectObserver->Observe();
  if (std::exchange(m_viewChanged, false)) viewChanged();
}

}  // namespace Dravellis
