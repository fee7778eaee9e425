/*
 * Checks where the figures' eyes turn. The fixture lets the eyes come to rest, reads how far they
 * are shifted and compares that direction with the line from the eyes to the thing seen; no shift
 * at all means that they look at the child. The tests move a finger, hold one patient, let another
 * speak and put up a pointing hand.
 */
#include "Game/Scripts/Gaze.h"
#include "Game/Scripts/PatientVoice.h"
#include "tests/support/Play.h"

namespace Tavimor {
namespace {

// All figures stand there side by side.
struct GazeTest : testing::Test {
  // In picture units, once the eyes rest.
  Vec2 Way(const std::string& figure) {
    play.Wait(0.8f);
    return play.The<Gaze>(figure + "/EyesOpen").way();
  }
  void ExpectToLookAt(const std::string& figure, Vec2 seen) {
    const Vec2 way = Way(figure), to = seen - play.PlaceOf(figure + "/EyesPoint");
    // The dot product of two unit vectors is the cosine of their angle, so 0.95 allows about 18
    // degrees.
    EXPECT_GT(glm::dot(glm::normalize(way), glm::normalize(to)), 0.95f) << figure;
    EXPECT_GT(Length(way), 5) << figure;
    EXPECT_LE(Length(way), 7) << figure;
  }
  void ExpectToLookAhead(const std::string& figure) { EXPECT_EQ(Length(Way(figure)), 0) << figure; }

  Play play{"Cast"};
};

TEST_F(GazeTest, FollowsTheFingerAndThenReturnsToTheChild) {
  ExpectToLookAhead("Frog");
  play.Press(Vec2(0, 7));
  for (const Vec2 to : {Vec2(0, 7), Vec2(13, 0), Vec2(-13, -7), Vec2(-13, 7)}) {
    play.MoveTo(to, 0.3f);
    for (const char* figure : {"Ronna", "Dog1", "Lumetta_3"}) ExpectToLookAt(figure, to);
  }
  play.Lift();
  play.Wait(1);
  ExpectToLookAhead("Dog1");
}

TEST_F(GazeTest, WhoIsHeldOrSpeaksLooksAtTheChildAndTheOthersLookThere) {
  const Vec2 cat = play.PlaceOf("Cat/EyesPoint");
  play.Press(cat - Vec2(0, 1));
  ExpectToLookAhead("Cat");
  ExpectToLookAt("Frog", cat);
  play.Lift();
  play.Wait(1);

  PatientVoice::Of(play.Thing("Mouse")).Say("qm_hosp-121");
  ExpectToLookAhead("Mouse");
  ExpectToLookAt("Frog", play.PlaceOf("Mouse/EyesPoint"));
}

TEST_F(GazeTest, LooksWhereAHandPointsAndAtTheChildInBetween) {
  SceneObject& hand = Copy(*Template("Hand/Hand"));
  hand.transform().SetPosition(Vec3(0, 7, 0));
  // Each look waits 0.8 s itself, so the three are taken about 0.8, 4.6 and 6.9 s after the hand
  // appears.
  ExpectToLookAt("Frog", Vec2(0, 7));
  play.Wait(3);
  ExpectToLookAhead("Frog");
  play.Wait(1.5f);
  ExpectToLookAt("Frog", Vec2(0, 7));
}

}  // namespace
}  // namespace Tavimor
