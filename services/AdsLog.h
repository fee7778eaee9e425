#pragma once

#include "core/Runtime/Services/JXTDebug.h"

namespace JXT {

// A plain line of the adverts: written only while they are being debugged.
template <class... Words>
void LogAds(const Words&... words) {
  JXTDebugExtensions::Log(JXTDebug::ADS, words...);
}

}  // namespace JXT
