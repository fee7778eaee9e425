#include "core/Runtime/Network/NoInternetPlug.h"

#include "core/Runtime/Services/DelayedCallHandler.h"
#include "core/Runtime/Services/JXTSettings.h"

namespace JXT::Utility {

void NoInternetPlug::OnEnabled() {
  if (forAssetBundlesOnly && !JXTSettings::AllowedAssetBundles()) return;
  Refresh();
  action = DelayedCallHandler::InvokeRepeating({this, &NoInternetPlug::Refresh}, 1, false, false);
}

void NoInternetPlug::Refresh() {
  if (plug) plug->SetActive(Device::Reachability() == Reachability::None);
}

}  // namespace JXT::Utility
