#include <gmock/gmock.h>

#include "Game/Scripts/Doable/AnimationNodes.h"
#include "Game/Scripts/Doable/SoundNodes.h"
#include "Game/Scripts/Doable/TweenNodes.h"
#include "core/Runtime/Services/BufferManager.h"
#include "tests/support/Given.h"
#include "tests/support/Play.h"
#include "tests/support/Sounds.h"

namespace Doable {
namespace {

using testing::ElementsAre;

TEST(NodeChain, IsPlayedByTheSceneAlone) {
  JXT::BufferManager::SetVar("DoorIsOpen", true);
  Play play("Nodes");
  play.Wait(1.1f);
  const Transform& door = FindObject("Door")->transform();
  EXPECT_EQ(door.localScale(), Vec3(2, 2, 1));
  play.Wait(0.5f);
  EXPECT_LT(Distance(door.position(), Vec3(1, 3, 0)), 0.001f);
  EXPECT_FALSE(play.Has("OpenSign")) << "the bell has still to ring";
  play.Wait(0.2f);
  EXPECT_TRUE(play.Has("OpenSign"));
  EXPECT_FALSE(play.Has("ClosedSign"));
}

class Nodes : public testing::Test {
 protected:
  template <class T>
  T& Node(const std::string& name, Json members = Json::object()) {
    members["awakeType"] = "None";
    T& node = Given<T>(SceneObject::Make(name), members);
    node.completed += {&node, [this, name] { completed.push_back(name); }};
    return node;
  }
  std::vector<std::string> Completed() { return std::exchange(completed, {}); }

  Play play{"Empty"};
  std::vector<std::string> completed;
};

TEST_F(Nodes, ThatFollowThemselvesWithoutTimeAreToldAndEnd) {
  ExpectError("'Loop' in Empty follows itself");
  auto& loop = Node<WaitNode>("Loop", {{"time", 0}, {"nextNodes", {"Loop", "Loop"}}});
  loop.Do();
  loop.Do();
  EXPECT_THAT(Completed(), ElementsAre("Loop", "Loop"));
}

class SequenceNode : public DoableTweenNode {
  SCENE(SequenceNode, DoableTweenNode)

