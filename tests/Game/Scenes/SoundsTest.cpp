// The names of sounds are plain texts, and a wrong one is noticed only when it is to be played. So
// they are looked for in the code and the scene data, as those are written.
#include <regex>

#include "tests/support/Play.h"

namespace Tavimor {
namespace {

namespace fs = std::filesystem;

using Names = std::set<std::string>;

fs::path GameFolder() { return fs::path(Resources::Root()).parent_path(); }

Names SoundsIn(const std::string& folder) {
  Names names;
  for (const auto& file : fs::directory_iterator(GameFolder() / "Resources/Sounds" / folder)) {
    names.insert(file.path().stem());
  }
  return names;
}

std::vector<fs::path> FilesIn(std::initializer_list<const char*> folders) {
  std::vector<fs::path> files;
  for (const char* folder : folders) {
    for (const auto& file : fs::recursive_directory_iterator(GameFolder() / folder)) {
      if (file.is_regular_file()) files.push_back(file.path());
    }
  }
  return files;
}

// The texts in a statement, from where it begins to play, stop or keep a sound.
void AddNamesInCode(const std::string& code, Names& names) {
  static const std::regex kBegin(
      R"((Play|Stop)\w*(Sound|Voice)\w*\(|SayInstead\(|AudioController::Play|(Sound|Voice)\(\) const|)"
      R"(([sS]ound|[vV]oice|[cC]lipName)\w* = "|"qm_)");
  static const std::regex kText(R"re("([^"]+)")re");
  std::istringstream statements(code);
  for (std::string statement; std::getline(statements, statement, ';');) {
    std::smatch begin;
    if (!std::ranges::count(statement, '"') || !std::regex_search(statement, begin, kBegin))
      continue;
    for (std::sregex_iterator text(begin[0].first, statement.cend(), kText), end; text != end;
         ++text) {
      names.insert(Json::parse(text->str()).get<std::string>());
    }
  }
}

void AddNamesInData(const Json& data, Names& names, const std::string& key = "") {
  static const std::regex kSound(
      R"([sS]ound|[vV]oice|[cC]lip$|[aA]udioClip|clipName|wrongVariant)");
  // These name animations and objects.
  static const Names kNoSounds{"rotateClip", "closeTubeClip", "microbeIdleClip", "vnPhraseClip",
                               "vnBadPhraseClip"};
  if (data.is_string()) {
    const std::string text = data;
    if (text.starts_with("Sounds/") ||
        (std::regex_search(key, kSound) && !kNoSounds.contains(key))) {
      if (!text.empty()) names.insert(text.substr(text.rfind('/') + 1));
    }
  } else if (data.is_structured()) {
    for (const auto& [inner, value] : data.items()) {
      AddNamesInData(value, names, data.is_array() ? key : inner);
    }
  }
}

TEST(Sounds, ThoseThatAreNamedAreThereAndNoOthers) {
  Names named{"OpenLiftDoor", "CloseLiftDoor", "jxt_rateme_dialogue"};  // not where they are played
  for (int track = 1; track <= 8; ++track) named.insert(Join("Hello", track));
  // Recorded, and not yet played everywhere.
  named.insert({"hall-help", "map-choose", "map-coins", "map-opened", "place-help",
                "playroom-choose", "praise-1", "praise-2", "praise-3", "praise-4"});
  for (const std::string call : {"Oh1", "Oh2", "Oops", "Wow"}) {
    for (const char* size : {" - small", " - middle", " - big"}) named.insert(call + size);
  }
  for (const auto& file : FilesIn({"Scripts"})) AddNamesInCode(*ReadFile(file), named);
  for (const auto& file : FilesIn({"Scenes", "Resources/Templates", "Resources/Records"})) {
    if (file.extension() != ".json") continue;
    AddNamesInData(ParseJson(*ReadFile(file)).value(), named);
  }

  for (const std::string language : {"English", "Russian"}) {
    Names there = SoundsIn("NonLanguage");
    there.merge(SoundsIn("MultiLanguage/" + language));
    for (const auto& name : named) {
      EXPECT_TRUE(there.contains(name)) << name << " is missing in " << language;
    }
    for (const auto& name : there) {
      EXPECT_TRUE(named.contains(name))
          << "Nothing names " << name << " in a way that is known here";
    }
  }
}

}  // namespace
}  // namespace Tavimor
