#pragma once

#include "audio/PlayingSound.h"

namespace Tavimor {

// Knows the line that says what to do now, whoever has said it, and says it again to a child who
// hasn't understood: when the hand comes for the second time and, where none comes, after 15
// seconds without a touch, and once more half a minute later. Then it waits for a touch. One lives
// as long as the program.
class TaskLine : public Component {
  SCENE(TaskLine, Component)

 public:
  static void HandCame();  // some hand shows what to touch
  static void Forget();    // it is done, and nothing else is to be done yet

  // For what is to be done whenever nothing else is.
  static void Expect(const std::string& line);    // it is due, though it isn't said now
  static void Withdraw(const std::string& line);  // it isn't due any more

 private:
  void OnEnabled() override;
  void OnFrame() override;
  void BeginScene();
  void Learn(const std::string& line);
  void SayAgain();
  bool IsSaidOnce() const { return _line != _repeated; }

  std::string _line;                  // empty: nothing is to be done
  std::string _repeated;              // that was said again last
  std::vector<PlayingSound> _voices;  // that are heard now
  bool _rejoices = false;             // somebody who was treated
  int _hands = 0;                     // that have come since a line was said
  int _times = 0;                     // that the line was said; after a touch, at most once
  float _ago = 0;                     // seconds since then
  float _still = 0;                   // seconds in which nothing was said, shown or touched
};

}  // namespace Tavimor
