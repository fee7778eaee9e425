#include "engine/drawing/Textures.h"

#include <SDL_error.h>
#include <unistd.h>

#include "engine/base/Log.h"
#include "engine/drawing/Quality.h"

namespace engine {
namespace {

// What the textures may take altogether, as long as a single frame needs less: with other sizes of
// a picture, and with pictures that would have to be drawn anew, as closed eyes at the next blink.
constexpr size_t kMostBytes = 40 << 20, kMostWithHidden = 64 << 20;

// How much of a picture is held beside what is seen of it, as a share of that.
constexpr float kBeside = 0.05f;

// How many times finer a picture may have to be than one that stands in for it.
constexpr float kCoarsest = 4;

// Pixels for a unit of a picture that stands where the usual camera shows it: 1000 units are high.
float OwnScale() { return Screen::Size().y / 1000; }

// Half an octave lies between the sizes in which a sharp picture is drawn anew.
int StepFor(float scale) { return static_cast<int>(std::ceil(2 * std::log2(scale) - 0.05f)); }
float ScaleOf(int step) { return std::exp2(static_cast<float>(step) / 2); }

// How finely a picture must be drawn for a part of it that is shown at these scales. A slice of a
// frame is plain in the direction in which it is stretched, and its middle in both; so is whatever
// is blown up beyond any close-up.
float NeededScale(Vec2 scales, Box part) {
  constexpr float kClosest = 8;
  const bool sliceX = part.min.x > 0 && part.max.x < 1;
  const bool sliceY = part.min.y > 0 && part.max.y < 1;
  if (sliceX && sliceY) return std::min({scales.x, scales.y, OwnScale()});
  const float scale = sliceX ? scales.y : sliceY ? scales.x : std::max(scales.x, scales.y);
  return std::min(scale, kClosest * OwnScale());
}

// What the screen shows of a picture; a point or a line of it if it lies beside the screen.
Box Seen(const Corners& corners, const Box& part, Vec2 screen) {
  const auto [from, to] = Between(corners, {Vec2(0), screen}).value();
  return {part.min + glm::clamp(from, 0.0f, 1.0f) * part.size(),
          part.min + glm::clamp(to, 0.0f, 1.0f) * part.size()};
}

Box Grown(const Box& part, float share) {
  const Vec2 more = part.size() * share;
  return Box{part.min - more, part.max + more}.Common({Vec2(0), Vec2(1)});
}

std::optional<Colour> OnlyColour(const Pixels& blueFirst) {
  const auto& all = blueFirst.bytes;
  if (!std::equal(all.begin() + 4, all.end(), all.begin())) return std::nullopt;
  return Colour{all[2] / 255.0f, all[1] / 255.0f, all[0] / 255.0f, all[3] / 255.0f};
}

}  // namespace

const Texture* Textures::Of(Picture& picture, const Corners& corners, const Box& part,
                            Vec2 screen) {
  const Vec2 shown = glm::abs(part.size() * picture.size());
  const Vec2 right = corners[3] - corners[0], up = corners[1] - corners[0];
  const float area = std::abs(right.x * up.y - right.y * up.x);
  if (shown.x == 0 || shown.y == 0 || !(area > 1e-3f)) return nullptr;

  Entry& entry = EntryOf(picture);
  const Box seen = Seen(corners, part, screen);
  entry.See(seen, _frame);
  const Vec2 scales = Vec2(Length(right), Length(up)) / shown;
  const float scale = ScaleFor(picture, entry, NeededScale(scales, part) * _density);
  Texture* found = entry.Fitting(scale, seen);
  // A part is drawn anew before the view leaves it.
  if (!found || !found->Shows(Grown(seen, kBeside / 2))) {
    entry.Miss(scale, _frame);
    if (CanWait(picture)) {
      if (!found) found = entry.StandIn(scale, seen);
      if (found) Redraw(picture, entry, scale);
    }
  }
  if (!found) found = DrawAtOnce(picture, entry, scale, screen);
  if (!found) return nullptr;
  if (found->version != picture.version()) Update(picture, *found);
  found->used = _frame;
  // A whole one stays, too: it stands in for a part until the next part is there.
  Texture* whole = found->isWhole() ? nullptr : entry.Whole(found->scale);
  if (whole) whole->used = _frame;
  return found;
}

// The size in which a picture is held where this one is needed.
float Textures::ScaleFor(const Picture& picture, const Entry& entry, float needed) const {
  constexpr int kCovered = 60;    // frames
  constexpr float kShortest = 4;  // pixels
  if (!picture.sharpAtAnySize()) return 1;
  // Anchored at the screen, so that what stands there at its own size is drawn pixel by pixel.
  const float anchor = OwnScale() * _density;
  const float longest = std::max(picture.size().x, picture.size().y);
  const auto largest = static_cast<float>(_renderer.largest());
  const float scale =
      std::clamp(needed * Quality::sharpness(), kShortest / longest, largest / longest);
  int step = StepFor(scale / anchor);
  if (ScaleOf(step) * anchor * longest > largest) --step;
  const float held = ScaleOf(step) * anchor;
  // Where another room is played above this one, as in a close-up, it waits coarsely.
  return entry.covered > kCovered && IsVast(picture, held) ? held / 2 : held;
}

void Textures::Entry::See(const Box& part, int64_t frame) {
  if (const int64_t last = std::exchange(drawn, frame); last != frame) {
    seenBefore = last < 0 ? part : seen;
    seen = part;
  }
  seen = seen.Joined(part);  // it may be in several places
}

void Textures::Entry::Miss(float scale, int64_t frame) {
  if (wanted == scale) return;
  if (alsoWanted != scale) since = frame;
  alsoWanted = std::exchange(wanted, scale);
}

Texture* Textures::Entry::Fitting(float scale, const Box& part) {
  Texture* fitting = nullptr;
  for (Texture& texture : textures) {
    const float finer = texture.scale / scale;
    const bool fits = finer > 0.99f && finer < 1.42f && texture.Shows(part);
    if (fits || texture.target) fitting = &texture;
  }
  return fitting;
}

Texture* Textures::Entry::StandIn(float scale, const Box& part) {
  const auto difference = [&](const Texture& texture) {
    return std::pair(!texture.Shows(part), std::abs(std::log2(texture.scale / scale)));
  };
  const auto nearest = std::ranges::min_element(textures, {}, difference);
  if (nearest == textures.end()) return nullptr;
  return nearest->Shows(part) && nearest->scale * kCoarsest >= scale ? &*nearest : nullptr;
}

Texture* Textures::Entry::Whole(float scale) {
  Texture* whole = nullptr;
  for (Texture& texture : textures) {
    const bool isFiner = whole && texture.scale > whole->scale;
    if (texture.isWhole() && texture.scale * kCoarsest >= scale && !isFiner) whole = &texture;
  }
  return whole;
}

// Whether something may stand in for it while it is drawn from its file. A picture of the screen
// has only the first frame, in which all must be sharp.
bool Textures::CanWait(const Picture& picture) const {
  return _frame > 0 && picture.sharpAtAnySize() && !picture.path().empty();
}

// All of it, unless it is vast and the most of it lies beside the screen.
Box Textures::PartToDraw(const Picture& picture, const Entry& entry, float scale) const {
  constexpr float kMost = 0.75f;
  const Box all{Vec2(0), Vec2(1)}, part = Grown(entry.seen.Joined(entry.seenBefore), kBeside);
  const Vec2 size = part.size();
  const bool isWorthIt = IsVast(picture, scale) && size.x * size.y < kMost;
  return _renderer.sharesMemory() && isWorthIt ? part : all;
}

Texture* Textures::DrawAtOnce(const Picture& picture, Entry& entry, float scale, Vec2 screen) {
  // One that has more pixels than the screen begins coarser, so that others needn't wait for it.
  const Vec2 own = picture.size() * scale, most = screen * _density;
  if (CanWait(picture) && own.x * own.y > most.x * most.y) scale /= 2;
  // After the first frame all of it is drawn, so that something is there when the view moves on.
  const Box part = _frame > 0 ? Box{Vec2(0), Vec2(1)} : PartToDraw(picture, entry, scale);
  auto made = Make(picture, scale, part, TrimmedAt(picture, scale, part));
  if (!made) return nullptr;
  while (!made->sheet->Arrive()) {
  }
  return &entry.textures.emplace_back(std::move(*made));
}

// To draw a large picture takes many frames, and the game would stop while a camera comes nearer.
// So what was shown already stays until the new one is ready. A vast one is begun once the camera
// rests: on the way it would be drawn in sizes that nobody gets to see.
void Textures::Redraw(const Picture& picture, const Entry& entry, float scale) {
  constexpr size_t kAtOnce = 2;
  constexpr int64_t kRest = 20;  // frames
  if (IsVast(picture, scale) && _frame - entry.since < kRest) return;
  const auto isIt = [&](const Redrawing& each) { return each.picture.get() == &picture; };
  if (_redrawing.size() == kAtOnce || std::ranges::any_of(_redrawing, isIt)) return;
  const std::shared_ptr<const Picture> held = Picture::Load(picture.path());
  const Box part = PartToDraw(picture, entry, scale);
  auto drawn = std::async(std::launch::async, [held, scale, part] {
    // Where there is little power, the game goes first; this holds for the new thread alone.
    [[maybe_unused]] const int now = nice(5);
    return TrimmedAt(*held, scale, part);
  });
  _redrawing.push_back({held, scale, part, std::move(drawn)});
}

void Textures::TakeRedrawn() {
  const auto ready = std::ranges::find_if(_redrawing, [](const Redrawing& each) {
    return !each.drawn.valid() ||
           each.drawn.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
  });
  if (ready != _redrawing.end() && HandOver(*ready)) _redrawing.erase(ready);
}

// True once it is done.
bool Textures::HandOver(Redrawing& redrawing) {
  auto& [picture, scale, part, drawn, arriving] = redrawing;
  if (drawn.valid()) {
    TrimmedPicture ready = drawn.get();
    if (picture.use_count() > 1) arriving = Make(*picture, scale, part, std::move(ready));
    if (!arriving) return true;
  }
  if (!arriving->sheet->Arrive()) return false;
  Entry& entry = EntryOf(*picture);
  arriving->used = _frame;
  arriving->sheet->covered = entry.covered > 0;
  for (Texture& texture : entry.textures) {
    const bool isOld = texture.used < _frame || texture.scale == scale;
    if (!texture.isWhole() && isOld) Remove(texture);  // a part that was seen before
  }
  std::erase_if(entry.textures, [](const Texture& texture) { return !texture.sheet; });
  entry.textures.push_back(std::move(*arriving));
  return true;
}

std::optional<Texture> Textures::Make(const Picture& picture, float scale, const Box& part,
                                      TrimmedPicture drawn) {
  if (drawn.pixels.width == 0) return std::nullopt;
  Texture made;
  made.scale = scale;
  made.version = picture.version();
  made.area = drawn.area;
  made.known = part;
  if (picture.sharpAtAnySize()) made.plain = OnlyColour(drawn.pixels);
  made.sheet = _renderer.Hold(std::move(drawn.pixels));
  if (!made.sheet) {
    LogError("No texture for ", picture.name(), ": ", SDL_GetError());
    return std::nullopt;
  }
  _bytes += made.bytes();
  return made;
}

void Textures::Update(Picture& picture, Texture& texture) {
  const Box changed = picture.ChangedSince(texture.version);
  const Pixels pixels = BlueFirst(picture.RenderPart(changed));
  texture.version = picture.version();
  texture.plain.reset();
  if (pixels.width > 0) _renderer.Change(*texture.sheet, changed.min, pixels);
}

Sheet* Textures::Target(const Picture& picture) {
  Entry& entry = EntryOf(picture);
  if (entry.textures.empty()) {
    const Vec2 size = picture.size() * _density;
    Texture made;
    made.sheet = _renderer.MakeTarget(static_cast<int>(size.x), static_cast<int>(size.y));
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

void Textures::Tidy() {
  TakeRedrawn();
  for (auto at = _entries.begin(); at != _entries.end();) {
    Entry& entry = at->second;
    if (entry.picture.expired()) {
      for (Texture& texture : entry.textures) Remove(texture);
      at = _entries.erase(at);
      continue;
    }
    const bool seen = std::ranges::any_of(entry.textures, [&](const Texture& texture) {
      return texture.used == _frame && !texture.sheet->covered;
    });
    entry.covered = seen || entry.drawn < _frame ? 0 : entry.covered + 1;
    ++at;
  }
  if (_bytes > kMostBytes) MakeRoom();
  ++_frame;
}

// What this frame didn't need goes, the longest unused first.
void Textures::MakeRoom() {
  struct Unused {
    bool last;  // of its picture
    int64_t used;
    Texture* texture;
    auto operator<=>(const Unused&) const = default;
  };
  std::vector<Unused> unused;
  for (auto& [id, entry] : _entries) {
    int64_t latest = 0;
    for (const Texture& texture : entry.textures) latest = std::max(latest, texture.used);
    for (Texture& texture : entry.textures) {
      if (texture.used == _frame || texture.target) continue;
      unused.push_back({texture.used == latest, texture.used, &texture});
    }
  }
  std::ranges::sort(unused);
  for (const auto& [last, used, texture] : unused) {
    if (_bytes <= (last ? kMostWithHidden : kMostBytes)) break;
    Remove(*texture);
  }
  for (auto& [id, entry] : _entries) {
    std::erase_if(entry.textures, [](const Texture& texture) { return !texture.sheet; });
  }
}

void Textures::Remove(Texture& texture) {
  _bytes -= texture.bytes();
  _renderer.Forget(*texture.sheet);
  texture.sheet.reset();
}

Textures::Entry& Textures::EntryOf(const Picture& picture) {
  Entry& entry = _entries[*picture.id()];
  entry.picture = picture.id();
  return entry;
}

}  // namespace engine
