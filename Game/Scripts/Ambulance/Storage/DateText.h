#pragma once

#include "engine/Engine.h"

// Dates as the ambulance stores them: local time, to the second, written as the device's culture
// does: "12/31/2026 4:05:09 PM" in English and "31.12.2026 16:05:09" elsewhere.
namespace Tavimor::DateText {

constexpr double kHour = 3600;  // seconds

std::string Now();
// Seconds since 1970, from the text of any culture, as that may have changed since it was written.
std::optional<double> Read(const std::string& text);
// Until now; below 0 for a date to come.
std::optional<double> SecondsSince(const std::string& text);

}  // namespace Tavimor::DateText
