#pragma once

#include "Game/Scripts/Ambulance/Items/CarriedItem.h"
#include "Game/Scripts/Ambulance/SaverAmbulanceChildScene.h"

namespace Tavimor::Ambulance::DormitoryArea {

// The dish that comes for the splinter and takes it away.
class TraySplinter : public Component {
  SCENE(TraySplinter, Component, _startPoint, _finalPoint)

 public:
  Tween MoveToStartPosition() { return Slide(*_startPoint); }
  Tween MoveToFinalPosition() { return Slide(*_finalPoint); }

 private:
  Tween Slide(const Transform& to) {
    return MoveTo(transform(), to.position(), 1).Eased(Ease::OutBack, 0.5f);
  }

  Ref<Transform> _startPoint, _finalPoint;
};

// It is pulled out and flies onto the dish, once that is there.
class Splinter : public CarriedItem, public IPointerDown {
  SCENE(Splinter, CarriedItem, _tray, _saver)

 public:
  void EnableAction(bool flag) override;

 protected:
  std::string Voice() const override { return "qm_hosp-100"; }
  Routine Work() override;
  void OnPointerDown(PointerEvent&) override { Item::Action(); }

 private:
  void TrayHasCome();
  void LeavePaw();  // and the small one that the patient itself shows is gone

  Ref<TraySplinter> _tray;
  Ref<SaverAmbulanceChildScene> _saver;
  bool _isInPaw = true;
};

}  // namespace Tavimor::Ambulance::DormitoryArea
