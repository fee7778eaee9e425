#pragma once

#include "Game/Scripts/CardsByColor/Cards.h"
#include "engine/interface/Canvas.h"
#include "tests/support/RoomPlay.h"

// What a child does in each room behind the playroom, up to the moment when its gift is due.
namespace Tavimor::Playrooms {

inline void GoBackToTheHall(RoomPlay& play) { play.Tap("Exit"); }

inline void PaintThePicture(RoomPlay& play) {
  play.Wait(1.5f);
  play.Tap("Pen");
  play.Press(Vec2(-3, 2.2f));
  for (float y = 2.2f; y > -2.2f && !play.Has("CoinGift"); y -= 0.6f) {
    play.MoveTo(Vec2(-3.2f, y), 0.3f);
    play.MoveTo(Vec2(2, y), 0.3f);
  }
  play.Lift();
}

inline void TakeThePhoto(RoomPlay& play) {
  play.WaitFor("the camera", [&] { return play.The<Image>("Photo").enabled(); });
  play.Wait(0.2f);
  play.Tap("Photo");
}

inline void AssembleTheSkeleton(RoomPlay& play) {
  play.Wait(3.2f);
  const bool hasTail = play.Has("TailBone");
  const std::vector<std::string> bones{"Ridge",     "Ribs",    "Pelvis",  "LeftHand",
                                       "RightHand", "LeftLeg", "RightLeg"};
  for (const std::string& bone : bones) {
    play.Carry(bone, bone + "Place");
    play.Wait(0.3f);
  }
  const auto away = [&](const std::string& bone, const std::string& place) {
    return Distance(play.PlaceOf(bone), play.PlaceOf(place + "Place"));
  };
  const bool crossed = away("LeftLeg", "RightLeg") < 0.01f;  // one was flung to the other's place
  for (const std::string& bone : bones) {
    const std::string other = bone == "LeftLeg" ? "RightLeg" : "LeftLeg";
    EXPECT_LT(away(bone, crossed && bone.ends_with("Leg") ? other : bone), 0.01f) << bone;
  }
  if (hasTail) play.Carry("TailBone", "TailPlace");
  play.Carry("Skull", "HeadPlace");
}

inline void ThrowAwayTheRubbish(RoomPlay& play) {
  for (const char* piece : {"PaperBall", "BananaPeel", "Bottle", "AppleCore"}) {
    play.Wait(1);
    play.Carry(piece, "Urn");
  }
}

inline void Wipe(RoomPlay& play, const char* tool, std::initializer_list<const char*> stains) {
  play.Wait(2.5f);
  play.Press(tool);
  for (const char* stain : stains) {
    if (play.Has(stain)) play.MoveTo(stain, 0.3f);
  }
  play.Lift();
}

inline void WipeTheBlots(RoomPlay& play) {
  Wipe(play, "Sponge", {"PinkBlot", "GreenBlot", "OrangeBlot", "VioletBlot"});
}

inline void MopThePrints(RoomPlay& play) {
  Wipe(play, "Mop", {"Print1", "Print2", "Print3", "Print4", "Print5"});
}

inline void WashTheFloor(RoomPlay& play) {
  ThrowAwayTheRubbish(play);
  WipeTheBlots(play);
  MopThePrints(play);
}

inline void SortTheGarbage(RoomPlay& play) {
  const std::map<std::string, std::vector<const char*>> bins{
      {"Leftovers", {"AppleCore", "BananaPeel", "MelonRind"}},
      {"Paper", {"PaperBall", "Newspaper", "PaperPlane"}},
      {"Plastic", {"Bottle", "Cup", "Flask"}}};
  for (const auto& [bin, pieces] : bins) {
    for (const char* piece : pieces) {
      play.Wait(0.3f);
      play.Carry(piece, bin);
    }
  }
}

// Waits until one can be taken.
inline CardsByColor::Card& CardOnTable(RoomPlay& play) {
  Ref<CardsByColor::Card> onTable;
  play.WaitFor("a card on the table", [&] {
    for (const auto& card : FindAllInScenes<CardsByColor::Card>()) {
      if (card->Drag().live()) onTable = card;
    }
    return bool(onTable);
  });
  return *onTable;
}

inline void FileTheCards(RoomPlay& play) {
  for (int i = 0; i < 5; ++i) {
    const auto& card = CardOnTable(play);
    play.Carry(card.object(), EnumName(card.Type()) + "/Back");
  }
}

inline void MakeSoapyWater(RoomPlay& play) {
  play.WaitFor("OfWater");
  play.Tap("Bottle");
  play.WaitFor("OfScent");
  play.Drag("Scent", Vec2(0, 2));
  play.WaitFor("OfSoap");
  play.Wait(1);
  play.Tap("GreenSoap");
}

inline void DrumOnThePump(RoomPlay& play) {
  play.Wait(9.5f);
  for (int i = 0; i < 400 && !play.Has("Third"); ++i) {
    play.Tap("Handle");
    play.Wait(0.05f);
  }
}

inline void BlowBubbles(RoomPlay& play) {
  MakeSoapyWater(play);
  DrumOnThePump(play);
}

}  // namespace Tavimor::Playrooms
