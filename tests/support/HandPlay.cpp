#include "tests/support/HandPlay.h"

#include "Game/Scripts/DraggDropSystem/WithinReach.h"

namespace Tavimor {

namespace {

constexpr float kPatience = 30;  // seconds for which a hand is waited for
constexpr float kOff = 0.25f;    // a little, in tenths of the screen's height
constexpr int kMostGestures = 80;

float Tenth() { return Screen::Size().y / 10; }

bool Carries(const std::vector<Vec2>& way) {
  return !way.empty() && Distance(way.front(), way.back()) > Tenth() &&
         std::ssize(way) < FramesIn(kLongestCarry);
}

// From about where the other has ended, for things hang from the finger, and in its direction.
bool GoesOn(const std::vector<Vec2>& way, const std::vector<Vec2>& other) {
  const auto heading = [](const auto& line) { return glm::normalize(line.back() - line.front()); };
  return Distance(way.front(), other.back()) < 1.5f * Tenth() &&
         glm::dot(heading(way), heading(other)) > 0.9f;
}

std::string Told(Vec2 screen) {
  const Vec2 world = glm::round(Vec2(Camera::Main()->ScreenToWorld(screen)) * 10.0f) / 10.0f;
  return Join(world.x, ",", world.y);
}

}  // namespace

void HandPlay::DoAsTheHandDoes() {
  Gesture gesture;
  while (gesture.empty() && WaitFor("the hand", [&] { return HintShown(); })) gesture = Watch();
  if (!gesture.empty()) Copy(gesture);
}

void HandPlay::FollowTheHand(const std::function<bool()>& done,
                             const std::vector<std::function<void(RoomPlay&)>>& withoutHand) {
  auto known = withoutHand.begin();
  FollowTheHand(done, [&] {
    if (known == withoutHand.end()) return false;
    (*known++)(*this);
    return true;
  });
}

void HandPlay::FollowTheHand(const std::function<bool()>& done,
                             const std::function<bool()>& helpItself) {
  for (int gestures = 0; !testing::Test::HasFailure(); ++gestures) {
    for (int i = 0; i < FramesIn(kPatience) && !done() && !HintShown(); ++i) Wait(kFrame);
    if (done()) return;
    if (gestures == kMostGestures) return Trouble("the hand leads to no end");
    if (HintShown()) {
      const Gesture gesture = Watch();
      if (gesture.empty() || done()) continue;
      const auto pressed = Fingers::ObjectAt(gesture.front());
      if (!pressed || !Meddles(*pressed)) Copy(gesture);
    } else if (helpItself()) {
      _last.clear();
    } else {
      Picture("none");
      return Trouble(Join("no hand comes after ", _copied, " gestures"));
    }
  }
}

void HandPlay::Copy(const Gesture& gesture) {
  const Vec2 from = gesture.front(), to = gesture.back();
  const auto near = [](Vec2 a, Vec2 b) { return Distance(a, b) < kOff * Tenth(); };
  const Ref<SceneObject> taken = Fingers::ObjectAt(from);
  if (Carries(gesture) && Carries(_last) && taken == _lastTaken) {
    const std::string way = Join("the way from ", Told(_last.front()), " to ", Told(_last.back()));
    if (near(from, _last.front()) && near(to, _last.back())) {
      Trouble(way + " was copied in vain");
    } else if (GoesOn(gesture, _last)) {
      Trouble(way + " was only a stub");
    }
  }
  _last = gesture;
  _lastTaken = taken;

  const Vec2 off = Turned({kOff * Tenth(), 0}, 137.5f * static_cast<float>(++_copied));
  const auto under = Fingers::ObjectAt(from + off);
  if (!Box{Vec2(0), Screen::Size()}.Contains(from)) {
    Trouble(Join("gesture ", _copied, " presses at ", Told(from), ", beside the screen"));
  } else if (!under || !DragDropSystem::TakesPress(*under)) {
    Trouble(Join("gesture ", _copied, " presses at ", Told(from), " on ",
                 under ? under->Describe() + ", which takes no finger" : "nothing"));
  }
  PressAt(from + off);
  for (const Vec2 point : gesture) Slide(point + off, kFrame);
  Wait(0.1f);
  Lift();
  Wait(0.5f);
}

void HandPlay::Picture(const char* moment) {
  if (const char* folder = std::getenv("HANDS_PICTURES")) {
    Photograph(Join(folder, "/", Scene::Active().name(), "-", _copied + 1, "-", moment, ".png"));
  }
}

}  // namespace Tavimor
