#include "engine/device/Sound.h"

#include <algorithm>
#include <chrono>
#include <cmath>
#include <filesystem>
#include <future>
#include <optional>
#include <unordered_map>

#include "engine/base/Resources.h"
#include "engine/base/Time.h"
#include "engine/device/Device.h"
#include "engine/device/Recording.h"
#include "engine/device/SoundDevice.h"
#include "engine/scene/Stages.h"

namespace engine {
namespace {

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
      const Recording recording(origin);
      if (recording.valid()) {
        known = {recording.frames(), recording.frequency(), recording.channels()};
      } else {
        LogError("The sound ", name, " can't be read");
      }
    }
    return *known;
  }
  // Music would fill the memory: only what is heard next is decoded of it.
  bool isLong() {
    constexpr size_t kLong = 2u << 20;  // bytes
    return static_cast<size_t>(header().frames * header().channels) * sizeof(int16_t) > kLong;
  }

  std::string name;
  std::shared_ptr<const Recording::Origin> origin;  // none once it is unloaded
  std::optional<Header> known;
  std::future<std::vector<int16_t>> decoding;
  std::shared_ptr<SoundBuffer> buffer;
};

namespace {

// The decoded clips, the one that was played last at the end. Those that have not been heard for
// long make room for others.
void KeepDecoded(const std::shared_ptr<SoundData>& data) {
  constexpr size_t kRoom = 8u << 20;  // bytes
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
  clip->_data->origin =
      std::make_shared<Recording::Origin>(Recording::Origin{std::move(file), std::move(content)});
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
  if (unloaded() || _data->isLong()) return nullptr;
  if (_data->buffer && !_data->buffer->LiesReady()) _data->buffer = nullptr;
  if (!_data->buffer && !_data->decoding.valid()) {
    _data->decoding = std::async(std::launch::async, [origin = _data->origin, all = samples()] {
      return Recording(origin).Decode(all);
    });
  }
  if (!_data->buffer &&
      _data->decoding.wait_for(std::chrono::seconds(0)) == std::future_status::ready) {
    _data->buffer =
        std::make_shared<SoundBuffer>(_data->decoding.get(), _data->header().channels, frequency());
  }
  if (_data->buffer) KeepDecoded(_data);
  return _data->buffer;
}

std::shared_ptr<SoundVoice> AudioClip::VoiceFrom(double seconds) {
  if (unloaded()) return nullptr;
  if (!_data->isLong()) {
    auto buffer = Buffer();
    return buffer ? std::make_shared<SoundVoice>(std::move(buffer), seconds) : nullptr;
  }
  const auto from = static_cast<int64_t>(seconds * frequency());
  const auto opened = std::make_shared<std::optional<Recording>>();
  auto next = [origin = _data->origin, from, opened] {
    auto& recording = *opened;
    const bool begins = !recording;
    if (begins) recording.emplace(origin).GoTo(from);
    auto samples = recording->Decode(recording->frequency());  // a second
    if (samples.empty()) recording->GoTo(0);
    // What begins in its middle, as after a pause, would click.
    const int soft = begins && from > 0 ? static_cast<int>(samples.size()) / 100 : 0;
    for (int i = 0; i < soft; ++i) samples[i] = static_cast<int16_t>(samples[i] * i / soft);
    return samples;
  };
  return std::make_shared<SoundVoice>(std::move(next), _data->header().channels, frequency());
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
  const bool begins = ready && !_voice && !held;
  if (begins) _voice = _clip->VoiceFrom(_position);
  // Until it is decoded its clock waits too, so that nothing of it is lost.
  const bool waits = begins || (_voice && _voice->waits());
  if (!held && !waits && _since != Time::Frame()) {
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
