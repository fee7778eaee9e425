#include "Game/Scripts/Dravellis/DentistCabinet/DentistCabinetController.h"

#include "Game/Scripts/Dravellis/DentistCabinet/DentistTasksController.h"
#include "Game/Scripts/PatientFace.h"
#include "Game/Scripts/PatientVoice.h"
#include "Game/Scripts/Routing.h"
#include "Game/Scripts/ShowJoy.h"

namespace Dravellis {

void VisitSceneController::OnStarted() {
  const auto begun = [this] {
    for (const auto& node : m_nodes) RunNode(node);
  };
  const auto done = [this] {
    m_dentistTask = DentistCabinet::DentistTasksController::Instance()->dentistTask();
    StartRoutine(Begin());
  };
  const float size = m_camera->size();
  m_camera->SetSize(size * m_orthoMultiplier);
  m_orthoParams.Fill(ZoomTo(*m_camera, size, 1)).OnStart({this, begun}).OnDone({this, done});
}

Routine VisitSceneController::TellTrouble() {
  const bool speaks = m_dentistTask && !m_dentistTask->audioClip().empty();
  if (speaks) {
    const auto& voice = Tavimor::PatientVoice::OnStage();
    m_lipsingController->Play(m_dentistTask->clipTextAsset(), voice.pitch());
    co_yield voice.Say(
        DentistCabinet::DentistTaskController::GetSoundName(m_dentistTask->audioClip()));
    m_lipsingController->ReturnToDefaultAttachment();
  }
  RunNode(m_fixAnimNode);
  if (speaks) co_yield RealSeconds(1);
}

void VisitSceneController::OnSceneFinished() { Tavimor::PatientFace::CureOnStage(); }

// --- DentistCabinetController ---

Routine DentistCabinetController::Begin() {
  const RoutineHandle told = StartRoutine(TellTrouble());
  co_yield RealSeconds(2.5f);
  co_yield told;
  StartScene();
}

void DentistCabinetController::OnSceneFinished() {
  VisitSceneController::OnSceneFinished();
  Tavimor::CureOnStage(Tavimor::Need::Dentist);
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
