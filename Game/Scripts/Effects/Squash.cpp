#include "Game/Scripts/Effects/Squash.h"

#include "audio/AudioController.h"

namespace Tavimor {

Tween Squash(Transform& body, Vec3 rest, float jumpHeight) {
  constexpr float kStep = 0.1f;
  const auto scale = [&](float x, float y) { return ScaleTo(body, rest * Vec3(x, y, 1), kStep); };
  const Sequence squash = Sequence(&body).Then(scale(1.05f, 0.95f));
  if (jumpHeight == 0) {
    return squash.Then(scale(0.88f, 1.12f))
        .Then(scale(1.07f, 0.92f))
        .Then(scale(0.94f, 1.05f))
        .Then(scale(1, 1));
  }
  // What it stands on may be swinging; the height is that in the world, however large that is.
  const Vec3 place = body.localPosition(), top = body.position() + Vec3(0, jumpHeight, 0);
  const auto below = body.parent();
  return squash.Then(scale(0.9f, 1.1f))
      .Then(LocalMoveTo(body, below ? below->ToLocal(top) : top, kStep))
      .With(scale(1, 1))
      .Then(LocalMoveTo(body, place, kStep))
      .With(scale(0.93f, 1.06f))
      .Then(scale(1.04f, 0.95f))
      .Then(scale(1, 1));
}

Tween Swing(Transform& body, float rest, float degrees) {
  constexpr float kSide = 0.22f;
  Sequence swing(&body);
  for (const float share : {1.0f, -0.7f, 0.45f, -0.2f, 0.0f}) {
    swing.Then(LocalTurnTo(body, rest + degrees * share, kSide).Eased(Ease::InOutSine));
  }
  return swing;
}

void FunTouchItem::OnStarted() {
  if (!_moves) _moves = &transform();
  _startScale = _moves->localScale();
}

void FunTouchItem::Action() {
  _funTouchSequence.Complete();
  _funTouchSequence = _swing == 0 ? Squash(*_moves, _startScale, _jump ? _jumpHeight : 0)
                                  : Swing(*_moves, _moves->localAngles().z, _swing);
}

void FunTouchItemEventSystem::AnswerTouch() {
  AudioController::PlaySound(_sound);
  Action();
}

}  // namespace Tavimor
