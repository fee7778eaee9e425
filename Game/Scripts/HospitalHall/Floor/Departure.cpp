#include "Game/Scripts/HospitalHall/Floor/Departure.h"

#include "Game/Scripts/HallMemory/HospitalHallLoader.h"
#include "Game/Scripts/HallMemory/NeedSaver.h"
#include "Game/Scripts/HospitalHall/Camera/CameraContoller.h"
#include "Game/Scripts/HospitalHall/Patient/Patient.h"
#include "Game/Scripts/SceneSwitcher.h"

namespace Tavimor::HospitalHall {

void Departure::Finish(Scenes next) {
  SceneSwitcher::NextScene = next;
  SceneSwitcher::FinishScene();
}

void Departure::Announce(Character patient, Scenes room) {
  if (underWay()) return;
  NeedSaver::ChangeNeed({patient, NeedController::GetNeed(patient)});
  HospitalHallLoader::SaveCharacterIn(patient, HospitalHallLoader::HospitalPlace::Door);
  SceneSwitcher::NextScene = room;
}

void Departure::SendAnnounced(Character patient, Scenes room) {
  if (!Begin()) return;
  // Another one may have been put into a door since.
  HospitalHallLoader::SaveCharacterIn(patient, HospitalHallLoader::HospitalPlace::Door);
  Finish(room);
}

void Departure::ToRoom(Character patient, Scenes room) {
  Announce(patient, room);
  SendAnnounced(patient, room);
}

Ref<Patient> Departure::ToRoomWithAnybody(Need need) {
  const auto patient = FirstFree();
  if (!patient || underWay()) return nullptr;
  NeedController::MakeWell(patient->character());  // it may have been ill until now
  NeedController::SetSpecialNeed(patient->character(), need);
  ToRoom(patient->character(), NeedsToScene::GetScene(need));
  return patient;
}

Ref<Patient> Departure::ToRoomWithWhoNeedsIt(Need need) {
  auto waiting = CharacterHolder::s_instance->All<Patient>();
  std::erase_if(waiting, [need](const auto& patient) {
    return !patient->IsWaiting() || patient->cloud->need() != need;
  });
  if (waiting.empty() || underWay()) return ToRoomWithAnybody(need);
  const float middle = CameraContoller::s_instance->view().center().x;
  const Ref<Patient> nearest =
      *std::ranges::min_element(waiting, {}, [middle](const auto& patient) {
        return std::abs(patient->transform().position().x - middle);
      });
  NeedController::SetSpecialNeed(nearest->character(), need);  // it may only have pretended
  ToRoom(nearest->character(), NeedsToScene::GetScene(need));
  return nearest;
}

}  // namespace Tavimor::HospitalHall
