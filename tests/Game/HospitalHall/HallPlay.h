#pragma once

#include "Game/Scripts/Bank.h"
#include "Game/Scripts/Coins.h"
#include "Game/Scripts/HallMemory/HospitalHallLoader.h"
#include "Game/Scripts/HospitalHall/Camera/CameraContoller.h"
#include "Game/Scripts/HospitalHall/Panel/CharacterBottomPanel.h"
#include "Game/Scripts/HospitalHall/Patient/Patient.h"
#include "Game/Scripts/SceneSwitcher.h"
#include "audio/AudioController.h"
#include "core/Runtime/SceneManagement/SceneLoaderBase.h"
#include "tests/support/HandPlay.h"

namespace Tavimor::HospitalHall {

constexpr const char* kGroundFloor = "HospitalHallZeroFloor";
constexpr const char* kFirstFloor = "HospitalHallFirstFloor";
constexpr const char* kSecondFloor = "HospitalHallSecondFloor";
constexpr const char* kThirdFloor = "HospitalHallThirdFloor";

// In the pause panel of a room: it is left early.
inline void TouchTheHouse(Play& play) {
  play.Tap("PauseButton");
  play.Wait(0.5f);
  play.Tap("Leave");
}

// Whom chance has called there; may be none.
inline Ref<Patient> WhoIsAt(const Play& play, const std::string& spot) {
  for (const auto& patient : CharacterHolder::s_instance->All<Patient>()) {
    if (patient->live() && Distance(play.PlaceOf(patient->name()), play.PlaceOf(spot)) < 0.01f) {
      return patient;
    }
  }
  return nullptr;
}

// Plays a floor of the hall, on a later visit than the first, and without those who stroll there.
// The same patients always wait there, so that a test can name them.
struct HallPlay : HandPlay {
  explicit HallPlay(const std::string& floor, bool walkers = false) : HandPlay(Visited(floor)) {
    if (!walkers) {
      for (const auto& walker : All("Walker")) walker->SetActive(false);
    }
    Wait(0.1f);
    CallTheUsualPatients();
    Wait(0.5f);
  }

  Patient& Who(const std::string& name) const { return The<Patient>(name); }
  PatientPosition WhereIs(const std::string& name) const {
    return Who(name).patientState().patientPlace();
  }
  static float CameraX() { return Camera::Main()->transform().position().x; }
  static std::string Chosen() { return Store::GetText("CharacterName"); }

  void LookAt(const std::string& thing) {
    CameraContoller::s_instance->SetCameraPosition(WithZ(PlaceOf(thing)));
    Wait(0.3f);
  }
  // To where the camera looks, on the floor.
  void BringIntoView(const std::string& name) { Who(name).PlaceAt(WithZ(Vec2(CameraX(), -2.6f))); }
  void ShowRow() {
    Tap("RowButton");
    Wait(0.5f);
  }
  // A patient that is well, from the row to the floor in the middle of the view.
  void TakeFromRow(const std::string& name = "Suvik") {
    ShowRow();
    Drag(name, Vec2(CameraX(), -4.5f));
    Wait(1);
  }
  void Put(const std::string& name, const Target& there) {
    Drag(name, there);
    Wait(1);
  }
  void MakeIll(const std::string& name, Need need) {
    const Character who = Who(name).character();
    NeedController::SetNeed(who, NeedController::GetNeed(who), need);
    Who(name).cloud->Activate(who);
  }
  // As the room does at its end.
  void Return(const std::string& floor) {
    Wait(1);
    JXT::SceneLoaderBase::SwitchToScene(floor);
    WaitForScene(floor);
    CallTheUsualPatients();
  }

 private:
  struct Usual {
    const char *name, *spot;
    Need need = Need::None;  // None: that of whose place it takes
  };

  void CallTheUsualPatients() {
    static const std::map<std::string, std::vector<Usual>> kUsual{
        {kGroundFloor,
         {{"Mirtel", "AtTheDesk"}, {"Okrun", "ByTheDoor"}, {"Quillo", "ByThePlayroom"}}},
        {kFirstFloor,
         {{"Cat", "FirstSpot", Need::Injection}, {"Lumetta_1", "SecondSpot", Need::HeartProblem}}},
        {kSecondFloor,
         {{"Panda", "FirstSpot", Need::Phonedo}, {"Lumetta_2", "SecondSpot", Need::AllergyTest}}},
        {kThirdFloor,
         {{"Lion", "FirstSpot", Need::Stomach}, {"Mouse", "SecondSpot", Need::Dentist}}}};
    const auto floor = kUsual.find(Scene::Active().name());
    if (floor == kUsual.end()) return;
    std::vector<std::pair<Ref<Patient>, Need>> drawn;
    for (const auto& [name, spot, need] : floor->second) {
      const Ref<Patient> patient = WhoIsAt(*this, spot);
      const Need had = patient ? NeedController::GetNeed(patient->character()) : Need::None;
      drawn.emplace_back(patient, need == Need::None ? had : need);
      if (!patient) continue;
      NeedController::MakeWell(patient->character());
      patient->patientInputManager().ReturnToRow();
    }
    for (size_t i = 0; i < drawn.size(); ++i) {
      if (!drawn[i].first) continue;
      const auto& [name, spot, need] = floor->second[i];
      const bool isFree = WhereIs(name) == PatientPosition::OnBottomPanel;
      Patient& patient = isFree ? Who(name) : *drawn[i].first;
      NeedController::SetSpecialNeed(patient.character(), drawn[i].second);
      KillTweens(patient.transform());  // to its place in the row
      patient.PlaceAt(WithZ(PlaceOf(spot)));
      if (i > 0 && !Store::Has("FirstTimePlayCloudCharacter")) patient.PlayTutorial();
    }
    for (SceneObject* each : Template("Hall/Patients")->children()) {
      SceneObject& patient = Thing(each->name());
      if (patient.parent() == &Thing("Patients")) patient.SetSiblingIndex(100);
    }
    The<CharacterBottomPanelPositioner>("Patients").SetPatientsPositionInstantly();
  }

  static const std::string& Visited(const std::string& floor) {
    Store::SetInt("FirstTimeInHall", 1);
    return floor;
  }
};

}  // namespace Tavimor::HospitalHall
