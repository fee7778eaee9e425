#include <gmock/gmock.h>
#include <signal.h>
#include <sys/resource.h>
#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>

#include "engine/base/Resources.h"
#include "engine/base/StoredFiles.h"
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

TEST(Store, BeginsAnewWhenItsFileIsBrokenAndKeepsThatFile) {
  ExpectError("can't be read");
  WriteFile(File() + ".unreadable-1", "an earlier one");
  WriteFile(File(), "{\"coins\": 99");
  EXPECT_FALSE(Store::Has("coins"));
  Store::SetInt("coins", 1);
  Store::SetText("name", "\xff not text");
  Store::Save();
  WaitForStoredFiles();
  EXPECT_THAT(*ReadFile(File()), testing::HasSubstr("\"coins\": 1"));
  EXPECT_EQ(ReadFile(File() + ".unreadable-1"), "an earlier one");
  EXPECT_EQ(ReadFile(File() + ".unreadable-2"), "{\"coins\": 99");
}

// The disk is a pipe here: it takes the first file only when somebody reads, and not to the end.
TEST(Store, IsSavedWithoutWaitingForTheDisk) {
  ExpectError("Can't write");
  const std::string other = Folders::Persistent() + "/other.json", disk = SecondName(File());
  ASSERT_EQ(mkfifo(disk.c_str(), 0600), 0);
  for (int coins = 1; coins <= 3; ++coins) {
    Store::SetInt("coins", coins);
    Store::Save();
    WriteStoredFile(other, Join("{\"coins\": ", coins, "}"));
  }
  int read = 0;
  ReadStoredJson(other, [&](const Json& file) { read = file["coins"]; });
  EXPECT_EQ(read, 3);
  EXPECT_FALSE(ReadFile(other));

  const std::ifstream reader(disk);
  WaitForStoredFiles();
  EXPECT_THAT(*ReadFile(File()), testing::HasSubstr("\"coins\": 3"));
  EXPECT_EQ(ReadFile(other), "{\"coins\": 3}");
}

TEST(Store, KeepsAFileThatMayNotBeRead) {
  ExpectError("can't be opened");
  WriteFile(File(), R"({"coins": 99})");
  std::filesystem::permissions(Folders::Persistent(), std::filesystem::perms::all);
  std::filesystem::permissions(File(), std::filesystem::perms::none);
  const uid_t user = geteuid(), kNobody = 65534;
  if (user == 0 && seteuid(kNobody) != 0) GTEST_SKIP() << "this user may read everything";
  EXPECT_FALSE(Store::Has("coins"));
  ASSERT_EQ(seteuid(user), 0);
  EXPECT_EQ(std::filesystem::file_size(File() + ".unreadable-1"), 13u);
}

TEST(Json, RefusesWhatIsNestedTooDeeply) {
  const std::string opening(200'000, '['), closing(200'000, ']');
  for (const char* before : {"", "/* \" */", "// \"\n", R"("\\",)"}) {
    EXPECT_FALSE(ParseJson("[" + (before + opening) + closing + "]")) << before;
  }
  EXPECT_TRUE(ParseJson("[\"\\\"" + opening + "\" /*" + opening + "*/ ] //" + opening));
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

  WriteFile(SecondName(File()), "half of wh");  // what a crash leaves behind
  EXPECT_EQ(ReadFile(File()), "old");
  EXPECT_TRUE(WriteFile(File(), "new"));
  EXPECT_EQ(ReadFile(File()), "new");
}

TEST(Files, AreNotSpoiltByAnotherProgramThatDiesWhileItWritesThem) {
  const std::string mine = SecondName(File());
  WriteFile(mine, "half of mi");
  const pid_t other = fork();
  if (other == 0) {
    const rlimit none{0, 0};
    setrlimit(RLIMIT_CORE, &none);
    setrlimit(RLIMIT_FSIZE, &none);
    _exit(WriteFile(File(), "theirs"));
  }
  waitpid(other, nullptr, 0);
  EXPECT_EQ(ReadFile(mine), "half of mi");
}

}  // namespace
}  // namespace engine
