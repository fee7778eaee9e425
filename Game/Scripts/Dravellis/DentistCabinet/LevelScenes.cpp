#include "Game/Scripts/Dravellis/DentistCabinet/LevelScenes.h"

#include "Game/Scripts/Dravellis/DentistCabinet/DentistTaskController.h"
#include "Game/Scripts/Extensions/Extensions.h"
#include "core/Runtime/Services/BufferManager.h"

namespace {

// False if no level was chosen.
bool CompleteChosenLevel() {
  const auto level =
      JXT::BufferManager::GetVar<std::shared_ptr<DB::LevelObject>>(DB::LevelObject::kSelected);
  if (!level) return false;
  level->Complete(3);
  JXT::BufferManager::RemoveVar(DB::LevelObject::kSelected);
  return true;
}

}  // namespace

namespace Dravellis::UI {

void LevelChoice::Choose() {
  JXT::BufferManager::SetVar(DB::LevelObject::kSelected, m_level);
  if (!m_visits.empty()) DentistTask::Select(Extensions::RandomOne(m_visits));
}

void SimpleSceneController::OnSceneFinished() { CompleteChosenLevel(); }

}  // namespace Dravellis::UI

namespace Game::Scripts::Dravellion::DentistCabinet {

void DentistCabinetController::OnZoomedIn() {
  if (!m_dentistTask || m_dentistTask->audioClip().empty()) return StartScene();
  StartRoutine(TellTrouble());
}

Routine DentistCabinetController::TellTrouble() {
  using namespace Dravellis::DentistCabinet;
  m_lipsingController->Play(m_dentistTask->clipTextAsset());
  const PlayingSound line = AudioController::PlaySound(
      DentistTaskController::GetSoundName(m_dentistTask->audioClip()), JXT::StreamGroup::VOICE);
  co_yield line;
  RunNode(m_fixAnimNode);
  m_lipsingController->ReturnToDefaultAttachment();
  co_yield RealSeconds(1);
  StartScene();
}

void DentistCabinetController::OnSceneFinished() {
  if (!CompleteChosenLevel()) JXT::BufferManager::RemoveVar("NextScene");
  JXT::BufferManager::SetVar("CareFinished", true);
}

}  // namespace Game::Scripts::Dravellion::DentistCabinet