 public:
  void Do() override { Run(Sequence(this).Then(tweenParams().Fill(MoveXTo(transform(), 1, 1)))); }
};

TEST_F(Nodes, GiveASequenceOnlyTheirClock) {
  auto& node =
      Node<SequenceNode>("Node", {{"params", {{"delay", 1}, {"independentUpdate", true}}}});
  Time::SetScale(0);
  node.Do();
  play.Wait(1.9f);
  EXPECT_TRUE(node.isUsed());
  play.Wait(0.2f);
  EXPECT_THAT(Completed(), ElementsAre("Node")) << "the delay counts once";
}

TEST_F(Nodes, WaitOnceHoweverOftenTheyAreStarted) {
  auto& follower = Node<WaitNode>("Follower", {{"time", 0}});
  auto& wait = Node<WaitNode>("Wait", {{"nextNodes", {"Follower"}}});
  wait.Do();
  play.Wait(0.9f);
  wait.Do();
  play.Wait(0.9f);
  EXPECT_THAT(Completed(), ElementsAre());
  EXPECT_TRUE(wait.isUsed());
  play.Wait(0.2f);
  EXPECT_THAT(Completed(), ElementsAre("Follower", "Wait"));
  EXPECT_EQ(follower.useCount(), 1);

  wait.Do();
  EXPECT_TRUE(wait.Cancel());
  EXPECT_FALSE(wait.Cancel());
  wait.Do();
  wait.SetEnabled(false);
  play.Wait(1.5f);
  EXPECT_THAT(Completed(), ElementsAre());
}

TEST_F(Nodes, WaitForOthers) {
  auto& a = Node<WaitNode>("A", {{"time", 0}});
  auto& b = Node<WaitNode>("B", {{"time", 0}});
  Node<WaitNode>("Gone");
  auto& all = Node<WaitForNode>("All", {{"time", 0}, {"waitForNodes", {"A", "A", "B", "Gone"}}});
  auto& any = Node<WaitForNode>("Any", {{"waitCondition", "Any"}, {"waitForNodes", {"A", "B"}}});
  auto& none = Node<WaitForNode>("None", {{"waitForNodes", {"Gone"}}});
  Destroy(*FindObject("Gone"));
  play.Wait(0.02f);

  all.Do();
  any.Do();
  none.Do();
  a.Do();
  a.Do();
  EXPECT_THAT(Completed(), ElementsAre("A", "A"));
  b.Do();
  EXPECT_THAT(Completed(), ElementsAre("All", "B"));
  play.Wait(1.1f);
  EXPECT_THAT(Completed(), testing::UnorderedElementsAre("Any", "None"));
}

class Moves : public Nodes {
 protected:
  // A thing after its node has run. It began at (1, 1) in a parent at (10, 0), 2 x 1 large and
  // turned by 300 degrees.
  template <class T>
  const Transform& After(Json members) {
    SceneObject& parent = SceneObject::Make("Parent");
    parent.transform().SetPosition(Vec3(10, 0, 0));
    SceneObject& thing = SceneObject::Make("Thing", &parent);
    thing.transform().SetLocalPosition({1, 1, 0});
    thing.transform().SetLocalScale({2, 1, 1});
    thing.transform().SetLocalAngles({0, 0, 300});
    const T& node = Given<T>(thing, members);
    EXPECT_TRUE(node.isUsed());
    play.Wait(1.1f);
    EXPECT_EQ(node.useCount(), 1);
    return thing.transform();
  }
};

TEST_F(Moves, EndWhereTheSceneWantsThem) {
  const auto place = [&](Json members) { return After<MoveNode>(members).localPosition(); };
  EXPECT_EQ(place({{"value", {13, 5, 0}}}), Vec3(3, 5, 0));
  EXPECT_EQ(place({{"value", {3, 5, 0}}, {"space", "Self"}, {"axis", "X"}}), Vec3(3, 1, 0));
  EXPECT_EQ(place({{"value", {1, 2, 0}}, {"operationType", "Add"}, {"axis", "YZ"}}), Vec3(1, 3, 0));
  EXPECT_EQ(After<ScaleNode>({{"value", {2, 2, 1}}, {"operationType", "Multiply"}}).localScale(),
            Vec3(4, 2, 1));
  const Json quarter = {{"value", {0, 0, 90}}, {"operationType", "Add"}, {"axis", "Z"}};
  EXPECT_NEAR(After<RotateNode>(quarter).localAngles().z, 30, 0.01f);
}

TEST_F(Nodes, ColourOnlyTheirChannels) {
  auto& fade = Node<SpriteColorNode>("Fade", {{"channel", {"Alpha"}}, {"color", "#00000000"}});
  auto& sprite = fade.object().Add<SpriteRenderer>();
  auto& shade =
      Node<SpriteColorNode>("Shade", {{"operationType", "Multiply"}, {"color", "#000000"}});
  auto& other = shade.object().Add<SpriteRenderer>();
  fade.Do();
  shade.Do();
  play.Wait(0.5f);
  shade.SetEnabled(false);
  play.Wait(0.6f);
  EXPECT_EQ(sprite.colour(), (Colour{1, 1, 1, 0}));
  EXPECT_NEAR(other.colour().r, 0.5f, 0.05f) << "switched off, it stops where it is";
  EXPECT_THAT(Completed(), ElementsAre("Fade"));
}

TEST_F(Nodes, ClearOnlyTheirOwnAnimation) {
  SceneObject& hand = SceneObject::Make("Hand");
  auto& figure = Given<Figure>(hand, {{"clips", "Hand"}});
  const Json members = {{"awakeType", "None"}, {"time", 0}, {"loop", true}, {"animation", "Tap"}};
  auto& tap = Given<SkeletalAnimationNode>(hand, members);
  EXPECT_FALSE(tap.Cancel());
  tap.Do();
  ASSERT_TRUE(figure.playing(0));
  EXPECT_EQ(figure.playing(0)->name, "Tap");
  EXPECT_TRUE(tap.Cancel());
  EXPECT_FALSE(figure.playing(0));
  figure.Set(0, "Shake", true);
  EXPECT_FALSE(tap.Cancel());
  EXPECT_TRUE(figure.playing(0));
}

TEST(AnimatorNode, TakesWholeNumbersAsTheyAreWritten) {
  const auto read = [](const Json& json) {
    AnimatorValue value;
    ReadValue(SceneValue(json, nullptr, "", ""), value);
    return value;
  };
  EXPECT_EQ(read({{"type", "Int"}, {"floatValue", 5}}).intValue(), 5);
  EXPECT_EQ(read({{"type", "Int"}, {"floatValue", 1.0}}).intValue(), 1065353216);
  EXPECT_EQ(read({{"type", "Float"}, {"floatValue", 5}}).floatValue, 5);
}

class SoundNodes : public Nodes {
 protected:
  SoundNodes() { JXT::UseSounds({{"Short", 0.5f}, {"Long", 1}}); }
};

TEST_F(SoundNodes, CompleteWhenTheirSoundsHaveEnded) {
  ExpectError("Sound [Nothing] not found");
  using Custom::PlayLocalizedSoundNode;
  auto& one =
      Node<PlayLocalizedSoundNode>("One", {{"soundNames", {"Voices/Short"}}, {"time", 0.2}});
  auto& all = Node<PlayLocalizedSoundNode>(
      "All", {{"soundNames", {"Voices/Short", "Long"}}, {"playMode", "All"}, {"time", 0}});
  auto& missing =
      Node<PlayLocalizedSoundNode>("Missing", {{"soundNames", {"Nothing"}}, {"time", 0}});
  one.Do();
  all.Do();
  missing.Do();
  play.Wait(0.1f);
  EXPECT_EQ(one.soundDuration(), 0);
  EXPECT_THAT(Completed(), ElementsAre("Missing"));
  play.Wait(0.4f);
  EXPECT_NEAR(one.soundDuration(), 0.5f, 0.01f);
  play.Wait(0.4f);
  EXPECT_THAT(Completed(), ElementsAre("One"));
  play.Wait(0.3f);
  EXPECT_THAT(Completed(), ElementsAre("All"));
}

TEST_F(SoundNodes, PlayAnyAtRandomAlsoTheSameAgain) {
  auto& node = Node<Custom::PlayLocalizedSoundNode>(
      "Any", {{"soundNames", {"Short", "Long"}}, {"playMode", "Random"}, {"time", 0}});
  std::vector<float> played;
  for (int i = 0; i < 30; ++i) {
    node.Do();
    played.push_back(node.soundDuration());
  }
  EXPECT_NE(std::ranges::adjacent_find(played), played.end());
  EXPECT_NE(std::ranges::adjacent_find(played, std::not_equal_to()), played.end());
}

TEST_F(SoundNodes, AreCompletedByStoppingOnlyIfTheyAreEndless) {
  for (const bool loop : {true, false}) {
    auto& node = Node<Custom::PlayJXTSoundNode>("Node", {{"loop", loop}, {"time", 0}});
    const Json clips = {"Sounds/NonLanguage/BubbleMorph"};
    node.type().FindField("clips")->Read(node, SceneValue(clips, &node, "clips", ""));
    node.Do();
    EXPECT_TRUE(node.isUsed());
    EXPECT_TRUE(node.Cancel());
    EXPECT_FALSE(node.isUsed());
    EXPECT_EQ(Completed().size(), loop ? 1 : 0);
  }
}

}  // namespace
}  // namespace Doable
