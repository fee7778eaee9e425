#pragma once

namespace Tavimor {

// Answers a touch that means nothing to the room, each in its own way: a teddy hops, a patient
// giggles. It needs no collider: whatever the child sees of it under the finger is enough.
struct IAnswersTouch {
  virtual ~IAnswersTouch() = default;
  virtual void AnswerTouch() = 0;
};

// Every scene's camera has it, so that no tap on a thing goes without an answer, nor a stroke that
// begins on it. What the room is about comes first: only a finger that it has no use for reaches an
// IAnswersTouch. What can't be used yet, or no more, wiggles, also when the child tries to carry
// it. Who uses a touch without a sound of its own, or without taking it as an event, says so.
class TouchAnswers : public Component {
  SCENE(TouchAnswers, Component)

 public:
  static void Use() { s_usedAt = Time::RealNow(); }  // the touch that is there, or has just ended

 protected:
  void OnEnabled() override;

 private:
  // From its press to the next one's.
  struct Touch {
    double pressedAt = 0;    // real seconds
    Vec2 where{0};           // on the screen
    Ref<SceneObject> seen;   // there
    Ref<SceneObject> under;  // what lay under the finger, which may have flown on since
    bool isWanted = false;   // the room had a use for a finger there
    Ref<Transform> thing;    // that is carried from there, though perhaps not now
    Vec3 place{0};           // where it was
    bool isHeard = false;    // something has sounded since the press
    double quietUntil = 0;   // until then a press there has had its answer

    float Held() const { return static_cast<float>(Time::RealNow() - pressedAt); }  // seconds
  };

  void OnFrame() override;
  void Begin();
  void AnswerTap(const PointerEvent& tap);
  void AnswerStroke();
  void AnswerAt(Vec2 screen);
  void Shrug(SceneObject& thing);

  static inline double s_usedAt = -1;  // real seconds

  Touch _touch;
  std::optional<PointerEvent> _tap;  // of this frame: others may still use it
  bool _isStroke = false;            // likewise
};

}  // namespace Tavimor
