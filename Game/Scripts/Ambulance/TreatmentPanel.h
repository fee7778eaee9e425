#pragma once

#include "Game/Scripts/Items/Item.h"
#include "engine/interface/Canvas.h"

namespace Tavimor::Ambulance {

// A board with steps that the child does one after another.
class TreatmentPanel : public Component {
  SCENE(TreatmentPanel, Component, _itemsPanel, _showPoint, _hidePoint, PanelEndWorks)

 public:
  Event<> PanelEndWorks;  // the last step is done

  Tween Show();
  Tween Hide();
  void StartActivateItems();

 protected:
  void OnEnabled() override { _indexCurrentItem = 0; }
  void OnDisabled() override { LeaveItem(); }

 private:
  void ActivateItem(size_t index);
  void ActivateNextItem() { ActivateItem(_indexCurrentItem + 1); }
  void LeaveItem();

  std::vector<Ref<Item>> _itemsPanel;
  Ref<Transform> _showPoint, _hidePoint;
  size_t _indexCurrentItem = 0;
  Ref<Item> _currentItem;
};

// Dims the place behind the patient and the boards.
class FadePanel : public Component {
  SCENE(FadePanel, Component, _back)

 public:
  Tween Fade(float targetFade, float duration) { return FadeTo(*_back, targetFade, duration); }

 private:
  Ref<Image> _back;
};

}  // namespace Tavimor::Ambulance
