#pragma once

namespace Tavimor::AmbulanceGeneral {

// The child's coins, in the corner of the map. What is paid flies from it.
class Purse : public Component {
  SCENE(Purse, Component, _coin)

 public:
  Routine Pay(Vec3 place);  // until the last coin has arrived

 private:
  Ref<SceneObject> _coin;  // lies in it, hidden; its copies fly
};

}  // namespace Tavimor::AmbulanceGeneral
