#include "core/Runtime/Localisation/LocalizationText.h"

#include "core/Runtime/Localisation/CSVReader.h"
#include "core/Runtime/Services/JXTDebug.h"
#include "core/Runtime/Utils/Utils.h"
#include "engine/base/Xml.h"
#include "engine/device/Web.h"

namespace JXT::Localization {
namespace {

constexpr const char* cacheFolder = "/CachedText/";
constexpr float kPatience = 20;        // seconds for a download
constexpr size_t kLargest = 4u << 20;  // bytes of a table

using Entries = std::vector<LocalTextData>;

// What is malformed throws.
Entries FromJson(std::string_view content) {
  Entries entries;
  const Json table = ParseJson(content).value();
  for (const Json& each : table.at("data")) {
    entries.push_back({each.at("key"), each.at("text")});
  }
  return entries;
}

Entries FromXml(std::string_view content) {
  Entries entries;
  const XmlElement table = ParseXml(content).value();
  if (table.name != "LocalizationText") return entries;
  for (const XmlElement& data : table.children) {
    if (data.name != "data") continue;
    for (const XmlElement& each : data.children) {
      entries.push_back({each.attributes.at("key"), each.attributes.at("text")});
    }
  }
  return entries;
}

Entries FromCsv(std::string_view content, const std::string& column) {
  Entries entries;
  for (const auto& row : CSVReader::Read(content)) {
    const auto key = row.find("Keys"), text = row.find(column);
    if (key == row.end() || text == row.end()) continue;
    entries.push_back(
        {std::string(Utils::Trimmed(key->second)), std::string(Utils::Trimmed(text->second))});
  }
  return entries;
}

Entries ReadEntries(std::string_view content, TextFormat format, std::string_view lang_key) {
  switch (format) {
    case TextFormat::JsonSingleRoot:
    case TextFormat::JsonSeveralRoot:
      return FromJson(content);
    case TextFormat::XmlSingleRoot:
    case TextFormat::XmlSeveralRoot:
      return FromXml(content);
    case TextFormat::Obsolete:
      return FromCsv(content, std::string(lang_key));
    case TextFormat::none:
      break;
  }
  return {};
}

// Addresses are outside data: what a file can't be called is replaced.
std::string PlainName(std::string name) {
  for (char& c : name) {
    if (!std::isalnum(static_cast<unsigned char>(c)) && c != '.' && c != '-') c = '_';
  }
  return name;
}

}  // namespace

// --- LocalizationText ---

std::string LocalizationText::Find(std::string_view key, std::string_view defVal) const {
  for (const LocalTextData& each : data) {
    if (each.key == key) return each.text;
  }
  if (!defVal.empty()) return std::string(defVal);
  JXTDebugExtensions::Error(JXTDebug::Localization, "Text with key '", key, "'  does not exist .");
  return empty;
}

std::optional<LocalizationText> LocalizationText::TryParse(std::string_view content,
                                                           TextFormat format,
                                                           std::string_view lang_key) {
  LocalizationText table;
  try {
    table.data = ReadEntries(content, format, lang_key);
  } catch (const std::exception&) {
    return std::nullopt;
  }
  if (table.data.empty()) return std::nullopt;
  return table;
}

std::string LocalizationText::FileExtension(TextFormat format) {
  switch (format) {
    case TextFormat::JsonSingleRoot:
    case TextFormat::JsonSeveralRoot:
      return ".json";
    case TextFormat::XmlSingleRoot:
    case TextFormat::XmlSeveralRoot:
      return ".xml";
    default:
      return "";
  }
}

// --- LoadableLangText ---

LoadableLangText::LoadableLangText(const PathInfo& path, TextFormat form, LoadResult done,
                                   Language lang)
    : LoadableObject(path.PathResource(lang)) {
  if (form == TextFormat::none || form == TextFormat::Obsolete) {
    JXTDebugExtensions::Error(JXTDebug::Localization,
                              "LoadableLangText are not supported text format ", EnumName(form));
    return;
  }
  format = form;
  onDone = std::move(done);
  targetLang = lang;
}

float LoadableLangText::progress() const { return static_cast<float>(std::fmod(Time::Now(), 1)); }

void LoadableLangText::Dispose() {
  if (_request) _request->Abort();
  LoadableObject::Dispose();
}

Routine LoadableLangText::GetInstruction() {
  if (format == TextFormat::none) co_return;
  const std::string file = identifier() + LocalizationText::FileExtension(format);
  if (!IsValidURL()) {
    onDone(Parse(Resources::ReadText(file)), targetLang);
    co_return;
  }
  if (auto cached = LoadFromCache()) {
    onDone(std::move(cached), targetLang);
    co_return;
  }
  WebRequest::Options options;
  options.largest = kLargest;
  _request = WebRequest::Get(file, options);
  const double end = Time::RealNow() + kPatience;
  co_yield Until([this, end] { return _request->done() || Time::RealNow() > end; });
  if (!_request->done()) _request->Abort();
  std::optional<LocalizationText> table;
  if (_request->succeeded()) table = Parse(_request->body());
  if (const std::string copy = GetCachePath(); table && !copy.empty()) {
    WriteFile(copy, _request->body());
  }
  onDone(std::move(table), targetLang);
}

std::optional<LocalizationText> LoadableLangText::Parse(
    const std::optional<std::string>& content) const {
  if (!content) return std::nullopt;
  auto table = LocalizationText::TryParse(*content, format, EnumName(targetLang));
  if (!table) {
    JXTDebugExtensions::Error(JXTDebug::Localization, "LoadableLangText: could not read ",
                              identifier());
  }
  return table;
}

std::optional<LocalizationText> LoadableLangText::LoadFromCache() const {
  const std::string copy = GetCachePath();
  if (copy.empty()) return std::nullopt;
  auto table = Parse(ReadFile(copy));
  std::error_code ignored;
  if (!table) std::filesystem::remove(copy, ignored);
  return table;
}

std::string LoadableLangText::GetCachePath() const {
  const std::string folder = Folders::Cache() + cacheFolder;
  std::error_code error;
  std::filesystem::create_directories(folder, error);
  if (error) {
    JXTDebugExtensions::Error(JXTDebug::Localization, "LoadableLangText: ", error.message());
    return "";
  }
  const std::string name = identifier().substr(identifier().rfind('/') + 1);
  return folder + PlainName(name + Device::Version()) + ".t";
}

}  // namespace JXT::Localization
