#include "engine/base/Trace.h"

#include <cstdio>

#include "engine/base/Time.h"

namespace engine {

static TraceListener tracer;

void ListenToTrace(TraceListener listener) { tracer = std::move(listener); }
bool Traced() { return static_cast<bool>(tracer); }
void Trace(const std::string& kind, const std::string& what) {
  if (tracer) tracer(kind, what);
}

bool WriteTraceTo(const std::string& file) {
  std::FILE* out = std::fopen(file.c_str(), "w");
  if (!out) return false;
  std::setvbuf(out, nullptr, _IOLBF, BUFSIZ);  // all of it is there, however the program ends
  ListenToTrace([out](const std::string& kind, const std::string& what) {
    std::fprintf(out, "%8.2f  %-8s %s\n", Time::Now(), kind.c_str(), what.c_str());
  });
  return true;
}

}  // namespace engine
