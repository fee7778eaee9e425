// Keeps Game/Scripts/README.md true, and what headers say of classes that no room uses.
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

TEST(ScriptsMap, LiesAboveAllThatTheGameStandsOn) {
  for (const char* root : {"engine", "core", "audio", "content", "services"}) {
    for (const auto& file : fs::recursive_directory_iterator(root)) {
      std::ifstream code(file.path());
      for (std::string line; std::getline(code, line);) {
        EXPECT_FALSE(line.starts_with("#include \"Game/")) << file << ": " << line;
      }
    }
  }
}

// Who uses a name: the files, without their endings.
using Users = std::map<std::string, std::set<fs::path>>;

// The names in a file's code or data, without those that only declare a class or belong to its own
// members. Its own file alone may well use a class that others derive from, or that makes itself.
void AddNamesUsedIn(const fs::path& file, Users& users) {
  const fs::path stem = fs::path(file).replace_extension();
  std::ifstream text(file);
  for (std::string line; std::getline(text, line);) {
    const std::string_view code = std::string_view(line).substr(0, line.find("//"));
    const auto partOfName = [&](size_t at) {
      return at < code.size() &&
             (std::isalnum(static_cast<unsigned char>(code[at])) || code[at] == '_');
    };
    for (size_t from = 0, to; from < code.size(); from = to + 1) {
      for (to = from; partOfName(to);) ++to;
      const std::string_view before = code.substr(0, from);
      if (to == from || before.ends_with("class ") || before.ends_with("SCENE(") ||
          code.substr(to).starts_with("::")) {
        continue;
      }
      const bool byItself =
          before.ends_with("public ") || before.ends_with("Singleton<") || before.ends_with("Add<");
      users[std::string(code.substr(from, to - from))].insert(byItself ? "" : stem);
    }
  }
}

TEST(Scripts, SayWhichClassesNoRoomUses) {
  Users users;
  for (const char* root : {"Game", "engine", "core", "services", "audio", "content", "app"}) {
    for (const auto& file : fs::recursive_directory_iterator(root)) {
      const auto kind = file.path().extension();
      if (kind == ".h" || kind == ".cpp" || kind == ".json") AddNamesUsedIn(file.path(), users);
    }
  }
  const std::regex opening(R"(^class (\w+) )");
  for (const auto& file : fs::recursive_directory_iterator(kScripts)) {
    if (file.path().extension() != ".h") continue;
    std::ifstream header(file.path());
    std::string comment, name;
    bool saysSo = false;
    for (std::string line; std::getline(header, line);) {
      std::smatch found;
      if (std::regex_search(line, found, opening)) {
        name = found[1];
        saysSo = comment.find(" No room uses it yet.") != std::string::npos;
      } else if (line.starts_with("  SCENE(" + name + ",")) {
        auto others = users[name];
        others.erase(fs::path(file.path()).replace_extension());
        EXPECT_EQ(saysSo, others.empty()) << file.path() << ": " << name;
      }
      comment = line.starts_with("//") ? comment + line.substr(2) : "";
    }
  }
}

}  // namespace
