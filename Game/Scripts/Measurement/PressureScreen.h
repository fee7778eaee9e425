#pragma once

#include "audio/PlayingSound.h"
#include "engine/interface/Text.h"

namespace Tavimor::MeasurePressure {

// A display whose numbers count up to what was measured: height and weight, or the blood pressure.
class PressureScreen : public Component {
  SCENE(PressureScreen, Component, OnShowedNumbers, _numberTexts, _positionTexts, _scrollSpeed,
        _isRandom, _offset, _topNumberMinMax, _botNumberMinMax, StartScrolling)

 public:
  Event<> OnShowedNumbers;  // once: all of them have got there

  void StartScrolling();
  const std::vector<int>& targetNumbers() const { return _targetNumbers; }

 protected:
  void OnStarted() override;

 private:
  void AddNumber(int start, int target);
  Routine CountUp();
  bool Step();  // false once no number had to move

  std::vector<Ref<Text>> _numberTexts;
  std::vector<Ref<Transform>> _positionTexts;  // where each of them stands
  float _scrollSpeed = 1;                      // a second
  // The pressure: the upper and the lower number each count from the first value of their list to
  // one that is less than `offset` away from the second.
  bool _isRandom = false;
  int _offset = 0;
  std::vector<int> _topNumberMinMax, _botNumberMinMax;

  std::vector<int> _targetNumbers;
  std::vector<float> _currentNumbers;
  PlayingSound _sounds;
};

}  // namespace Tavimor::MeasurePressure
