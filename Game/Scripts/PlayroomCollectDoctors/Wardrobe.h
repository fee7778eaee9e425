#pragma once

#include "Game/Scripts/PlayroomCollectDoctors/SetClothes.h"
#include "engine/interface/Canvas.h"
#include "engine/interface/Layout.h"
#include "engine/scene/RecordRef.h"

// The panels from which the child chooses clothes, and their tabs.
namespace Tavimor::PlayroomCollectDoctors {

// The mark on what is worn.
class SelectedFlag : public Component {
  SCENE(SelectedFlag, Component, Show, Hide)

 public:
  void Show() { GrowTo(1); }
  void Hide() { GrowTo(0); }

 private:
  void GrowTo(float scale);
};

// One piece of clothing in a panel.
class ClothesItem : public Component {
  SCENE(ClothesItem, Component, _selectedFlag, _svgImage, OnClickButton)

 public:
  static inline Event<Ref<ClothesItem>> OnItemSelected;

  void SetItem(std::shared_ptr<Picture> worn, std::shared_ptr<Picture> icon, TypeClothes type,
               std::shared_ptr<Picture> sleeve);
  void OnClickButton();
  void Show() { _selectedFlag->Show(); }
  void Hide() { _selectedFlag->Hide(); }

  TypeClothes typeClothes() const { return _typeClothes; }
  const std::shared_ptr<Picture>& CurrentSpriteForCharacter() const { return _worn; }
  const std::shared_ptr<Picture>& SpriteHand() const { return _spriteHand; }

 private:
  Ref<SelectedFlag> _selectedFlag;
  Ref<Image> _svgImage;
  TypeClothes _typeClothes = TypeClothes::Robe;
  std::shared_ptr<Picture> _worn, _spriteHand;
};

// All clothes of one kind; it marks the one that is worn. What is pulled out of it, as to carry it
// to the patient, is put on. The photo puts it away.
class PanelCloses : public Component,
                    public IBeginDrag,
                    public IDrag,
                    public IEndDrag,
                    public IGivesWay {
  SCENE(PanelCloses, Component, _typeClothes, _content)

 public:
  void SetItems(std::shared_ptr<Picture> icon, std::shared_ptr<Picture> worn,
                const ClothesItem& itemTemplate, std::shared_ptr<Picture> sleeve = nullptr);

 private:
  void OnEnabled() override;
  void OnSelectedItem(Ref<ClothesItem> item);
  void OnBeginDrag(PointerEvent& event) override;
  void OnDrag(PointerEvent& event) override;
  void OnEndDrag(PointerEvent&) override { _pulled = nullptr; }
  bool GivesWay() const override { return !_pulled || Get<ScrollView>()->vertical(); }
  void PutAway() { object().SetActive(false); }

  TypeClothes _typeClothes = TypeClothes::Robe;
  Ref<SceneObject> _content;
  Ref<ClothesItem> _currentItem;
  Ref<ClothesItem> _pulled;  // and still above the panel
};

// Fills the panels with the clothes for the patient on stage.
class InitController : public Component {
  SCENE(InitController, Component, _clothingSets, _itemTemplate, _hatClothingPanel, _robePanel,
        _shoesPanel, _glassesPanel)

  void OnCreated() override;

  std::vector<RecordRef<SetClothes>> _clothingSets;
  Ref<ClothesItem> _itemTemplate;
  Ref<PanelCloses> _hatClothingPanel, _robePanel, _shoesPanel, _glassesPanel;
};

// The tab of a panel. While that is open its button is grey, below what shows that it is chosen.
// It shows a piece of clothing, so small children pull at it, too.
class SelectTypeCloses : public Component, public IClickWhenCarried {
  SCENE(SelectTypeCloses, Component, _targetPanel, _chosen, ClickButton)

 public:
  static inline Event<Ref<SelectTypeCloses>> OnClickButton;

  void ClickButton();
  PanelCloses& ScrollPanel() const { return *_targetPanel; }
  bool IsActive() const { return _isActive; }
  void SetIsActive(bool active);

 private:
  Ref<PanelCloses> _targetPanel;
  Ref<SceneObject> _chosen;
  bool _isActive = false;
};

// Slides the panel of the chosen tab in, and the former one out; one change at a time.
class ControllerSelectCloses : public Component {
  SCENE(ControllerSelectCloses, Component, _buttons, _positionOpenPanel, _positionClosePanel)

  void OnEnabled() override;
  void OnStarted() override { ChangePanel(_buttons.at(0)); }
  void ChangePanel(Ref<SelectTypeCloses> tab);
  Routine Change(Ref<SelectTypeCloses> tab);
  void ClosePanel();
  void SlideOut(Transform& panel);

  std::vector<Ref<SelectTypeCloses>> _buttons;
  Ref<Transform> _positionOpenPanel, _positionClosePanel;
  Ref<SelectTypeCloses> _currentButtonSelectTypeCloses;
  bool _canChangePanel = true;
  RoutineHandle _change;
};

}  // namespace Tavimor::PlayroomCollectDoctors
