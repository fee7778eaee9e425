#pragma once

#include "tests/support/RoomPlay.h"

namespace Tavimor {

// Holds the phonendoscope on a spot of the chest until that has been heard.
inline void ListenAt(Player& play, const char* spot) {
  play.WaitFor(spot);
  play.Press("Phonendoscope");
  play.Bring("Phonendoscope", spot);
  play.WaitUntilGone(spot);
  play.Lift();
  play.Wait(0.6f);
}

inline void TakePhonendoscope(Player& play) {
  play.Wait(1);
  play.Tap("OnTheWall");
  play.Wait(1.6f);
}

inline void PlayThroughPhonendoscope(Player& play) {
  TakePhonendoscope(play);
  for (const char* spot : {"LeftSpot", "RightSpot", "LowSpot"}) ListenAt(play, spot);
}

// True if it finds a fever; without one the room is over.
inline bool TakeTemperature(Player& play) {
  play.Wait(2.1f);
  play.Tap("Bringer/Thermometer");
  play.WaitFor("the result", [&] { return play.Has("FindGame") || !play.Has("Cot"); });
  return play.Has("FindGame");
}

inline void FindRemedies(Player& play) {
  play.Wait(1.1f);
  for (const std::string thing : {"Glass", "Tablet", "Towel"})
    play.Carry("Table" + thing, thing + "Shadow");
  play.WaitFor("Tray");
}

inline void GiveWaterAndTablet(RoomPlay& play) {
  play.Hear("qm_hosp-81");
  play.Tap("TrayGlass");
  play.Wait(5.5f);
  play.Hear("qm_hosp-80");
  play.Tap("TrayTablet");
  play.Wait(4.5f);
}

inline void FillBowlWithIceWater(Player& play) {
  play.Tap("Bowl");
  play.Tap("ColdHandle");
  play.Wait(4);
  for (const char* cube : {"Ice3", "Ice1", "Ice2"}) play.Tap(cube);
  play.Wait(1.2f);
}

inline void CoolTowel(Player& play) {
  play.Tap("TrayTowel");
  FillBowlWithIceWater(play);
  play.Tap("SinkTowel");
  play.WaitUntilGone("SinkGame");
}

inline void PlayThroughThermometer(RoomPlay& play) {
  if (!TakeTemperature(play)) return;
  FindRemedies(play);
  GiveWaterAndTablet(play);
  play.Hear("fever-towel");
  CoolTowel(play);
  play.Tap("TrayTowel");
}

}  // namespace Tavimor
