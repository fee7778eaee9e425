#include "Game/Scripts/DentistCabinet/Instruments/Probe.h"

namespace Dravellis::DentistCabinet {

void CleanableItem::OnStay(Vec2 movement) {
  if (Length(movement) >= m_requiredSpeed) m_health->Damage(Length(movement));
}

void CleanableItem::OnKilled() {
  if (m_finishAnimationNode) {
    m_finishAnimationNode->Do();
    After(Seconds(m_finishAnimationNode->time()), {this, &CleanableItem::Disable});
  } else {
    Disable();
  }
  PlayEffect(m_finishedSound);
  removed();
}

// --- Probe ---

void Probe::OnCreated() {
  Instrument::OnCreated();
  clicked += {this, [this] { m_touchStarted = true; }};
  dragged += {this, &Probe::Scrub};
  m_flipped =
      m_topHeadProvider->transform().position().y < m_bottomHeadProvider->transform().position().y;
  ListenToHead();
}

void Probe::ListenToHead() {
  head().triggerEnter += {this, &Probe::OnHeadEntered};
  head().triggerExit += {this, &Probe::OnHeadLeft};
}

void Probe::OnHeadEntered(Collider& other) {
  const auto bit = other.Get<GarbageItem>();
  if (!bit || std::ranges::count(m_enteredItems, bit) > 0) return;
  if (m_enteredItems.empty()) particles().Play();
  m_enteredItems.push_back(bit);
  bit->OnEnter();
}

void Probe::OnHeadLeft(Collider& other) {
  const auto bit = other.Get<GarbageItem>();
  if (!bit) return;
  if (std::erase(m_enteredItems, bit) > 0) bit->OnExit();
  if (m_enteredItems.empty()) particles().Stop();
}

void Probe::Scrub() {
  const auto gone = [](const auto& bit) { return !bit || !bit->object().activeInScene(); };
  if (std::erase_if(m_enteredItems, gone) > 0 && m_enteredItems.empty()) particles().Stop();
  for (const auto& bit : std::vector(m_enteredItems)) bit->OnStay(dragDelta());
}

void Probe::OnReleased() {
  if (std::exchange(m_touchStarted, false)) TurnOver();
}

void Probe::TurnOver() {
  if (m_rotateTween) return;
  if (auto& inHand = pickedParams().rotation) inHand->z += 180;
  if (auto& fromFinger = pickedParams().position) *fromFinger = -*fromFinger;
  m_rotateTween = m_flipParams.Fill(TurnBy(transform(), -180, m_flipTime));

  m_enteredItems.clear();
  particles().Stop();
  head().triggerEnter -= {this, &Probe::OnHeadEntered};
  head().triggerExit -= {this, &Probe::OnHeadLeft};
  m_flipped = !m_flipped;
  ListenToHead();
  PlayEffect(m_flipSound);
}

}  // namespace Dravellis::DentistCabinet
