#pragma once

#include "Game/Scripts/DraggDropSystem/DragIndex.h"
#include "Game/Scripts/Effects/Fade.h"

// What lies on the floor.
namespace Tavimor::WashTheFloors {

struct IWachRoomItem {
  virtual ~IWachRoomItem() = default;
  Event<Ref<SceneObject>> Cleaned;  // once, with itself, when it is gone
};

// Dirt that fades when it is wiped.
class Stain : public Component, public IWachRoomItem {
  SCENE(Stain, Component, _duration)

 public:
  void Clean() {
    if (std::exchange(_isActive, false)) StartRoutine(Fade());
  }

 private:
  Routine Fade() {
    co_yield TintTo(*Get<SpriteRenderer>(), Colour().WithAlpha(0), _duration);
    object().SetActive(false);
    Cleaned(object());
  }

  float _duration = 1;
  bool _isActive = true;
};

// For the sponge.
class Blot : public Stain {
  SCENE(Blot, Stain)
};

// For the mop.
class Trace : public Stain {
  SCENE(Trace, Stain)
};

// For the urn, in which it vanishes.
class Rubbish : public DragDropSystem::DragIndex, public IWachRoomItem {
  SCENE(Rubbish, DragIndex)

 public:
  void SetPositionSlot(Vec3 position) override {
    _isDeliveredCorrect = true;
    SetEnabled(false);
    StartRoutine(FlyInto(position));
  }

 private:
  Routine FlyInto(Vec3 urn) {
    co_yield MoveTo(transform(), urn, 0.2f);
    Cleaned(object());
    FadeOut(object());
  }
};

}  // namespace Tavimor::WashTheFloors
