// A child who carries away what it should only tap gets it moving all the same.

#include "Game/Scripts/DraggDropSystem/IInput.h"
#include "engine/interface/Canvas.h"
#include "tests/Game/WholeGame/Steps.h"

namespace Tavimor::WholeGame {
namespace {

// Plays the steps of a room, but each press on a thing that can only be tapped slides far away.
class Carrier : public RoomPlay {
 public:
  using RoomPlay::RoomPlay;
  int carried = 0;

 private:
  template <class Wanted>
  static bool Takes(const SceneObject* at) {
    for (; at; at = at->parent()) {
      for (Component* each : at->components()) {
        const bool onlyTells = dynamic_cast<DragDropSystem::InputInformation*>(each);
        if (each->live() && !onlyTells && dynamic_cast<Wanted*>(each)) return true;
      }
    }
    return false;
  }

  void AfterFrame() override {
    RoomPlay::AfterFrame();
    const bool holds = Fingers::Count() > 0;
    if (std::exchange(_holds, holds) || !holds) return;
    const Vec2 at = Fingers::Position();
    const auto thing = Fingers::ObjectAt(at);
    const bool isMereButton = InterfaceAt(at) && !Takes<IClickWhenCarried>(thing.get());
    if (!Takes<IPointerClick>(thing.get()) || Takes<IDrag>(thing.get()) || isMereButton) return;
    ++carried;
    const float away = Screen::Size().y / 3;
    Fingers::MoveTo(0, at + Vec2(0, at.y > Screen::Size().y / 2 ? -away : away));
  }

  bool _holds = false;
};

using Carrying = testing::TestWithParam<const char*>;
INSTANTIATE_TEST_SUITE_P(Rooms, Carrying,
                         testing::Values("MeasurePressure", "InflateAmbulanceTires", "BubblesRoom",
                                         "SkiResortElevatedTemperature", "SkiResortCaughtCold",
                                         "PharmacyDropsForHeart", "Masseur", "DentistSoreGums",
                                         "DentistMicrobePanel", "DentistXRayPhotos",
                                         "PlayroomColoringBook", "EmergencyRoomAbrasion"),
                         [](const auto& room) { return std::string(room.param); });

TEST_P(Carrying, CountsAsTheTap) {
  const std::string room = GetParam();
  Carrier play(room, Character::Mirtel);
  play.Wait(1.5f);
  StepsOf(room)(play);
  play.WaitFor("the end", [&] { return IsOver(play, room); }, 60);
  EXPECT_GT(play.carried, 0);
}

TEST(ACarriedTap, DoesNothingBehindThePauseBox) {
  RoomPlay play("DentistMicrobePanel");
  play.Wait(2);
  play.Press("Choice1");
  play.Wait(0.1f);
  play.Press(Key::Escape);
  play.Lift();
  play.Wait(0.1f);
  EXPECT_FALSE(play.Has("Busy")) << "an instrument is chosen";
}

}  // namespace
}  // namespace Tavimor::WholeGame
