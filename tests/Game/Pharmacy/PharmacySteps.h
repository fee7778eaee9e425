#pragma once

#include "Game/Scripts/PharmacyMixture/Shelf.h"
#include "Game/Scripts/PharmaryPills/Tablets.h"
#include "engine/physics/Physics.h"
#include "tests/support/RoomPlay.h"

// What a child does in each room. A PlayThrough ends with the last touch that its room asks for.
namespace Tavimor {

// --- PharmacyPills ---

// Holds the box under the lowest falling tablet of the wanted kind, or of the others.
inline void ChaseTablets(Play& play, bool wanted, const std::function<bool()>& done) {
  play.WaitFor("Wish");
  play.Press("Box");
  for (int frame = 0; frame < 3000 && !done(); ++frame) {
    Vec2 lowest = play.PlaceOf("Box") + Vec2(0, 20);
    for (const auto& tablet : play.All("Falling")) {
      const Vec2 place = tablet->transform().position();
      if (tablet->Get<PharmacyPills::Tablet>()->IsCorrect() == wanted && place.y < lowest.y)
        lowest = place;
    }
    play.MoveTo(Vec2(lowest.x, -4.6f), Player::kFrame);
  }
  play.Lift();
}

inline void CatchTablets(Play& play) {
  play.WaitFor("Wish");
  const auto full = [&] { return !play.The<Collider>("Box").enabled(); };
  if (!full()) ChaseTablets(play, true, full);  // a box that stands catches some too
  play.WaitFor("PackerCloud");
  play.Wait(1);
}

inline void PackTablets(Play& play) {
  for (int i = 1; i <= (play.Has("BigPackage") ? 5 : 3); ++i) play.Tap(Join("Tablet", i));
}

inline void PlayThroughPharmacyPills(Play& play) {
  CatchTablets(play);
  PackTablets(play);
}

// --- PharmacyOintment ---

inline std::string IngredientOfLine(Play& play, int line) {
  const std::string picture = play.PictureOf(Join("Line", line));
  return picture.substr(picture.find('/') + 1);
}

// The line that asks for an ingredient, or for a part of the jar.
inline std::string LineFor(std::string thing) {
  thing[0] = static_cast<char>(std::tolower(thing[0]));
  return "ointment-" + thing;
}

inline void PoundIngredient(RoomPlay& play, int line) {
  const std::string silhouette = Join("Silhouette", line);
  play.WaitFor(silhouette);
  play.Wait(1.1f);
  play.Hear(LineFor(IngredientOfLine(play, line)));
  play.Drag(IngredientOfLine(play, line), silhouette);
  play.WaitUntilGone(silhouette);
}

inline void FinishJar(RoomPlay& play) {
  play.WaitFor("PourPlace");
  play.Carry("Mortar", "Jar");
  for (const std::string part : {"Lid", "Label", "Bow"}) {
    play.WaitFor(part + "Place");
    play.Hear(LineFor(part));
    play.Drag(part, part + "Place");
  }
}

inline void PlayThroughPharmacyOintment(RoomPlay& play) {
  for (int line = 5; line >= 1; --line) play.Tap(IngredientOfLine(play, line));
  for (int line = 1; line <= 5; ++line) PoundIngredient(play, line);
  FinishJar(play);
}

// --- PharmacyDropsForHeart ---

// Waits until the sheet can be read.
inline std::string BottleOfSheet(Play& play, int sheet) {
  play.WaitFor(Join("Sheet", sheet));
  play.Wait(1);
  const std::string wanted = play.PictureOf(Join("Sheet", sheet) + "/Paper/Middle/Picture");
  int bottle = 1;
  while (bottle < 6 && play.PictureOf(Join("Bottle", bottle)) != wanted) ++bottle;
  return Join("Bottle", bottle);
}

inline void PlayThroughPharmacyDropsForHeart(Play& play) {
  for (int sheet = 1; sheet <= 3; ++sheet) play.Tap(BottleOfSheet(play, sheet));
}

// --- PharmacyMixture ---

inline std::string BlinkingShelf(Play& play) { return play.All("Light").at(0)->parent()->name(); }

inline void FindShelf(Play& play) {
  play.WaitUntilGone("Wish");
  play.Wait(1.1f);
  play.Press("Magnifier");
  play.Bring("Lens", BlinkingShelf(play));
  play.Lift();
}

inline void PlayThroughPharmacyMixture(Play& play) {
  FindShelf(play);
  play.WaitUntilGone("Lens");
  for (int group = 0; group < 3; ++group) {
    play.Tap(BlinkingShelf(play));
    play.Wait(1.5f);
  }
  play.Tap("Mixture");
}

// --- HeartProblem ---

inline void CollectHeart(Play& play) {
  std::string heart;
  play.WaitFor("a heart", [&] {
    for (int i = 1; i <= 6; ++i) {
      if (play.Has(Join("Heart", i))) heart = Join("Heart", i);
    }
    return !heart.empty();
  });
  play.Tap(heart);
  play.Wait(0.8f);
}

inline void PlayThroughHeartProblem(Play& play) {
  for (int i = 1; i <= 3; ++i) play.Tap(Join("Sensor", i));
  play.Wait(1);
  for (int i = 0; i < 5; ++i) CollectHeart(play);
}

// --- FillPharmacyShelves ---

inline void Shelve(Play& play, const std::string& medicine) {
  play.WaitFor("the next medicine",
               [&] { return Distance(play.PlaceOf(medicine), play.PlaceOf("Offer")) < 0.001f; });
  play.Carry(medicine, medicine + "Place");
}

inline void PlayThroughFillPharmacyShelves(Play& play) {
  for (const char* medicine : {"HeartFlask", "Tube", "DropBottle", "StarJar", "PillBox",
                               "LeafFlask", "Spray", "MoonBottle", "FlowerBottle"}) {
    Shelve(play, medicine);
  }
}

}  // namespace Tavimor
