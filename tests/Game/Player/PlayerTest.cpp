#include <fstream>

#include "tests/support/Play.h"

namespace {

using testing::ElementsAre;
using testing::HasSubstr;

struct Touches : testing::Test {
  Touches() {
    play.OnTrouble = [this](const std::string& what) { troubles.push_back(what); };
  }
  void TearDown() override { EXPECT_THAT(troubles, testing::IsEmpty()); }
  std::vector<std::string> TroublesOf(const std::string& step) {
    play.Do(step);
    return std::exchange(troubles, {});
  }

  Play play{"Touches"};
  std::vector<std::string> troubles;
};

TEST_F(Touches, ABareNameStaysOutOfAFigure) {
  const Json none;
  const SceneValue outside(none, &play.Thing("Stain").transform(), "", "test");
  const SceneValue inside(none, &play.Thing("Doll/Head").transform(), "", "test");
  EXPECT_EQ(play.Thing("Mouth").Path(), "Shelf/Board/Row/Mouth");
  EXPECT_EQ(outside.FindObject("Mouth"), &play.Thing("Mouth"));
  EXPECT_FALSE(play.Has("Nose") || FindObject("Nose") || outside.FindObject("Nose"));

  EXPECT_EQ(play.Thing("Doll/Mouth").Path(), "Doll/Head/Mouth");
  EXPECT_EQ(outside.FindObject("Doll/Mouth"), &play.Thing("Doll/Mouth"));
  EXPECT_EQ(inside.FindObject("Mouth"), &play.Thing("Doll/Mouth"));
}

TEST_F(Touches, AChangeReachesIntoAFigureByItsPathOnly) {
  Scene::AddFolder(Folders::Cache());
  std::ofstream(Folders::Cache() + "/Changed.json")
      << R"({"extends": "Touches", "change": {"Mouth": null, "Doll/Nose": null}})";
  World::Get().OpenScene("Changed");
  EXPECT_TRUE(play.Has("Doll/Mouth"));
  EXPECT_FALSE(play.Has("Mouth") || play.Has("Doll/Nose"));
}

TEST_F(Touches, WhatCantBeDoneIsTold) {
  const std::pair<const char*, const char*> cases[] = {{"tap Germ", "stands for 2 things"},
                                                       {"tap Germ#3", "there is no Germ#3"},
                                                       {"tap Far", "outside the screen"},
                                                       {"until Nose 1", "waited 1 s for Nose"},
                                                       {"tap", "written as \"tap NAME\""},
                                                       {"wait 1 2", "written as"},
                                                       {"wait x", "no number of seconds"},
                                                       {"hold Stain -1", "no number of seconds"},
                                                       {"key Nope", "no key"},
                                                       {"lick Stain", "no step"}};
  for (const auto& [step, trouble] : cases) {
    EXPECT_THAT(TroublesOf(step), ElementsAre(HasSubstr(trouble))) << step;
  }
  for (const char* step : {"tap Germ#2", " ", "tap 0,0", "until Stain"}) play.Do(step);
}

TEST_F(Touches, AThingIsCarriedByWhereItHangs) {
  play.Do("carry Sponge Stain");
  EXPECT_LT(Distance(play.PlaceOf("Sponge"), Vec2(3, -1)), 0.01f);
}

class Trail : public Component {
 public:
  std::vector<Vec2> places;

 protected:
  void OnFrame() override { places.push_back(transform().position()); }
};

TEST_F(Touches, RubbingLeavesNoSpotOut) {
  const Trail& trail = play.Thing("Sponge").Add<Trail>();
  play.Do("rubwith Sponge Stain");
  for (float x = 1.5f; x <= 4.5f; x += 0.25f) {
    for (float y = -2; y <= 0; y += 0.25f) {
      auto near = [&](Vec2 place) { return Distance(place, Vec2(x, y)) < 0.45f; };
      EXPECT_TRUE(std::ranges::any_of(trail.places, near)) << x << ", " << y;
    }
  }
}

TEST_F(Touches, ASceneThatCantBeReadIsNotReached) {
  Scene::AddFolder(Folders::Cache());
  std::ofstream(Folders::Cache() + "/CutOff.json") << R"({"objects": [{"na)";
  ExpectError("CutOff.json: can't be read");
  EXPECT_FALSE(Scene::Load("CutOff"));
  EXPECT_FALSE(World::Get().OpenScene("CutOff"));
  EXPECT_TRUE(play.Has("Stain"));
}

}  // namespace
