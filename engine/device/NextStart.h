#pragma once

// A second start of the game on the same store has the first one show its window. Both are the same
// user's programs on one machine.
namespace engine::NextStart {

void Listen();        // this program is the first one
bool Heard();         // a second one has come since the last call
bool ShowTheFirst();  // this program is the second one; false if nobody listens

}  // namespace engine::NextStart
