#pragma once

namespace JXT {

// The gate of the framework's start-up entries. An entry that may be switched off by the project
// settings passes it first:
//
//   void StaticAwake() {
//     AwakeStatic::Done();
//     …
//   }
//   const Program::RunOnLoad kStart(Program::Moment::AfterFirstScene, 0, "PauseManager",
//                                   &StaticAwake);
class AwakeStatic {
 public:
  // Stops the entry; the start-up goes on with the next one.
  struct SkipAwakeStatic : std::runtime_error {
    SkipAwakeStatic() : std::runtime_error("by JXT Settings.") {}
  };

  static void Done() {
    if (!enabled) throw SkipAwakeStatic();
  }

  static inline bool enabled = true;  // until the settings are read
};

}  // namespace JXT
