#pragma once

namespace Tavimor::HospitalHall {

// The order in which a floor starts, in each stage of its load. All that is not named here starts
// with the patients.
enum FloorStart : int {
  kListPatients = -100,  // in the order in which they fall ill today
  kBeginFloor = -50,     // only who comes from somewhere is still ill
  kOpenView = -10,       // a patient that comes out of a door moves it then
  kPlacePatients = 0,    // out of the lift, out of a door, in the row
  kMakeOthersIll = 10,   // of those that are free now
  kCountAndLineUp = 20,  // who is ill, and who is left in the row
};

}  // namespace Tavimor::HospitalHall
