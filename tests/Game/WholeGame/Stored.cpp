#include "tests/Game/WholeGame/Stored.h"

#include <gtest/gtest.h>

#include "engine/drawing/Drawing.h"
#include "engine/drawing/PictureFile.h"

namespace Tavimor::WholeGame {

namespace {

const std::string kChanged = "build/changed/";
const std::string kTake = "\nIf it is right so: scripts/take-over";

// Of 255, by which a pixel may differ: half a step of what is stored, and what machines round.
constexpr int kRounding = 24;

// Leaves what can be taken over, or takes that away once all is as it was.
void Leave(const std::string& file, const std::string& content) {
  std::filesystem::create_directories(kChanged + "new");
  if (content.empty()) {
    std::filesystem::remove(kChanged + "new/" + file);
    std::filesystem::remove(kChanged + file);
  } else {
    WriteFile(kChanged + "new/" + file, content);
  }
}

// As a file, with 16 steps of each colour, which halves it.
std::string Stored(Pixels picture) {
  constexpr int kStep = 17;
  for (uint8_t& byte : picture.bytes)
    byte = static_cast<uint8_t>((byte + kStep / 2) / kStep * kStep);
  return EncodePicture(std::move(picture), PictureFormat::Png);
}

bool SamePixel(const uint8_t* a, const uint8_t* b) {
  for (int i = 0; i < 3; ++i) {
    if (std::abs(a[i] - b[i]) > kRounding) return false;
  }
  return true;
}

// What differs, in pixels from the upper left; empty if nothing does.
std::optional<Box> Difference(const Pixels& a, const Pixels& b) {
  std::optional<Box> area;
  for (int y = 0; y < a.height; ++y) {
    for (int x = 0; x < a.width; ++x) {
      if (SamePixel(a.At(x, y), b.At(x, y))) continue;
      const Box pixel{Vec2(x, y), Vec2(x + 1, y + 1)};
      if (!area) area = pixel;
      area = {glm::min(area->min, pixel.min), glm::max(area->max, pixel.max)};
    }
  }
  return area;
}

// The old picture to the left, the new one to the right, three times as large, with a frame around
// what differs.
Pixels SideBySide(const Pixels& before, const Pixels& now, Box area) {
  constexpr int kTimes = 3, kGap = 6;
  const int width = before.width * kTimes;
  Pixels both(2 * width + kGap, before.height * kTimes);
  std::ranges::fill(both.bytes, 255);
  const Vec2 from = area.min * Vec2(kTimes) - Vec2(2), to = area.max * Vec2(kTimes) + Vec2(1);
  for (int y = 0; y < both.height; ++y) {
    for (int x = 0; x < width; ++x) {
      const bool inside = x >= from.x && x <= to.x && y >= from.y && y <= to.y;
      const bool within = x > from.x && x < to.x && y > from.y && y < to.y;
      for (const auto& [picture, left] : {std::pair(&before, 0), {&now, width + kGap}}) {
        static constexpr uint8_t kPink[] = {255, 0, 160, 255};
        const uint8_t* pixel = picture->At(x / kTimes, y / kTimes);
        std::copy_n(inside && !within ? kPink : pixel, 4, both.At(left + x, y));
      }
    }
  }
  return both;
}

float Mean(const std::vector<int>& times) {
  return std::reduce(times.begin(), times.end(), 0.0f) / static_cast<float>(times.size());
}

// Of what comes rarely, one time more or less in each chance is a difference.
bool SameButForChance(const std::vector<int>& before, const std::vector<int>& now) {
  const auto [least, most] = std::ranges::minmax(before);
  const float margin =
      std::max(0.9f, 0.3f * static_cast<float>(most)) + 0.5f * static_cast<float>(most - least);
  const float mean = Mean(now);
  return mean >= static_cast<float>(least) - margin && mean <= static_cast<float>(most) + margin;
}

// Where a picture differs from the stored one; none if there is no stored one, which fails.
std::optional<Box> Change(const std::string& file, const Pixels& now) {
  const auto stored = ReadPicture(kStored + file);
  if (!stored) {
    Leave(file, Stored(now));
    ADD_FAILURE() << file << " is not stored yet" << kTake;
    return std::nullopt;
  }
  Pixels before = stored->Render(1);
  before.height = now.height;
  before.bytes.resize(now.bytes.size());  // a column of lines may have grown
  const auto area = Difference(before, now);
  Leave(file, area ? Stored(now) : "");
  if (area) WritePicture(kChanged + file, SideBySide(before, now, *area));
  return area;
}

}  // namespace

Look Look::Now(int width) {
  const Pixels screen = Screenshot();
  return {ScaledDown(screen, screen.width / width), Camera::Main()->view()};
}

void Compare(const std::string& name, const Look& look) {
  const auto area = Change(name + ".png", look.picture);
  if (!area) return;
  const Vec2 share = area->center() / Vec2(Look::kWidth, Look::kHeight);
  const Vec2 place = look.view.min + look.view.size() * Vec2(share.x, 1 - share.y);
  const auto rounded = [](float number) { return std::round(number * 10) / 10; };
  ADD_FAILURE() << Join(name, " looks different around ", rounded(place.x), ",", rounded(place.y),
                        ": see ", kChanged, name, ".png", kTake);
}

// They are stored as one picture, one below the other.
void Compare(const std::string& name, const std::vector<SpokenLine>& lines) {
  if (lines.empty()) return;
  Pixels column(SpokenLine::kWidth, 0);
  for (const SpokenLine& line : lines) {
    const Pixels& picture = line.look.picture;
    column.height += picture.height;
    column.bytes.insert(column.bytes.end(), picture.bytes.begin(), picture.bytes.end());
  }
  const auto area = Change(name + ".png", column);
  if (!area) return;
  const float share = area->min.y / static_cast<float>(column.height);
  const auto first = static_cast<size_t>(share * static_cast<float>(lines.size()));
  ADD_FAILURE() << Join(name, " look different from ", lines[first].name, " on: see ", kChanged,
                        name, ".png", kTake);
}

void Compare(const std::string& name, const Score& score) {
  const std::string file = name + ".txt";
  Score before;
  std::istringstream stored(ReadFile(kStored + file).value_or(""));
  for (std::string line; std::getline(stored, line);) before.push_back(line);
  std::string now;
  for (const std::string& line : score) now += line + "\n";
  Leave(file, before == score ? "" : now);
  if (before == score) return;

  const auto [old, anew] = std::ranges::mismatch(before, score);
  const auto told = [](const Score& all, auto line) {
    return line == all.end() ? "nothing" : *line;
  };
  ADD_FAILURE() << name << " sounds different: where " << told(before, old) << " began, "
                << told(score, anew) << " does, in line " << 1 + (anew - score.begin()) << " of "
                << kChanged << "new/" << file << kTake;
}

void Compare(const std::string& name, const Counts& counts) {
  const std::string file = name + ".txt";
  Counts before;
  std::istringstream stored(ReadFile(kStored + file).value_or(""));
  for (std::string line; std::getline(stored, line);) {
    std::istringstream words(line);
    std::string what;
    std::getline(words, what, ':');
    before[what] = {std::istream_iterator<int>(words), {}};
  }
  std::string all, differences;
  for (const auto& [what, times] : counts) {
    all += what + ":";
    for (const int each : times) all += Join(" ", each);
    all += "\n";
    before.try_emplace(what, 1, 0);
  }
  for (const auto& [what, times] : before) {
    const auto found = counts.find(what);
    const auto now = found == counts.end() ? std::vector{0} : found->second;
    if (SameButForChance(times, now)) continue;
    differences += Join("\n  ", what, " ", Mean(times), " times, now ", Mean(now));
  }
  Leave(file, differences.empty() ? "" : all);
  if (!differences.empty()) ADD_FAILURE() << name << ":" << differences << kTake;
}

}  // namespace Tavimor::WholeGame
