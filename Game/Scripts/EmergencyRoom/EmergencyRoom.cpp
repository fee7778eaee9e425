#include "Game/Scripts/EmergencyRoom/EmergencyRoom.h"

#include "Game/Scripts/Extensions/Extensions.h"
#include "Game/Scripts/Items/ItemController.h"
#include "audio/AudioController.h"

namespace Tavimor::EmergencyRoom {

void InitScene::OnStarted() {
  const auto patient = _characterSelector->selectedCharacter()->Get<CharacterEmergencyRoom>();
  Transform& outline = _silhouettes->transform();
  outline.SetParent(*patient->ParentForSilhouettes());
  outline.SetLocalPosition({0, 0.7f, 0});
  outline.SetLocalAngles(Vec3(0));
  _silhouettes->SetActive(true);
}

void MoveOnStart::OnStarted() {
  MoveTo(transform(), _startPoint->position(), _duration).Eased(Ease::OutBack, 1).Delay(_delay);
}

void ShuffleItemPositions::OnCreated() {
  _pointsSpawn = Extensions::Shuffle(_pointsSpawn);
  for (size_t i = 0; i < std::min(_items.size(), _pointsSpawn.size()); ++i) {
    _items[i]->SetPosition(_pointsSpawn[i]->position());
  }
}

// --- Tray ---

void Tray::OnEnabled() {
  Hear(ItemController::AllItemEndedWork, {this, &Tray::MoveToStart});
  _startPosition = transform().position();
}

void Tray::EnableAction(bool flag) {
  _isEnabled = flag;
  if (flag) Action();
}

void Tray::Action() {
  MoveTo(transform(), _positionToMove->position(), 1).OnDone({this, &Item::ItemEndedWork});
}

void Tray::MoveToStart() { MoveTo(transform(), _startPosition, 0.5f).Eased(Ease::InBack); }

// --- PouringItem ---

void PouringItem::OnEnabled() {
  _startScale = transform().localScale();
  _animator->AddCall(_rotateClip, {_eventTime, "OnAnimationEnd", nullptr});
}

void PouringItem::Pour() {
  AudioController::PlaySoundWithDelay(*this, "PutAntisepti\u0441", 1);  // ends in a Cyrillic letter
  Animation();
  const Vec2 rootScale = object().root().transform().localScale();
  transform().SetLocalScale(WithZ(Vec2(_startScale) / rootScale));
}

}  // namespace Tavimor::EmergencyRoom
