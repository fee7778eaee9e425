#pragma once

#include "core/Runtime/SceneManagement/Loadable.h"

namespace JXT::Services {

class InAppUpdateLoadable;

// At the program's start the first scene change waits until the store has said whether there is an
// update to install, and shows its download.
class InAppUpdate {
 public:
  // How a platform's store is asked.
  class IPlatform {
   public:
    virtual ~IPlatform() = default;
    virtual void CheckForUpdates(InAppUpdateLoadable& loadable) = 0;
  };

 private:
  static void Init();
  static const Program::RunOnLoad kStart;
};

class InAppUpdateLoadable : public Object, public ILoadable {
 public:
  explicit InAppUpdateLoadable(std::unique_ptr<InAppUpdate::IPlatform> checker)
      : platform(std::move(checker)) {}

  void OnBeginLoadUpdate(int64_t totalBytes);
  void OnLoadProgressChanged(int64_t loadedBytes);

  std::string identifier() const override { return "Update application version"; }
  bool isDone() const override { return !isUpdateInProgress; }
  float progress() const override { return _progress; }
  std::string GetProgressBytesString() const override { return progressString; }
  Routine GetEnumerator() override;
  void Dispose() override { isUpdateInProgress = false; }

 private:
  std::unique_ptr<InAppUpdate::IPlatform> platform;
  bool isUpdateInProgress = true;  // the check or the download
  int64_t totalBytes = 0;
  float _progress = 0;
  std::string progressString = "...";
};

}  // namespace JXT::Services
