// A thing that the child still needs is never outside the view, or covered, once it has been let
// go, also when the camera moves afterwards or the window gets another shape.

#include "Game/Scripts/CameraTools.h"
#include "Game/Scripts/DraggDropSystem/IInput.h"
#include "Game/Scripts/DraggDropSystem/WithinReach.h"
#include "Game/Scripts/Dravellis/Drag/DraggableItem2D.h"
#include "tests/Game/WholeGame/Steps.h"
#include "tests/support/HandPlay.h"

namespace Tavimor::WholeGame {
namespace {

// Takes the room's steps, but flings what can be carried: as soon as it can be touched, whenever
// the camera moves, and to every edge and under everything else before a step needs it. Now and
// then it pulls the window wider or narrower first.
class WildChild : public HandPlay {
 public:
  explicit WildChild(const Visit& visit)
      : HandPlay(visit.room.scene, visit.Prepare()), _room(visit.room) {}

  void PlayToTheEnd() {
    const auto strict = OnTrouble;
    try {
      // A fling may do a step before its time, so the steps can go astray: the hand does the rest.
      OnTrouble = [](const std::string& what) { std::cout << "astray: " << what << "\n"; };
      _wild = true;
      try {
        _room.steps(*this);
      } catch (const std::runtime_error& error) {
        Trouble(error.what());
      }
      _wild = false;
      Lift();
      OnTrouble = strict;
      FollowTheHand([] { return false; }, _room.withoutHand);
    } catch (const Over&) {
    }
  }

 private:
  struct Over {};

  // --- When it flings ---

  void AfterFrame() override {
    RoomPlay::AfterFrame();
    if (IsOver(*this, _room.scene)) throw Over();
    const Box view = Camera::Main()->view();
    const bool moves = view.min != _view.min || view.max != _view.max;
    _view = view;
    if (!_wild) return;
    if (moves && !_cameraMoved) _flungEarly.clear();
    _cameraMoved = moves;
    if (Fingers::Count() > 0) return;

    for (const Ref<SceneObject>& thing : Carriables()) {
      if (!InReach(thing) || std::ranges::count(_flungEarly, thing)) continue;
      _flungEarly.push_back(thing);
      if (_flings % 2 == 0) {
        WaitAndWatch(0.6f);  // it comes to rest
        if (!InReach(thing)) return;
        const Vec2 middle = _view.center();
        ChangeShape();
        WaitAndWatch(1.5f);
        if (Distance(_view.center(), middle) > 0.01f) return;  // the room has gone on by itself
        if (!ComesWithinReach(thing)) return;
      }
      const auto edges = Edges();
      return Fling(thing, edges[_flings % edges.size()]);
    }
  }

  void BeforePress(SceneObject& pressed) override {
    if (!_wild || Fingers::Count() > 0 ||
        !std::ranges::count(Carriables(), Ref<SceneObject>(pressed)))
      return;
    if (ComesWithinReach(pressed)) Meddles(pressed);
  }

  // Once with each thing.
  bool Meddles(SceneObject& pressed) override {
    const Ref<SceneObject> thing = pressed;
    if (!std::ranges::count(Carriables(), thing) || std::ranges::count(_flungAllOver, thing)) {
      return false;
    }
    _flungAllOver.push_back(thing);

    std::vector<Vec2> places = Edges();
    for (const auto& button : All("PauseButton")) places.push_back(ScreenPoint(button));
    for (const Vec2 place : places) {
      Fling(thing, place);
      if (!ComesWithinReach(thing)) return true;
    }
    for (const auto& cover : Covers(thing)) {
      if (cover) Fling(thing, ScreenPoint(cover), true);
      if (!ComesWithinReach(thing)) break;
    }
    return true;
  }

  // --- What, and where to ---

  static bool CanBeTouched(const Ref<SceneObject>& thing) {
    const auto grip = thing ? thing->GetInChildren<Collider>() : nullptr;
    if (!grip || !grip->live() || grip->object().layer() == Layers::kUntouchable) return false;
    const bool shrunkAway = grip->bounds().size() == Vec2(0);
    return !shrunkAway && DragDropSystem::TakesPress(*thing);
  }

  static std::vector<Ref<SceneObject>> Carriables() {
    std::vector<Ref<SceneObject>> things;
    for (const auto& component : FindAllInScenes<Component>()) {
      const bool onlyTells = dynamic_cast<DragDropSystem::InputInformation*>(component.get());
      const bool drags = dynamic_cast<IDrag*>(component.get()) ||
                         dynamic_cast<Dravellis::DraggableItem2D*>(component.get());
      if (drags && !onlyTells && component->live() && CanBeTouched(component->object())) {
        things.push_back(component->object());
      }
    }
    return things;
  }

