#pragma once

#include "Game/Scripts/Infection/Bacteria.h"
#include "Game/Scripts/Infection/InfectionController.h"
#include "Game/Scripts/Infection/Treatment.h"
#include "tests/support/RoomPlay.h"

// The vaccination by touches, from the scene's start to the patch.
namespace Tavimor {

inline std::string RightVial() {
  return "Vials/" + EnumName(Infection::InfectionController::GetRightVaccine());
}

inline void FillVaccinationBox(Play& play) {
  play.Wait(3.2f);
  play.Tap(RightVial());
  play.Wait(2.7f);
  for (const char* thing : {"CupboardSyringe", "CupboardCotton", "CupboardPatch"}) {
    play.Wait(0.5f);
    play.Tap(thing);
  }
}

inline std::vector<Ref<SceneObject>> LivingGerms(Play& play) {
  auto germs = play.All("Germ");
  std::erase_if(germs,
                [](auto& germ) { return germ->template Get<Infection::Bacteria>()->killed(); });
  return germs;
}

inline void ChaseGerms(Play& play) {
  play.WaitFor("Germs");
  for (int taps = 0; taps < 40 && !LivingGerms(play).empty(); ++taps) {
    play.Tap(play.MiddleOf(LivingGerms(play).front()));
  }
}

inline void WaitUntilUsable(Play& play, const std::string& tool) {
  play.WaitFor(tool + "'s turn",
               [&] { return play.The<Infection::CollectInstrument>(tool).usable(); });
  play.Wait(0.1f);
}

inline void PlayUpToTheTreatment(Play& play) {
  FillVaccinationBox(play);
  play.Wait(5);
  play.Tap("Microscope");
  ChaseGerms(play);
}

inline void PlayThroughInfection(RoomPlay& play) {
  PlayUpToTheTreatment(play);
  for (const auto& [tool, line] : {std::pair("Cotton", "qm_hosp-26"),
                                   {"Syringe", "qm_hosp-75"},
                                   {"Syringe", "qm_hosp-76"},
                                   {"Patch", "qm_hosp-28"}}) {
    WaitUntilUsable(play, tool);
    play.Hear(line);
    play.Tap(tool);
  }
}

}  // namespace Tavimor
