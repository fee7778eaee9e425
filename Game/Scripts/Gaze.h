#pragma once

#include "engine/drawing/Effects.h"
#include "engine/drawing/Eyes.h"

namespace Tavimor {

// The open eyes of a figure look: at the thing in the child's hand first, then at who speaks, or
// where a hand points; else at the child in front of the screen. Who is carried, or speaks
// itself, looks at the child too. A glance is quick, the eyes rest after it, and they blink on a
// long way.
class Gaze : public SpriteEffect {
  SCENE(Gaze, SpriteEffect, _closed)

 public:
  Vec2 way() const { return _way; }  // from straight ahead, in picture units of the eyes

 private:
  void OnLateFrame() override;
  std::shared_ptr<Picture> Changed(std::shared_ptr<Picture> picture, float& margin) override;
  std::shared_ptr<Picture> Behind(const std::shared_ptr<Picture>& picture, float& margin,
                                  Colour& colour) override;
  Vec2 WayTo(Vec2 seen) const;

  Ref<SpriteRenderer> _closed;  // the same eyes as they blink

  Vec2 _way{0}, _from{0}, _to{0};
  float _glance = 1, _lasts = 0;  // the share that is done; how many seconds it takes
  float _rest = 0;                // seconds until the next one
  bool _blinks = false;
  std::shared_ptr<Eyes> _eyes;
  std::shared_ptr<Picture> _turned;  // as they are drawn now,
  Vec2 _turnedBy{0};                 // so far from straight ahead
};

// All eyes turn to it while it is shown, as to the hand that points.
class EyeCatcher : public Component {
  SCENE(EyeCatcher, Component, _pause)

 public:
  bool IsPausing() const;

 private:
  void OnEnabled() override;
  void OnDisabled() override;

  float _pause = 0;  // seconds after which they turn back to the child for as long; 0: they don't
  double _since = 0;
};

}  // namespace Tavimor
