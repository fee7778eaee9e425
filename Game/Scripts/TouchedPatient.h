#pragma once

#include "Game/Scripts/Effects/TouchAnswers.h"
#include "Game/Scripts/PatientVoice.h"

namespace Tavimor {

// A patient that is touched for the fun of it giggles; who is ill is comforted, and smiles for a
// moment. Its eyes and its body show it, whatever it does meanwhile.
class TouchedPatient : public Component, public IPointerClick, public IAnswersTouch {
  SCENE(TouchedPatient, Component, _body, _eyes, _giggling)

 public:
  void AnswerTouch() override;
  void Call();  // as it sounds when it is touched; one call at a time

 protected:
  void OnDisabled() override { Giggle(false); }

 private:
  void OnPointerClick(PointerEvent& event) override;
  Routine ShutEyes();
  void Giggle(bool giggles);

  Ref<SceneObject> _body;
  std::vector<Ref<SceneObject>> _eyes;  // the open ones, then those that an animation may shut
  Ref<SceneObject> _giggling;           // shown in their place, unless they are shut already
  PlayingSound _call;
  RoutineHandle _shut;
};

// An arm, a leg or the head from near: the patient on stage answers for it.
class TouchedLimb : public Component, public IAnswersTouch {
  SCENE(TouchedLimb, Component, _moves)

 public:
  void AnswerTouch() override;

 private:
  static constexpr double kSeldom = 4;  // seconds between two calls

  Maybe<SceneObject> _moves;  // a part that wiggles in its place
  double _called = -kSeldom;  // when the patient did, in real seconds
};

}  // namespace Tavimor
