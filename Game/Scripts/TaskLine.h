#pragma once

#include "audio/PlayingSound.h"

namespace Tavimor {

// Knows the line that says what to do now, whoever has said it, and says it again to a child who
// hasn't understood: when the hand comes for the second time and, where none comes, after 15
// seconds without a touch. Later it does so twice a minute at most. One lives as long as the
// program.
class TaskLine : public Component {
  SCENE(TaskLine, Component)

 public:
  static void HandCame();  // some hand shows what to touch
  static void Forget();    // it is done, and nothing else is to be done yet

 private:
  void OnEnabled() override;
  void OnFrame() override;
  void Learn(const std::string& line);
  void SayAgain();

  std::string _line;                  // empty: nothing is to be done
  std::vector<PlayingSound> _voices;  // that are heard now
  bool _again = false;                // it has been said again
  int _hands = 0;                     // that have come since it was said
  float _ago = 0;                     // seconds since it was said
  float _still = 0;                   // seconds in which nothing was said, shown or touched
};

}  // namespace Tavimor
