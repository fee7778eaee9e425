#pragma once

#include "Game/Scripts/Doable/DoableNode.h"
#include "Game/Scripts/Dravellis/Parameters.h"
#include "Game/Scripts/Dravellis/Utils/Singleton.h"

// What guides the child's eye.

namespace Dravellis {

// Brings the camera on its object close to a point, and back.
class CameraFocusAnimator : public Component {
  SCENE(CameraFocusAnimator, Component, m_cameraMoveParams, m_cameraOrthoParams, m_cameraOrthoTime,
        m_cameraMoveTime, CollectDefaults, UnfocusCamera)

 public:
  void FocusCamera(Vec3 position, float orthoSize);
  void UnfocusCamera() { FocusCamera(m_defaultPosition, m_defaultOrthoSize); }
  void CollectDefaults();  // "back" is where it is now

  Vec3 defaultPosition() const { return m_defaultPosition; }
  float defaultOrtho() const { return m_defaultOrthoSize; }
  float orthoTime() const { return m_cameraOrthoTime; }  // seconds
  void SetOrthoTime(float seconds) { m_cameraOrthoTime = std::max(seconds, 0.0f); }
  float moveTime() const { return m_cameraMoveTime; }
  void SetMoveTime(float seconds) { m_cameraMoveTime = std::max(seconds, 0.0f); }

 private:
  void OnCreated() override { CollectDefaults(); }

  TweenParams m_cameraMoveParams, m_cameraOrthoParams;
  float m_cameraOrthoTime = 1, m_cameraMoveTime = 1;
  Vec3 m_defaultPosition{0};
  float m_defaultOrthoSize = 5;
  Tween m_cameraMoveTween, m_cameraOrthoTween;
};

// One marker over a thing that is to be touched next. Nodes show and hide it.
class FocusOnEntry : public Component {
  SCENE(FocusOnEntry, Component, m_renderers, m_animationNodes, m_resetNodes)

 public:
  void SetOrder(const SortingOrderParams& order);
  void Play();
  void Stop();                  // once: one that closes already goes on closing
  void Stop(Action<> stopped);  // called when it is hidden, unless it is shown again before
  void Disable() { object().SetActive(false); }

 private:
  using Nodes = std::vector<Ref<Doable::DoableNode>>;
  float Run(const Nodes& nodes);  // these and no others; the seconds that the longest takes
  void HasStopped() { std::exchange(m_stopped, nullptr)(); }

  std::vector<Ref<SpriteRenderer>> m_renderers;
  Nodes m_animationNodes, m_resetNodes;
  DelayHandle m_routine;
  Action<> m_stopped;
  bool m_isOpen = false;
};

// The markers of a scene; the template Hand/FocusMarkers. They are used in turn, so that one more
// than there are takes the first one away from its place.
class FocusOnController : public Singleton<FocusOnController> {
  SCENE(FocusOnController, Component, m_defaultCount, m_defaultOrder, m_prefab, UnfocusAll)

 public:
  // Each answers the marker's index, or -1 if there is nothing to show. Over a thing the marker
  // takes that thing's scale.
  int Focus(const Ref<Transform>& thing) { return Focus(thing, m_defaultOrder); }
  int Focus(const Ref<Transform>& thing, const SortingOrderParams& order);
  int Focus(Vec3 position, Vec3 scale = Vec3(1)) { return Focus(position, scale, m_defaultOrder); }
  int Focus(Vec3 position, const SortingOrderParams& order) {
    return Focus(position, Vec3(1), order);
  }
  int Focus(Vec3 position, Vec3 scale, const SortingOrderParams& order);

  void Unfocus(int index);  // one that names no marker is ignored
  void UnfocusAll();
  void Expand(int amount);  // to so many markers

 private:
  void OnCreated() override;
  int count() const { return static_cast<int>(m_instances.size()); }

  int m_defaultCount = 8;
  SortingOrderParams m_defaultOrder;
  Ref<FocusOnEntry> m_prefab;
  std::vector<Ref<FocusOnEntry>> m_instances;
  int m_nextIndex = 0;
  bool m_toldMissingPrefab = false;
};

}  // namespace Dravellis
