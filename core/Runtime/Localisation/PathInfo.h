#pragma once

namespace JXT {

// Names one piece of content that each language has of its own.
struct PathInfo {
  std::string prefix;   // the root; "main" is the project's storage root
  std::string postfix;  // what follows the language's name

  RECORD(PathInfo, prefix, postfix)
};

}  // namespace JXT
