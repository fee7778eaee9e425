#pragma once

#include "Game/Scripts/FightingInfection/MicrobeAttack.h"
#include "tests/support/RoomPlay.h"

// What a child does in the two games with microbes, up to the moment when its gift is due.
namespace Tavimor::Microbes {

inline float BarShare(RoomPlay& play) {
  return 1 - play.The<SpriteRenderer>("Bar/Fill").hiddenRight();
}

// The finger is down. For a frame it steers towards the next thing if that is of the kind wanted,
// else out of the way.
inline void Steer(RoomPlay& play, bool toMicrobes) {
  const float fighter = play.PlaceOf("Fighter").x;
  Vec2 next(100, 0);
  float height = -3.5f;
  for (const auto& item : play.All("LaneItem")) {
    const Vec2 place = item->transform().position();
    if (place.x < fighter - 0.8f || place.x > next.x) continue;
    next = place;
    height = item->Get<MicrobeInfection>()->isMicrobe() == toMicrobes ? place.y : -3.5f;
  }
  play.MoveTo(Vec2(0, height), Player::kFrame);
}

inline void PlayThroughFightingInfection(RoomPlay& play) {
  play.Press(Vec2(0, 0));
  for (int frame = 0; frame < 6000 && BarShare(play) < 1; ++frame) Steer(play, true);
  play.Lift();
}

inline void TapAMicrobe(RoomPlay& play, int times) {
  if (!play.WaitFor("Microbe")) return;
  const auto microbe = play.All("Microbe").front();
  for (int i = 0; i < times; ++i) play.Tap(microbe);
}

inline void PlayThroughTreatingLungInfections(RoomPlay& play) {
  for (int i = 0; i < 9; ++i) {
    TapAMicrobe(play, 2);
    play.Wait(0.6f);
  }
}

}  // namespace Tavimor::Microbes
