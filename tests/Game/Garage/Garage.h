#pragma once

#include "Game/Scripts/DraggDropSystem/DragIndex.h"
#include "tests/support/RoomPlay.h"

// What a child does in the ambulance's two chores, up to the moment when the gift is due.
namespace Tavimor::Garage {

inline void MoveTheBolts(RoomPlay& play) {
  for (int bolt = 1; bolt <= 5; ++bolt) play.Tap(Join("Bolt", bolt));
}

inline void ChangeTheWheel(RoomPlay& play) {
  play.Hear("wheel-flat");
  play.TapWhenShown("FlatWheel");
  play.WaitForHintAt("Bolt1");
  play.Hear("wheel-bolts");
  MoveTheBolts(play);
  play.Wait(3);
  play.Hear("wheel-new");
  play.TapWhenShown("NewWheel");
  play.Wait(1.2f);
  play.Hear("wheel-bolts-on");
  MoveTheBolts(play);
  play.Wait(3.2f);
}

inline void InflateTheTyre(RoomPlay& play) {
  ChangeTheWheel(play);
  play.Hear("wheel-pump");
  for (int tap = 0; tap < 4; ++tap) {
    play.TapWhenShown("Pump");
  }
}

// Those that are not on their shelves yet.
inline void PutAwayTheMedicines(RoomPlay& play) {
  for (const std::string medicine : {"Kit", "Syrup", "Pills", "Spray", "Bandage", "Ointment"}) {
    if (play.The<DragDropSystem::DragIndex>(medicine).IsDelivered()) continue;
    play.Wait(0.8f);
    play.Carry(medicine, medicine + "Place");
  }
}

inline void FillTheShelves(RoomPlay& play) {
  play.Wait(7.2f);
  play.WaitForHintAt("Kit");
  PutAwayTheMedicines(play);
}

}  // namespace Tavimor::Garage
