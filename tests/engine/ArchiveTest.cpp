#include <gmock/gmock.h>
#include <zip.h>

#include "engine/base/Archive.h"
#include "engine/base/Resources.h"
#include "tests/support/Errors.h"

namespace engine {
namespace {

using testing::ElementsAre;

// Packs names with their contents, as they are.
std::string Pack(const std::vector<std::pair<std::string, std::string>>& files) {
  const std::string path = Folders::Cache() + "/pack.zip";
  zip_t* archive = zip_open(path.c_str(), ZIP_CREATE | ZIP_TRUNCATE, nullptr);
  for (const auto& [name, content] : files) {
    zip_source_t* source = zip_source_buffer(archive, content.data(), content.size(), 0);
    const auto place = zip_file_add(archive, name.c_str(), source, 0);
    zip_set_file_compression(archive, static_cast<zip_uint64_t>(place),
                             content.size() > 1000 ? ZIP_CM_DEFLATE : ZIP_CM_STORE, 1);
  }
  zip_close(archive);
  return path;
}

TEST(Archive, GivesItsFilesByName) {
  const std::string large(100000, 'm');
  const auto pack = Archive::Open(
      Pack({{"Voices/Hello.ogg", "hello"}, {"Voices/", ""}, {"Empty", ""}, {"A.txt", large}}));
  ASSERT_TRUE(pack);
  EXPECT_THAT(pack->Names(), ElementsAre("A.txt", "Empty", "Voices/Hello.ogg"));
  EXPECT_EQ(pack->Read("Voices/Hello.ogg"), "hello");
  EXPECT_EQ(pack->Read("Empty"), "");
  EXPECT_EQ(pack->Read("A.txt"), large);
  EXPECT_EQ(pack->Read("Voices"), std::nullopt);
}

TEST(Archive, LeavesOutWhatLeadsOutOfItOrIsTooLarge) {
  ExpectError("too large");
  const auto pack = Archive::Open(Pack({{"../../evil", "x"},
                                        {"/etc/evil", "x"},
                                        {"a\\..\\evil", "x"},
                                        {"Good", "x"},
                                        {"Bomb", std::string(Archive::kLargestFile + 1, '0')}}));
  ASSERT_TRUE(pack);
  EXPECT_THAT(pack->Names(), ElementsAre("Bomb", "Good"));
  EXPECT_EQ(pack->Read("../../evil"), std::nullopt);
  EXPECT_EQ(pack->Read("Bomb"), std::nullopt);
}

TEST(Archive, NoticesDamage) {
  ExpectErrors({"can't be read", "is damaged"});
  const std::string path = Pack({{"Voice", "a quiet voice"}});
  std::string content = *ReadFile(path);
  content[content.find("quiet")] = 'Q';
  WriteFile(path, content);
  EXPECT_EQ(Archive::Open(path)->Read("Voice"), std::nullopt);
  WriteFile(path, content.substr(0, 30));
  EXPECT_FALSE(Archive::Open(path));
  EXPECT_FALSE(Archive::Open(path + ".none"));
}

}  // namespace
}  // namespace engine
