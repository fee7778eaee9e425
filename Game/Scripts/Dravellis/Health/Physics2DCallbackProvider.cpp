#include "Game/Scripts/Dravellis/Health/Physics2DCallbackProvider.h"

namespace Dravellis {

void Physics2DCallbackProvider::OnHit(const Hit& hit) {
  m_hits.push_back(hit);
  collisionEnter(hit);
}

void Physics2DCallbackProvider::OnPhysicsStep() {
  std::erase_if(m_hits, [](const Hit& hit) { return !hit.other; });
  for (const Hit& hit : std::vector(m_hits)) collisionStay(hit);
}

void Physics2DCallbackProvider::OnHitEnded(Collider& other) {
  const auto at = std::ranges::find_if(m_hits, [&](const Hit& hit) { return hit.other == &other; });
  if (at == m_hits.end()) return;
  const Hit hit = *at;
  m_hits.erase(at);
  collisionExit(hit);
}

}  // namespace Dravellis
