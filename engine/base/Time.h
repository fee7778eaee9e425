#pragma once

#include <cstdint>

namespace engine {

// A day and hour as a clock on the wall shows it.
struct DateTime {
  int year = 1, month = 1, day = 1;
  int hour = 0, minute = 0, second = 0, millisecond = 0;

  static DateTime FromSeconds(double sinceYear1970);
  double ToSeconds() const;  // since the start of 1970
  bool operator==(const DateTime&) const = default;
};

// The engine's clock. Headless it stands still until it is told to advance.
namespace Time {
double Now();      // seconds of game time since the program's start
float Delta();     // this frame's share of it
double RealNow();  // the same two, whatever the time scale is
float RealDelta();
int64_t Frame();  // number of frames since the start

float Scale();
void SetScale(float scale);  // 0 stops game time and physics

constexpr float kPhysicsStep = 0.02f;
constexpr float kLongestFrame = 0.1f;  // a longer one counts as this

DateTime Local();
DateTime Universal();
void SetLocal(const DateTime& date);  // for tests; it runs on from there
void FollowDevice();  // from here on the date is the device's, also after a sleep: for the window

void Advance(float seconds);  // the world's frame alone calls this
}  // namespace Time

}  // namespace engine
