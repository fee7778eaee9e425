/*
 * Checks that the main menu goes on to the street scene by itself after ten quiet seconds, and
 * what holds it back: a tap, an open list or window, or a sign-in that keeps failing. Scripted
 * clients stand in for the services and have to be in place before Play opens the menu. Two
 * helpers do the timing, one for staying and one for going on.
 */
#include <gmock/gmock.h>

#include "core/Runtime/SceneManagement/SceneLoaderBase.h"
#include "engine/device/ScriptedClients.h"
#include "tests/support/Interruptions.h"
#include "tests/support/OnAPhone.h"
#include "tests/support/Play.h"

namespace JXT {
namespace {

const OnAPhone kSuites{"MenuByItself"};

using Outcome = SignInResult::Outcome;
const Vec2 kGrass(0, -4.6f);

struct MenuByItself : testing::Test {
  MenuByItself() { AllowInterruptions(); }

  static void ExpectToStay(Play& play, float seconds) {
    play.Wait(seconds);
    EXPECT_EQ(SceneLoaderBase::GetTargetSceneName(), "MainMenu");
  }
  // Both waits together put the change between 9.5 and 11 s after the call.
  static void ExpectToGoOnAfterTenSeconds(Play& play) {
    ExpectToStay(play, 9.5f);
    play.WaitForScene("StreetCutScene", 1.5f);
  }

  ScriptedSignIn& signIn = Clients::Use<SignIn, ScriptedSignIn>();
  ScriptedAnalytics& analytics = Clients::Use<Analytics, ScriptedAnalytics>();
};

TEST_F(MenuByItself, GoesOnTenSecondsAfterTheLastTapButNotFromTheSettings) {
  Play play("MainMenu");
  // Nine seconds pass before each tap and nine after it, so if a tap did not start the count anew,
  // the menu would leave in the second round.
  for (const Target& what : {Target(kGrass), Target("Pimsy")}) {
    ExpectToStay(play, 9);
    play.Tap(what);
  }
  ExpectToStay(play, 9);
  play.Tap("Language");
  ExpectToStay(play, 30);
  play.Tap("Language");  // closes the list
  ExpectToStay(play, 9);
  play.Tap("Settings");
  ExpectToStay(play, 30);
  play.Tap(kGrass);  // closes them
  play.Wait(1);
  // The tap before only closed the settings; this one starts the ten seconds at a known moment.
  play.Tap(kGrass);
  ExpectToGoOnAfterTenSeconds(play);
}

TEST_F(MenuByItself, WaitsUnderTheQuitQuestionAndThePinWindowAndThenCountsAnew) {
  Play play("MainMenu");
  ExpectToStay(play, 9);
  play.Press(Key::Escape);
  ExpectToStay(play, 30);
  play.Press(Key::Escape);
  ExpectToStay(play, 8);
  // The sixth tap on the spot opens the pin window, and the Escape below closes it.
  for (int taps = 0; taps < 6; ++taps) play.Tap("TesterSpot");
  ExpectToStay(play, 30);
  play.Press(Key::Escape);
  ExpectToGoOnAfterTenSeconds(play);
}

TEST_F(MenuByItself, WaitsForTheSignInOfAPlayerFromACampaign) {
  Clients::Use<Attribution, ScriptedAttribution>();
  signIn.results.assign(100, {Outcome::Failed, "offline"});
  ExpectError("offline");
  Play play("MainMenu");
  play.Tap(kGrass);
  ExpectToStay(play, 40);
  // The pauses double, 2, 4, 8 and 16 s, so five tries fit into the 40 s.
  EXPECT_EQ(analytics.events.size(), 5u) << "after 0, 2, 6, 14 and 30 seconds";

  signIn.results = {{Outcome::SignedIn, "u1"}};
  // The tap has to try again at once: 0.1 s is all it gets, far less than the pause that is
  // running.
  play.Tap("NoConnection");
  play.Wait(0.1f);
  EXPECT_FALSE(play.Has("NoConnection"));
  EXPECT_EQ(analytics.events.back().first, "FB_AUTH:SuccessfullyAuthentication");
  EXPECT_EQ(analytics.events.back().second["message"], "USED_ID u1");
  ExpectToGoOnAfterTenSeconds(play);
}

TEST_F(MenuByItself, GoesOnForAPlayerWhoIsSignedInAlready) {
  Clients::Use<Attribution, ScriptedAttribution>();
  signIn.user = "u1";
  Play play("MainMenu");
  EXPECT_THAT(analytics.events, testing::IsEmpty());
  ExpectToGoOnAfterTenSeconds(play);
}

TEST_F(MenuByItself, AFailingSignInGoesOnAloneThroughOtherScenes) {
  Clients::Use<Attribution, ScriptedAttribution>();
  signIn.results.assign(100, {Outcome::Cancelled, ""});
  ExpectError("cancelled");
  Play play("MainMenu");
  play.Tap("Play");
  play.Wait(7);
  SceneLoaderBase::SwitchToScene("MainMenu");
  play.Wait(3);
  EXPECT_TRUE(play.Has("NoConnection"));
  // Three of the hundred results are used, for the tries after 0, 2 and 6 s. The next is due after
  // 14 s, beyond the 10 s played here, and a count begun anew by the scene change would have used
  // more.
  EXPECT_EQ(signIn.results.size(), 97u);
}

}  // namespace
}  // namespace JXT
