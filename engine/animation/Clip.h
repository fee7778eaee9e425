#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/scene/Transform.h"

namespace engine {

// One animation of the objects below a root, from a file of Resources/Animations:
//
//   { "length": 1.2, "loop": true,
//     "Head": { "turn": [[0, 0], [0.3, 8], [0.6, 0]], "move": [[0, 0, 0], [0.3, 0.1, 0]],
//               "scale": [[0, 1, 1]], "shown": [[0, false]], "colour": [[0, "#ffffff"]],
//               "picture": [[0, "Stars/Gold"]] },
//     "calls": [[0.5, "Ring"], [0.6, "Say", "hello"]] }
//
// Objects are found by name (or by path) anywhere below the root, "." is the root itself; what a
// figure lacks is left out. Turn, move and scale are relative to the pose that the scene gave them,
// so that one clip fits every figure on a rig: degrees and lengths are added, scales multiply. A
// colour is taken as written. Values go over smoothly from key to key, with "stepped": true beside
// them they jump. What no clip moves any more goes back to what it was.
//
// A call runs a member function that scene data may call: of the components beside the animator
// first, then of those above and below. Every clip has a length above 0; where none is written it
// ends with its last key.
class Clip {
 public:
  // By its path below the animations' folder; the same path gives the same clip. None, with an
  // error in the log, if there is no such file.
  static std::shared_ptr<Clip> Load(std::string_view path);
  // Moves nothing for a second: stands in for one that is missing, so that nobody waits forever.
  static std::shared_ptr<Clip> Empty(std::string name);
  static std::shared_ptr<Clip> LoadOrEmpty(std::string_view path);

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

  const std::string& name() const { return _name; }  // the file's own name
  float length() const { return _length; }
  bool loops() const { return _loop; }
  const std::map<std::string, Track>& tracks() const { return _tracks; }
  const std::vector<Call>& calls() const { return _calls; }  // by time

  // Runs a call on the first component that has the function; false if there is none.
  static bool Run(const Call& call, const Component& beside);

 private:
  void Read(const Json& json, const std::string& file);

  std::string _name;
  float _length = 1;
  bool _loop = false;
  std::map<std::string, Track> _tracks;
  std::vector<Call> _calls;
};

}  // namespace engine
