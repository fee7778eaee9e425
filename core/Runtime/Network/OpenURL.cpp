#include "core/Runtime/Network/OpenURL.h"

#include "core/Runtime/Services/JXTSettings.h"

namespace JXT {

void OpenURL::Click(PointerEvent&) {
  const bool overridden = Device::Platform() == Platform::IPhone && !overrideForIOS.empty();
  Device::OpenLink(overridden ? overrideForIOS : URL);
}

std::string OpenPolicyURL::GetURL() const {
  const JXTSettingsData& settings = JXTSettings::settings();
  if (Device::Platform() == Platform::IPhone) {
    return openTermsOfUse ? settings.ios_terms_url : settings.ios_policy_url;
  }
  return openTermsOfUse ? settings.android_terms_url : settings.android_policy_url;
}

void OpenPolicyURL::OnStarted() {
  if (GetURL().empty()) object().SetActive(false);
}

void OpenPolicyURL::Click(PointerEvent&) { Device::OpenLink(GetURL()); }

}  // namespace JXT
