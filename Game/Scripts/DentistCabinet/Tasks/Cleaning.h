#pragma once

#include "Game/Scripts/DentistCabinet/Instruments/Probe.h"
#include "Game/Scripts/DentistCabinet/Instruments/Spray.h"
#include "Game/Scripts/DentistCabinet/Instruments/Toothbrush.h"
#include "Game/Scripts/DentistCabinet/Tasks/Handover.h"
#include "Game/Scripts/UI/UISlider.h"

// The steps that clean the mouth. Their hints come after `m_helperDelay` seconds of real time.
namespace Dravellis::DentistCabinet {

// The child brushes the yellow teeth white.
class YellowTeethController : public TeethTaskController {
  SCENE(YellowTeethController, TeethTaskController, m_instrumentHolderSpace, m_prefab,
        m_helperDelay, m_bar, m_showBarNode, m_hideBarNode)

 public:
  DentistTaskType taskType() const override { return DentistTaskType::YellowTeeth; }
  ChildsMove NextMove() const override;

 private:
  ToothState m_toothState() const override { return ToothState::Yellow; }
  void OnStarted() override;
  void OnDisabled() override { m_hint.Cancel(); }
  void OnTaskStarted() override;
  void OnTaskFinished() override;
  void OnToothRemovedFromList(PatientTooth& tooth) override;

  void OnBrushPicked();
  void OnBrushed(PatientTooth&, float amount);
  void HintLater();
  void MarkTeeth();

  Ref<CameraSpacePosition> m_instrumentHolderSpace;
  Ref<Toothbrush> m_prefab;
  float m_helperDelay = 3;
  Maybe<Tavimor::XRay::UISlider> m_bar;
  Ref<Doable::DoableNode> m_showBarNode, m_hideBarNode;

  Ref<Toothbrush> m_instrument;
  Hint m_hint;
  std::map<int, int> m_focusIndicies;  // the marker over each tooth
  int m_requiredTeethCount = 0;
  float _progress = 0;
};

// The child scrubs bits of food off the teeth.
class GarbageTaskController : public DentistTaskController {
  SCENE(GarbageTaskController, DentistTaskController, m_defaultAmount, m_garbageItems,
        m_completeParticles, m_helperDelay, m_prefab, m_key, m_instrumentHolderSpace,
        m_showHolderNode, m_hideHolderNode)

 public:
  DentistTaskType taskType() const override { return DentistTaskType::Garbage; }
  ChildsMove NextMove() const override;

 private:
  void OnStarted() override;
  void OnDisabled() override { m_hint.Cancel(); }
  void OnTaskStarted() override;
  void OnTaskFinished() override;

  std::vector<Ref<GarbageItem>> HideAllBits() const;  // answers them
  void OnProbePicked();
  void OnBitRemoved();
  void HintLater();
  void MarkBits();

  int m_defaultAmount = 0;                       // in a scene without a visit
  std::vector<Ref<GarbageItem>> m_garbageItems;  // some of them are shown
  std::vector<Ref<Particles>> m_completeParticles;
  float m_helperDelay = 3;
  Ref<Probe> m_prefab;
  std::string m_key;
  Ref<CameraSpacePosition> m_instrumentHolderSpace;
  Ref<Doable::DoableNode> m_showHolderNode, m_hideHolderNode;

  Ref<Probe> m_instrument;
  std::vector<Ref<GarbageItem>> m_activeItems;
  Hint m_hint;
};

// The child sprays clouds of bad smell away.
class SmellInMouthController : public DentistTaskController {
  SCENE(SmellInMouthController, DentistTaskController, m_defaultCount, m_zonePrefab,
        m_spawnPositions, m_helperDelay, m_instrumentHolderSpace, m_showHolderNode,
        m_hideHolderNode, m_prefab, m_key, m_bar, m_showBarNode, m_hideBarNode)

 public:
  DentistTaskType taskType() const override { return DentistTaskType::SmellInMouth; }
  ChildsMove NextMove() const override;

 private:
  void OnStarted() override;
  void OnDisabled() override { m_hint.Cancel(); }
  void OnTaskStarted() override;
  void OnTaskFinished() override;

  void OnSprayPicked();
  void OnSprayed(SprayZone& cloud, float share);
  void OnCloudFinished();
  void MarkClouds();

  int m_defaultCount = 3;  // in a scene without a visit
  Ref<SprayZone> m_zonePrefab;
  std::vector<Vec2> m_spawnPositions;  // local; each has room for one cloud
  float m_helperDelay = 3;
  Ref<CameraSpacePosition> m_instrumentHolderSpace;
  Ref<Doable::DoableNode> m_showHolderNode, m_hideHolderNode;
  Ref<Spray> m_prefab;
  std::string m_key;
  Ref<Tavimor::XRay::UISlider> m_bar;
  Ref<Doable::DoableNode> m_showBarNode, m_hideBarNode;

  Ref<Spray> m_instrument;
  std::vector<Ref<SprayZone>> m_zoneInstances;
  int m_count = 0;  // that the visit asks for
  float _progress = 0;
  Hint m_hint;
};

// The child hangs a tube into the mouth, which sucks it dry. Any zone takes it; the hint means one.
class SalivaController : public DentistTaskController {
  SCENE(SalivaController, DentistTaskController, m_defaultCollectIndex, m_zones, m_showNode,
        m_hideNode, m_helperDelay, m_prefab, m_key, m_tubeHolderSpace, m_showHolderNode,
        m_hideHolderNode, m_clip, HideSalivaTube)

 public:
  // A zone with its highlight, and at most one listener for what it takes. Nothing uses it yet.
  class SalivaControllerEntry {
   public:
    RECORD(SalivaControllerEntry, m_zone, m_highlight)

    const Ref<ReceiveZone2D>& zone() const { return m_zone; }
    const Ref<SpriteRenderer>& highlight() const { return m_highlight; }
    bool hasDelegate() const { return m_delegate.has_value(); }
    void SetDelegate(std::optional<Action<ReceivableItem&>> handler);

   private:
    Ref<ReceiveZone2D> m_zone;
    Ref<SpriteRenderer> m_highlight;
    std::optional<Action<ReceivableItem&>> m_delegate;
  };

  DentistTaskType taskType() const override { return DentistTaskType::Saliva; }
  ChildsMove NextMove() const override;
  void HideSalivaTube();  // back to its holder

 private:
  void OnStarted() override;
  void OnDisabled() override { m_hint.Cancel(); }
  void OnTaskStarted() override;
  void OnTaskFinished() override;

  int ChooseZone() const;  // -1: none
  void OnTubePicked();
  void OnTubeReceived();
  void EndHint();

  int m_defaultCollectIndex = -1;                  // in a scene without a visit
  std::vector<Ref<ReceiveZone2D>> m_zones;         // each with one entry, which becomes the tube
  Ref<Doable::DoableNode> m_showNode, m_hideNode;  // of the saliva
  float m_helperDelay = 3;
  Ref<DraggableItem2D> m_prefab;
  std::string m_key;
  Ref<CameraSpacePosition> m_tubeHolderSpace;
  Ref<Doable::DoableNode> m_showHolderNode, m_hideHolderNode;
  std::string m_clip;

  Ref<DraggableItem2D> m_salivaTube;
  int m_currentIndex = -1, m_focusIndex = -1;
  Hint m_hint;
};

}  // namespace Dravellis::DentistCabinet
