#include "audio/Vibration.h"

#include "core/Runtime/Services/CatchedException.h"
#include "core/Runtime/Services/NextFrameCall.h"

namespace JXT {
namespace {

constexpr const char* kNativeClass = "com.vaverirera.nativevibration.Vibration";
constexpr const char* kEnabledKey = "vibroEnabled";

}  // namespace

bool Vibration::IsEnabled() {
  if (valid_state == State::Unknown) {
    valid_state = Store::GetInt(kEnabledKey, 1) == 1 ? State::Enabled : State::Disabled;
  }
  return valid_state == State::Enabled;
}

void Vibration::SetEnabled(bool enabled, bool save_settings) {
  if (save_settings) {
    Store::SetInt(kEnabledKey, enabled);
    NextFrameCall::SavePrefs();
  }
  if (valid_state != State::Invalid) valid_state = enabled ? State::Enabled : State::Disabled;
  OnVibroEnabled(enabled);
}

void Vibration::CallNative(const std::string& nameMethod, std::vector<Json> args) {
  if (!IsAllowPlatform(Device::Platform()) || !IsEnabled()) return;
  try {
    Plugins::CallStatic(kNativeClass, nameMethod, std::move(args));
  } catch (const Plugins::Missing&) {  // a device that can't shake
    valid_state = State::Invalid;
  } catch (...) {
    CatchedException::Log(Join("Vibration: ", kNativeClass, " class not found!\n"));
    valid_state = State::Invalid;
  }
}

}  // namespace JXT
