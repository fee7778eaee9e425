#pragma once

#include "engine/Sprite.h"

namespace engine {

// Throws small pictures: stars, bubbles, drops. Headless it counts them without drawing.
class Particles : public Component {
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
};

// A picture's share that has been painted: erased, cleaned, coloured. It lies in main memory, is
// stamped and counted there, and only its changed part goes to the screen.
class PaintedMask : public Component {
  SCENE(PaintedMask, Component, _width, _height, _shown)

 public:
  // `brush` is stamped with its middle at a world point; `scale` is the share of its own size.
  // `value` is what a full brush leaves: 0 nothing, 1 everything of the picture.
  void Stamp(const Picture& brush, Vec2 world, float scale, float value);
  void Fill(float value);
  float Share(float threshold = 0.5f) const;  // of the picture's visible part that is above it
  float At(Vec2 world) const;
  int width() const { return _width; }
  int height() const { return _height; }

 private:
  int _width = 256, _height = 256;
  float _shown = 1;  // at the start
};

// A coloured rim around a sprite's picture.
class Outline : public Component {
  SCENE(Outline, Component, _colour, _width)

 public:
  Colour colour() const { return _colour; }
  void SetColour(Colour colour) { _colour = colour; }
  float width() const { return _width; }  // in picture units
  void SetWidth(float width) { _width = width; }

 private:
  Colour _colour;
  float _width = 6;
};

// Softens a sprite's picture.
class Blur : public Component {
  SCENE(Blur, Component, _radius)

 public:
  float radius() const { return _radius; }  // in picture units
  void SetRadius(float radius) { _radius = radius; }

 private:
  float _radius = 8;
};

}  // namespace engine
