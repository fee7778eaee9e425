#include "Game/Scripts/DentistCabinet/Instruments/Spray.h"

namespace Dravellis::DentistCabinet {

float SprayZone::Vanish() {
  if (m_particles) m_particles->Stop();
  return 2;
}

void Spray::SetWorking(bool working) {
  m_anim->SetBool("Spraying", working);
  working ? RunNode(m_headPressNode, m_headReleaseNode)
          : RunNode(m_headReleaseNode, m_headPressNode);
  working ? StartSound(m_flushClip, m_volume) : StopSound();
}

}  // namespace Dravellis::DentistCabinet
