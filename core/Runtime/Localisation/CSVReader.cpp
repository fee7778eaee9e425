#include "core/Runtime/Localisation/CSVReader.h"

#include "engine/base/Texts.h"

namespace JXT::Localization {
namespace {

// A pair of both line ends is one.
std::vector<std::string_view> Lines(std::string_view data) {
  std::vector<std::string_view> lines;
  while (true) {
    const size_t end = data.find_first_of("\r\n");
    lines.push_back(data.substr(0, end));
    if (end == std::string_view::npos) return lines;
    const bool pair = end + 1 < data.size() && data[end + 1] != data[end] &&
                      (data[end + 1] == '\r' || data[end + 1] == '\n');
    data.remove_prefix(end + (pair ? 2 : 1));
  }
}

// Commas between quotes belong to the cell.
std::vector<std::string_view> Cells(std::string_view line) {
  std::vector<std::string_view> cells;
  auto quotes = std::count(line.begin(), line.end(), '"');  // that are still to come
  size_t from = 0;
  for (size_t i = 0; i < line.size(); ++i) {
    if (line[i] == '"') --quotes;
    if (line[i] != ',' || quotes % 2 != 0) continue;
    cells.push_back(line.substr(from, i - from));
    from = i + 1;
  }
  cells.push_back(line.substr(from));
  return cells;
}

template <class Number>
std::optional<std::string> AsNumber(const std::string& cell) {
  const auto number = WholeTextAs<Number>(cell);
  if (!number || !std::isfinite(static_cast<double>(*number))) return std::nullopt;
  std::array<char, 64> text;
  return std::string(text.data(), std::to_chars(text.begin(), text.end(), *number).ptr);
}

std::string Value(std::string_view cell) {
  while (cell.starts_with('"')) cell.remove_prefix(1);
  while (cell.ends_with('"')) cell.remove_suffix(1);
  std::string value(cell);
  std::erase(value, '\\');
  if (auto whole = AsNumber<int32_t>(value)) return *whole;
  return AsNumber<float>(value).value_or(value);
}

}  // namespace

std::vector<CSVReader::Row> CSVReader::Read(std::string_view data) {
  std::vector<Row> rows;
  const auto lines = Lines(data);
  const auto columns = Cells(lines.front());
  for (size_t i = 1; i < lines.size(); ++i) {
    const auto cells = Cells(lines[i]);
    if (cells.front().empty()) continue;
    Row& row = rows.emplace_back();
    for (size_t c = 0; c < std::min(cells.size(), columns.size()); ++c) {
      row[std::string(columns[c])] = Value(cells[c]);
    }
  }
  return rows;
}

}  // namespace JXT::Localization
