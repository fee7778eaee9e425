#pragma once

namespace Tavimor {

// One thing at a time asks for the child's ear and eye: a hand, a line that says what to do. Who
// wants to asks for the turn, frame by frame until it gets it:
//
//   if (Attention::Ask(5, {this, &Invitation::StopPointing})) PointAt(patient);
//
// The turn is over after so many seconds, or as soon as something else takes it; then what it was
// asked with is called, to take the hand away. What must come at its time whatever else is there,
// as a telephone or the hand at the lift, takes no turn, but nobody gets one beside it.
class Attention : public Component {
  SCENE(Attention, Component)

 public:
  static constexpr float kMoment = 1.5f;
  static constexpr float kUntilGivenBack = std::numeric_limits<float>::infinity();

  static inline Event<> OnInterrupted;

  // Whether it has got the turn now, as it is quiet.
  static bool Ask(float seconds, Action<> end, float quiet = kMoment);
  static void Take(float seconds, Action<> end);  // at once: the child has called for it
  static void GiveBack(const Object& who);        // before its end, if it has it
  static void Interrupt();                        // whoever has it: the child has got on
  static bool IsWith(const Object& who) { return _end.owner() == &who; }
  static bool IsFree() { return !_end; }  // nobody has it

  // Whether nothing was said, rung or shown for so many seconds, and no finger is down. Under the
  // hall's lock, and while a scene is being left, it never is. Who only speaks needs no turn.
  static bool IsQuiet(float seconds = kMoment);
  static bool IsCalm();                            // the same now, whatever is shown
  static float Untouched() { return _untouched; }  // seconds since the last touch
  static float Silent();                           // seconds since something was said or rung
  static bool WasTouched() { return _touched; }    // anything, in this scene
  // Something is, without a turn: a room's hand, or the hall's row.
  static void Shown() { _quiet = 0; }
  static void Rung() { _rings = true; }  // something is, in this frame

 private:
  void OnEnabled() override;
  void OnFrame() override;
  static void End();

  // What everybody tells it, also before it is there.
  static inline Action<> _end;  // of whoever has the turn
  static inline float _left = 0;
  static inline float _quiet = 0, _untouched = 0, _silent = 0;  // seconds
  static inline bool _rings = false;                            // in this frame
  static inline bool _touched = false;                          // in this scene
};

}  // namespace Tavimor
