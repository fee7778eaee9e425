#include "engine/device/Recording.h"

#include <algorithm>
#include <cstring>

namespace engine {

Recording::Recording(std::shared_ptr<const Origin> origin) : _origin(std::move(origin)) {
  if (_origin->file.empty()) {
    static SF_VIRTUAL_IO memory{&Size, &Seek, &Read, nullptr, &Tell};
    _file = sf_open_virtual(&memory, SFM_READ, &_info, this);
  } else {
    _file = sf_open(_origin->file.c_str(), SFM_READ, &_info);
  }
}

Recording::~Recording() {
  if (_file) sf_close(_file);
}

bool Recording::valid() const {
  constexpr double kLongest = 1800;  // seconds; what claims to be longer is broken
  return _file && _info.frames > 0 && _info.samplerate > 0 && _info.channels <= 2 &&
         static_cast<double>(_info.frames) <= kLongest * _info.samplerate;
}

void Recording::GoTo(int64_t frame) { sf_seek(_file, frame, SEEK_SET); }

std::vector<int16_t> Recording::Decode(int64_t frames) {
  std::vector<int16_t> samples(static_cast<size_t>(frames * _info.channels));
  const sf_count_t count = sf_readf_short(_file, samples.data(), frames);
  samples.resize(static_cast<size_t>(std::max<sf_count_t>(0, count) * _info.channels));
  return samples;
}

sf_count_t Recording::Size(void* self) {
  return static_cast<sf_count_t>(Of(self)._origin->content.size());
}

sf_count_t Recording::Seek(sf_count_t offset, int from, void* self) {
  sf_count_t& at = Of(self)._at;
  const sf_count_t base = from == SEEK_SET ? 0 : from == SEEK_CUR ? at : Size(self);
  return at = std::clamp<sf_count_t>(base + offset, 0, Size(self));
}

sf_count_t Recording::Read(void* into, sf_count_t count, void* self) {
  sf_count_t& at = Of(self)._at;
  count = std::min(count, Size(self) - at);
  std::memcpy(into, Of(self)._origin->content.data() + at, static_cast<size_t>(count));
  at += count;
  return count;
}

}  // namespace engine
