#include "engine/base/Time.h"

#include <algorithm>
#include <chrono>
#include <cmath>
#include <ctime>

namespace engine {
namespace {

struct Clock {
  double now = 0, realNow = 0;
  float delta = 0, realDelta = 0, scale = 1;
  int64_t frame = 0;
  double localOffset = 0;  // local date in seconds, less the real clock's
  double zoneOffset = 0;   // local less universal time
  bool followsDevice = false;

  Clock() { ReadDevice(); }

  void ReadDevice() {
    const auto now = std::chrono::system_clock::now();
    const std::time_t whole = std::chrono::system_clock::to_time_t(now);
    std::tm local{};
    tzset();  // the device may have come to another zone
    localtime_r(&whole, &local);
    zoneOffset = static_cast<double>(local.tm_gmtoff);
    localOffset =
        std::chrono::duration<double>(now.time_since_epoch()).count() + zoneOffset - realNow;
  }

  double Local() {
    if (followsDevice) ReadDevice();
    return localOffset + realNow;
  }
};

Clock& TheClock() {
  static Clock clock;
  return clock;
}

}  // namespace

DateTime DateTime::FromSeconds(double since) {
  using namespace std::chrono;
  const auto whole = milliseconds(static_cast<int64_t>(std::floor(since * 1000 + 0.5)));
  const sys_days day = floor<days>(sys_time<milliseconds>(whole));
  const year_month_day date(day);
  const hh_mm_ss hour(whole - day.time_since_epoch());
  return {static_cast<int>(date.year()),
          static_cast<int>(static_cast<unsigned>(date.month())),
          static_cast<int>(static_cast<unsigned>(date.day())),
          static_cast<int>(hour.hours().count()),
          static_cast<int>(hour.minutes().count()),
          static_cast<int>(hour.seconds().count()),
          static_cast<int>(hour.subseconds().count())};
}

double DateTime::ToSeconds() const {
  using namespace std::chrono;
  const sys_days date = std::chrono::year(year) / month / day;
  return static_cast<double>(date.time_since_epoch().count()) * 86400 + hour * 3600 + minute * 60 +
         second + millisecond / 1000.0;
}

namespace Time {
double Now() { return TheClock().now; }
float Delta() { return TheClock().delta; }
double RealNow() { return TheClock().realNow; }
float RealDelta() { return TheClock().realDelta; }
int64_t Frame() { return TheClock().frame; }
float Scale() { return TheClock().scale; }
void SetScale(float scale) { TheClock().scale = std::max(0.0f, scale); }

DateTime Local() { return DateTime::FromSeconds(TheClock().Local()); }
DateTime Universal() {
  const double local = TheClock().Local();
  return DateTime::FromSeconds(local - TheClock().zoneOffset);
}
void SetLocal(const DateTime& date) {
  TheClock().followsDevice = false;
  TheClock().localOffset = date.ToSeconds() - RealNow();
}
void FollowDevice() { TheClock().followsDevice = true; }

void Advance(float seconds) {
  Clock& clock = TheClock();
  clock.realDelta = std::clamp(seconds, 0.0f, kLongestFrame);
  clock.delta = clock.realDelta * clock.scale;
  clock.realNow += clock.realDelta;
  clock.now += clock.delta;
  ++clock.frame;
}
}  // namespace Time

}  // namespace engine
