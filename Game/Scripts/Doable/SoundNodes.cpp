#include "Game/Scripts/Doable/SoundNodes.h"

namespace Doable::Custom {

// --- JXTSoundNode ---

void JXTSoundNode::Do() {
  m_sounds.reset();
  std::exchange(m_sound, nullptr).Stop();
  WaitFor({this, &JXTSoundNode::PlaySound});
}

void JXTSoundNode::PlaySound() {
  if (m_playMode == SoundPlayMode::All && Count() > 1) {
    m_sounds.emplace();
    for (int i = 0; i < Count(); ++i) {
      const PlayingSound sound = Play(i);
      WhenOver(sound, {this, &JXTSoundNode::CompleteIfAllSoundsFinished});
      if (sound) m_sounds->push_back(sound);
    }
    return;
  }
  if (Count() > 0) m_sound = Play(m_playMode == SoundPlayMode::Random ? AnyOne() : 0);
  WhenOver(m_sound, {this, &JXTSoundNode::OnComplete});
}

void JXTSoundNode::CompleteIfAllSoundsFinished() {
  if (!m_sounds || std::ranges::any_of(*m_sounds, &PlayingSound::IsPlaying)) return;
  m_sounds.reset();
  OnComplete();
}

void JXTSoundNode::OnComplete() {
  m_sound = nullptr;
  WaitNode::OnComplete();
}

bool JXTSoundNode::Cancel() {
  const bool used = isUsed();
  m_sounds.reset();
  WaitNode::Cancel();
  std::exchange(m_sound, nullptr).Stop();
  return used;
}

void JXTSoundNode::OnDisabled() {
  WaitNode::OnDisabled();
  if (m_stopOnDisable) std::exchange(m_sound, nullptr).Stop();
}

float JXTSoundNode::soundDuration() const {
  const auto clip = m_sound ? m_sound.Clip() : nullptr;
  return clip ? clip->length() : 0;
}

// --- What they play ---

PlayingSound PlayJXTSoundNode::Play(int index) {
  const auto& clip = m_clips[static_cast<size_t>(index)];
  const bool together = m_playMode == SoundPlayMode::All && Count() > 1;
  if (m_group == StreamGroup::MUSIC && !together) {
    return AudioController::PlayMusic(clip, m_volume, m_loop);
  }
  return AudioController::PlaySound(clip, m_group, m_volume, m_loop);
}

void PlayJXTSoundNode::WhenOver(const PlayingSound& sound, Action<> call) {
  m_loop ? sound.OnStop(call) : sound.OnComplete(call);
}

std::string PlayLocalizedSoundNode::NameOf(int index) const {
  const std::string& path = m_soundNames[static_cast<size_t>(index)];
  return path.substr(path.rfind('/') + 1);
}

PlayingSound PlayLocalizedSoundNode::Play(int index) {
  return AudioController::PlaySound(NameOf(index), m_group, m_volume, m_loop);
}

}  // namespace Doable::Custom
