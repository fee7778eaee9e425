#pragma once

#include "Game/Scripts/DentistCabinet/Instruments/Instrument.h"

namespace Dravellis::DentistCabinet {

// A syringe for one gum: taken by that gum's zone, it empties itself and flies away.
class Injector : public Instrument {
  SCENE(Injector, Instrument, m_receivable, m_anim, m_moveTime, m_injectedSound)

 public:
  Event<Injector&, ReceiveZone2D&> injected;

  const Ref<ReceivableItem>& receivableItem() const { return m_receivable; }
  float moveTime() const { return m_moveTime; }

 private:
  void OnStarted() override;
  void OnReceived(ReceiveZone2D& zone);
  void FlyAway();

  Ref<ReceivableItem> m_receivable;  // its tip
  Ref<Animator> m_anim;
  float m_moveTime = 0.5f;  // seconds that it stays after the injection
  std::string m_injectedSound;
};

}  // namespace Dravellis::DentistCabinet
