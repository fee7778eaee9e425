#pragma once

#include "Game/Scripts/DraggDropSystem/BaseDraggable.h"
#include "Game/Scripts/FingerTip/IHavePrompt.h"

// The five bolts go from the broken wheel to a tray, and from there to the new wheel.
namespace Tavimor::InflateAmbulanceTires {

// While it pulses the child can take it; let go anywhere, it flies where it is wanted.
class Bolt : public Component, public IPointerUp {
  SCENE(Bolt, Component, _drag, _glow)

 public:
  static inline Event<Ref<Bolt>> BoltUnscrewed;  // one has been let go

  void ActivateBolt();
  Tween Unscrew(Vec3 target);

 private:
  void OnEnabled() override;
  void OnPointerUp(PointerEvent&) override;

  Ref<DragDropSystem::BaseDraggable> _drag;
  Ref<SceneObject> _glow;  // behind it, as long as it can be taken
  bool _canClick = false;
  Vec3 _startScale{1};
  Tween _scalingTween;
};

// Slides in, and collects the bolts of the broken wheel.
class TrayBolt : public Component {
  SCENE(TrayBolt, Component, _startPoint, _finalPoint, _pointOnTray, _countBolts)

 public:
  static inline Event<> TrayOnPosition;
  static inline Event<> BoltsUnscrewed;  // the last one lies on it

 private:
  void OnEnabled() override;
  Tween Move(const Transform& target);
  void ActivateTray();
  void BoltUnscrewed(Ref<Bolt> bolt);
  void CountArrival();
  void DeactivateTray();

  Ref<Transform> _startPoint, _finalPoint;  // in sight, and out of it
  std::vector<Ref<Transform>> _pointOnTray;
  size_t _indexPointOnTray = 0;
  int _countBolts = 5;  // that have not arrived yet
};

// Points at the next bolt of the broken wheel.
class BoltPrompt : public Component, public IHavePrompt {
  SCENE(BoltPrompt, Component, _bolts, _parametersPrompt)

  void OnEnabled() override;
  void FirstBoltPrompt();
  void NextBoltPrompt(Ref<Bolt> bolt);

  std::vector<Ref<Bolt>> _bolts;
  Ref<ParametersPrompt> _parametersPrompt;
};

}  // namespace Tavimor::InflateAmbulanceTires
