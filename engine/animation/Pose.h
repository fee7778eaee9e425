#pragma once

#include <span>

#include "engine/animation/Clip.h"
#include "engine/drawing/Picture.h"

namespace engine {

// What clips have taken over of the objects below a root. Each value comes from the highest layer
// that moves it; once none does, it goes back to what it was before. Animators and figures
// each have one.
class Pose {
 public:
  // A clip with the objects that it moves here.
  struct Bound;
  struct Layer {
    Bound* clip;
    float time;
  };

  // Stays valid as long as the pose.
  Bound& Bind(SceneObject& root, std::shared_ptr<const Clip> clip);
  // Lets what the clip moves go over from where it is now to whatever comes next.
  void Blend(Bound& clip, float seconds);
  // From the lowest layer to the highest; `passed` are the seconds since the last time. False if
  // the next time can only give the same.
  bool Show(std::span<const Layer> layers, float passed);

  // The first object of that name or path, nearest to the root first; none if there is none.
  static Ref<SceneObject> Find(SceneObject& root, std::string_view name);

  Pose();
  Pose(Pose&&) noexcept;
  Pose& operator=(Pose&&) noexcept;
  ~Pose();

 private:
  // A copy of an animated object knows what its parts were before they were animated.
  friend void CopyValue(const Pose& from, Pose& into, const CopyMap& map);
  enum class Kind : uint8_t;
  struct Channel;
  struct Part;

  int FindPart(Component& what, Kind kind);
  void Take(int part);
  static void Write(Part& part);

  std::vector<std::unique_ptr<Bound>> _bound;
  std::vector<Part> _parts;
  std::vector<int> _taken;  // those that are not what they were
  int _round = 0;
};

void CopyValue(const Pose& from, Pose& into, const CopyMap& map);
void ReadValue(const SceneValue& from, Pose& into);

}  // namespace engine
