#include "engine/drawing/Picture.h"

#include <SDL_image.h>

#include <algorithm>
#include <array>
#include <cstdlib>
#include <cstring>
#include <unordered_map>

#include "engine/base/Log.h"
#include "engine/base/Resources.h"
#include "engine/drawing/PictureFile.h"
#include "engine/drawing/SvgHead.h"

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

// Pixels that are nearly invisible come out of the reader black. They, and the invisible ones
// beside them, take the colour of the most visible neighbour: a scaled picture would show dark
// specks there.
void MendFaint(Pixels& pixels) {
  constexpr uint8_t kFaint = 16;
  for (int y = 1; y + 1 < pixels.height; ++y) {
    for (int x = 1; x + 1 < pixels.width; ++x) {
      uint8_t* at = pixels.At(x, y);
      if (at[3] == 0 || at[3] >= kFaint) continue;
      std::array<uint8_t*, 9> around;
      for (int i = 0; i < 9; ++i) around[i] = pixels.At(x + i % 3 - 1, y + i / 3 - 1);
      const uint8_t* clearest = *std::max_element(
          around.begin(), around.end(), [](auto* one, auto* other) { return one[3] < other[3]; });
      if (clearest[3] < kFaint) continue;
      for (uint8_t* each : around) {
        if (each == at || each[3] == 0) std::copy(clearest, clearest + 3, each);
      }
    }
  }
}

// The reader takes a gradient's "0.5" for half a pixel, and only "50%" for half of the shape.
std::string WithPercentages(std::string text) {
  for (const char* tag : {"<linearGradient", "<radialGradient"}) {
    for (size_t at = text.find(tag); at != std::string::npos; at = text.find(tag, at + 1)) {
      size_t end = text.find('>', at);
      if (text.substr(at, end - at).find("userSpaceOnUse") != std::string::npos) continue;
      for (const char* key :
           {" x1=", " y1=", " x2=", " y2=", " cx=", " cy=", " r=", " fx=", " fy="}) {
        const size_t found = text.find(key, at);
        if (found == std::string::npos || found > end) continue;
        const size_t open = found + std::strlen(key) + 1;
        const size_t close = text.find(text[open - 1], open);
        if (close == std::string::npos || text[close - 1] == '%') continue;
        const float share = std::strtof(text.c_str() + open, nullptr);
        text.replace(open, close - open, Join(share * 100, "%"));
        end = text.find('>', at);
      }
    }
  }
  return text;
}

class SvgPicture : public Picture {
 public:
  SvgPicture(std::string file, const SvgHead& head) : _file(std::move(file)) { _size = head.size; }

  bool sharpAtAnySize() const override { return true; }

  // The file is told to fill whole pixels exactly: a half covered row at the edge would show as a
  // seam between pictures that touch.
  Pixels Render(float scale) const override {
    const auto text = ReadFile(_file);
    if (!text) return {};
    const SvgHead head(*text);
    const int width = std::max(1, static_cast<int>(std::lround(_size.x * scale)));
    const int height = std::max(1, static_cast<int>(std::lround(_size.y * scale)));
    const std::string sized = Join("<svg", head.others, " width=\"", width, "\" height=\"", height,
                                   "\" viewBox=\"", head.viewBox, "\" preserveAspectRatio=\"none\"",
                                   WithPercentages(text->substr(head.end)));
    SDL_RWops* file = SDL_RWFromConstMem(sized.data(), static_cast<int>(sized.size()));
    Pixels pixels = TakePixels(IMG_LoadSizedSVG_RW(file, 0, 0));
    SDL_RWclose(file);
    if (pixels.width == 0) LogError(_file, " can't be drawn: ", IMG_GetError());
    MendFaint(pixels);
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
  MadePicture(std::string name, Pixels pixels) : _pixels(std::move(pixels)) {
    _name = std::move(name);
    _size = {_pixels.width, _pixels.height};
  }
  Pixels Render(float) const override { return _pixels; }

 private:
  Pixels _pixels;
};

}  // namespace

Picture::Picture() {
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
    const SvgHead head(text ? *text : "");
    if (head.end != std::string::npos) made = std::make_shared<SvgPicture>(file, head);
    if (made && text->rfind("</svg>") == std::string::npos) LogError(file, " is cut off");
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
    const Pixels pixels = Render(1);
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
