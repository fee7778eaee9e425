#include "Game/Scripts/DentistCabinet/Instruments/Injector.h"

namespace Dravellis::DentistCabinet {

void Injector::OnStarted() {
  m_receivable->OverrideParent(transform());
  m_receivable->received += {this, &Injector::OnReceived};
}

void Injector::OnReceived(ReceiveZone2D& zone) {
  m_receivable->received -= {this, &Injector::OnReceived};
  collider()->SetEnabled(false);
  ForceRelease();
  m_anim->SetTrigger("Injector");
  StartSound(m_injectedSound, 1, false);

  const auto done = [this, gum = Ref(zone)] {
    FlyAway();
    injected(*this, *gum);
  };
  After(RealSeconds(0.6f), {this, done});
}

void Injector::FlyAway() {
  const auto hush = [this] {
    if (m_sound) m_sound.Stop(0.15f);
  };
  const auto gone = [this] { Destroy(object()); };
  MoveXTo(transform(), 25, 1).Delay(m_moveTime).OnStart({this, hush}).OnDone({this, gone});
}

}  // namespace Dravellis::DentistCabinet
