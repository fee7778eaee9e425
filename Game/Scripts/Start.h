#pragma once

#include <string>

// Where the program, or a test, begins to play.
struct Start {
  std::string scene = "InitScene";
  std::string patient;  // a Character's name; empty: as stored
  std::string need;     // a Need's name; empty: none

  // Runs the entries for the start of the program and opens the scene; false if there is no such
  // scene, patient or need.
  bool Begin() const;
};
