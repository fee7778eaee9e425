#include "engine/device/SoundDevice.h"

#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>
#include <alsa/asoundlib.h>

#include <algorithm>
#include <chrono>
#include <cstdlib>
#include <filesystem>
#include <future>
#include <thread>
#include <utility>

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

void SayNothing(const char*, int, const char*, int, const char*, ...) {}

// Each look for a device that isn't there would fill the journal with ten lines; ours is enough.
void HushLibraries() {
  setenv("ALSOFT_LOGLEVEL", "0", false);
  snd_lib_error_set_handler(&SayNothing);
}

// OpenAL looks only once for ways to be heard. Until a sound server or a sound card is there, it
// isn't asked.
bool MayBeHeard() {
  if (std::getenv("ALSOFT_DRIVERS") || std::getenv("PULSE_SERVER")) return true;
  const char* run = std::getenv("XDG_RUNTIME_DIR");
  std::error_code ignored;
  return (run && std::filesystem::exists(std::string(run) + "/pulse/native", ignored)) ||
         std::filesystem::exists("/dev/snd", ignored);
}

int devicesGone = 0;

// Cut off in the middle, a sound would click: it falls silent first, and goes a moment later.
struct Ending {
  unsigned id;
  int device;
  SoundVoice::Pieces pieces;
  std::chrono::steady_clock::time_point end;
  std::future<SoundVoice::Samples> coming;  // nobody waits for a slow disk
};
std::vector<Ending> endings;

// 0 if the device can mix no more.
ALuint NewSource() {
  ALuint id = 0;
  alGetError();
  alGenSources(1, &id);
  return alGetError() == AL_NO_ERROR ? id : 0;
}

bool IsUnderWay(const std::future<SoundVoice::Samples>& coming) {
  return coming.valid() && coming.wait_for(std::chrono::seconds(0)) != std::future_status::ready;
}

void RemoveEnded(std::chrono::steady_clock::time_point now) {
  std::erase_if(endings, [&](const Ending& each) {
    const bool isThere = each.device == devicesGone;
    if ((isThere && now < each.end) || IsUnderWay(each.coming)) return false;
    if (isThere) alDeleteSources(1, &each.id);
    return true;
  });
}

// The device that is open now. One that is gone, as when the sound server starts again, gives way
// to the next that can be opened; what lay ready in it is gone too.
class Speaker : public Object {
 public:
  Speaker() {
    AddSettings();
    HushLibraries();
    if (MayBeHeard()) Take(alcOpenDevice(nullptr));
    if (!_context)
      LogWarning("There is no sound device: the game plays in silence until one comes");
    Program::Paused() += {this, [this](bool paused) {
                            if (!_context) return;
                            if (paused) FallSilent();
                            Sleep(_device, paused);
                            if (!paused) alListenerf(AL_GAIN, 1);
                          }};
  }
  ~Speaker() {
    if (_context) FallSilent();
    Close();
  }
  Speaker(const Speaker&) = delete;
  Speaker& operator=(const Speaker&) = delete;

  bool Ready() {
    const auto now = Clock::now();
    RemoveEnded(now);
    if (now >= _nextLook) {
      _nextLook = now + std::chrono::seconds(1);
      if (_context && !Connected()) Close();
      if (!_context) LookForAnother();
    }
    return _context;
  }

 private:
  using Clock = std::chrono::steady_clock;

  // Else whatever sounds would click as it breaks off.
  void FallSilent() {
    alListenerf(AL_GAIN, 0);
    std::this_thread::sleep_for(std::chrono::milliseconds(120));
  }

  bool Connected() const {
    ALCint connected = ALC_TRUE;
    alcGetIntegerv(_device, ALC_CONNECTED, 1, &connected);
    return connected == ALC_TRUE;
  }

  void Take(ALCdevice* device) {
    _device = device;
    _context = device ? alcCreateContext(device, nullptr) : nullptr;
    if (!_context || !alcMakeContextCurrent(_context)) Close();
  }

  void Close() {
    ++devicesGone;
    alcMakeContextCurrent(nullptr);
    if (_context) alcDestroyContext(std::exchange(_context, nullptr));
    if (_device) alcCloseDevice(std::exchange(_device, nullptr));
  }

