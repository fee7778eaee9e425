#pragma once

#include "engine/drawing/Sprite.h"

namespace engine {

// Throws small pictures: stars, bubbles, drops. Headless it counts them without drawing.
class Particles : public Component, public Drawable {
  SCENE(Particles, Component, _picture, _colour, _rate, _lifetime, _speed, _angle, _spread, _size,
        _gravity, _turn, _area, _fade, _most, _playOnStart, _loop, _duration, _sorting, _order,
        Play, Stop, Emit)

 public:
  void Play();
  void Stop();  // those that fly go on to their end
  void Clear();
  void Emit(int count);
  bool playing() const;  // or some are still flying
  int count() const;
  void SetColour(Colour colour) { _colour = colour; }
  void SetRate(float perSecond) { _rate = perSecond; }

 private:
  struct Particle {
    Vec2 position, speed;
    float size, angle, turn;  // degrees, and degrees a second
    float age, lifetime;      // seconds
  };

  void OnEnabled() override;
  void OnDisabled() override;
  void OnAnimate() override;

  Place PlaceInOrder() const override;
  const SceneObject& DrawnObject() const override { return object(); }
  Box DrawnBounds() const override;
  void DrawOn(Painter& painter, const Mat4& toPixels) override;

  std::shared_ptr<Picture> _picture;
  Colour _colour;
  float _rate = 10;      // a second
  Vec2 _lifetime{1, 1};  // seconds, from and to
  Vec2 _speed{1, 2};     // units a second
  float _angle = 90;     // degrees, 0 is right
  float _spread = 30;    // to both sides
  Vec2 _size{1, 1};      // scale of the picture
  float _gravity = 0;    // units a second, each second
  Vec2 _turn{0, 0};      // degrees a second
  Vec2 _area{0, 0};      // where they begin
  bool _fade = true;
  int _most = 100;
  bool _playOnStart = false;
  bool _loop = true;
  float _duration = 1;
  std::string _sorting = "Effects";
  int _order = 0;

  std::vector<Particle> _flying;
  bool _throwing = false;
  float _time = 0;  // since it began to throw
  float _owed = 0;  // particles that the rate has earned, the begun one too
};

}  // namespace engine
