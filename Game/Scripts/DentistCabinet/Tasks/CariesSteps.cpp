#include "Game/Scripts/DentistCabinet/Tasks/CariesSteps.h"

namespace Dravellis::DentistCabinet {

// --- CariesController ---

void CariesController::OnStarted() {
  if (!IsInVisit()) return Skip();
  m_instrument = MakeInstrument(m_key, m_prefab, m_instrumentHolderSpace->object());
  m_instrument->picked += {this, &CariesController::OnDrillPicked};
}

void CariesController::OnTaskStarted() {
  TeethTaskController::OnTaskStarted();
  HandOver(*m_instrument, *m_instrumentHolderSpace);
  StartRoutine(BringTooth());
}

Routine CariesController::BringTooth() {
  co_yield RealSeconds(1);
  m_cariesTask = Copy(*m_cariesTaskPrefab, m_cariesTaskPosition.get());
  co_yield RealSeconds(0.5f);
  if (isActive()) RunNode(m_showNode, m_hideNode);
}

void CariesController::CollectZones() {
  if (!m_cariesTask) return;
  if (const auto& caries = m_cariesTask->caries()) m_zoneInstances = caries->CariesZones();
  for (const auto& zone : m_zoneInstances) {
    if (zone) zone->finished += {this, &CariesController::OnZoneFinished};
  }
  OnZoneFinished();  // there may be none
}

void CariesController::OnDrillPicked() {
  m_instrument->picked -= {this, &CariesController::OnDrillPicked};
  RunNode(m_hideNode, m_showNode);
}

void CariesController::OnZoneFinished() {
  std::erase_if(m_zoneInstances,
                [](const auto& zone) { return !zone || zone->object().destroyed(); });
  if (!m_zoneInstances.empty() || !isActive()) return;
  if (const auto& caries = m_cariesTask->caries()) caries->OnCariesZoneFinished();
  FinishTask();
}

ChildsMove CariesController::NextMove() const {
  return Bring(*m_instrument, FirstUnfinished(m_zoneInstances));
}

void CariesController::OnTaskFinished() {
  TeethTaskController::OnTaskFinished();
  TakeBack(*m_instrument, Seconds(1.5f));
  m_instrument->StopBoring();
  RunNode(m_hideNode, m_showNode);
}

// --- The filling and the lamp ---

void PaintingTaskController::OnStarted() {
  if (!IsInVisit()) return Skip();
  m_instrument = MakeInstrument(m_key, m_prefab, m_instrumentHolderSpace->object());
  m_instrument->picked += {this, &PaintingTaskController::OnToolPicked};
  m_instrument->OnFinishedTask += {this, [this] { FinishTask(); }};
}

void PaintingTaskController::OnTaskStarted() {
  DentistTaskController::OnTaskStarted();
  const auto caries = Caries::OfVisit();
  if (!caries || caries->state() != awaitedState()) return FinishTask();
  HandOver(*m_instrument, *m_instrumentHolderSpace);
  Offer();
}

void PaintingTaskController::OnToolPicked() {
  m_instrument->picked -= {this, &PaintingTaskController::OnToolPicked};
  RunNode(m_hideNode, m_showNode);
}

ChildsMove PaintingTaskController::NextMove() const {
  return Bring(*m_instrument, Caries::OfVisit());
}

void PaintingTaskController::OnTaskFinished() {
  DentistTaskController::OnTaskFinished();
  if (m_instrument->object().active()) TakeBack(*m_instrument, Seconds(1));
  RunNode(m_hideNode, m_showNode);
}

void SealingTaskController::Offer() {
  After(RealSeconds(0.2f), {this, [this] { ShowHolder(); }});
}

void UFLightController::Offer() {
  if (!m_audioClip.empty()) m_sound = AudioController::PlayVoice(GetSoundName(m_audioClip));
  ShowHolder();
}

}  // namespace Dravellis::DentistCabinet
