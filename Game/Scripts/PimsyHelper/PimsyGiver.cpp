#include "Game/Scripts/PimsyHelper/PimsyGiver.h"

#include "audio/AudioController.h"

namespace Tavimor {

void PimsyGiver::Enter() {
  WalkTo(_startPoint.x + _offsetMoving, rotation, {this, [this] { OnPimsyEndMoving(); }});
}

void PimsyGiver::Exit() { WalkTo(_startPoint.x, rotation == 0 ? 180 : 0, nullptr); }

void PimsyGiver::WalkTo(float x, int turn, Action<> arrived) {
  Walk(MoveXTo(transform(), x, _duration), turn, _isTakeSmth, AudioController::PlaySound("Steps"),
       std::move(arrived));
}

}  // namespace Tavimor
