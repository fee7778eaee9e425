#include "engine/drawing/Effects.h"

#include "engine/base/Time.h"

namespace engine {

// --- Particles ---

void Particles::OnEnabled() {
  AddDrawable(*this);
  if (_playOnStart) Play();
}

void Particles::OnDisabled() {
  RemoveDrawable(*this);
  _throwing = false;
  _flying.clear();
}

void Particles::Play() {
  _throwing = true;
  _time = _owed = 0;
}
void Particles::Stop() { _throwing = false; }
void Particles::Clear() { _flying.clear(); }
bool Particles::playing() const { return _throwing || !_flying.empty(); }
int Particles::count() const { return static_cast<int>(_flying.size()); }

void Particles::Emit(int count) {
  const float turned = transform().angles().z, scale = std::abs(transform().worldScale().x);
  for (count = std::min(count, _most - this->count()); count > 0; --count) {
    Particle made;
    const Vec2 half = _area * 0.5f;
    made.position = Vec2(
        transform().ToWorld({Random::Range(-half.x, half.x), Random::Range(-half.y, half.y), 0}));
    const float way = turned + _angle + Random::Range(-_spread, _spread);
    made.speed = Turned({Random::Range(_speed.x, _speed.y), 0}, way);
    made.size = Random::Range(_size.x, _size.y) * scale;
    made.turn = Random::Range(_turn.x, _turn.y);
    made.angle = made.turn != 0 ? Random::Range(0.0f, 360.0f) : 0;
    made.lifetime = std::max(0.01f, Random::Range(_lifetime.x, _lifetime.y));
    made.age = 0;
    _flying.push_back(made);
  }
}

void Particles::OnAnimate() {
  if (!playing()) return;
  const float step = Time::Delta();
  for (Particle& each : _flying) {
    each.age += step;
    each.speed.y -= _gravity * step;
    each.position += each.speed * step;
    each.angle += each.turn * step;
  }
  std::erase_if(_flying, [](const Particle& each) { return each.age >= each.lifetime; });

  if (!_throwing) return;
  const float span = _loop ? step : std::min(step, _duration - _time);
  _time += step;
  _owed += std::max(0.0f, span) * _rate;
  const int due = static_cast<int>(_owed + 1e-4f);
  _owed -= static_cast<float>(due);
  Emit(due);
  if (!_loop && _time >= _duration) _throwing = false;
}

Drawable::Place Particles::PlaceInOrder() const {
  return {SortingLayerNumber(_sorting), _order, transform().position().z};
}

Box Particles::DrawnBounds() const {
  const Vec2 picture = _picture ? _picture->size() / kPictureUnits : Vec2(0);
  Box box{Vec2(1e9f), Vec2(-1e9f)};
  for (const Particle& each : _flying) {
    const Vec2 reach(std::max(picture.x, picture.y) * each.size);
    box = box.Joined({each.position - reach, each.position + reach});
  }
  return box;
}

void Particles::DrawOn(Painter& painter, const Mat4& toPixels) {
  if (!_picture) return;
  for (const Particle& each : _flying) {
    const Vec2 half = _picture->size() * (each.size / 200);
    auto corner = [&](float x, float y) {
      return Vec2(toPixels *
                  glm::vec4(each.position + Turned(half * Vec2(x, y), each.angle), 0, 1));
    };
    const float left = 1 - each.age / each.lifetime;
    painter.Draw(*_picture, {corner(-1, -1), corner(-1, 1), corner(1, 1), corner(1, -1)},
                 {Vec2(0), Vec2(1)},
                 _colour.WithAlpha(_colour.a * (_fade ? std::min(1.0f, 2 * left) : 1)));
  }
}

// --- Effects of a sprite ---

void SpriteEffect::OnEnabled() {
  if (auto sprite = Get<SpriteRenderer>()) sprite->FindEffects();
}
void SpriteEffect::OnDisabled() { OnEnabled(); }

FilteredPicture::FilteredPicture(const std::shared_ptr<Picture>& from, float margin)
    : Picture(from->name(), from->size() + 2 * margin), _from(from), _margin(margin) {}

Pixels FilteredPicture::Render(float scale) const {
  const Pixels from = _from->Render(scale);
  if (from.width == 0) return {};
  const float margin = _margin * static_cast<float>(from.width) / _from->size().x;
  const int wider = static_cast<int>(std::lround(margin));
  Pixels into(from.width + 2 * wider, from.height + 2 * wider);
  for (int y = 0; y < from.height; ++y) {
    std::copy(from.At(0, y), from.At(0, y) + from.width * 4, into.At(wider, y + wider));
  }
  Filter(into, margin);
  return into;
}

namespace {

// White wherever the picture, made wider by the margin, would be.
class RimPicture : public FilteredPicture {
  using FilteredPicture::FilteredPicture;

