#pragma once

#include "Game/Scripts/Masseur/BathSteps.h"
#include "Game/Scripts/PimsyHelper/PimsyGiver.h"

namespace Tavimor::Masseur {

// The cat that brings the mixing tub, and fetches it when all is in it.
class PimsyShakinIngridients : public Component {
  SCENE(PimsyShakinIngridients, Component, _pimsyGiver, _bath, _bathTarget, _pimsyHand,
        _tableBathPos, OnPlaceBath, OnTakeBath)

 public:
  Event<> OnPlaceBath, OnTakeBath;  // the tub stands on the table; it has been carried away

 private:
  void OnEnabled() override;
  void OnStarted() override;

  void PlaceBath();
  void TakeBath();
  Routine PlaceBathAsync();
  void OnTubLanded();
  Routine TakeBathAsync();

  Ref<PimsyGiver> _pimsyGiver;
  Ref<Transform> _bath;  // the tub, in the cat's hand at first
  Ref<Transform> _bathTarget, _pimsyHand;
  Vec3 _tableBathPos{0};  // the tub on the table, seen from the hand that fetches it

  Vec3 _bathLocalPosition{0};  // the tub in the hand
  bool _isPlaceBath = false;
};

// The cat that brings the bath once the tub is gone.
class PimsyGIverMasseur : public Component {
  SCENE(PimsyGIverMasseur, Component, _pimsyGiver, _bath, _pimsyShakinIngridients, OnPlaceBath)

 public:
  Event<> OnPlaceBath;

 private:
  void OnEnabled() override;
  void EnterScene();
  void PlaceBath() { StartRoutine(PlaceBathAsync()); }
  Routine PlaceBathAsync();

  Ref<PimsyGiver> _pimsyGiver;
  Ref<Bath> _bath;
  Ref<PimsyShakinIngridients> _pimsyShakinIngridients;
};

}  // namespace Tavimor::Masseur
