#pragma once

namespace Tavimor::AmbulanceGeneral {

// The child's coins, in the corner of the map and of each place. What is paid flies from it, and
// what is earned flies to it.
class Purse : public Component {
  SCENE(Purse, Component, _coin)

 public:
  Routine Pay(Vec3 place);          // until the last coin has arrived
  void Earn(int coins, Vec3 from);  // when the scene starts

 private:
  Routine ShowEarned(Vec3 from);
  Routine Fly(Vec3 from, Vec3 to);

  Ref<SceneObject> _coin;  // lies in it, hidden; its copies fly
};

}  // namespace Tavimor::AmbulanceGeneral
