#pragma once

#include "Game/Scripts/Masseur/MasseurItem.h"
#include "engine/drawing/Effects.h"

namespace Tavimor::Masseur {

// The last thing for the tub: it opens the list of oils, of which the child picks one. The next
// step has to wait until the cats have brought the bath and the patient has been in it.
class AromaOil : public MasseurItem, public IBeginDrag {
  SCENE(AromaOil, MasseurItem, scrollVeiwOil, leftCenterPoint, _particleLiquid)

 public:
  static inline Event<> OnFillBath;     // the oil has reached the tub
  static inline Event<> OnAddAromaOil;  // its bottle has gone

 private:
  void OnEnabled() override;
  void OnDisabled() override { _pouring.Stop(); }
  void OnBeginDrag(PointerEvent&) override;
  const char* Voice() const override { return "qm_hosp-54"; }
  void ClickAction(bool isScaleToStart) override;
  void HideScrollView(Ref<SceneObject> bottle);
  Routine PourOil(Ref<SceneObject> bottle);

  Ref<Transform> scrollVeiwOil;    // the list
  Ref<Transform> leftCenterPoint;  // where it is shown
  Ref<Particles> _particleLiquid;  // in the tub

  Vec2 startPoint{0};  // of the list
  Tween _listComes;
  RoutineHandle _pouring;
};

// An oil in the list. Only the first pick of a visit counts, whichever entry it is.
class OilUI : public Component, public IPointerClick, public IClickWhenCarried {
  SCENE(OilUI, Component, aromaOil, _onRack)

 public:
  static inline Event<Ref<SceneObject>> OnClickOilUI;  // with its bottle

 private:
  void OnCreated() override;
  void OnPointerClick(PointerEvent&) override;

  Ref<Transform> aromaOil;   // its bottle over the tub, hidden and a little smaller
  Ref<SceneObject> _onRack;  // where that stood before
  bool _isClick = false;     // an oil has been picked
};

// A bottle of oil over the tub. When it appears its lid flies off, and it drips for 2 seconds.
class Oil : public Component {
  SCENE(Oil, Component, _particleSystem, _lid, _targetLid)

 private:
  void OnEnabled() override;
  void OnDisabled() override;
  Routine Drip();

  Ref<SceneObject> _particleSystem, _lid;
  Ref<Transform> _targetLid;
};

}  // namespace Tavimor::Masseur
