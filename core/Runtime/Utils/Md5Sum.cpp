#include <bit>

#include "core/Runtime/Utils/Utils.h"

namespace JXT::Utils {
namespace {

using State = std::array<uint32_t, 4>;

// One block of 64 bytes.
void Digest(State& state, const unsigned char* block) {
  constexpr int kTurns[4][4] = {{7, 12, 17, 22}, {5, 9, 14, 20}, {4, 11, 16, 23}, {6, 10, 15, 21}};
  static const auto constants = [] {
    std::array<uint32_t, 64> all;
    for (uint32_t i = 0; i < 64; ++i) {
      all[i] = static_cast<uint32_t>(std::abs(std::sin(i + 1.0)) * 4294967296.0);
    }
    return all;
  }();
  auto [a, b, c, d] = state;
  for (uint32_t i = 0; i < 64; ++i) {
    uint32_t mixed = 0, word = 0;
    switch (i / 16) {
      case 0:
        mixed = (b & c) | (~b & d), word = i;
        break;
      case 1:
        mixed = (d & b) | (~d & c), word = 5 * i + 1;
        break;
      case 2:
        mixed = b ^ c ^ d, word = 3 * i + 5;
        break;
      default:
        mixed = c ^ (b | ~d), word = 7 * i;
    }
    const unsigned char* at = block + word % 16 * 4;
    const uint32_t value = at[0] | at[1] << 8 | at[2] << 16 | static_cast<uint32_t>(at[3]) << 24;
    const uint32_t turned = std::rotl(a + mixed + constants[i] + value, kTurns[i / 16][i % 4]);
    a = d, d = c, c = b, b += turned;
  }
  state = {state[0] + a, state[1] + b, state[2] + c, state[3] + d};
}

}  // namespace

std::string Md5Sum(std::string_view text) {
  std::string padded(text);
  padded += '\x80';
  padded.resize((padded.size() + 8 + 63) / 64 * 64 - 8);
  for (int byte = 0; byte < 8; ++byte) {
    padded += static_cast<char>(uint64_t{text.size()} * 8 >> 8 * byte);
  }
  State state{0x67452301, 0xefcdab89, 0x98badcfe, 0x10325476};
  for (size_t at = 0; at < padded.size(); at += 64) {
    Digest(state, reinterpret_cast<const unsigned char*>(padded.data()) + at);
  }
  std::string hex;
  for (uint32_t part : state) {
    for (int byte = 0; byte < 4; ++byte) {
      for (int shift : {4, 0}) hex += "0123456789abcdef"[part >> (8 * byte + shift) & 15];
    }
  }
  return hex;
}

}  // namespace JXT::Utils
