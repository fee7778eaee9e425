#pragma once

namespace Tavimor {

// Answers a tap that means nothing to the room, each in its own way: a teddy hops, a patient
// giggles. It needs no collider: whatever the child sees of it under the finger is enough.
struct IAnswersTouch {
  virtual ~IAnswersTouch() = default;
  virtual void AnswerTouch() = 0;
};

// Every scene's camera has it, so that no tap on a thing goes without an answer. What the room is
// about comes first: only a tap that nothing in the room takes reaches an IAnswersTouch, and no
// drag does. What can't be used yet, or no more, wiggles.
class TouchAnswers : public Component {
  SCENE(TouchAnswers, Component)

 protected:
  void OnEnabled() override { Hear(Fingers::Tapped(), {this, &TouchAnswers::Answer}); }

 private:
  void OnFrame() override;
  void Answer(const PointerEvent& finger);

  float _held = 0;  // seconds since the last press
};

}  // namespace Tavimor
