#pragma once

#include "Game/Scripts/DraggDropSystem/IInput.h"

namespace Tavimor::Prompt {

// How the finger shows what to touch; it lies beside the thing that wants it.
class ParametersPrompt : public Component {
  SCENE(ParametersPrompt, Component, _objectsThatCanHidePrompt, _time, _offset, _nameAnimation,
        _loop, _countRepeat, _strangeScale, _durationScale, _delay)

 public:
  // Touching one of them hides the finger.
  const std::vector<Ref<DragDropSystem::IInput>>& ObjectsThatCanHidePrompt() const {
    return _objectsThatCanHidePrompt;
  }
  void HideAtATouchOf(Ref<DragDropSystem::IInput> thing) {
    _objectsThatCanHidePrompt.push_back(thing);
  }
  float Time() const { return _time; }  // seconds without a touch before the finger comes
  Vec3 OffsetPosition() const { return _offset; }
  const std::string& NameAnimation() const { return _nameAnimation; }
  bool Loop() const { return _loop; }
  int CountRepeat() const { return _countRepeat; }  // runs at each visit, if it loops
  // How the target of a PromptController pulses meanwhile; the duration is of one leg.
  float StrangeScale() const { return _strangeScale; }
  float DurationScale() const { return _durationScale; }
  float Delay() const { return _delay; }

 private:
  std::vector<Ref<DragDropSystem::IInput>> _objectsThatCanHidePrompt;
  float _time = 5;
  Vec3 _offset{0};
  std::string _nameAnimation = "Tap";
  bool _loop = false;
  int _countRepeat = 2;
  float _strangeScale = 0.1f, _durationScale = 0.5f, _delay = 0.1f;
};

}  // namespace Tavimor::Prompt

namespace Tavimor {
using Prompt::ParametersPrompt;
}
