#pragma once

namespace JXT::Utility {

// Marks a template that is no longer to be used: where one is still placed, it tells so in the log
// and hides. No room uses it yet.
class ObsoletedPrefabComponent : public Component {
  SCENE(ObsoletedPrefabComponent, Component, comment)

 private:
  void OnStarted() override;

  std::string comment;  // what to use instead
};

}  // namespace JXT::Utility
