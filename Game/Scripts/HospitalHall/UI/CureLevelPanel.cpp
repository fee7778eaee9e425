#include "Game/Scripts/HospitalHall/UI/CureLevelPanel.h"

#include "Game/Scripts/Extensions/Constants.h"
#include "Game/Scripts/Extensions/Extensions.h"
#include "Game/Scripts/HospitalHall/Floor/Departure.h"
#include "Game/Scripts/NeedController.h"
#include "Game/Scripts/SceneSwitcher.h"
#include "audio/AudioController.h"

void CureLevelPanel::OnStarted() {
  if (!Store::Has(Constants::firstTimePlayCloudCharacter)) return;
  _playLevelButton->OnClick += {this, &CureLevelPanel::PlayLevelCure};
  _playLevelButton1->OnClick += {this, &CureLevelPanel::PlayLevelCure};
  Tavimor::SceneSwitcher::SceneSwitched += {this, &CureLevelPanel::StopMovePanel};
  const NeedImage offer = Extensions::RandomOne(_needImages);
  _choosedNeed = offer.need;
  _needImage->SetPicture(offer.sprite);
  movePanel = After(Seconds(_movePanelDelay), {this, [this] { moveNode->Do(); }});
}

void CureLevelPanel::PlayLevelCure() {
  using Tavimor::HospitalHall::Departure;
  if (Departure::underWay()) return;
  AudioController::PlaySound("Click");
  Tavimor::NeedController::ClearAllNeed(Tavimor::Character::None);
  Departure::ToRoomWithAnybody(_choosedNeed);
}
