#pragma once

#include "Game/Scripts/Doable/WaitNodes.h"
#include "audio/AudioController.h"

namespace Doable::Custom {

enum class SoundPlayMode { Single, Random, All };  // the first one, any one, all at once

// Plays sounds after its time, and completes when they have ended.
class JXTSoundNode : public WaitNode {
  SCENE(JXTSoundNode, WaitNode, m_playMode, m_group, m_volume, m_loop, m_stopOnDisable)

 public:
  void Do() override;
  bool Cancel() override;
  bool isUsed() const override { return WaitNode::isUsed() || m_sound || m_sounds; }
  float soundDuration() const;  // seconds of the single one that plays, else 0

 protected:
  void OnDisabled() override;
  void OnComplete() override;

  virtual int Count() const = 0;
  virtual int AnyOne() { return Random::Range(0, Count()); }
  virtual PlayingSound Play(int index) = 0;
  virtual void WhenOver(const PlayingSound& sound, Action<> call) { sound.OnComplete(call); }

  SoundPlayMode m_playMode = SoundPlayMode::Single;
  StreamGroup m_group = StreamGroup::FX;
  float m_volume = 1;
  bool m_loop = false;

 private:
  void PlaySound();
  void CompleteIfAllSoundsFinished();

  bool m_stopOnDisable = false;  // else it plays on, and completes at its end
  PlayingSound m_sound;
  std::optional<std::vector<PlayingSound>> m_sounds;  // while all play
};

// Sounds that the scene names by their files. An endless one completes when it is stopped.
class PlayJXTSoundNode : public JXTSoundNode {
  SCENE(PlayJXTSoundNode, JXTSoundNode, m_clips)

 protected:
  int Count() const override { return static_cast<int>(m_clips.size()); }
  PlayingSound Play(int index) override;
  void WhenOver(const PlayingSound& sound, Action<> call) override;

 private:
  std::vector<std::shared_ptr<AudioClip>> m_clips;
};

// Sounds of the present language, by name. An endless one never completes.
class PlayLocalizedSoundNode : public JXTSoundNode {
  SCENE(PlayLocalizedSoundNode, JXTSoundNode, m_soundNames)

 protected:
  int Count() const override { return static_cast<int>(m_soundNames.size()); }
  std::string NameOf(int index) const;
  PlayingSound Play(int index) override;

 private:
  std::vector<std::string> m_soundNames;  // what stands before a "/" doesn't matter
};

}  // namespace Doable::Custom
