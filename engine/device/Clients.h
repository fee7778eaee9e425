#pragma once

#include <memory>
#include <optional>
#include <stdexcept>
#include <string>

#include "engine/base/Json.h"
#include "engine/base/Math.h"
#include "engine/scene/Answer.h"

// What lies outside the game. Each client, as it is written here, is the silent one of the desktop;
// one for a real service overrides it, and so do those that tests direct (ScriptedClients.h).
//
//   Clients::Get<Adverts>().Show(AdKind::Rewarded);
//
// Notifications, vibration, review and update are parts of the device that the game calls by name
// (Plugins in Device.h); SilentParts.cpp lists them with what they do on the desktop.

namespace engine {

enum class AdKind { Banner, Interstitial, Rewarded };
enum class BannerPosition {
  TopCenter,
  TopLeft,
  TopRight,
  BottomCenter,
  BottomLeft,
  BottomRight,
  MiddleCenter,
  MiddleLeft,
  MiddleRight,
  Undefined,
};

struct AdReport {
  enum class What { Loaded, LoadFailed, Impression, ShowFailed, Clicked, Rewarded, Closed };
  AdKind kind = AdKind::Banner;
  What what = What::Loaded;
  std::string text;      // why it failed; at an impression, the network that served it
  std::string creative;  // at an impression: which advert it was, if known
};

class Adverts {
 public:
  enum class Consent { Unknown, Accepted, Denied };
  enum class BannerShape { None, Standard, Adaptive, Wide };
  // What the game has been set up with at the service.
  struct Preset {
    int formats = 7;                         // allowed: banner 1, interstitial 2, rewarded 4
    BannerShape banner = BannerShape::None;  // one that the client shows by itself
    int managers = 1;                        // each has a debugger
  };
  struct NotSupported : std::runtime_error {
    using std::runtime_error::runtime_error;
  };
  // The game may change them at any time.
  struct Settings {
    bool debug = false;
    bool muted = false;
    bool forChildren = true;
    bool onReturn = false;  // also when the program comes back from the background
    Consent consent = Consent::Unknown;
    float interstitialInterval = 30;       // seconds, at least
    float bannerRefresh = 30;              // seconds
    bool interstitialForRewarded = false;  // may stand in for one that pays less
    // Handed on to the networks that ask for them.
    std::string dataProcessing, advertiserTracking;
  };

  virtual ~Adverts() = default;
  // `begun` hears what went wrong, or an empty text; `reports` all that happens from then on.
  // Throws where it can't begin at all.
  virtual void Begin(Answer<std::string> begun, Answer<AdReport> /*reports*/) { begun(""); }
  virtual bool Ready(AdKind) const { return false; }
  virtual void Show(AdKind) {}             // one over the whole screen
  virtual void MakeBanner(BannerShape) {}  // the game's own, switched off
  virtual void ShowBanner(bool /*shown*/) {}
  virtual void MoveBanner(BannerPosition) {}
  virtual Vec2 BannerSize() const { return Vec2(0); }  // pixels
  virtual void RestartInterval() {}                    // as if an interstitial had just closed
  virtual void OpenDebugger(int /*manager*/) {}
  virtual void CheckIntegration() {}
  virtual std::string Describe() const { return "No adverts"; }  // name and version

  Preset preset;
  Settings settings;
};

class RemoteSettings {
 public:
  virtual ~RemoteSettings() = default;
  virtual void Check(Answer<bool> usable) { usable(false); }
  virtual void Fetch(Answer<bool> fetched) { fetched(false); }
  virtual void Activate(Answer<> activated) { activated(); }  // what was fetched last, in any run
  virtual std::optional<std::string> Value(const std::string& /*key*/) const { return {}; }
};

class Analytics {
 public:
  // The service's own event for a screen that is seen, and its two fields.
  static constexpr const char *kScreenView = "ScreenView", *kScreenClass = "ScreenClass",
                              *kScreenName = "ScreenName";

  virtual ~Analytics() = default;
  // The fields are whole numbers, fractions and texts, in their order.
  virtual void Log(const std::string& /*event*/, const Json& /*fields*/) {}
};

struct SignInResult {
  enum class Outcome { SignedIn, Cancelled, Failed };
  Outcome outcome = Outcome::SignedIn;
  std::string text;  // the user's id, or why it failed
};

class SignIn {
 public:
  virtual ~SignIn() = default;
  virtual std::string User() const { return "desktop"; }  // empty: nobody is signed in
  virtual void Begin(Answer<SignInResult> done) { done({SignInResult::Outcome::SignedIn, User()}); }
};

class Attribution {
 public:
  virtual ~Attribution() = default;
  virtual bool Organic() const { return true; }  // the player came without a campaign
};

class AppStore {
 public:
  virtual ~AppStore() = default;
  virtual std::string Currency() const { return ""; }  // of the game's prices; empty: not known yet
};

namespace Clients {

template <class Client>
std::unique_ptr<Client>& Held() {
  static auto client = std::make_unique<Client>();
  return client;
}

template <class Client>
Client& Get() {
  return *Held<Client>();
}

// Puts one in the place of the silent one:
//
//   auto& adverts = Clients::Use<Adverts, ScriptedAdverts>();
template <class Client, class Other>
Other& Use() {
  auto other = std::make_unique<Other>();
  Other& used = *other;
  Held<Client>() = std::move(other);
  return used;
}

}  // namespace Clients
}  // namespace engine
