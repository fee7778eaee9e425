#include "engine/interface/Pointer.h"

#include <bitset>
#include <deque>

#include "engine/base/Time.h"
#include "engine/drawing/Camera.h"
#include "engine/interface/Canvas.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Stages.h"
#include "engine/scene/World.h"

namespace engine {
namespace {

constexpr int kDragDistance = 8;  // pixels
// How far a finger may stray, in shares of the screen's height.
constexpr float kTapRadius = 1 / 20.0f;    // beyond it, a tap anywhere becomes a swipe
constexpr float kClickRadius = 1 / 10.0f;  // beyond it, a drag is no click of what it began on
constexpr double kUntilAtRest = 1;         // seconds within the radius of a tap
constexpr double kTwice = 1;               // seconds from a press to the second one

// What the window has told and the game has not seen yet.
struct Report {
  enum { Press, Move, Lift } kind;
  int finger;
  Vec2 position{0};
  bool isMouse = false;
  double at = Time::RealNow();
};

struct Finger {
  PointerEvent event;
  FingerPhase phase = FingerPhase::Began;
  bool isMouse = false;
  bool moved = false;        // since its last event
  float strayed = 0;         // furthest from the press, in pixels
  Vec2 speed{0};             // of its last move, in pixels a second
  bool onInterface = false;  // at the press
  Vec2 restsAt{0};           // about there, in pixels
  double restsSince = Time::RealNow();
  std::optional<double> liftedAt;  // real time; the game is told later, if it isn't back by then
  // Who takes each kind of event.
  Ref<SceneObject> down, up, click, beginDrag, drag, endDrag;
};

struct Input {
  std::deque<Report> reports;
  std::vector<std::shared_ptr<Finger>> fingers;  // in the order of their presses
  std::vector<std::shared_ptr<Finger>> before;   // in the last frame
  Vec2 last{0};
  bool several = true;
  bool isMouse = false;                  // the last press
  float gap = 0;                         // seconds that are forgiven
  std::shared_ptr<Finger> pressedFirst;  // a second press is expected where it began and ended
  double secondUntil = 0;
  Event<int> lifted;
  Event<const PointerEvent&> tapped;
  Event<SwipeDirection> swiped;

