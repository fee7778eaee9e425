#include "Game/Scripts/AmbulanceRoad/Scrolling.h"

namespace Game::AmbulanceRoad {

void ParalaxControl::MoveY(float needPosY) {
  transform().SetPosition(Vec2(transform().position().x, std::clamp(-needPosY, MinPosY, MaxPosY)));
}

void ParalaxControl::OnFrame() {
  if (!isCanMove) return;
  for (const auto& tile : paralaxObj) tile->transform().Move({-targetSpeed * Time::Delta(), 0, 0});

  Transform& left = paralaxObj[0]->transform();
  const Vec2 place = left.position();
  if (place.x >= ReloadPosX) return;
  constexpr float kOverlap = 0.1f;
  const float ahead = place.x + 2 * paralaxObj[1]->bounds().size().x - kOverlap;
  left.SetPosition(Vec2(DoubleType ? ahead : DefaultPosX, place.y));
  std::swap(paralaxObj[0], paralaxObj[1]);
}

void ActiveParalaxControl::StartParalaxMove() {
  for (const auto& layer : ParalaxControls) layer->SetCanMove(true);
  for (const auto& effect : particleEffects) effect->Play();
}

void ActiveParalaxControl::StopMoving() {
  for (const auto& layer : ParalaxControls) layer->SetCanMove(false);
  for (const auto& effect : particleEffects) effect->Stop();
}

void ActiveParalaxControl::MoveY(float needPosY) {
  if (move_Y_Koof.empty()) return;
  for (size_t i = 0; i < ParalaxControls.size(); ++i) {
    ParalaxControls[i]->MoveY(move_Y_Koof.at(i + 1) * needPosY);
  }
  if (staticBackGround) staticBackGround->Move({0, -needPosY * move_Y_Koof[0], 0});
}

void ActiveParalaxControl::ChangeSpeed(float speed) {
  for (const auto& layer : ParalaxControls) layer->ChangeSpeed(speed);
}

void ActiveParalaxControl::SlowTo(float share) {
  for (const auto& layer : ParalaxControls) layer->SlowTo(share);
}

}  // namespace Game::AmbulanceRoad
