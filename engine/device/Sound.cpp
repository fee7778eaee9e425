#include "engine/device/Sound.h"

#include <sndfile.h>

#include <algorithm>
#include <chrono>
#include <cmath>
#include <cstring>
#include <filesystem>
#include <future>
#include <optional>
#include <unordered_map>

#include "engine/base/Resources.h"
#include "engine/base/Time.h"
#include "engine/device/Device.h"
#include "engine/device/SoundDevice.h"
#include "engine/scene/Stages.h"

namespace engine {
namespace {

constexpr double kLongest = 1800;  // seconds; what claims to be longer is broken

// Where a clip comes from: a file, or what has been read of an archive.
struct Origin {
  std::string file, content;
};

// An opened sound file.
class Recording {
 public:
  explicit Recording(const Origin& origin) : _content(origin.content) {
    if (origin.file.empty()) {
      static SF_VIRTUAL_IO memory{&Size, &Seek, &Read, nullptr, &Tell};
      _file = sf_open_virtual(&memory, SFM_READ, &info, this);
    } else {
      _file = sf_open(origin.file.c_str(), SFM_READ, &info);
    }
  }
  ~Recording() {
    if (_file) sf_close(_file);
  }
  Recording(const Recording&) = delete;
  Recording& operator=(const Recording&) = delete;

  bool valid() const {
    return _file && info.frames > 0 && info.samplerate > 0 && info.channels <= 2 &&
           static_cast<double>(info.frames) <= kLongest * info.samplerate;
  }

  std::vector<int16_t> Decode() {
    std::vector<int16_t> samples(static_cast<size_t>(info.frames * info.channels));
    const sf_count_t count = sf_readf_short(_file, samples.data(), info.frames);
    samples.resize(static_cast<size_t>(std::max<sf_count_t>(0, count) * info.channels));
    return samples;
  }

  SF_INFO info{};

 private:
  static Recording& Of(void* self) { return *static_cast<Recording*>(self); }
  static sf_count_t Size(void* self) { return static_cast<sf_count_t>(Of(self)._content.size()); }
  static sf_count_t Tell(void* self) { return Of(self)._at; }
  static sf_count_t Seek(sf_count_t offset, int from, void* self) {
    sf_count_t& at = Of(self)._at;
    const sf_count_t base = from == SEEK_SET ? 0 : from == SEEK_CUR ? at : Size(self);
    return at = std::clamp<sf_count_t>(base + offset, 0, Size(self));
  }
  static sf_count_t Read(void* into, sf_count_t count, void* self) {
    sf_count_t& at = Of(self)._at;
    count = std::min(count, Size(self) - at);
    std::memcpy(into, Of(self)._content.data() + at, static_cast<size_t>(count));
    at += count;
    return count;
  }

  const std::string& _content;
  sf_count_t _at = 0;
  SNDFILE* _file = nullptr;
};

bool listenerPaused = false;
float listenerVolume = 1;

// The sources that play or are held.
std::vector<Ref<AudioSource>>& Active() {
  static std::vector<Ref<AudioSource>> active;
  return active;
}

// What has passed for the ear since the last frame: the device plays on through a long frame.
double Elapsed() {
  if (Program::Headless()) return Time::RealDelta();
  using Clock = std::chrono::steady_clock;
  static std::optional<Clock::time_point> last;
  static const bool listening = [] {
    Program::Paused() += [](bool) { last.reset(); };
    return true;
  }();
  const auto now = Clock::now();
  const auto passed = now - (listening && last ? *last : now);
  last = now;
  return std::chrono::duration<double>(passed).count();
}

}  // namespace

struct SoundData {
  struct Header {
    int64_t frames = 0;
    int frequency = 1, channels = 1;
  };

  // Read when something first depends on it: a game has thousands of clips and plays few.
  const Header& header() {
    if (known) return *known;
    known = Header();
    if (origin) {
      const Recording recording(*origin);
      if (recording.valid()) {
        known = {recording.info.frames, recording.info.samplerate, recording.info.channels};
      } else {
        LogError("The sound ", name, " can't be read");
      }
    }
    return *known;
  }

