#include "Game/Scripts/MeasurePressure/Tonometer.h"

namespace Tavimor::MeasurePressure {

namespace {
constexpr size_t kPumps = 2;
}

void Tonometer::OnEnabled() {
  Hear(_leftPart->OnClick, {this, &Tonometer::NextPartActivate});
  Hear(_leftPart->OnClick, {this, &Tonometer::StartMeasure});
  Hear(_pear->OnClick, {this, &Tonometer::OnClickPear});
}

void Tonometer::InitTonometer() {
  _isAnimal = !IsDoll(_characterSelector->GetCurrentCharacter());
  if (_isAnimal) _tonometerPart->SetPicture(_tonometerAnimalPart);
  _tonometerParts = _isAnimal ? _listTonometerAnimalParts : _listTonometerParts;
  PulsationParts();
}

void Tonometer::PulsationParts() {
  _leftPart->Activate(_isAnimal);
  _leftPart->PulsationEffect({this, [this] { _rightPart->PulsationEffect(); }});
}

Routine Tonometer::OfferPear() {
  co_yield Seconds(1.5f);
  _pear->PulsationEffect();
}

void Tonometer::OnClickPear() {
  _rightPart->Use();  // it closes by itself if the child has left it open
  StartRoutine(Pump());
}

Routine Tonometer::Pump() {
  co_yield Seconds(1);
  _tonometerPart->object().SetActive(true);
  _closedPaert->SetActive(false);
  _tonometerPart->SetPicture(_tonometerParts.at(_pressNumber));
  _tonometerPart->transform().SetLocalScale({0.9f, 1, 1});  // as wide as before
  ScaleTo(_tonometerPart->transform(), 1, 0.4f).Eased(Ease::OutBack);
  _handPulsation->Pulsation();
  ++_pressNumber;

  co_yield Seconds(1);
  if (_pressNumber == kPumps) {
    _pear->DeActivate();
    _pressureScreen->StartScrolling();
  } else {
    _pear->Activate();
  }
}

}  // namespace Tavimor::MeasurePressure
