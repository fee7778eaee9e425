#pragma once

#include "audio/AudioStreamContainer.h"

namespace JXT::Audio {

// Whoever speaks is understood: meanwhile music is 7 dB softer and effects are 3 dB, whatever the
// volumes are set to.
class SpeechFirst {
 public:
  static void Start();                                      // from now on
  static float ShareOf(const AudioStreamContainer& group);  // of its volume that is heard now

 private:
  static Routine StepBack();

  static inline float steppedBack = 0;  // 0 to 1
};

}  // namespace JXT::Audio
