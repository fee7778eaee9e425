#pragma once

#include "tests/support/Play.h"

namespace Dravellis {

// A scene of the tests, with a diary of the events that a test listens to.
class Stage : public testing::Test {
 protected:
  explicit Stage(const std::string& scene = "Empty") : play(scene) {}

  template <class T>
  static T& The(const char* name) {
    return *FindObject(name)->Get<T>();
  }
  static Vec2 PlaceOf(const char* name) { return FindObject(name)->transform().position(); }
  static testing::AssertionResult IsAt(const char* name, Vec2 place) {
    const Vec2 at = PlaceOf(name);
    return testing::AssertionResult(Distance(at, place) < 0.02f)
           << name << " is at " << at.x << ", " << at.y;
  }

  // Numbers are noted after the word.
  template <class... Args>
  void Hear(Event<Args...>& event, std::string word) {
    event += {&owner, [this, word](Args... args) {
                _diary += (_diary.empty() ? "" : " ") + word;
                (Note(args), ...);
              }};
  }
  std::string Heard() { return std::exchange(_diary, ""); }  // since the last question

  Play play;
  Object owner;

 private:
  template <class T>
  void Note([[maybe_unused]] const T& value) {
    if constexpr (std::is_arithmetic_v<T>) _diary += Join(value);
  }

  std::string _diary;
};

}  // namespace Dravellis
