#pragma once

namespace Tavimor {

// The kinds of things that a child looks for on a doctor's table.
enum class Instruments {
  None,
  Syringe,
  Cotton,
  Patch,
  Water,
  Towel,
  Tablet,
  Termometer,
  Stetoscope,
  Vaccine
};

}  // namespace Tavimor
