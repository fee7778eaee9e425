#pragma once

#include "Game/Scripts/Dravellis/Utils/CheckedEvent.h"
#include "Game/Scripts/Dravellis/Utils/Enums.h"
#include "Game/Scripts/Dravellis/Utils/ValueObserver.h"

namespace Dravellis {

struct CameraObserverSettings {
  RECORD(CameraObserverSettings, watchPosition, watchRotation, watchOrthoScale, watchAspect)

  bool watchPosition = true, watchRotation = false, watchOrthoScale = true, watchAspect = true;
};

// Tells when the camera on its object has moved, turned or zoomed, or its view has another shape,
// as that of a window that is pulled smaller: the old value, then the new one.
class CameraObserver : public Component {
  SCENE(CameraObserver, Component, m_settings, m_whenUpdate)

 public:
  // The camera's observer; one is added if it has none. None for no camera.
  static Ref<CameraObserver> Get(const Ref<Camera>& camera);
  // Forgets it if nobody listens to it. It stays on the camera, and the next `Get` adds another.
  static bool Release(const Ref<Camera>& camera);

  bool hasListeners() const;  // of what it watches
  void UpdateSettings(CameraObserverSettings settings) { m_settings = settings; }

  Event<> viewChanged;  // once after any of these
  Event<Vec3, Vec3> translatedUnsafe, rotatedUnsafe;
  Event<float, float> orthoSizeUnsafe, aspectUnsafe;
  const CheckedEvent<Vec3, Vec3> translated{translatedUnsafe}, rotated{rotatedUnsafe};
  const CheckedEvent<float, float> orthoSize{orthoSizeUnsafe}, aspect{aspectUnsafe};

 private:
  void OnCreated() override;
  void OnFrame() override { Observe(UpdateType::Normal); }
  void OnLateFrame() override { Observe(UpdateType::Late); }
  void OnPhysicsStep() override { Observe(UpdateType::Fixed); }
  void OnDestroyed() override { m_observers.erase(&object()); }
  void Observe(UpdateType now);

  static inline std::map<const SceneObject*, Ref<CameraObserver>> m_observers;  // by camera

  CameraObserverSettings m_settings;
  UpdateType m_whenUpdate = UpdateType::Late;
  bool m_viewChanged = false;
  std::optional<ValueObserver<Vec3>> m_positionObserver, m_rotationObserver;
  std::optional<ValueObserver<float>> m_orthoSizeObserver, m_aspectObserver;
};

}  // namespace Dravellis
