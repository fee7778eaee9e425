#include "Game/Scripts/HospitalHall/Floor/Spawners.h"

#include "Game/Scripts/Attention.h"
#include "Game/Scripts/Effects/Fade.h"
#include "Game/Scripts/Extensions/Constants.h"
#include "Game/Scripts/Extensions/Extensions.h"
#include "Game/Scripts/HallMemory/HospitalHallLoader.h"
#include "Game/Scripts/HallMemory/NeedSaver.h"
#include "Game/Scripts/HospitalHall/Camera/CameraContoller.h"
#include "Game/Scripts/HospitalHall/Discharge/DischargeManager.h"
#include "Game/Scripts/HospitalHall/Door/Door.h"
#include "Game/Scripts/HospitalHall/Floor/TransitionMinigame.h"
#include "Game/Scripts/HospitalHall/Panel/CharacterBottomPanel.h"

namespace Tavimor::HospitalHall {

namespace {

// That nobody has yet.
Need AnotherOf(std::vector<Need> needs) {
  for (const auto& each : NeedController::needsContainers()) std::erase(needs, each.needCurr);
  return Extensions::RandomOne(needs);
}

// A child who has never pressed the button on a thought is shown it.
void WaitAt(Patient& patient, const Transform& spot) {
  patient.PlaceAt(spot.position());
  if (!Store::Has(Constants::firstTimePlayCloudCharacter)) patient.PlayTutorial();
}

}  // namespace

void CharactersSpawner::StartSpawn() {
  if (std::exchange(isSpawned, true)) return;
  if (characterIdentifiers.empty()) {
    characterIdentifiers = CharacterHolder::s_instance->characterIdentifiers();
  }
  if (_needs.empty()) _needs = FindInScenes<FloorNeedsListHolder>()->SceneNeeds();
  for (const auto& spot : _characterPositions) {
    Ref<Patient> patient = StillIllInTheRow();
    if (!patient) patient = FirstFree(characterIdentifiers);
    if (!patient) return;
    NeedController::SetSpecialNeed(patient->character(), AnotherOf(_needs));
    WaitAt(*patient, *spot);
  }
}

void AdditionalReceptionSpawner::StartSpawn() {
  if (std::exchange(isSpawned, true)) return;
  using enum Need;
  const std::vector firstNeeds{Phonedo,     Thermometer,       XRay,    Injection,
                               Stomach,     Masseur,           Dentist, Ophthalmologist,
                               AllergyTest, GeneralExamination};
  for (const auto& spot : _characterPositions) {
    const auto patient = FirstFree();
    const Need need = AnotherOf(firstNeeds);
    if (!patient || need == Need::None) return;
    NeedController::SetSpecialNeed(patient->character(), need);
    NeedSaver::ChangeNeed({patient->character(), need});
    WaitAt(*patient, *spot);
  }
}

void CharactersOnReception::OnCreated() {
  Patient::OnPlaceOnReception += {this, &CharactersOnReception::SetCharacter};
  DischargeManager::OnComeNewPatient += {this, &CharactersOnReception::ComeFromDoor};
  DischargeManager::OnExitNewPatient += {this, [this] { StartRoutine(WalkIn()); }};
}

void CharactersOnReception::OnStarted() {
  SetCharacter();
  Store::SetInt("IsFirstRun", 1);
}

Ref<Patient> CharactersOnReception::NextIllPatient() {
  const auto patient = FirstFree();
  if (!patient) return nullptr;
  NeedController::GenerateRandomNeed(patient->character());
  HospitalHallLoader::SetPlace(patient->character(), HospitalHallLoader::HospitalPlace::Reception);
  return patient;
}

void CharactersOnReception::SetCharacter() {
  const Ref<Patient> back = StillIllInTheRow();
  if (!currentCharacter && (back || NeedController::lastTreatCharacter() == Character::None)) {
    currentCharacter = back ? back : _isReception ? NextIllPatient() : FirstFree();
    if (currentCharacter) {
      currentCharacter->PlaceAt(_receptionPoint->position());
      currentCharacter->object().SetActive(_isReception);
    }
  }
  additionalReceptionSpawner->StartSpawn();
}

void CharactersOnReception::ComeFromDoor() {
  if (newPatient) return;  // it waits until all who are cured have gone
  newPatient = NextIllPatient();
  if (!newPatient) return;
  newPatient->PlaceAt(_pointBackstage->position());
  newPatient->patientInputManager().isBusy = true;
  newPatient->SetSortingLayer(PatientOrder::kBackstage);
  newPatient->cloud->object().SetActive(false);
}

// The view isn't taken away from a child at play, unless that never stops; nor ever from one that
// holds something, or while somebody speaks or the telephone rings.
Routine CharactersOnReception::WaitForTheChild() {
  constexpr float kLeftAlone = 5, kAtMost = 10;  // seconds
  for (float plays = 0; plays < kAtMost && Attention::Untouched() < kLeftAlone;) {
    co_yield NextFrame();
    plays += Time::Delta();
  }
  co_yield Until(&Attention::IsCalm);
}

Routine CharactersOnReception::WalkIn() {
  const Ref<Patient> patient = std::exchange(newPatient, nullptr);
  if (!patient) {
    _tv->SetInteractiveTrue();
    co_return;
  }
  _countOfIllPatientText->SetText("1");
  patient->StartWalking();
  patient->transform().SetAngles({0, 180, 0});
  _exitDoor->OpenDoor(true);
  co_yield patient->WalkTo(_doorExitPoint->position(), 3);

  _tv->SetInteractiveTrue();  // it may be what the child wants
  co_yield WaitForTheChild();
  GlobalSceneInteractionController::DisableSceneInteractionStatic();
  if (!CharacterBottomPanel::isShow())
    CameraContoller::s_instance->MoveTo(_receptionPoint->position());
  AudioController::PlayVoice("qm_hosp-122");
  patient->SetSortingLayer(PatientOrder::kOnFloor);
  co_yield patient->WalkTo(_exitPoint->position(), 1);
  _exitDoor->OpenDoor(false);
  co_yield patient->WalkTo(FreeFloorAt(_receptionPoint->position()), 2);

  GlobalSceneInteractionController::EnableSceneInteractionStatic();  // the television too
  patient->transform().SetAngles(Vec3(0));
  FadeIn(patient->cloud->object());
  patient->animator().SetAnimation(AnimatorParameters::Idle);
  currentCharacter = patient;
  co_yield Seconds(0.55f);
  patient->patientInputManager().isBusy = false;
}

void CharacterShadowController::OnStarted() {
  if (NeedController::GetCountOfIllPatients() > 0) _characterShadow->object().SetActive(true);
  _patients = CharacterHolder::s_instance->All<PatientInputManager>();
}

void CharacterShadowController::OnLateFrame() {
  const float x = _characterShadow->transform().position().x;
  const bool isUnderOne = std::ranges::any_of(_patients, [x](auto& patient) {
    return patient->place() == PatientPosition::OnFloor &&
           std::abs(patient->transform().position().x - x) < 0.4f;
  });
  if (isUnderOne && !_characterShadow->enabled()) Reveal(_characterShadow->object());
  _characterShadow->SetEnabled(isUnderOne);
}

}  // namespace Tavimor::HospitalHall
