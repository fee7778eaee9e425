#include <gmock/gmock.h>
#include <sndfile.h>

#include <thread>

#include "engine/base/Resources.h"
#include "engine/base/Time.h"
#include "engine/device/Device.h"
#include "engine/device/Sound.h"
#include "engine/device/SoundDevice.h"
#include "engine/scene/World.h"
#include "tests/support/Errors.h"

namespace engine {
namespace {

using testing::FloatNear;

// Writes a quiet recording and gives its file.
std::string Record(const std::string& name, float seconds, int channels = 1) {
  const bool ogg = name.ends_with(".ogg");
  SF_INFO info{};
  info.samplerate = 8000;
  info.channels = channels;
  info.format = ogg ? SF_FORMAT_OGG | SF_FORMAT_VORBIS : SF_FORMAT_WAV | SF_FORMAT_PCM_16;
  const std::string path = Folders::Cache() + "/" + name;
  SNDFILE* file = sf_open(path.c_str(), SFM_WRITE, &info);
  const auto frames = static_cast<sf_count_t>(seconds * 8000);
  const std::vector<short> samples(static_cast<size_t>(frames * channels), 100);
  sf_writef_short(file, samples.data(), frames);
  sf_close(file);
  return path;
}

void Frames(int count) {
  for (int i = 0; i < count; ++i) World::Get().Frame(0.05f);
}

struct Playing : testing::Test {
  Playing() { source.SetClip(AudioClip::FromFile(Record("Bell.wav", 1), "Bell")); }
  AudioSource& source = SceneObject::Make("Desk").Add<AudioSource>();
};

TEST(Clips, KnowTheirLengthFromFilesAndFromMemory) {
  for (const char* name : {"Short.wav", "Short.ogg"}) {
    const std::string file = Record(name, 1.5f, 2);
    for (const auto& clip :
         {AudioClip::FromFile(file, "Short"), AudioClip::FromMemory(*ReadFile(file), "Short")}) {
      ASSERT_TRUE(clip) << name;
      EXPECT_EQ(clip->name(), "Short");
      EXPECT_FLOAT_EQ(clip->length(), 1.5f);
      EXPECT_EQ(clip->samples(), 12000);
    }
  }
  EXPECT_FALSE(AudioClip::FromFile(Folders::Cache() + "/None.wav", "None"));
}

TEST_F(Playing, DoesNothingWithABrokenClip) {
  ExpectError("can't be read");
  for (const char* content : {"no sound at all", ""}) {
    source.SetClip(AudioClip::FromMemory(content, "Broken"));
    EXPECT_EQ(source.clip()->length(), 0);
    source.Play();
    EXPECT_FALSE(source.playing());
  }
}

TEST(Clips, LoadByFolderAndAreSharedByPath) {
  ExpectError("leaves the resources");
  const std::string root = Folders::Cache();
  setenv("HOSPITAL_DATA", root.c_str(), 1);
  std::filesystem::create_directories(root + "/Game/Resources/Sounds/Pets");
  std::filesystem::rename(Record("Bell.ogg", 1), root + "/Game/Resources/Sounds/Bell.ogg");
  std::filesystem::rename(Record("Meow.wav", 1), root + "/Game/Resources/Sounds/Pets/Meow.wav");
  WriteFile(root + "/Game/Resources/Sounds/Bell.json", "{}");

  const auto all = AudioClip::LoadAll("Sounds");
  ASSERT_EQ(all.size(), 2u);
  EXPECT_EQ(all[0]->name(), "Bell");
  EXPECT_EQ(all[1], AudioClip::Load("Sounds/Pets/Meow"));
  EXPECT_FALSE(AudioClip::Load("Sounds/Bark"));
  EXPECT_FALSE(AudioClip::Load("../Sounds/Bell"));
}

TEST_F(Playing, RunsWithRealTimeAndPitchAndEndsAtTheBeginning) {
  Time::SetScale(0);
  source.SetPitch(2);
  source.Play();
  Frames(5);
  EXPECT_THAT(source.position(), FloatNear(0.5f, 1e-3f));
  Frames(4);
  EXPECT_TRUE(source.playing());
  Frames(1);
  EXPECT_FALSE(source.playing());
  EXPECT_EQ(source.position(), 0);
}

TEST_F(Playing, ALoopGoesOnFromItsBeginning) {
  source.SetLoop(true);
  source.SetPosition(0.9f);
  source.Play();
  Frames(4);
  EXPECT_TRUE(source.playing());
  EXPECT_THAT(source.position(), FloatNear(0.1f, 1e-3f));
}

TEST_F(Playing, StandsStillUnderItsOwnPauseAndTheListeners) {
  source.Play();
  Frames(2);
  source.Pause();
  Frames(2);
  EXPECT_FALSE(source.playing());
  source.Resume();
  Listener::SetPaused(true);
  Frames(2);
  EXPECT_TRUE(source.playing());
  EXPECT_THAT(source.position(), FloatNear(0.1f, 1e-3f));
  source.SetIgnoresPause(true);
  Frames(2);
  EXPECT_THAT(source.position(), FloatNear(0.2f, 1e-3f));
}

TEST_F(Playing, StopsWhenItIsSwitchedOffOrItsClipIsUnloadedOrReplaced) {
  const auto stops = {
      +[](AudioSource& s) { s.SetEnabled(false); },
      +[](AudioSource& s) { s.object().SetActive(false); },
      +[](AudioSource& s) { s.SetClip(AudioClip::FromFile(Record("Gong.wav", 1), "Gong")); },
      +[](AudioSource& s) { s.clip()->Unload(); },
  };
  for (auto stop : stops) {
    source.SetEnabled(true);
    source.object().SetActive(true);
    source.Play();
    Frames(1);
    ASSERT_TRUE(source.playing());
    stop(source);
    EXPECT_FALSE(source.playing());
  }
  source.Play();
  EXPECT_FALSE(source.playing());  // its clip has been unloaded
  Frames(1);
}

TEST_F(Playing, CanBeWaitedForAndDestroyedMeanwhile) {
  auto wait = [](Ref<AudioSource> sound) -> Routine { co_yield *sound; };
  auto first = StartProgramRoutine(wait(source));
  EXPECT_FALSE(first.running());
  source.Play();
  auto second = StartProgramRoutine(wait(source));
  Frames(2);
  EXPECT_TRUE(second.running());
  Destroy(source.object());
  Frames(2);
  EXPECT_FALSE(second.running());
}

// The library's own device that nobody hears, and one that can't be opened.
struct InAWindow : Playing, testing::WithParamInterface<std::pair<std::string, bool>> {};

TEST_P(InAWindow, ASoundRunsAndEndsWithAndWithoutADevice) {
  const auto& [driver, opens] = GetParam();
  setenv("ALSOFT_DRIVERS", driver.c_str(), 1);
  Program::SetHeadless(false);
  EXPECT_EQ(SoundDevice::Ready(), opens);
  source.SetClip(AudioClip::FromFile(Record("Click.ogg", 0.1f), "Click"));
  source.Play();
  const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(20);
  float furthest = 0;
  while (source.playing() && std::chrono::steady_clock::now() < end) {
    Frames(1);
    furthest = std::max(furthest, source.position());
    std::this_thread::yield();
  }
  EXPECT_FALSE(source.playing());
  EXPECT_GT(furthest, 0);
  EXPECT_EQ(source.position(), 0);
}

INSTANTIATE_TEST_SUITE_P(Sound, InAWindow,
                         testing::Values(std::pair(std::string("null"), true),
                                         std::pair(std::string("none"), false)));

// The library writes down what the loudspeaker would get.
struct Heard : Playing {
  Heard() {
    WriteFile(file + ".conf", "[general]\nsample-type = float32\n[wave]\nfile = " + file + "\n");
    setenv("ALSOFT_CONF", (file + ".conf").c_str(), 1);
    setenv("ALSOFT_DRIVERS", "wave", 1);
    Program::SetHeadless(false);
    source.SetLoop(true);
  }

