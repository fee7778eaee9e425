#pragma once

#include "Game/Scripts/DentistCabinet/Instruments/Caries.h"
#include "Game/Scripts/DentistCabinet/Tasks/Handover.h"

// A visit has these three together and in this order: only the last lets the close-up go.
namespace Dravellis::DentistCabinet {

// A tooth comes close, and the child drills its hole clean. Its base is misleading, but given: no
// tooth of the mouth is marked, so this is no step of the teeth, and uses hardly anything of it.
class CariesController : public TeethTaskController {
  SCENE(CariesController, TeethTaskController, m_instrumentHolderSpace, m_showNode, m_hideNode,
        m_cariesTaskPosition, m_prefab, m_key, m_cariesTaskPrefab)

 public:
  DentistTaskType taskType() const override { return DentistTaskType::Caries; }
  ChildsMove NextMove() const override;

 private:
  ToothState m_toothState() const override { return ToothState::Caries; }
  void OnStarted() override;
  void OnEnabled() override {
    Hear(CariesTask::OnCariesTaskStarted, {this, &CariesController::CollectZones});
  }
  void OnTaskStarted() override;
  void OnTaskFinished() override;
  void OnToothRemovedFromList(PatientTooth&) override {}

  Routine BringTooth();
  void CollectZones();
  void OnDrillPicked();
  void OnZoneFinished();

  Ref<CameraSpacePosition> m_instrumentHolderSpace;
  Ref<Doable::DoableNode> m_showNode, m_hideNode;  // of the holder
  Ref<SceneObject> m_cariesTaskPosition;
  Ref<Drill> m_prefab;
  std::string m_key;
  Ref<CariesTask> m_cariesTaskPrefab;

  Ref<Drill> m_instrument;
  Ref<CariesTask> m_cariesTask;
  std::vector<Ref<CariesZone>> m_zoneInstances;
};

// The child rubs the hole with a tool until a picture is painted over it.
class PaintingTaskController : public DentistTaskController {
  SCENE(PaintingTaskController, DentistTaskController, m_instrumentHolderSpace, m_showNode,
        m_hideNode, m_prefab, m_key)

 public:
  ChildsMove NextMove() const override;

 protected:
  virtual CariesState awaitedState() const = 0;  // in any other there is nothing to paint
  virtual void Offer() = 0;
  void ShowHolder() { RunNode(m_showNode, m_hideNode); }

 private:
  void OnStarted() override;
  void OnTaskStarted() override;
  void OnTaskFinished() override;
  void OnToolPicked();

  Ref<CameraSpacePosition> m_instrumentHolderSpace;
  Ref<Doable::DoableNode> m_showNode, m_hideNode;  // of the holder
  Ref<PaintingTool> m_prefab;
  std::string m_key;
  Ref<PaintingTool> m_instrument;
};

class SealingTaskController : public PaintingTaskController {
  SCENE(SealingTaskController, PaintingTaskController)

 public:
  DentistTaskType taskType() const override { return DentistTaskType::SealingTool; }

 private:
  CariesState awaitedState() const override { return CariesState::Seal; }
  void Offer() override;
};

class UFLightController : public PaintingTaskController {
  SCENE(UFLightController, PaintingTaskController, m_audioClip)

 public:
  DentistTaskType taskType() const override { return DentistTaskType::UFLight; }

 private:
  CariesState awaitedState() const override { return CariesState::UFLIght; }
  void Offer() override;

  std::string m_audioClip;  // what is said then
};

}  // namespace Dravellis::DentistCabinet
