#include "engine/drawing/ScreenPainter.h"

#include <SDL.h>

#include "engine/base/Log.h"
#include "engine/drawing/CardRenderer.h"
#include "engine/drawing/PlainRenderer.h"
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

// What the screen shows of a picture; one point of it if it lies beside the screen.
Box Seen(const Corners& corners, const Box& part, Vec2 screen) {
  const auto seen = Between(corners, {Vec2(0), screen});
  if (!seen) return part;
  const Box within{glm::clamp(seen->min, 0.0f, 1.0f), glm::clamp(seen->max, 0.0f, 1.0f)};
  return {part.min + within.min * part.size(), part.min + within.max * part.size()};
}

// Not if it lies beside the screen; nor if it is so vast that it can't be cut into whole pixels.
bool CanBeSeen(const Corners& corners, Vec2 screen) {
  constexpr float kFarthest = 1e6f;
  for (const Vec2& corner : corners) {
    if (!(std::abs(corner.x) < kFarthest && std::abs(corner.y) < kFarthest)) return false;
  }
  return Box::Around(corners).Overlaps({Vec2(0), screen});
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

// How much of a picture is held beside what is seen of it, as a share of that.
constexpr float kBeside = 0.05f;

// How many times finer a picture may have to be than one that stands in for it.
constexpr float kCoarsest = 4;

Box Grown(const Box& part, float share) {
  const Vec2 more = part.size() * share;
  return Box{part.min - more, part.max + more}.Common({Vec2(0), Vec2(1)});
}

std::unique_ptr<Renderer> RendererFor(SDL_Renderer* renderer) {
  SDL_RendererInfo info;
  if (SDL_GetRendererInfo(renderer, &info) == 0 && info.flags & SDL_RENDERER_SOFTWARE) {
    return std::make_unique<PlainRenderer>(renderer);
  }
  return std::make_unique<CardRenderer>(renderer);
}

}  // namespace

ScreenPainter::ScreenPainter(SDL_Renderer* renderer, float density)
    : _renderer(RendererFor(renderer)), _density(density) {}

ScreenPainter::~ScreenPainter() = default;

void ScreenPainter::Begin(Vec2 size, const Picture* target) {
  _size = size;
  _renderer->Begin(size * _density, target ? Target(*target) : nullptr);
  _clips.clear();
}

void ScreenPainter::End() { _renderer->End(); }

Sheet* ScreenPainter::Target(const Picture& picture) {
  Entry& entry = _entries[*picture.id()];
  entry.picture = picture.id();
  if (entry.textures.empty()) {
    const Vec2 size = picture.size() * _density;
    Texture made;
    made.sheet = _renderer->MakeTarget(static_cast<int>(size.x), static_cast<int>(size.y));
    if (!made.sheet) {
      LogError("No picture to draw into: ", SDL_GetError());
      return nullptr;
    }
    made.target = true;
    _bytes += made.bytes();
    entry.textures.push_back(std::move(made));
  }
  entry.textures[0].used = _frame;
  return entry.textures[0].sheet.get();
}

Pixels ScreenPainter::Read(const Picture& target) {
  const Sheet* from = Target(target);
  if (!from) return {};
  Pixels pixels = _renderer->Read(*from);
  Divide(pixels);
  return pixels;
}

void ScreenPainter::EndFrame() {
  _renderer->EndFrame();
  Tidy();
}

void ScreenPainter::Remove(Texture& texture) {
  _bytes -= texture.bytes();
  _renderer->Forget(*texture.sheet);
  texture.sheet.reset();
}

void ScreenPainter::Tidy() {
  TakeRedrawn();
  _renderer->Tidy();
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
    bool seen = false;
    for (const Texture& texture : entry.textures) {
      latest = std::max(latest, texture.used);
      seen = seen || (texture.used == _frame && !texture.sheet->covered);
    }
    entry.covered = seen || entry.drawn < _frame ? 0 : entry.covered + 1;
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
  }
  for (auto& [id, entry] : _entries) {
    std::erase_if(entry.textures, [](const Texture& texture) { return !texture.sheet; });
  }
}

