#pragma once

#include "Game/Scripts/Ambulance/SaverAmbulanceChildScene.h"
#include "Game/Scripts/Items/PromptItem.h"
#include "engine/drawing/Effects.h"

namespace Tavimor::Ambulance::SkiResort {

// At a tap it vanishes from its tray, which is its parent, measures under the patient's arm, and
// comes back.
class Termometer : public PromptItem, public IPointerClick, public IClickWhenCarried {
  SCENE(Termometer, PromptItem, _saver, _termometerAnimator, _particle)

 public:
  void Action() override;

 protected:
  void OnPointerClick(PointerEvent&) override {
    if (_isEnabled) Action();
  }

 private:
  Routine Measure();
  Tween Vanish();

  Ref<SaverAmbulanceChildScene> _saver;
  Ref<Animator> _termometerAnimator;  // switched off until it measures
  Ref<Particles> _particle;
};

}  // namespace Tavimor::Ambulance::SkiResort
