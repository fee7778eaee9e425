#include "core/Runtime/Utils/Utils.h"

#include <random>

#include "core/Runtime/Services/NextFrameCall.h"

namespace JXT::Utils {
namespace {

// A stored time: 100 ns units since the year 1 in the lower 62 bits, and above them what kind of
// time it is. The program writes universal time marked as local.
constexpr int kKindBit = 62;
constexpr uint64_t kLocal = 2;
constexpr uint64_t kTicksMask = (uint64_t{1} << kKindBit) - 1;
constexpr uint64_t kLastTick = 3155378975999999999;  // the year 9999 ends
constexpr int64_t kTicksInSecond = 10'000'000;
constexpr int64_t kSecondsUntil1970 = 62'135'596'800;

int64_t Ticks(const DateTime& date) {
  const auto milliseconds = std::llround(date.ToSeconds() * 1000);
  return (milliseconds + kSecondsUntil1970 * 1000) * (kTicksInSecond / 1000);
}

}  // namespace

void SetCurrentTimeToPref(std::string_view key) {
  const uint64_t stamp = static_cast<uint64_t>(Ticks(Time::Universal())) | kLocal << kKindBit;
  Store::SetText(key, std::to_string(static_cast<int64_t>(stamp)));
  NextFrameCall::SavePrefs();
}

bool HasTimePassed(std::string_view key, std::chrono::duration<double> delay, bool defVal) {
  const auto stamp = WholeTextAs<int64_t>(Store::GetText(key));
  if (!stamp) return defVal;

  const uint64_t ticks = static_cast<uint64_t>(*stamp) & kTicksMask;
  if (ticks > kLastTick) return defVal;
  const bool universal = static_cast<uint64_t>(*stamp) >> kKindBit != 0;
  const int64_t passed =
      Ticks(universal ? Time::Universal() : Time::Local()) - static_cast<int64_t>(ticks);
  return static_cast<double>(passed) > delay.count() * kTicksInSecond;
}

std::string GetUID() {
  std::string uid = Store::GetText("UID");
  if (!uid.empty()) return uid;
  std::random_device random;  // the game's own chance repeats with its seed
  for (int digit = 0; digit < 32; ++digit) {
    if (digit == 8 || digit == 12 || digit == 16 || digit == 20) uid += '-';
    uid += "0123456789abcdef"[random() % 16];
  }
  Store::SetText("UID", uid);
  NextFrameCall::SavePrefs();
  return uid;
}

std::string_view Trimmed(std::string_view text) {
  constexpr const char* kBlanks = " \t\r\n\v\f";
  const size_t first = text.find_first_not_of(kBlanks);
  if (first == std::string_view::npos) return "";
  return text.substr(first, text.find_last_not_of(kBlanks) - first + 1);
}

bool EqualIgnoringCase(std::string_view a, std::string_view b) {
  return LowerCase(a) == LowerCase(b);
}

std::string UnencodeHtml(std::string_view text) {
  std::string plain;
  while (true) {
    const size_t from = text.find("&#");
    const size_t to = from == std::string_view::npos ? from : text.find(';', from);
    if (to == std::string_view::npos) return plain.append(text);
    plain.append(text.substr(0, from));
    text.remove_prefix(to + 1);
  }
}

float GetAspectDelta(float min_aspect, float max_aspect) {
  const auto camera = Camera::Main();
  if (!camera) return 0;
  const auto [low, high] = std::minmax(min_aspect, max_aspect);
  return (std::clamp(camera->aspect(), low, high) - low) / (high - low);
}

Routine FadeAction(Ref<CanvasGroup> group, float target, float duration, Action<> callback,
                   bool toggle_object) {
  target = std::clamp(target, 0.0f, 1.0f);
  if (toggle_object && target > 0.99f) group->object().SetActive(true);
  if (duration > 0 && group->opacity() != target) {
    co_yield FadeTo(*group, target, duration).Eased(Ease::Linear).On(Clock::Real);
  } else {
    group->SetOpacity(target);
  }
  if (toggle_object && target < 0.01f) group->object().SetActive(false);
  callback();
}

}  // namespace JXT::Utils
