#pragma once

#include "Game/Scripts/CharacterLimbs.h"
#include "Game/Scripts/CharacterSelector.h"
#include "Game/Scripts/Effects/PulsationEffect.h"
#include "Game/Scripts/MeasurePressure/TonometerParts.h"
#include "Game/Scripts/Measurement/PressureScreen.h"

namespace Tavimor::MeasurePressure {

// Closes its cuff around the arm, half by half, is pumped up twice, and lets the screen count.
class Tonometer : public Component {
  SCENE(Tonometer, Component, _characterSelector, _leftPart, _rightPart, _pear, _handPulsation,
        _pressureScreen, _closedPaert, _tonometerPart, _tonometerAnimalPart, _listTonometerParts,
        _listTonometerAnimalParts)

 public:
  void InitTonometer();  // the arm has come: the child can begin

 protected:
  void OnEnabled() override;

 private:
  void PulsationParts();
  void NextPartActivate() { _rightPart->Activate(_isAnimal); }
  void StartMeasure() { StartRoutine(OfferPear()); }
  void OnClickPear();
  Routine OfferPear();
  Routine Pump();

  Ref<CharacterSelector> _characterSelector;
  Ref<TonometerPart> _leftPart, _rightPart;
  Ref<TonometerPear> _pear;
  Ref<Tavimor::PulsationEffect> _handPulsation;  // of the arm, at each pump
  Ref<PressureScreen> _pressureScreen;
  Ref<SceneObject> _closedPaert;       // both halves, as long as they are not pumped up
  Ref<SpriteRenderer> _tonometerPart;  // the pumped cuff
  Sprite _tonometerAnimalPart;         // that of an animal
  // The pumped cuff after each pump, for dolls and for animals.
  std::vector<Sprite> _listTonometerParts, _listTonometerAnimalParts;

  std::vector<Sprite> _tonometerParts;  // this patient's
  size_t _pressNumber = 0;              // pumps so far
  bool _isAnimal = true;
};

}  // namespace Tavimor::MeasurePressure
