#include "audio/AudioUi.h"

#include "audio/AudioController.h"
#include "audio/Vibration.h"

namespace JXT::Audio {

void ButtonClickSound::Play() {
  AudioController::Play(JXTSettings::settings().click_btn_sound).IgnorePause(true).Start();
  Vibration::Vibrate(20);
}

void ButtonClickSound::OnEnabled() {
  if (const auto button = Get<Button>()) Hear(button->OnClick, &Play);
}

void ButtonClickSound::Click(PointerEvent&) {
  if (!Get<Button>()) Play();
}

void AudioToggle::OnCreated() {
  const bool shown = ToggleType == Toggles::Vibro ? Vibration::IsAllowPlatform(Device::Platform())
                                                  : ToggleType != Toggles::MusicDeprecated;
  if (!shown) return object().SetActive(false);
  ToggleButton::OnCreated();
}

void AudioToggle::SetValues() {
  active = false;
  SetToggle(IsOff());
  active = true;
}

bool AudioToggle::IsOff() const {
  const auto muted = [](StreamGroup group) {
    const auto* container = AudioController::GetGroup(group);
    return container && container->IsMuted();
  };
  switch (ToggleType) {
    case Toggles::Sounds:
      return AudioController::IsMuted();
    case Toggles::Vibro:
      return !Vibration::IsEnabled();
    case Toggles::FX:
      return muted(StreamGroup::FX);
    case Toggles::Music:
      return muted(StreamGroup::MUSIC);
    case Toggles::Voice:
      return muted(StreamGroup::VOICE);
    case Toggles::MusicDeprecated:
      break;
  }
  return false;
}

void AudioToggle::OnValueChanged(bool off) {
  if (!active) return;
  switch (ToggleType) {
    case Toggles::Sounds:
      return AudioController::Mute(off, true);
    case Toggles::Vibro:
      return Vibration::SetEnabled(!off, true);
    case Toggles::FX:
      return AudioController::MuteStreams(StreamGroup::FX, off);
    case Toggles::Music:
      return AudioController::MuteStreams(StreamGroup::MUSIC, off);
    case Toggles::Voice:
      return AudioController::MuteStreams(StreamGroup::VOICE, off);
    case Toggles::MusicDeprecated:
      break;
  }
}

}  // namespace JXT::Audio
