#pragma once

#include "Game/Scripts/GameEnums.h"

namespace Tavimor::HospitalHall {

// Every way out of a floor. The first that is taken counts: it locks the hall, and all later ones
// do nothing. Nothing else in the hall chooses the patient for the next scene.
class Departure {
 public:
  static bool underWay() { return bool(_from); }

  static void ToRoom(Character patient, Scenes room);  // its need goes into its record
  // The first patient that is free falls ill for it; nothing happens if there is none.
  static void ToRoomWithAnybody(Need need);

  // For a way out that takes its time: Begin is false if another has been taken.
  static bool Begin();
  static void Finish(Scenes next);

  // A patient that may still be called back waits at a door, and then goes.
  static void Announce(Character patient, Scenes room);
  static void SendAnnounced(Character patient, Scenes room);

 private:
  static inline Ref<Scene> _from;
};

}  // namespace Tavimor::HospitalHall
