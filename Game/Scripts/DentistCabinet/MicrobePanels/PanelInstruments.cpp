#include "Game/Scripts/DentistCabinet/MicrobePanels/PanelInstruments.h"

#include "Game/Scripts/DentistCabinet/MicrobePanels/PanelMicrobes.h"
#include "Game/Scripts/DraggDropSystem/WithinReach.h"

void CalledInstrument::OnCreated() {
  auto& item = *Get<Dravellis::DraggableItem2D>();
  item.picked += {this, &CalledInstrument::OnPicked};
  item.released += {this, &CalledInstrument::AskForTheFinger};
}

Ref<Transform> CalledInstrument::Place() const {
  for (const auto& target : _treats->GetAllInChildren<Collider>()) {
    if (target->live()) return target->transform();
  }
  return nullptr;
}

void CalledInstrument::OnPicked() {
  _flight.Kill();
  StopShowPrompt();
}

void CalledInstrument::FlyTo(Vec3 button) {
  _flight.Kill();
  // Its place may lie outside the view by then, as in a window that was pulled smaller.
  const auto arrived = [this] { DragDropSystem::WithinReach::KeepWhole(transform()); };
  _flight = MoveTo(transform(), button, 2).OnDone({this, arrived});
  AskForTheFinger();
}

void CalledInstrument::LeaveAfter(float seconds) {
  Get<Dravellis::DraggableItem2D>()->ForceRelease();
  Get<Collider>()->SetEnabled(false);
  StopShowPrompt();
  const auto gone = [this] { object().SetActive(false); };
  MoveTo(transform(), Vec3(30, 0, 0), 2.5f).Delay(seconds).OnDone({this, gone});
  stopped();
}

// --- SelectMicrobeInstrument ---

void SelectMicrobeInstrument::OnEnabled() {
  Hear(MicrobeInstruments::OnSelectInstrument,
       {this, &SelectMicrobeInstrument::ChangeSkinInstrument});
  Hear(_panelInstruments->OnStopInstrument, {this, &SelectMicrobeInstrument::StopInstrument});
}

void SelectMicrobeInstrument::ChangeSkinInstrument(TypeMicrobeInstrument type, int index,
                                                   Vec3 position) {
  if (type != _typeInstrument) return;
  const MicrobeInstrumentSkin& skin = _skinList.at(index);
  GetInChildren<SpriteRenderer>()->SetPicture(skin.mainSkin);
  if (_additional) _additional->SetPicture(skin.additionalSkin);
  FlyTo(position);
}

void SelectMicrobeInstrument::StopInstrument(TypeMicrobeInstrument type) {
  if (type == _typeInstrument) LeaveAfter(1);
}

// --- SelectPharmacyInstrument ---

void SelectPharmacyInstrument::OnEnabled() {
  Hear(MicrobeInstruments::OnSelectInstrument, {this, &SelectPharmacyInstrument::SelectInstrument});
  Hear(_panel->OnStopInstrument, {this, &SelectPharmacyInstrument::MoveEndPosition});
}

void SelectPharmacyInstrument::SelectInstrument(TypeMicrobeInstrument type, int, Vec3 position) {
  if (type == _typeInstrument) FlyTo(position);
}

void SelectPharmacyInstrument::MoveEndPosition(TypeMicrobeInstrument type) {
  if (type == _typeInstrument) LeaveAfter(0);
}

// --- RevertPistol ---

void RevertPistol::Revert(TypeMicrobeInstrument type, int index, Vec3) {
  if (type != _typeInstrument) return;
  if (index == 2) Fit({-0.13f, 0.3f}, {0.9f, 1}, 0.1f);
  if (index == 1) Fit({0, -0.3f}, {0.44f, 0.94f}, 0.35f);
}

void RevertPistol::Fit(Vec2 partShift, Vec2 waterScale, float waterRise) {
  _additional->Move(WithZ(partShift));
  _water->SetLocalScale(WithZ(waterScale));
  _water->Move({0, waterRise, 0});
}

// --- PipetkaHead ---

void PipetkaHead::OnTouchBegan(Collider& other) {
  if (other.object().tag() != _tagTrigger) return;
  _germ = other.transform();
  StartDrop();
}

void PipetkaHead::StartDrop() {
  if (_dribPipete) return;
  AudioController::PlaySound("LevelDrop");
  _dribPipete = ScaleTo(*_drib, 0.4f, 1.5f).OnDone({this, &PipetkaHead::Spatter});
}

void PipetkaHead::Spatter() {
  if (_germ && _germ->object().activeInScene()) _sight->SetPosition(_germ->position());
  ScaleTo(*_drib, 0.1f, 0.3f);
  const auto land = [this] { StartRoutine(Land()); };
  _dribPipete = MoveTo(*_drib, _sight->position(), 0.3f).OnDone({this, land});
}

Routine PipetkaHead::Land() {
  Collider& drop = *_drib->Get<Collider>();
  drop.SetEnabled(true);
  co_yield AfterPhysicsStep();
  drop.SetEnabled(false);
  _drib->SetLocalScale(0);
  _drib->SetLocalPosition({0, -2, 0});
}

// --- HeadMicrobeSpray ---

void HeadMicrobeSpray::OnEnabled() {
  Hear(Microbe::OnDeathMicrobe, {this, &HeadMicrobeSpray::StopSpraying});
}

void HeadMicrobeSpray::OnStarted() {
  if (_anim) _anim->SetBool("On", true);
}

void HeadMicrobeSpray::OnTouchBegan(Collider& other) {
  if (other.object().tag() == _tagTrigger) StartSpraying();
}

void HeadMicrobeSpray::OnTouching(Collider& other) {
  if (!_sprayIsActive) OnTouchBegan(other);
}

void HeadMicrobeSpray::StartSpraying() {
  _sprayIsActive = true;
  if (_animSpray) return;
  _headParticles->Play();
  if (!AudioController::IsSoundPlaying(_soundEffect)) AudioController::PlaySound(_soundEffect);
}

void HeadMicrobeSpray::StopSpraying() {
  _sprayIsActive = false;
  BlockSprayHead();
}

void HeadMicrobeSpray::BlockSprayHead() {
  if (_animSpray) return;
  _headParticles->Stop();
  AudioController::StopSound(_soundEffect);
}