ScreenPainter::Texture* ScreenPainter::Find(Picture& picture, float scale, const Box& seen) {
  constexpr int kCovered = 60;  // frames
  Entry& entry = _entries[*picture.id()];
  entry.picture = picture.id();
  if (const int64_t last = std::exchange(entry.drawn, _frame); last != _frame) {
    entry.seenBefore = last < 0 ? seen : entry.seen;
    entry.seen = seen;
  }
  entry.seen = entry.seen.Joined(seen);  // it may be in several places
  if (picture.sharpAtAnySize()) {
    // Anchored at the screen, so that what stands there at its own size is drawn pixel by pixel.
    const float anchor = Screen::Size().y * _density / 1000;
    const float longest = std::max(picture.size().x, picture.size().y);
    scale = std::clamp(scale * Quality::sharpness(), 4 / longest,
                       static_cast<float>(_renderer->largest()) / longest);
    int step = StepFor(scale / anchor);
    if (ScaleOf(step) * anchor * longest > static_cast<float>(_renderer->largest())) --step;
    scale = ScaleOf(step) * anchor;
  } else {
    scale = 1;
  }
  // Where another room is played above this one, as in a close-up, it waits coarsely.
  if (entry.covered > kCovered && IsVast(picture, scale)) scale /= 2;
  Texture* found = nullptr;
  for (Texture& texture : entry.textures) {
    const float finer = texture.scale / scale;  // one that is half an octave finer does as well
    const bool fits = finer > 0.99f && finer < 1.42f && texture.Shows(seen);
    if (fits || texture.target) found = &texture;
  }
  // A part is drawn anew before the view leaves it.
  if (!found || !found->Shows(Grown(seen, kBeside / 2))) {
    Texture* standIn = StandIn(picture, entry, scale, seen);
    if (!found) found = standIn;
  }
  if (!found) {
    // One that has more pixels than the screen begins coarser, so that others needn't wait for it.
    const bool canGrow = _frame > 0 && picture.sharpAtAnySize() && !picture.path().empty();
    const Vec2 own = picture.size() * scale, screen = _size * _density;
    if (canGrow && own.x * own.y > screen.x * screen.y) scale /= 2;
    const Box known = _frame > 0 ? Box{Vec2(0), Vec2(1)} : PartToDraw(picture, entry, scale);
    auto made = Make(picture, scale, TrimmedAt(picture, scale, known));
    if (!made) return nullptr;
    while (!made->sheet->Arrive()) {
    }
    made->known = known;
    found = &entry.textures.emplace_back(std::move(*made));
  }
  if (found->version != picture.version()) Update(picture, *found);
  found->used = _frame;
  if (found->isWhole()) return found;
  // The coarsest whole one that will do stands in for a part until the next part is there.
  Texture* whole = nullptr;
  for (Texture& texture : entry.textures) {
    const bool isFiner = whole && texture.scale > whole->scale;
    if (texture.isWhole() && texture.scale * kCoarsest >= found->scale && !isFiner) {
      whole = &texture;
    }
  }
  if (whole) whole->used = _frame;
  return found;
}

// All of it, unless it is vast and the most of it lies beside the screen.
Box ScreenPainter::PartToDraw(const Picture& picture, const Entry& entry, float scale) const {
  constexpr float kMost = 0.75f;
  const Box all{Vec2(0), Vec2(1)}, part = Grown(entry.seen.Joined(entry.seenBefore), kBeside);
  const Vec2 size = part.size();
  const bool isWorthIt = IsVast(picture, scale) && size.x * size.y < kMost;
  return _renderer->sharesMemory() && isWorthIt ? part : all;
}

