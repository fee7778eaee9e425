#pragma once

#include "Game/Scripts/DentistCabinet/Instruments/Instrument.h"

namespace Dravellis::DentistCabinet {

// A cloud of bad smell.
class SprayZone : public WornZone {
  SCENE(SprayZone, WornZone)

 public:
  static inline Event<SprayZone&, float> Sprayed;  // the share of its health that it has lost

 private:
  void OnWorn(float share) override { Sprayed(*this, share); }
  float Vanish() override;
};

class Spray : public WearingInstrument {
  SCENE(Spray, WearingInstrument, m_headPressNode, m_headReleaseNode, m_flushClip)

  Ref<WornZone> ZoneOf(const Collider& other) const override { return other.Get<SprayZone>(); }
  void SetWorking(bool working) override;
  void OnReleased() override { SetWorking(false); }

  Ref<Doable::DoableNode> m_headPressNode, m_headReleaseNode;
  std::string m_flushClip;
};

}  // namespace Dravellis::DentistCabinet
