#pragma once

#include <cstdint>
#include <memory>
#include <vector>

namespace engine {

// A decoded sound that lies ready in the sound device.
class SoundBuffer {
 public:
  SoundBuffer(const std::vector<int16_t>& samples, int channels, int frequency);
  ~SoundBuffer();
  SoundBuffer(const SoundBuffer&) = delete;
  SoundBuffer& operator=(const SoundBuffer&) = delete;

  size_t bytes() const { return _bytes; }
  bool LiesReady() const;  // until its device is gone

 private:
  friend class SoundVoice;
  unsigned _id = 0;
  int _device;
  size_t _bytes;
};

// One sound that comes out of the sound device. Beyond the number that the device can mix, it is
// silent.
class SoundVoice {
 public:
  struct How {
    float volume, pitch;
    bool loop;
  };

  SoundVoice(std::shared_ptr<SoundBuffer> buffer, double position);
  ~SoundVoice();
  SoundVoice(const SoundVoice&) = delete;
  SoundVoice& operator=(const SoundVoice&) = delete;

  void Set(const How& how);
  bool IsHeard() const { return _buffer->LiesReady(); }

 private:
  std::shared_ptr<SoundBuffer> _buffer;
  unsigned _id = 0;
};

namespace SoundDevice {
// Opened when it is first asked for, and never headless. Without one, the game plays in silence,
// and looks for another from time to time.
bool Ready();
}  // namespace SoundDevice

}  // namespace engine
