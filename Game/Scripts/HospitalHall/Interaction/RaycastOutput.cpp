#include "Game/Scripts/HospitalHall/Interaction/RaycastOutput.h"

#include "Game/Scripts/Effects/TouchAnswers.h"
#include "Game/Scripts/HospitalHall/Camera/CameraContoller.h"
#include "Game/Scripts/HospitalHall/Patient/PatientInputManager.h"
#include "engine/physics/Physics.h"

namespace Tavimor::HospitalHall {

namespace {

// Whose body or ears it is, if any.
Ref<PatientInputManager> PatientOf(const SceneObject& grip) {
  const bool isEars = grip.layer() == Layers::Number("Grip");
  return (isEars ? *grip.parent() : grip).Get<PatientInputManager>();
}

}  // namespace

void RaycastOutput::OnFrame() {
  if (!isInteractive || CameraContoller::s_instance->isDrag()) return;
  const bool touching = Fingers::Count() > 0;
  const bool begins = touching && !_previousWasTouching;
  if (begins && Fingers::Phase() == FingerPhase::Moved) return;
  _previousWasTouching = touching;
  if (!begins || Fingers::OverInterface()) return;

  const Vec2 point(Camera::Main()->ScreenToWorld(Fingers::Position()));
  OnSomewereTouch(point);
  const Ref<ITapped> target = OnClick<ITapped>(point);
  if (target && (target->TappedThroughPatients() || !isPatientInFrontOfDoor(point))) {
    if (Tap(*target, point)) TouchAnswers::Use();
  }
}

bool RaycastOutput::Tap(ITapped& target, Vec2 point) {
  constexpr double kTogether = 0.2;  // seconds
  const double passed = Time::RealNow() - std::exchange(_tappedAt, Time::RealNow());
  const bool isAgain = std::exchange(_tapped, &target) == &target && passed < kTogether;
  if (!isAgain) _hadUse = target.OnTapped(point);
  return _hadUse;
}

Ref<SceneObject> RaycastOutput::TappedAt(Vec2 point) {
  for (const auto& collider : Physics::At(point)) {
    SceneObject& hit = collider->object();
    if (hit.Get<ITapped>()) return hit;
    if (hit.layer() != Layers::kUntouchable && !PatientOf(hit)) break;
  }
  return nullptr;
}

Ref<PatientInputManager> RaycastOutput::CheckPatientTouch(Vec2 point) {
  for (const auto& collider : Physics::At(point)) {
    if (auto patient = PatientOf(collider->object())) return patient;
  }
  return nullptr;
}

bool RaycastOutput::isPatientInFrontOfDoor(Vec2 point) {
  const auto patient = CheckPatientTouch(point);
  return patient && patient->place() != PatientPosition::InDoor;
}

void SceneBorder::OnTouchBegan(Collider& other) {
  const auto carried = other.Get<DragingObject>();
  if (!carried || !carried->isDrag()) return;
  carried->OnTouchSceneBorder();
  OnTriggerEnter();
}

}  // namespace Tavimor::HospitalHall