  // What comes within the next time, once a tenth of a second has passed.
  std::string Listen(double seconds) const {
    const auto wanted = static_cast<size_t>(44100 * seconds) * 2 * sizeof(float);
    const size_t before = ReadFile(file).value_or("").size() + 44100 / 10 * 2 * sizeof(float);
    std::string all;
    while (all.size() < before + wanted) {
      Frames(1);
      std::this_thread::sleep_for(std::chrono::milliseconds(5));
      all = ReadFile(file).value_or("");
    }
    return all.substr(all.size() - wanted);
  }

  const std::string file = Folders::Cache() + "/Heard.wav";
};

TEST_F(Heard, IsSilentOnceTheListenersVolumeIsNone) {
  source.Play();
  const std::string silence(Listen(0.1).size(), '\0');
  EXPECT_FALSE(Listen(0.1) == silence);
  Listener::SetVolume(0);
  EXPECT_TRUE(Listen(0.1) == silence);
}

TEST_F(Heard, FallsSilentBeforeItStandsStillInTheBackground) {
  source.Play();
  const std::string silence(Listen(0.1).size(), '\0');
  Program::SetPaused(true);
  EXPECT_TRUE(ReadFile(file)->ends_with(std::string(80, '\0')));
  Program::SetPaused(false);
  EXPECT_FALSE(Listen(0.1) == silence);
}

// It is too long to be decoded at once.
TEST_F(Heard, ALongLoopHasNoGapsAndGoesOnAfterALongFrame) {
  source.SetClip(AudioClip::FromFile(Record("Music.wav", 150), "Music"));
  source.SetPitch(4);
  source.SetPosition(146);
  source.Play();
  const auto softest = [&](double seconds) {
    const std::string heard = Listen(seconds);
    const auto* samples = reinterpret_cast<const float*>(heard.data());
    return *std::min_element(samples, samples + heard.size() / sizeof(float));
  };
  EXPECT_GT(softest(1.5), 0.001f);
  EXPECT_LT(source.position(), 10);

  source.SetPitch(20);
  Frames(1);
  std::this_thread::sleep_for(std::chrono::milliseconds(600));  // all that lay ready is over
  source.SetPitch(1);
  Listen(0.5);
  EXPECT_GT(softest(0.1), 0.001f);
}

TEST_F(Heard, ALongSoundGoesOnWithoutAClickAfterAPause) {
  source.SetClip(AudioClip::FromFile(Record("Music.wav", 150), "Music"));
  source.SetPosition(1);
  source.Play();
  Listen(0.1);
  source.Pause();
  Listen(0.1);
  source.Resume();
  Listen(0.1);
  const std::string heard = ReadFile(file).value();
  const auto* samples = reinterpret_cast<const float*>(heard.data());
  float largest = 0;
  for (size_t i = 100; i < heard.size() / sizeof(float); ++i) {  // beyond the file's head
    largest = std::max(largest, std::abs(samples[i] - samples[i - 2]));
  }
  EXPECT_LT(largest, 0.0005f);  // it plays at 0.002
}

}  // namespace
}  // namespace engine
