/*
 * Lets a new look be asked for and picked. A pressed button raises a static event with its type,
 * the panel fills its views with one instrument's pictures, and a pressed view raises its index.
 * Button, panel and view don't call each other for this, so a listener to both events has to join
 * them. FindInstrument and LookOf read the shared database and yield null without it.
 */
#include "Game/Scripts/Dravellis/SuitCase/Skins.h"

namespace Dravellis::SuitCaseCollect {

const ItemEntry* FindInstrument(const std::string& key) {
  const auto database = ItemDatabase::GetInstance();
  return database ? database->FindEntry(key) : nullptr;
}

std::shared_ptr<Picture> LookOf(const std::string& key, int index) {
  const ItemEntry* entry = FindInstrument(key);
  return entry ? entry->GetSprite(index) : nullptr;
}

// --- SkinButton ---

void SkinButton::Init(std::shared_ptr<Picture> sprite, DentistTaskType type) {
  m_taskSprite->SetPicture(std::move(sprite));
  m_type = type;
}

void SkinButton::SetSprite(std::shared_ptr<Picture> sprite, int index) {
  m_taskSprite->SetPicture(std::move(sprite));
  _index = index;
  if (m_changeSpriteParticle) m_changeSpriteParticle->Play();
}

// Each enabled button hears this event in Restore: pressing A and then B, of another type, wakes A
// while B rests.
void SkinButton::OnPointerDown(PointerEvent&) {
  if (!_isActive) return;
  OnClickSkinButton(m_type);
  _isActive = false;
}

void SkinButton::Hide() {
  SpriteTransform().SetParent(nullptr);
  if (m_moveParticle && live()) m_moveParticle->Play();
  MoveYTo(transform(), 10, m_moveDuration);
}

// --- SkinView ---

void SkinView::Show(Image& image, std::shared_ptr<Picture> picture) {
  // The test comes first, because the move below leaves the pointer null.
  image.SetEnabled(picture != nullptr);
  image.SetPicture(std::move(picture));
}

void SkinView::Clear() {
  SetSprite(nullptr);
  SetAdditionalSprite(nullptr);
}

void SkinView::MoveTo(Vec3 position, float time) {
  // Otherwise the old tween and the new one would drive the same transform.
  m_moveTween.Kill();
  m_moveTween = m_moveParams.Fill(engine::MoveTo(transform(), position, time));
}

void SkinView::RotateTo(Vec3 angles, float time) {
  m_rotateTween.Kill();
  m_rotateTween = m_rotateParams.Fill(TurnTo(m_renderer->transform(), angles, time));
}

void SkinView::ScaleTo(Vec3 scale, float time) {
  m_scaleTween.Kill();
  m_scaleTween = m_scaleParams.Fill(engine::ScaleTo(m_renderer->transform(), scale, time));
}

// --- InstrumentsSkinsPanel ---

void InstrumentsSkinsPanel::ChangeSkins(const std::string& key) {
  // This runs before the lookup, so an unknown key leaves the panel hidden and its flag unchanged.
  Hide();
  const ItemEntry* entry = FindInstrument(key);
  if (!entry) return LogError(Describe(), ": there is no instrument \"", key, "\"");
  _isActivePanel = false;
  UpdateSkinViews(*entry);
  StartRoutine(ComeBack());
}

// Views are reused and never removed: going from 3 looks to 5 adds two copies, and going on to 2
// switches three views off.
void InstrumentsSkinsPanel::UpdateSkinViews(const ItemEntry& entry) {
  while (m_skinViews.size() < entry.skins.size()) {
    m_skinViews.push_back(Copy(*m_prefab, m_holderPosition.get()));
  }
  for (int i = 0; i < std::ssize(m_skinViews); ++i) {
    SkinView& view = *m_skinViews[i];
    view.object().SetActive(i < entry.variantsLength());
    if (i >= entry.variantsLength()) continue;
    view.SetIndex(i);
    view.SetSprite(entry.GetSprite(i));
    view.SetAdditionalSprite(ItemLockData::Instance()->GetSprite(entry.GetSkin(i).lockType));
  }
}

// The panel counts as active again after 2 seconds: 1.5 before it is shown and 0.5 after.
Routine InstrumentsSkinsPanel::ComeBack() {
  co_yield RealSeconds(1.5f);
  _showNode->Do();
  co_yield RealSeconds(0.5f);
  _isActivePanel = true;
}

// --- SkinItem ---

void SkinItem::SetData(std::string key, int index) {
  m_key = std::move(key);
  m_sprite = index;
  m_collider->SetEnabled(true);
}

void SkinItem::Select() {
  // An unknown key leaves the collider on, so the item can still be tapped.
  if (!FindInstrument(m_key)) return;
  SetSpriteToBuffer(LookOf(m_key, m_sprite));
  m_collider->SetEnabled(false);
}

}  // namespace Dravellis::SuitCaseCollect
