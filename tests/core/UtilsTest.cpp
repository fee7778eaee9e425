#include <gmock/gmock.h>

#include "core/Runtime/Localisation/Language.h"
#include "core/Runtime/Utils/ObsoletedPrefabComponent.h"
#include "core/Runtime/Utils/RandomList.h"
#include "core/Runtime/Utils/Utils.h"
#include "core/Runtime/Utils/WeightedRandom.h"
#include "engine/scene/World.h"
#include "tests/support/Errors.h"

namespace JXT {
namespace {

using testing::ElementsAre;

TEST(TimeStamps, TellWhetherTheTimeHasPassed) {
  using namespace std::chrono_literals;
  Time::SetLocal({2026, 3, 1, 12});
  Utils::SetCurrentTimeToPref("now");
  EXPECT_EQ(Store::GetText("now")[0], '-');  // local time has the highest bit set
  EXPECT_FALSE(Utils::HasTimePassed("now", 1));
  Time::SetLocal({2026, 3, 2, 12, 0, 1});
  EXPECT_TRUE(Utils::HasTimePassed("now", 1));
  EXPECT_FALSE(Utils::HasTimePassed("now", 25h));

  Store::SetText("without a zone", "639080576000000000");  // 2026-03-02 at 14:13:20
  EXPECT_FALSE(Utils::HasTimePassed("without a zone", 0));
  Time::SetLocal({2026, 3, 2, 14, 13, 21});
  EXPECT_TRUE(Utils::HasTimePassed("without a zone", 0));
  for (const char* unreadable : {"", "yesterday", "12 ", "4611686018427387903"}) {
    Store::SetText("broken", unreadable);
    EXPECT_TRUE(Utils::HasTimePassed("broken", 1)) << unreadable;
    EXPECT_FALSE(Utils::HasTimePassed("broken", 1, false)) << unreadable;
  }
}

TEST(Installation, HasOneIdentifier) {
  const std::string uid = Utils::GetUID();
  EXPECT_THAT(uid, testing::MatchesRegex("[0-9a-f]{8}(-[0-9a-f]{4}){3}-[0-9a-f]{12}"));
  EXPECT_EQ(Utils::GetUID(), uid);
}

TEST(Texts, AreDigestedReadAndCleaned) {
  EXPECT_EQ(Utils::Md5Sum(""), "d41d8cd98f00b204e9800998ecf8427e");
  EXPECT_EQ(Utils::Md5Sum("1234567890123456789012345678901234567890123456789012345678901234567890"
                          "1234567890"),
            "57edf4a22be3c955ac49da2e2107b67a");
  using Languages::Language;
  EXPECT_EQ(Utils::ToEnum<Language>("english"), Language::English);
  EXPECT_EQ(Utils::ToEnum("xyz", Language::Russian), Language::Russian);
  EXPECT_EQ(Utils::UnencodeHtml("Tom&#39;s &amp; &#x41;cats &#"), "Toms &amp; cats &#");
  const std::map<std::string, int> ages{{"Pimsy", 4}};
  EXPECT_EQ(Utils::ConvertToString(std::vector{7, 8}), "Length = 2\n0:\t7\n1:\t8\n");
  EXPECT_EQ(Utils::ConvertToString(ages), "Length = 1\nPimsy:\t4\n");
  EXPECT_EQ(Utils::EnumerableToString(ages), "0:\t[Pimsy, 4]\n");
  std::set<std::string> names;
  Utils::Add(names, Language::English);
  EXPECT_TRUE(names.contains("English"));
}

TEST(Chance, HandsOutAShuffledListInCycles) {
  Utility::RandomList<int> list{1, 2, 3, 4};
  auto cycle = [&] {
    std::vector<int> all;
    for (size_t i = 0; i < list.size(); ++i) all.push_back(list.Get());
    return all;
  };
  const std::vector<int> first = cycle();
  EXPECT_THAT(first, testing::UnorderedElementsAre(1, 2, 3, 4));
  EXPECT_EQ(cycle(), first);
  list.push_back(5);  // one more does not shuffle
  EXPECT_EQ(list.back(), 5);
  list.Get();
  EXPECT_EQ(list.back(), 5);
  list.push_back(6);
  EXPECT_THAT(cycle(), testing::UnorderedElementsAre(1, 2, 3, 4, 5, 6));
}

TEST(Chance, FollowsWeightsAndConditions) {
  EXPECT_EQ(WeightedRandom::RandomW({}), -1);
  std::array<int, 3> chosen{};
  for (int i = 0; i < 1000; ++i) {
    ++chosen[static_cast<size_t>(WeightedRandom::RandomW({3, 0, 1}))];
  }
  EXPECT_NEAR(chosen[0], 750, 60);
  EXPECT_EQ(chosen[1], 0);

  const std::vector<int> numbers{1, 2, 3};
  EXPECT_EQ(Utils::GetRandomElement(numbers, [](int n) { return n == 2; }), 2);
  EXPECT_THROW(Utils::GetRandomElement(std::vector<int>()), std::invalid_argument);

  SceneObject& shelf = SceneObject::Make("Shelf");
  const auto cameraOf = [](Transform& child) { return child.Get<Camera>(); };
  EXPECT_FALSE(Utils::GetRandomElement(shelf.transform(), cameraOf));
  const Ref<Camera> camera = SceneObject::Make("Camera", &shelf).Add<Camera>();
  for (int i = 0; i < 5; ++i) SceneObject::Make("Book", &shelf);
  EXPECT_EQ(Utils::GetRandomElement(shelf.transform(), cameraOf), camera);
}

TEST(Screens, LieBetweenTheNarrowestAndTheWidest) {
  EXPECT_EQ(Utils::GetAspectDelta(), 0);
  SceneObject::Make("Camera").Add<Camera>();
  for (auto [width, delta] : std::map<int, float>{{1000, 0}, {1200, 0}, {1400, 0.5f}, {2000, 1}}) {
    Screen::SetSize(width, 900);
    EXPECT_NEAR(Utils::GetAspectDelta(), delta, 0.001f) << width;
  }
}

TEST(Fades, RunInRealTimeAndSwitchTheirObject) {
  SceneObject& object = SceneObject::MakeRect("Box");
  CanvasGroup& group = object.Add<CanvasGroup>();
  bool done = false;
  auto fade = [&](float target, float duration) {
    done = false;
    StartProgramRoutine(
        Utils::FadeAction(group, target, duration, Action<>(nullptr, [&] { done = true; })));
  };
  fade(0, 0);
  EXPECT_TRUE(done);
  EXPECT_EQ(group.opacity(), 0);
  EXPECT_FALSE(object.active());

  Time::SetScale(0);
  fade(1, 0.2f);
  EXPECT_TRUE(object.active());
  for (int i = 0; i < 5; ++i) World::Get().Frame(0.02f);
  EXPECT_GT(group.opacity(), 0.2f);
  EXPECT_LT(group.opacity(), 0.8f);
  for (int i = 0; i < 10; ++i) World::Get().Frame(0.02f);
  EXPECT_TRUE(done);
  EXPECT_EQ(group.opacity(), 1);
  fade(1, 0.2f);  // nothing left to do
  EXPECT_TRUE(done);
}

TEST(Templates, ThatAreObsoleteSaySoAndHide) {
  ExpectError("are obsoleted");
  std::vector<std::string> errors;
  ListenToLog([&](LogLevel, const std::string& line) { errors.push_back(line); });
  SceneObject& object = SceneObject::Make("Old lamp");
  object.Add<Utility::ObsoletedPrefabComponent>();
  World::Get().Frame(0.02f);
  EXPECT_FALSE(object.active());
  EXPECT_THAT(errors, testing::ElementsAre(testing::StartsWith("Game object Old lamp on scene ")));
}

}  // namespace
}  // namespace JXT
