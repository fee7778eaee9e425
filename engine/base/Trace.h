#pragma once

#include <functional>
#include <string>

namespace engine {

// What happens while the game plays, for whoever wants to follow it: each step, scene, sound,
// animation, stored value, and thing shown or hidden. Where it costs something to say, it is said
// only if somebody listens:
//
//   if (Traced()) Trace("scene", scene.name());
using TraceListener = std::function<void(const std::string& kind, const std::string& what)>;
void ListenToTrace(TraceListener listener);  // one at a time
bool Traced();
void Trace(const std::string& kind, const std::string& what);

// Writes it to a file, a line for each, with the game's time. False if it can't be written.
bool WriteTraceTo(const std::string& file);

}  // namespace engine
