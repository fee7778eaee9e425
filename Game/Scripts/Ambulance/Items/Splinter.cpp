#include "Game/Scripts/Ambulance/Items/Splinter.h"

#include "Game/Scripts/PatientFace.h"
#include "Game/Scripts/SayInstead.h"
#include "audio/AudioController.h"

namespace Tavimor::Ambulance::DormitoryArea {

void Splinter::EnableAction(bool flag) {
  _isEnabled = false;
  if (!flag) return;
  SayInstead(Voice());
  _drag->SetEnabled(true);
  _drag->OnDragged += {this, &Splinter::LeavePaw};
  _tray->object().SetActive(true);
  _tray->MoveToStartPosition().OnDone({this, &Splinter::TrayHasCome});
}

void Splinter::TrayHasCome() {
  _isEnabled = true;
  ScalingLoop();
  StartPrompt(*this);
}

void Splinter::LeavePaw() {
  if (!std::exchange(_isInPaw, false)) return;
  AudioController::PlaySound("SplinterOut");
  _saver->SelectedCharacter().Get<PatientFace>()->Heal("Splinter");
}

Routine Splinter::Work() {
  Action();
  LeavePaw();
  co_yield MoveTo(transform(), _tray->transform().position(), 0.5f);
  transform().SetParent(_tray->transform());
  co_yield _tray->MoveToFinalPosition();
  _tray->object().SetActive(false);
  ItemEndedWork();
}

}  // namespace Tavimor::Ambulance::DormitoryArea
