#pragma once

#include "content/ContentPack.h"
#include "core/Runtime/GUI/WarningPanel.h"
#include "core/Runtime/Localisation/PackCache.h"
#include "core/Runtime/SceneManagement/Loadable.h"
#include "core/Runtime/Services/SafeEvent.h"
#include "engine/device/Web.h"

namespace JXT::AssetBundles {

// Loads one content pack once: a file beside the program, or from an https address, of which a copy
// is kept on disk for each version. It looks after the download itself: it waits for a network,
// gives up on a silent server, tries again, and turns to the second server when the first one
// fails.
class LoadAssetBundle : public LoadableObject {
 public:
  using Result = Action<Pack>;  // none if there was no way to get it

  explicit LoadAssetBundle(std::string bundle_url) : LoadableObject(std::move(bundle_url)) {}

  Hash128 bundle_hash;                    // the version; unset: that of all the project's packs
  bool allow_wait_connection = true;      // else, without a network, it ends at once
  bool allow_update_app_dialogue = true;  // a pack that the server lacks asks for a newer program
  int allowed_attempts = 3;               // after the first one
  static inline bool isUsingAlternativeServer = false;  // until the program ends

  void OnComplete(Result callback) { OnLoadDone += std::move(callback); }
  bool IsCached() const { return PackCache::IsCached(identifier(), bundle_hash); }
  void ClearAllCachedVersions() const { PackCache::RemoveOthers(identifier(), Hash128()); }
  Pack Load();  // a file beside the program, inside the call
  // Both give up what it is doing; it can be started again.
  void SetURL(std::string url);
  void Reset() { SetURL(identifier()); }

  float progress() const override;
  bool MayBeSilent() const override { return true; }
  void Dispose() override;  // nobody hears of a result any more

 protected:
  Routine GetInstruction() override;
  virtual bool IsUsable(const Pack&) const { return true; }  // else it is not kept on disk

 private:
  Routine Fetch();  // from the servers, as often as it may try
  void BreakLoad(Pack result);
  Pack Open(const std::string& file) const;
  Pack OpenCached();
  Pack Keep(const std::string& content);

  // The second server's address for the pack; empty if there is none.
  std::string AlternativeAddress() const;
  void UseAlternativeServer();
  Routine Download();  // one request, to its end or until the server has been silent for too long
  bool IsIncomplete() const;
  bool MayTryAgain(std::string failure);
  void HandleNotReachableMessage();

  SafeEvent<Pack> OnLoadDone;
  std::shared_ptr<WebRequest> request;
  std::string request_url;
  bool timed_out = false;
  int attempts_left = 0;
  std::string last_error;
  Ref<WarningPanel> panel;  // about the network, or a newer program
};

}  // namespace JXT::AssetBundles
