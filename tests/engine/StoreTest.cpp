#include <gmock/gmock.h>
#include <signal.h>
#include <sys/resource.h>

#include "engine/base/Resources.h"
#include "tests/support/Errors.h"

namespace engine {
namespace {

const std::string& File() {
  static const std::string file = Folders::Persistent() + "/settings.json";
  return file;
}

TEST(Store, GivesTheDefaultForWhatWasWrittenAsAnotherType) {
  Store::SetInt("int", 3);
  Store::SetFloat("float", 2);
  Store::SetText("text", "5");
  EXPECT_EQ(Store::GetInt("int"), 3);
  EXPECT_EQ(Store::GetInt("float", 9), 9);
  EXPECT_EQ(Store::GetInt("text", 9), 9);
  EXPECT_EQ(Store::GetFloat("float"), 2);
  EXPECT_EQ(Store::GetFloat("int", 9), 9);
  EXPECT_EQ(Store::GetText("text"), "5");
  EXPECT_EQ(Store::GetText("int", "none"), "none");
  Store::Delete("int");
  EXPECT_FALSE(Store::Has("int"));
}

TEST(Store, ReadsWhatWasSavedWithItsTypes) {
  WriteFile(File(), R"({"coins": 12, "volume": 1.0, "huge": 99999999999, "name": "Pim"})");
  EXPECT_EQ(Store::GetInt("coins"), 12);
  EXPECT_EQ(Store::GetFloat("volume"), 1);
  EXPECT_EQ(Store::GetText("name"), "Pim");
  EXPECT_EQ(Store::GetInt("huge", 7), 7);
}

TEST(Store, BeginsAnewWhenItsFileIsBroken) {
  ExpectError("can't be read");
  for (const char* content : {"{\"coins\": 1", "[1, 2]"}) {
    WriteFile(File(), content);
    EXPECT_FALSE(Store::Has("coins"));
  }
  Store::SetInt("coins", 1);
  Store::SetText("name", "\xff not text");
  Store::Save();
  EXPECT_THAT(*ReadFile(File()), testing::HasSubstr("\"coins\": 1"));
}

// A full disk and a crash look the same from here: the new file was not finished.
TEST(Files, KeepTheirOldContentUntilTheNewOneIsWhole) {
  ExpectError("Can't write");
  ASSERT_TRUE(WriteFile(File(), "old"));
  signal(SIGXFSZ, SIG_IGN);
  rlimit limit{};
  getrlimit(RLIMIT_FSIZE, &limit);
  const rlimit small{1000, limit.rlim_max};
  setrlimit(RLIMIT_FSIZE, &small);
  const bool written = WriteFile(File(), std::string(5000, 'n'));
  setrlimit(RLIMIT_FSIZE, &limit);
  EXPECT_FALSE(written);
  EXPECT_EQ(ReadFile(File()), "old");

  WriteFile(File() + ".new", "half of wh");  // what a crash leaves behind
  EXPECT_EQ(ReadFile(File()), "old");
  EXPECT_TRUE(WriteFile(File(), "new"));
  EXPECT_EQ(ReadFile(File()), "new");
}

}  // namespace
}  // namespace engine
