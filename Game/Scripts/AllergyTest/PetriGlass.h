#pragma once

#include "Game/Scripts/DraggDropSystem/BaseDraggable.h"
#include "Game/Scripts/FingerTip/IHavePrompt.h"
#include "audio/PlayingSound.h"
#include "engine/drawing/Effects.h"
#include "engine/physics/Physics.h"

namespace Tavimor::AlergyTest {

namespace States {
class GetStickToGlass;
}  // namespace States

// The close-up with the glass. It grows from nothing.
class AllergyGlassPanel : public Component {
  SCENE(AllergyGlassPanel, Component, Show, Hide)

 public:
  void Show() { ScaleTo(transform(), 1, 0.5f).Eased(Ease::InOutSine); }
  void Hide() { ScaleTo(transform(), 0, 0.5f).Eased(Ease::OutSine); }
};

// While it is rubbed, its spots appear one after another.
class PetriGlass : public Component {
  SCENE(PetriGlass, Component, _allergyList, _delta, _allergyController)

 public:
  void Cleaning();  // one physics step of rubbing

 protected:
  void OnStarted() override { original = _allergyList.at(0)->colour(); }

 private:
  std::vector<Ref<SpriteRenderer>> _allergyList;  // the spots; all get the colour of the first
  float _delta = 0.011f;                          // of a spot's opacity in each step
  Ref<States::GetStickToGlass> _allergyController;
  float _progress = 0;         // of all, 0 to 1
  float _progressAllergy = 0;  // of the spot that appears now
  size_t _indexAllergy = 0;
  Colour original;
};

// The tip of the cotton stick, with a trigger. It rubs the glass as long as it touches it.
class CottonSwab : public Component, public ITouch, public IHavePrompt {
  SCENE(CottonSwab, Component, _allergyParticle, _clipName)

 public:
  void Init();  // it lies ready, and will ask for the finger

 protected:
  void OnTouchBegan(Collider& other) override;
  void OnTouching(Collider& other) override;
  void OnTouchEnded(Collider&) override { _allergyParticle->Stop(); }

 private:
  Routine WaitShowPrompt();

  Ref<Particles> _allergyParticle;
  std::string _clipName = "SFX_add_gel_loop";
  RoutineHandle _promptWait;
};

// The stick that the child rubs with, once it is shown. Let go, it returns to its start point.
class AllergyCottonStick : public DragDropSystem::SimpleDrag {
  SCENE(AllergyCottonStick, SimpleDrag, _startPoint, _cottonSwab)

 public:
  void Show();
  void DeActive();

 protected:
  void OnStarted() override { Get<Collider>()->SetEnabled(false); }
  void OnPointerDown(PointerEvent& event) override;
  void OnPointerUp(PointerEvent& event) override;

 private:
  void Ready();

  Ref<Transform> _startPoint;  // there its tip must not touch the glass
  Ref<CottonSwab> _cottonSwab;
  bool _isActive = false;
};

}  // namespace Tavimor::AlergyTest
