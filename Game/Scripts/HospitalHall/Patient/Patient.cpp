#include "Game/Scripts/HospitalHall/Patient/Patient.h"

#include "Game/Scripts/Extensions/Constants.h"
#include "Game/Scripts/Extensions/Extensions.h"
#include "Game/Scripts/Gifts.h"
#include "Game/Scripts/HallMemory/HospitalHallLoader.h"
#include "Game/Scripts/HallMemory/NeedSaver.h"
#include "Game/Scripts/HospitalHall/Camera/CameraContoller.h"
#include "Game/Scripts/HospitalHall/Discharge/DischargeManager.h"
#include "Game/Scripts/HospitalHall/Door/Door.h"
#include "Game/Scripts/HospitalHall/Lift/Lift.h"
#include "Game/Scripts/HospitalHall/Lift/LiftButtons.h"
#include "Game/Scripts/HospitalHall/Panel/CharacterBottomPanel.h"
#include "Game/Scripts/Routing.h"
#include "Game/Scripts/SceneLoader.h"
#include "Game/Scripts/SceneSwitcher.h"

namespace Tavimor::HospitalHall {

using HospitalPlace = HospitalHallLoader::HospitalPlace;

void Patient::OnCreated() {
  _patientInputManager = Get<PatientInputManager>();
  _patientInputManager->OnTheFloor += {this, &Patient::SwitchAnimation};
  _patientInputManager->OnSwitchAnimation += {this, &Patient::SwitchAnimation};
  Get<PatientState>()->OnChangeState += {this, &Patient::SwitchLayer};
  Get<CharacterAnimatorController>()->OnChangeAnimation += {this, &Patient::SwitchSound};
}

void Patient::OnStarted() {
  // Each breathes and blinks in its own time; this step brings no two of them close together.
  constexpr float kStep = 0.382f;
  const float ahead = std::fmod(kStep * static_cast<float>(character()), 1.0f);
  GetInChildren<Animator>()->SetFloat("Offset", ahead);
  PlacePatient();
}

bool Patient::IsFree() const {
  const HospitalPlace saved = HospitalHallLoader::PlaceOf(character());
  return object().activeInScene() && NeedController::GetNeed(character()) == Need::None &&
         character() != NeedController::lastTreatCharacter() && saved != HospitalPlace::Door &&
         saved != HospitalPlace::Lift;
}

bool Patient::IsWaiting() const {
  using enum PatientState::PatientPosition;
  const PatientPosition place = patientState().patientPlace();
  return _patientInputManager->touchable() &&
         (place == OnFloor || place == OnSofa || place == BehindTheTable);
}

bool Patient::IsSeenIn(Box area) const {
  if (!live() || patientState().patientPlace() != PatientPosition::OnFloor) return false;
  const Vec2 point(transform().position());
  const Box body{point - Vec2(0.8f, 1.1f), point + Vec2(0.8f, 1.8f)};
  const std::optional<Box> thought = cloud->area();
  return area.Overlaps(body) || (thought && area.Overlaps(*thought));
}

void Patient::SwitchAnimation() {
  const PatientPosition place = patientState().patientPlace();
  animator().SetAnimation(place == PatientPosition::OnSofa    ? AnimatorParameters::Sitting
                          : place == PatientPosition::OnCouch ? AnimatorParameters::OnBack
                                                              : AnimatorParameters::Idle);
  OnSetAnimation(patientState());
}

void Patient::SwitchLayer() {
  const bool inRow = patientState().patientPlace() == PatientPosition::OnBottomPanel;
  object().SetLayer(Layers::Number(inRow ? "BottomPanel" : "Default"));
  if (inRow) SwitchAnimation();
  if (_cloudButton) _cloudButton->StopTutorial();
}

void Patient::SwitchSound(AnimatorParameters animation) {
  animation == AnimatorParameters::Walk ? _footsteps.Start() : _footsteps.Stop();
}

void Patient::PlayTutorial() {
  if (_cloudButton) _cloudButton->PlayTutorial();
}

void Patient::PointAtButton(bool shown) {
  if (_cloudButton) _cloudButton->PointAt(shown);
}

// --- Walking ---

void Patient::StartWalking() {
  if (HasWalk()) animator().SetAnimation(AnimatorParameters::Walk);
}

void Patient::Wave(bool waves) {
  GetInChildren<Animator>()->SetBool(HasWalk() ? "WalkWave" : "Wave", waves);
}

Tween Patient::WalkTo(Vec3 point, float seconds) {
  return MoveTo(transform(), point, seconds).Eased(Ease::Linear);
}

Tween Patient::WalkAtSpeed(Vec3 point, float speed) {
  return WalkTo(point, Distance(Vec2(transform().position()), Vec2(point)) / speed);
}

// --- How it comes into the hall ---

void Patient::PlacePatient() {
  if (_entry) return;
  const HospitalPlace saved = HospitalHallLoader::PlaceOf(character());
  if (saved == HospitalPlace::Panel) cloud->Activate(character());
  if (saved == HospitalPlace::Lift && Lift::s_instance) {
    StandIn(PatientPosition::InLift, PlaceInLift(), _patientInputManager->characterScaleOnHolder);
    if (!WaitsInLift(character())) _entry = StartRoutine(EnterFromLift());
  }
  if (saved != HospitalPlace::Door) return;
  const Ref<Door> door = DoorsHospitalHallHolder::GetDoorToEnterFrom();
  if (!door) return ComeBackWithoutDoor();
  _entry = StartRoutine(EnterFromDoor(door));
}

void Patient::ComeBackWithoutDoor() {
  cloud->Activate(character());
  if (NeedController::GetNeed(character()) == Need::None) {
    HospitalHallLoader::SetPlace(character(), HospitalPlace::Panel);
  } else if (JXT::SceneLoader::GetCurrentScene() == Scenes::HospitalHallZeroFloor) {
    HospitalHallLoader::SetPlace(character(), HospitalPlace::Reception);
    OnPlaceOnReception();
  }
}

void Patient::PlaceToReception() {
  _patientInputManager->RemovePatientFromPanel();
  transform().SetLocalScale({PatientScale::kOnFloor, PatientScale::kOnFloor, 1});
  patientState().SetState(PatientPosition::OnFloor);
  cloud->Activate(character());
}

void Patient::PlaceAt(Vec3 spot) {
  PlaceToReception();
  transform().SetPosition(spot);
}

void Patient::StandIn(PatientPosition place, Vec3 point, float scale) {
  _patientInputManager->isBusy = true;
  _patientInputManager->RemovePatientFromPanel();
  patientState().SetState(place);
  transform().SetPosition(point);
  transform().SetLocalScale({scale, scale, 1});
}

// It stands in a doorway for a second, and then steps onto the floor in front of it.
Routine Patient::StepOut() {
  co_yield Seconds(1);
  StartWalking();
  HospitalHallLoader::SetPlace(character(), HospitalPlace::Panel);
  ScaleTo(transform(), Vec3(Vec2(PatientScale::kOnFloor), 1), 0.5f);
  const CameraContoller& camera = *CameraContoller::s_instance;
  const float free = FreeFloorNear(transform().position().x, camera.floor());
  co_yield MoveTo(transform(), Vec3(free, camera.startPoint().position().y, 0), 0.5f);
  patientState().SetState(PatientPosition::OnFloor);
  cloud->Activate(character());
}

bool Patient::WaitsInLift(Character character) {
  return NeedController::IsCured(character) &&
         !(DischargeManager::s_instsnce && character == NeedController::lastTreatCharacter());
}

// Who is cured leaves its middle to the one who comes with the child. Those who go home first stand
// in front, and the others look over their heads.
Vec3 Patient::PlaceInLift() const {
  constexpr Vec2 kPlaces[] = {{-0.5f, 0},    {0.5f, 0},    {0, 0.55f},
                              {-0.5f, 1.1f}, {0.5f, 1.1f}, {0, 1.6f}};
  const Vec3 middle = Lift::s_instance->liftPoint().position();
  const auto inside =
      std::ranges::count(HospitalHallLoader::characters, HospitalPlace::Lift,
                         &HospitalHallLoader::CharacterPlaceContainer::hospitalPlace);
  const bool isAlone =
      inside == 1 && !WaitsInLift(character()) && !Lift::s_instance->isPatientInLift();
  if (!NeedController::IsCured(character()) || isAlone) return middle;
  const size_t turn = NeedController::CuresBefore(character());
  return middle + Vec3(kPlaces[turn % std::size(kPlaces)], 0.1f * static_cast<float>(turn + 1));
}

Routine Patient::EnterFromLift() {
  const bool cured = character() == NeedController::lastTreatCharacter();
  if (cured) OnStartDischarging();
  LiftDoor::Open();
  if (!cured || !Lift::s_instance->isPatientInLift()) {
    Lift::s_instance->ComeWith(*_patientInputManager);
  }
  co_yield StepOut();
  if (cured) {
    OnDischarge(this);
    co_yield WalkToReception();
  } else {
    animator().SetAnimation(AnimatorParameters::Idle);
    _patientInputManager->isBusy = false;
  }
}

void Patient::MoveUpInLift() {
  WalkTo(PlaceInLift(), 0.5f);
  if (!WaitsInLift(character())) _entry = StartRoutine(EnterFromLift());
}

void Patient::ComeOutOfLift() {
  _patientInputManager->isBusy = true;
  _entry = StartRoutine(EnterFromLift());
}

void Patient::StayInLift() {
  if (!_entry && _patientInputManager->place() == PatientPosition::InLift) return;
  _entry.Stop();
  KillTweens(transform());
  animator().SetAnimation(AnimatorParameters::Idle);
  patientState().SetState(PatientPosition::InLift);
  ScaleTo(transform(), Vec3(Vec2(_patientInputManager->characterScaleOnHolder), 1), 0.2f);
  WalkTo(Lift::s_instance->liftPoint().position(), 0.2f);
}

Routine Patient::WalkToReception() {
  const Vec3 desk = FreeFloorAt(DischargeManager::GetPharmacyPoint());
  if (HasWalk()) co_yield WalkAtSpeed(desk);
  // Who has no walk is there at once; its figure slides after it.
  Transform& figure = Pose::Find(object(), "Figure")->transform();
  const Vec3 place = figure.position(), rest = figure.localPosition();
  transform().SetPosition(desk);
  figure.SetPosition(place);
  LocalMoveTo(figure, rest, 0.3f);
  NeedSaver::TreatPatient(character());
  animator().SetAnimation(AnimatorParameters::Idle);
  HospitalHallLoader::SetPlace(character(), HospitalPlace::None);
  OnEndDischarging();
}

Routine Patient::EnterFromDoor(Ref<Door> door) {
  const Vec3 doorway = door->doorInput().doorPoint().position();
  door->OpenDoor(true);
  CameraContoller::s_instance->SetCameraPosition(doorway);
  StandIn(PatientPosition::InDoor, doorway, PatientScale::kInDoorway);
  co_yield StepOut();
  animator().SetAnimation(AnimatorParameters::Idle);
  door->OpenDoor(false);
  if (character() == NeedController::lastTreatCharacterWithoutNeed()) {
    if (const int owed = NeedController::ClearLastPatientWithoutNeed()) CoinGift::MakeGift(owed);
  }
  co_yield Seconds(0.3f);
  _patientInputManager->isBusy = false;
}

void Patient::GoInto(Door& door) {
  constexpr float kSeconds = 0.9f;
  const Vec3 doorway = door.doorInput().doorPoint().position();
  const float row = CharacterBottomPanel::s_instance->transform().position().y;
  const Vec3 place = transform().position();
  const Box view = CameraContoller::s_instance->view();
  const Vec2 half(1, 0);  // of a patient
  const bool isSeen = Box{view.min - half, view.max + half}.Contains(Vec2(place));
  door.OpenDoor(true);
  StandIn(PatientPosition::InDoor, isSeen ? place : Vec3(doorway.x, row, 0),
          PatientScale::kOnFloor);
  SetSortingLayer(PatientOrder::kOnFloor);
  animator().SetAnimation(AnimatorParameters::Idle);  // who has sat stands up
  StartWalking();
  ScaleTo(transform(), Vec3(Vec2(PatientScale::kInDoorway), 1), kSeconds);
  MoveTo(transform(), doorway, kSeconds).OnDone({this, [this] {
                                                   SetSortingLayer(PatientOrder::kInDoorway);
                                                   animator().SetAnimation(
                                                       AnimatorParameters::Idle);
                                                 }});
}

Routine Patient::WalkToLift() {
  const Vec3 cabin = Lift::s_instance->liftPoint().position();
  _patientInputManager->isBusy = true;
  cloud->object().SetActive(true);
  cloud->Activate(character());
  StartWalking();
  transform().SetAngles({0, 180, 0});
  co_yield WalkTo({cabin.x, CameraContoller::s_instance->startPoint().position().y, 0}, 1.5f);
  LiftDoor::Open();
  ScaleTo(transform(), Vec3(Vec2(PatientScale::kInDoorway), 1), 0.5f);
  co_yield WalkTo(cabin, 0.5f);
  animator().SetAnimation(AnimatorParameters::Idle);
  LiftDoor::Close();
  DirectionPharmacy::MoveToPharmaAfterHospitalHall();
  SceneSwitcher::FinishSceneWithDelay(1);
}

// --- The floor's patients ---

void CharacterHolder::OnCreated() {
  s_instance = this;
  if (_characterIdentifiers.empty()) {
    _characterIdentifiers = GetAllInChildren<CharacterIdentifier>(Inactive::Include);
  }
  const std::string stored = Store::GetText(CharacterSelector::_charactername);
  if (stored.empty()) _selectedCharacter = Extensions::RandomOne(_characterIdentifiers);
  for (const auto& each : _characterIdentifiers) {
    if (!_selectedCharacter && EnumName(each->characterType) == stored) _selectedCharacter = each;
  }
  _characterIdentifiers = Extensions::Shuffle(_characterIdentifiers);
  std::stable_partition(_characterIdentifiers.begin(), _characterIdentifiers.end(),
                        [this](auto& each) { return !HasJustHadItsTurn(*each); });
}

bool CharacterHolder::HasJustHadItsTurn(const CharacterIdentifier& patient) const {
  const Character who = patient.characterType;
  const bool curedInTheTutorial =
      _selectedCharacter == &patient && !Store::Has(Constants::firstTimeInHall);
  return curedInTheTutorial || NeedController::HasJustCured(who) ||
         HospitalHallLoader::PlaceOf(who) == HospitalPlace::Door ||
         CharacterBottomPanel::IsInFirstHint(who);
}

Character CharacterHolder::GetCurrentCharacter() const {
  return _selectedCharacter ? _selectedCharacter->characterType : Character::None;
}

Character CharacterHolder::GetCharacterStatic() {
  return s_instance ? s_instance->GetCurrentCharacter() : Character::None;
}

Ref<Patient> FirstFree(const std::vector<Ref<CharacterIdentifier>>& candidates) {
  Ref<Patient> atPlay;
  for (const auto& each : candidates) {
    const auto patient = each->Get<Patient>();
    if (!patient || !patient->live() || !patient->IsFree()) continue;
    if (patient->patientState().patientPlace() == PatientPosition::OnBottomPanel) return patient;
    if (!atPlay) atPlay = patient;
  }
  return atPlay;
}

Ref<Patient> StillIllInTheRow() {
  for (const auto& patient : CharacterHolder::s_instance->All<Patient>()) {
    const Character who = patient->character();
    if (patient->patientState().patientPlace() == PatientPosition::OnBottomPanel &&
        NeedController::GetNeed(who) != Need::None &&
        HospitalHallLoader::PlaceOf(who) != HospitalPlace::Lift) {
      return patient;
    }
  }
  return nullptr;
}

float FreeFloorNear(float x) { return FreeFloorNear(x, CameraContoller::s_instance->view()); }

float FreeFloorNear(float x, Box view) {
  constexpr float kWidth = 2;        // of a patient
  constexpr float kOverlap = 0.01f;  // that nobody sees
  const float middle = view.center().x, reach = (view.size().x - kWidth) / 2;
  std::vector<float> taken, places{std::clamp(x, middle - reach, middle + reach)};
  for (const auto& patient : CharacterHolder::s_instance->All<PatientInputManager>()) {
    const PatientPosition place = patient->place();
    if (!patient->live()) continue;
    if (place != PatientPosition::OnFloor && place != PatientPosition::BehindTheTable) continue;
    const float there = taken.emplace_back(patient->transform().position().x);
    places.insert(places.end(), {there + kWidth, there - kWidth});
  }
  std::erase_if(places, [&](float place) {
    return std::abs(place - middle) > reach + kOverlap ||
           std::ranges::any_of(
               taken, [&](float there) { return std::abs(place - there) < kWidth - kOverlap; });
  });
  const auto nearest =
      std::ranges::min_element(places, {}, [x](float place) { return std::abs(place - x); });
  return nearest != places.end() ? *nearest : x;
}

Vec3 FreeFloorAt(Vec3 spot) {
  const Vec2 halfView = CameraContoller::s_instance->view().size() / 2.0f;
  return {FreeFloorNear(spot.x, {Vec2(spot) - halfView, Vec2(spot) + halfView}), spot.y, spot.z};
}

void PatientFloorSaver::OnCreated() {
  LiftButton::OnSwitchFloor += {this, &PatientFloorSaver::Save};
}

void PatientFloorSaver::Save(Scenes floor) {
  const Character patient = Get<CharacterIdentifier>()->characterType;
  if (NeedController::GetNeed(patient) != Need::None &&
      HospitalHallLoader::PlaceOf(patient) == HospitalPlace::Lift) {
    HospitalHallLoader::needCharcterFloor = floor;
  }
}

void ColliderEnabler::OnCreated() {
  Get<Patient>()->OnSetAnimation += {this, &ColliderEnabler::Switch};
}

void ColliderEnabler::Switch(Ref<PatientState> state) {
  const bool lies = state->patientPlace() == PatientPosition::OnCouch;
  for (const SceneObject* felt : {&object(), _ears.get()}) {
    const auto boxes = felt->GetAll<BoxCollider>();
    for (const auto& box : boxes) box->SetEnabled(lies == (box != boxes.front()));
  }
}

}  // namespace Tavimor::HospitalHall
