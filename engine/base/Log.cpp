#include "engine/base/Log.h"

#include <cxxabi.h>

#include <cstdio>
#include <cstdlib>
#include <memory>
#include <mutex>
#include <vector>

#include "engine/base/Action.h"

namespace engine {
namespace {

std::mutex& LogLock() {
  static std::mutex lock;
  return lock;
}

std::vector<std::function<void(LogLevel, const std::string&)>>& Listeners() {
  static std::vector<std::function<void(LogLevel, const std::string&)>> listeners;
  return listeners;
}

}  // namespace

void WriteLog(LogLevel level, const std::string& text) {
  static constexpr const char* kMarks[] = {"", "warning: ", "error: ", "exception: "};
  std::vector<std::function<void(LogLevel, const std::string&)>> listeners;
  {
    std::lock_guard hold(LogLock());
    std::fprintf(stderr, "%s%s\n", kMarks[static_cast<int>(level)], text.c_str());
    listeners = Listeners();
  }
  for (auto& listener : listeners) listener(level, text);
}

void ListenToLog(std::function<void(LogLevel, const std::string&)> listener) {
  std::lock_guard hold(LogLock());
  Listeners().push_back(std::move(listener));
}

std::string ReadableTypeName(const char* name) {
  int status = 0;
  std::unique_ptr<char, void (*)(void*)> readable(
      abi::__cxa_demangle(name, nullptr, nullptr, &status), std::free);
  return status == 0 ? readable.get() : name;
}

void ThrowNone(const char* type) { throw NoneError("none was used as " + ReadableTypeName(type)); }

void LogCaught(const Object* owner, const char* where) {
  const std::string at = Join(where, owner ? " of " + owner->Describe() : "", ": ");
  try {
    throw;
  } catch (const std::exception& e) {
    WriteLog(LogLevel::Exception, Join(at, ReadableTypeName(typeid(e).name()), " - ", e.what()));
  } catch (...) {
    WriteLog(LogLevel::Exception, at + "something that is no exception");
  }
}

std::string Object::Describe() const { return ReadableTypeName(typeid(*this).name()); }

}  // namespace engine
