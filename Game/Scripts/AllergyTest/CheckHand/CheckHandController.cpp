#include "Game/Scripts/AllergyTest/CheckHand/CheckHandController.h"

#include "core/Runtime/Services/BufferManager.h"

namespace Tavimor::AlergyTest {

void CheckHandController::OnEnabled() {
  Hear(_panel->OnFinishPanel, {this, &CheckHandController::NextStage});
  Hear(_pipetteController->OnFinish, {this, &CheckHandController::Finish});
}

void CheckHandController::OnStarted() {
  _hand->Show();
  _panel->InitIcons(JXT::BufferManager::GetVar(Constants::allergyTypes, _testList));
  if (_panel->Types().empty()) _panel->InitIcons(_testList);
  After(RealSeconds(2.5f), {this, [this] { _panel->Show(); }});
}

void CheckHandController::OnDisabled() { _tween.Cancel(); }

void CheckHandController::NextStage() {
  _panel->Hide();
  _pipetteController->StartStage(_panel->Types());
}

void CheckHandController::Finish() {
  _hand->Hide();
  _tween = After(RealSeconds(2), {this, [this] { _sceneSwitcher->LoadNextScene(); }});
}

}  // namespace Tavimor::AlergyTest
