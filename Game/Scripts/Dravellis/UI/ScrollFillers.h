#pragma once

#include "Game/Scripts/Dravellis/Parameters.h"
#include "engine/interface/Layout.h"

// Scroll views that code fills with buttons, and arrows that move one.

namespace Dravellis::UI {

// What code has added to a button's click, so that it can go again without what the scene has
// bound.
class ClickActions {
 public:
  void Add(Button& button, const Action<>& action);
  void RemoveAll(Button& button);

 private:
  std::vector<Action<>> _added;
};

struct ScrollRectItemFilling {
  RECORD(ScrollRectItemFilling, holderSprite, childSprite, text, textColor)

  std::shared_ptr<Picture> holderSprite{}, childSprite{};  // the ground, and the picture on it
  std::string text{};
  Colour textColor{};
};

// One button of a strip. Small children carry off what it shows.
class ScrollRectItem : public Component, public IClickWhenCarried {
  SCENE(ScrollRectItem, Component, m_button, m_image, m_childImage, m_childText,
        m_hideHolderImageIfNull, OnDrag)

 public:
  void FillValues(const ScrollRectItemFilling& filling);
  void SetUpGraphics(std::shared_ptr<Picture> back, std::shared_ptr<Picture> picture,
                     const std::string& text);
  void SetHolderSprite(std::shared_ptr<Picture> picture);
  void SetChildSprite(std::shared_ptr<Picture> picture);
  void SetChildText(const std::string& text);
  void SetTextColor(Colour colour);
  void SetActive(bool active) { object().SetActive(active); }

  RectTransform& rectTransform() const { return *Get<RectTransform>(); }
  bool interactable() const { return m_button->interactable(); }
  void SetInteractable(bool interactable) { m_button->SetInteractable(interactable); }

  void AddEvent(const Action<>& action);
  void RemoveEvent(const Action<>& action) { m_button->OnClick -= action; }
  void RemoveAllEvents() { m_actions.RemoveAll(*m_button); }
  void OnDrag() { onSelectedAction(); }  // for a scene that lets a drag select it too

 private:
  Ref<Button> m_button;
  Maybe<Image> m_image, m_childImage;
  Maybe<Text> m_childText;
  bool m_hideHolderImageIfNull = false;
  Action<> onSelectedAction;  // the last one that was added
  ClickActions m_actions;
};

// A strip of things to choose from. Its items are kept: a shorter list only hides the rest.
class ScrollRectContentFiller : public Component {
  SCENE(ScrollRectContentFiller, Component, itemSelected, _scrollRect, _prefab, m_interactable,
        SelectItem, SetInteractable)

 public:
  Event<int> itemSelected;  // at every tap, also on the selected one

  void SetItems(const std::vector<ScrollRectItemFilling>& entryDatas, int selectedIndex);
  // These throw for an item that is not there.
  void SetItem(int index, const ScrollRectItemFilling& filling);
  void UpdateSelectedItem(const ScrollRectItemFilling& filling);
  ScrollRectItem& GetItem(int index) const;
  Vec3 GetScrollRectItemPosition(int index) const { return GetItem(index).transform().position(); }

  void SelectItem(int index);  // tells only a change to another item; below 0 selects none
  void Select(int index);      // as a tap does

  bool interactable() const { return m_interactable; }
  void SetInteractable(bool interactable);
  ScrollView& scrollRect() const { return *_scrollRect; }
  Vec2 itemSizeDelta() const { return _prefab->rectTransform().sizeDelta(); }

 private:
  int count() const { return static_cast<int>(_items.size()); }

  Ref<ScrollView> _scrollRect;
  Ref<ScrollRectItem> _prefab;
  std::vector<Ref<ScrollRectItem>> _items;
  int _selectedIndex = -1;
  bool m_interactable = true;
};

// No room uses it yet.
class SimpleRectButton : public Component {
  SCENE(SimpleRectButton, Component, _button, _image)

 public:
  void SetSprite(std::shared_ptr<Picture> picture) { _image->SetPicture(std::move(picture)); }
  void AddAction(const Action<>& action) { _actions.Add(*_button, action); }
  void RemoveAction(const Action<>& action) { _button->OnClick -= action; }
  void RemoveAllActions() { _actions.RemoveAll(*_button); }

 private:
  Ref<Button> _button;
  Ref<Image> _image;
  ClickActions _actions;
};

using ISimpleRectItem = SimpleRectButton;

// A row of plain buttons; the one that was tapped last is marked. No room uses it yet.
class SimpleRectFiller : public Component {
  SCENE(SimpleRectFiller, Component, OnClick, _scrollRect, _prefab, _activeSprite, _passiveSprite)

 public:
  Event<int> OnClick;

  // One for each picture, though they don't show it. The row is made only once.
  void CreateButtons(const std::vector<std::shared_ptr<Picture>>& sprites);
  bool isFilled() const { return _holders.has_value(); }

 private:
  void Click(int index);

  Ref<ScrollView> _scrollRect;
  Ref<ISimpleRectItem> _prefab;
  std::shared_ptr<Picture> _activeSprite, _passiveSprite;
  std::optional<std::vector<Ref<ISimpleRectItem>>> _holders;
  int _selectedIndex = -1;
};

struct ScrollButton {
  RECORD(ScrollButton, button, delta)

  Ref<Button> button;
  Vec2 delta{0};
};

// Arrows that move a content by a step: between 0 and as far as it is larger than its parent.
// No room uses it yet.
class ScrollButtons : public Component {
  SCENE(ScrollButtons, Component, m_content, m_buttons, m_moveTime, m_moveParams)

 private:
  void OnStarted() override;
  void Step(Vec2 delta);
  Vec2 ClampPosition(Vec2 position) const;

  Ref<RectTransform> m_content;
  std::vector<ScrollButton> m_buttons;
  float m_moveTime = 0;  // seconds
  TweenParams m_moveParams;
  Tween m_tween;
};

}  // namespace Dravellis::UI
