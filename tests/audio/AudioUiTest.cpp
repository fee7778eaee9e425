#include <gmock/gmock.h>

#include "audio/AudioController.h"
#include "audio/AudioUi.h"
#include "audio/TimelineAudio.h"
#include "audio/Vibration.h"
#include "core/Runtime/Services/AdsInterop.h"
#include "core/Runtime/Services/PauseManager.h"
#include "engine/device/ScriptedClients.h"
#include "tests/support/Given.h"
#include "tests/support/OnAPhone.h"
#include "tests/support/Play.h"
#include "tests/support/Sounds.h"

namespace JXT::Audio {
namespace {

const OnAPhone kSuites{"ButtonClicks", "SoundToggles", "Vibrations"};

using testing::ElementsAre;
using testing::FloatNear;
using testing::Pair;

const std::string kVibration = "com.vaverirera.nativevibration.Vibration";

TEST(SoundToggles, SwitchOffWhatTheyStandFor) {
  using Kind = AudioToggle::Toggles;
  Store::SetInt("vibroEnabled", 0);
  AudioController::MuteStreams(StreamGroup::VOICE, true);
  const auto make = [](Kind kind) -> Toggle* {
    SceneObject& object = SceneObject::MakeRect("Toggle");
    Toggle& toggle = object.Add<Toggle>();
    Given<AudioToggle>(object, {{"ToggleType", EnumName(kind)}});
    return object.activeInScene() ? &toggle : nullptr;
  };
  const auto muted = [](StreamGroup group) { return AudioController::GetGroup(group)->IsMuted(); };
  struct Case {
    Kind kind;
    bool on;  // at first
    std::function<bool()> isOff;
  };
  for (const Case& each : std::vector<Case>{
           {Kind::Sounds, false,
            [] { return AudioController::IsMuted() && AdsInterop::muteSounds(); }},
           {Kind::Vibro, true, [] { return !Vibration::IsEnabled(); }},
           {Kind::FX, false, [&] { return muted(StreamGroup::FX); }},
           {Kind::Music, false, [&] { return muted(StreamGroup::MUSIC); }},
           {Kind::Voice, true, [&] { return muted(StreamGroup::VOICE); }},
       }) {
    SCOPED_TRACE(EnumName(each.kind));
    Toggle* toggle = make(each.kind);
    ASSERT_TRUE(toggle);
    EXPECT_EQ(toggle->on(), each.on);
    EXPECT_EQ(each.isOff(), each.on);
    toggle->Set(!each.on);
    EXPECT_EQ(each.isOff(), !each.on);
  }
  EXPECT_FALSE(make(Kind::MusicDeprecated));
  Device::SetPlatform(Platform::Windows);
  EXPECT_FALSE(make(Kind::Vibro));
}

TEST(ButtonClicks, AreHeardAndFeltWhileTheGameIsPaused) {
  ScriptedPart part(kVibration, {"Vibrate", "VibratePattern"});
  UseSounds({{"Button - Click", 0.5f}});
  Play play("Empty");
  PauseManager::SetPause(true);
  ButtonClickSound::Play();
  EXPECT_TRUE(AudioController::IsSoundPlaying("Button - Click"));
  play.Wait(1);
  EXPECT_FALSE(AudioController::IsSoundPlaying("Button - Click"));
  Vibration::VibratePattern({0, 30, 50});
  Vibration::SetEnabled(false, true);
  Vibration::Vibrate(10);
  EXPECT_THAT(part.calls, ElementsAre(Pair("Vibrate", ElementsAre(Json(20))),
                                      Pair("VibratePattern", ElementsAre(Json({0, 30, 50})))));
  EXPECT_EQ(Store::GetInt("vibroEnabled", 1), 0);
}

TEST(ButtonClicks, AnswerEveryTouchOfTheMenuAndThePause) {
  ScriptedPart part(kVibration, {"Vibrate"});
  for (const auto& [scene, touches] : std::map<std::string, std::vector<std::string>>{
           {"MainMenu", {"Language", "Mark", "Settings", "Music", "Quit", "Cancel"}},
           {"XrayMRI", {"PauseButton", "Sounds", "GoOn"}}}) {
    Play play(scene);
    for (const std::string& touch : touches) {
      play.Wait(1);
      play.Tap(touch);
      EXPECT_EQ(std::exchange(part.calls, {}).size(), 1u) << touch;
    }
  }
}

TEST(Vibrations, StayOffWhereThePartIsBroken) {
  Plugins::Register(kVibration, "Vibrate",
                    [](auto&...) -> Json { throw Plugins::Missing("gone"); });
  Vibration::Vibrate(20);
  Vibration::SetEnabled(true, true);
  EXPECT_FALSE(Vibration::IsEnabled());
}

// A scene is timed for the standard language; the lines of others are fitted.
TEST(TimelineSounds, AreFittedAndEndWithTheirClip) {
  Play play("Empty");
  UseSounds({{"Short", 2.2f}, {"Long", 3}});
  LocalizationManager::SetLanguage(Languages::Language::English);
  struct Case {
    const char* name;
    float speed, pitch, length;
  };
  for (const Case& each :
       {Case{"Short", 1, 1.1f, 2}, Case{"Long", 1, 1.15f, 2.609f}, Case{"Short", 2, 1.1f, 1}}) {
    SCOPED_TRACE(each.name);
    SceneObject& track = SceneObject::Make("Voices");
    Given<Timeline::AudioPlayTrack>(track, {{"group", "VOICE"}});
    const auto& clip = Given<Timeline::AudioPlayName>(track, {{"clipName", each.name},
                                                              {"speed", each.speed},
                                                              {"allow_stretching", true},
                                                              {"standard_duration", 2}});
    auto& timeline = track.Add<engine::Timeline>();
    timeline.Play();
    play.Wait(0.5f);
    const auto lines = AudioController::GetGroup(StreamGroup::VOICE)->GetAllPlaying();
    ASSERT_EQ(lines.size(), 1u);
    EXPECT_FLOAT_EQ(lines[0].Pitch(), each.pitch);
    EXPECT_THAT(clip.length(), FloatNear(each.length, 0.001f));
    timeline.Stop();
    EXPECT_FALSE(lines[0]);
  }
}

// Also right after another line.
TEST(TimelineSounds, BeginWithTheirClip) {
  Play play("Empty");
  UseSounds({{"Before", 1}, {"Line", 5}});
  SceneObject& track = SceneObject::Make("Voices");
  Given<Timeline::AudioPlayTrack>(track, {{"group", "VOICE"}});
  Given<Timeline::AudioPlayName>(track, {{"clipName", "Line"}, {"skipped", 2}});
  auto& timeline = track.Add<engine::Timeline>();
  AudioController::PlayVoice("Before").OnComplete({&timeline, [&] { timeline.Play(); }});
  play.Wait(1.3f);
  const auto lines = AudioController::GetGroup(StreamGroup::VOICE)->GetAllPlaying();
  ASSERT_EQ(lines.size(), 1u);
  EXPECT_THAT(lines[0].Time(), FloatNear(2.3f, 0.1f));
}

}  // namespace
}  // namespace JXT::Audio
