#include "Game/Scripts/DentistCabinet/Tasks/MicrobesTaskController.h"

#include "Game/Scripts/DentistCabinet/Tasks/Handover.h"
#include "Game/Scripts/DraggDropSystem/WithinReach.h"
#include "Game/Scripts/Dravellis/UI/PopupPanelManager.h"
#include "Game/Scripts/Effects/Fade.h"
#include "core/Runtime/Services/AnalyticsManager.h"
#include "services/AdsManager.h"

namespace Dravellis {

void MicrobesTaskController::OnStarted() {
  m_requiredMicrobeCount = CountInVisit(0);
  if (requiredAmount() <= 0) Skip();
}

void MicrobesTaskController::InitTaskStarted() {
  if (isActive()) return;
  SetState(TaskState::Idle);
  StartTask();
}

void MicrobesTaskController::OnTaskStarted() {
  // A death is heard by the spawner, then here, then by the counter.
  m_spawner->Initialize();
  Microbe::Killed += {this, &MicrobesTaskController::OnMicrobeKilled};
  DentistTaskController::OnTaskStarted();

  PlayEffect(m_movePanelClip);
  m_showHolderNode->completed += {this, &MicrobesTaskController::OpenStrip};
  m_showHolderNode->Do();
  FillStrip();
  m_instrumentHolder->itemSelected += {this, &MicrobesTaskController::OnInstrumentChosen};

  m_spawner->SetTotalMicrobesToSpawn(requiredAmount());
  m_spawner->Spawn();
  m_spawner->StartSpawning();
  if (m_shownPoint) m_shownPoint->Reposition();
  m_checkRoutine = StartRoutine(FinishWhenIdle());
}

void MicrobesTaskController::FillStrip() {
  if (const auto stage = Extensions::RandomOne(m_stages)) m_offered = stage->pairs;
  std::erase_if(m_offered, [](const auto& pair) { return !pair.sprite || !pair.prefab; });
  std::vector<UI::ScrollRectItemFilling> entries;
  for (const auto& pair : m_offered) entries.push_back({.childSprite = pair.sprite});
  m_instrumentHolder->SetItems(entries, -1);

  for (int i = 0; i < std::ssize(m_offered); ++i) {
    UI::ScrollRectItem& item = m_instrumentHolder->GetItem(i);
    // An advert comes only after a tap: one that is switched off can't be carried off.
    item.SetEnabled(LockHere(m_offered[i].lockType) == ItemLockType::Unlocked);
    const auto badge = item.GetInChildren<UI::LockImage>(Inactive::Include);
    if (badge) badge->SetLockType(m_offered[i].lockType);
  }
}

void MicrobesTaskController::OpenStrip() {
  m_showHolderNode->completed -= {this, &MicrobesTaskController::OpenStrip};
  m_instrumentHolder->SetInteractable(true);
  m_instrumentHolder->object().SetActive(true);
}

void MicrobesTaskController::OnInstrumentChosen(int index) {
  if (!isActive() || m_selected || m_instrument || m_showHolderNode->isUsed() ||
      m_hideHolderNode->isUsed() || JXT::AdsManager::IsDisplayedRewardedVideo()) {
    return;
  }
  if (LockHere(m_offered.at(index).lockType) == ItemLockType::Unlocked)
    return CreateInstrument(index);
  m_selected = true;
  JXT::AdsManager::ShowRewardedAd({this, [this, index] { CreateInstrument(index); }},
                                  {this, &MicrobesTaskController::OnAdvertFailed});
}

void MicrobesTaskController::OnAdvertFailed() {
  UI::PopupPanelManager::ShowPanel(UI::PopupPanelType::NoAds);
  m_instrumentHolder->SelectItem(-1);
  m_selected = false;
}

void MicrobesTaskController::CreateInstrument(int index) {
  m_selected = false;
  if (!isActive()) return;  // the advert has outlasted the step
  PlayEffect(m_movePanelClip);
  m_hideHolderNode->Do();
  m_instrumentHolder->SetInteractable(false);
  m_instrument = Copy(*m_offered[index].prefab, &object());
  m_instrument->transform().SetPosition(Vec2(m_instrumentHolder->GetScrollRectItemPosition(index)));
  DragDropSystem::WithinReach::KeepWhole(m_instrument->transform());
}

void MicrobesTaskController::RemoveInstrument() {
  if (!m_instrument) return;
  m_instrument->ForceRelease();
  Tavimor::FadeOut(m_instrument->object());
  Destroy(std::exchange(m_instrument, nullptr)->object(), 1);
}

void MicrobesTaskController::OnMicrobeKilled() {
  ++m_currentMicrobeCount;
  const int total = m_spawner->totalMicrobesToSpawn();
  if (total == 0 || m_currentMicrobeCount % total != 0) return m_spawner->StartSpawning();
  FinishTask();
}

Routine MicrobesTaskController::FinishWhenIdle() {
  for (int emptyChecks = 0; emptyChecks < 3;) {
    co_yield Seconds(5);
    emptyChecks = amountLeft() > 0 ? 0 : emptyChecks + 1;
  }
  FinishTask();
}

DentistCabinet::ChildsMove MicrobesTaskController::NextMove() const {
  if (m_instrument) return DentistCabinet::Bring(*m_instrument, m_spawner->AnyAlive());
  if (m_offered.empty() || m_selected) return {};
  return {.thing = m_instrumentHolder->GetItem(0).transform()};
}

void MicrobesTaskController::OnTaskFinished() {
  if (!m_instrument) m_hideHolderNode->Do();  // none was chosen
  RemoveInstrument();
  DentistTaskController::OnTaskFinished();
  m_checkRoutine.Stop();
  Microbe::Killed -= {this, &MicrobesTaskController::OnMicrobeKilled};
}

}  // namespace Dravellis

namespace Dravellis::DentistCabinet {

void MicrobeCountView::OnStarted() {
  if (m_taskController->isCompleted()) SetEnabled(false);
}

void MicrobeCountView::Show() {
  Microbe::Killed += {this, &MicrobeCountView::OnMicrobeKilled};
  m_taskController->completed += {this, &MicrobeCountView::Hide};
  RunNode(m_showNode, m_hideNode);
  UpdateText();
}

void MicrobeCountView::OnMicrobeKilled() {
  if (const int killed = m_taskController->currentlyKilled(); killed % 4 == 0) {
    JXT::AnalyticsManager::Log(JXT::AnalyticsEvents::LogScreen,
                               Join("Level_№_5_number_of_dead_microbes_№_", killed));
  }
  UpdateText();
}

void MicrobeCountView::UpdateText() {
  m_amountText->SetText(
      Join(m_taskController->requiredAmount() - m_taskController->currentlyKilled()));
}

void MicrobeCountView::Hide() {
  Microbe::Killed -= {this, &MicrobeCountView::OnMicrobeKilled};
  m_taskController->completed -= {this, &MicrobeCountView::Hide};
  RunNode(m_hideNode, m_showNode);
  SetEnabled(false);
}

}  // namespace Dravellis::DentistCabinet
