#include "Game/Scripts/AmbulanceRoad/Obstacles.h"

#include "audio/AudioController.h"

namespace Game::AmbulanceRoad::ObstaclesControl {

using namespace CarControl;

void AObstacle::PutInLane(int lane) {
  for (const auto& each : GetAllInChildren<Transform>(Inactive::Include)) {
    each->object().SetLayer(LayerOfLane(lane));
  }
  Get<SortingGroup>()->SetSorting(SortingOfLane(lane));
}

void AObstacle::OnFrame() {
  constexpr float kFarBehind = -40;
  if (transform().position().x < kFarBehind) Destruction();
}

void TriggerObstacle::OnTouchBegan(Collider& other) {
  if (other.object().tag() == "Player" && !object().destroyed())
    OnInteractionAction(*other.Get<CarController>());
}

void TriggerObstacle::Hurt(CarController& car) const {
  if (!car.ShieldIsActive) car.DecreaseHealth(static_cast<float>(Damage()));
}

void TriggerObstacle::Hit(CarController& car) const {
  if (!car.ShieldIsActive) car.Explosion();
  Hurt(car);
}

namespace Obstacles {

void Breakable::OnInteractionAction(CarController& car) {
  AudioController::PlaySound("Space-shap-trash", JXT::StreamGroup::FX, 0.4f);
  Destruction();
  Hit(car);
}

// It doesn't drive through an ambulance that has broken down.
void Bus::OnEnabled() {
  const auto stop = [this] {
    const float ambulance = FindInScenes<CarController>()->transform().position().x;
    if (busTransform->position().x > ambulance) isMoving = false;
  };
  Hear(CarController::destroyed, {this, stop});
}

void Bus::OnFrame() {
  AObstacle::OnFrame();
  if (isMoving) busTransform->Move({-speed * Time::Delta(), 0, 0});
}

void Wall::OnInteractionAction(CarController& car) {
  Destruction();
  Hit(car);
}

void Tire::OnInteractionAction(CarController& car) {
  skeletonAmimation->Set(0, "hit", false);
  Hit(car);
}

void Puddle::OnInteractionAction(CarController& car) {
  animator->SetTrigger("Play");
  Hurt(car);
}

void Springboard::OnInteractionAction(CarController& car) {
  car.MovingStates().Enter<CarMovingStates::SpringboardState>();
}

}  // namespace Obstacles

namespace Boosters {

void Booster::OnInteractionAction(CarController& car) {
  OnTaken();
  Destruction();
  Give(car);
}

void MagnetBooster::Give(CarController& car) { car.PowerStates().Enter<CarStates::MagnetState>(); }

void ShieldBooster::Give(CarController& car) { car.PowerStates().Enter<CarStates::ShieldState>(); }

void SpeedUpBooster::Give(CarController& car) {
  car.MovingStates().Enter<CarMovingStates::SpeedUpState>();
}

void SpeedDownBooster::Give(CarController& car) {
  car.MovingStates().Enter<CarMovingStates::SpeedDownState>();
}

}  // namespace Boosters
}  // namespace Game::AmbulanceRoad::ObstaclesControl
