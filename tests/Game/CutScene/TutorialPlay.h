#pragma once

#include "tests/Game/EmergencyRoom/Treatments.h"
#include "tests/Game/TraumotologistCabinet/TraumatologistPlay.h"

// The tutorial by touches, as a child plays it who waits for the hand each time.
namespace Tavimor::CutScene {

inline void TakeOutOfTheRow(RoomPlay& play) {
  play.WaitForHintAt("Mirtel");
  play.Drag("Mirtel", Vec2(-0.8f, -3.2f));
}

inline void PutIntoTheLift(RoomPlay& play) {
  play.WaitForHintAt("Mirtel");
  play.Drag("Mirtel", "Lift/Cabin");
}

inline void PressTheLiftButton(RoomPlay& play) { play.TapWhenShown("FirstFloorButton/Lamp"); }

inline void PlayThroughTutorialHall(RoomPlay& play) {
  TakeOutOfTheRow(play);
  PutIntoTheLift(play);
  PressTheLiftButton(play);
}

inline void PlayThroughTutorialFirstFloor(RoomPlay& play, const std::string& patient = "Mirtel") {
  play.WaitForHintAt(patient);
  play.Drag(patient, "TraumatologistDoor/DropArea");
}

inline void PlayThroughTutorialTraumatologist(RoomPlay& play) {
  play.WaitForHintAt("Lens");
  PlayThroughTraumatologist(play, "Mirtel");
}

// From the street, or the way there, to the first frame of the ground floor.
inline void PlayThroughTutorial(RoomPlay& play) {
  play.WaitForScene("HospitalHallCutScene");
  PlayThroughTutorialHall(play);
  play.WaitForScene("HospitalHallFirstFloorCutScene");
  PlayThroughTutorialFirstFloor(play);
  play.WaitForScene("TraumatologCutScene");
  PlayThroughTutorialTraumatologist(play);
  play.WaitForScene("CutSceneEmergencyRoomSplinter");
  play.WaitFor("the hand", [&] { return play.HintShown(); });
  PlayThroughSplinter(play);
  play.WaitForScene("HospitalHallZeroFloor");
}

}  // namespace Tavimor::CutScene
