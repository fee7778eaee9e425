#pragma once

#include "engine/drawing/Sprite.h"

namespace engine {

// Changes how the sprite on its own object is drawn.
class SpriteEffect : public Component, public SpriteRenderer::Effect {
  SCENE(SpriteEffect, Component)

 protected:
  void OnEnabled() override;
  void OnDisabled() override;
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
  std::vector<std::shared_ptr<Picture>> _made;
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
  std::vector<std::shared_ptr<Picture>> _made;
};

}  // namespace engine
