#include "Game/Scripts/Ambulance/Storage/Storage.h"

#include "engine/base/StoredFiles.h"

namespace Tavimor {

namespace {

// Throws where the file is not of that shape.
AmbulanceDataScenes ParseProgress(const Json& file) {
  AmbulanceDataScenes root;
  for (const Json& place : file.value("AmbulanceScenesData", Json::array())) {
    AmbulanceSceneData entry{place.value("SceneName", ""), place.value("LastSpawnData", ""), {}};
    for (const Json& spot : place.value("Buttons", Json::array())) {
      entry.Buttons.emplace_back(spot.value("Charactername", ""),
                                 spot.value("IsNeedTreatment", false),
                                 spot.value("TargetScene", ""));
    }
    root.AmbulanceScenesData.push_back(std::move(entry));
  }
  return root;
}

}  // namespace

AmbulanceSceneData* AmbulanceDataScenes::Find(std::string_view overview) {
  const auto found =
      std::ranges::find(AmbulanceScenesData, overview, &AmbulanceSceneData::SceneName);
  return found == AmbulanceScenesData.end() ? nullptr : &*found;
}

std::string Storage::Path() { return Folders::Persistent() + "/AmbulanceDataScenes.json"; }

void Storage::SaveProgress(const AmbulanceDataScenes& saveData) {
  Json places = Json::array();
  for (const AmbulanceSceneData& place : saveData.AmbulanceScenesData) {
    Json spots = Json::array();
    for (const ButtonProblenData& spot : place.Buttons) {
      spots.push_back({{"Charactername", spot.Charactername},
                       {"TargetScene", spot.TargetScene},
                       {"IsNeedTreatment", spot.IsNeedTreatment}});
    }
    places.push_back({{"SceneName", place.SceneName},
                      {"LastSpawnData", place.LastSpawnData},
                      {"Buttons", spots}});
  }
  WriteStoredFile(Path(), Json{{"AmbulanceScenesData", places}}.dump(4));
}

AmbulanceDataScenes Storage::LoadProgress() {
  AmbulanceDataScenes root;
  if (!ReadStoredJson(Path(), [&](const Json& file) { root = ParseProgress(file); })) {
    Log("Save file was not found in ", Path());
  }
  return root;
}

}  // namespace Tavimor
