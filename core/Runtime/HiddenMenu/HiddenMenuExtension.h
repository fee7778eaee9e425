#pragma once

namespace JXT::Utility {

// What a part of the program adds to the tester menu, by a static object of its source:
//
//   const HiddenMenuExtension kUnlock(HiddenMenuExtension::Utility, "Unlock progress", &AddToggle);
//
// Higher priorities come first. One that throws is logged, and the menu goes on without it.
class HiddenMenuExtension {
 public:
  enum Kind : int {
    BuildInfo,  // writes lines below the standard ones
    Utility,    // puts one control into a row that it shares with others
    GUILine,    // puts a row of its own into the column
    GUIBlock,   // puts anything below all rows
    OnClosed,   // the menu closes
  };
  using Write = void (*)(std::string& text);
  using Add = void (*)(RectTransform& parent);
  using Call = void (*)();
  using Method = std::variant<Write, Add, Call>;

  HiddenMenuExtension(Kind kind, std::string name, Method method, int priority = 0);

  // For the menu: runs all of a kind in their order.
  static void RunAll(Kind kind, std::string& text);
  static void RunAll(Kind kind, const std::function<RectTransform&()>& parent);
  static void RunAll(Kind kind);

 private:
  template <class F>
  static void ForAll(Kind kind, F&& run);

  Kind _kind;
  std::string _name;
  Method _method;
  int _priority;
};

}  // namespace JXT::Utility