// To draw a large picture takes many frames, and the game would stop while a camera comes nearer.
// So what was shown already stays until the new one is ready. A vast one is begun once the camera
// rests: on the way it would be drawn in sizes that nobody gets to see.
ScreenPainter::Texture* ScreenPainter::StandIn(const Picture& picture, Entry& entry, float scale,
                                               const Box& seen) {
  constexpr size_t kAtOnce = 2;
  constexpr int64_t kRest = 20;  // frames
  if (entry.wanted != scale) {
    if (entry.alsoWanted != scale) entry.since = _frame;
    entry.alsoWanted = std::exchange(entry.wanted, scale);
  }
  if (entry.textures.empty() || _frame == 0 || picture.path().empty()) return nullptr;
  const auto difference = [&](const Texture& texture) {
    const float steps = std::abs(std::log2(texture.scale / scale));
    return std::pair(!texture.Shows(seen), steps);
  };
  const auto nearest = std::min_element(
      entry.textures.begin(), entry.textures.end(),
      [&](const Texture& a, const Texture& b) { return difference(a) < difference(b); });
  if (nearest->scale * kCoarsest < scale || !nearest->Shows(seen)) return nullptr;
  if (IsVast(picture, scale) && _frame - entry.since < kRest) return &*nearest;

  const bool begun = std::any_of(_redrawing.begin(), _redrawing.end(),
                                 [&](const auto& each) { return each.picture.get() == &picture; });
  if (!begun && _redrawing.size() < kAtOnce) {
    const std::shared_ptr<const Picture> held = Picture::Load(picture.path());
    const Box known = PartToDraw(picture, entry, scale);
    auto drawn = std::async(std::launch::async,
                            [held, scale, known] { return TrimmedAt(*held, scale, known); });
    _redrawing.push_back({held, scale, known, std::move(drawn)});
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

// True once it is done.
bool ScreenPainter::HandOver(Redrawing& redrawing) {
  auto& [picture, scale, known, drawn, arriving] = redrawing;
  if (drawn.valid()) {
    TrimmedPicture ready = drawn.get();
    if (picture.use_count() > 1) arriving = Make(*picture, scale, std::move(ready));
    if (!arriving) return true;
  }
  if (!arriving->sheet->Arrive()) return false;
  arriving->used = _frame;
  arriving->known = known;
  Entry& entry = _entries[*picture->id()];
  arriving->sheet->covered = entry.covered > 0;
  auto& textures = entry.textures;
  for (Texture& texture : textures) {
    const bool isOld = texture.used < _frame || texture.scale == scale;
    if (!texture.isWhole() && isOld) Remove(texture);  // a part that was seen before
  }
  std::erase_if(textures, [](const Texture& texture) { return !texture.sheet; });
  textures.push_back(std::move(*arriving));
  return true;
}

std::optional<ScreenPainter::Texture> ScreenPainter::Make(const Picture& picture, float scale,
                                                          TrimmedPicture drawn) {
  if (drawn.pixels.width == 0) return std::nullopt;
  Texture made;
  made.scale = scale;
  made.version = picture.version();
  made.area = drawn.area;
  if (picture.sharpAtAnySize()) made.plain = OnlyColour(drawn.pixels);
  made.sheet = _renderer->Hold(std::move(drawn.pixels));
  if (!made.sheet) {
    LogError("No texture for ", picture.name(), ": ", SDL_GetError());
    return std::nullopt;
  }
  _bytes += made.bytes();
  return made;
}

void ScreenPainter::Update(Picture& picture, Texture& texture) {
  const Box changed = picture.ChangedSince(texture.version);
  const Pixels pixels = BlueFirst(picture.RenderPart(changed));
  texture.version = picture.version();
  texture.plain.reset();
  if (pixels.width > 0) _renderer->Change(*texture.sheet, changed.min, pixels);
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
  const Texture* texture =
      Find(picture, NeededScale(scales, part) * _density, Seen(corners, part, _size));
  if (!texture) return;
  const auto [piece, ofArea] = PieceIn(texture->area, corners, part);
  if (texture->plain) return Fill(piece, *texture->plain * colour);
  if (texture->sheet->premultiplied) {
    colour = {colour.r * colour.a, colour.g * colour.a, colour.b * colour.a, colour.a};
  }
  Add(texture->sheet.get(), piece, ofArea, colour);
}

void ScreenPainter::Fill(const Corners& corners, Colour colour) {
  if (colour.a > 0) Add(nullptr, corners, {Vec2(0), Vec2(1)}, colour);
}

void ScreenPainter::Add(Sheet* sheet, const Corners& corners, Box part, Colour colour) {
  if (!CanBeSeen(corners, _size)) return;
  const bool upright = corners[0].x == corners[1].x && corners[0].y == corners[3].y;
  Stroke stroke{sheet, corners, upright, part, ToneOf(colour), Clip()};
  for (Vec2& corner : stroke.corners) corner = Vec2(corner.x, _size.y - corner.y) * _density;
  _renderer->Draw(stroke);
}

void ScreenPainter::PushClip(Box pixels) {
  if (!_clips.empty()) pixels = pixels.Common(_clips.back());
  _clips.push_back(pixels);
}

void ScreenPainter::PopClip() {
  if (!_clips.empty()) _clips.pop_back();
}

std::optional<Box> ScreenPainter::Clip() const {
  if (_clips.empty()) return std::nullopt;
  const auto [min, max] = _clips.back();
  return Box{glm::round(Vec2(min.x, _size.y - max.y) * _density),
             glm::round(Vec2(max.x, _size.y - min.y) * _density)};
}

}  // namespace engine
