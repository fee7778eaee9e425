#include "Game/Scripts/MusicAndSound.h"

#include "Game/Scripts/DraggDropSystem/DropSlotIndex.h"
#include "Game/Scripts/SayInstead.h"
#include "Game/Scripts/SceneLock.h"
#include "audio/AudioController.h"
#include "core/Runtime/SceneManagement/SceneLoaderBase.h"
#include "core/Runtime/Services/NextFrameCall.h"
#include "core/Runtime/Utils/Utils.h"

namespace Tavimor {
namespace {

constexpr int kTracks = 8;

const Program::RunOnLoad kStart(Program::Moment::AfterFirstScene, 0, "BackgroungMusicController",
                                &BackgroungMusicController::StartMusic);

// The tracks go round in one order for as long as the program runs.
struct Playlist {
  Playlist() {
    for (int i = 1; i <= kTracks; ++i) names.push_back(Join("Hello", i));
    JXT::Utils::ShuffleThis(names);
  }

  std::vector<std::string> names;
  size_t next = 0;
  std::string newSound;
  PlayingSound playing;
  int failures = 0;  // in a row
};

Playlist& TheList() {
  static Playlist list;
  return list;
}

void PlayNext() {
  Playlist& list = TheList();
  if (list.playing) return;
  list.newSound = list.names[list.next++ % list.names.size()];
  list.playing = AudioController::PlayMusic(list.newSound, 1, false);
  list.failures = list.playing ? 0 : list.failures + 1;
  if (list.failures < kTracks) {
    list.playing.OnStop(&BackgroungMusicController::StartMusic);
  } else {  // there may be no music at all
    list.failures = 0;
    After(RealSeconds(1), &BackgroungMusicController::StartMusic);
  }
}

}  // namespace

// In the next frame, because a track may end together with everything else, in the middle of a
// scene change.
void BackgroungMusicController::StartMusic() { JXT::NextFrameCall::AddOneTimeCall(&PlayNext); }
const std::string& BackgroungMusicController::newSound() { return TheList().newSound; }

void OnEnableSound::OnEnabled() { AudioController::PlaySound(_soundName); }

void ClickSound::OnPointerDown(PointerEvent& event) {
  if (!event.pressedAgain) AudioController::PlaySound(_soundName);
}

void PlayVoiceOnItemEnabled::OnCreated() {
  if (!_item) _item = Get<Item>();
  if (_item) _item->OnItemActivated += {this, &PlayVoiceOnItemEnabled::PlayVoice};
}
void PlayVoiceOnItemEnabled::OnDisabled() {
  if (_item) _item->OnItemActivated -= {this, &PlayVoiceOnItemEnabled::PlayVoice};
}
void PlayVoiceOnItemEnabled::PlayVoice() { SayInstead(_clipVoiceName); }

void PlayVoiseOnStart::OnStarted() {
  const auto speak = [this] {
    const bool isLeft = HospitalHall::WayOut::underWay() || JXT::SceneLoaderBase::IsLoadingLevel();
    if (!isLeft) SayInstead(_nameClip);
  };
  After(RealSeconds(_delayStart), {this, speak});
}

void PlaySoundOnDelivered::OnEnabled() {
  const auto drop = Get<DragDropSystem::DropSlotIndex>();
  if (drop) Hear(drop->ItemDelivered, {this, &PlaySoundOnDelivered::Play});
}
void PlaySoundOnDelivered::Play() {
  if (!_soundName.empty()) AudioController::PlaySound(_soundName);
}

}  // namespace Tavimor
