#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/scene/SceneData.h"

namespace engine {

// A record in a file of its own below Resources/Records, which scenes, other records and code name
// by its path. All who name it hold the same object, and what is changed in it lasts until the
// program ends.
//
//   struct Visit : SharedRecord {
//     RECORD(Visit, _steps, _picture)
//     …
//   };
//   std::shared_ptr<Visit> _visit;  // in scene data: "visit": "Dentist/FirstVisit"
//   _visit = LoadRecord<Visit>("Dentist/FirstVisit");
//
// A base whose files hold different classes chooses among them with a member
// `static std::shared_ptr<Base> Make(const SceneValue& file)`; its own RECORD line is then read.
class SharedRecord {
 public:
  virtual ~SharedRecord() = default;

  // Its file's name without folders and ending; empty for one that was written in place.
  const std::string& name() const { return _name; }

 private:
  friend struct RecordClass;
  std::string _name;
};

// How the records of one class come about; game code uses LoadRecord.
struct RecordClass {
  template <Shared T>
  static RecordClass Of() {
    return {
        [](const SceneValue& from) -> std::shared_ptr<SharedRecord> {
          if constexpr (requires { T::Make(from); }) {
            return T::Make(from);
          } else {
            return std::make_shared<T>();
          }
        },
        [](const SceneValue& from, SharedRecord& into) { ReadValue(from, static_cast<T&>(into)); },
        [](const SharedRecord& record) { return dynamic_cast<const T*>(&record) != nullptr; }};
  }

  std::shared_ptr<SharedRecord> Load(std::string_view path) const;
  std::shared_ptr<SharedRecord> Read(const SceneValue& from) const;

  std::shared_ptr<SharedRecord> (*make)(const SceneValue& from);
  void (*fill)(const SceneValue& from, SharedRecord& into);
  bool (*includes)(const SharedRecord& record);
};

// None, with a report, if the file is missing or broken, or was loaded as another class before.
template <Shared T>
std::shared_ptr<T> LoadRecord(std::string_view path) {
  return std::static_pointer_cast<T>(RecordClass::Of<std::remove_const_t<T>>().Load(path));
}

// A path; or the record itself in { }, which then belongs to this place alone; "" and null are
// none.
template <Shared T>
void ReadValue(const SceneValue& from, std::shared_ptr<T>& into) {
  into = std::static_pointer_cast<T>(RecordClass::Of<std::remove_const_t<T>>().Read(from));
}

}  // namespace engine
