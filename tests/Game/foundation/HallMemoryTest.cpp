/*
 * Checks what the game remembers in the Store: where patients wait, when one was opened and how
 * many coins there are. Values are written through the game's own functions and mostly read back
 * through them; the tests go to the Store itself where a key or a damaged text matters. The places
 * need no scene, while the other two tests open an empty one for their objects.
 */
#include "Game/Scripts/Bank.h"
#include "Game/Scripts/HallMemory/DataManager.h"
#include "Game/Scripts/HallMemory/HospitalHallLoader.h"
#include "tests/support/Play.h"

namespace Tavimor {
namespace {

using HospitalHall::HospitalHallLoader;
using Place = HospitalHallLoader::HospitalPlace;

Place PlaceOf(Character character) {
  return HospitalHallLoader::LoadCharacterIn(character).hospitalPlace;
}

TEST(HospitalHallLoader, HasOnePatientAtADoorAndOneInTheLift) {
  for (Place place : {Place::Door, Place::Lift}) {
    HospitalHallLoader::SaveCharacterIn(Character::Quillo, place);
    HospitalHallLoader::SaveCharacterIn(Character::Panda, Place::Reception);
    EXPECT_EQ(PlaceOf(Character::Quillo), place);
    // Okrun takes the place from Quillo, who goes back to the panel, while Panda at the reception
    // is left alone.
    HospitalHallLoader::SaveCharacterIn(Character::Okrun, place);
    EXPECT_EQ(PlaceOf(Character::Okrun), place);
    EXPECT_EQ(PlaceOf(Character::Quillo), Place::Panel);
    EXPECT_EQ(PlaceOf(Character::Panda), Place::Reception);
  }
  // Pimsy has not been placed yet, so the panel is the default. None is kept as a place of its own
  // and does not fall back to it.
  EXPECT_EQ(PlaceOf(Character::Pimsy), Place::Panel);
  HospitalHallLoader::SaveCharacterIn(Character::Pimsy, Place::None);
  EXPECT_EQ(PlaceOf(Character::Pimsy), Place::None);
  EXPECT_EQ(HospitalHallLoader::GetLastCharacter(), Character::Pimsy);
  EXPECT_EQ(Store::GetText("CharacterName"), "Pimsy");
}

TEST(DataManager, KeepsWhenAPatientWasOpenedWhateverTheLanguage) {
  Play play("Empty");
  auto& lock = SceneObject::Make("Frog").Add<CharacterClosetStateController>();
  EXPECT_EQ(DataManager::GetDateTime(lock), DateTime());
  const DateTime opened{2026, 3, 11, 18, 5, 9};
  DataManager::SetDateTime(lock, opened);
  Device::SetLanguage("ar");
  EXPECT_EQ(DataManager::GetDateTime(lock), opened);
  // An empty text, another way of writing dates and a thirteenth month: each has to read like a
  // patient that was never opened.
  for (const char* unreadable : {"", "11/3/2026 6:05 PM", "2026-13-45 18:05:09"}) {
    Store::SetText("Frog (Tavimor.CharacterClosetStateController)", unreadable);
    EXPECT_EQ(DataManager::GetDateTime(lock), DateTime()) << unreadable;
  }
}

TEST(Bank, CountsCoins) {
  Play play("Empty");
  auto& counter = SceneObject::MakeRect("Counter");
  auto& text = counter.Add<Text>();
  counter.Add<UICions>();
  // The rows build on each other. 30 come in and 31 are refused, so 30 stay; -5 changes nothing;
  // spending 30 leaves 0, but the general count keeps its 30 and grows to 130 with the next 100.
  // The last row adds the largest int to that 130, and the count has to stop at the maximum
  // instead of overflowing.
  const struct {
    int added, spent;
    bool could;
    int balance, general;
  } cases[] = {
      {30, 31, false, 30, 30},
      {-5, -5, false, 30, 30},
      {0, 30, true, 0, 30},
      {100, 100, true, 0, 130},
      {std::numeric_limits<int>::max(), 0, true, std::numeric_limits<int>::max(),
       std::numeric_limits<int>::max()},
  };
  for (const auto& each : cases) {
    Bank::AddCoins(each.added);
    EXPECT_EQ(Bank::SpendCoins(each.spent), each.could);
    EXPECT_EQ(Bank::GetCoins(), each.balance);
    EXPECT_EQ(Store::GetInt("GeneralCoins"), each.general);
    EXPECT_EQ(text.text(), std::to_string(each.balance));
  }
}

}  // namespace
}  // namespace Tavimor
