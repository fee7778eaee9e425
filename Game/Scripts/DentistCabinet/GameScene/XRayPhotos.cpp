#include "Game/Scripts/DentistCabinet/GameScene/XRayPhotos.h"

#include "Game/Scripts/TaskLine.h"
#include "core/Runtime/Services/AnalyticsManager.h"

void BadTooth::OnCreated() {
  if (!isOriginal) button->OnClick += {this, &BadTooth::ToothTreatment};
}

void BadTooth::ToothTreatment() {
  Heal();
  OnTreatmentTooth();
}

void BadTooth::Heal() {
  Dravellis::PlayParticlesAt(_stars, transform().position());
  CloneToothTreatment();
  if (_cloneBadPart) _cloneBadPart->CloneToothTreatment();
}

void BadTooth::CloneToothTreatment() {
  isActiveBadTooth = false;
  if (_ring) _ring->SetActive(true);
  button->SetInteractable(false);
}

void BadTooth::PlayEndingStars() {
  if (_endingStars) _endingStars->Play();
}

// --- PhotoController ---

void PhotoController::OnEnabled() {
  Hear(BadTooth::OnTreatmentTooth, {this, &PhotoController::ActivationBadToothHelper});
}

void PhotoController::ActivationBadToothHelper() {
  if (!isPulsation) return;
  _hint.Clear();
  _hint.ShowAfter(3, {this, &PhotoController::MarkBadTooth});
}

void PhotoController::MarkBadTooth() {
  const auto tooth =
      std::ranges::find_if(_badToothList, [](const auto& each) { return each->isActiveBadTooth; });
  if (tooth != _badToothList.end()) _hint.Markers().Focus((*tooth)->transform().position());
}

void PhotoController::OutlinePulsation() { StartRoutine(Pulsate()); }

Routine PhotoController::Pulsate() {
  float step = 1;
  while (isPulsation) {
    const float distance = _outline->sizeDelta().x / 2;
    if (distance > 30 || distance < 10) step = -step;
    co_yield Seconds(0.1f);
    _outline->SetSizeDelta(_outline->sizeDelta() + Vec2(2 * step));
  }
}

bool PhotoController::IsBegun() const {
  return std::ranges::any_of(_badToothList,
                             [](const auto& each) { return !each->isActiveBadTooth; });
}

void PhotoController::PlayEndingEffects() {
  for (const auto& tooth : _badToothList) tooth->PlayEndingStars();
}

Routine PhotoController::HealTheRest(Ref<Tavimor::Finger> hand) {
  for (const auto& tooth : _badToothList) {
    if (!tooth->isActiveBadTooth) continue;
    const Vec2 place = tooth->transform().position();
    if (hand->live()) co_yield MoveTo(hand->transform(), place, 0.3f);
    hand->transform().SetPosition(WithZ(place));
    hand->Show(Tavimor::FingerAnimation::Tap, 1);
    co_yield Seconds(0.5f);
    AudioController::PlaySound("LevelChange");
    tooth->Heal();
    co_yield Seconds(0.2f);
  }
  if (hand && hand->live()) hand->Hide();
}

// --- CounterScript ---

void CounterScript::OnEnabled() {
  Hear(LevelController::OnCountBadTeeth, {this, &CounterScript::StartCounter});
  Hear(BadTooth::OnTreatmentTooth, {this, &CounterScript::ChangeCounter});
}

void CounterScript::StartCounter(int badTeeth) {
  _numBadPart = badTeeth;
  Dravellis::RunNode(m_showPanelNode);
}

void CounterScript::ChangeCounter() {
  _phraseBack->StopVNPhrase();
  Dravellis::PlayEffect(_imageClickClip);
  _autoCompletion->StartTimer();
  if (!_praisePause.running()) {
    _phrase->PlayVNPhrase();
    _praisePause = After(RealSeconds(1.5f), {this, [] {}});
  }
  if (--_numBadPart == 0) OnPhotoDone();
  _phraseBack->StartVNPhrase();
}

