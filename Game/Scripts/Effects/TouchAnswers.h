#pragma once

namespace Tavimor {

// Answers a tap that means nothing to the room, each in its own way: a teddy hops, a patient
// giggles. It needs no collider: whatever the child sees of it under the finger is enough.
struct IAnswersTouch {
  virtual ~IAnswersTouch() = default;
  virtual void AnswerTouch() = 0;
};

// What keeps its collider and its grip while it can't be carried.
struct ITouchableAtTimes {
  virtual ~ITouchableAtTimes() = default;
  virtual bool isItsTurn() const = 0;
};

// Every scene's camera has it, so that no tap on a thing goes without an answer. What the room is
// about comes first: only a tap that nothing in the room takes reaches an IAnswersTouch, and no
// drag does. What can't be used yet, or no more, wiggles, also when the child tries to carry it. If
// its turn comes while the finger is still there, it is in the hand.
// Who uses a touch without a sound of its own, or without taking it as an event, says so.
class TouchAnswers : public Component {
  SCENE(TouchAnswers, Component)

 public:
  static void Use() { s_usedAt = Time::RealNow(); }  // the touch that is there, or has just ended

 protected:
  void OnEnabled() override;

 private:
  void OnFrame() override;
  void Answer(const PointerEvent& finger);
  void AnswerSwipe();
  void TakeIfItsTurnHasCome();
  bool IsUsed() const { return s_usedAt >= _pressedAt; }
  bool IsHeard() const;
  void Shrug(SceneObject& thing);
  // Seconds since the last press.
  float Held() const { return static_cast<float>(Time::RealNow() - _pressedAt); }

  static inline double s_usedAt = -1;  // real seconds

  double _pressedAt = 0;             // likewise
  Vec2 _pressedWhere{0};             // on the screen
  bool _isAnswered = false;          // the room had an answer to the last tap
  bool _isSecond = false;            // this press is the second one of a double tap
  std::optional<PointerEvent> _tap;  // of this frame: others may still use it
  bool _isSwipe = false;             // likewise
  bool _wasHeard = false;            // an answer to it, which may have ended meanwhile
  Ref<Transform> _wanted;            // what can be carried at times, and was pressed last
  Vec3 _place{0};                    // where it was then
  Ref<Transform> _early;             // what the finger that is there has pressed before its turn
};

}  // namespace Tavimor
