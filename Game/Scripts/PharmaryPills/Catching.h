#pragma once

#include "Game/Scripts/CameraTools.h"
#include "Game/Scripts/FingerTip/PromptComtroller.h"
#include "Game/Scripts/PharmaryPills/Tablets.h"
#include "Game/Scripts/PimsyHelper/PimsyHelper.h"
#include "engine/drawing/Effects.h"
#include "engine/physics/Physics.h"

namespace Tavimor::PharmacyPills {

// Catches whatever falls into it, and counts the wanted tablets.
class PharmacyPillsBox : public Component, public ITouch {
  SCENE(PharmacyPillsBox, Component, _pointOnScreen, _frontsBox, _pillsInBox, _tabletOnBox,
        _particle)

 public:
  static inline Event<> TablenDropedInBox;  // a wanted one
  static inline Event<> PillsCollected;     // it is full

  void SetParameters(int count, std::shared_ptr<Picture> wanted);

 private:
  void OnTouchBegan(Collider& other) override;
  Routine ShowWhatIsCaught();

  Ref<Transform> _pointOnScreen;                // where it goes when it is full
  std::vector<Ref<SpriteRenderer>> _frontsBox;  // see-through then
  Ref<SceneObject> _pillsInBox;
  Ref<SpriteRenderer> _tabletOnBox;
  Ref<Particles> _particle;
  int _countNeedPills = 0;  // still to catch
};

// Rises with every wanted tablet, over the top quarter of its fill's picture.
class TabletProgressBar : public Component {
  SCENE(TabletProgressBar, Component, _tabletImage, _fillAreaImage)

 public:
  void SetParameters(std::shared_ptr<Picture> tablet, std::shared_ptr<Picture> fill, int count);

 private:
  void OnEnabled() override;
  void SetValue();

  Ref<SpriteRenderer> _tabletImage, _fillAreaImage;
  float _stepProgress = 0;
};

// Comes down from the machine to the floor as the scene starts.
class CameraPharmacyPillsController : public Component {
  SCENE(CameraPharmacyPillsController, Component, _cameraModificator)

 public:
  static inline Event<> CameraOnPosition;

 private:
  void OnStarted() override;

  Ref<CameraModificator> _cameraModificator;
};

// Shows how the box is moved, until a finger comes down, and which tablet is wanted; then the
// tablets fall.
class PharmacyPillsController : public Component {
  SCENE(PharmacyPillsController, Component, _box, _fingerBox, _startPointBox, _pimsyHelper, _cloud,
        _spawnerPills, _boxCollider)

 private:
  void OnEnabled() override;
  void OnStarted() override { _boxCollider->SetEnabled(false); }
  void OnFrame() override;
  void ShowBox();
  void ShowFinger();
  void HandBoxOver();
  void ShowCloud();

  Ref<PharmacyPillsBox> _box;
  Ref<Prompt::FingerPrompt> _fingerBox;  // rides on the box
  Ref<Transform> _startPointBox;         // where the box rises to
  Ref<PimsyHelper> _pimsyHelper;
  Ref<SceneObject> _cloud;
  Ref<SpawnerPills> _spawnerPills;
  Ref<Collider> _boxCollider;
  Tween _moving;  // of the box, by the hand
};

// Drifts about for as long as it is switched on.
class CloudMove : public Component {
  SCENE(CloudMove, Component)

 private:
  void OnEnabled() override { Shake(); }
  void OnDisabled() override { _shake.Kill(); }
  void Shake();

  Tween _shake;
};

}  // namespace Tavimor::PharmacyPills
