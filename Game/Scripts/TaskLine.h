#pragma once

#include "audio/PlayingSound.h"

namespace Tavimor {

// Knows the line that says what to do now, whoever has said it, and helps a child who hasn't
// understood. It says the line again when the hand comes for the second time and, where none comes,
// after 15 seconds without a touch that was of use. Half a minute later it says what the finger
// does if a hand shows it or the child tries in vain, and from then on both in turn, a minute
// apart. Who only taps what is to be carried, rubbed or held, and so keeps the hand away, hears
// that first. The third wrong choice in a row is answered with the line, too. A room that is left
// alone is silent after the third time, until a touch. One lives as long as the program.
class TaskLine : public Component {
  SCENE(TaskLine, Component)

 public:
  // Some hand shows what to touch, with that one of its animations. Out of view it only reminds of
  // the task. None: the child keeps it away, but needs its help.
  static void HandCame(std::string_view gesture, Ref<SceneObject> hand);
  static void TappedInVain();  // which counts as no touch, unless a hand helps
  static bool ChoseWrongly();  // whether the task is said in place of a refusal: it says more
  static void ChoseRightly();
  static void Forget();  // it is done, and nothing else is to be done yet
  // For a touch that only brings the task again: it is said if it is due, and else the touch is
  // answered without words.
  static void Remind(const std::string& line);

  static void Expect(const std::string& line);    // it is the task now, though it isn't said
  static void Shorten(const std::string& line);   // from now on the present task is said so
  static void Withdraw(const std::string& line);  // it isn't the task any more

 private:
  void OnEnabled() override;
  void OnFrame() override;
  static void BeginScene();
  static void HeedFingers();
  static void HeedVoices();
  static void Learn(const std::string& line);
  static bool IsDue();
  static void SayAgain();  // unless the child is busy, or has gone
  static void TellAgain();

  // What all rooms tell it, also before it is there.
  static inline std::string _line;                 // empty: nothing is to be done
  static inline std::map<std::string, int> _told;  // how often, of each line in this scene
  static inline int _unheeded = 0;    // how often of this one; after a touch, at most once
  static inline float _ago = 0;       // seconds since then
  static inline PlayingSound _again;  // the last reminder

  static inline std::string _how;        // what the finger does; empty: the hand hasn't shown it
  static inline bool _saidHow = false;   // the last time
  static inline Ref<SceneObject> _hand;  // that has come last
  static inline int _hands = 0;          // that have come since a line was said
  static inline float _sinceTry = 0;     // seconds since it was seen, or the child tried in vain

  static inline int _wrong = 0;         // choices in a row
  static inline float _sinceWrong = 0;  // seconds since the last of them

  static inline float _still = 0;        // seconds in which nothing was said, shown or touched
  static inline float _stillBefore = 0;  // the last touch
  static inline bool _touches = false;   // until no finger is there any more
  static inline double _touchedAt = -1;  // in real time, last
  static inline bool _isTap = false;     // the last gesture
  static inline bool _inVain = false;    // that touch
  static inline std::vector<PlayingSound> _voices;  // that are heard now
  static inline bool _rejoices = false;             // somebody who was treated
};

}  // namespace Tavimor
