#pragma once

namespace JXT::Utility {

// What a part of the program adds to the tester menu, by a static object of its source:
//
//   const HiddenMenuExtension kUnlock(HiddenMenuExtension::Utility, "Unlock", &AddUnlockToggle);
//
// Higher priorities come first. One that throws is logged, and the menu goes on without it.
class HiddenMenuExtension {
 public:
  enum Kind { BuildInfo, Utility, GUILine, GUIBlock, OnClosed };
  using AddInfo = void (*)(std::string& text);
  using AddControl =
      void (*)(RectTransform& parent);  // Utility: to a row; GUILine: a row of its own
  using AddBlock = float (*)(RectTransform& content, float height);  // the new height
  using Close = void (*)();
  using Method = std::variant<AddInfo, AddControl, AddBlock, Close>;

  HiddenMenuExtension(Kind kind, std::string name, Method method, int priority = 0);

  // Runs all of a kind in their order; the answer is how many have succeeded.
  template <class F>
  static int Run(Kind kind, F&& call) {
    int succeeded = 0;
    for (const Entry& each : All(kind)) succeeded += Try(each, [&] { call(each.method); });
    return succeeded;
  }

 private:
  struct Entry {
    Kind kind;
    std::string name;
    Method method;
    int priority;
  };
  static std::vector<Entry>& Entries();
  static std::vector<Entry> All(Kind kind);
  static bool Try(const Entry& entry, const std::function<void()>& call);
};

}  // namespace JXT::Utility
