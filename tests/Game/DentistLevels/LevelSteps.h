#pragma once

#include "Game/Scripts/DentistCabinet/GameScene/LaserMicrobes.h"
#include "Game/Scripts/DentistCabinet/GameScene/ProductSorting.h"
#include "Game/Scripts/DentistCabinet/GameScene/XRayPhotos.h"
#include "tests/Game/Dentist/DentistSteps.h"

// The dentist's suitcase and levels, as a child plays them, each up to its final panel.
namespace DentistLevels {

using Dravellis::DentistCabinet::PointOf;

// Does something over and over until the level is won.
inline void UntilTheEnd(Play& play, const std::function<void()>& touch) {
  const auto& end = play.The<Doable::DoableNode>("Level/End");
  for (int i = 0; i < 300 && !end.wasUsed(); ++i) {
    touch();
    play.Wait(0.2f);
  }
}

// Taps the first one in view that is wanted; false if there is none.
template <class T, class Wanted>
bool TapOne(Play& play, Wanted wanted) {
  for (const auto& thing : FindAllInScenes<T>()) {
    const Vec2 at = PointOf(*thing);
    if (std::abs(at.x) > 6 || std::abs(at.y) > 3.5f || !wanted(*thing)) continue;
    play.Tap(at);
    return true;
  }
  return false;
}

inline void ChooseLook(Play& play, const std::string& button, int look) {
  play.Tap(button);
  play.Wait(2.2f);
  play.Tap(*play.Thing("Looks/Column").children().at(look));
  play.Wait(0.5f);
}

inline void PlayThroughSuitcase(Play& play) {
  play.Wait(1);
  ChooseLook(play, "Button0", 1);
  play.Wait(2.5f);
  play.Tap("Pack");
}

inline bool IsAskedFor(const Product& food) {
  return std::ranges::any_of(
      FindInScenes<NewScorePanel>()->targetProductList,
      [&](const auto& target) { return target->nameTargetProduct == food.nameProduct; });
}

inline void CatchTheFood(Play& play) {
  UntilTheEnd(play, [&] { TapOne<Product>(play, IsAskedFor); });
}

inline void PlayThroughProductSorting(Play& play) {
  play.WaitFor("Spotlight");
  play.Tap("First");
  CatchTheFood(play);
}

inline void PlayThroughSweets(Play& play) {
  UntilTheEnd(play,
              [&] { TapOne<Sweets>(play, [](const Sweets& sweet) { return sweet.isBad(); }); });
}

inline void PlayThroughLaserMicrobes(Play& play) {
  UntilTheEnd(play, [&] { TapOne<SearchMicrobe>(play, [](const auto&) { return true; }); });
}

inline void PlayThroughXRayPhotos(Play& play) {
  play.WaitFor("Timer");
  UntilTheEnd(play, [&] {
    TapOne<BadTooth>(play, [](const BadTooth& tooth) { return tooth.isActiveBadTooth; });
  });
}

// Takes an instrument from the panel, and holds it on things of a name until it is sent away.
inline void Treat(Play& play, const std::string& button, const std::string& instrument,
                  const std::string& things) {
  play.Wait(2.2f);
  play.Tap(button);
  play.Wait(2.2f);
  const Collider& grip = play.The<Collider>(instrument);
  for (int i = 0; i < 40 && grip.enabled(); ++i) {
    const auto thing = play.All(things).at(0);
    play.Press(instrument);
    play.MoveTo(play.MiddleOf(instrument) - Vec2(0.4f, 0), 0.2f);
    play.Wait(0.3f);
    if (play.The<Dravellis::DraggableItem2D>(instrument).isPicked()) {
      for (int step = 0; step < 15 && thing->active(); ++step)
        play.MoveTo(Vec2(thing->transform().position()), 0.2f);
    }
    play.Lift();
    play.Wait(0.3f);
  }
}

inline void PlayThroughMicrobePanel(Play& play) {
  Treat(play, "Choice0", "Spray", "Germ");
  Treat(play, "Choice1", "Pistol", "Germ");
  Treat(play, "Choice2", "Pipette", "Germ");
}

inline void PlayThroughSoreGums(Play& play) {
  Treat(play, "TakeSwab", "Swab", "Sore");
  Treat(play, "TakeSpray", "Spray", "Germ");
}

}  // namespace DentistLevels
