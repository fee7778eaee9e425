#pragma once

namespace JXT::Localization {

// Tables as comma-separated text, the first line naming the columns.
class CSVReader {
 public:
  using Row = std::map<std::string, std::string>;  // from the column's name

  // Rows without a first cell are left out. A number comes as it is usually written: 007 is 7.
  static std::vector<Row> Read(std::string_view data);
};

}  // namespace JXT::Localization
