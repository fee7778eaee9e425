#pragma once

#include <cstdint>
#include <deque>
#include <functional>
#include <future>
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
  using Samples = std::vector<int16_t>;
  using Pieces = std::deque<std::shared_ptr<SoundBuffer>>;

  SoundVoice(std::shared_ptr<SoundBuffer> whole, double position);
  // A long one comes piece by piece. `next` is copied and called on another thread, which may go on
  // when the voice has gone; after the last piece it gives an empty one, and then the first.
  SoundVoice(std::function<Samples()> next, int channels, int frequency);
  ~SoundVoice();
  SoundVoice(const SoundVoice&) = delete;
  SoundVoice& operator=(const SoundVoice&) = delete;

  void Set(const How& how);  // each frame
  // For its first piece.
  bool waits() const { return _id && _pieces.empty() && !_ended; }
  // Until its device is gone, or a frame took longer than its pieces. Another one can go on then.
  bool IsHeard() const { return IsThere() && !_ranDry; }

 private:
  bool IsThere() const;
  void Continue(bool loops);

  unsigned _id = 0;
  int _device;
  Pieces _pieces;  // those that lie ready
  std::function<Samples()> _next;
  int _channels = 0, _frequency = 0;
  bool _ended = false, _ranDry = false;
  std::future<Samples> _coming;
};

namespace SoundDevice {
// Opened when it is first asked for, and never headless. Without one, the game plays in silence,
// and looks for another from time to time.
bool Ready();
}  // namespace SoundDevice

}  // namespace engine
