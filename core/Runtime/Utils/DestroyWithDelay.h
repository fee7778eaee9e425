#pragma once

namespace JXT::Utility {

// Removes its object some time after scene data has called OnStart. No room uses it yet.
class DestroyWithDelay : public Component {
  SCENE(DestroyWithDelay, Component, seconds, OnStart)

 public:
  void OnStart();

 private:
  float seconds = 3;
};

}  // namespace JXT::Utility