  // The bottles on a shelf are alike, and as a camera comes near, all need theirs at once.
  Pixels Render(float scale) const override {
    using Look = std::tuple<uint64_t, uint32_t, float, float>;
    static std::vector<std::pair<Look, Pixels>> lately;
    constexpr size_t kMost = 12, kLargest = 1 << 19;  // bytes
    const Look look{*_from->id(), _from->version(), _margin, scale};
    const auto known = std::ranges::find(lately, look, &std::pair<Look, Pixels>::first);
    if (known != lately.end()) return known->second;

    Pixels rim = FilteredPicture::Render(scale);
    if (lately.size() == kMost) lately.erase(lately.begin());
    if (rim.bytes.size() <= kLargest) lately.emplace_back(look, rim);
    return rim;
  }

  void Filter(Pixels& pixels, float margin) const override {
    const int w = pixels.width, h = pixels.height;
    const float far = margin + 1;  // there is no rim
    auto at = [w](int x, int y) { return static_cast<size_t>(y) * w + x; };
    // How far away the picture is: first within each column, then across them.
    std::vector<float> column(static_cast<size_t>(w) * h, far);
    for (int x = 0; x < w; ++x) {
      float distance = far;
      for (int y = 0; y < h; ++y) {
        distance = pixels.At(x, y)[3] >= 128 ? 0 : std::min(far, distance + 1);
        column[at(x, y)] = distance;
      }
      for (int y = h; y-- > 0;) {
        distance = std::min(column[at(x, y)], distance + 1);
        column[at(x, y)] = distance;
      }
    }
    for (int y = 0; y < h; ++y) {
      for (int x = 0; x < w; ++x) {
        float nearest = far * far;
        for (int i = 0; static_cast<float>(i * i) < nearest; ++i) {
          const float d =
              std::min(column[at(std::max(0, x - i), y)], column[at(std::min(w - 1, x + i), y)]);
          nearest = std::min(nearest, d * d + static_cast<float>(i * i));
        }
        const float covered = std::clamp(margin - std::sqrt(nearest) + 0.5f, 0.0f, 1.0f);
        uint8_t* pixel = pixels.At(x, y);
        pixel[0] = pixel[1] = pixel[2] = 255;
        pixel[3] = static_cast<uint8_t>(std::lround(covered * 255));
      }
    }
  }
};

class SoftPicture : public FilteredPicture {
  using FilteredPicture::FilteredPicture;

