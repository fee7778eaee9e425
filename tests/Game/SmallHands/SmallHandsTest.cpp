// A small child touches, drums, drags and rubs at random, also with two fingers, the back key and
// the pause. HANDS_SECONDS and HANDS_SEED in the environment make it play longer, or otherwise.

#include <random>

#include "Game/Scripts/SceneLoader.h"
#include "core/Runtime/Services/PauseManager.h"
#include "engine/interface/Controls.h"
#include "engine/physics/Physics.h"
#include "tests/support/RoomPlay.h"

namespace Tavimor {
namespace {

class Child {
 public:
  Child(Play& play, unsigned seed) : _play(play), _chance(seed) {}

  void DoSomething() {
    const int what = Upto(40);
    if (what < 12) return Drum(1);
    if (what < 16) return Drum(2 + Upto(6));
    if (what < 30) return Stroke({Anywhere(), Anywhere()}, 1 + Upto(25));
    if (what < 33) return Rub();
    if (what < 36) return UseTwoFingers();
    if (what < 38) return Wait(Upto(200));
    if (!restless) return;
    if (what < 39) return _play.Press(Key::Escape);
    Program::SetPaused(true);
    Program::SetPaused(false);
  }
  float played() const { return static_cast<float>(_frames) * Player::kFrame; }

  bool restless = false;  // until then it stays away from the pause, and so gets far into a room

 private:
  int Upto(size_t end) { return static_cast<int>(_chance() % end); }

  // Mostly on something that can be touched.
  Vec2 Anywhere() {
    const auto things = FindAllInScenes<Collider>();
    const auto buttons = FindAllInScenes<Button>();
    const Box screen{Vec2(0), Screen::Size()};
    for (int tries = Upto(5) * 4; tries > 0; --tries) {
      const size_t drawn = Upto(things.size() + buttons.size() + 1);
      if (drawn == things.size() + buttons.size()) break;
      const Vec2 place =
          drawn < things.size()
              ? Camera::Main()->WorldToScreen(WithZ(things[drawn]->bounds().center()))
              : _play.ScreenPoint(buttons[drawn - things.size()]->object());
      const auto touched = Fingers::ObjectAt(place);
      if (screen.Contains(place) && (restless || !touched || touched->name() != "PauseButton")) {
        return place;
      }
    }
    return Screen::Size() * Vec2(Upto(1000), Upto(1000)) / 1000.0f;
  }

  void Wait(int frames) {
    for (int i = 0; i < frames; ++i, ++_frames) _play.Wait(Player::kFrame);
  }

  void Stroke(const std::vector<Vec2>& points, int framesEach) {
    Fingers::Press(0, points[0]);
    Wait(1);
    for (size_t leg = 1; leg < points.size(); ++leg) {
      for (int i = 1; i <= framesEach; ++i) {
        Fingers::MoveTo(0, Lerp(points[leg - 1], points[leg], float(i) / float(framesEach)));
        Wait(1);
      }
    }
    Wait(Upto(10));
    Fingers::Lift(0);
    Wait(1 + Upto(6));
  }

  void Drum(int times) {
    const Vec2 place = Anywhere();
    for (int i = 0; i < times; ++i) Stroke({place}, 1);
  }

  void Rub() {
    std::vector points{Anywhere()};
    const Vec2 area = Anywhere();
    for (int i = 0; i < 12; ++i) points.push_back(area + Vec2(Upto(200), Upto(200)) - 100.0f);
    Stroke(points, 5);
  }

  void UseTwoFingers() {
    Fingers::Press(1, Anywhere());
    Wait(Upto(3));
    Stroke({Anywhere(), Anywhere()}, 8);
    Fingers::MoveTo(1, Anywhere());
    Wait(1);
    Fingers::Lift(1);
    Wait(1);
  }

  Play& _play;
  std::mt19937 _chance;
  int _frames = 0;
};

class SmallHands : public testing::TestWithParam<std::string> {};
INSTANTIATE_TEST_SUITE_P(Scenes, SmallHands, testing::ValuesIn(Scene::Names()),
                         [](const auto& scene) { return scene.param; });

TEST_P(SmallHands, BreakNothing) {
  const std::string& scene = GetParam();
  const unsigned seed = NumberFromEnvironment("HANDS_SEED", 1);
  const auto seconds = static_cast<float>(NumberFromEnvironment("HANDS_SECONDS", 30));
  TolerateError("There is still a transition");  // two ways out were touched; the first counts
  Random::Seed(seed);
  RoomPlay play(scene, AnyPatient(seed + scene.size()));
  Child child(play, seed);

  // Wherever the child gets to it plays a little, and is then brought back.
  float lastThere = 0;
  while (child.played() < seconds) {
    child.restless = child.played() > seconds * 0.7f;
    child.DoSomething();
    if (Scene::Active().name() == scene) lastThere = child.played();
    if (child.played() > lastThere + 2 && !JXT::SceneLoader::IsLoadingLevel()) {
      JXT::PauseManager::SetPause(false);
      JXT::SceneManagement::SceneLoaderBase::SwitchToScene(scene);
      lastThere = child.played();
    }
  }
  play.WaitFor("the end of the scene change", [] { return !JXT::SceneLoader::IsLoadingLevel(); });
}

}  // namespace
}  // namespace Tavimor
