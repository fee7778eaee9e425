#pragma once

#include "Game/Scripts/Finger/Finger.h"
#include "Game/Scripts/Instruments.h"
#include "audio/AudioController.h"

namespace Tavimor {

enum class VaccineType { None, Pink, Violette, Orange, DrakBlue, LightBlue, Green, WhitePink };

}  // namespace Tavimor

namespace Tavimor::Infection {

// Asks for the hand, as FingerHelper::EnableTimer takes it; the scene binds the two.
using HintEvent = Event<Ref<SceneObject>, float, float, FingerAnimation>;

// Says what a thing, or its picture, is.
class InstrumentsIdenteficator : public Component {
  SCENE(InstrumentsIdenteficator, Component, instrumentType)

 public:
  Instruments instrumentType = Instruments::None;
};

// Says which vaccine a picture shows.
class VaccineIdentifier : public Component {
  SCENE(VaccineIdentifier, Component, vaccineType)

 public:
  VaccineType vaccineType = VaccineType::None;
};

// Whatever is dragged from the table.
class ItemOnTray : public Component,
                   public IPointerDown,
                   public IBeginDrag,
                   public IDrag,
                   public IPointerUp,
                   public IPointerClick,
                   public IEndDrag {
  SCENE(ItemOnTray, Component)

 protected:
  void OnPointerDown(PointerEvent&) override { AudioController::PlaySound("Click"); }
  void OnBeginDrag(PointerEvent&) override {}
  void OnDrag(PointerEvent&) override {}
  void OnPointerUp(PointerEvent&) override {}
  void OnPointerClick(PointerEvent&) override {}
  void OnEndDrag(PointerEvent&) override {}

  void SetOrder(int order) { Get<SortingGroup>()->SetOrder(order); }
};

}  // namespace Tavimor::Infection
