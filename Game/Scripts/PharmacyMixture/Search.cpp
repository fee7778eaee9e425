#include "Game/Scripts/PharmacyMixture/Search.h"

#include "Game/Scripts/Effects/Fade.h"
#include "Game/Scripts/Effects/Pulse.h"
#include "Game/Scripts/Effects/SwitchOff.h"
#include "Game/Scripts/Items/Offer.h"
#include "audio/AudioController.h"

namespace Tavimor::PharmaryMixture {

// --- CloudOnCharacter ---

void CloudOnCharacter::OnStarted() {
  if (_scaleItemOncloud) _scaling = PulseTo(*_itemInCloud, 3.3f, 0.3f);
  _thinking = After(Seconds(3), {this, &CloudOnCharacter::ZoomToCupboard});
}

void CloudOnCharacter::ZoomToCupboard() {
  _thinking.Cancel();
  _scaling.Kill();
  ClickOnCloud();
  const float size = ChangeStrengthZoomCamera(10.24f).ConverStrength(Camera::Main()->size(), 5.2f);
  _cameraModificator->Zoom(size, 2, Ease::Linear);
  ScaleTo(transform(), 0, 1).OnDone(SwitchOff(*this));
}

// --- Reminder ---

void Reminder::OnEnabled() {
  Hear(CloudOnCharacter::ClickOnCloud,
       {this, [this] { ScaleTo(transform(), 1, 1).Eased(Ease::OutBack); }});
  Hear(MixtureToFind::MixtureFound,
       {this, [this](MixtureToFind&) { ScaleTo(transform(), 0, 0.5f); }});
}

// --- FadeDoor ---

void FadeDoor::OnEnabled() {
  Hear(CloudOnCharacter::ClickOnCloud, {this, &FadeDoor::MakeUnVisible});
  Hear(MixtureToFind::MixtureFound, {this, &FadeDoor::MakeVisible});
}

void FadeDoor::MakeUnVisible() { FadeSprites(_spriteRenderer, 0, 1); }

void FadeDoor::MakeVisible(MixtureToFind&) { FadeSprites(_spriteRenderer, 1, 1); }

// --- FadePanelControllerMixture ---

void FadePanelControllerMixture::OnEnabled() {
  Hear(CloudOnCharacter::ClickOnCloud, {this, &FadePanelControllerMixture::ShowPanel});
  Hear(Magnifer::MixtureFound, {this, &FadePanelControllerMixture::HidePanel});
}

void FadePanelControllerMixture::HidePanel() {
  const auto gone = [this] { _spriteRendererPanel->object().SetActive(false); };
  FadeTo(*_spriteRendererPanel, 0, 1).OnDone({this, gone});
}

// --- Magnifer ---

void Magnifer::OnEnabled() {
  Hear(CloudOnCharacter::ClickOnCloud, {this, &Magnifer::MoveOnStartPoint});
}

void Magnifer::MoveOnStartPoint() {
  const Tween arrival = MoveTo(*transform().parent(), _positionMoveOnScreen->position(), 1);
  Offer(arrival.Eased(Ease::OutBack, 0.5f), *_simpleDrag, {this, [this] { StartPrompt(*this); }});
}

Ref<Transform> Magnifer::Place() const {
  for (const auto& shelf : FindAllInScenes<Shelf>()) {
    if (shelf->IsTarget()) return shelf->transform();
  }
  return nullptr;
}

void Magnifer::OnTouchBegan(Collider& other) {
  const auto shelf = other.Get<Shelf>();
  if (!shelf || !shelf->IsTarget() || !_simpleDrag->enabled()) return;
  _resetPositionOnEndDrag->SetEnabled(false);
  _simpleDrag->SetEnabled(false);
  StartRoutine(Find(shelf->transform().position()));
}

Routine Magnifer::Find(Vec3 shelf) {
  Transform& body = *transform().parent();
  co_yield MoveTo(body, shelf, 0.5f);
  MagniferOnTargetMixture();
  AudioController::PlaySound("MagnifierFound");
  co_yield MoveTo(body, transform().position() + Vec3(2, 0, 0), 1);

  StopShowPrompt();
  _cameraModificator->Glide(WithZ(transform().position(), -10), 3.5f, 1);
  co_yield Seconds(2);
  co_yield MoveTo(body, _positionMoveOutScreen->position(), 2);
  MixtureFound();
  object().SetActive(false);
}

}  // namespace Tavimor::PharmaryMixture
