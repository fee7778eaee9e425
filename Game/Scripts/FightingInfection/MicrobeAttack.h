#pragma once

#include "Game/Scripts/Doable/SoundNodes.h"
#include "Game/Scripts/Doable/TweenNodes.h"
#include "Game/Scripts/Effects/IdleSound.h"
#include "Game/Scripts/FingerTip/TapGuide.h"
#include "Game/Scripts/UI/UISlider.h"

// The one who eats the microbes; the child steers it up and down.
class MicrobeFighter : public Component {
  SCENE(MicrobeFighter, Component, _centerHead, _currentPosition, _hideNode, MoveTo, Hide)

 public:
  Vec2 GetHeadCenter() const { return _centerHead->position(); }
  void MoveTo(float height) { MoveYTo(transform(), height, 0.5f); }
  void Hide() { _hideNode->Do(); }

 private:
  void OnStarted() override { transform().SetPosition(_currentPosition->position()); }

  Ref<Transform> _centerHead;       // its mouth
  Ref<Transform> _currentPosition;  // where it begins
  Ref<Doable::MoveNode> _hideNode;
};

// What drifts along a lane: a microbe, or something that is not to be eaten.
class MicrobeInfection : public Component, public Tavimor::IToBeTapped {
  SCENE(MicrobeInfection, Component, _listMicrobes, _numberMicrobeSprite, _consumeValue,
        m_microbeIdleClip)

 public:
  int NumberMicrobes() const { return static_cast<int>(_listMicrobes.size()); }
  void Activate(float seconds, Ref<Transform> fighter, int variant);
  bool isMicrobe() const { return _isMicrobe; }
  bool IsToBeTapped() const override;  // there is time to steer the fighter there

 private:
  void OnEnabled() override;
  void OnFrame() override;
  void OnDisabled() override { m_fxTween.Stop(); }
  void FlyOff();

  std::vector<Ref<SceneObject>> _listMicrobes;  // its looks, all hidden
  int _numberMicrobeSprite = 0;                 // so many of them, from the first, are microbes
  float _consumeValue = 0.051f;                 // the share of the bar that it gives or takes
  Ref<Doable::Custom::PlayJXTSoundNode> m_microbeIdleClip;

  Tween moving;
  bool start = false;  // it can still be eaten
  Ref<Transform> mainMicrobeTR;
  bool _isMicrobe = true;
  Tavimor::IdleSound m_fxTween;
};

// The microbe attack: things drift in from the right, and each microbe that the fighter eats fills
// the bar. A full bar earns the gift.
class MicrobeAtakPlayground : public Component {
  SCENE(MicrobeAtakPlayground, Component, _progressBar, m_microbeKillClipList, _wrongVariant, lines,
        _laneItem, speed, mainMicrobe, curentLine, yMinPlacePos, yMaxPlacePos, End,
        TutorialActivate)

 public:
  static inline Ref<MicrobeAtakPlayground> Instance;  // the present scene's
  static inline Event<> OnEnd;

  // Sends so many things, or kEndless; along `numberLine` unless the lanes are drawn.
  void Generic(int countLoops, bool randomLines, int numberLine);
  void ConsumeMicrobe(Transform& item, bool isMicrobe, float value);
  void End();
  void TutorialActivate();  // while the bar is full, sends the same two things again and again

 private:
  void OnCreated() override { Instance = this; }
  void OnStarted() override;
  void OnFrame() override;
  void OnDisabled() override;

  void Send(int line, int variant);
  bool IsBarFull() const { return _progressBar->Slider()->hiddenRight() <= 0; }
  Routine GiveGift();

  Ref<Tavimor::XRay::UISlider> _progressBar;
  Ref<Doable::Custom::PlayJXTSoundNode> m_microbeKillClipList;
  std::string _wrongVariant = "qm_hosp-14";
  std::vector<Ref<Transform>> lines;  // where each lane begins
  Ref<MicrobeInfection> _laneItem;    // the template
  float speed = 7;                    // seconds from one end of a lane to the other
  Ref<MicrobeFighter> mainMicrobe;
  int curentLine = 1;  // the fighter begins at its height

  PlayingSound _sound;  // `_wrongVariant`
  float _progress = 0;
  bool finish = false;
  float yMinPlacePos = -1.8f, yMaxPlacePos = 3;  // as far as the mouse can steer
  Tween generation, _steering;
  RoutineHandle _ending;
};
