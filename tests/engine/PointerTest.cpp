#include "engine/Pointer.h"

#include <gmock/gmock.h>

#include "engine/Camera.h"
#include "engine/Canvas.h"
#include "engine/Physics.h"
#include "engine/Sprite.h"
#include "engine/World.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

std::vector<std::string> calls;
std::vector<std::string> Taken() { return std::exchange(calls, {}); }
std::function<void(const std::string& call, PointerEvent&)> deed;

// Notes the events that it gets, as "Button click".
class Notes : public Component {
  SCENE(Notes, Component)
 protected:
  void Note(const char* what, PointerEvent& event) {
    calls.push_back(name() + " " + what);
    if (deed) deed(calls.back(), event);
  }
};
struct Presses : Notes, IPointerDown, IPointerUp {
  void OnPointerDown(PointerEvent& event) override { Note("down", event); }
  void OnPointerUp(PointerEvent& event) override { Note("up", event); }
};
struct Clicks : Notes, IPointerClick {
  void OnPointerClick(PointerEvent& event) override {
    Note(event.dragging ? "click after drag" : "click", event);
  }
};
struct Drags : Notes, IBeginDrag, IDrag, IEndDrag {
  void OnBeginDrag(PointerEvent& event) override { Note("begin drag", event); }
  void OnDrag(PointerEvent& event) override { Note("drag", event); }
  void OnEndDrag(PointerEvent& event) override { Note("end drag", event); }
};

// A list with a button in it, 100 pixels to a unit: the list covers x from -2 to 2, the button from
// -0.5 to 0.5.
class PointerTest : public testing::Test {
 protected:
  PointerTest() {
    Screen::SetSize(1600, 1000);
    SceneObject::Make("Camera").Add<Camera>();
    list.Add<Drags>();
    list.Add<BoxCollider>().SetSize({4, 4});
    button.Add<Presses>();
    button.Add<Clicks>();
    button.Add<BoxCollider>();
    Frame();
  }

  static void Frame() { World::Get().Frame(0.02f); }
  // Points are pixels from the middle of the screen.
  static void Press(Vec2 at, int finger = 0) {
    Fingers::Press(finger, Vec2(800, 500) + at);
    Frame();
  }
  static void Move(Vec2 to, int finger = 0) {
    Fingers::MoveTo(finger, Vec2(800, 500) + to);
    Frame();
  }
  static void Lift(int finger = 0) {
    Fingers::Lift(finger);
    Frame();
  }

  SceneObject& list = SceneObject::Make("List");
  SceneObject& button = SceneObject::Make("Button", &list);
};

TEST_F(PointerTest, ADragThatBeginsOnAButtonMovesTheListAroundIt) {
  Press({0, 0});
  Move({7, 0});
  EXPECT_THAT(Taken(), ElementsAre("Button down"));
  Move({8, 0});
  Move({300, 0});
  EXPECT_THAT(Taken(), ElementsAre("List begin drag", "List drag", "List drag"));
  Lift();
  EXPECT_THAT(Taken(), ElementsAre("Button up", "List end drag"));
}

}  // namespace
}  // namespace engine
