#pragma once

#include "Game/Scripts/Finger/Finger.h"
#include "Game/Scripts/Instruments.h"

namespace Tavimor {

enum class VaccineType { None, Pink, Violette, Orange, DrakBlue, LightBlue, Green, WhitePink };

}  // namespace Tavimor

namespace Tavimor::Infection {

// Says what a thing, or its picture, is.
class InstrumentsIdenteficator : public Component {
  SCENE(InstrumentsIdenteficator, Component, instrumentType)

 public:
  Instruments instrumentType = Instruments::None;
};

// Says which vaccine a picture shows.
class VaccineIdentifier : public Component {
  SCENE(VaccineIdentifier, Component, vaccineType)

 public:
  VaccineType vaccineType = VaccineType::None;
};

}  // namespace Tavimor::Infection