  // Averages along rows and columns, three times each, come close to a soft bell.
  void Filter(Pixels& pixels, float margin) const override {
    const int radius = std::max(1, static_cast<int>(std::lround(margin / 3)));
    std::vector<float> values(pixels.bytes.size());
    for (size_t i = 0; i < values.size(); ++i) {
      const float alpha = pixels.bytes[i | 3];
      values[i] = i % 4 == 3 ? alpha : static_cast<float>(pixels.bytes[i]) * alpha / 255;
    }
    const auto row = static_cast<size_t>(pixels.width) * 4;
    for (int pass = 0; pass < 3; ++pass) {
      for (int y = 0; y < pixels.height; ++y) {
        for (size_t c = 0; c < 4; ++c) Average(&values[y * row + c], 4, pixels.width, radius);
      }
      for (size_t x = 0; x < row; ++x) Average(&values[x], row, pixels.height, radius);
    }
    for (size_t i = 0; i < values.size(); ++i) {
      const float alpha = values[i | 3];
      const float value = i % 4 == 3 ? alpha : alpha > 0 ? values[i] * 255 / alpha : 255;
      pixels.bytes[i] = static_cast<uint8_t>(std::clamp(value + 0.5f, 0.0f, 255.0f));
    }
  }

  static void Average(float* first, size_t stride, int count, int radius) {
    std::vector<float> line(static_cast<size_t>(count));
    for (int i = 0; i < count; ++i) line[i] = first[i * stride];
    float sum = 0;
    for (int i = 0; i < std::min(radius, count); ++i) sum += line[i];
    for (int i = 0; i < count; ++i) {
      if (i + radius < count) sum += line[i + radius];
      if (i - radius > 0) sum -= line[i - radius - 1];
      first[i * stride] = sum / static_cast<float>(2 * radius + 1);
    }
  }
};

}  // namespace

std::shared_ptr<Picture> Outline::Behind(const std::shared_ptr<Picture>& picture, float& margin,
                                         Colour& colour) {
  if (_width <= 0) return nullptr;
  margin = _width;
  colour = _colour.WithAlpha(_colour.a * colour.a);
  return Made<RimPicture>(picture, margin);
}

std::shared_ptr<Picture> Blur::Changed(std::shared_ptr<Picture> picture, float& margin) {
  if (_radius <= 0) return picture;
  margin += _radius;
  return Made<SoftPicture>(picture, _radius);
}

// --- PaintedMask ---

namespace {
uint8_t Cell(float value) {
  return static_cast<uint8_t>(std::lround(std::clamp(value, 0.0f, 1.0f) * 255));
}
}  // namespace

// The sprite's picture as the mask lets it show. Its colours are drawn once, and kept.
class PaintedMask::Shown : public Picture {
 public:
  Shown(const PaintedMask& mask, std::shared_ptr<Picture> from, float scale)
      : Picture(from->name(), from->size()),
        _mask(mask),
        _from(std::move(from)),
        _all(_from->Render(scale)) {}

  bool Is(const Picture& from) const { return _from.get() == &from; }
  Pixels Render(float) const override {
    return RenderPart({Vec2(0), Vec2(_all.width, _all.height)}, 1);
  }
  uint32_t version() const override { return static_cast<uint32_t>(_changes.size()) + _forgotten; }

  // In shares of the picture from its upper left.
  void Change(Box part) {
    const Vec2 size(_all.width, _all.height);
    _changes.push_back({glm::clamp(glm::floor(part.min * size) - 1.0f, Vec2(0), size),
                        glm::clamp(glm::ceil(part.max * size) + 1.0f, Vec2(0), size)});
    if (_changes.size() < 256) return;
    _forgotten += 128;
    _changes.erase(_changes.begin(), _changes.begin() + 128);
  }

  Box ChangedSince(uint32_t version) const override {
    if (version < _forgotten) return {Vec2(0), Vec2(_all.width, _all.height)};
    Box box{Vec2(1e9f), Vec2(0)};
    for (size_t i = version - _forgotten; i < _changes.size(); ++i) box = box.Joined(_changes[i]);
    return box;
  }

