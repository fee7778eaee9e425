#include <gtest/gtest.h>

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

}  // namespace
