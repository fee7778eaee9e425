#include "Game/Scripts/DentistCabinet/Tasks/BracketsTaskController.h"

#include "Game/Scripts/Extensions/Extensions.h"

namespace Dravellis::DentistCabinet {

void BracketsTaskController::OnTaskStarted() {
  DentistTaskController::OnTaskStarted();
  Spawn();
  if (m_placeholders.empty()) return FinishTask();
  RunNode(m_showNode, m_hideNode);
  BracketView::DragStarted += {this, &BracketsTaskController::OnDragStarted};
  BracketView::DragEnded += {this, &BracketsTaskController::OnDragEnded};
  m_bracketItem->released += {this, &BracketsTaskController::PutOnTooth};
  BracketPlaceholder::Finished += {this, &BracketsTaskController::OnPlaceholderFinished};
}

void BracketsTaskController::Spawn() {
  std::vector<BracketPair> offered = m_bracketPairs;
  std::erase_if(offered,
                [](const BracketPair& pair) { return pair.lockType != ItemLockType::Unlocked; });
  if (offered.empty()) return;

  for (const int id : m_loader->GetIds(ToothState::Normal)) {
    const PatientTooth& tooth = (*m_loader)[id];
    const BracketPair pair = Extensions::RandomOne(offered);
    BracketPlaceholder& outline = Copy(*m_placeholderPrefab, &tooth.object());
    outline.transform().SetPosition(tooth.GetPlaceholderPosition());
    outline.Init(pair.sprite, pair.index);
    m_placeholders.push_back(outline);

    if (auto& view = m_viewInstances[pair.index]; !view) {
      view = Copy(*m_viewPrefab, m_holder.get());
      view->Init(pair.sprite, pair.index);
    }
  }
}

void BracketsTaskController::OnDragStarted(BracketView& view) {
  m_bracketItem->Init(view.sprite(), view.bracketId(), view.transform().position(),
                      view.scaleMultiplier());
  view.fingerId() < 0 ? m_bracketItem->Pickup() : m_bracketItem->Pickup(view.fingerId());
  m_hint.ShowAfter(m_helperDelay,
                   {this, [this, kind = view.bracketId()] { MarkPlaceholders(kind); }});
}

void BracketsTaskController::MarkPlaceholders(int kind) {
  for (const auto& outline : m_placeholders) {
    if (outline->bracketId() != kind) continue;
    Hint::Markers().Focus(outline->transform());
    outline->Ping();
  }
}

void BracketsTaskController::OnDragEnded(BracketView& view) {
  if (!view.isTaken()) return;  // a tap
  m_bracketItem->ForceReleaseWithMove();
  m_bracketItem->collider()->SetEnabled(false);
  view.ToDefault();
  view.SetEnabled(false);
  After(Seconds(m_bracketItem->returnBackTime()), {&view, [&view] { view.SetEnabled(true); }});
  m_hint.Clear();
}

// It belongs where the finger has let it go, though it may not have followed it so far yet.
void BracketsTaskController::PutOnTooth() {
  for (const Vec2 place : {m_bracketItem->goal(), Vec2(m_bracketItem->transform().position())}) {
    if (const auto outline = OutlineAt(place)) return outline->Keep(*m_bracketItem);
  }
}

// The nearest one that would keep the bracket there.
Ref<BracketPlaceholder> BracketsTaskController::OutlineAt(Vec2 place) const {
  Ref<BracketPlaceholder> nearest;
  const auto distance = [place](const auto& outline) {
    return Distance(Vec2(outline->transform().position()), place);
  };
  for (const auto& zone :
       Physics::InCircle(place, m_bracketItem->collider()->bounds().size().x / 2)) {
    const auto outline = zone->Get<BracketPlaceholder>();
    if (!outline || outline->bracketId() != m_bracketItem->bracketIndex()) continue;
    if (!nearest || distance(outline) < distance(nearest)) nearest = outline;
  }
  return nearest;
}

void BracketsTaskController::OnPlaceholderFinished(BracketPlaceholder& placeholder) {
  if (std::erase(m_placeholders, &placeholder) == 0) return;
  for (const auto& [kind, view] : m_viewInstances) {
    if (view->object().active()) view->ToDefault();
  }
  m_hint.Clear();
  bracketFixed();

  const int kind = placeholder.bracketId();
  const auto wantsIt = [kind](const auto& outline) { return outline->bracketId() == kind; };
  if (std::ranges::none_of(m_placeholders, wantsIt)) m_viewInstances[kind]->Hide();
  if (m_placeholders.empty()) FinishTask();
}

ChildsMove BracketsTaskController::NextMove() const {
  if (m_bracketItem->isPicked()) return {};
  const BracketPlaceholder& outline = *m_placeholders.front();
  return {m_viewInstances.at(outline.bracketId())->transform(), outline.transform()};
}

void BracketsTaskController::OnTaskFinished() {
  DentistTaskController::OnTaskFinished();
  RunNode(m_hideNode, m_showNode);
  BracketView::DragStarted -= {this, &BracketsTaskController::OnDragStarted};
  BracketView::DragEnded -= {this, &BracketsTaskController::OnDragEnded};
  m_bracketItem->released -= {this, &BracketsTaskController::PutOnTooth};
  BracketPlaceholder::Finished -= {this, &BracketsTaskController::OnPlaceholderFinished};
}

}  // namespace Dravellis::DentistCabinet
