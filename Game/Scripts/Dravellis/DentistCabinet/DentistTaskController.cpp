#include "Game/Scripts/Dravellis/DentistCabinet/DentistTaskController.h"

#include "Game/Scripts/Extensions/Extensions.h"

namespace Dravellis::DentistCabinet {

std::string DentistTaskController::GetSoundName(const std::string& path) {
  return path.substr(path.rfind('/') + 1);
}

bool DentistTaskController::IsInVisit() const {
  const auto visit = DentistTask::Selected();
  return visit && visit->HasTask(taskType());
}

int DentistTaskController::CountInVisit(int otherwise) const {
  const auto visit = DentistTask::Selected();
  return visit ? visit->GetTask(taskType()).value_or(DentistTaskData{}).integer : otherwise;
}

// --- TeethTaskController ---

void TeethTaskController::OnStarted() {
  constexpr int kLastFrontTooth = 5;  // the nippers reach no others
  std::vector<int> free;
  for (const int id : m_loader->GetFreeIds()) {
    if (m_toothState() != ToothState::Black || id <= kLastFrontTooth) free.push_back(id);
  }
  const int count = CountInVisit(m_defaultCount);
  for (const int id : Extensions::Shuffle(free)) {
    if (m_activeTeeth.Count() >= count) break;
    ToothWith(id).SetToothState(m_toothState());
    AddTooth(id);
  }
  if (m_activeTeeth.Count() == 0) Skip();
}

void TeethTaskController::AddTooth(int id) {
  m_activeTeeth.Add(id);
  ToothWith(id).toothStateChanged += {this, &TeethTaskController::OnToothStateChanged};
}

void TeethTaskController::RemoveToothAt(int index) {
  ToothWith(m_activeTeeth[index]).toothStateChanged -=
      {this, &TeethTaskController::OnToothStateChanged};
  m_activeTeeth.RemoveAt(index);
}

int TeethTaskController::IndexOf(const PatientTooth& tooth) const {
  return m_activeTeeth.IndexOf(m_loader->IndexOf(tooth));
}

void TeethTaskController::OnToothStateChanged(ToothState, ToothState) {
  for (int i = 0; i < m_activeTeeth.Count();) {
    PatientTooth& tooth = ToothWith(m_activeTeeth[i]);
    if (tooth.toothState() != ToothState::Normal) {
      ++i;
      continue;
    }
    RemoveToothAt(i);
    PlayParticlesAt(m_toothParticles, tooth.GetPlaceholderPosition());
    OnToothRemovedFromList(tooth);
  }
  if (m_activeTeeth.Count() > 0) return;
  PlayParticles(m_completeParticles);
  FinishTask();
}

void TeethTaskController::ShowHolder() { RunNode(m_showHolderNode, m_hideHolderNode); }

void TeethTaskController::HideHolder() { RunNode(m_hideHolderNode, m_showHolderNode); }

void TeethTaskController::FocusOnTooth(int id, Vec3 offset) {
  FocusOn(*m_cameraAnimator, ToothWith(id).transform().position() + offset,
          0.65f * m_cameraAnimator->defaultOrtho());
}

void FocusOn(CameraFocusAnimator& camera, Vec3 point, float size) {
  camera.FocusCamera(point + Vec3(0, 0, camera.defaultPosition().z), size);
}

}  // namespace Dravellis::DentistCabinet
