#include "Game/Scripts/GarbageSorting/GarbageSorting.h"

#include "Game/Scripts/Effects/Fade.h"
#include "Game/Scripts/Effects/Pulse.h"
#include "Game/Scripts/Gifts.h"
#include "Game/Scripts/SayInstead.h"
#include "audio/AudioController.h"

namespace Tavimor::GarbageSorting {

void Trash::OnStarted() {
  SimpleDrag().OnTouched += {this, [this] { TrashDrag(_trashType); }};
}

Ref<Transform> Trash::Place() const {
  for (const auto& bin : FindAllInScenes<CanTrash>()) {
    if (bin->trashType() == _trashType) return bin->transform();
  }
  return nullptr;
}

// --- CanTrash ---

void CanTrash::OnEnabled() {
  _animator = GetInChildren<Animator>();
  Hear(Trash::TrashDrag, {this, &CanTrash::Flash});
}

void CanTrash::Flash(TrashType pickedUp) {
  if (pickedUp == _trashType) _animator->SetTrigger("Flash");
}

void CanTrash::OnTouching(Collider& other) {
  if (_currentTrash) return;
  const auto piece = other.Get<Trash>();
  if (!piece || !piece->SimpleDrag().live() || piece->ResetPosition().FliesBack()) return;
  _currentTrash = piece;
  piece->ResetPosition().ActivationSwitch(false);
  piece->SimpleDrag().OnEndTouched += {this, &CanTrash::CheakCorrect};
}

void CanTrash::OnTouchEnded(Collider& other) {
  if (!_currentTrash || other.Get<Trash>() != _currentTrash) return;
  _currentTrash->SimpleDrag().OnEndTouched -= {this, &CanTrash::CheakCorrect};
  _currentTrash->ResetPosition().ActivationSwitch(true);
  _currentTrash = nullptr;
}

void CanTrash::CheakCorrect() {
  const Ref<Trash> piece = std::exchange(_currentTrash, nullptr);
  piece->SimpleDrag().OnEndTouched -= {this, &CanTrash::CheakCorrect};
  if (piece->trashType() == _trashType) {
    Tavimor::TaskLine::ChoseRightly();
    StartRoutine(Swallow(piece));
  } else if (piece->SimpleDrag().enabled()) {
    piece->ResetPosition().ResetPosition(true);
    Tavimor::SayNo();
  }
}

Routine CanTrash::Swallow(Ref<Trash> piece) {
  piece->SimpleDrag().SetEnabled(false);
  piece->ResetPosition().SetEnabled(false);
  ScaleTo(piece->transform(), piece->transform().localScale() * 0.3f, 0.2f);
  co_yield MoveTo(piece->transform(), _trashPosition->position(), 0.2f);
  AudioController::PlaySound("Drop");
  TrashDelivered();
  FadeOut(piece->object(), 0.15f);
}

// --- TrashSortingProgresBar ---

void TrashSortingProgresBar::OnEnabled() {
  _startPosition = transform().position();
  MoveXTo(transform(), _positionOnScreen->position().x, 0.5f);
}

void TrashSortingProgresBar::SetValue() {
  _slider->SetHiddenRight(_slider->hiddenRight() - 1.0f / std::max(_trashCount, 1));
  Cheer(*_trashOnProgresbar, 1.2f);
}

}  // namespace Tavimor::GarbageSorting

void TrashSortingController::OnEnabled() {
  for (const auto& bin : _trash) {
    Hear(bin->TrashDelivered, {this, &TrashSortingController::CleanTrash});
  }
  _progresBar->SetTrashCount(_countTrash);
}

void TrashSortingController::OnStarted() { AudioController::PlayVoice("qm_hosp-16"); }

void TrashSortingController::CleanTrash() {
  AudioController::PlaySound("WellDone panel");
  _progresBar->SetValue();
  if (--_countTrash > 0) return;
  SetEnabled(false);
  _finalParticle->ShowParticle();
  Tavimor::SwitchSceneAfterGift::SwitchSceneWithGift();
  _progresBar->Hide();
}
