#include "engine/drawing/Eyes.h"

#include <map>

#include "engine/base/Log.h"
#include "engine/base/Resources.h"
#include "engine/drawing/Svg.h"
#include "engine/drawing/TrimmedPicture.h"

namespace engine {
namespace {

// What is laid on shows only where there is something below it.
void LayOn(Pixels& below, const Pixels& on, int right, int down) {
  const int left = std::max(0, right), end = std::min(below.width, on.width + right);
  for (int y = std::max(0, down); y < std::min(below.height, on.height + down); ++y) {
    uint8_t* into = below.At(left, y);
    const uint8_t* from = on.At(left - right, y - down);
    for (int x = left; x < end; ++x, into += 4, from += 4) {
      const int share = from[3];
      if (share == 0 || into[3] == 0) continue;
      for (int i = 0; i < 3; ++i) {
        into[i] = static_cast<uint8_t>((from[i] * share + into[i] * (255 - share)) / 255);
      }
    }
  }
}

}  // namespace

class Eyes::Turned : public Picture {
 public:
  Turned(std::shared_ptr<Eyes> eyes, Vec2 way)
      : Picture(eyes->_path, eyes->_size), _eyes(std::move(eyes)), _way(way) {}
  bool sharpAtAnySize() const override { return true; }

  std::optional<Box> FilledAt(float scale) const override {
    return _eyes->Drawn(PixelsAt(scale)).white.area;
  }
  Pixels Render(float scale) const override {
    return RenderPart({Vec2(0), PixelsAt(scale)}, scale);
  }
  // The part holds all that is there.
  Pixels RenderPart(Box part, float scale) const override {
    const Layers& layers = _eyes->Drawn(PixelsAt(scale));
    const Pixels& white = layers.white.pixels;
    const Vec2 corner = layers.white.area.min - part.min;
    const int left = static_cast<int>(corner.x), top = static_cast<int>(corner.y);
    Pixels pixels(static_cast<int>(part.size().x), static_cast<int>(part.size().y));
    for (int y = 0; y < white.height; ++y) {
      std::copy_n(white.At(0, y), 4 * white.width, pixels.At(left, top + y));
    }
    const auto lay = [&](const Layer& layer, Vec2 way) {
      const Vec2 at = layer.area.min - part.min + glm::round(way) * Vec2(1, -1);
      LayOn(pixels, layer.pixels, static_cast<int>(at.x), static_cast<int>(at.y));
    };
    lay(layers.iris, _way * scale);
    lay(layers.light, _way * scale / 2.0f);
    return pixels;
  }

 private:
  std::shared_ptr<Eyes> _eyes;
  Vec2 _way;
};

std::shared_ptr<Eyes> Eyes::Of(const Picture& drawing) {
  static std::map<std::string, std::weak_ptr<Eyes>> held;
  auto& known = held[drawing.path()];
  if (auto eyes = known.lock()) return eyes;
  const auto made = std::make_shared<Eyes>();
  made->_path = drawing.path();
  made->_size = drawing.size();
  known = made;
  return made;
}

std::shared_ptr<Picture> Eyes::Looking(Vec2 way) {
  return std::make_shared<Turned>(shared_from_this(), way);
}

const Eyes::Layers& Eyes::Drawn(Vec2 whole) {
  const auto drawn = std::ranges::find(_layers, whole, &Layers::whole);
  if (drawn != _layers.end()) return *drawn;

  const std::string file = Resources::Find("Pictures/" + _path, {".svg"});
  const std::string text = ReadFile(file).value_or("");
  // Large eyes take long, so each layer is drawn only where a small drawing shows something.
  const auto only = [&](const char* style) {
    constexpr float kSmaller = 8;
    const std::string styled =
        Join(text.substr(0, text.rfind("</svg>")), "<style>", style, "</style></svg>");
    const Vec2 small = glm::ceil(whole / kSmaller);
    const Box drawn = FilledAsIn(DrawSvg(styled, small, {Vec2(0), small}, file), whole);
    if (!drawn.HasRoom()) return Layer();
    const Pixels pixels = DrawSvg(styled, whole, drawn, file);
    const Box filled = Filled(pixels);
    if (!filled.HasRoom()) return Layer();
    return Layer{{drawn.min + filled.min, drawn.min + filled.max}, Cut(pixels, filled)};
  };
  constexpr size_t kMost = 2;  // a camera comes nearer, and goes back
  if (_layers.size() == kMost) _layers.erase(_layers.begin());
  return _layers.emplace_back(
      Layers{whole, only(".iris, .light {visibility: hidden}"),
             only("svg {visibility: hidden} .iris {visibility: visible}"),
             only("svg {visibility: hidden} .light {visibility: visible}")});
}

}  // namespace engine
