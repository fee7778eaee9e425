#pragma once

#include "Game/Scripts/Dravellis/Utils/CheckedEvent.h"
#include "Game/Scripts/Dravellis/Utils/Singleton.h"

namespace Dravellis {

enum class GameState : uint8_t { Gameplay, Paused };

// Whether the kit's things move; it lasts through all scenes.
class GameStateManager : public Singleton<GameStateManager> {
  SCENE(GameStateManager, Component, SetState)

 public:
  GameState currentGameState() const { return m_state; }
  void SetState(GameState newGameState);

  Event<GameState> gameStateChangedUnsafe;
  const CheckedEvent<GameState> gameStateChanged{gameStateChangedUnsafe};

 private:
  void OnInstanceCreated() override { object().KeepForever(); }

  GameState m_state = GameState::Gameplay;
};

// Frame calls for what needs them only for a while, so that things at rest cost nothing. They stand
// still in the state Paused, and end with the scene.
//
//   UpdateCaller::update += {this, &Probe::Follow};
class UpdateCaller : public Singleton<UpdateCaller> {
  SCENE(UpdateCaller, Component)

 public:
  using UpdateAction = Action<>;
  struct Moment {
    void operator+=(UpdateAction action) const;
    void operator-=(const UpdateAction& action) const;

    Event<> UpdateCaller::* list;
    bool checked;  // an action that is there already is not added again
  };
  static const Moment update, lateUpdate, fixedUpdate;
  static const Moment updateUnsafe, lateUpdateUnsafe, fixedUpdateUnsafe;  // unchecked

 private:
  void OnInstanceCreated() override;
  void OnGameStateChanged(GameState state) { object().SetActive(state == GameState::Gameplay); }
  void OnFrame() override { m_update(); }
  void OnLateFrame() override { m_lateUpdate(); }
  void OnPhysicsStep() override { m_fixedUpdate(); }

  Event<> m_update, m_lateUpdate, m_fixedUpdate;
};

// The engine reads the fingers once in a frame, so there is nothing to keep here.
namespace TouchesCache {
// None for a number below 0, and for a finger that is not on the screen.
std::optional<FingerState> GetTouchByFingerId(int fingerId);
}  // namespace TouchesCache

}  // namespace Dravellis
