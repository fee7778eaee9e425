#include "Game/Scripts/DentistCabinet/Instruments/Instrument.h"

namespace Dravellis::DentistCabinet {

void Instrument::OnCreated() {
  DraggableItem2D::OnCreated();
  picked += {this, [this] { transform().SetParent(nullptr); }};
  picked += {this, &Instrument::OnPicked};
  released += {this, &Instrument::OnReleased};
}

void Instrument::OnDisabled() {
  DraggableItem2D::OnDisabled();
  StopSound();
}

void Instrument::StartSound(const std::string& name, float volume, bool loop) {
  if (!m_sound) m_sound = PlayEffect(name, volume, loop);
}

void Instrument::StopSound() {
  if (m_sound) m_sound.Stop();
}

// --- WornZone ---

void WornZone::OnCreated() {
  m_health->damaged +=
      {this, [this](float amount) { OnWorn(amount * m_health->oneOverMaxHealth()); }};
  m_health->killed += {this, &WornZone::OnKilled};
}

void WornZone::OnKilled() {
  Get<Collider>()->SetEnabled(false);
  Destroy(object(), Vanish());
}

void WornZone::OnDestroyed() {
  if (!Scene::BeingLeft()) finished();
}

// --- WearingInstrument ---

void WearingInstrument::OnCreated() {
  Instrument::OnCreated();
  m_headCollider->triggerEnter += {this, &WearingInstrument::OnHeadEntered};
  m_headCollider->triggerExit += {this, &WearingInstrument::OnHeadLeft};
}

void WearingInstrument::OnHeadEntered(Collider& other) {
  const auto zone = ZoneOf(other);
  if (!zone || zone->isFinished()) return;
  if (m_entered.empty()) SetWorking(true);
  m_entered.push_back(zone);
  zone->finished += {this, &WearingInstrument::OnZoneFinished};
}

void WearingInstrument::Forget(Ref<WornZone> left) {
  if (left) left->finished -= {this, &WearingInstrument::OnZoneFinished};
  const auto gone = [&](const Ref<WornZone>& zone) {
    return !zone || zone == left || zone->isFinished();
  };
  if (std::erase_if(m_entered, gone) > 0 && m_entered.empty()) SetWorking(false);
}

}  // namespace Dravellis::DentistCabinet
