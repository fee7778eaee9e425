#include "Game/Scripts/HospitalHall/InteractionPlace/Instruments.h"

#include "Game/Scripts/HospitalHall/Patient/CharacterPart.h"
#include "Game/Scripts/SayInstead.h"

namespace Tavimor::HospitalHall {

namespace {
constexpr float kBack = 0.2f;  // seconds, of the mask to its tank
}

void Cord::OnLateFrame() {
  const Vec2 span(_end->position() - transform().position());
  if (std::exchange(_span, span) == span) return;
  // Turned as little as will do, so that it always sags downwards.
  const float side = span.x < 0 ? -1 : 1;
  const float width = Get<SpriteRenderer>()->localBounds().size().x;
  transform().SetLocalAngles({0, 0, std::atan2(span.y * side, span.x * side) * 180 / kPi});
  transform().SetLocalScale({side * Length(span) / width, std::min(1.0f, Length(span)), 1});
}

// --- The mask ---

void Mask::OnStarted() {
  _startPosition = transform().position();
  OnTouchSceneBorder += {this, &Mask::SetToBalon};
  _curtain->OnStartOpen += {this, [this](bool open) {
                              if (_isOnPatient && !open) Raise(false);
                            }};
  _curtain->OnOpen += {this, [this](bool open) {
                         if (!_isOnPatient) return;
                         Raise(open);
                         SetInteractive(open);
                       }};
}

void Mask::Raise(bool raised) {
  Get<SpriteRenderer>()->SetOrder(raised ? 13 : 1);
  _spriteRendererRope->SetOrder(raised ? 2 : 0);
}

void Mask::StopBreathing() {
  _isOnPatient = false;
  _head = nullptr;
  if (_breath) _breath.Stop();
}

void Mask::OnBeginDrag(PointerEvent&) {
  if (!isInteractive) return;
  AudioController::PlaySound("Button - Click");
  StopBreathing();
  KillTweens(transform());
  _isDrag = true;
  Raise(true);
  transform().SetLocalScale(2);
  transform().SetAngles(Vec3(0));
}

void Mask::OnDrag(PointerEvent& event) {
  constexpr float kTubeLength = 6;
  if (!_isDrag) return;
  DragDropSystem::FollowFinger(transform(), event, 1);
  if (std::abs(transform().position().x - _startPosition.x) > kTubeLength) SetToBalon();
}

void Mask::OnTouchBegan(Collider& other) {
  if (!_isDrag) return;
  if (other.Get<O2>()) _head = nullptr;
  const auto patient = other.Get<PatientInputManager>();
  if (!patient || patient->place() != PatientPosition::OnCouch) return;
  if (_curtain->isClosed()) return;
  _head = HeadAccordance::GetHead(*patient);
  patient->patientState().OnChangeState -= {this, &Mask::SetToBalon};
  patient->patientState().OnChangeState += {this, &Mask::SetToBalon};
}

void Mask::OnPointerUp(PointerEvent&) {
  if (_isDrag) _head ? SetToHead() : SetToBalon();
}

void Mask::SetToHead() {
  _isDrag = false;
  _isOnPatient = true;
  _breath = AudioController::PlaySound("breath").Loops(-1);
}

void Mask::SetToBalon() {
  if (_head) SayInstead("qm_hosp-12");
  StopBreathing();
  _isDrag = false;
  isInteractive = true;
  KillTweens(transform());
  MoveTo(transform(), _startPosition, kBack).OnDone({this, [this] { Raise(false); }});
  ScaleTo(transform(), 1, kBack);
  TurnTo(transform(), 0, kBack);
}

void Mask::OnLateFrame() {
  if (!_isOnPatient) return;
  transform().SetPosition(WithZ(Vec2(_head->position()) + 0.2f, _startPosition.z));
  transform().SetAngles(_head->angles());
  // It is loudest in the middle of the view.
  const Vec3 way = Camera::Main()->transform().position() - transform().position();
  if (_breath) _breath.Volume(1 - std::abs(way.x) / Length(way));
}

// --- The defibrillator ---

void DefibrillatorHandle::OnStarted() {
  Input().OnTouched += {this, [this] { _back.Kill(); }};
  Input().OnEndTouched +=
      {this, [this, home = transform().position()] { _back = MoveTo(transform(), home, 0.4f); }};
}

void Defibrillator::OnStarted() {
  _curtain->OnStartOpen += {this, &Defibrillator::Enabled};
  _handle->Input().OnTouched += {this, &Defibrillator::StopCharger};
  _handle->Input().OnDragged += {this, &Defibrillator::Discharge};
  _handle->Input().OnEndTouched += {this, &Defibrillator::StartCharger};
  Enabled(false);
  StartCharger();
}

void Defibrillator::StartCharger() {
  StopCharger();
  SpriteRenderer& bar = *_chargeProgress;
  _chargeProgressTween = Change(
      bar, [&bar] { return bar.hiddenRight(); }, [&bar](float share) { bar.SetHiddenRight(share); },
      0.0f, _timeCharge);
}

void Defibrillator::Discharge() {
  const float used = std::min(1.0f, _chargeProgress->hiddenRight() + 0.003f);
  _chargeProgress->SetHiddenRight(used);
  if (used < 1) _handle->PlayParticle();
}

void Defibrillator::Enabled(bool flag) {
  _delay.Cancel();
  const Ref<Collider> paddles = _handle->Get<Collider>();
  if (!flag) return paddles->SetEnabled(false);
  _delay = After(RealSeconds(0.5f), {this, [paddles] { paddles->SetEnabled(true); }});
}

// --- The heart monitor ---

void HeartRateMonitor::OnStarted() {
  _couch->PatientOnCouch += {this, [this] { _currentPatient = true; }};
  _couch->PatientRemovedCouch += {this, &HeartRateMonitor::RemoveCharacter};
}

void HeartRateMonitor::RemoveCharacter() {
  _currentPatient = false;
  Get<RateMonitor>()->Deactivate();
}

void RateMonitor::OnPointerDown(PointerEvent& press) {
  if (!isInteractive || !Get<HeartRateMonitor>()->CurrentPatient()) return;
  press.draggedBy = nullptr;  // who pulls the heart to the patient doesn't pull the hall along
  TouchAnswers::Use();        // also while it is at work
  if (!_measurement && !_moveTween) _measurement = StartRoutine(Measure());
}

Tween RateMonitor::MoveClip(Vec3 to) {
  _moveTween.Kill();
  return _moveTween = MoveTo(*_characterConnector, to, 1);
}

Routine RateMonitor::Measure() {
  AudioController::PlaySound("Click");
  co_yield MoveClip(_pointOnCharacter->position());
  SpriteRenderer& line = *_cardiogram;
  _cardiagramMove = Change(
      line, [&line] { return line.hiddenRight(); },
      [&line](float share) { line.SetHiddenRight(share); }, 0.0f, 2);
  co_yield _cardiagramMove.Eased(Ease::Linear).Loops(4);

  line.SetHiddenRight(1);
  _textRate->SetText(Join(Random::Range(60, 70)));
  SayInstead("qm_hosp-12");
  co_yield Seconds(2);
  Deactivate();
}

void RateMonitor::Deactivate() {
  _measurement.Stop();
  _cardiagramMove.Kill();
  _cardiogram->SetHiddenRight(1);
  _textRate->SetText("");
  MoveClip(_startPosition);
}

}  // namespace Tavimor::HospitalHall
