#pragma once

#include <map>
#include <set>
#include <utility>
#include <vector>

#include "engine/device/Clients.h"
#include "engine/device/Device.h"

// Clients that do what a test tells them, and note what the game asked of them.

namespace engine {

struct ScriptedAdverts : Adverts {
  std::string error;  // what Begin answers
  std::set<AdKind> ready;
  std::vector<AdKind> shown;
  bool banner = false;
  BannerPosition position = BannerPosition::Undefined;
  int restarts = 0;
  Answer<AdReport> report;  // report({AdKind::Rewarded, AdReport::What::Closed});

  void Begin(Answer<std::string> begun, Answer<AdReport> reports) override {
    report = std::move(reports);
    begun(error);
  }
  bool Ready(AdKind kind) const override { return ready.contains(kind); }
  void Show(AdKind kind) override { shown.push_back(kind); }
  void ShowBanner(bool now) override { banner = now; }
  void MoveBanner(BannerPosition now) override { position = now; }
  Vec2 BannerSize() const override { return {640, 100}; }
  void RestartInterval() override { ++restarts; }

  // The advert that was shown last ends, watched to its reward or not.
  void Close(bool rewarded = false) {
    if (rewarded) report({shown.back(), AdReport::What::Rewarded, "", ""});
    report({shown.back(), AdReport::What::Closed, "", ""});
  }
};

struct ScriptedRemoteSettings : RemoteSettings {
  bool usable = true, reachable = true;
  std::map<std::string, std::string> values, fetched;  // the current ones, and the server's

  void Check(Answer<bool> answer) override { answer(usable); }
  void Fetch(Answer<bool> answer) override { answer(reachable); }
  void Activate(Answer<> activated) override {
    if (reachable) values = fetched;
    activated();
  }
  std::optional<std::string> Value(const std::string& key) const override {
    const auto found = values.find(key);
    return found == values.end() ? std::nullopt : std::optional(found->second);
  }
};

struct ScriptedAnalytics : Analytics {
  std::vector<std::pair<std::string, Json>> events;

  void Log(const std::string& event, const Json& fields) override {
    events.emplace_back(event, fields);
  }
};

struct ScriptedSignIn : SignIn {
  std::string user;
  std::vector<SignInResult> results;  // one for each try; after them, it goes on as it is
  Answer<SignInResult> waiting;

  std::string User() const override { return user; }
  void Begin(Answer<SignInResult> done) override {
    waiting = std::move(done);
    if (results.empty()) return;
    waiting(results.front());
    results.erase(results.begin());
  }
};

struct ScriptedAttribution : Attribution {
  bool organic = false;
  bool Organic() const override { return organic; }
};

struct ScriptedAppStore : AppStore {
  std::string currency;
  std::string Currency() const override { return currency; }
};

// A part of the device that is called by name.
struct ScriptedPart {
  std::vector<std::pair<std::string, std::vector<Json>>> calls;  // function and arguments
  std::map<std::string, Json> results;                           // by function
  Plugins::Listener listener;                                    // the last caller's

  ScriptedPart(const std::string& type, const std::vector<std::string>& functions) {
    for (const std::string& function : functions) {
      Plugins::Register(type, function, [this, function](auto& arguments, auto& caller) {
        calls.emplace_back(function, arguments);
        listener = caller;
        return results[function];
      });
    }
  }
  ScriptedPart(const ScriptedPart&) = delete;
  ScriptedPart& operator=(const ScriptedPart&) = delete;
};

}  // namespace engine
