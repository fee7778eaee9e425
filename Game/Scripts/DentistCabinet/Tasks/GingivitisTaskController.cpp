#include "Game/Scripts/DentistCabinet/Tasks/GingivitisTaskController.h"

namespace Dravellis::DentistCabinet {

void GingivitisTaskController::OnStarted() {
  if (!IsInVisit() || m_points.empty() || m_prefabs.empty()) return Skip();
  m_requiredCount = Random::Range(m_minCountGingivitis, m_maxCountGingivitis);
}

void GingivitisTaskController::OnTaskStarted() {
  DentistTaskController::OnTaskStarted();
  Gingivitis::Finished += {this, &GingivitisTaskController::OnSpotHealed};
  m_runtimePoints = Extensions::Shuffle(m_points);
  m_instrument = Copy(*m_instrumentPrefab, &m_instrumentHolder->object());
  m_instrument->picked += {this, &GingivitisTaskController::OnInstrumentPicked};
  StartRoutine(ShowFirstSpots());
  RunNode(m_showHolderNode, m_hideHolderNode);
  PlayEffect(m_movePanelClip);
}

Routine GingivitisTaskController::ShowFirstSpots() {
  for (int i = 0; i < std::min(m_requiredCount, m_maxAmountOnScreen); ++i) {
    co_yield Seconds(0.25f);
    SpawnIfDue();
  }
}

void GingivitisTaskController::SpawnIfDue() {
  const int shown = m_spots.activeCount();
  if (shown >= m_maxAmountOnScreen || m_currentCount + shown >= m_requiredCount) return;
  Gingivitis& spot = *m_spots.Take(m_prefabs, *m_parent);
  spot.SetStarsParticles(m_starParticles);
  spot.object().SetActive(true);
  m_nextPointIndex = (m_nextPointIndex + 1) % m_runtimePoints.size();
  m_runtimePoints[m_nextPointIndex].Fill(spot.transform(), Relative::Self);
  m_focusIndicies[&spot] = Hint::Markers().Focus(spot.transform());
  spot.Reinitialize();
}

void GingivitisTaskController::OnSpotHealed(Gingivitis& spot) {
  const auto marker = m_focusIndicies.extract(&spot);
  if (!marker) return;
  Hint::Markers().Unfocus(marker.mapped());
  m_spots.GiveBack(spot);
  if (++m_currentCount == m_requiredCount) return FinishTask();
  SpawnIfDue();
}

void GingivitisTaskController::OnInstrumentPicked() {
  m_instrument->transform().SetParent(nullptr);
  PlayEffect(m_movePanelClip);
  RunNode(m_hideHolderNode, m_showHolderNode);
}

ChildsMove GingivitisTaskController::NextMove() const {
  return Bring(*m_instrument, m_parent->GetInChildren<Gingivitis>());
}

void GingivitisTaskController::OnTaskFinished() {
  DentistTaskController::OnTaskFinished();
  Gingivitis::Finished -= {this, &GingivitisTaskController::OnSpotHealed};
  m_instrument->picked -= {this, &GingivitisTaskController::OnInstrumentPicked};
  m_instrument->ForceRelease();
  m_instrument->collider()->SetEnabled(false);
  const auto gone = [this] { Destroy(m_instrument->object()); };
  MoveTo(m_instrument->transform(), Vec3(20, 0, 0), 0.75f).OnDone({this, gone});
}

}  // namespace Dravellis::DentistCabinet
