#pragma once

#include "Game/Scripts/DentistCabinet/GameScene/Feedback.h"
#include "Game/Scripts/DentistCabinet/Tasks/Handover.h"
#include "Game/Scripts/Finger/Finger.h"
#include "Game/Scripts/Glue/SceneGlue.h"
#include "engine/interface/Canvas.h"
#include "engine/interface/Controls.h"

// The level in which the child finds the bad teeth on X-ray photos.

// Small children pull at it, too.
class BadTooth : public Component, public IClickWhenCarried {
  SCENE(BadTooth, Component, _stars, _endingStars, _ring, _cloneBadPart, button, isOriginal,
        ToothTreatment, CloneToothTreatment)

 public:
  static inline Event<> OnTreatmentTooth;

  bool isActiveBadTooth = true;  // not treated yet

  void ToothTreatment();
  void Heal();                 // not by the child, so it is not counted
  void CloneToothTreatment();  // the same, but it is not counted
  void PlayEndingStars();

 private:
  void OnCreated() override;

  Ref<Particles> _stars, _endingStars;
  Maybe<SceneObject> _ring;       // shown once it is treated
  Maybe<BadTooth> _cloneBadPart;  // treated along with it
  Ref<Button> button;
  bool isOriginal = true;  // only to be looked at
};

// One photo. From the moment it is brought, its rim pulses and it hints at its teeth.
class PhotoController : public Component {
  SCENE(PhotoController, Component, _badToothList, _outline, _nodeHide, Hide)

 public:
  bool isPulsation = false;

  void ActivationBadToothHelper();
  void OutlinePulsation();
  void PlayEndingEffects();
  Routine HealTheRest(Ref<Tavimor::Finger> hand);  // one tooth after another
  bool IsBegun() const;                            // the child has found one of its teeth
  void Hide() { _nodeHide->Do(); }

 private:
  void OnEnabled() override;
  void OnDisabled() override { _hint.Cancel(); }
  void MarkBadTooth();
  Routine Pulsate();

  std::vector<Ref<BadTooth>> _badToothList;
  Ref<RectTransform> _outline;  // stretched behind it; it stands out by half its size
  Ref<Doable::DoableNode> _nodeHide;
  Dravellis::DentistCabinet::Hint _hint;
};

// Counts teeth and photos, praises, gives a star for each photo, and ends the level.
class CounterScript : public Component {
  SCENE(CounterScript, Component, _numberLevels, m_showPanelNode, _endNode, _starsList,
        _autoCompletion, _bigStar, _startParticle, _phrase, _phraseBack, _imageClickClip,
        OnNextLevel)

 public:
  Event<> OnNextLevel;  // a photo is done, and it was not the last

  void StartCounter(int badTeeth);
  void ChangeCounter();
  void ActiveStar();
  void ActiveBigStar();
  void SendAnalytics();
  void EndLevel() { _endNode->Do(); }

 private:
  void OnEnabled() override;
  void OnPhotoDone();

  int _numberLevels = 3;  // photos that are still to be done
  Maybe<Doable::DoableNode> m_showPanelNode;
  Ref<Doable::DoableNode> _endNode;
  std::vector<Ref<SceneObject>> _starsList;  // lit from the last to the first
  Ref<Tavimor::AutoCompletionController> _autoCompletion;
  Ref<BigStar> _bigStar;
  Ref<Particles> _startParticle;
  Ref<PhraseProgress> _phrase, _phraseBack;  // praise, and lines for a child that waits
  std::string _imageClickClip;

  int _numBadPart = 3;  // left on this photo
  int _countLevel = 1;  // this photo's number
  DelayHandle _praisePause;
};

// Brings the photos one by one.
class LevelController : public Component {
  SCENE(LevelController, Component, _levels, _counterBadsTeeth, _counterScript, _levelPosition,
        _movePhotoUpClip, _movePhotoDownClip, _pimsysHand, OnHealed, InitStartScene, MoveLevelFhoto,
        NextLevel, BackMoveLevelFhoto, HealTheRest, StopLevels, HideLevels)

 public:
  static inline Event<int> OnCountBadTeeth;  // of the photo that comes

  void InitStartScene() { MoveLevelFhoto(); }
  void MoveLevelFhoto();  // forgets the present one, and brings another
  void NextLevel();
  void BackMoveLevelFhoto();
  // The time is up: no other photo comes, and Pimsy heals what the child has not found on this one.
  // Once, as the last tooth may be found in that moment.
  void HealTheRest() {
    if (!_isOver) StartRoutine(Finish());
  }
  Event<> OnHealed;   // nothing bad is left in sight
  void StopLevels();  // the photo that is there stays in sight, and no other comes
  void HideLevels();  // but for one on which the child has found a tooth; no other comes

 private:
  void OnEnabled() override;
  Routine Finish();

  // The first is the tutorial's; the last comes only when no other is left.
  std::vector<Ref<PhotoController>> _levels;
  std::vector<int> _counterBadsTeeth;  // of each
  Ref<CounterScript> _counterScript;
  Ref<Transform> _levelPosition;
  std::string _movePhotoUpClip, _movePhotoDownClip;
  Ref<Tavimor::Finger> _pimsysHand;
  int _num = 0;  // the present one
  Tween _tween;  // its way up or down
  DelayHandle _leaving;
  bool _isOver = false;
};

// Slides in with an example, and out again before the first photo.
class TutorialPanel : public Component {
  SCENE(TutorialPanel, Component, _posEnd, _startTutorialNode, _controller, _movePhotoRightClip,
        StartTutorial, HideTutorial)

 public:
  void StartTutorial();
  void HideTutorial();

 private:
  Vec3 _posEnd{0}, _posStart{0};
  Ref<Doable::DoableNode> _startTutorialNode;  // four seconds after the start
  Ref<LevelController> _controller;
  std::string _movePhotoRightClip;
};

// A bar that runs empty in a minute.
class TimmerScript : public Component {
  SCENE(TimmerScript, Component, _timerFillImage, OnTimeIsUp)

 public:
  Event<> OnTimeIsUp;

 private:
  void OnPhysicsStep() override;

  static constexpr double _required_time = 60;
  Ref<Image> _timerFillImage;
  bool _isTimerEnabled = true;
  double _timer = 0;
};
