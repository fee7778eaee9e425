#pragma once

#include <functional>
#include <sstream>
#include <string>

namespace engine {

enum class LogLevel { Plain, Warning, Error, Exception };

// Writes one line to the log; lines of other threads do not mix.
void WriteLog(LogLevel level, const std::string& text);

// Everything that is written also goes here; tests and the scene check listen.
void ListenToLog(std::function<void(LogLevel, const std::string&)> listener);

// A type's name as it is written in the code, from what typeid gives.
std::string ReadableTypeName(const char* name);

template <class... Parts>
std::string Join(const Parts&... parts) {
  std::ostringstream text;
  (text << ... << parts);
  return std::move(text).str();
}

template <class... Parts>
void Log(const Parts&... parts) {
  WriteLog(LogLevel::Plain, Join(parts...));
}
template <class... Parts>
void LogWarning(const Parts&... parts) {
  WriteLog(LogLevel::Warning, Join(parts...));
}
template <class... Parts>
void LogError(const Parts&... parts) {
  WriteLog(LogLevel::Error, Join(parts...));
}

}  // namespace engine
