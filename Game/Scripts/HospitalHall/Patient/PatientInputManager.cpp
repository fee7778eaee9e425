#include "Game/Scripts/HospitalHall/Patient/PatientInputManager.h"

#include "Game/Scripts/Effects/Fade.h"
#include "Game/Scripts/HospitalHall/Camera/CameraContoller.h"
#include "Game/Scripts/HospitalHall/Door/Door.h"
#include "Game/Scripts/HospitalHall/Interaction/Sounds.h"
#include "Game/Scripts/HospitalHall/InteractionPlace/Couch.h"
#include "Game/Scripts/HospitalHall/Lift/Lift.h"
#include "Game/Scripts/HospitalHall/Panel/CharacterBottomPanel.h"
#include "Game/Scripts/HospitalHall/Patient/CharacterPart.h"
#include "Game/Scripts/HospitalHall/Patient/Patient.h"
#include "Game/Scripts/NeedController.h"
#include "Game/Scripts/SceneLoader.h"

namespace Tavimor::HospitalHall {

namespace {
constexpr float kSettleSeconds = 0.5f;
}  // namespace

void PatientInputManager::OnCreated() {
  _characterIdentifier = Get<CharacterIdentifier>();
  _patientState = Get<PatientState>();
  _animator = Get<CharacterAnimatorController>();
  _sortingGroup = Get<SortingGroup>();
  _startLayer = _sortingGroup->order();
  if (const auto camera = CameraContoller::s_instance)
    _lastYPos = camera->startPoint().position().y;
  OnTheFloor += {this, [this] { OnRemoveFromCharacterHolder(); }};
  OnTouchSceneBorder += {this, [this] {
                           if (!_isOnCharacterHolder) LeaveFinger();
                         }};
}

// --- In the child's hand ---

void PatientInputManager::OnPointerDown(PointerEvent&) {
  if (!touchable()) return;
  _isPointerDown = true;
  AudioController::PlaySound("Click");
  OnTouched();
}

void PatientInputManager::OnBeginDrag(PointerEvent&) {
  if (!_isPointerDown || !touchable()) return;
  _isDrag = true;
  KillTweens(transform());
  transform().SetParent(nullptr);
  _sortingGroup->SetOrder(PatientOrder::kCarried);
  _animator->SetAnimation(AnimatorParameters::Idle);
  LeaveTarget();
  _patientState->SetState(PatientPosition::None);
}

void PatientInputManager::OnDrag(PointerEvent& event) {
  if (!_isDrag || !touchable()) return;
  transform().SetPosition(event.world());
  OnDragged();
}

void PatientInputManager::OnFrame() {
  if (!_isPointerDown) return;
  const bool overRow = CharacterBottomPanel::IsBelow(transform().position());
  const bool ill = NeedController::GetNeed(character()) != Need::None;
  if (!touchable() || (overRow && ill)) return LeaveFinger();
  SetIsOnCharacterHolder(overRow);
  if (_isDrag) SetScale(overRow ? characterScaleOnHolder : PatientScale::kCarried);
}

void PatientInputManager::LeaveFinger() {
  _isPointerDown = false;
  OnEndTouched();
  if (!_isDrag) return;
  RemovePatientFromPanel();
  MoveToFloor();
}

void PatientInputManager::OnPointerUp(PointerEvent&) {
  if (!_isPointerDown) return;
  if (!touchable()) return LeaveFinger();
  _isPointerDown = false;
  const bool carried = std::exchange(_isDrag, false);
  OnEndTouched();
  OnEventPointerUp();
  CheckState(carried);
  // Whoever has heard of the release may have taken the patient over.
  if (carried && isInteractive && place() == PatientPosition::None) MoveToFloor();
}

// --- What it is held over ---

void PatientInputManager::OnTouching(Collider& other) {
  if (!_isDrag || _target) return;
  const PatientPosition offer = OfferOf(other.object());
  if (offer == PatientPosition::None) return;
  _target = other.object();
  _patientState->SetState(offer);
}

PatientPosition PatientInputManager::OfferOf(SceneObject& thing) {
  using enum PatientState::PatientPosition;
  if (const auto lift = thing.Get<Lift>()) {
    return !lift->isPatientInLift() && LiftDoor::GetLiftState() ? InLift : None;
  }
  if (const auto door = thing.Get<DoorInputManager>()) return door->Admits() ? InDoor : None;
  if (const auto sofa = thing.Get<Sofa>()) {
    _seat = sofa->GetFreePlace(*this);
    if (!_seat) return None;
    return thing.Get<Couch>() ? OnCouch : OnSofa;
  }
  return thing.Get<Table>() ? DragToTable : None;
}

void PatientInputManager::OnTouchEnded(Collider& other) {
  if (!_isDrag || _target != &other.object()) return;
  LeaveTarget();
  _patientState->SetState(PatientPosition::None);
}

float PatientInputManager::waitsHere() const {
  if (!_target) return 0;
  const Need need = NeedController::GetNeed(character());
  if (need == Need::None) return kUntilLetGo;
  const auto door = DoorsHospitalHallHolder::GetDoorOf(NeedsToScene::GetScene(need));
  const bool isRight = door ? _target == &door->doorInput().object() : bool(_target->Get<Lift>());
  return isRight ? INFINITY : 0;
}

void PatientInputManager::LeaveTarget() {
  const Ref<SceneObject> left = std::exchange(_target, nullptr);
  if (const auto sofa = left ? left->Get<Sofa>() : nullptr) sofa->RemoveCharacter(*this);
}

// --- Settling ---

void PatientInputManager::CheckState(bool carried) {
  if (_isOnCharacterHolder) return ReturnToRow();
  // A tap leaves it as it is, or a trip that has begun would begin anew with each one, and the row
  // would go.
  if (!carried) return;
  OnRemoveFromCharacterHolder();
  if (!_target || place() == PatientPosition::BehindTheTable) return;
  const bool table = place() == PatientPosition::DragToTable;
  PlayUnlessSounding(_putPatientSound, table ? "PutPatientOnFloor" : "PutPatientSomewhere");
  if (table) return SetToTable(*_target->Get<Table>());
  if (place() == PatientPosition::InLift) return SetToLift(*_target->Get<Lift>());
  if (place() == PatientPosition::InDoor) return SetToDoor(*_target->Get<DoorInputManager>());
  place() == PatientPosition::OnCouch ? SetToCouch() : SetToSofa();
}

void PatientInputManager::ReturnToRow() {
  LeaveTarget();
  SetScale(characterScaleOnHolder);
  _sortingGroup->SetOrder(_startLayer);
  _patientState->SetState(PatientPosition::OnBottomPanel);
  OnCharacterHolder();
}

void PatientInputManager::StepInto(Vec3 point, int order) {
  InteractiveSwitcher(false);
  ScaleTo(transform(), Vec3(Vec2(PatientScale::kInDoorway), 1), kSettleSeconds);
  MoveTo(transform(), point, kSettleSeconds).OnDone({this, [this, order] {
                                                       _sortingGroup->SetOrder(order);
                                                       InteractiveSwitcher(true);
                                                     }});
  OnSwitchAnimation();
}

void PatientInputManager::SetToLift(Lift& lift) {
  // The tutorial's lift takes the patient by itself.
  if (JXT::SceneLoader::GetCurrentScene() == Scenes::HospitalHallCutScene) return;
  StepInto(lift.liftPoint().position(), _startLayer);
  lift.SetPatient(*this);
}

void PatientInputManager::SetToDoor(DoorInputManager& door) {
  StepInto(door.doorPoint().position(), PatientOrder::kInDoorway);
  door.SetPatient(*this);
}

void PatientInputManager::SitDown() {
  SetScale(PatientScale::kOnFloor);
  _sortingGroup->SetOrder(PatientOrder::kSeated);
  InteractiveSwitcher(false);
  OnSwitchAnimation();
}

void PatientInputManager::SetToSofa() {
  SitDown();
  MoveTo(transform(), _seat->position(), kSettleSeconds)
      .OnDone({this, &PatientInputManager::SetInteractiveTrue});
}

void PatientInputManager::SetToCouch() {
  SetToSofa();
  OnSitCouch(this);
}

void PatientInputManager::SetToTable(Table& table) {
  MoveXTo(transform(), FreeFloorNear(transform().position().x), kSettleSeconds / 2);
  MoveToFloor(table.floorLevel().position().y,
              {this,
               [this] {
                 SetScale(PatientScale::kOnFloor);
                 _sortingGroup->SetOrder(_startLayer);
                 _patientState->SetState(PatientPosition::BehindTheTable);
                 OnSwitchAnimation();
               }},
              nullptr);
}

void PatientInputManager::MoveToFloor() {
  if (place() == PatientPosition::OnBottomPanel) return;
  _isDrag = _isPointerDown = false;
  LeaveTarget();
  PlayUnlessSounding(_putPatientSound, "PutPatientOnFloor");
  SetScale(PatientScale::kOnFloor);
  MoveXTo(transform(), FreeFloorNear(transform().position().x), kSettleSeconds / 2);
  _patientState->SetState(PatientPosition::OnFloor);
  OnSwitchAnimation();
  _lastYPos -= 0.000001f;
  MoveToFloor(_lastYPos, nullptr, {this, [this] {
                                     _sortingGroup->SetOrder(_startLayer);
                                     StayWithinReach();
                                   }});
}

void PatientInputManager::RemovePatientFromPanel() {
  _isPointerDown = false;
  SetIsOnCharacterHolder(false);
  transform().SetParent(nullptr);
  OnRemoveFromCharacterHolder();
}

void PatientInputManager::InteractiveSwitcher(bool flag) {
  const auto door = _target ? _target->Get<DoorInputManager>() : nullptr;
  SetInteractive(flag && (!door || door->isOpen()));
}

void PatientInputManager::GiveFood(AnimatorParameters parameter, Ref<SceneObject> food) {
  isBusy = true;
  _animator->SetAnimation(parameter).OnComplete({this, [this, food] {
                                                   FadeOut(*food);
                                                   _animator->SetAnimation(
                                                       _animator->GetPrevParameter());
                                                   isBusy = false;
                                                   HandAccordance::SetHandStatus(*this, nullptr);
                                                 }});
}

}  // namespace Tavimor::HospitalHall
