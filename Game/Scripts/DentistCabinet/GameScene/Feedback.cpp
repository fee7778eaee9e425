#include "Game/Scripts/DentistCabinet/GameScene/Feedback.h"

#include "Game/Scripts/DentistCabinet/GameScene/Products.h"
#include "Game/Scripts/Dravellis/DentistCabinet/DentistTaskController.h"
#include "Game/Scripts/Effects/Fade.h"
#include "Game/Scripts/Extensions/Extensions.h"
#include "Game/Scripts/SayInstead.h"
#include "core/Runtime/Services/PauseManager.h"

void PhraseProgress::RandomizeArray() { _rndClips = Extensions::Shuffle(_audioClips); }

void PhraseProgress::StartVNPhrase() {
  if (!live()) return;
  _pause.Cancel();
  _pause = After(RealSeconds(Random::Range(_pauseBetweenPhrase - 2, _pauseBetweenPhrase)),
                 {this, &PhraseProgress::SpeakAndGoOn});
}

void PhraseProgress::SpeakAndGoOn() {
  if (_counter >= _rndClips.size()) RandomizeArray();
  if (!JXT::PauseManager::IsPaused()) PlayVNPhrase();
  StartVNPhrase();
}

void PhraseProgress::PlayVNPhrase() {
  using Dravellis::DentistCabinet::DentistTaskController;
  if (_rndClips.empty()) return;
  if (_counter >= _rndClips.size()) _counter = 0;
  Tavimor::SayInstead(DentistTaskController::GetSoundName(_rndClips[_counter++]));
}

// --- BigStar ---

void BigStar::OnEnabled() { Hear(Product::OnMoveBigStar, {this, &BigStar::OnProductFound}); }

void BigStar::MoveBigStar(Vec3 from, Vec3 to) {
  _star->SetActive(true);
  SoundBigStar();
  SceneObject& copy = Copy(*_star);
  copy.transform().SetPosition(from);
  copy.transform().SetAngles(Vec3(0));
  MoveTo(copy.transform(), to, 1).OnDone({&copy, [&copy] { Tavimor::FadeOut(copy); }});
}

void BigStar::MoveBigStar() {
  _star->SetActive(true);
  SoundBigStar();
  _starsParticle->Play();
  const auto arrived = [this] {
    _star->SetActive(false);
    _star->transform().SetPosition(transform().position());
  };
  // In the next frame, when the target shows its own.
  const auto goes = [this, arrived] { After(Seconds(0), {this, arrived}); };
  MoveTo(_star->transform(), _target->position(), 1).OnDone({this, goes});
}

void BigStar::SoundBigStar() {
  AudioController::Release(JXT::StreamGroup::FX);
  if (!AudioController::IsSoundPlaying("ShowGoodStar")) AudioController::PlaySound("ShowGoodStar");
}

// --- InstrumentAttention ---

void InstrumentAttention::OnEnabled() {
  Hear(_instrument->released, {this, &InstrumentAttention::StartPulse});
  for (Event<>* handled : {&_instrument->clicked, &_instrument->picked, &_instrument->dragged}) {
    Hear(*handled, {this, &InstrumentAttention::StopPulsating});
  }
}

void InstrumentAttention::StartPulse() {
  _idle.Cancel();
  _idle = After(RealSeconds(6), {this, &InstrumentAttention::StartPulsating});
}

void InstrumentAttention::StartPulsating() {
  if (!_pulses && object().activeInScene()) _pulses = StartRoutine(Pulsate());
}

void InstrumentAttention::StopPulsating() {
  _idle.Cancel();
  _pulses.Stop();
}

Routine InstrumentAttention::Pulsate() {
  while (true) {
    for (int pulse = 0; pulse < 2; ++pulse) {
      co_yield Swell(_minScale, _maxScale);
      co_yield Swell(_maxScale, _minScale);
    }
    co_yield Seconds(_pauseBetweenPulses);
  }
}

Tween InstrumentAttention::Swell(float from, float to) {
  const Vec3 side(_isRotation ? -1 : 1, 1, 1);
  transform().SetLocalScale(side * from);
  return ScaleTo(transform(), side * to, _pulseSpeed).Eased(&Smooth);
}
