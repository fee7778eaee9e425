#pragma once

#include "Game/Scripts/Doable/DoableNode.h"
#include "audio/AudioController.h"
#include "engine/drawing/Effects.h"

// What a scene may add to something that happens: a node, a sound, particles. Where it has left one
// out, nothing is done.
namespace Dravellis {

void RunNode(const Ref<Doable::DoableNode>& node,
             const Ref<Doable::DoableNode>& insteadOf = nullptr);
PlayingSound PlayEffect(const std::string& name, float volume = 1, bool loop = false);
void PlayParticles(const std::vector<Ref<Particles>>& effects);
void PlayParticlesAt(const Ref<Particles>& effect, Vec3 position);

}  // namespace Dravellis
