#include <gmock/gmock.h>

#include "engine/animation/Timeline.h"
#include "engine/scene/Scene.h"
#include "engine/scene/World.h"
#include "tests/support/Calls.h"
#include "tests/support/Frames.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class Word : public TimelineClip, public ClipPlayer {
  SCENE(Word, TimelineClip, _text)

 public:
  float ContentLength() const override { return 0.5f; }
  ClipPlayer* CreatePlayable(const Timeline&) override { return _text.empty() ? nullptr : this; }
  void OnBegan(const TimelineMoment& now) override { Note("began", now); }
  void OnBeforeFrame(const TimelineMoment& now) override { last = now; }
  void OnStopped(const TimelineMoment& now) override { Note("stopped", now); }

  std::string _text;
  TimelineMoment last{};

 private:
  void Note(const std::string& what, const TimelineMoment& now) {
    calls.push_back(_text + " " + what + (now.playing ? "" : " unheard"));
  }
};

class TimelineTest : public testing::Test {
 protected:
  TimelineTest() { track.Add<TimelineTrack>(); }

  Word& Say(const std::string& text, const Json& fields) {
    auto& word = track.Add<Word>();
    word._text = text;
    for (auto& [name, value] : fields.items()) {
      word.type().FindField(name)->Read(word, SceneValue(value, &word, name, "test"));
    }
    return word;
  }

  SceneObject& object = SceneObject::Make("Greeting");
  SceneObject& track = SceneObject::Make("Voices", &object);
  Timeline& timeline = object.Add<Timeline>();
};

TEST_F(TimelineTest, ClipsPlayAtTheirPlacesAndBlendWhereTheyOverlap) {
  Word& hello = Say("hello", {{"start", 0.1f}});
  Word& you = Say("you", {{"start", 0.4f}, {"speed", 2}, {"skipped", 0.1f}, {"length", 0.6f}});
  Say("", {{"start", 0}});
  timeline.OnEnded += {&object, [] { calls.push_back("over"); }};
  timeline.Play();
  EXPECT_FLOAT_EQ(timeline.length(), 1);
  Frames(5);
  EXPECT_THAT(Taken(), IsEmpty());
  Frames(21);  // half a second
  EXPECT_THAT(Taken(), ElementsAre("hello began", "you began"));
  EXPECT_NEAR(hello.last.weight, 0.5f, 0.001);
  EXPECT_NEAR(you.last.weight, 0.5f, 0.001);
  EXPECT_NEAR(hello.last.time, 0.4f, 0.001);
  EXPECT_NEAR(you.last.time, 0.3f, 0.001);
  Frames(25);
  EXPECT_THAT(Taken(), ElementsAre("hello stopped", "you stopped", "over"));
  EXPECT_FALSE(timeline.playing());
}

TEST_F(TimelineTest, StopsItsClipsWhenItPausesJumpsOrIsSwitchedOff) {
  Say("hello", {});
  Say("you", {{"start", 0.5f}});
  const struct {
    const char* what;
    std::function<void()> act;
    std::vector<std::string> calls;
  } cases[] = {
      {"play", [&] { timeline.Play(); }, {"hello began"}},
      {"pause", [&] { timeline.Pause(); }, {"hello stopped"}},
      {"go on", [&] { timeline.Play(); }, {"hello began"}},
      {"jump", [&] { timeline.GoTo(0.6f); }, {"hello stopped", "you began"}},
      {"switched off", [&] { object.SetActive(false); }, {"you stopped"}},
      {"back on", [&] { object.SetActive(true); }, {}},
      {"moved through", [&] { timeline.GoTo(0.1f); }, {"hello began unheard"}},
      {"played from there", [&] { timeline.Play(); }, {"hello stopped unheard", "hello began"}},
      {"stop", [&] { timeline.Stop(); }, {"hello stopped"}},
  };
  for (const auto& each : cases) {
    SCOPED_TRACE(each.what);
    each.act();
    Frames(2);
    EXPECT_EQ(Taken(), each.calls);
  }
  EXPECT_EQ(timeline.time(), 0);
}

}  // namespace
}  // namespace engine
