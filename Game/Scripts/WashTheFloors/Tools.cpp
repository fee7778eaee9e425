#include "Game/Scripts/WashTheFloors/Tools.h"

namespace Tavimor::WashTheFloors {

void TrashUrn::OnTouching(Collider& other) {
  const auto piece = other.Get<DragDropSystem::DragIndex>();
  if (!piece || piece->Index() != _index || !piece->CanDrag()) return;
  if (!_isEmpty) return piece->SwitcherResetPosition(false);
  _isEmpty = false;
  _particle->Play();
  AudioController::PlaySound("Drop");
  piece->transform().SetParent(object().parent());
  Take(*piece);
  if (_deactivate) MakeInVisible();
  After(Seconds(0.5f), {this, [this] { _isEmpty = true; }});
}

void TrashUrn::OnTouchEnded(Collider& other) {
  if (const auto piece = other.Get<DragDropSystem::DragIndex>()) piece->SwitcherResetPosition(true);
}

// --- DragCleaner ---

void DragCleaner::OnEnabled() {
  SimpleDrag::OnEnabled();
  _startPosition = transform().localPosition();
}

void DragCleaner::OnDisabled() {
  if (_pointerOnObject && !Scene::BeingLeft()) PutDown();
  SimpleDrag::OnDisabled();
}

void DragCleaner::OnPointerDown(PointerEvent& event) {
  _wayBack.Kill();
  SimpleDrag::OnPointerDown(event);
  _animator->SetBool("isWash", true);
  if (!_sound) _sound = AudioController::PlaySound(_soundName, JXT::StreamGroup::FX, 1, true);
}

void DragCleaner::OnPointerUp(PointerEvent& event) {
  SimpleDrag::OnPointerUp(event);
  PutDown();
}

void DragCleaner::PutDown() {
  std::exchange(_sound, {}).Stop();
  _animator->SetBool("isWash", false);
  _wayBack = LocalMoveTo(transform(), _startPosition, 1);
}

// --- Wiper ---

void Wiper::OnStarted() {
  _hint = After(Seconds(3), {this, [this] { StartPrompt(*this); }});
}

void Wiper::OnTouchBegan(Collider& other) {
  const Ref<Stain> stain = ItsStain(other);
  if (!stain) return;
  _hint.Cancel();
  StopShowPrompt();
  stain->Clean();
}

}  // namespace Tavimor::WashTheFloors