  std::string name;
  std::shared_ptr<const Origin> origin;  // none once it is unloaded
  std::optional<Header> known;
  std::future<std::vector<int16_t>> decoding;
  std::shared_ptr<SoundBuffer> buffer;
};

namespace {

// The decoded clips, the one that was played last at the end. Those that have not been heard for
// long make room for others.
void KeepDecoded(const std::shared_ptr<SoundData>& data) {
  constexpr size_t kRoom = 32u << 20;  // bytes
  static std::vector<std::weak_ptr<SoundData>> decoded;
  std::erase_if(decoded, [&](auto& each) {
    auto known = each.lock();
    return !known || !known->buffer || known == data;
  });
  decoded.push_back(data);
  size_t bytes = 0;
  for (size_t i = decoded.size(); i-- > 0;) {
    const auto each = decoded[i].lock();
    bytes += each->buffer->bytes();
    if (bytes > kRoom && each != data && each->buffer.use_count() == 1) each->buffer.reset();
  }
}

}  // namespace

// --- AudioClip ---

std::shared_ptr<AudioClip> AudioClip::Load(std::string_view path) {
  static std::unordered_map<std::string, std::weak_ptr<AudioClip>> known;
  auto& entry = known[std::string(path)];
  if (auto clip = entry.lock(); clip && !clip->unloaded()) return clip;
  const std::string file = Resources::Find(path, {".ogg", ".wav"});
  if (file.empty()) return nullptr;
  auto clip = FromFile(file, std::filesystem::path(file).stem().string());
  entry = clip;
  return clip;
}

std::vector<std::shared_ptr<AudioClip>> AudioClip::LoadAll(std::string_view folder) {
  std::vector<std::shared_ptr<AudioClip>> clips;
  auto paths = Resources::List(folder, true);
  paths.erase(std::unique(paths.begin(), paths.end()), paths.end());
  for (const std::string& path : paths) {
    if (auto clip = Load(path)) clips.push_back(std::move(clip));
  }
  return clips;
}

std::shared_ptr<AudioClip> AudioClip::FromFile(const std::string& file, std::string name) {
  if (!std::filesystem::is_regular_file(file)) return nullptr;
  return Open(file, {}, std::move(name));
}

std::shared_ptr<AudioClip> AudioClip::FromMemory(std::string content, std::string name) {
  return Open({}, std::move(content), std::move(name));
}

std::shared_ptr<AudioClip> AudioClip::Open(std::string file, std::string content,
                                           std::string name) {
  auto clip = std::make_shared<AudioClip>();
  clip->_data = std::make_shared<SoundData>();
  clip->_data->name = std::move(name);
  clip->_data->origin = std::make_shared<Origin>(Origin{std::move(file), std::move(content)});
  return clip;
}

const std::string& AudioClip::name() const { return _data->name; }
float AudioClip::length() const {
  const auto& header = _data->header();
  return static_cast<float>(static_cast<double>(header.frames) / header.frequency);
}
int64_t AudioClip::samples() const { return _data->header().frames; }
int AudioClip::frequency() const { return _data->header().frequency; }
bool AudioClip::unloaded() const { return !_data->origin; }

void AudioClip::Unload() {
  for (const auto& source : std::vector(Active())) {
    if (source && source->clip().get() == this) source->Stop();
  }
  _data->origin = nullptr;
  _data->buffer = nullptr;
}

std::shared_ptr<SoundBuffer> AudioClip::Buffer() {
  if (unloaded()) return nullptr;
  if (_data->buffer && !_data->buffer->LiesReady()) _data->buffer = nullptr;
  if (!_data->buffer && !_data->decoding.valid()) {
    _data->decoding = std::async(std::launch::async,
                                 [origin = _data->origin] { return Recording(*origin).Decode(); });
  }
  if (!_data->buffer &&
      _data->decoding.wait_for(std::chrono::seconds(0)) == std::future_status::ready) {
    _data->buffer =
        std::make_shared<SoundBuffer>(_data->decoding.get(), _data->header().channels, frequency());
  }
  if (_data->buffer) KeepDecoded(_data);
  return _data->buffer;
}

// --- AudioSource ---

void AudioSource::Play() {
  if (!enabled() || !object().activeInScene()) {
    LogWarning("A sound can't play on what is switched off: ", Describe());
    return;
  }
  if (playing()) Stop();
  if (!_clip || _clip->unloaded() || _clip->samples() == 0) return;
  if (_state == State::Stopped) Active().push_back(this);
  _state = State::Playing;
  _since = Time::Frame();
  if (SoundDevice::Ready()) _clip->Buffer();  // it is decoded while the frame goes on
}

void AudioSource::Stop() {
  if (_state != State::Stopped) std::erase(Active(), this);
  _state = State::Stopped;
  _position = 0;
  _voice = nullptr;
}

void AudioSource::Pause() {
  if (playing()) _state = State::Paused;
}

void AudioSource::Resume() {
  if (_state == State::Paused) _state = State::Playing;
}

Wait AudioSource::AsWait() const {
  struct End : Running {
    explicit End(const AudioSource* s) : source(s) {}
    bool running() const override { return source && source->playing(); }
    Ref<const AudioSource> source;
  };
  return Wait(std::shared_ptr<const Running>(std::make_shared<End>(this)));
}

void AudioSource::SetClip(std::shared_ptr<AudioClip> clip) {
  if (clip == _clip) return;
  Stop();
  _clip = std::move(clip);
}

void AudioSource::SetPosition(float seconds) {
  _position = std::clamp(seconds, 0.0f, _clip ? _clip->length() : 0.0f);
  _voice = nullptr;  // the next one begins there
}

void AudioSource::OnEnabled() {
  if (_playOnStart && !playing()) Play();
}

void AudioSource::StepAll() {
  const double seconds = Elapsed();
  for (const auto& source : std::vector(Active())) {
    if (source) source->Step(seconds);
  }
  std::erase(Active(), nullptr);
}

void AudioSource::Step(double seconds) {
  constexpr double kRounding = 1e-4;
  const bool held = _state == State::Paused || (listenerPaused && !_ignoresPause) || _pitch <= 0;
  const bool ready = SoundDevice::Ready();
  if (_voice && (held || !_voice->IsHeard())) _voice = nullptr;  // the next one begins here
  if (ready && !_voice && !held) {
    auto buffer = _clip->Buffer();
    if (!buffer) return;  // its clock waits too, so that nothing of it is lost
    _voice = std::make_shared<SoundVoice>(std::move(buffer), _position);
  } else if (!held && _since != Time::Frame()) {
    const double length = _clip->length();
    _position += seconds * _pitch;
    if (_position >= length - kRounding) {
      if (!_loop) return Stop();
      _position = std::fmod(_position, length);
    }
  }
  if (_voice) _voice->Set({_muted ? 0 : _volume * listenerVolume, _pitch, _loop});
}

void stages::Sounds() { AudioSource::StepAll(); }

// --- Listener ---

float Listener::Volume() { return listenerVolume; }
void Listener::SetVolume(float volume) { listenerVolume = std::clamp(volume, 0.0f, 1.0f); }
bool Listener::Paused() { return listenerPaused; }
void Listener::SetPaused(bool paused) { listenerPaused = paused; }

}  // namespace engine
