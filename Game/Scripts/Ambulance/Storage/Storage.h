#pragma once

#include "Game/Scripts/Ambulance/Storage/DateText.h"

namespace Tavimor {

// A spot of a place: who sits there, and where it is treated.
struct ButtonProblenData {
  ButtonProblenData(std::string characterName, bool needTreatment, std::string targetScene)
      : Charactername(std::move(characterName)),
        TargetScene(std::move(targetScene)),
        IsNeedTreatment(needTreatment) {}

  std::string Charactername;  // "None": nobody
  std::string TargetScene;
  bool IsNeedTreatment;
};

// A place that has been visited.
struct AmbulanceSceneData {
  std::string SceneName = "Main";  // its overview
  std::string LastSpawnData = DateText::Now();
  std::vector<ButtonProblenData> Buttons{{"None", true, "None"}};  // in the order of its spots
};

struct AmbulanceDataScenes {
  AmbulanceSceneData* Find(std::string_view overview);  // none before the first visit

  std::vector<AmbulanceSceneData> AmbulanceScenesData;
};

// The ambulance's save file, which is read and written whole.
class Storage {
 public:
  static std::string Path();
  static void SaveProgress(const AmbulanceDataScenes& saveData);
  // Empty if there is no file. One that can't be read is moved aside.
  static AmbulanceDataScenes LoadProgress();
};

}  // namespace Tavimor
