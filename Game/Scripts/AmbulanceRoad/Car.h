#pragma once

#include "Game/Scripts/AmbulanceRoad/CarStates.h"
#include "Game/Scripts/AmbulanceRoad/Shadow.h"
#include "Game/Scripts/Effects/Fade.h"
#include "Game/Scripts/Effects/TouchAnswers.h"
#include "engine/interface/Controls.h"
#include "engine/physics/Physics.h"

// The ambulance on the road. All of these lie on one object with its body, except the back trigger.
namespace Game::AmbulanceRoad::CarControl {

// Changes lanes and jumps; the ambulance keeps its x.
class CarMovementController : public Component, public IHit {
  SCENE(CarMovementController, Component, jumpSpeed, jumpPower, _minRotation, _maxRotation, Jump,
        IncreaseLineNumber, DecreaseLineNumber, OnGroundTouch, OnJumped, OnSteered)

 public:
  static inline Event<> lineChangeStarted, lineChangeFinished;
  Event<> OnJumped;
  Event<> OnSteered;  // by the child, in any way

  void Initialize(std::vector<Ref<Transform>> lanes) { lines = std::move(lanes); }
  void LineControll(int lineNumber);  // one lane towards it
  void IncreaseLineNumber() { Steer(currentLineNumber + 1); }
  void DecreaseLineNumber() { Steer(currentLineNumber - 1); }
  void PrewLine();  // back to where it came from
  void Jump();
  void LandOn(const SceneObject& surface);  // one tagged "Ground" or "UpPlatform"
  void OnGroundTouch();

  const Transform& GetTargetLine() const { return *lines.at(currentLineNumber); }
  bool InJump() const { return inJump; }
  bool CanJump() const { return canJump; }

 private:
  void OnCreated() override;
  void OnEnabled() override;
  void OnPhysicsStep() override;
  void OnHit(const Hit& hit) override;
  void OnHitEnded(Collider& other) override;
  void Steer(int lineNumber);
  void SteerOnTheRoad(int lineNumber);  // by a tap or a swipe, heard as the arrows are
  void ChangeLine(float duration);
  void ArriveInLine();
  void ResetRotation();

  std::vector<Ref<Transform>> lines;
  float jumpSpeed = 0;
  int jumpPower = 1;  // how often it can jump before it lands
  float _minRotation = 0, _maxRotation = 0;

  Ref<Body> rb;
  float _x = 0;
  std::vector<Ref<Collider>> _touched;  // the solid things that it rests on
  int currentLineNumber = 1, prewLineNumber = 1;
  int currentJumpPower = 0;
  bool canMove = true, canJump = true, inJump = false;
};

// Notices that the ambulance has changed lanes into the side of something, and sends it back.
class CarBackTriggerController : public Component, public ITouch {
  SCENE(CarBackTriggerController, Component, movementController, EnableCollider)

 public:
  void EnableCollider(bool enable) { Get<Collider>()->SetEnabled(enable); }

 private:
  void OnTouchBegan(Collider& other) override;

  Ref<CarMovementController> movementController;
};

// What is seen of the ambulance. It follows its body's tilt without haste, as that is set upright
// several times at the foot of a ramp. A tap on it is not for the lane behind it.
class CarLook : public Component, public ITouchable {
  SCENE(CarLook, Component)

  int TouchIndex() const override { return 1; }

 private:
  void OnStarted() override { _place = transform().localPosition(); }
  void OnLateFrame() override;

  Vec2 _place{0};
  float _tilt = 0;  // in the world, in degrees
};

// While it is told to, it looks below the ambulance for something to land on. No room uses it yet.
class CarGroundChecker : public Component {
  SCENE(CarGroundChecker, Component, groundLayers, lengthGroundRay, x_RayPosStart, x_RayPosEnd,
        StartChecking)

 public:
  void StartChecking(bool check);  // it begins 0.3 seconds later

 private:
  void OnFrame() override;

  LayerMask groundLayers;
  float lengthGroundRay = 0, x_RayPosStart = 0, x_RayPosEnd = 0;
  bool checking = false;
};

// The magnet refuses no touch, like the things on the road.
class CarMagnetController : public Component, public Tavimor::IAnswersTouch {
  SCENE(CarMagnetController, Component, magnetCollector)

 public:
  void AnswerTouch() override {}
  void EnableMagnetCollector() { magnetCollector->SetActive(true); }
  void DisableMagnetCollector() { Tavimor::FadeOut(*magnetCollector); }

 private:
  Ref<SceneObject> magnetCollector;
};

class CarShieldController : public Component {
  SCENE(CarShieldController, Component, shield)

 public:
  void EnableShield() { shield->SetActive(true); }
  void DisableShield() { shield->SetActive(false); }

 private:
  Ref<SceneObject> shield;
};

// Tells the road how fast the ambulance goes.
struct CarSpeedController {
  static inline Event<float> changeSpeed;  // by how much it is faster than usual
  static inline Event<> speedNormal;

  static void ChangeSpeed(float value) { changeSpeed(value); }
  static void SpeedNormal() { speedNormal(); }
};

// The ambulance's health, and the way to its parts. It goes when its health does, or the time.
class CarController : public Component {
  SCENE(CarController, Component, healthSlider, objectsToChangeObjectLayer, health, explosionDamage,
        explosionDeath, IncreaseHealth, GotInObstacle, GotInHole, PerformJump)

 public:
  static inline Event<> destroyed;

  void Explosion() const;
  void DecreaseHealth(float value);
  void IncreaseHealth(float value);
  void GotInObstacle(float damage) { DecreaseHealth(damage); }
  void GotInHole(float damage) { DecreaseHealth(damage); }
  void PerformJump() { MovementController().Jump(); }
  void PutInLane(int lane);  // what it meets, where its shadow falls, and where it is drawn

  CarMovementController& MovementController() const { return *Get<CarMovementController>(); }
  CarMovingStatesStateMachine& MovingStates() const { return *Get<CarMovingStatesStateMachine>(); }
  CarSatesStateMachine& PowerStates() const { return *Get<CarSatesStateMachine>(); }

  bool ShieldIsActive = false;

 private:
  static constexpr float kFullHealth = 100;

  void OnEnabled() override;
  void OnStarted() override;
  void Destruction();
  void Hide() { object().SetActive(false); }

  Ref<Slider> healthSlider;
  std::vector<Ref<SceneObject>> objectsToChangeObjectLayer;
  float health = kFullHealth;
  std::string explosionDamage, explosionDeath;  // names of pools
};

}  // namespace Game::AmbulanceRoad::CarControl
