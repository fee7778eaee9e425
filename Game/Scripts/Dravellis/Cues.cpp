#include "Game/Scripts/Dravellis/Cues.h"

#include "Game/Scripts/Effects/PlayAt.h"

namespace Dravellis {

void RunNode(const Ref<Doable::DoableNode>& node, const Ref<Doable::DoableNode>& insteadOf) {
  if (insteadOf) insteadOf->Cancel();
  if (node) node->Do();
}

PlayingSound PlayEffect(const std::string& name, float volume, bool loop) {
  if (name.empty()) return nullptr;
  return AudioController::PlaySound(name, JXT::StreamGroup::FX, volume, loop);
}

void PlayParticles(const std::vector<Ref<Particles>>& effects) {
  for (const auto& effect : effects) {
    if (effect) effect->Play();
  }
}

void PlayParticlesAt(const Ref<Particles>& effect, Vec3 position) {
  if (effect) Tavimor::PlayAt(*effect, position);
}

}  // namespace Dravellis