void CounterScript::OnPhotoDone() {
  --_numberLevels;
  ++_countLevel;
  After(RealSeconds(1), {this, &CounterScript::ActiveStar});
  ActiveBigStar();
  if (_numberLevels == 0) return EndLevel();
  OnNextLevel();
  SendAnalytics();
}

void CounterScript::ActiveStar() {
  SceneObject& star = *_starsList.at(_numberLevels);
  star.SetActive(true);
  Dravellis::PlayParticlesAt(_startParticle, star.transform().position());
}

void CounterScript::ActiveBigStar() {
  _bigStar->transform().SetPosition(Vec3(2, 0, 0));
  _bigStar->ChangeTarget(_starsList.at(_numberLevels)->transform());
  _bigStar->MoveBigStar();
}

void CounterScript::SendAnalytics() {
  JXT::AnalyticsManager::Log(JXT::AnalyticsEvents::LogScreen,
                             Join("Level_№_6_XRay_photo_number_№_", _countLevel));
}

// --- LevelController ---

void LevelController::OnEnabled() {
  Hear(_counterScript->OnNextLevel, {this, &LevelController::NextLevel});
}

void LevelController::MoveLevelFhoto() {
  if (_isOver) return;
  const int left = static_cast<int>(std::min(_levels.size(), _counterBadsTeeth.size())) - 1;
  if (left <= 0) return _counterScript->EndLevel();
  _levels.erase(_levels.begin() + _num);
  _counterBadsTeeth.erase(_counterBadsTeeth.begin() + _num);
  _num = Random::Range(0, left - 1);

  PhotoController& photo = *_levels[_num];
  _tween = MoveTo(photo.transform(), _levelPosition->position(), 2);
  photo.isPulsation = true;
  photo.ActivationBadToothHelper();
  photo.OutlinePulsation();
  Dravellis::PlayEffect(_movePhotoUpClip);
  OnCountBadTeeth(_counterBadsTeeth[_num]);
}

void LevelController::NextLevel() {
  _levels.at(_num)->PlayEndingEffects();
  _leaving = After(RealSeconds(1.5f), {this, &LevelController::BackMoveLevelFhoto});
}

void LevelController::BackMoveLevelFhoto() {
  _tween = MoveTo(_levels.at(_num)->transform(), Vec3(0, -30, 0), 1.5f)
               .OnDone({this, &LevelController::MoveLevelFhoto});
  Dravellis::PlayEffect(_movePhotoDownClip);
}

Routine LevelController::Finish() {
  StopLevels();
  Tavimor::TaskLine::Forget();
  if (_tween.running()) co_yield _tween;
  co_yield _levels.at(_num)->HealTheRest(_pimsysHand);
  OnHealed();
}

void LevelController::StopLevels() {
  _isOver = true;
  _leaving.Cancel();
}

void LevelController::HideLevels() {
  StopLevels();
  if (!_levels.at(_num)->IsBegun()) _tween.Kill();
  for (const auto& photo : _levels) {
    if (!photo->IsBegun()) photo->Hide();
  }
}

// --- TutorialPanel ---

void TutorialPanel::StartTutorial() {
  _posStart = transform().position();
  Dravellis::PlayEffect(_movePhotoRightClip);
  MoveTo(transform(), _posEnd, 2);
  After(Seconds(4), {this, [this] { _startTutorialNode->Do(); }});
}

void TutorialPanel::HideTutorial() {
  MoveTo(transform(), _posStart, 2).OnDone({_controller.get(), &LevelController::InitStartScene});
}

// --- TimmerScript ---

void TimmerScript::OnPhysicsStep() {
  if (!_isTimerEnabled) return;
  if (_timer < _required_time) {
    _timer += Time::kPhysicsStep;
    const double rounded = std::nearbyint(_timer * 100) / 100;
    return _timerFillImage->SetFill(static_cast<float>(1 - rounded / _required_time));
  }
  _isTimerEnabled = false;
  After(Seconds(0.3f), {this, [this] { OnTimeIsUp(); }});
}
