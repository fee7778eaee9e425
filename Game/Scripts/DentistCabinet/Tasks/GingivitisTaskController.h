#pragma once

#include "Game/Scripts/DentistCabinet/Instruments/Gingivitis.h"
#include "Game/Scripts/DentistCabinet/Tasks/Handover.h"
#include "Game/Scripts/Pool/Stock.h"

namespace Dravellis::DentistCabinet {

// The child heals three or four sore spots on the gums.
class GingivitisTaskController : public DentistTaskController {
  SCENE(GingivitisTaskController, DentistTaskController, m_parent, m_points, m_prefabs,
        m_maxAmountOnScreen, m_instrumentPrefab, m_starParticles, m_instrumentHolder,
        m_showHolderNode, m_hideHolderNode, m_movePanelClip)

 public:
  DentistTaskType taskType() const override { return DentistTaskType::Gingivitis; }
  ChildsMove NextMove() const override;

 private:
  void OnStarted() override;
  void OnTaskStarted() override;
  void OnTaskFinished() override;

  Routine ShowFirstSpots();
  void SpawnIfDue();
  void OnSpotHealed(Gingivitis& spot);
  void OnInstrumentPicked();

  static constexpr int m_minCountGingivitis = 3, m_maxCountGingivitis = 5;  // without the last

  Ref<SceneObject> m_parent;
  std::vector<TransformParams> m_points;  // in the parent's space, each with a scale
  std::vector<Ref<Gingivitis>> m_prefabs;
  int m_maxAmountOnScreen = 3;
  Ref<DraggableItem2D> m_instrumentPrefab;
  Ref<Particles> m_starParticles;
  Ref<CameraSpacePosition> m_instrumentHolder;
  Ref<Doable::DoableNode> m_showHolderNode, m_hideHolderNode;
  std::string m_movePanelClip;

  Stock<Gingivitis> m_spots;
  std::vector<TransformParams> m_runtimePoints;  // shuffled
  Ref<DraggableItem2D> m_instrument;
  int m_requiredCount = 0, m_currentCount = 0;
  size_t m_nextPointIndex = 0;
  std::map<const Gingivitis*, int> m_focusIndicies;  // the marker over each spot
};

}  // namespace Dravellis::DentistCabinet
