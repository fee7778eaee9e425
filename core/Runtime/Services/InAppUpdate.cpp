#include "core/Runtime/Services/InAppUpdate.h"

#include "core/Runtime/SceneManagement/SceneLoaderBase.h"
#include "core/Runtime/Services/JXTDebug.h"

namespace JXT::Services {
namespace {

class InAppUpdateAndroid : public InAppUpdate::IPlatform {
 public:
  void CheckForUpdates(InAppUpdateLoadable& loadable) override {
    Plugins::CallStatic(
        "com.vaverirera.appupdate.AppUpdateBridge", "check", {},
        {&loadable, [&loadable](const std::string& call, const std::vector<Json>& bytes) {
           if (call == "onSkippedAppUpdate") loadable.Dispose();
           if (call == "onBeginLoadAppUpdate") loadable.OnBeginLoadUpdate(bytes.at(0));
           if (call == "onLoadProgressAppUpdated") loadable.OnLoadProgressChanged(bytes.at(0));
         }});
  }
};

}  // namespace

const Program::RunOnLoad InAppUpdate::kStart(Program::Moment::BeforeFirstScene, 0, "InAppUpdate",
                                             &InAppUpdate::Init);

void InAppUpdate::Init() {
  SceneLoaderBase::AddLoadable(
      std::make_shared<InAppUpdateLoadable>(std::make_unique<InAppUpdateAndroid>()));
}

Routine InAppUpdateLoadable::GetEnumerator() {
  try {
    platform->CheckForUpdates(*this);
  } catch (...) {
    JXTDebugExtensions::Exception(JXTDebug::SceneLoader, "Check app version");
    Dispose();
  }
  while (isUpdateInProgress) co_yield NextFrame();
}

void InAppUpdateLoadable::OnBeginLoadUpdate(int64_t total) {
  totalBytes = total;
  _progress = 0;
}

void InAppUpdateLoadable::OnLoadProgressChanged(int64_t loadedBytes) {
  if (totalBytes <= 0) return;  // its size comes first
  _progress =
      static_cast<float>(static_cast<double>(loadedBytes) / static_cast<double>(totalBytes));
  progressString = LoadableObject::BytesToString(loadedBytes, totalBytes);
}

}  // namespace JXT::Services
