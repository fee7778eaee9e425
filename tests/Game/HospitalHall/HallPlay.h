#pragma once

#include "Game/Scripts/Bank.h"
#include "Game/Scripts/HallMemory/HospitalHallLoader.h"
#include "Game/Scripts/HospitalHall/Camera/CameraContoller.h"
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

// Plays a floor of the hall, on a later visit than the first, and without those who stroll there.
struct HallPlay : HandPlay {
  explicit HallPlay(const std::string& floor, bool walkers = false) : HandPlay(Visited(floor)) {
    if (!walkers) {
      for (const auto& walker : All("Walker")) walker->SetActive(false);
    }
    Wait(0.6f);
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
  }

 private:
  static const std::string& Visited(const std::string& floor) {
    Store::SetInt("FirstTimeInHall", 1);
    return floor;
  }
};

}  // namespace Tavimor::HospitalHall
