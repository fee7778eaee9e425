#include "Game/Scripts/Effects/TouchAnswers.h"

#include "Game/Scripts/CharacterAnimatorController.h"
#include "Game/Scripts/DraggDropSystem/EarlyGrab.h"
#include "Game/Scripts/DraggDropSystem/WithinReach.h"
#include "Game/Scripts/Effects/PianoPulse.h"
#include "Game/Scripts/Effects/SeenAt.h"
#include "Game/Scripts/Effects/Wiggle.h"
#include "Game/Scripts/SceneLock.h"
#include "Game/Scripts/TaskLine.h"
#include "audio/AudioController.h"
#include "engine/interface/Canvas.h"

namespace Tavimor {

namespace {

constexpr float kTap = 1;               // seconds; what is held longer was at work
constexpr float kAfterAnswer = 4;       // seconds from a press in which none there is refused
constexpr float kAfterRefusal = 1;      // likewise: who presses twice means one thing
constexpr Vec2 kLargestThing{8, 6.5f};  // what is larger is a place, and stands still

bool HasGrip(const SceneObject& object) {
  return object.Get<IPointerDown>() || object.Get<IPointerClick>() || object.Get<IDrag>();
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

bool HasPatientIn(const SceneObject& group) {
  return !group.Get<CharacterAnimatorController>() &&
         group.GetInChildren<CharacterAnimatorController>();
}

// All that belongs to a part that is seen: a patient doesn't belong to what stands around it.
SceneObject& WholeOf(SceneObject& part) {
  SceneObject* group = part.parent();
  return group && IsThing(*group) && !HasPatientIn(*group) ? WholeOf(*group) : part;
}

// Whether what has taken the tap merely answers, or is to be carried: it brings the child no
// further.
bool IsInVain(const PointerEvent& tap) {
  const SceneObject& taker = *tap.pressedBy;
  const bool isToBeCarried = tap.draggedBy == tap.pressedBy && !taker.Get<IPointerClick>();
  return isToBeCarried || taker.Get<IAnswersTouch>();
}

// A place that only hears taps, as the menu's sky, has no use for one.
bool WantsStroke(const SceneObject& object) {
  const bool onlyHearsTaps =
      !IsThing(object) && object.Get<IPointerClick>() && !object.GetInParents<IDrag>();
  return !onlyHearsTaps && DragDropSystem::TakesPress(object);
}

// Those who come and go are heard whatever the child does.
bool IsOfPassersBy(const PlayingSound& sound) {
  const std::string& name = sound.Clip()->name();
  return name.ends_with("Steps") || name == "PimsyWaving" || name == "sfx_background_change";
}

// Whether the child hears something that has begun in the last so many seconds.
bool IsHeardWithin(float seconds) {
  constexpr float kSameMoment = 0.05f;  // seconds
  const auto sounds = AudioController::GetGroup(StreamGroup::FX)->GetAllPlaying();
  return std::ranges::any_of(sounds, [&](const PlayingSound& sound) {
    const auto source = sound.TryGetSource();
    if (source && !source->playing()) return false;  // over, and at its start again
    return sound.Time() / sound.Pitch() <= seconds + kSameMoment && !IsOfPassersBy(sound);
  });
}

}  // namespace

void TouchAnswers::OnEnabled() {
  Hear(Fingers::Tapped(), {this, [this](const PointerEvent& finger) { _tap = finger; }});
  Hear(Fingers::Swiped(), {this, [this] { _isStroke = true; }});
}

void TouchAnswers::OnFrame() {
  if (Fingers::Count() == 0) return;
  if (Fingers::Phase() == FingerPhase::Began) Begin();
  _touch.isHeard = _touch.isHeard || IsHeardWithin(_touch.Held());
  const bool isUsed = s_usedAt >= _touch.pressedAt;
  const auto tap = std::exchange(_tap, std::nullopt);
  const bool isStroke = std::exchange(_isStroke, false);
  const bool isTap = tap || (isStroke && _touch.Held() <= kTap);  // small fingers slide
  if (isTap && (_touch.isHeard || isUsed)) _touch.quietUntil = _touch.pressedAt + kAfterAnswer;
  if (isUsed) return;
  if (tap) AnswerTap(*tap);
  if (isStroke) AnswerStroke();
}

void TouchAnswers::Begin() {
  const Touch before = std::exchange(_touch, {Time::RealNow(), Fingers::Position()});
  _touch.seen = SeenAt(_touch.where);
  _touch.under = Fingers::ObjectAt(_touch.where);
  _touch.isWanted = _touch.under && WantsStroke(*_touch.under);
  _touch.thing = DragDropSystem::ThingToCarryFrom(_touch.where);
  if (_touch.thing) _touch.place = _touch.thing->position();
  const auto isSameThing = [](const auto& now, const auto& then) {
    return now && now == then && IsThing(*now);
  };
  const bool isSame =
      Fingers::IsSecondPress() || Distance(before.where, _touch.where) < Fingers::TapRadius() ||
      isSameThing(_touch.under, before.under) || isSameThing(_touch.seen, before.seen);
  if (isSame) _touch.quietUntil = before.quietUntil;
  // Buttons answer by themselves, and only for themselves: what is seen lies behind them.
  if (!InterfaceAt(_touch.where)) return;
  _touch.quietUntil = _touch.pressedAt + kAfterAnswer;
  _touch.seen = nullptr;
}

void TouchAnswers::AnswerTap(const PointerEvent& tap) {
  if (!tap.taken) {
    TaskLine::TappedInVain();
    return AnswerAt(tap.position);
  }
  const auto& taker = tap.pressedBy;  // none if it has let go of the finger
  if (!taker || _touch.Held() > kTap) return;
  if (IsInVain(tap)) TaskLine::TappedInVain();
  if (_touch.isHeard || !taker->activeInScene()) return;
  IsThing(*taker) ? Shrug(*taker) : AnswerAt(tap.position);
}

// What the child has tried to carry, and hasn't moved, wiggles if it has no answer of its own.
// Anything else answers as to a tap where the stroke began, unless the room has a use for a finger
// there.
void TouchAnswers::AnswerStroke() {
  constexpr float kStill = 0.05f;                          // units
  const bool isCovered = bool(InterfaceAt(_touch.where));  // by the darkening, as the room is left
  if (_touch.isHeard || isCovered) return;
  if (_touch.thing && Distance(_touch.thing->position(), _touch.place) > kStill) return;
  const auto stroked = _touch.thing ? Ref<SceneObject>(_touch.thing->object()) : _touch.under;
  const bool isThere = stroked && stroked->activeInScene();
  const auto answer = isThere ? stroked->Get<IAnswersTouch>() : nullptr;
  if (answer) return answer->AnswerTouch();
  if (_touch.thing) return Shrug(_touch.thing->object());
  if (!_touch.isWanted) return AnswerAt(_touch.where);
  // Carrying this would have been a click, if it had been its turn.
  const auto clicked = isThere ? _touch.under->GetInParents<IClickWhenCarried>() : nullptr;
  if (clicked) Shrug(dynamic_cast<Component&>(*clicked).object());
}

// What is seen there, or the nearest thing around it that has an answer or takes a finger.
void TouchAnswers::AnswerAt(Vec2 screen) {
  const auto seen = SeenAt(screen);
  if (!seen) return;
  for (SceneObject* at = seen.get(); at; at = at->parent()) {
    if (const auto answer = at->Get<IAnswersTouch>()) return answer->AnswerTouch();
    if (HasGrip(*at) && IsThing(*at)) return Shrug(*at);
  }
  Shrug(WholeOf(*seen));
}

// For what has no answer of its own, or no use for a touch now. Who taps again while the room is
// still busy with the first tap has had an answer, and so has who presses twice, and all that comes
// once the child is on its way out or the hall is locked.
void TouchAnswers::Shrug(SceneObject& thing) {
  const bool isAgain = _touch.pressedAt < _touch.quietUntil;
  const bool isAnswered = _touch.isHeard || isAgain || HospitalHall::WayOut::underWay() ||
                          HospitalHall::GlobalSceneInteractionController::isGlobalLockInteractive();
  // A row that pulses does so all the time.
  const bool isMoved = IsTweening(thing.transform()) && !thing.GetInParents<PianoPulse>();
  if (isAnswered || isMoved || !thing.activeInScene() || !IsThing(thing)) return;
  _touch.quietUntil = _touch.pressedAt + kAfterRefusal;
  AudioController::PlaySound("NotNow");
  Wiggle::Start(thing);
}

}  // namespace Tavimor
