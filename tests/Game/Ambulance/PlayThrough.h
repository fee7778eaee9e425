#pragma once

#include "Game/Scripts/Ambulance/Items/Pills.h"
#include "tests/support/RoomPlay.h"

// The ambulance's places by touches.
namespace Tavimor::Ambulance {

// What the child uses in each treatment, in order.
inline const std::map<std::string, std::vector<std::string>> kTreatments{
    {"HikeInjury", {"Iodine", "Cotton", "Tube", "Plaster"}},
    {"HikeBurn", {"Towel", "Tube", "Plaster"}},
    {"HikeScratch", {"Iodine", "Cotton", "Plaster"}},
    {"HikeMosquitoBite", {"Cotton", "Tube"}},
    {"BeachOverheat", {"Ice0", "DryTowel", "Towel"}},
    {"BeachPoisoning", {"Towel", "Pill0"}},
    {"BeachSteppedShell", {"Iodine", "Cotton", "Roll"}},
    {"BeachStungJellyfish", {"Ice0", "DryTowel", "Towel", "Tube"}},
    {"DormitoryAreaAbrasion", {"Iodine", "Cotton", "Plaster"}},
    {"DormitoryAreaBurn", {"Towel", "Tube", "Roll"}},
    {"DormitoryAreaPinchedFinger", {"Ice0", "DryTowel", "Towel", "Roll"}},
    {"DormitoryAreaScratch", {"Iodine", "Cotton", "Plaster"}},
    {"DormitoryAreaSplinter", {"Splinter", "Plaster"}},
    {"ShoppingMallDizziness", {"Towel", "Pill0"}},
    {"ShoppingMallInjury", {"Iodine", "Cotton", "Roll"}},
    {"ShoppingMallPoisoning", {"Towel", "Pill0"}},
    {"ShoppingMallTemperature", {"Ice0", "DryTowel", "Towel", "Pill0"}},
    {"SkiResortCaughtCold", {"Kettle", "TeaBag"}},
    {"SkiResortInjury", {"Iodine", "Cotton", "Roll"}},
    {"SkiResortDizzy", {"Towel", "Pill0"}},
    {"SkiResortElevatedTemperature", {"Thermometer", "Pill0"}},
};

// What asks for each of them.
inline const std::map<std::string, std::string> kLines{
    {"Iodine", "qm_hosp-24"},     {"Cotton", "qm_hosp-26"},    {"Plaster", "qm_hosp-28"},
    {"Roll", "qm_hosp-99"},       {"Ice0", "qm_hosp-30"},      {"DryTowel", "qm_hosp-31"},
    {"Towel", "qm_hosp-32"},      {"Pill0", "qm_hosp-35"},     {"Kettle", "qm_hosp-44"},
    {"TeaBag", "qm_hosp-45"},     {"Splinter", "qm_hosp-100"}, {"Tube", "qm_hosp-27"},
    {"Thermometer", "qm_hosp-77"}};

// Those that are not in their places yet.
inline void PutAwayThePills(RoomPlay& play) {
  for (int number : {1, 0, 2}) {
    const std::string pill = Join("Pill", number);
    if (!play.The<Pill>(pill).IsDelivered()) play.Carry(pill, Join("Place", number));
  }
}

// Waits until the hand points at a tool, and uses it.
inline void Use(RoomPlay& play, const std::string& tool) {
  const auto tap = [&](const std::string& what, int times, float pause) {
    for (int i = 0; i < times; ++i) {
      if (i > 0) play.Wait(pause);
      play.Tap(what);
    }
  };
  if (!play.WaitForHintAt(tool)) return;
  play.Hear(kLines.at(tool));
  if (tool == "Plaster") {
    play.Carry(tool, "PlasterPlace");
  } else if (tool == "Towel") {
    play.Carry(tool, "TowelPlace");
  } else if (tool == "DryTowel") {
    play.Carry(tool, "InWater");
  } else if (tool == "Roll") {
    tap(tool, 5, 1.1f);
  } else if (tool == "Thermometer") {
    play.Tap(tool);
  } else if (tool == "Ice0") {
    for (const char* cube : {"Ice2", "Ice0", "Ice1"}) play.Tap(cube);
  } else if (tool == "Pill0") {
    PutAwayThePills(play);
  } else if (tool == "Kettle") {
    tap(tool, 3, 2.1f);
    play.WaitFor("KettlePlace");
    play.Carry(tool, "KettlePlace");
  } else {
    play.Drag(tool, Target(play.MiddleOf(tool) + Vec2(0.4f, 0.2f)));
  }
}

// In a treatment's scene, until its hearts have come.
inline void PlayThroughTreatment(RoomPlay& play) {
  for (const std::string& tool : kTreatments.at(Scene::Active().name())) Use(play, tool);
  play.WaitFor("Heart1");
}

// On the map: drags it until a place, as "Hike", is in view.
inline void LookAtPlace(RoomPlay& play, const std::string& place) {
  play.Wait(1.5f);
  const float middle = Camera::Main()->transform().position().x;
  const float way = play.PlaceOf(place).x - middle;
  if (std::abs(way) < 6) return;
  const Vec2 aside(std::copysign(6.0f, way), 0);  // between the places
  play.Drag(Vec2(middle, 0) + aside, Vec2(middle, 0) - aside);
  play.Wait(1.5f);
}

// In an overview: to a spot, through its treatment, and back.
inline void TreatAtSpot(RoomPlay& play, const std::string& treatment) {
  const std::string overview = Scene::Active().name();
  play.Wait(1);
  play.Tap(treatment);
  play.WaitForScene(treatment);
  PlayThroughTreatment(play);
  play.WaitForScene(overview);
}

}  // namespace Tavimor::Ambulance
