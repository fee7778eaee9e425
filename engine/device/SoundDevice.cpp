#include "engine/device/SoundDevice.h"

#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>

#include <algorithm>
#include <cstdlib>
#include <filesystem>

#include "engine/base/Log.h"
#include "engine/base/Resources.h"
#include "engine/device/Device.h"

namespace engine {
namespace {

// In the background everything falls silent and goes on from where it was.
void Sleep(ALCdevice* device, bool asleep) {
  const auto function = reinterpret_cast<void (*)(ALCdevice*)>(
      alcGetProcAddress(device, asleep ? "alcDevicePauseSOFT" : "alcDeviceResumeSOFT"));
  if (function) function(device);
}

// OpenAL reads the game's settings (Sounds/alsoft.conf) first and the machine's again after them,
// so that whatever the machine's or the user's own say stays in force.
void AddSettings() {
  const char* set = std::getenv("XDG_CONFIG_DIRS");
  const std::string folders = set && *set ? set : "/etc/xdg";
  const auto ours = std::filesystem::absolute(Resources::Root()) / "Sounds";
  setenv("XDG_CONFIG_DIRS", (folders + ":/etc/openal:" + ours.string()).c_str(), true);
}

bool Open() {
  AddSettings();
  ALCdevice* device = alcOpenDevice(nullptr);
  ALCcontext* context = device ? alcCreateContext(device, nullptr) : nullptr;
  if (!context || !alcMakeContextCurrent(context)) {
    if (context) alcDestroyContext(context);
    if (device) alcCloseDevice(device);
    LogWarning("There is no sound device: the game plays in silence");
    return false;
  }
  std::atexit([] {
    ALCcontext* open = alcGetCurrentContext();
    ALCdevice* its = alcGetContextsDevice(open);
    alcMakeContextCurrent(nullptr);
    alcDestroyContext(open);
    alcCloseDevice(its);
  });
  Program::Paused() +=
      [](bool paused) { Sleep(alcGetContextsDevice(alcGetCurrentContext()), paused); };
  return true;
}

}  // namespace

bool SoundDevice::Ready() {
  if (Program::Headless()) return false;
  static const bool open = Open();
  return open;
}

SoundBuffer::SoundBuffer(const std::vector<int16_t>& samples, int channels, int frequency)
    : _bytes(samples.size() * sizeof(int16_t)) {
  alGenBuffers(1, &_id);
  alBufferData(_id, channels == 1 ? AL_FORMAT_MONO16 : AL_FORMAT_STEREO16, samples.data(),
               static_cast<ALsizei>(_bytes), frequency);
}

SoundBuffer::~SoundBuffer() { alDeleteBuffers(1, &_id); }

SoundVoice::SoundVoice(std::shared_ptr<SoundBuffer> buffer, double position)
    : _buffer(std::move(buffer)) {
  alGetError();
  alGenSources(1, &_id);
  if (alGetError() != AL_NO_ERROR) _id = 0;
  if (!_id) return;
  alSourcei(_id, AL_BUFFER, static_cast<ALint>(_buffer->_id));
  alSourcef(_id, AL_SEC_OFFSET, static_cast<float>(position));
}

SoundVoice::~SoundVoice() {
  if (_id) alDeleteSources(1, &_id);
}

void SoundVoice::Set(const How& how) {
  if (!_id) return;
  alSourcef(_id, AL_GAIN, std::clamp(how.volume, 0.0f, 1.0f));
  alSourcei(_id, AL_LOOPING, how.loop);
  if (how.pitch > 0) alSourcef(_id, AL_PITCH, how.pitch);
  const bool held = how.held || how.pitch <= 0;
  ALint state = AL_INITIAL;
  alGetSourcei(_id, AL_SOURCE_STATE, &state);
  if (held && state == AL_PLAYING) alSourcePause(_id);
  if (!held && (state == AL_INITIAL || state == AL_PAUSED)) alSourcePlay(_id);
}

}  // namespace engine
