#include "Game/Scripts/Glue/SceneGlue.h"

#include "audio/AudioController.h"

namespace Tavimor {

void AutoCompletionController::StartTimer() {
  StopTimer();
  if (m_isFinished) return;
  m_timer = After(RealSeconds(m_transitionDelay), {this, &AutoCompletionController::FinishScene});
}

void AutoCompletionController::StopAutoComplete() {
  StopTimer();
  m_isFinished = true;
}

void URLTranslator::OpenURL() {
  if (!_urlLink.starts_with("https://") && !_urlLink.starts_with("http://")) {
    return LogError(Describe(), ": no web page: ", _urlLink);
  }
  Device::OpenLink(_urlLink);
}

void CameraZoom::OnStarted() {
  _camera = Camera::Main();
  _startOrthographicSize = _camera->size();
}

void CameraZoom::ResetZoom() {
  _currentZoom = _startOrthographicSize;
  _camera->transform().SetPosition(Vec3(0, 0, -10));
}

void CameraZoom::OnLateFrame() {
  if (_currentZoom) _camera->SetSize(Lerp(_camera->size(), *_currentZoom, _speed));
}

void VoiceSkip::OnFrame() {
  if (!Device::DevelopmentBuild()) return;
  if (Keys::WentDown(Key::Space)) m_Skip = !m_Skip;
  if (!m_Skip) return;
  for (const PlayingSound& voice : AudioController::GetGroup(StreamGroup::VOICE)->GetAllPlaying()) {
    voice.Pitch(10);
  }
}

}  // namespace Tavimor
