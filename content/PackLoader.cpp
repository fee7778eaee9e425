#include "content/PackLoader.h"

#include <charconv>

#include "content/BundlesManager.h"
#include "core/Runtime/GUI/ServiceMessage.h"
#include "core/Runtime/Localisation/PathInfo.h"
#include "core/Runtime/Network/NetworkReachabilityHandler.h"
#include "core/Runtime/SceneManagement/SceneLoaderBase.h"
#include "core/Runtime/Services/AnalyticsManager.h"
#include "core/Runtime/Services/JXTDebug.h"
#include "core/Runtime/Utils/Utils.h"

namespace JXT::AssetBundles {
namespace {

constexpr const char* analyticsTable = "asset_bundle";
constexpr float kPause = 3;             // seconds before it tries again
constexpr float kMorePatience = 5;      // seconds above the time-out until a silent server is left
constexpr float kNever = 1e9f;          // seconds
constexpr size_t kLargest = 128 << 20;  // bytes of a pack

void Report(const std::string& what) {
  AnalyticsManager::Log(AnalyticsEvents::DownloadFromServer, analyticsTable, what);
}

const char* Answer(bool yes) { return yes ? "True" : "False"; }

std::string Replaced(std::string text, const std::string& from, const std::string& to) {
  if (from.empty()) return text;
  for (size_t at = 0; (at = text.find(from, at)) != std::string::npos; at += to.size()) {
    text.replace(at, from.size(), to);
  }
  return text;
}

}  // namespace

Routine LoadAssetBundle::GetInstruction() {
  if (!bundle_hash.isValid()) {
    bundle_hash = Hash128::FromNumber(JXTSettings::settings().global_assets_version());
  }
  co_yield NextFrame();  // receivers are never called by who starts it
  if (!IsValidURL()) {
    JXTDebugExtensions::Log(JXTDebug::AssetBundles, "Start Local load: ", identifier());
    BreakLoad(Open(identifier()));
    co_return;
  }

  JXTDebugExtensions::Log(JXTDebug::AssetBundles, "Start Load: ", identifier(),
                          " Cached: ", Answer(IsCached()));
  if (auto cached = OpenCached()) {
    BreakLoad(std::move(cached));
    co_return;
  }
  if (PackCache::FileName(identifier()).empty()) {
    JXTDebugExtensions::Error(JXTDebug::AssetBundles,
                              "A pack can't have this name: ", identifier());
    BreakLoad(nullptr);
    co_return;
  }
  if (!allow_wait_connection && Device::Reachability() == Reachability::None) {
    JXTDebugExtensions::Log(JXTDebug::AssetBundles, "Skip Load: ", identifier(),
                            " Not Reachable network");
    BreakLoad(nullptr);
    co_return;
  }
  if (allow_wait_connection) {
    co_yield NetworkReachabilityHandler::WaitAllowLoading(
        [this] { return allow_wait_connection; },
        [this] {
          return loadMode() == LoadMode::LoadForNextScene && SceneLoaderBase::IsLoadingLevel();
        });
  }

  Report("Started");
  co_yield Fetch();
}

Routine LoadAssetBundle::Fetch() {
  attempts_left = allowed_attempts;
  bool was_incomplete = false;
  while (true) {
    co_yield Download();
    std::string failure = Join(request->error(), "|Code:", request->status());
    if (timed_out) {
      failure = "Timeout";
    } else if (request->status() == 404) {
      if (!allow_update_app_dialogue || !Device::IsMobile()) break;
      // Only a newer program can go on from here.
      ServiceMessage::Hide();
      Report("Not found " + request_url);
      panel = WarningPanel::ShowUpdateApplication();
      co_yield Until([] { return false; });
    } else if (IsIncomplete() && !std::exchange(was_incomplete, true)) {
      JXTDebugExtensions::Log(JXTDebug::AssetBundles, "Bundle was loaded not fully: ", request_url,
                              ":", request->received(), "/", content_length);
      Report("Not fully downloaded");
      continue;
    } else if (request->succeeded()) {
      JXTDebugExtensions::Log(JXTDebug::AssetBundles, "Complete: ", request_url, " Cached: False");
      if (auto pack = Keep(request->body())) {
        Report("Done");
        PathInfo::ClearOtherCachedVersions(identifier(), bundle_hash);
        BreakLoad(std::move(pack));
        co_return;
      }
      failure = Join("Bundle is Null|Code:", request->status());
    } else if (!isUsingAlternativeServer && !AlternativeAddress().empty()) {
      UseAlternativeServer();
      continue;
    }
    request = nullptr;
    if (!MayTryAgain(std::move(failure))) break;
    co_yield RealSeconds(kPause);
  }
  BreakLoad(nullptr);
}

// --- The result ---

void LoadAssetBundle::BreakLoad(Pack result) {
  ServiceMessage::Hide();
  if (panel) panel->HideMessage();
  request = nullptr;
  if (!OnLoadDone) {
    JXTDebugExtensions::Error(JXTDebug::AssetBundles, "Load '", PackCache::FileName(identifier()),
                              "' bundle has no receiver for OnComplete callback.");
  }
  OnLoadDone.InvokeAndClear(std::move(result));
}

Pack LoadAssetBundle::Open(const std::string& file) const {
  const Pack pack = ContentPack::Open(file, PackCache::FileName(identifier()));
  return pack && IsUsable(pack) ? pack : nullptr;
}

Pack LoadAssetBundle::OpenCached() {
  if (!IsCached()) return nullptr;
  auto pack = Open(PackCache::PathOf(identifier(), bundle_hash));
  if (!pack) PackCache::Remove(identifier(), bundle_hash);
  return pack;
}

Pack LoadAssetBundle::Keep(const std::string& content) {
  if (bundle_hash.IsOfContent() && Utils::Md5Sum(content) != bundle_hash.ToString()) {
    JXTDebugExtensions::Error(JXTDebug::AssetBundles,
                              "The manifest tells of another content: ", request_url);
    MainManifest::Outdate();
    return nullptr;
  }
  const std::string file = PackCache::PathOf(identifier(), bundle_hash);
  const std::string download = file + ".download";
  std::error_code error;
  if (WriteFile(download, content) && Open(download))
    std::filesystem::rename(download, file, error);
  std::filesystem::remove(download, error);
  return OpenCached();
}

Pack LoadAssetBundle::Load() {
  const Pack pack = Open(identifier());
  auto receivers = std::exchange(OnLoadDone, {});
  Dispose();
  receivers.InvokeAndClear(pack);
  return pack;
}

void LoadAssetBundle::SetURL(std::string url) {
  if (request) std::exchange(request, nullptr)->Abort();
  if (panel) std::exchange(panel, nullptr)->HideMessage();
  last_error.clear();
  Restart(std::move(url));
}

void LoadAssetBundle::Dispose() {
  if (request) request->Abort();
  if (panel) panel->HideMessage();
  OnLoadDone.Clear();
  LoadableObject::Dispose();
}

float LoadAssetBundle::progress() const {
  if (isDone()) return 1;
  return request ? request->progress() : 0;
}

// --- The download ---

Routine LoadAssetBundle::Download() {
  const auto patience = static_cast<float>(JXTSettings::settings().asset_bundle_request_timeout);
  WebRequest::Options options;
  options.connectTimeout = patience;
  options.stallTimeout = kNever;  // the watch below has the game's clock
  options.largest = kLargest;
  request_url = isUsingAlternativeServer ? AlternativeAddress() : "";
  if (request_url.empty()) request_url = identifier();
  request = WebRequest::Get(request_url, options);

  timed_out = false;
  content_length = 0;
  int64_t received = 0;
  double since = Time::RealNow();
  while (!request->done() && !timed_out) {
    co_yield NextFrame();
    const std::string length = request->Header("Content-Length");
    std::from_chars(length.data(), length.data() + length.size(), content_length);
    HandleNotReachableMessage();
    if (std::exchange(received, request->received()) != request->received()) {
      since = Time::RealNow();
    }
    timed_out = !request->done() && Time::RealNow() - since > patience + kMorePatience;
  }
  if (timed_out) request->Abort();
}

bool LoadAssetBundle::IsIncomplete() const {
  return request->status() == 200 && request->received() < content_length;
}

std::string LoadAssetBundle::AlternativeAddress() const {
  const auto* settings = BundlesManager::settings();
  if (!settings || settings->global_bundle_storage_alernativePath.empty()) return "";
  std::string address = Replaced(identifier(), JXTSettings::settings().global_bundle_storage_path,
                                 settings->global_bundle_storage_alernativePath);
  return IsValidURL(address) && address != identifier() ? address : "";
}

void LoadAssetBundle::UseAlternativeServer() {
  isUsingAlternativeServer = true;
  JXTDebugExtensions::Error(
      JXTDebug::AssetBundles,
      "Change server from: ", JXTSettings::settings().global_bundle_storage_path,
      " to: ", BundlesManager::settings()->global_bundle_storage_alernativePath);
  Report("Change server");
}

// Each failure costs an attempt; where nobody waits for the network, two.
bool LoadAssetBundle::MayTryAgain(std::string failure) {
  if (failure.empty()) failure = "Skip on lost connection";
  for (int cost = allow_wait_connection && Device::IsMobile() ? 1 : 2; cost > 0; --cost) {
    JXTDebugExtensions::Error(JXTDebug::AssetBundles, "Load error: ", failure,
                              ". URL: ", identifier());
    if (failure != last_error) Report(failure);
    if (attempts_left <= 0) return false;
    --attempts_left;
    JXTDebugExtensions::Log(JXTDebug::AssetBundles, "Attempts left:", attempts_left);
    last_error = failure;
  }
  return true;
}

// Tells why the screen stays dark while the network is gone.
void LoadAssetBundle::HandleNotReachableMessage() {
  if (!last_error.empty()) return;
  const bool wanted =
      SceneLoaderBase::IsLoadingLevel() && Device::Reachability() == Reachability::None;
  if (wanted && !panel) {
    panel = NetworkReachabilityHandler::ShowWaiting();
  } else if (!wanted && panel) {
    panel->HideMessage();
    panel = nullptr;
  }
}

}  // namespace JXT::AssetBundles
