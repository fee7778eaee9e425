#pragma once

#include "engine/Engine.h"

namespace Tavimor::Prompt {

// A thing that knows where it is to be carried.
struct IHavePlace {
  virtual ~IHavePlace() = default;
  virtual Ref<Transform> Place() const = 0;  // now; none if there is no such place
};

// Makes the hint's finger press on a thing and show the whole way to its place, wherever the two
// lie by now: from the middle of the one's collider to that of the other's. It stands beside the
// ParametersPrompt or, where several things share one, on each thing; it takes the place of their
// animation and offset.
class PromptWay : public Component {
  SCENE(PromptWay, Component, _from, _to, _offset, _then, _rub, _swing)

 public:
  enum class Then { LetGo, Stay, Rub };  // what the finger does when it has arrived

  void SetTo(Ref<Transform> place) { _to = place; }

  const char* Animation() const { return _then == Then::LetGo ? "Carry" : "CarryAndStay"; }
  // To speak of: a tool is to be taken first.
  const char* Gesture() const { return _then == Then::Rub && !_to ? "Clean" : Animation(); }
  // Again and again. `asked` is the thing that the hint is asked for, or none with its position.
  Routine Lead(Ref<Transform> finger, Ref<Transform> asked, Vec3 position) const;

 private:
  Ref<Transform> PlaceOf(const Ref<Transform>& thing) const;

  Maybe<Transform> _from;  // none: the thing that the hint is asked for
  Maybe<Transform> _to;    // none: the place that the thing knows, as a DragIndex its slot
  Vec2 _offset{0};         // from the place to where the finger ends, for a tool with a long tip
  Then _then = Then::LetGo;
  Vec2 _rub{0.6f, 0.3f};  // how far it rubs to each side
  // For a tool that may be left on its place and works only when dragged: how far the finger then
  // swings out on its way.
  float _swing = 0;
};

}  // namespace Tavimor::Prompt
