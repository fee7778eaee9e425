#include "Game/Scripts/CutScene/Chain.h"

#include "Game/Scripts/Extensions/Constants.h"
#include "Game/Scripts/RemoteConfig/RemoteConfigScript.h"
#include "Game/Scripts/SceneSwitcher.h"
#include "core/Runtime/Services/AnalyticsManager.h"
#include "core/Runtime/Services/BufferManager.h"

namespace Tavimor::CutScene {

bool SkipsTheHall() {
  const auto remote = RemoteConfigScript::Instance();
  return remote && remote->NewTutorialSetting && remote->NewTutorialSetting->isNewTutorialSetting;
}

bool TreatsAnInfection() {
  const auto remote = RemoteConfigScript::Instance();
  return remote && remote->NewFirstTreatmentSetting &&
         remote->NewFirstTreatmentSetting->isNewFirstTreatmentSetting;
}

void LogStep(const std::string& step) {
  JXT::AnalyticsManager::Log(JXT::AnalyticsEvents::LogScreen, step);
}

void LeaveFor(Scenes scene) {
  SceneSwitcher::NextScene = scene;
  SceneSwitcher::FinishScene();
}

void HandOver(Character patient) {
  Store::SetText(CharacterSelector::_charactername, EnumName(patient));
  JXT::BufferManager::SetVar(Constants::cutSceneCharacterName, patient);
}

Character HandedOver() {
  return JXT::BufferManager::GetVar(Constants::cutSceneCharacterName, Character::Mirtel);
}

Ref<CharacterIdentifier> ShowOnly(Character patient,
                                  const std::vector<Ref<CharacterIdentifier>>& figures) {
  Ref<CharacterIdentifier> shown = figures.at(0);
  for (const Character better : {Character::Mirtel, patient}) {
    for (const auto& figure : figures) {
      if (figure->characterType == better) shown = figure;
    }
  }
  for (const auto& figure : figures) figure->object().SetActive(figure == shown);
  return shown;
}

}  // namespace Tavimor::CutScene
