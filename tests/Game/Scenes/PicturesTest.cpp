#include <gtest/gtest.h>

#include <fstream>
#include <regex>

#include "engine/base/Xml.h"

namespace {

TEST(Pictures, AreWhole) {
  for (const std::string& file : Resources::List("Pictures", true)) {
    const auto text = Resources::ReadText(file + ".svg");
    EXPECT_TRUE(!text || ParseXml(*text)) << file;
    const auto picture = Picture::Load(file.substr(file.find('/') + 1));
    EXPECT_TRUE(picture && picture->Render(0.2f).width > 0) << file;
  }
}

// Their names are plain texts in the code and the data, but for those that go by a patient's name.
TEST(Pictures, HaveAUser) {
  const std::regex ofAPatient(R"(Patients/\w+/(Portrait|Joy|Leg|Sleeve|Trouser))");
  std::set<std::string> texts;
  for (const char* root : {"Game", "engine", "core", "services", "content", "app"}) {
    for (const auto& file : std::filesystem::recursive_directory_iterator(root)) {
      const auto kind = file.path().extension();
      if (kind != ".h" && kind != ".cpp" && kind != ".json") continue;
      std::ifstream in(file.path());
      for (std::string text; std::getline(in, text, '"');) texts.insert(text);
    }
  }
  for (const std::string& file : Resources::List("Pictures", true)) {
    const std::string name = file.substr(file.find('/') + 1);
    EXPECT_TRUE(texts.contains(name) || std::regex_match(name, ofAPatient)) << name;
  }
}

}  // namespace
