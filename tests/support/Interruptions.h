#pragma once

// Two things happen to a child by themselves: the question for stars on leaving some rooms, and the
// main menu's going on after ten seconds. A test meets neither, unless it calls this before it
// plays.
void AllowInterruptions();
