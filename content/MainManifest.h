#pragma once

#include "content/PackLoader.h"
#include "core/Runtime/Localisation/Language.h"

namespace JXT::AssetBundles {

// What the manifest decides.
enum class ManifestLogic {
  Disabled = 1,          // nothing; it isn't fetched
  CheckLanguages = 2,    // which languages the game has
  CheckHashVersion = 4,  // which version of each pack is loaded
  CheckAll = 6,
};
inline bool HasState(ManifestLogic current, ManifestLogic valid) {
  return (static_cast<int>(current) & static_cast<int>(valid)) == static_cast<int>(valid);
}

// The packs on the server, each with the sum of its content.
struct PackList {
  std::vector<std::pair<std::string, Hash128>> packs;

  Hash128 HashOf(std::string_view name) const;                    // unset for an unknown one
  static std::shared_ptr<const PackList> Read(const Pack& pack);  // none if it is malformed
};
using Manifest = std::shared_ptr<const PackList>;

// Loads the manifest, which is a small pack itself.
class LoadManifestBundle : public LoadAssetBundle {
 public:
  using Result = Action<Manifest>;

  // The project keeps one of up to 15 numbered versions. With `refresh` the next one is loaded, and
  // the present one serves if that can't be had.
  explicit LoadManifestBundle(bool refresh);

  static std::string GetMainManifestURL();
  void OnComplete(Result callback) { OnManifestDone += std::move(callback); }

 private:
  bool IsUsable(const Pack& pack) const override { return PackList::Read(pack) != nullptr; }
  void OnBundleLoadDone(Pack bundle);

  bool refresh;
  SafeEvent<Manifest> OnManifestDone;
};

// The manifest of all packs, fetched at the program's start and kept for some days.
class MainManifest {
 public:
  enum class State { Empty, Unloaded, Loaded, NotFound };
  static constexpr const char* timeCheckManifestPref = "MainManifestLastTime";
  static constexpr const char* lastManifestCachePref = "MainManifestCacheVersion";

  static inline Manifest instance;  // none while there is none
  static State GetState() { return manifest_state; }
  static bool IsEnabledManifestLogic();

  // Answers at once if it is known, or known to be missing; then there is no loader.
  static std::shared_ptr<LoadManifestBundle> GetManifest(Action<Manifest> result_call,
                                                         bool force_up_version = false);
  static void Unload();
  static void Outdate();  // the next start of the program fetches another one

  static void UpdateAvailableLanguagesList(Manifest manifest);
  // Those that ship with the program, then those of the packs; names that are no language go into
  // the other list.
  static std::vector<Languages::Language> GetAvailableInManifes(
      const PackList& manifest, std::vector<std::string>* not_localized_result = nullptr);

 private:
  static void BufferManifest(Manifest manifest);
  static bool IsOld();

  static inline State manifest_state = State::Empty;
  static inline std::shared_ptr<LoadManifestBundle> loader;
};

}  // namespace JXT::AssetBundles
