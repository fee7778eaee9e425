#include "Game/Scripts/DentistCabinet/Instruments/Brackets.h"

#include "Game/Scripts/Dravellis/Utils/UpdateCaller.h"

namespace Dravellis::DentistCabinet {

// --- BracketView ---

void BracketView::Init(std::shared_ptr<Picture> sprite, int id) {
  m_image->SetPicture(std::move(sprite));
  m_bracketId = id;
}

void BracketView::OnPointerDown(PointerEvent& event) {
  if (m_hideNode && m_hideNode->isUsed()) return;  // it is on its way out
  m_fingerId = event.finger;
  m_startPosition = event.position;
  UpdateCaller::update += {this, &BracketView::CheckDrag};
}

void BracketView::CheckDrag() {
  const auto touch = TouchesCache::GetTouchByFingerId(m_fingerId);
  const float way = Distance(touch ? touch->position : Fingers::Position(), m_startPosition);
  if (way < static_cast<float>(Fingers::DragDistance())) return;
  UpdateCaller::update -= {this, &BracketView::CheckDrag};
  m_image->SetEnabled(false);
  DragStarted(*this);
}

void BracketView::OnPointerUp(PointerEvent& event) {
  if (event.finger != m_fingerId) return;
  m_fingerId = -1;
  UpdateCaller::update -= {this, &BracketView::CheckDrag};
  DragEnded(*this);
}

void BracketView::ToDefault() {
  if (!isTaken()) return;
  m_image->SetEnabled(true);
  m_image->transform().SetLocalScale(0);
  RunNode(m_animationNode);
}

void BracketView::Hide() {
  if (!m_hideNode) return Disable();
  m_hideNode->Do();
  After(Seconds(0.5f), {this, &BracketView::Disable});
}

Vec3 BracketView::scaleMultiplier() const {
  const Vec2 shown = m_image->Get<RectTransform>()->size() * transform().worldScale().x;
  return WithZ(shown / sprite()->size() * kPictureUnits);
}

// --- BracketItem ---

void BracketItem::OnCreated() {
  DraggableItem2D::OnCreated();
  m_renderer->SetEnabled(false);
}

void BracketItem::Init(std::shared_ptr<Picture> sprite, int index, Vec3 position, Vec3 scale) {
  KillTweens();  // the last one may still be on its way back
  collider()->SetEnabled(true);
  m_renderer->SetEnabled(true);
  m_renderer->SetPicture(std::move(sprite));
  m_bracketIndex = index;
  transform().SetPosition(position);
  transform().SetLocalScale(scale);
  CollectDefaults(true);
}

void BracketItem::ToDefault() {
  m_renderer->SetEnabled(false);
  m_bracketIndex = -1;
}

void BracketItem::OnMoveToDefaultCompleted() {
  collider()->SetEnabled(true);
  m_renderer->SetEnabled(false);
}

// --- BracketPlaceholder ---

void BracketPlaceholder::Init(std::shared_ptr<Picture> sprite, int id) {
  m_renderer->SetPicture(std::move(sprite));
  m_bracketId = id;
  RunNode(m_initAnimationNode);
  After(RealSeconds(0.1f), {this, [this] { m_defaultColor = m_renderer->colour(); }});
}

void BracketPlaceholder::Ping() {
  m_renderer->SetColour(m_defaultColor);
  RunNode(m_pingAnimationNode, m_pingAnimationNode);
}

void BracketPlaceholder::Keep(BracketItem& bracket) {
  for (const auto& node : {m_initAnimationNode, m_pingAnimationNode}) {
    if (node) node->Cancel();
  }
  m_renderer->SetPicture(bracket.sprite());
  m_renderer->SetColour({});
  bracket.ToDefault();
  Get<Collider>()->SetEnabled(false);
  m_isFinished = true;
  Finished(*this);
}

// --- WornBrackets ---

void WornBrackets::OnEnabled() {
  for (size_t i = 0; i < m_teeth.size(); ++i) {
    const auto bracket = m_teeth[i]->GetInChildren<BracketPlaceholder>(Inactive::Include);
    const auto place = object().children().at(i);
    place->Get<SpriteRenderer>()->SetPicture(bracket ? bracket->worn() : nullptr);
  }
}

}  // namespace Dravellis::DentistCabinet
