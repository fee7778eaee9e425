// Every scene looks and sounds as somebody has found it right.

#include "audio/AudioController.h"
#include "core/Runtime/SceneManagement/SceneLoaderBase.h"
#include "engine/base/Trace.h"
#include "tests/Game/WholeGame/Steps.h"
#include "tests/Game/WholeGame/Stored.h"

namespace Tavimor::WholeGame {
namespace {

// Plays a scene, keeps its last look before the screen darkens, and writes down what is heard.
class Witness : public RoomPlay {
 public:
  explicit Witness(const std::string& scene, Character who) : RoomPlay(scene, who), _scene(scene) {
    ListenToTrace([this](const std::string& kind, const std::string& what) {
      const auto sound = EnumFromName<JXT::StreamGroup>(kind);
      if (!sound || Scene::Active().name() != _scene) return;
      score.push_back(kind + " " + what);
      if (sound == JXT::StreamGroup::VOICE) _begun.push_back(what);
    });
  }

  ~Witness() override { ListenToTrace(nullptr); }

  std::optional<Look> end;
  Score score;
  std::vector<SpokenLine> lines;

 private:
  void AfterFrame() override {
    RoomPlay::AfterFrame();
    for (const std::string& line : std::exchange(_begun, {})) {
      lines.push_back({line, Look::Now(SpokenLine::kWidth)});
    }
    if (Scene::Active().name() != _scene) return;
    const bool leaves = JXT::SceneLoaderBase::IsLoadingLevel();
    if (leaves && !std::exchange(_leaves, leaves)) end = Look::Now();
    _leaves = leaves;
  }

  const std::string _scene;
  std::vector<std::string> _begun;  // lines, in this frame
  bool _leaves = false;
};

using Stored = testing::TestWithParam<std::string>;
INSTANTIATE_TEST_SUITE_P(, Stored, testing::ValuesIn(Scene::Names()),
                         [](const auto& scene) { return scene.param; });

TEST_P(Stored, LooksAndSoundsAsItDid) {
  if (NumberFromEnvironment("HANDS_SEED", 0) != 0) GTEST_SKIP();  // other patients look different
  const std::string scene = GetParam();
  const auto room = Room::Of(scene);
  const Character who = room ? Visit{*room, room->seeds.front(), true}.Prepare() : Character::Cat;
  Store::SetInt("FirstTimeInHall", 1);  // no gift lies over the hall
  Screen::SetSize(4 * Look::kWidth, 4 * Look::kHeight);
  Witness play(scene, who);
  play.Wait(1.5f);
  Compare(scene, Look::Now());
  if (!room) return;

  room->steps(play);
  const auto isOver = [&] { return IsOver(play, scene); };
  const auto hasLeft = [&] { return Scene::Active().name() != scene; };
  if (!play.WaitFor("the end", isOver, 60)) return;
  if (!hasLeft()) play.LeaveByFinalPanel();
  if (!play.WaitFor("the way on", hasLeft)) return;
  if (play.end) Compare(scene + "-end", *play.end);
  Compare(scene, play.score);
  Compare(scene + "-lines", play.lines);
}

TEST(StoredFiles, BelongToAScene) {
  for (const auto& file : std::filesystem::directory_iterator(kStored)) {
    std::string name = file.path().stem();
    name = name.substr(0, name.find('-'));
    EXPECT_TRUE(Scene::Exists(name)) << file;
  }
}

}  // namespace
}  // namespace Tavimor::WholeGame
