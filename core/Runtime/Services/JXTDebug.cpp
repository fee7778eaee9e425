#include "core/Runtime/Services/JXTDebug.h"

#include "core/Runtime/Services/CatchedException.h"
#include "core/Runtime/Services/JXTSettings.h"

namespace JXT::Utility {

void JXTDebugExtensions::Exception(JXTDebug area, std::string_view message) {
  CatchedException::Log(Join(GetTag(area), message));
}

std::string JXTDebugExtensions::GetTag(JXTDebug area) {
  return Join("JXT ", EnumName(area), " ► ");
}

bool JXTDebugExtensions::IsEnabled(JXTDebug area) {
  const Override byHand = debugMode[static_cast<size_t>(area)];
  if (byHand != Override::None) return byHand == Override::On;
  switch (area) {
    case JXTDebug::Audio:
      return JXTSettings::settings().audio_controller_debug;
    case JXTDebug::SceneLoader:
      return JXTSettings::settings().scene_loader_debug;
    case JXTDebug::Analytics:
      return false;
    default:
      return Device::DevelopmentBuild();
  }
}

}  // namespace JXT::Utility
