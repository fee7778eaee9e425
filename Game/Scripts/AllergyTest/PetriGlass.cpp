#include "Game/Scripts/AllergyTest/PetriGlass.h"

#include "Game/Scripts/AllergyTest/States/GetStickToGlass.h"
#include "audio/AudioController.h"

namespace Tavimor::AlergyTest {

// --- PetriGlass ---

void PetriGlass::Cleaning() {
  if (_progress >= 1) return;
  _progress += _delta / static_cast<float>(_allergyList.size());
  _progressAllergy += _delta;
  _allergyController->AllergyIncreased(_progress);

  SpriteRenderer& spot = *_allergyList.at(_indexAllergy);
  if (spot.colour().a >= 1) {
    spot.SetColour(original.WithAlpha(1));
    _progressAllergy = 0;
    _indexAllergy = std::min(_indexAllergy + 1, _allergyList.size() - 1);
  } else {
    spot.SetColour(original.WithAlpha(_progressAllergy));
  }
  if (_progress >= 1) _allergyController->AllergyReceived();
}

// --- CottonSwab ---

void CottonSwab::Init() {
  StopShowPrompt();
  _promptWait.Stop();
  _promptWait = StartRoutine(WaitShowPrompt());
}

Routine CottonSwab::WaitShowPrompt() {
  co_yield Seconds(3);
  StartPrompt(*this);
}

void CottonSwab::OnTouchBegan(Collider& other) {
  StopShowPrompt();
  if (!other.Get<PetriGlass>()) return;
  AudioController::PlayVoice(_clipName, 0.8f);
  _allergyParticle->Play();
}

void CottonSwab::OnTouching(Collider& other) {
  if (const auto glass = other.Get<PetriGlass>()) glass->Cleaning();
}

// --- AllergyCottonStick ---

void AllergyCottonStick::Show() {
  MoveTo(transform(), _startPoint->position(), 1).OnDone({this, &AllergyCottonStick::Ready});
}

void AllergyCottonStick::Ready() {
  _cottonSwab->Init();
  _isActive = true;
  Get<Collider>()->SetEnabled(true);
}

void AllergyCottonStick::DeActive() {
  Get<Collider>()->SetEnabled(false);
  SetEnabled(false);
}

void AllergyCottonStick::OnPointerDown(PointerEvent& event) {
  if (_isActive) SimpleDrag::OnPointerDown(event);
}

void AllergyCottonStick::OnPointerUp(PointerEvent& event) {
  SimpleDrag::OnPointerUp(event);
  MoveTo(transform(), _startPoint->position(), 0.3f);
  if (_isActive) _cottonSwab->Init();
}

}  // namespace Tavimor::AlergyTest
