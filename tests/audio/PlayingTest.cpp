#include <gmock/gmock.h>

#include "audio/AudioController.h"
#include "audio/SpeechFirst.h"
#include "audio/Takes.h"
#include "core/Runtime/SceneManagement/SceneLoaderBase.h"
#include "tests/support/Play.h"
#include "tests/support/Sounds.h"

namespace JXT {
namespace {

using testing::ElementsAre;
using testing::FloatNear;

// Speaks as early as anything in a scene can.
class Greeter : public Component {
  SCENE(Greeter, Component)

 private:
  void OnCreated() override { AudioController::PlayVoice("Long"); }
};

struct Sounds : testing::Test {
  Sounds() { UseSounds({{"One", 1}, {"Two", 2}, {"Long", 10}, {"Track", 30}}); }

  // "done 1.0": a call with the time since the test began.
  Action<> Note(const std::string& what) {
    return {nullptr, [this, what] {
              heard.push_back(what);
              when.push_back(static_cast<float>(Time::RealNow()));
            }};
  }

  BarePlay play{"Empty"};
  std::vector<std::string> heard;
  std::vector<float> when;
};

TEST_F(Sounds, TellTheirEndWhateverComesOfThem) {
  ExpectErrors({"names can not be empty", "Sound [Nobody] not found"});
  using Requests = std::function<AudioHandler()>;
  struct Case {
    std::string name;
    Requests request;
    float stoppedAfter;  // 0: left alone
    std::vector<std::string> heard;
    float after;  // seconds
  };
  const std::vector<std::string> ended{"stopped", "completed"}, stopped{"stopped"};
  for (const Case& each : std::vector<Case>{
           {"one", [] { return AudioController::Play("one"); }, 0, ended, 1},
           {"one that is stopped", [] { return AudioController::Play("Two"); }, 1, stopped, 1},
           {"faster", [] { return AudioController::Play("Two").Pitch(2); }, 0, ended, 1},
           {"from its middle", [] { return AudioController::Play("Two").StartTime(3.5f); }, 0,
            ended, 0.5f},
           {"endless", [] { return AudioController::Play("One").Loop(true); }, 5, stopped, 5},
           {"three times", [] { return AudioController::Play("One").Loops(3); }, 0, ended, 3},
           {"queue", [] { return AudioController::Play({"One", "||0.5", "Nobody", "Two", "||1"}); },
            0, ended, 4.5f},
           {"queue with longer pauses, twice",
            [] { return AudioController::Play({"One", "One"}).AddIntervals({0.5f, 1}).Loops(2); },
            0, ended, 7},
           {"endless queue", [] { return AudioController::Play({"One", "One"}).Loop(true); }, 6,
            stopped, 6},
           {"unknown",
            [] { return AudioController::Play("Nobody"); },
            0,
            {"completed", "stopped"},
            0},
           {"empty",
            [] { return AudioController::Play(std::vector<std::string>()); },
            0,
            {"completed", "stopped"},
            0},
       }) {
    SCOPED_TRACE(each.name);
    heard.clear();
    when.clear();
    AudioHandler request = each.request();
    request.OnStop(Note("stopped")).OnComplete(Note("completed"));
    const auto begin = static_cast<float>(Time::RealNow());
    const PlayingSound sound = request.Start();
    EXPECT_EQ(sound != nullptr, each.after > 0);
    EXPECT_TRUE(heard.empty());
    if (each.stoppedAfter > 0) {
      play.Wait(each.stoppedAfter);
      EXPECT_TRUE(sound);
      sound.Stop();
    } else {
      play.Wait(each.after + 0.5f);
    }
    EXPECT_EQ(heard, each.heard);
    EXPECT_TRUE(sound == nullptr);
    EXPECT_THAT(when.at(0) - begin, FloatNear(each.after + 0.1f, 0.2f));
  }
  EXPECT_TRUE(AudioController::GetGroup(StreamGroup::FX)->GetAllPlaying().empty());
}

TEST_F(Sounds, AVoiceIsNotDoubledButAnEffectIs) {
  const auto first = AudioController::PlayVoice("Two").OnComplete(Note("first"));
  play.Wait(1);
  const auto second = AudioController::PlayVoice("two").OnComplete(Note("second"));
  EXPECT_TRUE(first == second);
  play.Wait(1.1f);
  EXPECT_THAT(heard, ElementsAre("first", "second"));

  const auto click = AudioController::PlaySound("One"), again = AudioController::PlaySound("One");
  EXPECT_FALSE(click == again);
  AudioController::PlayVoice("One");
  EXPECT_EQ(AudioController::StopSound("ONE"), 3);
  EXPECT_TRUE(click == again);  // both have ended
}

TEST_F(Sounds, ALinesTakesTakeTurns) {
  for (const char* take : {"Line", "Line 2", "Line 3"}) {
    LocalizationManager::AddSound(Silence(take, 1), true);
  }
  const auto next = [&](auto say) {
    const PlayingSound line = say();
    const std::string take = line.Clip()->name();
    EXPECT_TRUE(AudioController::IsSoundPlaying("line")) << take;
    EXPECT_TRUE(AudioController::PlayVoice("Line") == line) << take << " goes on";
    EXPECT_EQ(AudioController::StopSound("Line"), 1) << take;
    return take;
  };
  const auto voice = [] { return AudioController::PlayVoice("Line"); };
  const auto queue = [] { return AudioController::Play({"LINE", "One"}).LikeVoice().Start(); };
  EXPECT_EQ(next(voice), "Line");
  EXPECT_EQ(next(queue), "Line 2");
  EXPECT_EQ(next(voice), "Line 3");
  EXPECT_EQ(next(voice), "Line");
  SceneObject::Make("Room").Add<Audio::FirstTakesOnly>();
  EXPECT_EQ(next(voice), "Line");
}

// The sources are used again: who still holds an old sound must not reach the new one.
TEST_F(Sounds, AHandleNeverReachesTheNextSoundOfItsSource) {
  PlayingSound next;
  const PlayingSound old = AudioController::PlaySound("Two").OnStop(
      {nullptr, [&] { next = AudioController::PlaySound("Long"); }});
  old.Stop();
  ASSERT_TRUE(next);
  old.Stop().Volume(0).Loops(-1);
  EXPECT_TRUE(next);
  EXPECT_EQ(next.Volume(), 1);
  EXPECT_FALSE(next.Loop());
  EXPECT_EQ(FindObject("[FX] AudioSources")->GetAll<AudioSource>().size(), 1u);
  next.Dispose();
  EXPECT_FALSE(next);
  EXPECT_TRUE(AudioController::IsSoundPlaying("Long"));
}

TEST_F(Sounds, AListOnAnOwnSourceHasItsPausesAndItsVolume) {
  AudioSource& own = SceneObject::Make("Radio").Add<AudioSource>();
  const std::vector<std::string> names{"One", "Two"};
  EXPECT_NEAR(AudioController::PlaySound(names, own, StreamGroup::FX, 0.5f, 0.8f), 4, 0.2f);
  const PlayingSound list = AudioController::GetGroup(StreamGroup::FX)->GetAllPlaying().at(0);
  EXPECT_EQ(list.Volume(), 0.8f);
  EXPECT_FALSE(list.TryGetSource());
  EXPECT_TRUE(AudioController::PlaySound("One").TryGetSource());
}

TEST_F(Sounds, CanBeChangedWhileTheyPlay) {
  ExpectError("Set repetitions not supported");
  const PlayingSound sound = AudioController::PlaySound("One").OnComplete(Note("completed"));
  sound.Pause(true);
  play.Wait(2);
  EXPECT_TRUE(sound.IsPaused());
  sound.Pause(false).Loop(true);
  play.Wait(3);
  EXPECT_TRUE(sound);
  sound.Loops(3);  // refused: it goes on as it was
  EXPECT_TRUE(sound.Loop());
  sound.Loops(0);
  play.Wait(1.1f);
  EXPECT_FALSE(sound);
  EXPECT_THAT(heard, ElementsAre("completed"));

  // It fades no longer than it lasts.
  const PlayingSound fading = AudioController::PlaySound("One").OnStop(Note("faded"));
  play.Wait(0.5f);
  fading.Stop(5);
  play.Wait(0.25f);
  EXPECT_THAT(fading.Volume(), FloatNear(0.5f, 0.1f));
  play.Wait(0.4f);
  EXPECT_EQ(heard.back(), "faded");

  const PlayingSound fast = AudioController::Play("Two").Pitch(2).Start();
  play.Wait(0.5f);
  EXPECT_THAT(fast.TimeLeft(), FloatNear(0.5f, 0.05f));
}

// The finger sets these off hundreds of times an hour.
TEST_F(Sounds, ThatAreHeardAllTheTimeDifferALittle) {
  UseSounds({{"Click", 1}, {"Drop", 1}, {"One", 1}});
  const float halfTone = std::pow(2.0f, 1 / 12.0f);
  std::map<std::string, float> before;
  for (int i = 0; i < 12; ++i) {
    const std::string name = i % 3 ? "Click" : "Drop";
    const float pitch = AudioController::PlaySound(name).Pitch();
    EXPECT_NE(pitch, std::exchange(before[name], pitch)) << name;
    EXPECT_LT(std::max(pitch, 1 / pitch), halfTone);
  }
  EXPECT_EQ(AudioController::PlaySound("One").Pitch(), 1);
}

TEST_F(Sounds, WaitForASceneChangeAndMusicGoesOn) {
  const auto music = AudioController::PlayMusic("Track");
  const auto voice = AudioController::PlayVoice("Long"),
             effect = AudioController::PlaySound("Long");
  PlayingSound early;
  SceneLoaderBase::OnScreenObscured += Action<>(nullptr, [&] {
    EXPECT_FALSE(voice || effect);
    early = AudioController::Play("One").OnStop(Note("refused")).OnComplete(Note("played")).Start();
    EXPECT_FALSE(early);
  });
  SceneLoaderBase::SwitchToScene("Greeting")->AllowSceneActivation(false);
  play.Wait(0.4f);  // it darkens
  EXPECT_EQ(voice.Volume(), 0);
  play.Wait(2.6f);
  EXPECT_THAT(heard, ElementsAre("refused"));
  SceneLoaderBase::GetTransitionHandler()->AllowSceneActivation();
  play.WaitForScene("Greeting");
  EXPECT_TRUE(AudioController::IsSoundPlaying("Long", StreamGroup::VOICE));
  EXPECT_TRUE(music);
  play.Wait(1);
  EXPECT_TRUE(AudioController::IsSoundPlaying("Long", StreamGroup::VOICE));
}

// Also one that has waited for another's end.
TEST_F(Sounds, WhatEndsWhileTheScreenDarkensIsHeardToItsEnd) {
  AudioController::PlayVoice("One").OnComplete(
      {nullptr, [] { AudioController::PlayVoice("Two"); }});
  play.Wait(3.1f);
  const auto line = AudioController::GetGroup(StreamGroup::VOICE)->GetAllPlaying().at(0);
  SceneLoaderBase::SwitchToScene("Greeting");
  play.Wait(0.3f);
  EXPECT_EQ(line.Volume(), 1);
  EXPECT_TRUE(line);
}

// The patient moves its mouth as long as the line lasts, and never after it.
TEST_F(Sounds, ALineWithAFigureTellsWhenTheMouthRests) {
  ExpectError("Sound [Nobody] not found");
  std::string mouth;
  const Action<bool> move(nullptr, [&](bool talks) { mouth += talks ? "talks " : "rests "; });
  AudioController::Play("One").StartPhrase(move);
  play.Wait(1.1f);
  EXPECT_EQ(std::exchange(mouth, ""), "talks rests ");
  AudioController::Play("One").StartPhrase(move).Stop();
  EXPECT_EQ(std::exchange(mouth, ""), "talks rests ");
  AudioController::Play("Nobody").StartPhrase(move);
  play.Wait(0.1f);
  EXPECT_EQ(std::exchange(mouth, ""), "talks rests ");
  AudioController::MuteStreams(StreamGroup::VOICE, true);
  EXPECT_FALSE(AudioController::Play("One").StartPhrase(move));
  EXPECT_EQ(mouth, "");
}

TEST_F(Sounds, DelayedOnesEndWithTheirOwner) {
  Component& owner = SceneObject::Make("Owner").transform();
  AudioController::PlaySoundWithDelay(owner, "Long", 1);
  play.Wait(1.1f);
  EXPECT_TRUE(AudioController::IsSoundPlaying("Long", StreamGroup::FX));
  AudioController::PlayVoiceWithDelay(owner, "Long", 1);
  play.Wait(0.5f);
  Destroy(owner.object());
  play.Wait(1);
  EXPECT_FALSE(AudioController::IsSoundPlaying("Long", StreamGroup::VOICE));
}

// --- Groups ---

TEST_F(Sounds, AGroupSetsTheVolumeOfAllThatItPlays) {
  auto& music = *AudioController::GetGroup(StreamGroup::MUSIC);
  const auto sound = AudioController::PlayMusic("Track");
  const auto source = FindObject("[MUSIC] AudioSources")->Get<AudioSource>();
  std::vector<float> told;
  music.OnGroupVolumeChanged +=
      Action<float>(nullptr, [&](float volume) { told.push_back(volume); });
  music.SetVolume(0.5f);
  EXPECT_FLOAT_EQ(source->volume(), 0.15f);
  sound.Volume(0.5f);
  EXPECT_FLOAT_EQ(source->volume(), 0.075f);

  sound.Mute(true);
  music.Mute(true);
  music.Mute(false);
  EXPECT_TRUE(source->muted());

  music.SetVolume(0, 1.0f);
  play.Wait(0.5f);
  EXPECT_THAT(music.Volume(), FloatNear(0.2f, 0.01f));
  music.SetVolume(0.9f);  // the player's own hand ends the fade
  play.Wait(1);
  EXPECT_FLOAT_EQ(music.Volume(), 0.9f);
  EXPECT_FLOAT_EQ(told.front(), 0.15f);
}

TEST_F(Sounds, StepBackForALineThatIsHeard) {
  const auto volumes = [] {
    const auto of = [](const char* group) {
      return FindObject(Join("[", group, "] AudioSources"))->Get<AudioSource>()->volume();
    };
    return std::array{of("MUSIC"), of("FX")};
  };
  AudioController::PlayMusic("Track");
  AudioController::PlaySound("Long", StreamGroup::FX, 1, true);
  const auto asSet = volumes();
  const auto expectSofter = [&](float music, float effects) {
    const auto [musicNow, effectsNow] = volumes();
    EXPECT_NEAR(20 * std::log10(musicNow / asSet[0]), music, 0.1f);
    EXPECT_NEAR(20 * std::log10(effectsNow / asSet[1]), effects, 0.1f);
  };
  const auto line = AudioController::PlayVoice("Long");
  play.Wait(0.5f);
  expectSofter(-7, -6);
  Audio::SpeechFirst::Listen(true);
  play.Wait(0.5f);
  expectSofter(-20, -6);
  Audio::SpeechFirst::Listen(false);
  AudioController::MuteStreams(StreamGroup::VOICE, true);
  play.Wait(0.6f);
  expectSofter(0, 0);
  AudioController::MuteStreams(StreamGroup::VOICE, false);
  play.Wait(0.5f);
  expectSofter(-7, -6);
  line.Stop();
  play.Wait(0.6f);
  expectSofter(0, 0);
  LocalizationManager::AddSound(Silence("SFX_rub", 5), true);
  AudioController::PlayVoice("SFX_rub");
  play.Wait(0.5f);
  expectSofter(0, 0);
}

TEST_F(Sounds, HaveQuietBetweenTwoLinesUnlessOneAnswersATouch) {
  for (const bool touched : {false, true}) {
    double ended = 0;
    PlayingSound next;
    AudioController::PlayVoice("One").OnComplete({nullptr, [&] {
                                                    ended = Time::RealNow();
                                                    next = AudioController::PlayVoice("Two");
                                                  }});
    if (touched) Fingers::Press(0, Vec2(0));
    play.WaitFor("the next", [&] { return next.Time() > 0; });
    EXPECT_NEAR(Time::RealNow() - ended, touched ? 0 : 0.5, 0.1);
    play.Wait(3);
  }
}

TEST_F(Sounds, ASoloGroupPlaysOneSoundUnlessSomebodyWaitsForIt) {
  ExpectError("cannot be stopped due to SOLO");
  const auto first = AudioController::PlayMusic("Long");
  const auto second = AudioController::PlayMusic("Track").OnComplete(Note("completed"));
  EXPECT_FALSE(first);
  AudioController::PlayMusic("Long");
  EXPECT_TRUE(second);
}

TEST(StoredVolumes, AreTakenOverWhereTheyMakeSense) {
  ExpectError("no group of sounds number 5");
  Store::SetFloat("JXTMainVolume", 0.25f);
  Store::SetFloat("jxtgroupvolumeFX", -3);
  Store::SetFloat("jxtgroupvolumeVOICE", std::nanf(""));
  Store::SetFloat("jxtgroupvolumeMUSIC", 0.5f);
  Store::SetInt("jxtgroupmutedMUSIC", 1);
  EXPECT_EQ(AudioController::GetVolume(), 0.25f);
  EXPECT_EQ(AudioController::GetGroupVolume(StreamGroup::FX), 1);
  EXPECT_EQ(AudioController::GetGroupVolume(StreamGroup::VOICE), 1);
  EXPECT_EQ(AudioController::GetGroupVolume(StreamGroup::MUSIC), 0.5f);
  EXPECT_TRUE(AudioController::GetGroup(StreamGroup::MUSIC)->IsMuted());
  EXPECT_TRUE(AudioController::IsGroupSettingsMuted(StreamGroup::MUSIC));
  EXPECT_FALSE(AudioController::IsGroupSettingsMuted(StreamGroup::VOICE));
  AudioController::EnableMusic(true);
  EXPECT_EQ(Store::GetInt("jxtgroupmutedMUSIC", -1), 0);
  EXPECT_EQ(AudioController::GetGroup(static_cast<StreamGroup>(5)), nullptr);
}

}  // namespace
}  // namespace JXT
