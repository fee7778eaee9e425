#include "Game/Scripts/Dravellis/Utils/UpdateCaller.h"

namespace Dravellis {

void GameStateManager::SetState(GameState newGameState) {
  if (std::exchange(m_state, newGameState) != newGameState) gameStateChangedUnsafe(newGameState);
}

const UpdateCaller::Moment UpdateCaller::update{&UpdateCaller::m_update, true};
const UpdateCaller::Moment UpdateCaller::lateUpdate{&UpdateCaller::m_lateUpdate, true};
const UpdateCaller::Moment UpdateCaller::fixedUpdate{&UpdateCaller::m_fixedUpdate, true};
const UpdateCaller::Moment UpdateCaller::updateUnsafe{&UpdateCaller::m_update, false};
const UpdateCaller::Moment UpdateCaller::lateUpdateUnsafe{&UpdateCaller::m_lateUpdate, false};
const UpdateCaller::Moment UpdateCaller::fixedUpdateUnsafe{&UpdateCaller::m_fixedUpdate, false};

void UpdateCaller::Moment::operator+=(UpdateAction action) const {
  if (Program::Quitting()) return;
  Event<>& calls = (*Instance()).*list;
  if (checked) {
    CheckedEvent<>{calls} += std::move(action);
  } else {
    calls += std::move(action);
  }
}

void UpdateCaller::Moment::operator-=(const UpdateAction& action) const {
  if (const auto caller = UnsafeInstance()) (*caller).*list -= action;
}

void UpdateCaller::OnInstanceCreated() {
  GameStateManager& manager = *GameStateManager::Instance();
  manager.gameStateChanged += {this, &UpdateCaller::OnGameStateChanged};
  OnGameStateChanged(manager.currentGameState());
}

std::optional<FingerState> TouchesCache::GetTouchByFingerId(int fingerId) {
  return fingerId < 0 ? std::nullopt : Fingers::Numbered(fingerId);
}

}  // namespace Dravellis
