#include "Game/Scripts/StomachProblem/GetItemsOutOfTheStomach.h"

#include "Game/Scripts/PatientFace.h"

namespace Tavimor::StomachProblem {

void GetItemsOutOfTheStomach::OnEnabled() {
  Hear(_stomach->ItemOutFromStomach, {this, &GetItemsOutOfTheStomach::InedibleItemOutStomach});
  Hear(_trashUrn->UrnOnPosition, {this, &GetItemsOutOfTheStomach::SetPathToUrn});
}

void GetItemsOutOfTheStomach::Activate(bool activate) {
  if (!activate) {
    _stomach->ItemOutFromStomach -= {this, &GetItemsOutOfTheStomach::InedibleItemOutStomach};
    return;
  }
  _countItemInStomatch = std::min(_countItemInStomatch, static_cast<int>(_stomach->Items().size()));
  _stomach->MoveOnScreen();
  _fadePanel->FadeBackground(1, 0.7f, 2);
  After(RealSeconds(1.2f), {this, &GetItemsOutOfTheStomach::PointAtWhatIsLeft});
  for (const auto& item : _stomach->Items()) {
    _parametersPrompt->HideAtATouchOf(item->Get<DragDropSystem::IInput>());
  }
}

void GetItemsOutOfTheStomach::SetPathToUrn() {
  for (const auto& point : _pathToUrn) _pathToUrnVector.push_back(point->position());
}

void GetItemsOutOfTheStomach::InedibleItemOutStomach(InedibleItem& item) {
  if (_countItemInStomatch >= 0) StartRoutine(ThrowAway(item));
}

void GetItemsOutOfTheStomach::PointAtWhatIsLeft() {
  for (const auto& item : _stomach->Items()) {
    if (!item->locked()) return StartPrompt(*item, _parametersPrompt);
  }
  StopShowPrompt();
}

Routine GetItemsOutOfTheStomach::ThrowAway(Ref<InedibleItem> item) {
  item->Lock();
  PointAtWhatIsLeft();
  while (_pathToUrnVector.empty()) co_yield NextFrame();
  co_yield item->MoveToUrn(_pathToUrnVector);
  item->transform().SetParent(_trashUrn->transform());
  _trashUrn->ReactionOnTrash();
  if (--_countItemInStomatch > 0 || std::exchange(_isDone, true)) co_return;
  PatientFace::TakeHeartOnStage();
  StopShowPrompt();
  _stomach->MoveOutScreen();
  _trashUrn->MoveOutScreen();
  co_yield ActivateNextAction();
}

Routine GetItemsOutOfTheStomach::ActivateNextAction() {
  _fadePanel->FadeBackground(1, 0, 2);
  co_yield _cameraModificator->GlideToStart(2);
  _fadePanel->object().SetActive(false);
  OnEnableNextState(*this);
}

}  // namespace Tavimor::StomachProblem
