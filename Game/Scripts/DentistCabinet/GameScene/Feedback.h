#pragma once

#include "Game/Scripts/Dravellis/Drag/DraggableItem2D.h"
#include "audio/PlayingSound.h"
#include "engine/drawing/Effects.h"

// How the dentist's levels cheer the child on.

// Speaks its lines in a shuffled order.
class PhraseProgress : public Component {
  SCENE(PhraseProgress, Component, _pauseBetweenPhrase, _audioClips, StartVNPhrase, StopVNPhrase,
        PlayVNPhrase)

 public:
  // One after every pause, until it is stopped; what falls due behind the pause box is left out.
  void StartVNPhrase();
  void StopVNPhrase() { _pause.Cancel(); }  // a line that has begun is spoken to its end
  void PlayVNPhrase();                      // the next one, now
  void RandomizeArray();

 private:
  void OnStarted() override { RandomizeArray(); }
  void OnDisabled() override { StopVNPhrase(); }
  void SpeakAndGoOn();

  float _pauseBetweenPhrase = 4;  // real seconds, or up to 2 fewer
  std::vector<std::string> _audioClips, _rndClips;
  size_t _counter = 0;
  DelayHandle _pause;
};

// Flies to where a success is counted.
class BigStar : public Component {
  SCENE(BigStar, Component, _starsParticle, _target, _star)

 public:
  void MoveBigStar();                    // the star itself, to its target
  void MoveBigStar(Vec3 from, Vec3 to);  // a copy of it
  void SoundBigStar();
  void ChangeTarget(Ref<Transform> target) { _target = target; }

 private:
  void OnEnabled() override;
  void OnProductFound(Vec3 from, Vec3 to) { MoveBigStar(from, to); }

  Ref<Particles> _starsParticle;
  Maybe<Transform> _target;  // none where each flight brings its own
  Ref<SceneObject> _star;
};

// Pulses when an instrument has not been touched for six seconds.
class InstrumentAttention : public Component {
  SCENE(InstrumentAttention, Component, _instrument, _minScale, _maxScale, _pulseSpeed,
        _pauseBetweenPulses, _isRotation, StartPulse, StartPulsating, StopPulsating)

 public:
  void StartPulse();  // after that time
  void StartPulsating();
  void StopPulsating();  // a half pulse that has begun is finished

 private:
  void OnEnabled() override;
  void OnStarted() override { StartPulse(); }
  void OnDisabled() override { _idle.Cancel(); }
  Routine Pulsate();
  Tween Swell(float from, float to);

  Ref<Dravellis::DraggableItem2D> _instrument;
  float _minScale = 1, _maxScale = 1.15f;
  float _pulseSpeed = 0.2f;  // seconds of half a pulse
  float _pauseBetweenPulses = 3;
  bool _isRotation = false;  // it is mirrored
  RoutineHandle _pulses;
  DelayHandle _idle;
};
