#include "Game/Scripts/Measurement/PressureScreen.h"

#include "audio/AudioController.h"

namespace Tavimor::MeasurePressure {

void PressureScreen::OnStarted() {
  for (size_t i = 0; i < _numberTexts.size(); ++i) {
    _numberTexts[i]->transform().SetPosition(_positionTexts[i]->position());
  }
  if (_isRandom) {
    for (const auto& range : {_topNumberMinMax, _botNumberMinMax}) {
      const int centre = range.at(1);
      const int target = _offset ? Random::Range(centre - _offset, centre + _offset) : centre;
      AddNumber(range.at(0), target);
    }
  } else {
    for (size_t i = 0; i < _numberTexts.size(); ++i) {
      const int start = Random::Range(10, 31);
      AddNumber(start, Random::Range(100, 131));
    }
  }
}

void PressureScreen::AddNumber(int start, int target) {
  _currentNumbers.push_back(static_cast<float>(start));
  _targetNumbers.push_back(target);
}

void PressureScreen::StartScrolling() {
  _sounds = AudioController::PlaySound("JoistickMovement").Loop(true);
  StartRoutine(CountUp());
}

Routine PressureScreen::CountUp() {
  while (Step()) co_yield NextFrame();
  co_yield NextFrame();
  OnShowedNumbers();
  _sounds.Stop();
}

bool PressureScreen::Step() {
  bool moved = false;
  const size_t count = std::min(_numberTexts.size(), _targetNumbers.size());
  for (size_t i = 0; i < count; ++i) {
    float& number = _currentNumbers[i];
    const float target = static_cast<float>(_targetNumbers[i]);
    if (number >= target) continue;
    number = MoveTowards(number, target, _scrollSpeed * Time::Delta());
    _numberTexts[i]->SetText(std::to_string(static_cast<int>(number)));
    moved = true;
  }
  return moved;
}

}  // namespace Tavimor::MeasurePressure
