#include "Game/Scripts/Ambulance/Storage/DateText.h"

#include <cstdio>

namespace Tavimor::DateText {

std::string Now() {
  const DateTime now = Time::Local();
  char text[96];
  if (Device::Language().starts_with("en")) {
    std::snprintf(text, sizeof text, "%d/%d/%d %d:%02d:%02d %s", now.month, now.day, now.year,
                  (now.hour + 11) % 12 + 1, now.minute, now.second, now.hour < 12 ? "AM" : "PM");
  } else {
    std::snprintf(text, sizeof text, "%02d.%02d.%d %d:%02d:%02d", now.day, now.month, now.year,
                  now.hour, now.minute, now.second);
  }
  return text;
}

std::optional<double> Read(const std::string& text) {
  DateTime date;
  char half = 0;
  if (std::sscanf(text.c_str(), "%2d/%2d/%4d %2d:%2d:%2d %c", &date.month, &date.day, &date.year,
                  &date.hour, &date.minute, &date.second, &half) >= 6) {
    if (half) date.hour = date.hour % 12 + (half == 'P' ? 12 : 0);
  } else if (std::sscanf(text.c_str(), "%2d.%2d.%4d %2d:%2d:%2d", &date.day, &date.month,
                         &date.year, &date.hour, &date.minute, &date.second) != 6) {
    return std::nullopt;
  }
  if (date.month < 1 || date.month > 12) return std::nullopt;
  // A 31st of April comes back as another day.
  const double seconds = date.ToSeconds();
  return DateTime::FromSeconds(seconds) == date ? std::optional(seconds) : std::nullopt;
}

std::optional<double> SecondsSince(const std::string& text) {
  const auto then = Read(text);
  return then ? std::optional(Time::Local().ToSeconds() - *then) : std::nullopt;
}

}  // namespace Tavimor::DateText
