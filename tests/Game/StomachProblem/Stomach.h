#pragma once

#include "Game/Scripts/StomachProblem/Cards.h"
#include "tests/support/RoomPlay.h"

// The stomach room by touches, from the scene's start to the last card.
namespace Tavimor {

// The answer is the swallowed things; the first one has just been found.
inline std::vector<Ref<SceneObject>> WaitForScan(Play& play) {
  play.WaitFor("Swallowed");
  const auto things = play.The<StomachProblem::SpawnItemInStomach>("Stomach").InedibleItems();
  play.WaitFor("the scan", [&] { return things[0]->SpriteRenderer()->enabled(); });
  std::vector<Ref<SceneObject>> objects;
  for (const auto& thing : things) objects.push_back(thing->object());
  return objects;
}

inline void EmptyStomach(Play& play) {
  for (const auto& thing : WaitForScan(play)) {
    play.Drag(thing, Vec2(5.5f, 2));
    play.Wait(0.6f);
  }
}

// The answer is the slot for it.
inline const char* WaitForCard(Play& play) {
  play.WaitFor("a card", [&] { return play.The<DragDropSystem::SimpleDrag>("Card").enabled(); });
  play.Wait(0.5f);
  const auto type = play.The<StomachProblem::ItemMiniGame>("Card").Type();
  return type == StomachProblem::TypeStomathItem::Edible ? "Plate" : "ToyBox";
}

inline void SortACard(Play& play) { play.Carry("Card", WaitForCard(play)); }

inline void PlayThroughStomach(Play& play) {
  EmptyStomach(play);
  for (int card = 0; card < 5; ++card) SortACard(play);
}

}  // namespace Tavimor
