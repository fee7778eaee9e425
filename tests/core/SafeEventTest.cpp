#include <gmock/gmock.h>

#include "core/Runtime/Services/SafeEvent.h"
#include "tests/support/Errors.h"

namespace JXT {
namespace {

// Three handlers a, b and c, of which one does something to the event while it is raised.
TEST(SafeEvents, GoOnWhateverTheirHandlersDo) {
  ExpectError("broken");
  struct Case {
    char who;
    const char* deed;
    const char *first, *second;  // who is called in this raise and in the next
  };
  for (const Case& c : {
           Case{'b', "throws", "abc", "ac"},
           Case{'a', "removes itself", "abc", "bc"},
           Case{'a', "removes the next", "ac", "ac"},
           Case{'a', "adds b again", "abc", "abc"},
           Case{'b', "adds d", "abcd", "abcd"},
           Case{'c', "adds d", "abc", "abcd"},
           Case{'c', "raises", "abcabc", "abc"},
       }) {
    SafeEvent<> event;
    std::map<char, Action<>> handlers;
    std::string called;
    bool done = false;
    for (char name : {'a', 'b', 'c', 'd'}) {
      handlers[name] = Action<>(nullptr, [&, name] {
        called += name;
        const std::string deed = c.deed;
        if (name != c.who || std::exchange(done, true)) return;
        if (deed == "throws") throw std::runtime_error("broken");
        if (deed == "removes itself") event -= handlers[name];
        if (deed == "removes the next") event -= handlers['b'];
        if (deed == "adds b again") event += handlers['b'];
        if (deed == "adds d") event += handlers['d'];
        if (deed == "raises") event.Invoke();
      });
    }
    for (char name : {'a', 'b', 'c'}) event += handlers[name];
    event.Invoke();
    EXPECT_EQ(std::exchange(called, ""), c.first) << c.who << " " << c.deed;
    event.Invoke();
    EXPECT_EQ(called, c.second) << c.who << " " << c.deed;
  }
}

TEST(SafeEvents, RaisedOnceKeepOnlyWhoJoinsMeanwhile) {
  ExpectError("broken");
  SafeEvent<int> event;
  std::vector<int> heard;
  event += Action<int>(nullptr, [&](int number) {
    event += Action<int>(nullptr, [&](int later) { heard.push_back(-later); });
    heard.push_back(number);
    throw std::runtime_error("broken");
  });
  event.InvokeAndClear(1);
  event.InvokeAndClear(2);
  event.InvokeAndClear(3);
  EXPECT_THAT(heard, testing::ElementsAre(1, -2));
  EXPECT_FALSE(event);
}

}  // namespace
}  // namespace JXT
