#include "Game/Scripts/Ambulance/Storage/Storage.h"

#include <filesystem>

namespace Tavimor {

namespace {

// Throws where the text is not of that shape.
AmbulanceDataScenes ParseProgress(const std::string& text) {
  const Json file = Json::parse(text);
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
  if (!WriteFile(Path(), Json{{"AmbulanceScenesData", places}}.dump(4))) {
    LogError("Save file could not be written to ", Path());
  }
}

AmbulanceDataScenes Storage::LoadProgress() {
  const auto text = ReadFile(Path());
  if (!text) {
    Log("Save file was not found in ", Path());
    return {};
  }
  try {
    return ParseProgress(*text);
  } catch (const Json::exception& error) {
    LogError("Save file ", Path(), " can't be read and is moved aside: ", error.what());
    std::error_code ignored;  // then the next save replaces it
    std::filesystem::rename(Path(), Path() + ".bad", ignored);
    return {};
  }
}

}  // namespace Tavimor
