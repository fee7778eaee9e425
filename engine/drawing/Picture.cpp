#include "engine/drawing/Picture.h"

#include <SDL_image.h>

#include <algorithm>
#include <unordered_map>

#include "engine/base/Log.h"
#include "engine/base/Resources.h"
#include "engine/drawing/PictureFile.h"
#include "engine/drawing/Svg.h"

namespace engine {
namespace {

// Invisible pixels take the colour of their visible neighbours: where a scaled picture mixes the
// two, no dark fringe appears.
void BleedEdges(Pixels& pixels) {
  for (int y = 0; y < pixels.height; ++y) {
    for (int x = 0; x < pixels.width; ++x) {
      uint8_t* at = pixels.At(x, y);
      if (at[3] != 0) continue;
      int sum[3] = {}, count = 0;
      for (int dy = -1; dy <= 1; ++dy) {
        for (int dx = -1; dx <= 1; ++dx) {
          if (x + dx < 0 || x + dx >= pixels.width || y + dy < 0 || y + dy >= pixels.height) {
            continue;
          }
          const uint8_t* next = pixels.At(x + dx, y + dy);
          if (next[3] == 0) continue;
          for (int i = 0; i < 3; ++i) sum[i] += next[i];
          ++count;
        }
      }
      for (int i = 0; i < 3 && count > 0; ++i) at[i] = static_cast<uint8_t>(sum[i] / count);
    }
  }
}

class SvgPicture : public Picture {
 public:
  SvgPicture(std::string file, Vec2 size) : _file(std::move(file)) { _size = size; }

  bool sharpAtAnySize() const override { return true; }

  Pixels Render(float scale) const override {
    return RenderPart({Vec2(0), PixelsAt(scale)}, scale);
  }
  Pixels RenderPart(Box part, float scale) const override {
    const auto text = ReadFile(_file);
    if (!text) return {};
    Pixels pixels = DrawSvg(*text, PixelsAt(scale), part, _file);
    BleedEdges(pixels);
    return pixels;
  }

 private:
  std::string _file;
};

class PngPicture : public Picture {
 public:
  explicit PngPicture(std::string file) : _file(std::move(file)) {
    const Pixels pixels = Render(1);
    _size = {pixels.width, pixels.height};
  }

  Pixels Render(float) const override {
    Pixels pixels = TakePixels(IMG_Load(_file.c_str()));
    if (pixels.width == 0) LogError(_file, " can't be read: ", IMG_GetError());
    BleedEdges(pixels);
    return pixels;
  }

 private:
  std::string _file;
};

class MadePicture : public Picture {
 public:
  MadePicture(std::string name, Pixels pixels)
      : Picture(std::move(name), {pixels.width, pixels.height}), _pixels(std::move(pixels)) {}
  Pixels Render(float) const override { return _pixels; }

 private:
  Pixels _pixels;
};

}  // namespace

Picture::Picture(std::string name, Vec2 size) : _name(std::move(name)), _size(size) {
  static uint64_t last = 0;
  _id = std::make_shared<const uint64_t>(++last);
}

std::shared_ptr<Picture> Picture::Load(std::string_view path) {
  static std::unordered_map<std::string, std::weak_ptr<Picture>> held;
  const std::string key(path);
  if (auto at = held.find(key); at != held.end()) {
    if (auto known = at->second.lock()) return known;
  }
  const std::string file = Resources::Find("Pictures/" + key, {".svg", ".png"});
  if (file.empty()) return nullptr;

  std::shared_ptr<Picture> made;
  if (file.ends_with(".svg")) {
    const auto text = ReadFile(file);
    if (text) made = std::make_shared<SvgPicture>(file, SvgSize(*text));
    if (text && text->rfind("</svg>") == std::string::npos) LogError(file, " is cut off");
  } else {
    made = std::make_shared<PngPicture>(file);
  }
  if (!made || made->_size.x <= 0 || made->_size.y <= 0) {
    LogError(file, " is no picture with a size");
    return nullptr;
  }
  made->_path = key;
  made->_name = key.substr(key.rfind('/') + 1);
  held[key] = made;
  return made;
}

std::shared_ptr<Picture> Picture::FromPixels(std::string name, int width, int height,
                                             std::vector<uint8_t> pixels) {
  Pixels made;
  made.width = width;
  made.height = height;
  made.bytes = std::move(pixels);
  made.bytes.resize(static_cast<size_t>(width) * static_cast<size_t>(height) * 4);
  BleedEdges(made);
  return std::make_shared<MadePicture>(std::move(name), std::move(made));
}

float Picture::AlphaAt(Vec2 point) const {
  if (point.x < 0 || point.y < 0 || point.x > 1 || point.y > 1) return 0;
  if (_alphaWidth == 0) {
    constexpr float kEnough = 600;  // for a finger; to draw a whole wall takes longer than a frame
    const Pixels pixels = Render(std::min(1.0f, kEnough / std::max(_size.x, _size.y)));
    if (pixels.width == 0) return 0;
    _alphaWidth = pixels.width;
    _alphaHeight = pixels.height;
    _alpha.resize(pixels.bytes.size() / 4);
    for (size_t i = 0; i < _alpha.size(); ++i) _alpha[i] = pixels.bytes[i * 4 + 3];
  }
  const int x = std::min(static_cast<int>(point.x * _alphaWidth), _alphaWidth - 1);
  const int y = std::min(static_cast<int>((1 - point.y) * _alphaHeight), _alphaHeight - 1);
  return _alpha[static_cast<size_t>(y) * _alphaWidth + x] / 255.0f;
}

}  // namespace engine
