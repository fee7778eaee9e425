#include <gmock/gmock.h>

#include "Game/Scripts/Bank.h"
#include "audio/AudioController.h"
#include "engine/base/StoredFiles.h"
#include "tests/support/Play.h"

namespace Tavimor {
namespace {

// As if the battery were empty then.
TEST(Saving, WhatChangesIsOnTheDiskAtOnce) {
  Play play("Empty");
  struct Case {
    std::function<void()> change;
    const char* stored;
  };
  for (const Case& each :
       {Case{[] { JXT::AudioController::Mute(true, true); }, "Volume\": 0.0"},
        Case{[] { Bank::AddCoins(7); }, "\": 7"}, Case{[] { Bank::SpendCoins(2); }, "\": 5"}}) {
    each.change();
    play.Wait(0.1f);
    WaitForStoredFiles();
    EXPECT_THAT(ReadFile(Folders::Persistent() + "/settings.json").value_or(""),
                testing::HasSubstr(each.stored));
  }
}

}  // namespace
}  // namespace Tavimor
