#pragma once

#include "audio/AudioController.h"

namespace Tavimor::HospitalHall {

// Plays it unless the last one that `last` remembers still sounds.
inline void PlayUnlessSounding(PlayingSound& last, std::string_view name) {
  if (!last) last = AudioController::PlaySound(name);
}

// The steps of somebody who walks.
class Footsteps {
 public:
  void Start() {
    if (!_sound) _sound = AudioController::PlaySound("Steps").Loops(-1);
  }
  void Stop() {
    if (_sound) _sound.Stop();
  }

 private:
  PlayingSound _sound;
};

}  // namespace Tavimor::HospitalHall
