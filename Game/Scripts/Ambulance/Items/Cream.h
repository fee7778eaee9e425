#pragma once

#include "Game/Scripts/Ambulance/Items/CarriedItem.h"
#include "Game/Scripts/Ambulance/SaverAmbulanceChildScene.h"
#include "Game/Scripts/DraggDropSystem/DropSlotIndex.h"

namespace Tavimor::Ambulance {

// The sprite beside it pales when it is treated, and so does the sore on the patient itself.
class Wound : public Component {
  SCENE(Wound, Component, _saver, _isCured, Treatments)

 public:
  void Treatments();

 private:
  Ref<SaverAmbulanceChildScene> _saver;
  bool _isCured = false;  // then it stays as it is
};

}  // namespace Tavimor::Ambulance

namespace Tavimor::Ambulance::Hike {

// The tube that is squeezed over a wound, and put away.
class Tube : public CarriedItem, public IPointerDown {
  SCENE(Tube, CarriedItem, _animatorTube, _dropSlot, _wound, _timeEventAnimation, _clipName,
        CreamApplied)

 public:
  Event<> CreamApplied;  // the squeeze begins

  void EnableAction(bool flag) override;

 protected:
  std::string Voice() const override { return _clipName; }
  Routine Work() override;
  void OnEnabled() override { _animatorTube->SetEnabled(true); }
  void OnPointerDown(PointerEvent&) override {
    if (_isEnabled) Item::Action();
  }

 private:
  Ref<Animator> _animatorTube;
  Ref<DragDropSystem::DropSlotIndex> _dropSlot;
  Ref<Wound> _wound;
  float _timeEventAnimation = 2.85f;  // seconds of the squeeze
  std::string _clipName = "qm_hosp-27";
};

}  // namespace Tavimor::Ambulance::Hike

namespace Tavimor::Ambulance {

// The cream comes out of its tube, and soaks in.
class CreamTrace : public Component {
  SCENE(CreamTrace, Component, _cream, _creamVisuals, _trace, _delay)

 protected:
  void OnEnabled() override {
    if (_cream) Hear(_cream->CreamApplied, {this, &CreamTrace::SoakIn});
  }

 private:
  void SoakIn();

  Ref<Hike::Tube> _cream;
  std::vector<Ref<SpriteRenderer>> _creamVisuals;
  Ref<SceneObject> _trace;
  float _delay = 1;  // seconds until it is seen
};

}  // namespace Tavimor::Ambulance
