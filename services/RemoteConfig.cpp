#include "services/RemoteConfig.h"

#include "core/Runtime/SceneManagement/SceneLoaderBase.h"
#include "core/Runtime/Services/NextFrameCall.h"
#include "core/Runtime/Utils/Utils.h"
#include "engine/device/Clients.h"

namespace JXT::Services {
namespace {

struct KeyNotFound : std::out_of_range {
  explicit KeyNotFound(const std::string& key) : out_of_range("No remote value " + key) {}
};

class ConfigService : public Object, public RemoteConfig::IService {
 public:
  ConfigService() { remote().Activate({this, &ConfigService::Fetch}); }

  std::string identifier() const override { return "Remote Config update"; }
  bool isDone() const override { return _done; }
  std::string GetString(const std::string& key) const override {
    if (auto value = remote().Value(key)) return *value;
    throw KeyNotFound(key);
  }

 private:
  static RemoteSettings& remote() { return Clients::Get<RemoteSettings>(); }
  void Fetch() { remote().Fetch({this, &ConfigService::Activate}); }
  void Activate() { remote().Activate({this, &ConfigService::Finish}); }
  void Finish() {
    _done = true;
    NextFrameCall::Add({this, [this] { std::exchange(OnUpdated, {})(); }});
  }

  bool _done = false;
};

// Stands in where there is no client.
class InvalidService : public RemoteConfig::IService {
 public:
  std::string identifier() const override { return "RemoteConfig update"; }
  bool isDone() const override { return true; }
  std::string GetString(const std::string& key) const override { throw KeyNotFound(key); }
};

template <class T>
T ReadOr(T (RemoteConfig::IService::*read)(const std::string&) const, const std::string& key,
         T otherwise, bool throwOnNotFound) {
  try {
    return (*RemoteConfig::GetService().*read)(key);
  } catch (const KeyNotFound&) {
    if (throwOnNotFound) throw;
  } catch (const std::exception& error) {
    if (throwOnNotFound) throw;
    LogWarning("The remote value ", key, " is left out: ", error.what());
  }
  return otherwise;
}

}  // namespace

int RemoteConfig::IService::GetInt(const std::string& key) const {
  const std::string text = GetString(key);
  if (const auto number = WholeTextAs<int>(Utils::Trimmed(text))) return *number;
  throw std::invalid_argument("it is no whole number of 32 bits");
}

bool RemoteConfig::IService::GetBool(const std::string& key) const {
  const std::string text = LowerCase(Utils::Trimmed(GetString(key)));
  if (text == "true" || text == "1") return true;
  if (text == "false" || text == "0") return false;
  throw std::invalid_argument("it is neither true nor false");
}

Json RemoteConfig::IService::GetDictionary(const std::string& key) const {
  return ParseObject(GetString(key));
}

Routine RemoteConfig::IService::GetEnumerator() {
  while (!isDone()) co_yield NextFrame();
}

Json RemoteConfig::ParseObject(std::string_view text) {
  constexpr size_t kLongest = 64 * 1024;
  if (text.size() > kLongest) throw std::length_error(Join("it has ", text.size(), " bytes"));
  std::optional<Json> json = ParseJson(text);
  if (!json || !json->is_object()) throw std::invalid_argument("it is no JSON object");
  return std::move(*json);
}

const std::shared_ptr<RemoteConfig::IService>& RemoteConfig::GetService() {
  if (!service && Device::IsMobile()) {
    Guarded(nullptr, "RemoteConfig", [] { service = std::make_shared<ConfigService>(); });
  }
  if (!service) service = std::make_shared<InvalidService>();
  return service;
}

void RemoteConfig::Update(Action<> callback) {
  if (GetService()->isDone()) return callback();
  service->OnUpdated += std::move(callback);
}

void RemoteConfig::UpdateWhileSceneLoading() { SceneLoaderBase::AddLoadable(GetService()); }

std::string RemoteConfig::GetString(const std::string& key, std::string otherwise,
                                    bool throwOnNotFound) {
  return ReadOr(&IService::GetString, key, std::move(otherwise), throwOnNotFound);
}

int RemoteConfig::GetInt(const std::string& key, int otherwise, bool throwOnNotFound) {
  return ReadOr(&IService::GetInt, key, otherwise, throwOnNotFound);
}

bool RemoteConfig::GetBool(const std::string& key, bool otherwise, bool throwOnNotFound) {
  return ReadOr(&IService::GetBool, key, otherwise, throwOnNotFound);
}

Json RemoteConfig::GetDictionary(const std::string& key, Json otherwise, bool throwOnNotFound) {
  return ReadOr(&IService::GetDictionary, key, std::move(otherwise), throwOnNotFound);
}

}  // namespace JXT::Services