  // Whether there is one may take long to find out.
  void LookForAnother() {
    if (!_opening.valid()) {
      if (!MayBeHeard()) return;
      _opening = std::async(std::launch::async, [] { return alcOpenDevice(nullptr); });
    } else if (_opening.wait_for(std::chrono::seconds(0)) == std::future_status::ready) {
      Take(_opening.get());
      if (_context) Log("There is a sound device again");
    }
  }

  ALCdevice* _device = nullptr;
  ALCcontext* _context = nullptr;
  std::future<ALCdevice*> _opening;
  Clock::time_point _nextLook = Clock::now() + std::chrono::seconds(1);
};

}  // namespace

bool SoundDevice::Ready() {
  if (Program::Headless()) return false;
  static Speaker speaker;
  return speaker.Ready();
}

SoundBuffer::SoundBuffer(const std::vector<int16_t>& samples, int channels, int frequency)
    : _device(devicesGone), _bytes(samples.size() * sizeof(int16_t)) {
  alGenBuffers(1, &_id);
  alBufferData(_id, channels == 1 ? AL_FORMAT_MONO16 : AL_FORMAT_STEREO16, samples.data(),
               static_cast<ALsizei>(_bytes), frequency);
}

SoundBuffer::~SoundBuffer() {
  if (LiesReady()) alDeleteBuffers(1, &_id);
}

bool SoundBuffer::LiesReady() const { return _device == devicesGone; }

SoundVoice::SoundVoice(std::shared_ptr<SoundBuffer> whole, double position)
    : _id(NewSource()), _device(devicesGone) {
  if (!_id) return;
  alSourcei(_id, AL_BUFFER, static_cast<ALint>(whole->_id));
  alSourcef(_id, AL_SEC_OFFSET, static_cast<float>(position));
  _pieces.push_back(std::move(whole));
}

SoundVoice::SoundVoice(std::function<Samples()> next, int channels, int frequency)
    : _id(NewSource()),
      _device(devicesGone),
      _next(std::move(next)),
      _channels(channels),
      _frequency(frequency) {}

SoundVoice::~SoundVoice() {
  if (!_id) return;
  if (IsThere()) alSourcef(_id, AL_GAIN, 0);
  const auto end = std::chrono::steady_clock::now() + std::chrono::milliseconds(80);
  endings.push_back({_id, _device, std::move(_pieces), end, std::move(_coming)});
}

bool SoundVoice::IsThere() const { return _device == devicesGone; }

void SoundVoice::Continue(bool loops) {
  constexpr size_t kReady = 8;  // so many play on through a long frame
  ALint over = 0;
  alGetSourcei(_id, AL_BUFFERS_PROCESSED, &over);
  for (; over > 0; --over) {
    ALuint id = 0;
    alSourceUnqueueBuffers(_id, 1, &id);
    _pieces.pop_front();
  }
  if (_pieces.size() >= kReady || (_ended && !loops)) return;
  if (!_coming.valid()) _coming = std::async(std::launch::async, _next);
  if (IsUnderWay(_coming)) return;
  const Samples samples = _coming.get();
  _ended = samples.empty();
  if (_ended) return;
  _pieces.push_back(std::make_shared<SoundBuffer>(samples, _channels, _frequency));
  alSourceQueueBuffers(_id, 1, &_pieces.back()->_id);
}

void SoundVoice::Set(const How& how) {
  if (!_id) return;
  if (_next) Continue(how.loop);
  alSourcef(_id, AL_GAIN, std::clamp(how.volume, 0.0f, 1.0f));
  alSourcei(_id, AL_LOOPING, how.loop && !_next);
  alSourcef(_id, AL_PITCH, how.pitch);
  ALint state = AL_INITIAL;
  alGetSourcei(_id, AL_SOURCE_STATE, &state);
  if (state == AL_INITIAL && !_pieces.empty()) alSourcePlay(_id);
  _ranDry = _next && state == AL_STOPPED && !_ended;
}

}  // namespace engine