  Pixels RenderPart(Box box, float) const override {
    const int left = static_cast<int>(box.min.x), top = static_cast<int>(box.min.y);
    const int right = static_cast<int>(box.max.x), bottom = static_cast<int>(box.max.y);
    if (left >= right || top >= bottom) return {};
    Pixels part(right - left, bottom - top);
    std::vector<Between> columns;
    for (int x = left; x < right; ++x) columns.emplace_back(x, _all.width, _mask._width);
    const int least = Cell(_mask._least);
    for (int y = top; y < bottom; ++y) {
      uint8_t* pixel = part.At(0, y - top);
      std::copy_n(_all.At(left, y), part.width * 4, pixel);
      const Between rows(y, _all.height, _mask._height);
      const uint8_t* upper = &_mask._values[static_cast<size_t>(rows.first) * _mask._width];
      const uint8_t* lower = &_mask._values[static_cast<size_t>(rows.second) * _mask._width];
      for (const Between& column : columns) {
        const int shown = rows.Mix(column.Mix(upper[column.first], upper[column.second]),
                                   column.Mix(lower[column.first], lower[column.second]));
        pixel[3] = static_cast<uint8_t>(pixel[3] * std::max(shown, least) / 255);
        pixel += 4;
      }
    }
    return part;
  }

 private:
  // The two cells of the mask that a pixel lies between, so that its steps don't show.
  struct Between {
    Between(int pixel, int pixels, int cells) {
      const float at = std::clamp((pixel + 0.5f) * cells / pixels - 0.5f, 0.0f, cells - 1.0f);
      first = static_cast<int>(at);
      second = std::min(first + 1, cells - 1);
      share = static_cast<int>((at - first) * 256);
    }
    int Mix(int one, int other) const { return (one * (256 - share) + other * share) >> 8; }

    int first, second;
    int share;  // of the second one, in 256ths
  };

