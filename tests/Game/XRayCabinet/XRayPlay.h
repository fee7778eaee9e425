#pragma once

#include "tests/support/RoomPlay.h"

namespace Tavimor {

// Takes the scanner head and rubs the patient, never beyond its silhouette, until the head is gone.
inline void PlayThroughXRay(Play& play, const std::string& patient) {
  play.Wait(2.6f);
  const auto& silhouette = play.The<SpriteRenderer>(patient + "Silhouette");
  const Box area = silhouette.bounds();
  play.Press("Scanner");
  for (float y = area.max.y; y > area.min.y; y -= 0.3f) {
    for (float x = area.min.x; x < area.max.x && play.Has("Scanner"); x += 0.3f) {
      if (silhouette.AlphaAt({x, y}) > 0.5f) play.MoveTo(Vec2(x, y), Play::kFrame);
    }
  }
  play.Lift();
  EXPECT_FALSE(play.Has("Scanner")) << "all of " << patient << " is not enough";
}

}  // namespace Tavimor