  // The first few things that would take its press if they lay over it.
  std::vector<Ref<SceneObject>> Covers(const Ref<SceneObject>& thing) const {
    std::vector<Ref<SceneObject>> covers;
    for (const auto& collider : FindAllInScenes<Collider>()) {
      const Ref<SceneObject> other = collider->object();
      const bool onTop = Fingers::ObjectAt(ScreenPoint(other)) == other;
      if (other != thing && onTop && Seen().Contains(ScreenPoint(other))) covers.push_back(other);
    }
    covers.resize(std::min<size_t>(covers.size(), 6));
    return covers;
  }

  // Just beyond the screen, as a mouse that is held goes.
  static std::vector<Vec2> Edges() {
    std::vector<Vec2> edges;
    for (const Vec2 side : {Vec2(-1, 1), Vec2(1, 0), Vec2(-1, -1), Vec2(0, 1), Vec2(1, -1),
                            Vec2(-1, 0), Vec2(1, 1), Vec2(0, -1)}) {
      edges.push_back(Screen::Size() * (0.5f + 0.6f * side));
    }
    return edges;
  }

  // At a blow, so that it meets nothing on the way. The finger ends there, or else the thing.
  void Fling(const Ref<SceneObject>& thing, Vec2 screen, bool thingEndsThere = false) {
    const bool wild = std::exchange(_wild, false);
    ++_flings;
    _viewOfFling = _view;
    PressAt(ScreenPoint(thing));
    Slide(screen, kFrame);
    if (thingEndsThere) {
      Wait(0.2f);
      if (thing) Slide(2.0f * screen - ScreenPoint(thing), kFrame);
    }
    Wait(2 * kFrame);
    Lift();
    _wild = wild;
  }

  void WaitAndWatch(float seconds) {
    const bool wild = std::exchange(_wild, false);
    Wait(seconds);
    _wild = wild;
  }

  void ChangeShape() {
    const bool wide = Screen::Size().x > 4 * Screen::Size().y / 3;
    Screen::SetSize(wide ? 768 : 1024, 576);
    _viewOfFling = _view;
  }

  // --- What must hold ---

  // The screen without its rim, where only a stub of a thing would be.
  static Box Seen() {
    const Vec2 rim(Screen::Size().y / 30);
    return {rim, Screen::Size() - rim};
  }

  bool InReach(const Ref<SceneObject>& thing) const {
    if (!Seen().Contains(ScreenPoint(thing))) return false;
    const SceneObject* top = Fingers::ObjectAt(ScreenPoint(thing)).get();
    while (top && top != thing.get()) top = top->parent();
    return top;
  }

  // Waits until it has come to rest. False too if it has been used up, which is no fault.
  bool ComesWithinReach(const Ref<SceneObject>& thing) {
    const bool wild = std::exchange(_wild, false);
    int resting = 0;
    for (int frame = 0; frame < 250 && resting < 5 && CanBeTouched(thing); ++frame) {
      const Vec2 before = ScreenPoint(thing);
      Wait(kFrame);
      const bool rests = thing && InReach(thing) && Distance(before, ScreenPoint(thing)) < 1;
      resting = rests ? resting + 1 : 0;
    }
    _wild = wild;
    if (!std::ranges::count(Carriables(), thing)) return false;
    if (InReach(thing)) return true;
    if (!_view.Overlaps(_viewOfFling)) return false;  // its touch has led to another place
    const auto over = Fingers::ObjectAt(ScreenPoint(thing));
    const Vec2 place = MiddleOf(thing);
    ADD_FAILURE() << thing->Path() << Join(" stays out of reach at ", place.x, ",", place.y)
                  << (over && over != thing ? ", under " + over->Path() : "");
    throw Over();
  }

  const Room _room;
  bool _wild = false;  // not while it flings, or watches what becomes of that
  Box _view, _viewOfFling;
  bool _cameraMoved = false;
  std::vector<Ref<SceneObject>> _flungEarly, _flungAllOver;
  size_t _flings = static_cast<size_t>(NumberFromEnvironment("HANDS_SEED", 0));
};

using Reach = testing::TestWithParam<Visit>;
INSTANTIATE_TEST_SUITE_P(Rooms, Reach, testing::ValuesIn(Visit::All()),
                         testing::PrintToStringParamName());

TEST_P(Reach, NothingThatIsFlungIsLost) { WildChild(GetParam()).PlayToTheEnd(); }

}  // namespace
}  // namespace Tavimor::WholeGame
