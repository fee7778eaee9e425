#pragma once

#include "core/Runtime/SceneManagement/Loadable.h"

namespace JXT::Services {

// Single values that are set from afar. At its first use it takes up those of the last run, and
// then fetches the current ones; a read gives whichever are there.
class RemoteConfig {
 public:
  // Done when the current values have been asked for, whatever came of it.
  class IService : public ILoadable {
   public:
    Event<> OnUpdated;

    // Each throws where the key is missing, or its value is of another kind.
    virtual std::string GetString(const std::string& key) const = 0;
    int GetInt(const std::string& key) const;
    bool GetBool(const std::string& key) const;
    Json GetDictionary(const std::string& key) const;

    float progress() const override { return isDone() ? 1 : 0; }
    Routine GetEnumerator() override;
    void Dispose() override {}
  };

  static bool IsUpdated() { return service && service->isDone(); }
  static void Update(Action<> callback);  // calls it at once if the values are up to date
  static void UpdateWhileSceneLoading();  // the next scene change waits for them
  static const std::shared_ptr<IService>& GetService();

  static std::string GetString(const std::string& key, std::string otherwise = "",
                               bool throwOnNotFound = false);
  static int GetInt(const std::string& key, int otherwise = 0, bool throwOnNotFound = false);
  static bool GetBool(const std::string& key, bool otherwise = false, bool throwOnNotFound = false);
  static Json GetDictionary(const std::string& key, Json otherwise = nullptr,
                            bool throwOnNotFound = false);

  // A text from outside as a JSON object; throws if it is none, or unreasonably long.
  static Json ParseObject(std::string_view text);

 private:
  static inline std::shared_ptr<IService> service;
};

}  // namespace JXT::Services
