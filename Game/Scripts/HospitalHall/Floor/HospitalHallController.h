#pragma once

#include "Game/Scripts/GameEnums.h"
#include "Game/Scripts/HospitalHall/Floor/FloorStart.h"

namespace Game::HospitalHall {

// Tells the floor's services of its patients.
class HospitalHallCompositionRoot : public Component {
  SCENE(HospitalHallCompositionRoot, Component)

 private:
  void OnEnabled() override;
};

}  // namespace Game::HospitalHall

namespace Tavimor::HospitalHall {

// Begins a floor: only who comes by lift or from a room is still ill, and the first visit, with
// which the story ends, brings a gift.
class HospitalHallController : public Component {
  SCENE(HospitalHallController, Component, isTest, _devCharacter, devReicipe)

 private:
  int StartOrder() const override { return kBeginFloor; }
  void OnCreated() override;
  void OnStarted() override;
  void OnDisabled() override;
  void CureForTest();

  bool isTest = false;  // the floor begins as if this patient came back cured, with this recipe
  Character _devCharacter = Character::Ronna;
  Recipe devReicipe = Recipe::None;
};

}  // namespace Tavimor::HospitalHall
