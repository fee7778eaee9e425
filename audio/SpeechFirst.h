#pragma once

#include "audio/AudioStreamContainer.h"

namespace JXT::Audio {

// Whoever speaks is understood: meanwhile music is 7 dB softer and effects are 6 dB, whatever the
// volumes are set to, and between two lines there is a moment of quiet.
class SpeechFirst {
 public:
  static void Start();                                      // from now on
  static float ShareOf(const AudioStreamContainer& group);  // of its volume that is heard now
  // While the child listens to something soft, music is 20 dB softer.
  static void Listen(bool listens) { isListening = listens; }

  static float Quiet();      // seconds between two lines; none if the next one answers a touch
  static float QuietLeft();  // of that, before a line that is to begin now
  static void LineEnded(std::string_view name);  // by itself

 private:
  static constexpr float kQuiet = 0.5f;  // seconds

  static Routine StepBack();

  static inline bool isListening = false;
  static inline float steppedBack = 0, hushed = 0;    // 0 to 1
  static inline double lineEnded = -1, touched = -1;  // real seconds
};

}  // namespace JXT::Audio
