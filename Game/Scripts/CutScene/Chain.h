#pragma once

#include "Game/Scripts/CharacterSelector.h"
#include "Game/Scripts/Scenes.h"

// The tutorial, which the first press of play leads to: the street, the ground floor, the first
// floor, the traumatologist and the splinter. Each scene has one controller that runs it and leaves
// it. Here is what they share.
namespace Tavimor::CutScene {

// The remote settings as they are now; off while there are none.
bool SkipsTheHall();
bool TreatsAnInfection();  // in the ordinary room, where the tutorial then ends

void LogStep(const std::string& step);
void LeaveFor(Scenes scene);

// The patient whom the child took out of the row; Mirtel if it has not been there.
void HandOver(Character patient);
Character HandedOver();

// Shows that patient and hides the others. Where it is missing Mirtel steps in, or else the first.
Ref<CharacterIdentifier> ShowOnly(Character patient,
                                  const std::vector<Ref<CharacterIdentifier>>& figures);

}  // namespace Tavimor::CutScene
