#include "Game/Scripts/Dravellis/Tasks/Controllers.h"
#include "Game/Scripts/Dravellis/Utils/Enums.h"
#include "Game/Scripts/Dravellis/Utils/GeometryUtils.h"
#include "Game/Scripts/Dravellis/Utils/UnorderedList.h"
#include "Game/Scripts/Dravellis/Utils/UpdateCaller.h"
#include "core/Runtime/Services/BufferManager.h"
#include "engine/interface/Canvas.h"
#include "engine/interface/Controls.h"
#include "tests/Game/Dravellis/Stage.h"
#include "tests/support/Frames.h"
#include "tests/support/Given.h"

namespace Dravellis {

class Phoenix : public UndestroyableSingleton<Phoenix> {
  SCENE(Phoenix, Component)

 public:
  static inline int made = 0;

 private:
  void OnInstanceCreated() override { ++made; }
};

namespace {

TEST(UnorderedList, FillsItsHolesFromTheEnd) {
  Qova::UnorderedList<int> list;
  for (int i = 1; i <= 5; ++i) list.Add(i);
  EXPECT_EQ(list.Capacity(), 8);
  list.RemoveAt(1);
  EXPECT_TRUE(list.Remove(1));
  EXPECT_FALSE(list.Remove(1));
  list.Insert(0, 7);
  list.Insert(4, 8);
  EXPECT_EQ(list.ToEntriesString(), "[7, 5, 3, 4, 8]");
  EXPECT_EQ(list[5], 0);
  EXPECT_THROW(list.RemoveAt(5), std::out_of_range);
  EXPECT_THROW(list.Insert(6, 9), std::out_of_range);

  std::string walked;
  for (const int each : list) {
    walked += Join(each);
    if (each == 5) list.Remove(each);
  }
  EXPECT_EQ(walked, "7534");
  list.Clear();
  list.Add(1);
  EXPECT_EQ(list.Capacity(), 2);
}

TEST(UnorderedList, TellsDestroyedObjectsApart) {
  const Ref<SceneObject> first = SceneObject::Make("First"), second = SceneObject::Make("Second");
  const Qova::UnorderedList<Ref<SceneObject>> list({first, second});
  Destroy(*first);
  Destroy(*second);
  Frames();
  EXPECT_EQ(list.IndexOf(second), 1);
}

TEST(KitHelpers, MeasureAlongASegmentAndNameValues) {
  EXPECT_EQ(GeometryUtils::ClosestPointOnLine({5, 5, 0}, {}, {2, 0, 0}), Vec3(2, 0, 0));
  EXPECT_EQ(GeometryUtils::GetPassedDistanceOnLine({5, 5, 0}, {}, {2, 0, 0}), 2.5f);
  EXPECT_EQ(SEnumExtensions::ToString(MultipleAxis::XYZ), "XYZ");
  EXPECT_THROW(SEnumExtensions::ToString(Axis{3}), std::out_of_range);
}

using Kit = Stage;

TEST_F(Kit, HasOneOfASingleton) {
  const Ref<Phoenix> placed = SceneObject::Make("Placed").Add<Phoenix>();
  SceneObject::Make("Second").Add<Phoenix>();
  Frames();
  EXPECT_EQ(Phoenix::Instance(), placed);
  EXPECT_FALSE(FindObject("Second"));
  EXPECT_EQ(Phoenix::made, 0);

  Destroy(placed->object());
  Frames();
  EXPECT_EQ(Phoenix::UnsafeInstance()->name(), "Phoenix");
  EXPECT_EQ(Phoenix::made, 1);
  Program::Quit();
  EXPECT_FALSE(GameStateManager::Instance());
}

TEST_F(Kit, CallsInEachFrameUntilThePauseOrTheSceneEnds) {
  std::string calls;
  const Action<> early{&owner, [&] { calls += 'e'; }}, late{&owner, [&] { calls += 'l'; }};
  const auto callsOfAFrame = [&] {
    Frames();
    return std::exchange(calls, "");
  };
  GameStateManager::Instance()->SetState(GameState::Paused);
  for (int i = 0; i < 2; ++i) {
    UpdateCaller::lateUpdate += late;
    UpdateCaller::updateUnsafe += early;
  }
  EXPECT_EQ(callsOfAFrame(), "");
  GameStateManager::Instance()->SetState(GameState::Gameplay);
  EXPECT_EQ(callsOfAFrame(), "eel");
  UpdateCaller::update -= early;
  EXPECT_EQ(callsOfAFrame(), "el");

  World::Get().OpenScene("Other");
  UpdateCaller::lateUpdate += late;
  EXPECT_EQ(callsOfAFrame(), "l");
}

class TaskScene : public Stage {
 protected:
  TaskScene() {
    Hear(task.started, "started");
    Hear(task.completed, "completed");
    Hear(scene.gameplayFinished, "finished");
  }
  TaskController& task = Given<TaskController>(SceneObject::Make("Task"));
  BaseSceneController& scene = Given<BaseSceneController>(
      SceneObject::Make("Scene"), {{"nextScene", "Other"}, {"gameplayStarted", "Task.StartTask"}});
};

TEST_F(TaskScene, IsLeftASecondAfterItsLastTap) {
  task.completed += {&scene, &BaseSceneController::FinishScene};
  SceneObject& thing =
      SceneObject::MakeRect("Thing", &SceneObject::MakeRect("Screen").Add<Canvas>().object());
  Given<Button>(thing, {{"OnClick", "Task.FinishTask"}});
  play.Tap("Thing");
  scene.StartScene();
  scene.StartScene();
  EXPECT_EQ(Heard(), "started");
  play.Tap("Thing");
  task.StartTask();
  EXPECT_EQ(Heard(), "completed finished");
  Time::SetScale(0);
  play.Wait(5);
  EXPECT_EQ(Scene::Active().name(), "Empty");
  Time::SetScale(1);
  play.WaitForScene("Other");
}

TEST_F(TaskScene, GoesOnceWhereAnEarlierSceneHasSaid) {
  JXT::BufferManager::SetVar("NextScene", std::string("Painting"));
  scene.FinishScene();
  play.Wait(0.1f);
  scene.FinishScene();
  play.Wait(0.96f);
  EXPECT_EQ(JXT::BufferManager::GetVar<std::string>("NextScene"), "");
  JXT::BufferManager::SetVar("NextScene", std::string("Later"));
  play.WaitForScene("Painting");
  EXPECT_EQ(JXT::BufferManager::GetVar<std::string>("NextScene"), "Later");
}

}  // namespace
}  // namespace Dravellis
