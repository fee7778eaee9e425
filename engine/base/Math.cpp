#include "engine/base/Math.h"

#include <charconv>

#include "engine/base/Action.h"

namespace engine {

Vec2 Turned(Vec2 v, float degrees) {
  const float angle = degrees * kPi / 180, c = std::cos(angle), s = std::sin(angle);
  return {v.x * c - v.y * s, v.x * s + v.y * c};
}

Vec3 MoveTowards(Vec3 value, Vec3 target, float step) {
  const Vec3 way = target - value;
  const float length = Length(way);
  return length <= step ? target : value + way * (step / length);
}

float Wrapped(float degrees) {
  const float wrapped = std::fmod(degrees, 360.0f);
  return wrapped < 0 ? std::fmod(wrapped + 360, 360.0f) : wrapped;
}

float ShortestTurn(float from, float to) {
  const float turn = Wrapped(to - from);
  return turn > 180 ? turn - 360 : turn;
}

bool Colour::Parse(std::string_view text, Colour& into) {
  if ((text.size() != 7 && text.size() != 9) || text[0] != '#') return false;
  float parts[4] = {1, 1, 1, 1};
  for (size_t i = 0; i < text.size() / 2; ++i) {
    const char* digits = text.data() + 1 + i * 2;
    unsigned value = 0;
    if (std::from_chars(digits, digits + 2, value, 16).ptr != digits + 2) return false;
    parts[i] = static_cast<float>(value) / 255;
  }
  into = {parts[0], parts[1], parts[2], parts[3]};
  return true;
}

Colour Colour::Hex(std::string_view text) {
  Colour colour;
  Parse(text, colour);
  return colour;
}

namespace Random {
namespace {
struct Chance {
  uint64_t seed = 20;
  std::unordered_map<std::string, uint64_t> sources;  // by the name of who draws
};
Chance& All() {
  static Chance chance;
  return chance;
}

// Each bit of it depends on all that went in.
uint64_t Mixed(uint64_t bits) {
  bits = (bits ^ bits >> 30) * 0xbf58476d1ce4e5b9;
  bits = (bits ^ bits >> 27) * 0x94d049bb133111eb;
  return bits ^ bits >> 31;
}

uint64_t Draw() {
  const Object* owner = RunningAs::Now();
  const std::string name = owner ? owner->Describe() : "";
  const auto [source, isNew] = All().sources.try_emplace(name, All().seed);
  if (isNew) {
    for (const char letter : name)
      source->second = Mixed(source->second + static_cast<uint8_t>(letter));
  }
  return Mixed(source->second += 0x9e3779b97f4a7c15);
}
}  // namespace

void Seed(uint64_t seed) { All() = {Mixed(seed), {}}; }

int Range(int from, int to) {
  if (to <= from) return from;
  const auto span = static_cast<uint64_t>(static_cast<int64_t>(to) - from);
  return static_cast<int>(from + static_cast<int64_t>(Draw() % span));
}

float Value() { return static_cast<float>(static_cast<double>(Draw() >> 11) / ((1ull << 53) - 1)); }

float Range(float from, float to) { return from + (to - from) * Value(); }

Vec2 InUnitCircle() {
  const float radius = std::sqrt(Value());
  return Turned({radius, 0}, Range(0.0f, 360.0f));
}
}  // namespace Random

}  // namespace engine
