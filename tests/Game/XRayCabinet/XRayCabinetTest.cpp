/*
 * Plays the x-ray room by presses, drags and waits, and checks what the scene shows afterwards.
 * PlayThroughXRay takes the head and rubs the silhouette until the head is gone; the tests built
 * on it look at the picture, the patient's new need and the scene that follows. The others stop
 * halfway, to check the head, its hint, sound and bar while it is held and once it is let go.
 */
#include "Game/Scripts/XRayCabinet/XRayController.h"
#include "audio/AudioController.h"
#include "tests/Game/XRayCabinet/XRayPlay.h"

namespace Tavimor::XRay {
namespace {

class BeforeTheScreen : public testing::TestWithParam<int> {};
// testing::Range stops before its end, so the + 1 is what lets Lumetta_7 in.
INSTANTIATE_TEST_SUITE_P(Patients, BeforeTheScreen,
                         testing::Range(static_cast<int>(Character::Mirtel),
                                        static_cast<int>(Character::Lumetta_7) + 1));

TEST_P(BeforeTheScreen, RubbingThePatientUncoversItsOwnPicture) {
  RoomPlay play("XRayCabinet", static_cast<Character>(GetParam()), Need::XRay);
  PlayThroughXRay(play, play.patient);
  EXPECT_TRUE(play.Has(play.patient + "XRay"));
}

// The visits share one test because the turn passes from one to the next: stomach, lungs, stomach
// again. Reordered or split up, they would expect the wrong organ.
TEST(XRayCabinet, StomachAndLungsTakeTurns) {
  const struct {
    Character patient;
    const char *sick, *well;
    Need need;
    const char* scene;
  } visits[] = {
      {Character::Cat, "StomachSick", "LungsSick", Need::Stomach, "StomachProblemCabinet"},
      {Character::Frog, "LungsSick", "StomachSick", Need::Injection, "Infection"},
      {Character::Lumetta_1, "StomachSick", "LungsSick", Need::Stomach, "StomachProblemCabinet"},
  };
  for (const auto& visit : visits) {
    RoomPlay play("XRayCabinet", visit.patient, Need::XRay);
    PlayThroughXRay(play, play.patient);
    EXPECT_TRUE(play.Has(visit.sick));
    EXPECT_FALSE(play.Has(visit.well));
    EXPECT_FALSE(AudioController::IsSoundPlaying("JoistickMovement"));
    EXPECT_EQ(play.The<SpriteRenderer>("Skeleton").colour().a, 1);
    // Asked before any waiting: the need has to change as soon as the head is gone, not only when
    // the next scene opens.
    EXPECT_EQ(NeedController::GetNeed(visit.patient), visit.need) << "the child may leave now";
    play.Wait(1.8f);
    EXPECT_FALSE(play.HintShown());
    // Nothing hidden is a full bar; during the scan it hides 1 minus the scanned share.
    EXPECT_EQ(play.The<SpriteRenderer>("Bar/Fill").hiddenRight(), 0);
    play.Wait(0.3f);
    EXPECT_EQ(Camera::Main()->size(), 5);
    if (visit.need == Need::Stomach) {
      // The colour is read at one moment of the throbbing, about 2.1 s after the rubbing, so other
      // waits above could miss the dip in green.
      EXPECT_LT(play.The<SpriteRenderer>(visit.sick).colour().g, 0.6f) << "it throbs";
    }
    play.WaitForScene(visit.scene, 4.5f);
  }
}

TEST(XRayCabinet, HeadThatIsTappedWhileItRollsInStaysOnItsTray) {
  RoomPlay play("XRayCabinet");
  // Catches the head on its way in, so that the press meets a movement that is not finished yet.
  play.WaitFor("the head to roll in", [&] { return play.PlaceOf("Scanner").x < 6.4f; });
  play.Press("Scanner");
  play.Lift();
  play.Wait(1);
  EXPECT_LT(Distance(play.PlaceOf("Scanner"), play.PlaceOf("Rest")), 0.01f);
}

TEST(XRayCabinet, ScansOnlyWhileTheHeadIsHeld) {
  RoomPlay play("XRayCabinet", Character::Cat, Need::XRay);
  const auto opacity = [&](auto organ) { return play.The<SpriteRenderer>(organ).colour().a; };
  const auto& mask =
      *play.The<DrawAndErase::ControllerMaskAnotherSprite>("XRays").cameraMasks().front();
  const Vec2 chest = play.PlaceOf("Lungs");
  play.WaitForHintAt("Scanner");
  // Rubs with the bare finger first: the 0 shows that what is scanned later comes from the head.
  play.Drag(chest, chest + Vec2(0, 1));
  EXPECT_EQ(mask.cleaningPersent(), 0);

  play.Press("Scanner");
  EXPECT_TRUE(play.Has("Outline"));
  play.MoveTo(chest);
  play.Wait(0.2f);
  EXPECT_FALSE(play.Has("Outline"));
  EXPECT_TRUE(play.Has("Wave"));
  EXPECT_TRUE(play.HintPointsAt(play.patient));
  EXPECT_TRUE(AudioController::IsSoundPlaying("JoistickMovement"));
  EXPECT_GT(opacity("Stomach"), 0);
  EXPECT_EQ(opacity("Lungs"), 0);
  // Kept for the end, where the exact equality shows that a drag after letting go adds nothing.
  const float scanned = mask.cleaningPersent();
  EXPECT_GT(scanned, 0.1f);
  EXPECT_EQ(play.PlaceOf("Bar"), play.PlaceOf("Slider/Shown"));
  EXPECT_NEAR(play.The<SpriteRenderer>("Bar/Fill").hiddenRight(), 1 - scanned, 0.01f);

  play.Lift();
  play.Wait(0.2f);
  EXPECT_EQ(play.PlaceOf("Scanner"), play.PlaceOf("Rest"));
  EXPECT_FALSE(play.Has("Wave"));
  EXPECT_FALSE(AudioController::IsSoundPlaying("JoistickMovement"));
  play.Drag(chest, chest + Vec2(0, 2));
  EXPECT_EQ(mask.cleaningPersent(), scanned);
}

TEST(XRayCabinet, PatientWithoutAPictureGetsTheFirst) {
  // Has to stand before RoomPlay, as the missing picture is met while the scene opens.
  ExpectError("no picture of Frog");
  RoomPlay play("OneXRay", Character::Frog);
  EXPECT_TRUE(play.Has("CatXRay"));
}

}  // namespace
}  // namespace Tavimor::XRay
