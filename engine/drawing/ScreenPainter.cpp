#include "engine/drawing/ScreenPainter.h"

#include <SDL.h>

#include "engine/base/Log.h"
#include "engine/drawing/PlainCopies.h"
#include "engine/drawing/Quality.h"

namespace engine {
namespace {

// What the textures may take altogether, as long as a single frame needs less: with other sizes of
// a picture, and with pictures that would have to be drawn anew, as closed eyes at the next blink.
constexpr size_t kMostBytes = 40 << 20, kMostWithHidden = 64 << 20;

// Half an octave lies between the sizes in which a sharp picture is drawn anew.
int StepFor(float scale) { return static_cast<int>(std::ceil(2 * std::log2(scale) - 0.05f)); }
float ScaleOf(int step) { return std::exp2(static_cast<float>(step) / 2); }

// How finely a picture must be drawn for a part of it that is shown at these scales. A slice of a
// frame is plain in the direction in which it is stretched, and its middle in both; so is whatever
// is blown up beyond any close-up.
float NeededScale(Vec2 scales, Box part) {
  constexpr float kClosest = 8;
  const float ownSize = Screen::Size().y / 1000;
  const bool sliceX = part.min.x > 0 && part.max.x < 1;
  const bool sliceY = part.min.y > 0 && part.max.y < 1;
  if (sliceX && sliceY) return std::min({scales.x, scales.y, ownSize});
  const float scale = sliceX ? scales.y : sliceY ? scales.x : std::max(scales.x, scales.y);
  return std::min(scale, kClosest * ownSize);
}

// Not if it lies beside the screen; nor if it is so vast that it can't be cut into whole pixels.
bool CanBeSeen(const Corners& corners, Vec2 screen) {
  constexpr float kFarthest = 1e6f;
  for (const Vec2& corner : corners) {
    if (!(std::abs(corner.x) < kFarthest && std::abs(corner.y) < kFarthest)) return false;
  }
  return Box::Around(corners).Overlaps({Vec2(0), screen});
}

SDL_BlendMode Premultiplied() {
  return SDL_ComposeCustomBlendMode(SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA,
                                    SDL_BLENDOPERATION_ADD, SDL_BLENDFACTOR_ONE,
                                    SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD);
}

// What was drawn onto nothing has its opacity multiplied into its colours.
void Divide(Pixels& pixels) {
  for (size_t i = 0; i < pixels.bytes.size(); i += 4) {
    const int alpha = pixels.bytes[i + 3];
    if (alpha == 0 || alpha == 255) continue;
    for (size_t c = i; c < i + 3; ++c) {
      pixels.bytes[c] = static_cast<uint8_t>(std::min(255, pixels.bytes[c] * 255 / alpha));
    }
  }
}

std::optional<Colour> OnlyColour(const Pixels& blueFirst) {
  const auto& all = blueFirst.bytes;
  if (!std::equal(all.begin() + 4, all.end(), all.begin())) return std::nullopt;
  return Colour{all[2] / 255.0f, all[1] / 255.0f, all[0] / 255.0f, all[3] / 255.0f};
}

SDL_Rect RectOf(const Box& pixels) {
  const Vec2 size = glm::max(pixels.size(), Vec2(0));
  return {static_cast<int>(pixels.min.x), static_cast<int>(pixels.min.y), static_cast<int>(size.x),
          static_cast<int>(size.y)};
}

void Upload(SDL_Texture* texture, int x, int y, const Pixels& pixels, int first, int rows) {
  const SDL_Rect place{x, y + first, pixels.width, rows};
  SDL_UpdateTexture(texture, &place, pixels.At(0, first), pixels.width * 4);
}

}  // namespace

ScreenPainter::ScreenPainter(SDL_Renderer* renderer, float density)
    : _renderer(renderer), _density(density) {
  SDL_RendererInfo info;
  if (SDL_GetRendererInfo(renderer, &info) == 0) {
    if (info.flags & SDL_RENDERER_SOFTWARE) _plain = std::make_unique<PlainCopies>(renderer);
    if (_plain && SDL_RenderGetWindow(renderer)) _strokes = std::make_unique<Strokes>();
    if (info.max_texture_width > 0) _largest = std::min(_largest, info.max_texture_width);
  }
}

ScreenPainter::~ScreenPainter() {
  for (auto& [id, entry] : _entries) {
    for (Texture& texture : entry.textures) Remove(texture);
  }
  for (Redrawing& each : _redrawing) {
    if (each.texture.texture) Remove(each.texture);
  }
}

void ScreenPainter::Begin(Vec2 size, const Picture* target) {
  _size = size;
  _target = target ? Target(*target) : nullptr;
  SDL_SetRenderTarget(_renderer, _target ? _target->texture : nullptr);
  if (_target) {
    Forget(_target->texture);
    SDL_SetRenderDrawColor(_renderer, 0, 0, 0, 0);
    SDL_RenderClear(_renderer);
  }
  _clips.clear();
  SetClip(std::nullopt);
}

void ScreenPainter::End() {
  SDL_SetRenderTarget(_renderer, nullptr);
  _target = nullptr;
}

ScreenPainter::Texture* ScreenPainter::Target(const Picture& picture) {
  Entry& entry = _entries[*picture.id()];
  entry.picture = picture.id();
  if (entry.textures.empty()) {
    Texture made;
    made.width = static_cast<int>(picture.size().x * _density);
    made.height = static_cast<int>(picture.size().y * _density);
    made.texture = SDL_CreateTexture(_renderer, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_TARGET,
                                     made.width, made.height);
    if (!made.texture) {
      LogError("No picture to draw into: ", SDL_GetError());
      return nullptr;
    }
    made.target = true;
    made.premultiplied = SDL_SetTextureBlendMode(made.texture, Premultiplied()) == 0;
    if (!made.premultiplied) SDL_SetTextureBlendMode(made.texture, SDL_BLENDMODE_BLEND);
    SDL_SetTextureScaleMode(made.texture, SDL_ScaleModeLinear);
    _bytes += static_cast<size_t>(made.width) * made.height * 4;
    entry.textures.push_back(made);
  }
  entry.textures[0].used = _frame;
  return &entry.textures[0];
}

Pixels ScreenPainter::Read(const Picture& target) {
  Texture* from = Target(target);
  if (!from) return {};
  Pixels pixels(from->width, from->height);
  SDL_SetRenderTarget(_renderer, from->texture);
  SDL_RenderReadPixels(_renderer, nullptr, SDL_PIXELFORMAT_RGBA32, pixels.bytes.data(),
                       from->width * 4);
  SDL_SetRenderTarget(_renderer, nullptr);
  Divide(pixels);
  return pixels;
}

void ScreenPainter::BeginFrame() {
  if (_strokes) return;
  SDL_SetRenderDrawColor(_renderer, 0, 0, 0, 255);
  SDL_RenderClear(_renderer);
}

void ScreenPainter::EndFrame() {
  _strokes ? ShowChanges() : SDL_RenderPresent(_renderer);
  Tidy();
}

void ScreenPainter::ShowChanges() {
  const Vec2 size = _size * _density;
  const Box screen{Vec2(0), size};
  std::vector<Box> changes = _strokes->Show(screen);
  const bool anew = std::exchange(_anew, false);
  if (anew) changes = {screen};
  if (changes.empty()) return;
  SetClip(std::nullopt);
  SDL_SetRenderDrawColor(_renderer, 0, 0, 0, 255);
  SDL_SetRenderDrawBlendMode(_renderer, SDL_BLENDMODE_NONE);
  if (anew) SDL_RenderClear(_renderer);

  SDL_Rect view;
  SDL_RenderGetViewport(_renderer, &view);
  std::vector<SDL_Rect> inWindow;
  for (const Box& change : changes) {
    SDL_Rect& place = inWindow.emplace_back(RectOf(change));
    SDL_RenderFillRect(_renderer, &place);
    place.x += view.x;
    place.y += view.y;
  }
  for (const Box& change : changes) {
    for (Stroke stroke : _strokes->shown()) {
      stroke.clip = stroke.In(change);
      if (!stroke.clip) continue;
      SetClip(stroke.clip);
      _plain->Draw(stroke, size);
    }
  }

  if (anew) return SDL_RenderPresent(_renderer);
  SDL_RenderFlush(_renderer);
  _anew = SDL_UpdateWindowSurfaceRects(SDL_RenderGetWindow(_renderer), inWindow.data(),
                                       static_cast<int>(inWindow.size())) != 0;
}

// Before a texture changes or goes.
void ScreenPainter::Forget(SDL_Texture* texture) {
  if (_plain) _plain->Forget(texture);
  if (_strokes) _strokes->Forget(texture);
}

void ScreenPainter::Remove(Texture& texture) {
  Forget(texture.texture);
  SDL_DestroyTexture(texture.texture);
  _bytes -= static_cast<size_t>(texture.width) * texture.height * 4;
}

void ScreenPainter::Tidy() {
  TakeRedrawn();
  if (_plain) _plain->Tidy();
  struct Unused {
    bool last;  // of its picture
    int64_t used;
    Texture* texture;
    auto operator<=>(const Unused&) const = default;
  };
  std::vector<Unused> unused;
  for (auto at = _entries.begin(); at != _entries.end();) {
    Entry& entry = at->second;
    const bool gone = entry.picture.expired();
    int64_t latest = 0;
    for (const Texture& texture : entry.textures) latest = std::max(latest, texture.used);
    for (Texture& texture : entry.textures) {
      if (gone) {
        Remove(texture);
      } else if (texture.used < _frame && !texture.target) {
        unused.push_back({texture.used == latest, texture.used, &texture});
      }
    }
    at = gone ? _entries.erase(at) : std::next(at);
  }
  ++_frame;
  if (_bytes <= kMostBytes) return;
  std::sort(unused.begin(), unused.end());
  for (const auto& [last, used, texture] : unused) {
    if (_bytes <= (last ? kMostWithHidden : kMostBytes)) break;
    Remove(*texture);
    texture->texture = nullptr;
  }
  for (auto& [id, entry] : _entries) {
    std::erase_if(entry.textures, [](const Texture& texture) { return !texture.texture; });
  }
}

ScreenPainter::Texture* ScreenPainter::Find(Picture& picture, float scale) {
  Entry& entry = _entries[*picture.id()];
  entry.picture = picture.id();
  if (picture.sharpAtAnySize()) {
    // Anchored at the screen, so that what stands there at its own size is drawn pixel by pixel.
    const float anchor = Screen::Size().y * _density / 1000;
    const float longest = std::max(picture.size().x, picture.size().y);
    scale = std::clamp(scale * Quality::sharpness(), 4 / longest,
                       static_cast<float>(_largest) / longest);
    int step = StepFor(scale / anchor);
    if (ScaleOf(step) * anchor * longest > static_cast<float>(_largest)) --step;
    scale = ScaleOf(step) * anchor;
  } else {
    scale = 1;
  }
  Texture* found = nullptr;
  for (Texture& texture : entry.textures) {
    const float finer = texture.scale / scale;  // one that is half an octave finer does as well
    if ((finer > 0.99f && finer < 1.42f) || texture.target) found = &texture;
  }
  if (!found) found = StandIn(picture, entry, scale);
  if (!found) {
    // One that has more pixels than the screen begins coarser, so that others needn't wait for it.
    const bool canGrow = _frame > 0 && picture.sharpAtAnySize() && !picture.path().empty();
    const Vec2 own = picture.size() * scale, screen = _size * _density;
    if (canGrow && own.x * own.y > screen.x * screen.y) scale /= 2;
    const TrimmedPicture drawn = TrimmedAt(picture, scale);
    const auto made = Make(picture, scale, drawn);
    if (!made) return nullptr;
    Upload(made->texture, 0, 0, drawn.pixels, 0, drawn.pixels.height);
    found = &entry.textures.emplace_back(*made);
  }
  if (found->version != picture.version()) Update(picture, *found);
  found->used = _frame;
  return found;
}

// To draw a large picture takes many frames, and the game would stop while a camera comes nearer.
// So what was shown already stays until the new one is ready. A vast one is begun once the camera
// rests: on the way it would be drawn in sizes that nobody gets to see.
ScreenPainter::Texture* ScreenPainter::StandIn(const Picture& picture, Entry& entry, float scale) {
  constexpr size_t kAtOnce = 2;
  constexpr float kCoarsest = 4, kVast = 1e6f;  // pixels
  constexpr int64_t kRest = 20;                 // frames
  if (std::exchange(entry.wanted, scale) != scale) entry.since = _frame;
  if (entry.textures.empty() || _frame == 0 || picture.path().empty()) return nullptr;
  const auto difference = [scale](const Texture& texture) {
    return std::abs(std::log2(texture.scale / scale));
  };
  const auto nearest = std::min_element(
      entry.textures.begin(), entry.textures.end(),
      [&](const Texture& a, const Texture& b) { return difference(a) < difference(b); });
  if (nearest->scale * kCoarsest < scale) return nullptr;
  const bool vast = picture.size().x * picture.size().y * scale * scale > kVast;
  if (vast && _frame - entry.since < kRest) return &*nearest;

  const bool begun = std::any_of(_redrawing.begin(), _redrawing.end(),
                                 [&](const auto& each) { return each.picture.get() == &picture; });
  if (!begun && _redrawing.size() < kAtOnce) {
    const std::shared_ptr<const Picture> held = Picture::Load(picture.path());
    const Vec2 size = glm::ceil(picture.size() * nearest->area.size() * scale);
    auto memory = _plain ? std::make_unique<TextureMemory>(static_cast<size_t>(size.x * size.y) * 4)
                         : nullptr;
    auto drawn = std::async(std::launch::async, [held, scale, memory = memory.get()] {
      if (memory) memory->Write();
      return TrimmedAt(*held, scale);
    });
    _redrawing.push_back({held, scale, std::move(memory), std::move(drawn)});
  }
  return &*nearest;
}

void ScreenPainter::TakeRedrawn() {
  const auto ready = std::find_if(_redrawing.begin(), _redrawing.end(), [](const auto& each) {
    return !each.drawn.valid() ||
           each.drawn.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
  });
  if (ready != _redrawing.end() && HandOver(*ready)) _redrawing.erase(ready);
}

// A strip a frame, as the game would stick with all of a vast one. True once that is done.
bool ScreenPainter::HandOver(Redrawing& redrawing) {
  constexpr int kStrip = 1 << 20;  // pixels
  auto& [picture, scale, memory, drawn, ready, texture, rows] = redrawing;
  if (drawn.valid()) {
    ready = drawn.get();
    memory.reset();
    const bool gone = picture.use_count() == 1;
    const auto made = gone ? std::nullopt : Make(*picture, scale, ready);
    if (!made) return true;
    texture = *made;
  }
  const Pixels& pixels = ready.pixels;
  const int strip = std::min(pixels.height - rows, std::max(1, kStrip / pixels.width));
  Upload(texture.texture, 0, 0, pixels, rows, strip);
  rows += strip;
  if (rows < pixels.height) return false;
  texture.used = _frame;
  _entries[*picture->id()].textures.push_back(texture);
  return true;
}

// Its pixels are still to be uploaded.
std::optional<ScreenPainter::Texture> ScreenPainter::Make(const Picture& picture, float scale,
                                                          const TrimmedPicture& drawn) {
  const Pixels& pixels = drawn.pixels;
  if (pixels.width == 0) return std::nullopt;
  Texture made;
  made.width = pixels.width;
  made.height = pixels.height;
  made.scale = scale;
  made.version = picture.version();
  made.area = drawn.area;
  if (picture.sharpAtAnySize()) made.plain = OnlyColour(pixels);
  made.texture = SDL_CreateTexture(_renderer, SDL_PIXELFORMAT_BGRA32,
                                   _plain ? SDL_TEXTUREACCESS_STREAMING : SDL_TEXTUREACCESS_STATIC,
                                   made.width, made.height);
  if (!made.texture) {
    LogError("No texture for ", picture.name(), ": ", SDL_GetError());
    return std::nullopt;
  }
  _bytes += pixels.bytes.size();
  SDL_SetTextureBlendMode(made.texture, SDL_BLENDMODE_BLEND);
  SDL_SetTextureScaleMode(made.texture, SDL_ScaleModeLinear);
  return made;
}

void ScreenPainter::Update(Picture& picture, Texture& texture) {
  const Box changed = picture.ChangedSince(texture.version);
  const Pixels pixels = BlueFirst(picture.RenderPart(changed));
  texture.version = picture.version();
  texture.plain.reset();
  if (pixels.width == 0) return;
  Forget(texture.texture);
  Upload(texture.texture, static_cast<int>(changed.min.x), static_cast<int>(changed.min.y), pixels,
         0, pixels.height);
}

void ScreenPainter::Draw(Picture& picture, const Corners& corners, Box part, Colour colour) {
  if (colour.a <= 0) return;
  const Vec2 shown = part.size() * picture.size();
  if (shown.x == 0 || shown.y == 0) return;
  const Vec2 scales =
      Vec2(Distance(corners[0], corners[3]), Distance(corners[0], corners[1])) / glm::abs(shown);
  const float area = std::abs((corners[3].x - corners[0].x) * (corners[1].y - corners[0].y) -
                              (corners[3].y - corners[0].y) * (corners[1].x - corners[0].x));
  if (!(area > 1e-3f)) return;
  const Texture* texture = Find(picture, NeededScale(scales, part) * _density);
  if (!texture) return;
  if (texture->plain) return Fill(corners, *texture->plain * colour);
  if (texture->premultiplied) {
    colour = {colour.r * colour.a, colour.g * colour.a, colour.b * colour.a, colour.a};
  }
  const auto [piece, ofArea] = PieceIn(texture->area, corners, part);
  Quad(texture->texture, piece, ofArea, colour);
}

void ScreenPainter::Fill(const Corners& corners, Colour colour) {
  if (colour.a > 0) Quad(nullptr, corners, {Vec2(0), Vec2(1)}, colour);
}

void ScreenPainter::Quad(SDL_Texture* texture, const Corners& corners, Box part, Colour colour) {
  if (!CanBeSeen(corners, _size)) return;
  const bool upright = corners[0].x == corners[1].x && corners[0].y == corners[3].y;
  Stroke stroke{texture, corners, upright, part, ToneOf(colour), Clip()};
  for (Vec2& corner : stroke.corners) {
    corner = Vec2(corner.x, _size.y - corner.y) * _density;
    // The software renderer cuts fractions off; neighbours must meet in the same pixel.
    if (_plain) corner = glm::round(corner);
  }
  if (_strokes && !_target) {
    _strokes->Add(stroke);
  } else if (_plain) {
    _plain->Draw(stroke, _size * _density);
  } else {
    DrawTriangles(_renderer, stroke, true);
  }
}

void ScreenPainter::PushClip(Box pixels) {
  if (!_clips.empty()) pixels = pixels.Common(_clips.back());
  _clips.push_back(pixels);
  SetClip(Clip());
}

void ScreenPainter::PopClip() {
  if (!_clips.empty()) _clips.pop_back();
  SetClip(Clip());
}

std::optional<Box> ScreenPainter::Clip() const {
  if (_clips.empty()) return std::nullopt;
  const auto [min, max] = _clips.back();
  return Box{glm::round(Vec2(min.x, _size.y - max.y) * _density),
             glm::round(Vec2(max.x, _size.y - min.y) * _density)};
}

void ScreenPainter::SetClip(const std::optional<Box>& clip) {
  const SDL_Rect area = clip ? RectOf(*clip) : SDL_Rect{};
  SDL_RenderSetClipRect(_renderer, clip ? &area : nullptr);
}

}  // namespace engine
