#include "core/Runtime/Services/InAppReview.h"

#include "core/Runtime/GUI/WarningPanel.h"
#include "core/Runtime/Services/ConstSettings.h"
#include "core/Runtime/Services/JXTDebug.h"
#include "core/Runtime/Services/NextFrameCall.h"

namespace JXT::Services {

void InAppReview::Launch(Action<> callback) {
  const Ref<WarningPanel> progressPanel = WarningPanel::ShowPleaseWait();
  auto end = [progressPanel, callback](bool failed) {
    if (failed) OpenBrowser();
    if (progressPanel) progressPanel->HideMessage();
    callback();
  };
  try {
    Plugins::CallStatic("com.vaverirera.review.AppReviewBridge", "launch", {},
                        {nullptr, [end](const std::string& call, const std::vector<Json>&) {
                           end(call == "onFailed");
                         }});
  } catch (...) {
    JXTDebugExtensions::Exception(JXTDebug::SceneLoader, "Launch In-App review failed");
    NextFrameCall::Add({nullptr, [end] { end(true); }});
  }
}

void InAppReview::OpenBrowser() {
  const std::string link = ConstSettings::GetApplicationMarketURL();
  if (link.size() > 1) Device::OpenLink(link);
}

}  // namespace JXT::Services
