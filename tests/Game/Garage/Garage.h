#pragma once

#include "tests/support/RoomPlay.h"

// What a child does in the ambulance's two chores, up to the moment when the gift is due.
namespace Tavimor::Garage {

inline void MoveTheBolts(RoomPlay& play) {
  for (int bolt = 1; bolt <= 5; ++bolt) play.Tap(Join("Bolt", bolt));
}

inline void ChangeTheWheel(RoomPlay& play) {
  play.TapWhenShown("FlatWheel");
  play.WaitForHintAt("Bolt1");
  MoveTheBolts(play);
  play.Wait(3);
  play.TapWhenShown("NewWheel");
  play.Wait(1.2f);
  MoveTheBolts(play);
  play.Wait(3.2f);
}

inline void InflateTheTyre(RoomPlay& play) {
  ChangeTheWheel(play);
  for (int tap = 0; tap < 4; ++tap) {
    play.TapWhenShown("Pump");
  }
}

inline void FillTheShelves(RoomPlay& play) {
  play.Wait(7.2f);
  play.WaitForHintAt("Kit");
  for (const std::string medicine : {"Kit", "Syrup", "Pills", "Spray", "Bandage", "Ointment"}) {
    play.Wait(0.8f);
    play.Carry(medicine, medicine + "Place");
  }
}

}  // namespace Tavimor::Garage
