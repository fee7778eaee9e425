#include "Game/Scripts/PlayroomCollectDoctors/Wardrobe.h"

#include "Game/Scripts/CharacterSelector.h"
#include "Game/Scripts/Effects/Afterimage.h"
#include "Game/Scripts/PlayroomCollectDoctors/Photo.h"
#include "audio/AudioController.h"

namespace Tavimor::PlayroomCollectDoctors {

namespace {
constexpr float kPanelSlide = 0.7f;  // seconds
constexpr float kPanelOvershoot = 1.2f;
}  // namespace

void SelectedFlag::GrowTo(float scale) {
  KillTweens(transform());
  ScaleTo(transform(), scale, 0.3f).Eased(Ease::InOutBack);
}

// --- ClothesItem ---

void ClothesItem::SetItem(std::shared_ptr<Picture> worn, std::shared_ptr<Picture> icon,
                          TypeClothes type, std::shared_ptr<Picture> sleeve) {
  _worn = std::move(worn);
  _typeClothes = type;
  _spriteHand = std::move(sleeve);
  _svgImage->SetPicture(std::move(icon));
}

void ClothesItem::OnClickButton() {
  Fingers::ExpectSecondPress();
  AudioController::PlaySound("Click");
  OnItemSelected(this);
}

// --- PanelCloses ---

void PanelCloses::OnEnabled() {
  Hear(ClothesItem::OnItemSelected, {this, &PanelCloses::OnSelectedItem});
  Hear(MakePhoto::OnMadePhoto, {this, &PanelCloses::PutAway});
}

void PanelCloses::SetItems(std::shared_ptr<Picture> icon, std::shared_ptr<Picture> worn,
                           const ClothesItem& itemTemplate, std::shared_ptr<Picture> sleeve) {
  Copy(itemTemplate, _content.get()).SetItem(worn, icon, _typeClothes, sleeve);
}

void PanelCloses::OnSelectedItem(Ref<ClothesItem> item) {
  if (item->typeClothes() != _typeClothes) return;
  if (_currentItem) _currentItem->Hide();
  _currentItem = item == _currentItem ? nullptr : item;
  if (_currentItem) _currentItem->Show();
}

void PanelCloses::OnBeginDrag(PointerEvent& event) {
  const Vec2 way = glm::abs(event.position - event.pressPosition);
  _pulled = event.pressedBy ? event.pressedBy->Get<ClothesItem>() : nullptr;
  Get<ScrollView>()->SetVertical(!_pulled || way.x <= way.y);
}

// What begins as a scroll may drift off the panel: it must come to the patient's middle.
void PanelCloses::OnDrag(PointerEvent& event) {
  const auto corners = dynamic_cast<const RectTransform&>(transform()).WorldCorners();
  const float finger = event.world().x;
  if (!_pulled || (finger > corners[0].x && finger < corners[2].x)) return;
  const auto& patient = CharacterSelector::s_instance->selectedCharacter();
  if (Get<ScrollView>()->vertical() && finger > patient->transform().position().x + 1) return;
  const Ref<ClothesItem> item = std::exchange(_pulled, nullptr);
  if (item != _currentItem) item->OnClickButton();
}

void InitController::OnCreated() {
  const Character patient = CharacterSelector::GetCharacterStatic();
  for (const auto& set : _clothingSets) {
    const CharacterSetClothes* worn = set->SetChracter(patient);
    if (!worn) {
      LogError(Describe(), ": a set has no clothes for ", EnumName(patient));
      continue;
    }
    if (set->_uiGlasses) _glassesPanel->SetItems(set->_uiGlasses, worn->_glasses, *_itemTemplate);
    _hatClothingPanel->SetItems(set->_uiHat, worn->_hat, *_itemTemplate);
    if (set->_uiShoes) _shoesPanel->SetItems(set->_uiShoes, worn->_shoes, *_itemTemplate);
    _robePanel->SetItems(set->_uiRobe, worn->_robe, *_itemTemplate, worn->_hand);
  }
}

// --- Tabs ---

void SelectTypeCloses::ClickButton() {
  if (_isActive) return;
  AudioController::PlaySound("Button - Click");
  OnClickButton(this);
}

void SelectTypeCloses::SetIsActive(bool active) {
  _isActive = active;
  Get<Image>()->SetColour(active ? Colour{0.5f, 0.5f, 0.5f, 1} : Colour{});
  _chosen->SetActive(active);
}

void ControllerSelectCloses::OnEnabled() {
  Hear(SelectTypeCloses::OnClickButton, {this, &ControllerSelectCloses::ChangePanel});
  Hear(MakePhoto::OnMadePhoto, {this, &ControllerSelectCloses::ClosePanel});
}

void ControllerSelectCloses::ChangePanel(Ref<SelectTypeCloses> tab) {
  if (tab != _currentButtonSelectTypeCloses && _canChangePanel) _change = StartRoutine(Change(tab));
}

Routine ControllerSelectCloses::Change(Ref<SelectTypeCloses> tab) {
  _canChangePanel = false;
  const Ref<SelectTypeCloses> former = std::exchange(_currentButtonSelectTypeCloses, tab);
  if (former) {
    former->SetIsActive(false);
    SlideOut(former->ScrollPanel().transform());
  }
  tab->SetIsActive(true);
  tab->ScrollPanel().object().SetActive(true);
  co_yield MoveTo(tab->ScrollPanel().transform(), _positionOpenPanel->position(), kPanelSlide)
      .Eased(Ease::OutBack, kPanelOvershoot);
  if (former) former->ScrollPanel().object().SetActive(false);
  _canChangePanel = true;
}

void ControllerSelectCloses::ClosePanel() {
  _change.Stop();
  _canChangePanel = false;
  if (!_currentButtonSelectTypeCloses) return;
  PanelCloses& panel = _currentButtonSelectTypeCloses->ScrollPanel();
  SlideOut(panel.transform());
  SlideOut(Afterimage(panel.object(), kPanelSlide));  // the panel itself is off by now
}

void ControllerSelectCloses::SlideOut(Transform& panel) {
  MoveTo(panel, _positionClosePanel->position(), kPanelSlide).Eased(Ease::InBack, kPanelOvershoot);
}

}  // namespace Tavimor::PlayroomCollectDoctors
