#include "Game/Scripts/TraumotologistCabinet/InitController.h"

#include "Game/Scripts/NeedController.h"
#include "Game/Scripts/SceneSwitcher.h"
#include "Game/Scripts/TraumotologistCabinet/Magnifer.h"
#include "core/Runtime/Utils/Utils.h"

namespace Tavimor::Traumatologist {

size_t ChooseInjury(const std::vector<Scenes>& targets, std::string_view lastScene) {
  std::vector<size_t> elsewhere;
  for (size_t i = 0; i < targets.size(); ++i) {
    if (EnumName(targets[i]) != lastScene) elsewhere.push_back(i);
  }
  if (elsewhere.empty() || elsewhere.front() == 0) return 0;
  return JXT::Utils::GetRandomElement(elsewhere);
}

// --- InitController ---

void InitController::SelectProblem() {
  const auto patient = _characterSelector->selectedCharacter()->Get<CharacterTraumolosit>();
  if (!patient || patient->Problems().empty()) {
    LogError(Describe(), ": ", EnumName(_characterSelector->GetCurrentCharacter()),
             " has no injury to find");
    return SceneSwitcher::FinishScene();
  }
  std::vector<Scenes> targets;
  for (const auto& problem : patient->Problems()) targets.push_back(problem->TargetScene());
  const size_t chosen =
      ChooseInjury(targets, Store::GetText(PreviewProblem, "EmergencyRoomAbrasion"));
  Store::SetText(PreviewProblem, EnumName(targets[chosen]));
  SpawnProblemObject(*patient->Problems()[chosen]);
}

void InitController::SpawnProblemObject(Problem& problem) {
  _currentProblem = &problem;
  problem.object().SetActive(true);
  SceneSwitcher::NextScene = problem.TargetScene();
}

// --- TraumatologistSceneTranslate ---

void TraumatologistSceneTranslate::OnEnabled() {
  Hear(Magnifer::ProblemFound, {this, &TraumatologistSceneTranslate::StartTimer});
}

Routine TraumatologistSceneTranslate::SendOn() {
  const Character patient = _characterSelector->GetCurrentCharacter();
  if (NeedController::GetNeed(patient) != Need::None) {
    if (_initController->NextNeed() == Need::Masseur) {
      NeedController::SetNeed(patient, Need::Traumatolog, Need::Masseur);
    } else {
      SceneSwitcher::NextScene = _initController->CurrentProblem()->TargetScene();
    }
  }
  co_yield Seconds(0.5f);
  SceneSwitcher::FinishSceneWithDelay(2);
}

}  // namespace Tavimor::Traumatologist
