#pragma once

namespace JXT {

// What the framework has caught, with a word on where:
// "NextFrameCall runtime_error - the milk is out". In the log a line "^^^" ends it, as it may have
// several lines.
class CatchedException : public std::exception {
 public:
  CatchedException(std::string_view prefix, const std::exception_ptr& e);
  const char* what() const noexcept override { return _message.c_str(); }

  // Inside a catch block: writes what was caught to the log.
  static void Log(std::string_view prefix);

 private:
  std::string _message;
};

}  // namespace JXT
