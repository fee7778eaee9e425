#include "Game/Scripts/Ambulance/SaverAmbulanceController.h"

#include "Game/Scripts/Extensions/Extensions.h"
#include "Game/Scripts/NeedController.h"
#include "Game/Scripts/SceneLoader.h"

namespace Tavimor::AmbulanceGeneral {

void SaverAmbulanceController::Load() {
  if (_characterIdentifiers.empty()) {
    _characterIdentifiers = GetAllInChildren<CharacterIdentifier>(Inactive::Include);
  }
  const std::string& scene = object().scene().name();
  _ambulanceDataScenes = Storage::LoadProgress();
  _sceneData = _ambulanceDataScenes.Find(scene);
  if (!_sceneData) {
    Fill(_buttonsProblem);
    _sceneData = &_ambulanceDataScenes.AmbulanceScenesData.emplace_back();
    _sceneData->SceneName = scene;
    return Save();
  }

  _product->InitParameters();
  if (IsTimeToRenew(*_sceneData)) {
    for (ButtonProblenData& spot : _sceneData->Buttons) spot = {"None", true, spot.TargetScene};
  }
  _sceneData->LastSpawnData = _product->IsBought() ? _product->PurchaseDate() : " ";
  Fill(Restore(*_sceneData));
  if (_product->NeedsHelp()) return;
  // The outing is over, and the hand leads home.
  for (const auto& spot : _buttonsProblem) spot->WaitGladly();
}

bool SaverAmbulanceController::IsTimeToRenew(const AmbulanceSceneData& entry) const {
  // Not while the child is here: from a treatment it comes back to the same friends.
  const std::string& cameFrom = JXT::SceneLoader::GetPreviousSceneName();
  if (std::ranges::count(entry.Buttons, cameFrom, &ButtonProblenData::TargetScene) > 0)
    return false;
  const auto opened = DateText::Read(_product->PurchaseDate());
  const auto spawned = DateText::Read(entry.LastSpawnData);
  if (!spawned) return opened.has_value();
  return opened > spawned ||
         Time::Local().ToSeconds() - *spawned >= _timeRespawnInHours * DateText::kHour;
}

SaverAmbulanceController::Spots SaverAmbulanceController::Restore(const AmbulanceSceneData& entry) {
  Spots empty;
  std::vector<Scenes> healed;
  for (size_t i = 0; i < std::min(entry.Buttons.size(), _buttonsProblem.size()); ++i) {
    const ButtonProblenData& stored = entry.Buttons[i];
    const auto patient = std::ranges::find_if(_characterIdentifiers, [&](const auto& figure) {
      return EnumName(figure->characterType) == stored.Charactername;
    });
    if (stored.IsNeedTreatment && patient != _characterIdentifiers.end()) {
      Seat(*patient, *_buttonsProblem[i]);
    } else {
      empty.push_back(_buttonsProblem[i]);
    }
    if (!stored.IsNeedTreatment) healed.push_back(_buttonsProblem[i]->TargetScene());
  }
  _hasHealed = !healed.empty();
  _product->CountHealed(healed, _buttonsProblem.size());
  return empty;
}

void SaverAmbulanceController::Fill(const Spots& spots) {
  std::erase_if(_characterIdentifiers, [](const auto& figure) {
    return NeedController::HasJustCured(figure->characterType);
  });
  for (const auto& spot : spots) {
    if (const auto patient = Extensions::RandomOne(_characterIdentifiers)) Seat(patient, *spot);
  }
}

void SaverAmbulanceController::Seat(Ref<CharacterIdentifier> patient,
                                    Ambulance::ButtonProblem& spot) {
  std::erase(_characterIdentifiers, patient);
  spot.Init(*patient, true);
}

void SaverAmbulanceController::Save() {
  if (!_sceneData) return;
  _sceneData->Buttons.clear();
  for (const auto& spot : _buttonsProblem) {
    _sceneData->Buttons.emplace_back(EnumName(spot->Character), spot->NeedTreatment,
                                     EnumName(spot->TargetScene()));
  }
  Storage::SaveProgress(_ambulanceDataScenes);
}

}  // namespace Tavimor::AmbulanceGeneral
