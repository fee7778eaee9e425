// Keeps Game/Scripts/README.md true.
#include <gtest/gtest.h>

#include <fstream>
#include <regex>

namespace {

namespace fs = std::filesystem;

const fs::path kScripts = "Game/Scripts";

// The group of each folder that the page's table names; "" stands for the loose files.
std::map<fs::path, std::string> GroupsOnThePage() {
  const std::regex row(R"(^\| ([a-z ]+) \|)"), name("`([^`]+)`");
  std::map<fs::path, std::string> groups{{"", "foundation"}};
  std::ifstream page(kScripts / "README.md");
  for (std::string line; std::getline(page, line);) {
    std::smatch group;
    if (!std::regex_search(line, group, row)) continue;
    for (std::sregex_iterator folder(line.begin(), line.end(), name), end; folder != end;
         ++folder) {
      groups[folder->str(1)] = group[1];
    }
  }
  return groups;
}

TEST(ScriptsMap, NamesTheFoldersThatThereAre) {
  const auto groups = GroupsOnThePage();
  for (const auto& [folder, group] : groups) EXPECT_TRUE(fs::exists(kScripts / folder)) << folder;
  for (const auto& entry : fs::directory_iterator(kScripts)) {
    EXPECT_TRUE(!entry.is_directory() || groups.contains(entry.path().filename()))
        << "Game/Scripts/README.md lacks " << entry;
  }
}

TEST(ScriptsMap, TellsWhoIncludesWhom) {
  const auto groups = GroupsOnThePage();
  const auto placeOf = [&](fs::path path) {
    while (!groups.contains(path)) path = path.parent_path();
    return *groups.find(path);
  };
  const std::string_view include = "#include \"Game/Scripts/";

  for (const auto& file : fs::recursive_directory_iterator(kScripts)) {
    if (!file.is_regular_file()) continue;
    const auto [folder, group] = placeOf(file.path().lexically_relative(kScripts));
    std::ifstream code(file.path());
    for (std::string line; std::getline(code, line);) {
      if (!line.starts_with(include)) continue;
      const auto [otherFolder, otherGroup] = placeOf(line.substr(include.size()));
      const bool shared = otherGroup == "foundation" || otherGroup == "kits";
      const bool sameRoom =
          group == "hall" || group == "dentist" ? otherGroup == group : otherFolder == folder;
      EXPECT_TRUE(shared || sameRoom || group == "first run") << file << ": " << line;
    }
  }
}

}  // namespace
