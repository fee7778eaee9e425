#include "Game/Scripts/FightingInfection/MicrobeAttack.h"

#include "Game/Scripts/Extensions/Extensions.h"
#include "Game/Scripts/Gifts.h"
#include "Game/Scripts/SayInstead.h"
#include "core/Runtime/Services/PauseManager.h"

void MicrobeInfection::OnEnabled() {
  Hear(MicrobeAtakPlayground::OnEnd, {this, &MicrobeInfection::FlyOff});
}

void MicrobeInfection::Activate(float seconds, Ref<Transform> fighter, int variant) {
  _listMicrobes.at(variant)->SetActive(true);
  _isMicrobe = variant < _numberMicrobeSprite;
  if (_isMicrobe) m_fxTween.Start(*this, m_microbeIdleClip);
  mainMicrobeTR = std::move(fighter);
  start = true;
  moving = MoveXTo(transform(), -10, seconds).Eased(Ease::Linear);
  moving.OnDone({this, [this] { Destroy(object()); }});
}

bool MicrobeInfection::IsToBeTapped() const {
  constexpr float kWayOfTheHand = 7;  // which goes along with it
  if (!start || !_isMicrobe || !Extensions::IsVisible(transform())) return false;
  return transform().position().x - mainMicrobeTR->position().x > kWayOfTheHand;
}

void MicrobeInfection::OnFrame() {
  constexpr float kReach = 0.7f;
  if (!start) return;
  if (glm::distance(Vec2(mainMicrobeTR->position()), Vec2(transform().position())) < kReach) {
    start = false;
    MicrobeAtakPlayground::Instance->ConsumeMicrobe(transform(), _isMicrobe, _consumeValue);
  }
}

void MicrobeInfection::FlyOff() {
  start = false;
  moving.Kill();
  m_fxTween.Stop();
  const int x = Random::Range(10, 20), y = Random::Range(10, 20);
  MoveTo(transform(), Vec3(x, y, 0), 1).Eased(Ease::Linear);
}

void MicrobeAtakPlayground::OnStarted() {
  Store::SetInt("microbiologistCompleted", 1);
  Transform& fighter = mainMicrobe->transform();
  fighter.SetPosition(Vec3(fighter.position().x, lines.at(curentLine)->position().y, 0));
  Generic(kEndless, true, 0);
}

void MicrobeAtakPlayground::OnDisabled() {
  _ending.Stop();
  _sound.Dispose();
}

void MicrobeAtakPlayground::Generic(int countLoops, bool randomLines, int numberLine) {
  const auto sendOne = [this, randomLines, numberLine] {
    if (JXT::PauseManager::IsPaused()) return;
    const int line = randomLines ? Random::Range(0, static_cast<int>(lines.size())) : numberLine;
    Send(line, Random::Range(0, _laneItem->NumberMicrobes() - 1));  // never the last look
  };
  generation.Kill();
  generation = Sequence(this).Pause(1.5f).Call({this, sendOne}).Loops(countLoops).On(Clock::Real);
}

void MicrobeAtakPlayground::Send(int line, int variant) {
  const Vec3 place = lines.at(line)->position();
  MicrobeInfection& item = Copy(*_laneItem);
  item.transform().SetPosition(place);
  item.Activate(speed, mainMicrobe->transform(), variant);
}

void MicrobeAtakPlayground::OnFrame() {
  if (finish || Fingers::Count() != 1) return;
  Tavimor::TouchAnswers::Use();
  _steering.Kill();
  float height = Camera::Main()->ScreenToWorld(Fingers::Position()).y;
  if (Fingers::IsMouse()) height = std::clamp(height, yMinPlacePos, yMaxPlacePos);
  _steering = MoveYTo(mainMicrobe->transform(), height, 0.1f);
}

void MicrobeAtakPlayground::ConsumeMicrobe(Transform& item, bool isMicrobe, float value) {
  if (finish) return;
  if (isMicrobe) {
    _progress += value;
    Tavimor::TaskLine::ChoseRightly();
    m_microbeKillClipList->Do();
  } else {
    // What drifts into the fighter of a child that only watches is nobody's mistake.
    constexpr float kWatches = 5;  // seconds without a touch
    const bool steers = Tavimor::Attention::Untouched() < kWatches;
    if (!_sound) {
      _sound = steers ? Tavimor::SayNo(_wrongVariant) : AudioController::PlaySound("NotNow");
    }
    if (value < _progress) _progress -= value;
  }
  _progressBar->SetValue(_progress);
  if (IsBarFull()) End();

  MoveTo(item, WithZ(mainMicrobe->GetHeadCenter()), 0.2f);
  ScaleTo(item, Vec3(0.2f, 0.2f, 0), 0.2f).OnDone({&item, [&item] { Destroy(item.object()); }});
}

void MicrobeAtakPlayground::End() {
  generation.Kill();
  finish = true;
  OnEnd();
  Tavimor::SwitchSceneAfterGift::Earned();
  const auto inTheMiddle = [this] { _progressBar->MoveUp(); };
  MoveYTo(mainMicrobe->transform(), 0, 0.5f).Delay(1).OnDone({this, inTheMiddle});
  mainMicrobe->Hide();
  _ending = StartRoutine(GiveGift());
}

Routine MicrobeAtakPlayground::GiveGift() {
  co_yield Seconds(2);
  Tavimor::SwitchSceneAfterGift::SwitchSceneWithGift();
}

void MicrobeAtakPlayground::TutorialActivate() {
  if (!IsBarFull()) return Generic(kEndless, true, 0);
  Send(0, 1);
  Send(3, 2);
  After(RealSeconds(speed), {this, &MicrobeAtakPlayground::TutorialActivate});
}
