/*
 * Checks music, spoken lines and effects by what the AudioController has playing, with made-up
 * sounds of known length. UseSounds has to come before anything is played, as the waits are
 * reckoned from those lengths. The tests cut, replace or overlap sounds and then look just before
 * and just after the moment at which something has to change.
 */
#include <gmock/gmock.h>

#include "Game/Scripts/DraggDropSystem/DropSlotIndex.h"
#include "Game/Scripts/MusicAndSound.h"
#include "Game/Scripts/SayInstead.h"
#include "Game/Scripts/ShowJoy.h"
#include "audio/AudioController.h"
#include "core/Runtime/SceneManagement/SceneLoaderBase.h"
#include "tests/support/Given.h"
#include "tests/support/Play.h"
#include "tests/support/Sounds.h"

namespace Tavimor {
namespace {

using JXT::SceneLoaderBase;

std::map<std::string, float> Tracks(float seconds) {
  std::map<std::string, float> tracks{{"Other", 5}};
  for (int i = 1; i <= 8; ++i) tracks[Join("Hello", i)] = seconds;
  return tracks;
}

// With no track or several it gives their number instead, so a comparison with a name fails and
// tells why.
std::string Playing() {
  const auto all = AudioController::GetGroup(StreamGroup::MUSIC)->GetAllPlaying();
  return all.size() == 1 ? all[0].Clip()->name() : Join(all.size(), " tracks");
}

TEST(BackgroundMusic, GoesRoundInOneOrderWhateverCutsIt) {
  BarePlay play("Empty");
  JXT::UseSounds(Tracks(2));
  BackgroungMusicController::StartMusic();
  std::vector<std::string> order;
  for (int i = 0; i < 16; ++i) {
    play.Wait(0.2f);
    order.push_back(Playing());
    // A track lasts 2 s. In even rounds the 0.2 and 1.9 s let it run out; in odd ones Other cuts
    // it, and the 0.2 s of the next round have to be enough for the following track to take over.
    if (i % 2) AudioController::PlayMusic("Other");  // the next track ends it again
    if (!(i % 2)) play.Wait(1.9f);
  }
  const std::vector<std::string> once(order.begin(), order.begin() + 8);
  // Eight different names mean that none comes twice within a round; the next eight must repeat
  // that order and not be shuffled again.
  EXPECT_EQ(std::set(once.begin(), once.end()).size(), 8u);
  EXPECT_EQ(std::vector(order.begin() + 8, order.end()), once);
}

// Leaving some rooms kills all that moves, and sounds can't begin while the screen is dark.
TEST(BackgroundMusic, OutlivesASceneChangeInWhichATrackEnds) {
  BarePlay play("Empty");
  JXT::UseSounds(Tracks(20));
  BackgroungMusicController::StartMusic();
  play.Wait(1);
  SceneLoaderBase::OnScreenObscured += Action<>(nullptr, [] {
    AudioController::Release(StreamGroup::MUSIC);
    KillAllTweens();
  });
  SceneLoaderBase::SwitchToScene("Other");
  play.WaitFor("the next scene", [] {
    // Done at each check too, so music that needs a tween to go on would not come back.
    KillAllTweens();
    return Scene::Active().name() == "Other";
  });
  play.Wait(1.5f);
  EXPECT_THAT(Playing(), testing::StartsWith("Hello"));
}

TEST(BackgroundMusic, TriesAgainNowAndThenWhereThereIsNone) {
  ExpectError("Sound [Hello");
  BarePlay play("Empty");
  JXT::UseSounds({{"Other", 5}});
  int errors = 0;
  ListenToLog([&](LogLevel level, const std::string&) { errors += level == LogLevel::Error; });
  BackgroungMusicController::StartMusic();
  play.Wait(5);
  // More than eight errors show that it does not give up after one round of the names; at most 40,
  // or 8 a second, rule out a try in each frame.
  EXPECT_GT(errors, 8);
  EXPECT_LE(errors, 40);
}

TEST(SayInstead, StopsALineButForItsLastWordAndNeverTalksOverIt) {
  BarePlay play("Empty");
  JXT::UseSounds({{"Old", 3}, {"New", 1}});
  struct Case {
    float said, rest, quiet;  // seconds
  };
  // Old lasts 3 s. Stopped after 1 s, it is gone 0.1 s later and New follows at once. After 2.5 s
  // its last 0.5 s are played to the end, and New begins another 0.5 s later.
  for (const auto& [said, rest, quiet] : {Case{1, 0.1f, 0}, {2.5f, 0.5f, 0.5f}}) {
    SCOPED_TRACE(said);
    const PlayingSound old = AudioController::PlayVoice("Old");
    play.Wait(said);
    const PlayingSound next = SayInstead("New");
    EXPECT_EQ(next.Clip()->name(), "New");
    // Asking again while New still waits has to give the same sound, not a second one.
    EXPECT_EQ(SayInstead("New"), next);
    play.Wait(rest - 0.05f);
    EXPECT_TRUE(old.IsPlaying());
    play.Wait(0.15f);
    EXPECT_FALSE(old.IsPlaying());
    play.Wait(quiet + 0.7f);
    EXPECT_GT(next.Time(), 0.7f);
    play.Wait(0.3f);
    EXPECT_FALSE(next.IsPlaying());
    play.Wait(0.5f);
  }
}

TEST(JoySound, IsSofterWhileSomebodySpeaks) {
  BarePlay play("Empty");
  JXT::UseSounds({{"Joy", 1}, {"Line", 3}});
  const auto volume = [&] {
    PlayJoySound("Joy");
    const float heard = AudioController::GetGroup(StreamGroup::FX)->GetAllPlaying()[0].Volume();
    // Stopped again, so that the next measurement finds its own sound at index 0.
    AudioController::StopSound("Joy");
    return heard;
  };
  const float alone = volume();
  AudioController::PlayVoice("Line");
  EXPECT_LT(volume(), alone / 2);
}

TEST(SoundComponents, AreHeardAtTheirMoment) {
  BarePlay play("Empty");
  JXT::UseSounds({{"WellDone", 1}, {"Line", 1}, {"LastStep", 5}});
  // Game time stands still, so the delay of 1 s below has to run on real time.
  Time::SetScale(0);
  SceneObject& object = SceneObject::Make("Bell");
  object.Add<OnEnableSound>();
  EXPECT_TRUE(AudioController::IsSoundPlaying("WellDone"));

  AudioController::PlayVoice("LastStep");
  Given<PlayVoiseOnStart>(object, {{"_nameClip", "Line"}, {"_delayStart", 1}});
  play.Wait(0.9f);
  EXPECT_FALSE(AudioController::IsSoundPlaying("Line"));
  play.Wait(0.2f);
  EXPECT_TRUE(AudioController::IsSoundPlaying("Line"));
  Time::SetScale(1);
  // LastStep would last 5 s; silent this early, it was cut for Line.
  play.Wait(0.2f);
  EXPECT_FALSE(AudioController::IsSoundPlaying("LastStep")) << "they talk over each other";
  // Line is still playing here and would be counted by the StopSound below.
  AudioController::Release();

  auto& item = object.Add<Item>();
  Given<PlayVoiceOnItemEnabled>(object, {{"_clipVoiceName", "Line"}});
  item.OnItemActivated();
  // StopSound returns how many it stopped: 1 means that Line was said, and the 0 below that the
  // same item does not say it again, even after its object was off and on.
  EXPECT_EQ(AudioController::StopSound("Line"), 1);
  object.SetActive(false);
  object.SetActive(true);
  item.OnItemActivated();
  EXPECT_EQ(AudioController::StopSound("Line"), 0);

  SceneObject& place = SceneObject::Make("Place");
  place.Add<CircleCollider>();
  auto& slot = place.Add<DragDropSystem::DropSlotIndex>();
  Given<PlaySoundOnDelivered>(place, {{"_soundName", "Line"}});
  slot.ItemDelivered();
  EXPECT_EQ(AudioController::StopSound("Line"), 1);
}

}  // namespace
}  // namespace Tavimor
