#include "Game/Scripts/Dravellis/DentistCabinet/DentistCabinetController.h"

#include "Game/Scripts/Dravellis/DentistCabinet/DentistTasksController.h"
#include "Game/Scripts/Routing.h"
#include "Game/Scripts/ShowJoy.h"

namespace Dravellis {

void VisitSceneController::OnStarted() {
  const auto begun = [this] {
    for (const auto& node : m_nodes) DentistCabinet::RunNode(node);
  };
  const auto done = [this] {
    m_dentistTask = DentistCabinet::DentistTasksController::Instance()->dentistTask();
    OnZoomedIn();
  };
  const float size = m_camera->size();
  m_camera->SetSize(size * m_orthoMultiplier);
  m_orthoParams.Fill(ZoomTo(*m_camera, size, 1)).OnStart({this, begun}).OnDone({this, done});
}

// --- DentistCabinetController ---

void DentistCabinetController::OnZoomedIn() {
  After(RealSeconds(2.5f), {this, [this] { StartScene(); }});
}

void DentistCabinetController::OnSceneFinished() {
  Tavimor::CureOnStage(Tavimor::Need::Dentist, Tavimor::Scenes::HospitalHallThirdFloor);
  After(RealSeconds(3), {this, &DentistCabinetController::Rejoice});
}

void DentistCabinetController::Rejoice() {
  Tavimor::ShowJoy(*m_characterSelector->characterAnimatorController(),
                   Tavimor::AnimatorParameters::SittingJoy,
                   {this, &DentistCabinetController::Rejoiced});
}

void DentistCabinetController::Rejoiced() {
  using namespace Tavimor;
  m_characterSelector->characterAnimatorController()->SetAnimation(AnimatorParameters::Sitting);
  StartRoutine(EndWithCure());
}

}  // namespace Dravellis
