#pragma once

#include "Game/Scripts/DraggDropSystem/BaseDraggable.h"
#include "Game/Scripts/DraggDropSystem/DragIndex.h"
#include "tests/support/RoomPlay.h"

// The treatments of the emergency room by touches, from the scene's start to the patch.
namespace Tavimor {

inline void WaitUntilOffered(Play& play, const std::string& tool) {
  play.WaitFor(tool + " to be offered",
               [&] { return play.The<DragDropSystem::BaseDraggable>(tool).live(); });
}

inline void FillToolTablet(Play& play) {
  for (const std::string tool : {"Antiseptic", "Tweezers", "Patch"}) {
    play.Carry(tool + "Tool", tool + "Shadow");
    play.Wait(0.3f);
  }
}

inline void PlayThroughSplinter(RoomPlay& play) {
  FillToolTablet(play);
  WaitUntilOffered(play, "Antiseptic");
  play.Hear("wound-medicine");
  play.Carry("Antiseptic", "Wound");
  WaitUntilOffered(play, "Tweezers");
  play.Hear("qm_hosp-100");
  play.Carry("Tweezers", "Wound");
  play.Wait(1.6f);
  play.Carry("Tweezers", "Dish");
  WaitUntilOffered(play, "Patch");
  play.Hear("qm_hosp-28");
  play.Carry("Patch", "Wound");
}

inline void PressOutCream(Play& play) {
  WaitUntilOffered(play, "Pad");
  play.Carry("Pad", "PadSlot");
  play.WaitFor("CreamPanel/Bar");
  for (int i = 0; i < 4; ++i) play.Tap("Lid");
  play.Wait(2.1f);
  for (int i = 0; i < 3; ++i) play.Tap("Tube");
  play.WaitFor("CreamPanel/Done");
  play.Tap("CreamPanel/Done");
}

inline void WipeAbrasion(Play& play) {
  for (const char* stop : {"Pad", "Graze", "Urn"}) {
    WaitUntilOffered(play, "Tweezers");
    play.Carry("Tweezers", stop);
  }
}

inline void PlayThroughAbrasion(Play& play) {
  PressOutCream(play);
  WipeAbrasion(play);
  for (const char* tool : {"Antiseptic", "Patch"}) {
    WaitUntilOffered(play, tool);
    play.Tap(tool);
  }
}

}  // namespace Tavimor
