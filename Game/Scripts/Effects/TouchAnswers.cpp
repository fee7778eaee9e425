#include "Game/Scripts/Effects/TouchAnswers.h"

#include "Game/Scripts/Effects/PianoPulse.h"
#include "Game/Scripts/Effects/Wiggle.h"
#include "Game/Scripts/SceneLock.h"
#include "Game/Scripts/TaskLine.h"
#include "audio/AudioController.h"
#include "engine/physics/Physics.h"

namespace Tavimor {

namespace {

constexpr float kTap = 1;               // seconds; what is held longer was at work
constexpr float kDoubleTap = 0.6f;      // seconds, from press to press at most
constexpr float kSolid = 0.5f;          // a thinner veil or shadow is seen through
constexpr Vec2 kLargestThing{8, 6.5f};  // what is larger is a place, and stands still

// Below a finger, which is broader than the gap between two prongs.
float AlphaUnder(const SpriteRenderer& sprite, Vec2 point) {
  constexpr float kFinger = 0.2f;  // units
  float alpha = 0;
  for (const Vec2 way :
       {Vec2(0), Vec2(kFinger, 0), Vec2(-kFinger, 0), Vec2(0, kFinger), Vec2(0, -kFinger)}) {
    if (sprite.bounds().Contains(point + way)) alpha = std::max(alpha, sprite.AlphaAt(point + way));
  }
  return alpha;
}

// The topmost picture there; the hand that shows what to do is looked through.
Ref<SceneObject> SeenAt(Vec2 point) {
  std::vector<std::pair<DrawingRank, Ref<SpriteRenderer>>> there;
  for (const auto& sprite : FindAllInScenes<SpriteRenderer>()) {
    if (!sprite->live() || sprite->sorting() == "Effects") continue;
    if (!sprite->bounds().Contains(point)) continue;
    there.emplace_back(DrawingRank(sprite->object()), sprite);
  }
  std::ranges::sort(there, std::greater(), [](const auto& each) { return each.first; });
  for (const auto& [_, sprite] : there) {
    const float solid = sprite->colour().a * sprite->tint().a * AlphaUnder(*sprite, point);
    if (solid >= kSolid) return sprite->object();
  }
  return nullptr;
}

bool IsGrip(const Component* part) {
  return dynamic_cast<const IPointerDown*>(part) || dynamic_cast<const IPointerClick*>(part) ||
         dynamic_cast<const IDrag*>(part);
}

bool IsThing(const SceneObject& object) {
  std::optional<Box> area;
  for (const auto& picture : object.GetAllInChildren<SpriteRenderer>()) {
    const Box part = picture->bounds();
    if (!area) area = part;
    area = {glm::min(area->min, part.min), glm::max(area->max, part.max)};
  }
  return area && area->size().x <= kLargestThing.x && area->size().y <= kLargestThing.y;
}

// It may have no use for a finger now.
Ref<Transform> ThingToCarryAt(Vec2 screen) {
  const auto seen = SeenAt(Camera::Main()->ScreenToWorld(screen));
  const auto grip = seen ? seen->GetInParents<IDrag>() : nullptr;
  if (!grip) return nullptr;
  return dynamic_cast<Component&>(*grip).transform();
}

bool CanBeTaken(const SceneObject& thing) {
  const auto atTimes = thing.Get<ITouchableAtTimes>();
  return thing.HasLive<Collider>() && thing.layer() != Layers::kUntouchable &&
         thing.HasLive<IDrag>() && (!atTimes || atTimes->isItsTurn());
}

// Whether it brings the child no further: what takes it, if anything does, merely answers or is to
// be carried.
bool IsInVain(const PointerEvent& tap, float held) {
  if (!tap.pressedBy) return !tap.taken;
  if (held > kTap) return false;
  const SceneObject& thing = *tap.pressedBy;
  const bool isToBeCarried = tap.draggedBy == tap.pressedBy && !thing.Get<IPointerClick>();
  return isToBeCarried || thing.Get<IAnswersTouch>();
}

// All that belongs to a part that is seen.
SceneObject& WholeOf(SceneObject& part) {
  SceneObject* whole = &part;
  while (whole->parent() && IsThing(*whole->parent())) whole = whole->parent();
  return *whole;
}

// Those who come and go are heard whatever the child does.
bool IsOfPassersBy(const PlayingSound& sound) {
  const std::string& name = sound.Clip()->name();
  return name.ends_with("Steps") || name == "sfx_background_change";
}

}  // namespace

void TouchAnswers::OnEnabled() {
  Hear(Fingers::Tapped(), {this, [this](const PointerEvent& finger) { _tap = finger; }});
  Hear(Fingers::Swiped(), {this, [this] { _isSwipe = true; }});
}

// Whether anything has sounded since the press, and so was an answer to it.
bool TouchAnswers::IsHeard() const {
  constexpr float kSameMoment = 0.05f;  // seconds
  if (_wasHeard) return true;
  const auto sounds = AudioController::GetGroup(StreamGroup::FX)->GetAllPlaying();
  return std::ranges::any_of(sounds, [this](const PlayingSound& sound) {
    return sound.Time() / sound.Pitch() <= Held() + kSameMoment && !IsOfPassersBy(sound);
  });
}

// For what has no answer of its own, or no use for a touch now. The second half of a double tap has
// had its answer, and so has all that comes once the child is on its way out or the hall is locked.
void TouchAnswers::Shrug(SceneObject& thing) {
  const bool isAnswered = IsHeard() || _isSecond || HospitalHall::WayOut::underWay() ||
                          HospitalHall::GlobalSceneInteractionController::isGlobalLockInteractive();
  // A row that pulses does so all the time.
  const bool isMoved = IsTweening(thing.transform()) && !thing.GetInParents<PianoPulse>();
  if (isAnswered || isMoved || !thing.activeInScene() || !IsThing(thing)) return;
  AudioController::PlaySound("NotNow");
  Wiggle::Start(thing);
}

void TouchAnswers::OnFrame() {
  if (const auto tap = std::exchange(_tap, std::nullopt)) {
    _isAnswered = _isSecond || IsUsed() || IsHeard();
    if (!IsUsed()) {
      if (IsInVain(*tap, Held())) TaskLine::TappedInVain();
      Answer(*tap);
    }
  }
  if (std::exchange(_isSwipe, false) && !IsUsed()) AnswerSwipe();
  if (Fingers::Phase() == FingerPhase::Began) {
    const double before = std::exchange(_pressedAt, Time::RealNow());
    const Vec2 where = std::exchange(_pressedWhere, Fingers::Position());
    _isSecond = std::exchange(_isAnswered, false) && _pressedAt - before < kDoubleTap &&
                Distance(where, _pressedWhere) < Fingers::TapRadius();
    _wasHeard = false;
    _wanted = ThingToCarryAt(Fingers::Position());
    if (_wanted) _place = _wanted->position();
    _early = _wanted && !CanBeTaken(_wanted->object()) ? _wanted : nullptr;
  }
  TakeIfItsTurnHasCome();
  if (Fingers::Count() > 0) _wasHeard = IsHeard();
  if (_wasHeard) _wanted = nullptr;  // the room has answered
}

// A thumb that merely rests there takes nothing.
void TouchAnswers::TakeIfItsTurnHasCome() {
  if (Fingers::Phase() == FingerPhase::Ended) _early = nullptr;
  if (!_early || !CanBeTaken(_early->object()) || !Fingers::AtPlay()) return;
  Fingers::Take(std::exchange(_early, nullptr)->object());
}

void TouchAnswers::AnswerSwipe() {
  constexpr float kStill = 0.05f;
  if (Held() > kTap || !_wanted || Distance(_wanted->position(), _place) > kStill) return;
  Shrug(_wanted->object());
}

void TouchAnswers::Answer(const PointerEvent& finger) {
  if (finger.taken) {
    if (Held() > kTap || IsHeard()) return;
    if (!finger.pressedBy || !finger.pressedBy->activeInScene()) return;
    if (IsThing(*finger.pressedBy)) return Shrug(*finger.pressedBy);
  }
  const auto seen = SeenAt(finger.world());
  if (!seen) return;
  for (SceneObject* at = seen.get(); at; at = at->parent()) {
    if (const auto answer = at->Get<IAnswersTouch>()) return answer->AnswerTouch();
    if (std::ranges::any_of(at->components(), IsGrip) && IsThing(*at)) return Shrug(*at);
  }
  Shrug(WholeOf(*seen));
}

}  // namespace Tavimor
