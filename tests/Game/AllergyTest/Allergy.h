#pragma once

#include "Game/Scripts/AllergyTest/Allergens.h"
#include "core/Runtime/Services/BufferManager.h"
#include "engine/physics/Physics.h"
#include "tests/support/RoomPlay.h"

namespace Tavimor {

using Allergens = std::vector<AlergyTest::AllergyType>;

inline Allergens DrawnAllergens() {
  return JXT::BufferManager::GetVar<Allergens>(Constants::allergyTypes);
}

// Until the stick is ready at the glass.
inline void TakeSample(Play& play) {
  play.Wait(1.2f);
  play.Carry("TestStick", play.PlaceOf("StickPlace"));
  play.WaitFor("the cotton stick", [&] {
    return play.Has("CottonStick") && play.The<Collider>("CottonStick").enabled();
  });
}

inline void RubGlass(Player& play, float seconds) {
  play.Press("CottonStick");
  play.Bring("Swab", "Dish");
  play.Wait(seconds);
  play.Lift();
  play.Wait(0.4f);
}

inline void TestFood(Player& play, AlergyTest::AllergyType food) {
  play.Carry("Pipette", EnumName(food));
  play.Wait(0.5f);
}

inline void FindAllergens(Player& play) {
  play.Wait(1);
  const Allergens allergens = DrawnAllergens();
  for (const auto food : allergens) {
    TestFood(play, food);
    if (food != allergens.back()) play.Wait(2.7f);
  }
}

inline void PutIconsOnArm(Player& play, int count = 4) {
  play.Wait(3.7f);
  for (int i = count; i > 0; --i)
    play.Carry("Icon" + std::to_string(i), "IconPlace" + std::to_string(i));
}

inline void DropOnArm(Player& play, int number) {
  play.Wait(2.8f);
  play.Carry("Pipette" + std::to_string(number), "DropPlace" + std::to_string(number));
}

inline void PlayThroughSample(Play& play) {
  TakeSample(play);
  RubGlass(play, 7.3f);
}

inline void PlayThroughCheckHand(Play& play) {
  PutIconsOnArm(play);
  for (int number = 1; number <= 4; ++number) DropOnArm(play, number);
  play.WaitFor("Rash");
}

// From the first of its four rooms to the last, which leaves by itself.
inline void PlayThroughAllergyTest(Play& play) {
  PlayThroughSample(play);
  play.WaitForScene("FindAllergy");
  FindAllergens(play);
  play.WaitForScene("CheckHandAllergy");
  PlayThroughCheckHand(play);
  play.WaitForScene("AllergyTestFinalRecipe");
}

}  // namespace Tavimor
