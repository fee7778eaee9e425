#include "Game/Scripts/AmbulanceRoad/Car.h"

#include "Game/Scripts/AmbulanceRoad/Run.h"
#include "Game/Scripts/Effects/TouchAnswers.h"
#include "Game/Scripts/Pool/PoolManager.h"
#include "audio/AudioUi.h"

namespace Game::AmbulanceRoad::CarControl {

// --- CarMovementController ---

void CarMovementController::OnCreated() {
  rb = Get<Body>();
  _x = transform().position().x;
}

void CarMovementController::OnEnabled() {
  Hear(LineController::OnTap, {this, &CarMovementController::SteerOnTheRoad});
  Hear(TouchController::swipped_up, {this, [this] { SteerOnTheRoad(currentLineNumber - 1); }});
  Hear(TouchController::swipped_down, {this, [this] { SteerOnTheRoad(currentLineNumber + 1); }});
}

void CarMovementController::OnPhysicsStep() {
  const float y = transform().position().y;
  transform().SetPosition(Vec2(_x, canMove ? std::max(y, GetTargetLine().position().y) : y));
  rb->SetVelocity({0, rb->velocity().y});

  const float tilt = ShortestTurn(0, transform().angles().z);
  if (tilt >= _minRotation && tilt <= _maxRotation) return;
  transform().SetAngles({0, 0, std::clamp(tilt, _minRotation, _maxRotation)});
  rb->SetSpin(0);
}

void CarMovementController::Steer(int lineNumber) {
  LineControll(lineNumber);
  OnSteered();
}

void CarMovementController::SteerOnTheRoad(int lineNumber) {
  Tavimor::TouchAnswers::Use();  // also if it is there already
  const int before = currentLineNumber;
  Steer(lineNumber);
  if (currentLineNumber != before) JXT::Audio::ButtonClickSound::Play();
}

void CarMovementController::LineControll(int lineNumber) {
  if (!live() || !canMove || inJump || lineNumber == currentLineNumber) return;
  prewLineNumber = currentLineNumber;
  const int step = lineNumber > currentLineNumber ? 1 : -1;
  currentLineNumber = std::clamp(currentLineNumber + step, 0, kLanes - 1);
  ChangeLine(0.2f);
}

void CarMovementController::PrewLine() {
  currentLineNumber = prewLineNumber;
  ChangeLine(0.5f);
}

void CarMovementController::ChangeLine(float duration) {
  canMove = canJump = false;
  lineChangeStarted();
  Get<Collider>()->SetEnabled(false);
  rb->SetVelocity(Vec2(0));
  ResetRotation();
  rb->SetKinematic(true);
  KillTweens(transform());
  MoveYTo(transform(), GetTargetLine().position().y, duration)
      .Eased(Ease::OutBack)
      .OnDone({this, &CarMovementController::ArriveInLine});
  Get<CarController>()->PutInLane(currentLineNumber);
}

void CarMovementController::ArriveInLine() {
  GetInChildren<CarBackTriggerController>(Inactive::Include)->EnableCollider(true);
  rb->SetKinematic(false);
  Get<Collider>()->SetEnabled(true);
  canMove = canJump = true;
  lineChangeFinished();
}

void CarMovementController::Jump() {
  if (!live() || !canJump || currentJumpPower >= jumpPower) return;
  ++currentJumpPower;
  inJump = true;
  rb->Push({0, jumpSpeed});
  OnJumped();
}

void CarMovementController::OnHit(const Hit& hit) {
  _touched.push_back(hit.other);
  LandOn(hit.other->object());
}

// At the foot of a ramp it stands on two things at once; then the one that is left counts.
void CarMovementController::OnHitEnded(Collider& other) {
  std::erase_if(_touched, [&](const auto& each) { return !each || each.get() == &other; });
  if (!_touched.empty() && !inJump) LandOn(_touched.back()->object());
}

void CarMovementController::LandOn(const SceneObject& surface) {
  const bool isGround = surface.tag() == "Ground";
  if ((!isGround && surface.tag() != "UpPlatform") || rb->kinematic()) return;
  ResetRotation();
  canMove = isGround;
  // A lane that has just come back below a jumping car is not a landing.
  if (!inJump || rb->velocity().y > jumpSpeed / 2) return;
  OnGroundTouch();
  Get<CarController>()->MovingStates().Enter<CarMovingStates::NormalState>();
}

void CarMovementController::OnGroundTouch() {
  currentJumpPower = 0;
  canJump = true;
  inJump = false;
  ResetRotation();
}

void CarMovementController::ResetRotation() {
  rb->SetSpin(0);
  transform().SetAngles(Vec3(0));
}

// --- What feels the road ---

void CarBackTriggerController::OnTouchBegan(Collider& other) {
  if (other.name() != "BackTrigger") return;
  EnableCollider(false);
  movementController->PrewLine();
}

void CarLook::OnLateFrame() {
  constexpr float kTurn = 60;  // degrees a second
  const float body = ShortestTurn(0, transform().parent()->angles().z);
  _tilt = MoveTowards(_tilt, body, kTurn * Time::Delta());
  transform().SetLocalAngles({0, 0, _tilt - body});
  transform().SetLocalPosition(WithZ(Turned(_place, _tilt - body)));  // about where it stands
}

void CarGroundChecker::StartChecking(bool check) {
  if (check) {
    After(Seconds(0.3f), {this, [this] { checking = true; }});
  } else {
    checking = false;
  }
}

void CarGroundChecker::OnFrame() {
  if (!checking) return;
  const Vec2 car = transform().position();
  for (const auto& hit : Physics::AlongLine(
           car + Vec2(x_RayPosStart, 0), car + Vec2(x_RayPosEnd, -lengthGroundRay), groundLayers)) {
    Get<CarMovementController>()->LandOn(hit.collider->object());
  }
}

// --- CarController ---

void CarController::OnEnabled() { Hear(SceneTimer::levelFinished, {this, &CarController::Hide}); }

void CarController::OnStarted() {
  PowerStates().Enter<CarStates::NormalState>();
  MovementController().LineControll(0);
}

void CarController::Explosion() const {
  PoolManager::GetObject(explosionDamage, transform().position());
}

void CarController::DecreaseHealth(float value) {
  if (health <= 0) return;
  health = std::max(health - value, 0.0f);
  healthSlider->Set(health);
  if (health == 0) Destruction();
}

void CarController::IncreaseHealth(float value) {
  health = std::min(health + value, kFullHealth);
  healthSlider->Set(health);
}

void CarController::Destruction() {
  PoolManager::GetObject(explosionDeath, transform().position());
  destroyed();
  Hide();
}

void CarController::PutInLane(int lane) {
  const int layer = Layers::Number(Join("AutoLine_", lane));
  object().SetLayer(layer);
  for (const auto& each : objectsToChangeObjectLayer) each->SetLayer(layer);
  Get<ShadowControl::ShadowProjector2D>()->TargetLayer = {1u << LayerOfLane(lane)};
  Get<SortingGroup>()->SetSorting(SortingOfLane(lane));
}

}  // namespace Game::AmbulanceRoad::CarControl
