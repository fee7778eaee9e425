#include "Game/Scripts/Glue/AnimationEventHandler.h"
#include "Game/Scripts/Glue/SceneGlue.h"
#include "tests/support/Given.h"
#include "tests/support/Play.h"

namespace Tavimor {
namespace {

TEST(AutoCompletionController, EndsTheLevelOfAnIdleChildOnce) {
  Play play("Empty");
  auto& level = Given<AutoCompletionController>(SceneObject::Make("Level"));
  int ended = 0;
  level.m_gameplayFinished += {&level, [&] { ++ended; }};
  level.StartTimer();
  play.Wait(30);
  Time::SetScale(0);
  level.StartTimer();
  play.Wait(39);
  EXPECT_EQ(ended, 0);
  play.Wait(2);
  EXPECT_EQ(ended, 1);
  level.StartTimer();
  level.StopAutoComplete();
  level.StartTimer();
  play.Wait(50);
  EXPECT_EQ(ended, 1);
}

TEST(AnimationEventHandler, CallsOnceWhatIsOnlyWantedOnce) {
  Play play("Empty");
  auto& handler = Given<AnimationEventHandler>(SceneObject::Make("Star"));
  std::string heard;
  const Action<> again{&handler, [&] { heard += 'o'; }};
  handler.AddEventOnceExecution("Touched", {&handler, [&] {
                                              heard += 'o';
                                              handler.AddEventOnceExecution("Touched", again);
                                            }});
  for (int i = 0; i < 3; ++i) handler.EventHandler("Touched");
  EXPECT_EQ(heard, "oo") << "it has asked for one more";
  handler.AddEvent("Touched", {&handler, [&] { heard += 'k'; }});
  EXPECT_THROW(handler.AddEvent("Touched", again), std::invalid_argument);
  handler.EventHandler("Touched");
  handler.EventHandler("Touched");
  handler.EventHandler("Unknown");
  EXPECT_EQ(heard, "ookk");
}

TEST(URLTranslator, OpensWebPagesOnly) {
  ExpectError("no web page");
  Play play("Empty");
  for (const char* link : {"file:///etc/passwd", "tel:112", "https://tavimor.example"}) {
    Given<URLTranslator>(SceneObject::Make("Link"), {{"urlLink", link}}).OpenURL();
  }
  EXPECT_EQ(Device::OpenedLinks(), std::vector<std::string>{"https://tavimor.example"});
}

}  // namespace
}  // namespace Tavimor
