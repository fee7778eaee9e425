#pragma once

#include "core/Runtime/Localisation/Language.h"
#include "core/Runtime/SceneManagement/Loadable.h"
#include "core/Runtime/Services/JXTSettings.h"

namespace engine {
class WebRequest;
}

namespace JXT::Localization {

struct LocalTextData {
  std::string key, text;
};

// The texts of one language.
struct LocalizationText {
  static constexpr const char* empty = "####";  // for a missing key

  std::vector<LocalTextData> data;  // of equal keys the first one counts
  Languages::Language loaded_lang = Languages::Language::None;

  std::string Find(std::string_view key, std::string_view defVal) const;

  // None for what is malformed or holds no texts. `lang_key` chooses the column of a CSV table.
  static std::optional<LocalizationText> TryParse(std::string_view content, TextFormat format,
                                                  std::string_view lang_key);
  static std::string FileExtension(TextFormat format);
};

// Loads the table of a language: from the program's resources, or from a server, of which a copy is
// kept until the program has another version.
class LoadableLangText : public LoadableObject {
 public:
  using Language = Languages::Language;
  // None if there is no such table. Always called, once, unless the load is disposed of.
  using LoadResult = Action<std::optional<LocalizationText>, Language>;

  LoadableLangText(const PathInfo& path, TextFormat format, LoadResult onDone, Language targetLang);

  float progress() const override;  // runs from 0 to 1 over and over
  bool KnowsProgress() const override { return false; }
  void Dispose() override;

 protected:
  Routine GetInstruction() override;

 private:
  std::optional<LocalizationText> Parse(const std::optional<std::string>& content) const;
  std::optional<LocalizationText> LoadFromCache() const;
  std::string GetCachePath() const;  // empty if there can be none

  TextFormat format = TextFormat::none;
  LoadResult onDone;
  Language targetLang = Language::None;
  std::shared_ptr<engine::WebRequest> _request;
};

}  // namespace JXT::Localization
