#pragma once

#include "Game/Scripts/GameEnums.h"
#include "Game/Scripts/SceneLock.h"

namespace Tavimor::HospitalHall {

class Patient;

// The ways from a floor to a room. As with all ways out, the first that is taken counts: it locks
// the hall, and all later ones do nothing. Only these and the lift choose the next scene's patient.
class Departure : public WayOut {
 public:
  static void ToRoom(Character patient, Scenes room);  // its need goes into its record
  // The first patient that is free falls ill for it. The answer is who goes; none if nobody does.
  static Ref<Patient> ToRoomWithAnybody(Need need);
  // The same, but who waits and thinks of it goes first, the nearest to the middle of the view.
  static Ref<Patient> ToRoomWithWhoNeedsIt(Need need);

  static void Finish(Scenes next);  // of a way out that takes its time, after Begin

  // A patient that may still be called back waits at a door, and then goes.
  static void Announce(Character patient, Scenes room);
  static void SendAnnounced(Character patient, Scenes room);
};

}  // namespace Tavimor::HospitalHall
