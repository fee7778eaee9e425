#include "Game/Scripts/Dravellis/DentistCabinet/LevelScenes.h"

#include "Game/Scripts/Extensions/Constants.h"
#include "Game/Scripts/Extensions/Extensions.h"
#include "Game/Scripts/ShowJoy.h"
#include "core/Runtime/Services/BufferManager.h"

namespace {

// False if no level was chosen.
bool CompleteChosenLevel() {
  const auto level =
      JXT::BufferManager::GetVar<std::shared_ptr<DB::LevelObject>>(Constants::levelObjectKey);
  if (!level) return false;
  level->Complete(3);
  JXT::BufferManager::RemoveVar(Constants::levelObjectKey);
  return true;
}

}  // namespace

namespace Dravellis::UI {

void LevelChoice::Choose() {
  JXT::BufferManager::SetVar(Constants::levelObjectKey, m_level);
  if (!m_visits.empty()) DentistTask::Select(Extensions::RandomOne(m_visits));
}

void SimpleSceneController::OnSceneFinished() { CompleteChosenLevel(); }

void PatientsJoy::Show() {
  using namespace Tavimor;
  const auto& stage = CharacterSelector::s_instance;
  if (!stage) return;
  CharacterAnimatorController& patient = *stage->characterAnimatorController();
  if (!_sits) return ShowJoy(patient, AnimatorParameters::Joi);
  const auto rest = [&patient] { patient.SetAnimation(AnimatorParameters::Sitting); };
  ShowJoy(patient, AnimatorParameters::SittingJoy, {&patient, rest});
}

}  // namespace Dravellis::UI

namespace Game::Scripts::Dravellion::DentistCabinet {

Routine DentistCabinetController::Begin() {
  co_yield TellTrouble();
  StartScene();
}

void DentistCabinetController::OnSceneFinished() {
  VisitSceneController::OnSceneFinished();
  if (!CompleteChosenLevel()) JXT::BufferManager::RemoveVar(Constants::nextSceneKey);
  JXT::BufferManager::SetVar(Constants::careFinishedKey, true);
}

}  // namespace Game::Scripts::Dravellion::DentistCabinet
