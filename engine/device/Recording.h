#pragma once

#include <sndfile.h>

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

namespace engine {

// An opened sound file.
class Recording {
 public:
  // Where it lies: in a file, or in what has been read of an archive.
  struct Origin {
    std::string file, content;
  };

  explicit Recording(std::shared_ptr<const Origin> origin);
  ~Recording();
  Recording(const Recording&) = delete;
  Recording& operator=(const Recording&) = delete;

  bool valid() const;
  int64_t frames() const { return _info.frames; }  // one sample for each channel
  int frequency() const { return _info.samplerate; }
  int channels() const { return _info.channels; }

  void GoTo(int64_t frame);
  // The next frames; fewer at its end.
  std::vector<int16_t> Decode(int64_t frames);

 private:
  static Recording& Of(void* self) { return *static_cast<Recording*>(self); }
  static sf_count_t Size(void* self);
  static sf_count_t Tell(void* self) { return Of(self)._at; }
  static sf_count_t Seek(sf_count_t offset, int from, void* self);
  static sf_count_t Read(void* into, sf_count_t count, void* self);

  std::shared_ptr<const Origin> _origin;
  sf_count_t _at = 0;  // in the content
  SF_INFO _info{};
  SNDFILE* _file = nullptr;
};

}  // namespace engine
