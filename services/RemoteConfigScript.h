#pragma once

struct MinigameSettings {
  bool isMinigameSettings = false;  // games that end with coins give the larger gift
};

// What can be set from afar, as it has arrived so far.
class RemoteConfigScript : public Component {
  SCENE(RemoteConfigScript, Component)

 public:
  static Ref<RemoteConfigScript> Instance() { return FindInScenes<RemoteConfigScript>(); }

  std::optional<::MinigameSettings> MinigameSettings;
};
