#include "Game/Scripts/PlayroomGeneral/Playroom.h"

#include "Game/Scripts/Effects/Pulse.h"
#include "Game/Scripts/SceneLock.h"
#include "Game/Scripts/SceneSwitcher.h"

namespace Tavimor::Playroom {

namespace {
constexpr float kAnswer = 0.2f;  // seconds from the touch until the room is left

void LeaveFor(Scenes room, Component& touched) {
  if (!HospitalHall::WayOut::Begin()) return;
  SceneSwitcher::NextScene = room;
  After(Seconds(kAnswer), {&touched, [] { SceneSwitcher::FinishScene(); }});
}
}  // namespace

void PlayroomButton::OnPointerDown(PointerEvent&) {
  if (_isClick || HitUI() || Fingers::IsSecondPress()) return;
  _isClick = true;
  PlayroomClickCalculator::Cick();
  LeaveFor(_nextScene, *this);
}

Routine PlayRoomItem::BeginToPulse() {
  co_yield Seconds(Random::Value());
  _scaleTween = PulseTo(transform(), _maxScale, 1);
}

void PlayRoomItem::OnPointerClick(PointerEvent&) {
  _start.Stop();
  _scaleTween.Kill();
  _scaleTween = ScaleTo(transform(), _maxScale, kAnswer);
  LeaveFor(_nextScene, *this);
}

void ParticleStarsButton::OnFrame() {
  const Vec2 middle = _button->position();
  transform().SetPosition(middle + Turned(Vec2(transform().position()) - middle, 1));
  transform().Turn(1);
}

}  // namespace Tavimor::Playroom
