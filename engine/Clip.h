#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/Transform.h"

namespace engine {

// One animation of the objects below a root, from a file of Resources/Animations:
//
//   { "length": 1.2, "loop": true,
//     "Head": { "turn": [[0, 0], [0.3, 8], [0.6, 0]], "move": [[0, 0, 0], [0.3, 0.1, 0]],
//               "scale": [[0, 1, 1]], "shown": [[0, false]], "colour": [[0, "#ffffff"]],
//               "picture": [[0, "Stars/Gold"]] },
//     "calls": [[0.5, "Ring"], [0.6, "Say", "hello"]] }
//
// Objects are found by name anywhere below the root. Turn, move and scale are relative to the pose
// that the scene gave them, so that one clip fits every figure on a rig. Every clip has a length
// above 0.
class Clip {
 public:
  static std::shared_ptr<Clip> Load(std::string_view path);

  struct Key {
    float time;
    Vec3 value;
  };
  struct Call {
    float time;
    std::string function;
    Json argument;  // null: none
    bool operator==(const Call&) const = default;
  };
  struct Track {
    std::vector<Key> turn, move, scale;
    std::vector<std::pair<float, Colour>> colour;
    std::vector<std::pair<float, bool>> shown;
    std::vector<std::pair<float, std::string>> picture;
    bool stepped = false;  // no values between the keys
  };

  const std::string& name() const { return _name; }
  float length() const { return _length; }
  bool loops() const { return _loop; }
  const std::map<std::string, Track>& tracks() const { return _tracks; }
  const std::vector<Call>& calls() const { return _calls; }

 private:
  std::string _name;
  float _length = 1;
  bool _loop = false;
  std::map<std::string, Track> _tracks;
  std::vector<Call> _calls;
};

}  // namespace engine