  static constexpr size_t kKeys = static_cast<size_t>(Key::Z) + 1;
  std::vector<Key> keyReports;
  std::bitset<kKeys> wentDown;
  Event<std::string> typed;
};

Input& Get() {
  static Input* input = new Input;  // never destroyed, as the world
  return *input;
}

// The object itself, or the nearest one above it, that takes this kind of event.
template <class Interface>
Ref<SceneObject> TakerFrom(const Ref<SceneObject>& under) {
  for (SceneObject* at = under.get(); at; at = at->parent()) {
    if (at->HasLive<Interface>()) return at;
  }
  return nullptr;
}

// A receiver has set it to none; one that has been destroyed since is something else.
bool Cleared(const Ref<SceneObject>& taker) { return !taker.life().set(); }

// Tells every switched-on component of the taker, until one of them clears what it was sent for.
template <class Interface>
void Send(Finger& finger, const Ref<SceneObject>& taker, const Ref<SceneObject>& sentFor,
          void (Interface::*call)(PointerEvent&)) {
  if (!taker) return;
  TellComponents<Interface>(*taker, "pointer event", [&](Interface& told) {
    if (!Cleared(sentFor)) (told.*call)(finger.event);
  });
}

// Who hears of what it does there.
void Meet(Finger& finger, const Ref<SceneObject>& under) {
  PointerEvent& event = finger.event;
  event.pressedBy = event.draggedBy = nullptr;
  finger.down = TakerFrom<IPointerDown>(under);
  finger.up = TakerFrom<IPointerUp>(under);
  finger.click = TakerFrom<IPointerClick>(under);
  finger.beginDrag = TakerFrom<IBeginDrag>(under);
  finger.drag = TakerFrom<IDrag>(under);
  finger.endDrag = TakerFrom<IEndDrag>(under);
  for (const auto& taker : {finger.down, finger.up, finger.click}) {
    if (!event.pressedBy) event.pressedBy = taker;
  }
  event.taken = bool(event.pressedBy);
  for (const auto& taker : {finger.drag, finger.beginDrag, finger.endDrag}) {
    if (!event.draggedBy) event.draggedBy = taker;
  }
}

// As it comes down.
std::shared_ptr<Finger> FingerAt(const Report& press) {
  auto finger = std::make_shared<Finger>();
  PointerEvent& event = finger->event;
  finger->isMouse = press.isMouse;
  event.finger = press.finger;
  event.position = event.pressPosition = finger->restsAt = press.position;
  event.pressedAt = Time::RealNow();
  event.under = Fingers::ObjectAt(event.position);
  finger->onInterface = event.under && event.under == InterfaceAt(event.position);
  Meet(*finger, event.under);
  return finger;
}

// Whether it is meant for what the first one was.
bool IsSecond(Vec2 press) {
  const auto isNear = [&](Vec2 first) { return Distance(press, first) < 2 * Fingers::TapRadius(); };
  if (Time::RealNow() >= Get().secondUntil) return false;
  const PointerEvent& first = Get().pressedFirst->event;
  return isNear(first.pressPosition) || isNear(first.position);
}

void Press(const Report& report) {
  const auto finger = FingerAt(report);
  Get().fingers.push_back(finger);
  Get().isMouse = finger->isMouse;
  if (IsSecond(report.position)) finger->click = nullptr;
  Send(*finger, finger->down, finger->event.pressedBy, &IPointerDown::OnPointerDown);
}

void Move(Finger& finger, Vec2 position) {
  PointerEvent& event = finger.event;
  if (position == event.position) return;
  event.movement += position - event.position;
  event.position = position;
  finger.moved = true;
  finger.strayed = std::max(finger.strayed, Distance(position, event.pressPosition));
  if (Distance(position, finger.restsAt) <= Fingers::TapRadius()) return;
  finger.restsAt = position;
  finger.restsSince = Time::RealNow();
}

// The events of the way that it has gone.
void Drag(Finger& finger) {
  if (!std::exchange(finger.moved, false)) return;
  PointerEvent& event = finger.event;
  if (finger.phase != FingerPhase::Began) finger.phase = FingerPhase::Moved;
  event.under = Fingers::ObjectAt(event.position);
  if (Cleared(event.draggedBy)) return;
  if (!event.dragging) {
    if (finger.strayed < kDragDistance) return;
    event.dragging = true;
    Send(finger, finger.beginDrag, event.draggedBy, &IBeginDrag::OnBeginDrag);
  }
  Send(finger, finger.drag, event.draggedBy, &IDrag::OnDrag);
  finger.speed = event.movement / std::max(Time::RealDelta(), 0.001f);
  event.movement = Vec2(0);
}

// Whether it has pulled at what it began on, rather than slipped.
bool HasPulled(const Finger& finger) { return finger.strayed > Screen::Size().y * kClickRadius; }

Vec2 OnScreen(Vec2 point) { return glm::clamp(point, Vec2(0), Screen::Size()); }

void TellGesture(const Finger& finger) {
  if (finger.onInterface) return;
  if (finger.strayed <= Fingers::TapRadius()) return Get().tapped(finger.event);
  const Vec2 way = finger.event.position - finger.event.pressPosition;
  if (Length(way) <= Fingers::TapRadius()) return;
  const long eighths = std::lround(std::atan2(way.y, way.x) * 4 / kPi);
  Get().swiped(static_cast<SwipeDirection>((eighths + 8) % 8));
}

// Whether a finger that hasn't moved is still at what it has pressed: a thing that beats or glides
// may have left it.
bool IsStillAtClick(const Finger& finger) {
  if (finger.strayed > Fingers::TapRadius()) return false;
  return std::ranges::any_of(
      std::array{Vec2(-1, 0), Vec2(1, 0), Vec2(0, -1), Vec2(0, 1)}, [&](Vec2 way) {
        const Vec2 beside = finger.event.position + way * Fingers::TapRadius();
        return TakerFrom<IPointerClick>(Fingers::ObjectAt(beside)) == finger.click;
      });
}

// Whether a box, say, has come over what it has pressed.
bool IsCovered(const Finger& finger) {
  const auto above = InterfaceAt(finger.event.pressPosition);
  return above && TakerFrom<IPointerClick>(above) != finger.click;
}

// Whoever it has touched hears that it is gone.
void End(Finger& finger, bool clicked) {
  PointerEvent& event = finger.event;
  finger.phase = FingerPhase::Ended;
  Send(finger, finger.up, event.pressedBy, &IPointerUp::OnPointerUp);
  if (clicked) Send(finger, finger.click, event.pressedBy, &IPointerClick::OnPointerClick);
  if (event.dragging) Send(finger, finger.endDrag, event.draggedBy, &IEndDrag::OnEndDrag);
}

void Lift(Finger& finger) {
  Drag(finger);
  PointerEvent& event = finger.event;
  event.under = Fingers::ObjectAt(event.position);
  // Small children press roughly: where nothing can be dragged, all the way counts.
  const bool nearEnough = !finger.drag || !HasPulled(finger);
  const bool clicked =
      finger.click && ((nearEnough && TakerFrom<IPointerClick>(event.under) == finger.click) ||
                       IsStillAtClick(finger) ||
                       (finger.click->HasLive<IClickWhenCarried>() && !IsCovered(finger)));
  End(finger, clicked);
  TellGesture(finger);
  Get().lifted(event.finger);
}

std::shared_ptr<Finger> Find(int id) {
  for (const auto& finger : Get().fingers) {
    if (finger->event.finger == id && finger->phase != FingerPhase::Ended) return finger;
  }
  return nullptr;
}

// --- A thumb that holds the glass ---

// Whether something would change if no finger were there any more.
bool NeedsFinger(const Ref<SceneObject>& taker) {
  return taker && std::ranges::any_of(taker->components(), [](Component* each) {
           if (!each->live()) return false;
           if (!dynamic_cast<IPointerUp*>(each) && !dynamic_cast<IDrag*>(each)) return false;
           const auto* yielding = dynamic_cast<IGivesWay*>(each);
           return !yielding || !yielding->GivesWay();
         });
}

bool AtRest(const Finger& finger) { return Time::RealNow() - finger.restsSince >= kUntilAtRest; }

bool GivesWay(const Finger& finger) {
  const PointerEvent& event = finger.event;
  if (NeedsFinger(event.pressedBy)) return false;
  if (NeedsFinger(event.draggedBy) && (event.dragging || !event.pressedBy)) return false;
  const bool mayClick = event.pressedBy && finger.click;
  return !mayClick || AtRest(finger);
}

// For another finger, which comes once they have left; false if one of them stays.
bool MakeRoom() {
  for (const auto& finger : std::vector(Get().fingers)) {
    if (finger->phase == FingerPhase::Ended || finger->liftedAt) continue;
    if (!GivesWay(*finger)) return false;
    if (finger->phase == FingerPhase::Began) continue;  // it is seen for a whole frame, too
    End(*finger, false);
    Get().lifted(finger->event.finger);
  }
  return true;
}

// --- A finger that the glass has lost ---

// Whether it carries something, and may have lost touch with the glass only for a moment.
bool MayComeBack(const Finger& finger) {
  if (finger.isMouse || Time::RealNow() - *finger.liftedAt >= Get().gap) return false;
  if (!HasPulled(finger)) return false;
  return NeedsFinger(finger.event.pressedBy) || NeedsFinger(finger.event.draggedBy);
}

// Whether the press is that finger, rather than another one on another thing.
bool IsBack(const Finger& finger, const Report& press) {
  constexpr float kNear = 1 / 5.0f;  // of the screen's height
  constexpr double kInFlight = 0.1;  // seconds since it was elsewhere
  const PointerEvent& event = finger.event;
  const Vec2 gone = press.position - event.position;
  if (Length(gone) >= Screen::Size().y * kNear) return false;

  // In flight it has gone on, or slowed down on its way.
  const bool flies = *finger.liftedAt - finger.restsSince < kInFlight;
  const Vec2 way =
      flies ? finger.speed * static_cast<float>(Time::RealNow() - *finger.liftedAt) : Vec2(0);
  const float share = glm::dot(gone, way) / std::max(glm::dot(way, way), 1.0f);
  const Vec2 expected = way * std::clamp(share, 0.0f, 1.0f);
  if (Distance(gone, expected) < Screen::Size().y * kClickRadius) return true;

  const auto thing = [](const PointerEvent& of) {
    return of.pressedBy ? of.pressedBy : of.draggedBy;
  };
  const auto found = FingerAt(press);
  return GivesWay(*found) || found->event.under == event.under ||
         thing(found->event) == thing(event);
}

// --- What the window has told ---

// A press can be seen for a whole frame, however short the tap was.
void LiftIfGone(Finger& finger) {
  if (finger.liftedAt && finger.phase != FingerPhase::Began && !MayComeBack(finger)) Lift(finger);
}

// Whether no other one is there, nor was in the last frame.
bool IsAlone(int finger) {
  const auto is = [&](const auto& each) { return each->event.finger == finger; };
  return std::ranges::all_of(Get().fingers, is) && std::ranges::all_of(Get().before, is);
}

// Whether the press is dealt with; if not, it is read again in the next frame.
bool ReadPress(const Report& press) {
  if (const auto finger = Find(press.finger)) {
    if (!finger->liftedAt) return true;                     // it is down already
    if (finger->phase == FingerPhase::Began) return false;  // its last press is still to be seen
    if (IsBack(*finger, press)) {
      finger->liftedAt.reset();
      Move(*finger, press.position);
      return true;
    }
    Lift(*finger);
    if (!Get().several) finger->event.finger = -1;  // the window has given its number to another
  }
  if (!Get().several) {
    if (!MakeRoom()) return true;  // it counts for nothing
    if (!IsAlone(press.finger)) return false;
  }
  Press(press);
  return true;
}

// Likewise.
bool Read(const Report& report) {
  if (report.kind == Report::Press) return ReadPress(report);
  const auto finger = Find(report.finger);
  if (!finger || finger->liftedAt) return true;
  if (report.kind == Report::Move) {
    Move(*finger, report.position);
  } else {
    finger->liftedAt = report.at;
    LiftIfGone(*finger);
  }
  return true;
}

void ReadFingers() {
  Input& input = Get();
  input.before = input.fingers;
  std::erase_if(input.fingers, [](auto& finger) { return finger->phase == FingerPhase::Ended; });
  for (const auto& finger : input.fingers) finger->phase = FingerPhase::Resting;
  for (const auto& finger : std::vector(input.fingers)) LiftIfGone(*finger);

  std::deque<Report> later;  // with all that the same finger does after it
  for (const Report& report : std::exchange(input.reports, {})) {
    const bool follows = std::ranges::count(later, report.finger, &Report::finger) > 0;
    if (follows || !Read(report)) later.push_back(report);
  }
  input.reports.insert(input.reports.begin(), later.begin(), later.end());

  for (const auto& finger : std::vector(input.fingers)) {
    if (finger->phase != FingerPhase::Ended) Drag(*finger);
  }
  if (!input.fingers.empty()) input.last = input.fingers.front()->event.position;
}

void ReadKeys() {
  Input& input = Get();
  input.wentDown.reset();
  for (Key key : std::exchange(input.keyReports, {})) input.wentDown.set(static_cast<size_t>(key));
}

}  // namespace

Vec3 PointerEvent::world() const {
  const auto camera = Camera::Main();
  return camera ? camera->ScreenToWorld(position) : Vec3(0);
}

void stages::PointerEvents() {
  ReadKeys();
  ReadFingers();
}

namespace Fingers {

int Count() { return static_cast<int>(Get().fingers.size()); }

Vec2 Position() {
  const auto& fingers = Get().fingers;
  return fingers.empty() ? Get().last : fingers.front()->event.position;
}

FingerPhase Phase() {
  const auto& fingers = Get().fingers;
  return fingers.empty() ? FingerPhase::Ended : fingers.front()->phase;
}

void ExpectSecondPress() {
  if (Count() == 0) return;
  const auto& finger = Get().fingers.front();
  // Who has carried something there wants to go on, and doesn't press twice.
  if (finger->drag && HasPulled(*finger)) return;
  Get().pressedFirst = finger;
  Get().secondUntil = Time::RealNow() + kTwice;
}

bool IsSecondPress() { return IsSecond(Position()); }

bool AtPlay() {
  return std::ranges::any_of(Get().fingers, [](const auto& finger) {
    return finger->phase == FingerPhase::Ended || !GivesWay(*finger) || !AtRest(*finger);
  });
}

void Take(SceneObject& thing) {
  if (Phase() == FingerPhase::Ended) return;
  Finger& finger = *Get().fingers.front();
  const auto isOther = [&](const auto& taker) { return taker && taker != &thing; };
  if (finger.onInterface || isOther(finger.drag) || isOther(finger.down) || isOther(finger.up)) {
    return;
  }
  finger.event.pressedAgain = finger.down == &thing;
  Meet(finger, thing);
  finger.event.dragging = false;
  finger.event.movement = Vec2(0);
  finger.moved = true;  // the thing comes to it, also if it rests
  Send(finger, finger.down, finger.event.pressedBy, &IPointerDown::OnPointerDown);
}

bool OverInterface() {
  const auto& fingers = Get().fingers;
  return !fingers.empty() && InterfaceAt(fingers.front()->event.position);
}

Ref<SceneObject> ObjectAt(Vec2 screen) {
  if (auto element = InterfaceAt(screen)) return element;
  const auto cameras = Camera::All();
  for (auto camera = cameras.rbegin(); camera != cameras.rend(); ++camera) {
    if ((*camera)->target()) continue;
    const Vec2 world((*camera)->ScreenToWorld(screen));
    for (auto& collider : Physics::At(world, Physics::kAllLayers & ~(1u << Layers::kUntouchable))) {
      if ((*camera)->Shows(collider->object())) return collider->object();
    }
  }
  return nullptr;
}

int DragDistance() { return kDragDistance; }

float TapRadius() { return Screen::Size().y * kTapRadius; }

std::vector<FingerState> All() {
  std::vector<FingerState> all;
  for (const auto& finger : Get().fingers) {
    all.push_back({finger->event.finger, finger->event.position, finger->phase});
  }
  return all;
}

std::optional<FingerState> Numbered(int finger) {
  std::optional<FingerState> latest;
  for (const FingerState& each : All()) {
    if (each.finger == finger) latest = each;
  }
  return latest;
}

Event<const PointerEvent&>& Tapped() { return Get().tapped; }
Event<SwipeDirection>& Swiped() { return Get().swiped; }

void SetSeveral(bool several) { Get().several = several; }

void ForgiveGaps(float seconds) { Get().gap = seconds; }

bool IsMouse() { return Get().isMouse; }

void Press(int finger, Vec2 screen, bool isMouse) {
  Get().reports.push_back({Report::Press, finger, OnScreen(screen), isMouse});
}
void MoveTo(int finger, Vec2 screen) {
  Get().reports.push_back({Report::Move, finger, OnScreen(screen)});
}
void Lift(int finger) { Get().reports.push_back({Report::Lift, finger}); }

Event<int>& Lifted() { return Get().lifted; }

}  // namespace Fingers

namespace Keys {

bool WentDown(Key key) { return Get().wentDown[static_cast<size_t>(key)]; }
void Press(Key key) { Get().keyReports.push_back(key); }
Event<std::string>& Typed() { return Get().typed; }

}  // namespace Keys
}  // namespace engine