  const PaintedMask& _mask;
  std::shared_ptr<Picture> _from;
  Pixels _all;
  std::vector<Box> _changes;
  uint32_t _forgotten = 0;
};

void PaintedMask::OnCreated() {
  if (_values.empty()) Fill(_shown);
}

void PaintedMask::Fill(float value) { Fill(value, _width, _height); }

void PaintedMask::Fill(float value, int width, int height) {
  _width = std::clamp(width, 1, 4096);
  _height = std::clamp(height, 1, 4096);
  _filled = Cell(value);
  _values.assign(static_cast<size_t>(_width) * _height, _filled);
  _stamped = 0;
  _visible = {};
  Touch(0, 0, _width, _height);
}

void PaintedMask::SetLeast(float least) {
  if (least == _least) return;
  _least = least;
  Touch(0, 0, _width, _height);
}

void PaintedMask::Touch(int left, int top, int right, int bottom) {
  const Vec2 size(_width, _height);
  if (_picture) _picture->Change({Vec2(left, top) / size, Vec2(right, bottom) / size});
}

void PaintedMask::Stamp(const Picture& brush, Vec2 world, Vec2 scale, float value) {
  const auto sprite = Get<SpriteRenderer>();
  const Vec2 half = brush.size() * (scale / 200.0f);
  if (!sprite || _values.empty() || half.x <= 0 || half.y <= 0) return;
  const Vec3 spriteScale = transform().worldScale();
  if (spriteScale.x == 0 || spriteScale.y == 0) return;

  // The mask's cells under the brush, then the brush's opacity over each of them.
  std::array corners{Vec2(-1, -1), Vec2(-1, 1), Vec2(1, 1), Vec2(1, -1)};
  for (Vec2& corner : corners) corner = sprite->ToPicture(world + corner * half);
  const auto [min, max] = Box::Around(corners);
  const Vec2 size(_width, _height);
  auto cell = [](float at, int most) { return std::clamp(static_cast<int>(at), 0, most); };
  const int left = cell(min.x * size.x, _width), right = cell(max.x * size.x + 1, _width);
  const int top = cell((1 - max.y) * size.y, _height);
  const int bottom = cell((1 - min.y) * size.y + 1, _height);
  if (left >= right || top >= bottom) return;

  if (std::exchange(_brushId, brush.id()) != brush.id()) _brush = brush.Render(1);
  // From a cell to the pixel of the brush over it, both counted from the upper left.
  const Vec2 pixels(_brush.width, _brush.height);
  const Vec2 toPixels = Vec2(0.5f, -0.5f) * pixels / half;
  const Vec2 origin = sprite->FromPicture({0, 1});
  const Vec2 across = (sprite->FromPicture({1, 1}) - origin) / size.x * toPixels;
  const Vec2 down = (sprite->FromPicture({0, 0}) - origin) / size.y * toPixels;
  const Vec2 first = (origin - world) * toPixels + (pixels + across + down) / 2.0f;

  const int target = Cell(value), filled = _filled, brushWidth = _brush.width;
  const uint8_t* const brushPixels = _brush.bytes.data();
  const uint8_t* const visible = _visible.picture ? _visible.cells.data() : nullptr;
  uint8_t* const values = _values.data();
  int stamped = 0, stampedVisible = 0;
  for (int y = top; y < bottom; ++y) {
    const Vec2 row = first + down * static_cast<float>(y);
    const size_t rowStart = static_cast<size_t>(y) * _width;
    for (int x = left; x < right; ++x) {
      const int old = values[rowStart + x];
      const float u = row.x + across.x * x, v = row.y + across.y * x;
      if (old == target || u < 0 || v < 0 || u >= pixels.x || v >= pixels.y) continue;
      const int opacity =
          brushPixels[(static_cast<int>(v) * brushWidth + static_cast<int>(u)) * 4 + 3];
      const int now = (old * (255 - opacity) + target * opacity + 127) / 255;
      values[rowStart + x] = static_cast<uint8_t>(now);
      const int more = (now != filled) - (old != filled);
      stamped += more;
      if (visible) stampedVisible += more * visible[rowStart + x];
    }
  }
  _stamped += stamped;
  _visible.stamped += stampedVisible;
  Touch(left, top, right, bottom);
}

float PaintedMask::At(Vec2 world) const {
  const auto sprite = Get<SpriteRenderer>();
  if (!sprite || _values.empty()) return 0;
  const Vec2 at = sprite->ToPicture(world);
  if (at.x < 0 || at.y < 0 || at.x >= 1 || at.y > 1) return 0;
  const int x = static_cast<int>(at.x * static_cast<float>(_width));
  const int y = std::min(static_cast<int>((1 - at.y) * static_cast<float>(_height)), _height - 1);
  return static_cast<float>(_values[static_cast<size_t>(y) * _width + x]) / 255;
}

float PaintedMask::Share(Over over) const {
  if (_values.empty()) return 0;
  if (over == Over::Whole) return static_cast<float>(_stamped) / static_cast<float>(_values.size());

  const auto sprite = Get<SpriteRenderer>();
  if (!sprite || !sprite->picture()) return 0;
  const Picture& picture = *sprite->picture();
  if (_visible.picture != picture.id()) {
    _visible = {picture.id(), std::vector<uint8_t>(_values.size())};
    for (size_t i = 0; i < _values.size(); ++i) {
      const Vec2 at = (Vec2(i % _width, i / _width) + 0.5f) / Vec2(_width, _height);
      if (picture.AlphaAt({at.x, 1 - at.y}) == 0) continue;
      _visible.cells[i] = 1;
      ++_visible.count;
      _visible.stamped += _values[i] != _filled;
    }
  }
  return static_cast<float>(_visible.stamped) / static_cast<float>(std::max(_visible.count, 1));
}

std::shared_ptr<Picture> PaintedMask::Changed(std::shared_ptr<Picture> picture, float&) {
  if (_values.empty()) return picture;
  if (!_picture || !_picture->Is(*picture)) {
    const Vec3 scale = transform().worldScale();
    _picture = std::make_shared<Shown>(
        *this, std::move(picture),
        std::clamp(std::max(std::abs(scale.x), std::abs(scale.y)), 0.1f, 2.0f));
  }
  return _picture;
}

}  // namespace engine
