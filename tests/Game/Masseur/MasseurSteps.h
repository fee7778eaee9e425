#pragma once

#include "tests/support/RoomPlay.h"

// What a child does in the spa who follows the hand.
namespace Tavimor::Masseur {

// Up to the list of oils.
inline void FillTheTub(RoomPlay& play) {
  for (const char* thing : {"Water", "GreenBottle", "Salt", "Flowers", "Oils"}) {
    play.TapWhenShown(thing);
  }
  play.WaitForHintAt("Rose");
}

// The finger is down on the legs; it moves once in each of so many frames.
inline void Stroke(RoomPlay& play, int steps, Vec2 around) {
  for (int i = 0; i < steps; ++i)
    play.MoveTo(around + Vec2(i % 2 ? -0.3f : 0.3f, 0), play.betweenPictures);
}

inline void MassageTheLegs(RoomPlay& play) {
  play.Press("Massage");
  Stroke(play, 210, play.PlaceOf("Massage"));
  EXPECT_FALSE(play.Has("Trail")) << "stars gush on though it is done";
  play.Lift();
}

// Up to the moment when the towel has been tapped.
inline void PlayThroughMasseur(RoomPlay& play) {
  FillTheTub(play);
  play.Tap("Mint");
  play.TapWhenShown("Ointment");
  play.WaitFor("UpperLine");
  play.Wait(0.6f);  // the ointment goes back
  MassageTheLegs(play);
  play.TapWhenShown("Towel");
}

}  // namespace Tavimor::Masseur
