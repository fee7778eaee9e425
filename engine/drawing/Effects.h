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

// A picture that is made from another one, for each size in which that one is drawn.
class FilteredPicture : public Picture {
 public:
  // The margin is added on each side, in picture units.
  explicit FilteredPicture(const std::shared_ptr<Picture>& from, float margin = 0);

  bool Is(const std::shared_ptr<Picture>& from, float margin = 0) const {
    return _from == from && _margin == margin;
  }
  bool sharpAtAnySize() const override { return _from->sharpAtAnySize(); }
  Pixels Render(float scale) const override;

 protected:
  std::shared_ptr<Picture> _from;
  float _margin;

 private:
  virtual void Filter(Pixels& pixels, float margin) const = 0;  // which is in pixels here
};

// Changes how the sprite on its own object is drawn.
class SpriteEffect : public Component, public SpriteRenderer::Effect {
  SCENE(SpriteEffect, Component)

 protected:
  void OnEnabled() override;
  void OnDisabled() override;

  // The FilteredPicture that was made from the same before, or a new one. An effect makes one class
  // of them.
  template <class T, class... From>
  std::shared_ptr<Picture> Made(const From&... from) {
    for (const auto& each : _made) {
      if (static_cast<T&>(*each).Is(from...)) return each;
    }
    constexpr size_t kMost = 16;
    if (_made.size() >= kMost) _made.erase(_made.begin());
    return _made.emplace_back(std::make_shared<T>(from...));
  }

 private:
  std::vector<std::shared_ptr<Picture>> _made;
};

// A picture's share that has been painted: erased, cleaned, coloured. It lies in main memory, is
// stamped and counted there, and only its changed part goes to the screen. The sprite on its own
// object shows as much as the mask says.
class PaintedMask : public SpriteEffect {
  SCENE(PaintedMask, SpriteEffect, _width, _height, _shown)

 public:
  // `brush` is stamped with its middle at a world point; `scale` is the share of its own size.
  // `value` is what a full brush leaves: 0 nothing, 1 everything of the picture.
  void Stamp(const Picture& brush, Vec2 world, Vec2 scale, float value);
  void Fill(float value);
  void Fill(float value, int width, int height);  // with another number of cells
  // The share of the cells that brushes have changed since it was filled, however faintly: of those
  // where the sprite's picture can be seen, or of all. It is kept up to date, not counted anew.
  enum class Over { Picture, Whole };
  float Share(Over over = Over::Picture) const;
  float At(Vec2 world) const;
  // Everywhere at least this much shows; what is stamped and counted stays as it is.
  float least() const { return _least; }
  void SetLeast(float least);
  int width() const { return _width; }
  int height() const { return _height; }

 private:
  class Shown;

  void OnCreated() override;
  std::shared_ptr<Picture> Changed(std::shared_ptr<Picture> picture, float& margin) override;
  void Touch(int left, int top, int right, int bottom);  // tells what has changed

  int _width = 256, _height = 256;
  float _shown = 1;  // at the start
  float _least = 0;
  std::vector<uint8_t> _values;  // row by row from the top
  uint8_t _filled = 0;           // what all of them were
  int _stamped = 0;              // how many are something else now
  std::shared_ptr<Shown> _picture;

  // The last brush, as it was drawn.
  std::shared_ptr<const uint64_t> _brushId;
  Pixels _brush;

  // The cells where the sprite's picture is, from the first question about them on.
  struct Visible {
    std::shared_ptr<const uint64_t> picture;
    std::vector<uint8_t> cells;
    int count = 0, stamped = 0;
  };
  mutable Visible _visible;
};

// A coloured rim around a sprite's picture.
class Outline : public SpriteEffect {
  SCENE(Outline, SpriteEffect, _colour, _width)

 public:
  Colour colour() const { return _colour; }
  void SetColour(Colour colour) { _colour = colour; }
  float width() const { return _width; }  // in picture units
  void SetWidth(float width) { _width = width; }

 private:
  std::shared_ptr<Picture> Behind(const std::shared_ptr<Picture>& picture, float& margin,
                                  Colour& colour) override;

  Colour _colour;
  float _width = 6;
};

// Softens a sprite's picture.
class Blur : public SpriteEffect {
  SCENE(Blur, SpriteEffect, _radius)

 public:
  float radius() const { return _radius; }  // in picture units
  void SetRadius(float radius) { _radius = radius; }

 private:
  std::shared_ptr<Picture> Changed(std::shared_ptr<Picture> picture, float& margin) override;

  float _radius = 8;
};

}  // namespace engine
