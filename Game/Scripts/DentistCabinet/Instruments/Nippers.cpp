#include "Game/Scripts/DentistCabinet/Instruments/Nippers.h"

namespace Dravellis::DentistCabinet {

void Nippers::OnCreated() {
  DraggableBy2DLineItem::OnCreated();
  picked += {this, &Nippers::OnPicked};
  m_headProvider->triggerEnter += {this, &Nippers::OnJawsOver};
  // They may have come to a tooth before they could grip it.
  m_headProvider->triggerStay += {this, &Nippers::OnJawsOver};
}

void Nippers::OnDisabled() {
  DraggableBy2DLineItem::OnDisabled();
  m_delayRoutine.Cancel();
}

void Nippers::OnPicked() {
  released -= {this, &Nippers::OnReleased};
  released += {this, &Nippers::OnReleased};
  if (m_selectedTooth) return TakeTooth();
  transform().SetParent(nullptr);
  TurnJaws(m_openAngle);
  if (!m_canCapture) m_delayRoutine = After(Seconds(0.4f), {this, &Nippers::EnableCapture});
}

void Nippers::OnReleased() {
  released -= {this, &Nippers::OnReleased};
  PlayEffect(m_closeNippersSound);
  TurnJaws(m_closedAngle);
}

void Nippers::TurnJaws(float angle) {
  engine::KillTweens(*m_topNipper);
  engine::KillTweens(*m_bottomNipper);
  LocalTurnTo(*m_topNipper, -angle, m_animationTime);
  LocalTurnTo(*m_bottomNipper, angle, m_animationTime);
}

void Nippers::OnJawsOver(Collider& other) {
  if (m_selectedTooth) {
    if (other.object().tag() == "PlayZone") LayToothDown();
    return;
  }
  const auto tooth = other.GetInParents<PatientTooth>();
  if (m_canCapture && tooth && tooth->toothState() == ToothState::Black) Capture(*tooth);
}

void Nippers::Capture(PatientTooth& tooth) {
  m_selectedTooth = tooth;
  PlayEffect(m_closeNippersSound);
  TurnJaws(tooth.data().nippersCaptureAngle);

  const Vec3 boundary(0, m_worldY, 0);
  const Vec2 grip = tooth.GetNippersPosition();
  m_isPickedUpperTooth =
      tooth.transform().position().y > (flipSpace ? flipSpace->ToWorld(boundary) : boundary).y;
  m_gripScale = pickedParams().scale.value_or(Vec3(1));
  if (m_isPickedUpperTooth) m_gripScale.y = -m_gripScale.y;
  DraggableItem2D::KillTweens();
  engine::KillTweens(transform());
  m_snap = MoveTo(transform(), grip, m_animationTime);
  ScaleYTo(transform(), m_gripScale.y, m_animationTime);

  // Picked again with the tooth in them, they stay as they are turned.
  m_overrides = pickedParams();
  pickedParams().scale.reset();
  m_originalPosition = restPosition();
  originalParams().position = WithZ(grip, transform().position().z);
  m_toothOrder->Active();
  positiveOffset = m_isPickedUpperTooth ? 0.1f : 0.5f;
  negativeOffset = 0.9f;
  SetAngleInDegrees(0);
  m_lastOffset = 0;

  m_delayRoutine = After(Seconds(0.1f), {this, &Nippers::TakeTooth});
  After(Seconds(m_animationTime), {this, [this, held = m_selectedTooth] { toothCaptured(*held); }});
}

void Nippers::TakeTooth() {
  if (!m_selectedTooth || m_selectedTooth->toothState() == ToothState::Empty) return;
  const SpriteRenderer& inMouth = m_selectedTooth->toothRenderer();
  m_toothRenderer->SetPicture(inMouth.picture());
  m_toothRenderer->SetFlipX(inMouth.flipX());
  m_toothRenderer->Get<Collider>()->SetEnabled(true);

  // Where it stands in the mouth once the nippers have arrived and turned.
  Transform& picture = m_toothRenderer->transform();
  picture.SetParent(*m_toothRendererParent, false);
  picture.SetLocalPosition(-m_selectedTooth->data().nippersOffset * m_gripScale);
  picture.SetLocalAngles(inMouth.transform().angles() * m_gripScale.y);
  picture.SetLocalScale(m_gripScale);

  m_selectedTooth->SetToothState(ToothState::Empty);
  PlayEffect(m_removeToothSound);
}

void Nippers::OnDraggedUpdate() {
  if (IsPulling()) {
    m_lastOffset = PulledTo(Camera::Main()->ScreenToWorld(Fingers::Position()));
    if (!m_loosening.running())
      m_loosening = After(RealSeconds(0.65f), {this, &Nippers::ChangeToothLayer});
  }
  m_snap ? FollowFromHere() : DraggableItem2D::OnDraggedUpdate();
}

Vec3 Nippers::GetExpectedPosition(Vec3 mouseWorldPosition) const {
  return IsPulling() ? SamplePoint(m_lastOffset)
                     : DraggableItem2D::GetExpectedPosition(mouseWorldPosition);
}

float Nippers::PulledTo(Vec2 finger) const {
  const Vec2 from = GetNegativePoint(), line = Vec2(GetPositivePoint()) - from;
  const float offset =
      Lerp(-negativeOffset, positiveOffset, glm::dot(finger - from, line) / glm::dot(line, line));
  return m_isPickedUpperTooth ? std::min(offset, m_lastOffset) : std::max(offset, m_lastOffset);
}

void Nippers::LayToothDown() {
  TakeTooth();
  m_loosening.Cancel();
  m_canPullTooth = false;
  m_toothOrder->Inactive();
  toothPutOnTray(*m_toothRenderer);
  m_toothRenderer->SetPicture(nullptr);
  m_toothRenderer->Get<Collider>()->SetEnabled(false);

  pickedParams() = m_overrides;
  originalParams().position = m_originalPosition;
  toothRemoved(*std::exchange(m_selectedTooth, nullptr));
  TurnJaws(m_openAngle);
  PlayEffect(m_pickToothSound);
  released -= {this, &Nippers::OnReleased};
}

}  // namespace Dravellis::DentistCabinet

void TrayPanel::ShowTrayPanel() { Dravellis::RunNode(_startMoveNode, _endMoveNode); }

void TrayPanel::HideTrayPanel() { Dravellis::RunNode(_endMoveNode, _startMoveNode); }

void TrayPanel::PlacingTooth(const Ref<SpriteRenderer>& tooth) {
  if (!tooth || _numActivePlace >= std::min(_spriteTeethList.size(), _posTeethList.size())) return;
  SpriteRenderer& place = *_spriteTeethList[_numActivePlace];
  place.SetPicture(tooth->picture());
  // From its resting point, so that it lands there also while the tray is moving.
  place.transform().SetParent(*_posTeethList[_numActivePlace++]);
  place.transform().SetPosition(tooth->transform().position());
  LocalMoveTo(place.transform(), Vec3(0), 0.6f);
  Dravellis::RunNode(_scaleTrayNode);
}
