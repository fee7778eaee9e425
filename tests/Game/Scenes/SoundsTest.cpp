// The names of sounds are plain texts, and a wrong one is noticed only when it is to be played. So
// they are looked for in the code and the scene data, as those are written.
#include <sndfile.h>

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
    // A line's further takes, as "Hello 2", are played by its name.
    names.insert(std::regex_replace(file.path().stem().string(), std::regex(" [0-9]+$"), ""));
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
      R"((Play|Stop)\w*(Sound|Voice)\w*\(|SayInstead\(|TaskLine::Shorten\(|AudioController::Play|(Sound|Voice)\(\) const|)"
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
  named.insert({"how-tap", "how-carry", "how-rub", "how-hold"});        // by what the hand shows
  for (int track = 1; track <= 8; ++track) named.insert(Join("Hello", track));
  // The calls of patients, spoken in three sizes.
  for (const std::string call : {"Oh1", "Oops", "Wow"}) {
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

TEST(Sounds, NoLineIsTheOneOfTheOtherLanguage) {
  for (const auto& name : SoundsIn("MultiLanguage/English")) {
    const auto line = [&](const std::string& language) {
      return ReadFile(GameFolder() / "Resources/Sounds/MultiLanguage" / language / (name + ".ogg"));
    };
    EXPECT_NE(line("English"), line("Russian")) << name;
  }
}

struct Loudness {
  double whole = 0, loudest = 0;  // of all of it, and of its loudest hundredth of a second: 0 to 1
};

Loudness LoudnessOf(const fs::path& file) {
  SF_INFO info{};
  SNDFILE* sound = sf_open(file.c_str(), SFM_READ, &info);
  if (!sound) return {};
  std::vector<float> moment(static_cast<size_t>(info.samplerate / 100 * info.channels));
  double sum = 0, loudest = 0;
  for (sf_count_t read; (read = sf_read_float(sound, moment.data(), std::ssize(moment))) > 0;) {
    const double power =
        std::inner_product(moment.begin(), moment.begin() + read, moment.begin(), 0.0);
    sum += power;
    loudest = std::max(loudest, power);
  }
  sf_close(sound);
  return {std::sqrt(sum / static_cast<double>(info.frames * info.channels)),
          std::sqrt(loudest / static_cast<double>(moment.size()))};
}

TEST(Sounds, AreAllHeardAndNoLineCracks) {
  constexpr double kFaint = 0.003;  // -50 dB
  constexpr double kCrack = 4;      // a voice stays below 3.3; a synthesiser that fails does not
  for (const auto& file : FilesIn({"Resources/Sounds"})) {
    if (file.extension() != ".ogg") continue;
    const auto [whole, loudest] = LoudnessOf(file);
    EXPECT_GT(loudest, kFaint) << file;
    const bool line = file.string().find("MultiLanguage") != std::string::npos;
    if (line) {
      EXPECT_LT(loudest, kCrack * whole) << file;
    }
  }
}

// A file under a wrong name would tell the child the wrong thing.
TEST(Sounds, AreThoseThatWereMadeForTheirNames) {
  std::string told;
  FILE* check = popen("scripts/make-sounds --check 2>&1", "r");
  for (char text[256]; std::fgets(text, sizeof text, check);) told += text;
  EXPECT_EQ(pclose(check), 0) << told;
}

}  // namespace
}  // namespace Tavimor
