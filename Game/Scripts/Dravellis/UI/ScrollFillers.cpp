#include "Game/Scripts/Dravellis/UI/ScrollFillers.h"

namespace Dravellis::UI {

void ClickActions::Add(Button& button, const Action<>& action) {
  button.OnClick += action;
  _added.push_back(action);
}

void ClickActions::RemoveAll(Button& button) {
  for (const Action<>& action : std::exchange(_added, {})) button.OnClick -= action;
}

// --- ScrollRectItem ---

void ScrollRectItem::FillValues(const ScrollRectItemFilling& filling) {
  SetUpGraphics(filling.holderSprite, filling.childSprite, filling.text);
  SetTextColor(filling.textColor);
}

void ScrollRectItem::SetUpGraphics(std::shared_ptr<Picture> back, std::shared_ptr<Picture> picture,
                                   const std::string& text) {
  SetHolderSprite(std::move(back));
  SetChildSprite(std::move(picture));
  SetChildText(text);
}

void ScrollRectItem::SetHolderSprite(std::shared_ptr<Picture> picture) {
  if (!m_image) return;
  if (m_hideHolderImageIfNull) m_image->SetEnabled(picture != nullptr);
  m_image->SetPicture(std::move(picture));
}

void ScrollRectItem::SetChildSprite(std::shared_ptr<Picture> picture) {
  m_childImage->SetPicture(std::move(picture));
}

void ScrollRectItem::SetChildText(const std::string& text) {
  if (m_childText) m_childText->SetText(text);
}

void ScrollRectItem::SetTextColor(Colour colour) {
  if (m_childText) m_childText->SetColour(colour);
}

void ScrollRectItem::AddEvent(const Action<>& action) {
  if (!action) return;
  onSelectedAction = action;
  m_actions.Add(*m_button, action);
}

// --- ScrollRectContentFiller ---

void ScrollRectContentFiller::SetItems(const std::vector<ScrollRectItemFilling>& entryDatas,
                                       int selectedIndex) {
  _selectedIndex = selectedIndex;
  while (_items.size() < entryDatas.size()) {
    _items.push_back(Copy(*_prefab, &_scrollRect->content()->object()));
  }
  for (int i = 0; i < count(); ++i) {
    const bool used = i < std::ssize(entryDatas);
    if (used) SetItem(i, entryDatas[i]);
    GetItem(i).SetActive(used);
  }
}

void ScrollRectContentFiller::SetItem(int index, const ScrollRectItemFilling& filling) {
  ScrollRectItem& item = GetItem(index);
  item.FillValues(filling);
  item.RemoveAllEvents();
  item.AddEvent({this, [this, index] { Select(index); }});
}

void ScrollRectContentFiller::UpdateSelectedItem(const ScrollRectItemFilling& filling) {
  if (_selectedIndex < 0) throw std::invalid_argument("_selectedIndex");
  SetItem(_selectedIndex, filling);
}

ScrollRectItem& ScrollRectContentFiller::GetItem(int index) const {
  if (index < 0 || index >= count()) throw std::out_of_range("index");
  return *_items[index];
}

void ScrollRectContentFiller::SelectItem(int index) {
  if (index < 0) {
    _selectedIndex = -1;
  } else if (index < count() && index != _selectedIndex) {
    Select(index);
  }
}

void ScrollRectContentFiller::Select(int index) {
  _selectedIndex = index;
  itemSelected(index);
}

void ScrollRectContentFiller::SetInteractable(bool interactable) {
  if (std::exchange(m_interactable, interactable) == interactable) return;
  for (const auto& item : _items) item->SetInteractable(interactable);
}

// --- SimpleRectFiller ---

void SimpleRectFiller::CreateButtons(const std::vector<std::shared_ptr<Picture>>& sprites) {
  if (isFilled()) return;
  _holders.emplace();
  for (int i = 0; i < std::ssize(sprites); ++i) {
    ISimpleRectItem& button = Copy(*_prefab, &_scrollRect->content()->object());
    button.AddAction({this, [this, i] { Click(i); }});
    _holders->push_back(button);
  }
}

void SimpleRectFiller::Click(int index) {
  if (_selectedIndex >= 0) (*_holders)[_selectedIndex]->SetSprite(_passiveSprite);
  (*_holders)[index]->SetSprite(_activeSprite);
  _selectedIndex = index;
  OnClick(index);
}

// --- ScrollButtons ---

void ScrollButtons::OnStarted() {
  if (!m_content) return;
  for (size_t i = 0; i < m_buttons.size(); ++i) {
    const ScrollButton& arrow = m_buttons[i];
    if (arrow.button && arrow.delta != Vec2(0)) {
      arrow.button->OnClick += {this, [this, delta = arrow.delta] { Step(delta); }};
    } else {
      LogError(Describe(), ": Something wrong with button at index ", i);
    }
  }
}

void ScrollButtons::Step(Vec2 delta) {
  if (!live()) return;
  m_tween.Kill();
  const Vec2 target = ClampPosition(m_content->anchoredPosition() + delta);
  m_tween = m_moveParams.Fill(AnchoredMoveTo(*m_content, target, m_moveTime));
}

Vec2 ScrollButtons::ClampPosition(Vec2 position) const {
  const Vec2 hidden = m_content->size() - m_content->parent()->Get<RectTransform>()->size();
  return glm::clamp(position, Vec2(0), glm::max(hidden, Vec2(0)));
}

}  // namespace Dravellis::UI
