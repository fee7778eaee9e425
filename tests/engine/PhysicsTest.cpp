#include <gmock/gmock.h>

#include "engine/drawing/Camera.h"
#include "engine/drawing/Sprite.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Tween.h"
#include "engine/scene/World.h"
#include "tests/support/Calls.h"
#include "tests/support/Frames.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// Notes its contacts, as "Cup began Tray", and can do something in one of them.
class Feeler : public Component, public ITouch, public IHit {
  SCENE(Feeler, Component)
 public:
  std::function<void(const std::string& call)> act;
  std::optional<Hit> hit;

 private:
  void Note(const char* what, Collider& other) {
    calls.push_back(name() + " " + what + " " + other.name());
    if (act) act(what);
  }
  void OnTouchBegan(Collider& other) override { Note("began", other); }
  void OnTouching(Collider& other) override { Note("touching", other); }
  void OnTouchEnded(Collider& other) override { Note("ended", other); }
  void OnHit(const Hit& met) override {
    hit = met;
    Note("hit", *met.other);
  }
  void OnHitEnded(Collider& other) override { Note("left", other); }
};

template <class Shape = BoxCollider>
SceneObject& Make(const std::string& name, Vec2 at, SceneObject* parent = nullptr) {
  SceneObject& object = SceneObject::Make(name, parent);
  object.transform().SetPosition(at);
  object.Add<Shape>();
  return object;
}

// --- Contacts with triggers ---

// A cup of size 1 that lies 2 units beside a tray of size 1; the tray notes what happens.
class Contacts : public testing::Test {
 protected:
  Contacts() {
    feeler = tray.Add<Feeler>();
    Frames(1);
  }
  void Join() {
    cup.transform().SetPosition(Vec2(0.5f, 0));
    Frames(1);
    EXPECT_THAT(Taken(), ElementsAre("Tray began Cup"));
  }

  SceneObject& shelf = SceneObject::Make("Shelf");
  SceneObject& cup = Make("Cup", {2, 0}, &shelf);
  SceneObject& tray = Make("Tray", {0, 0});
  Ref<Feeler> feeler;
};

TEST_F(Contacts, BeginLastAndEndHoweverTheObjectIsMoved) {
  struct {
    const char* how;
    std::function<void()> there, back;
  } const ways[] = {
      {"dragged", [&] { cup.transform().SetPosition(Vec2(1, 0)); },
       [&] { cup.transform().SetPosition(Vec2(2, 0)); }},
      {"with its parent", [&] { shelf.transform().SetPosition(Vec2(-1, 0)); },
       [&] { shelf.transform().SetPosition(Vec2(0, 0)); }},
      {"scaled", [&] { cup.transform().SetLocalScale(3); },
       [&] { cup.transform().SetLocalScale(1); }},
      {"turned",
       [&] { shelf.transform().SetAngles({0, 180, 0}), cup.transform().Move({1.5f, 0, 0}); },
       [&] { cup.transform().Move({-1.5f, 0, 0}), shelf.transform().SetAngles({0, 0, 0}); }},
      {"reshaped", [&] { cup.Get<BoxCollider>()->SetSize({4, 1}); },
       [&] { cup.Get<BoxCollider>()->SetSize({1, 1}); }},
  };
  for (const auto& way : ways) {
    SCOPED_TRACE(way.how);
    way.there();
    Frames(1);
    EXPECT_THAT(Taken(), ElementsAre("Tray began Cup"));
    Frames(2);
    EXPECT_THAT(Taken(), ElementsAre("Tray touching Cup", "Tray touching Cup"));
    way.back();
    Frames(2);
    EXPECT_THAT(Taken(), ElementsAre("Tray ended Cup"));
  }
}

TEST_F(Contacts, ATweenCarriesTheColliderAlong) {
  MoveTo(cup.transform(), {-2, 0, 0}, 0.5f);
  Frames(30);
  const auto taken = Taken();
  ASSERT_GT(taken.size(), 3u);
  EXPECT_EQ(taken.front(), "Tray began Cup");
  EXPECT_EQ(taken.back(), "Tray ended Cup");
}

TEST_F(Contacts, EndOnceWhenOneSideGoesAndBeginAgainWhenItComesBack) {
  Collider& collider = *cup.Get<Collider>();
  struct {
    const char* how;
    std::function<void()> off, on;
  } const ways[] = {
      {"collider", [&] { collider.SetEnabled(false); }, [&] { collider.SetEnabled(true); }},
      {"object", [&] { cup.SetActive(false); }, [&] { cup.SetActive(true); }},
      {"scale 0", [&] { cup.transform().SetLocalScale({0, 1, 1}); },
       [&] { cup.transform().SetLocalScale(1); }},
      {"layers", [&] { Physics::SetMeeting(0, 0, false); },
       [&] { Physics::SetMeeting(0, 0, true); }},
      {"no trigger", [&] { collider.SetTrigger(false), tray.Get<Collider>()->SetTrigger(false); },
       [&] { collider.SetTrigger(true); }},
  };
  Join();
  for (const auto& way : ways) {
    SCOPED_TRACE(way.how);
    way.off();
    EXPECT_THAT(Taken(), IsEmpty());
    Frames(3);
    EXPECT_THAT(Taken(), ElementsAre("Tray ended Cup"));
    way.on();
    Frames(1);
    EXPECT_THAT(Taken(), ElementsAre("Tray began Cup"));
  }
  // Off and on between two steps is nothing.
  cup.SetActive(false);
  cup.SetActive(true);
  Frames(1);
  EXPECT_THAT(Taken(), ElementsAre("Tray touching Cup"));
}

TEST_F(Contacts, AnObjectTouchesAsLongAsOneOfItsCollidersDoes) {
  CircleCollider& second = cup.Add<CircleCollider>();
  Join();
  cup.Get<BoxCollider>()->SetEnabled(false);
  Frames(1);
  EXPECT_THAT(Taken(), ElementsAre("Tray touching Cup"));
  second.SetEnabled(false);
  Frames(1);
  EXPECT_THAT(Taken(), ElementsAre("Tray ended Cup"));
}

TEST_F(Contacts, EndWhenTheOtherIsDestroyed) {
  Join();
  Destroy(*cup.Get<Collider>());
  Frames(2);
  EXPECT_THAT(Taken(), ElementsAre("Tray touching Cup", "Tray ended Cup"));
  cup.Add<CircleCollider>();
  Frames(1);
  EXPECT_THAT(Taken(), ElementsAre("Tray began Cup"));
  Destroy(cup);
  Frames(2);
  EXPECT_THAT(Taken(), ElementsAre("Tray touching Cup", "Tray ended Cup"));
}

TEST_F(Contacts, EachCallMaySwitchOffAndDestroyBothSides) {
  for (const std::string when : {"began", "touching", "ended"}) {
    for (int deed = 0; deed < 5; ++deed) {
      SCOPED_TRACE(when + " " + std::to_string(deed));
      const Ref<SceneObject> a = Make("A", {10, 0});
      const Ref<SceneObject> b = Make("B", {12, 0});
      const Ref<SceneObject> c = Make("C", {10, 0.5f});
      auto act = [&, deed](const std::string& call) {
        if (call != when) return;
        if (deed == 0 && b) b->SetActive(false);
        if (deed == 1 && a) Destroy(*a);
        if (deed == 2 && b->Get<Collider>()) Destroy(*b->Get<Collider>());
        if (deed == 3) a->Get<Collider>()->SetEnabled(false);
        if (deed == 4 && b && c) Destroy(*c), Destroy(*b), c->SetActive(false);
      };
      for (auto& each : {a, b, c}) each->Add<Feeler>().act = act;
      b->transform().SetPosition(Vec2(10, 0));
      Frames(2);
      if (b) b->transform().SetPosition(Vec2(12, 0));
      Frames(2);
      for (auto& each : {a, b, c}) {
        if (each) Destroy(*each);
      }
      Frames(1);
      // Whatever has begun has ended, except for those who had gone themselves.
      std::map<std::string, int> open;
      for (const std::string& call : Taken()) {
        if (call.find("began") != std::string::npos) ++open[call.substr(0, 1) + call.back()];
        if (call.find("ended") != std::string::npos) --open[call.substr(0, 1) + call.back()];
      }
      for (const auto& [who, count] : open) EXPECT_TRUE(count == 0 || count == 1) << who;
    }
  }
}

TEST_F(Contacts, LeavingTheSceneReportsNothing) {
  Join();
  tray.KeepForever();
  Scene& next = Scene::MakeEmpty("Next");
  Scene& old = cup.scene();
  Scene::SetActive(next);
  Scene::Unload(old);
  Taken();
  Frames(1);
  Taken();
  Frames(3);
  EXPECT_THAT(Taken(), IsEmpty());
}

// --- Shapes and queries ---

TEST(Shapes, CoverWhatTheyShowOf) {
  SceneObject& object = SceneObject::Make("Thing");
  struct {
    const char* shape;
    std::function<Collider&()> make;
    std::vector<Vec2> inside, outside;
  } const shapes[] = {
      {"box",
       [&]() -> Collider& {
         auto& box = object.Add<BoxCollider>();
         box.SetSize({2, 1});
         return box;
       },
       {{0.9f, 0.4f}, {-0.9f, -0.4f}},
       {{1.1f, 0}, {0, 0.6f}}},
      {"circle",
       [&]() -> Collider& { return object.Add<CircleCollider>(); },
       {{0.34f, 0.34f}},
       {{0.37f, 0.37f}}},
      {"capsule",
       [&]() -> Collider& { return object.Add<CapsuleCollider>(); },
       {{0, 0.99f}, {0.49f, 0.5f}},
       {{0.4f, 0.9f}, {0.51f, 0}}},
      // A U, once each way round: the gap in it is free.
      {"polygon",
       [&]() -> Collider& {
         auto& polygon = object.Add<PolygonCollider>();
         polygon.SetPoints({{-2, 2}, {-2, -1}, {2, -1}, {2, 2}, {1, 2}, {1, 0}, {-1, 0}, {-1, 2}});
         return polygon;
       },
       {{-1.5f, 1.5f}, {1.5f, 1.5f}, {0, -0.5f}, {-1.9f, -0.9f}},
       {{0, 0.5f}, {0, 1.9f}, {0, -1.1f}, {2.1f, 0}}},
      {"polygon, clockwise",
       [&]() -> Collider& {
         auto& polygon = object.Add<PolygonCollider>();
         polygon.SetPoints({{-1, 2}, {-1, 0}, {1, 0}, {1, 2}, {2, 2}, {2, -1}, {-2, -1}, {-2, 2}});
         return polygon;
       },
       {{-1.5f, 1.5f}, {1.5f, 1.5f}, {0, -0.5f}},
       {{0, 0.5f}, {0, 1.9f}}},
  };
  for (const auto& each : shapes) {
    SCOPED_TRACE(each.shape);
    Collider& collider = each.make();
    Transform& place = object.transform();
    auto check = [&](const char* pose) {
      SCOPED_TRACE(pose);
      for (Vec2 point : each.inside) {
        const Vec2 world(place.ToWorld(WithZ(point)));
        EXPECT_TRUE(collider.Contains(world)) << point.x << ", " << point.y;
        EXPECT_THAT(Physics::At(world), ElementsAre(Ref<Collider>(collider)));
      }
      for (Vec2 point : each.outside) {
        const Vec2 world(place.ToWorld(WithZ(point)));
        EXPECT_FALSE(collider.Contains(world)) << point.x << ", " << point.y;
        EXPECT_THAT(Physics::At(world), IsEmpty());
      }
    };
    check("as it is");
    place.SetPosition(Vec3(100, -30, 2));
    place.SetLocalAngles({0, 180, 30});
    place.SetLocalScale({3, 3, 0});
    check("moved, turned, mirrored, scaled and flat");
    place.SetLocalScale({1, 0, 1});
    EXPECT_FALSE(collider.Contains(Vec2(place.position())));
    place.SetPosition(Vec2(0));
    place.SetLocalAngles(Vec3(0));
    place.SetLocalScale(1);
    Destroy(collider);
    Frames(1);
  }
}

TEST(Shapes, ABoxWithoutSizeIsAsLargeAsThePicture) {
  SceneObject& object = SceneObject::Make("Plate");
  SpriteRenderer& plate = object.Add<SpriteRenderer>();
  plate.SetPicture(Picture::FromPixels("plate", 400, 200, std::vector<uint8_t>(400 * 200 * 4)));
  object.Add<BoxCollider>().SetSize(Vec2(0));
  EXPECT_THAT(Physics::At({1.9f, 0.9f}), testing::SizeIs(1));
  EXPECT_THAT(Physics::At({2.1f, 0}), IsEmpty());
  plate.SetPicture(Picture::FromPixels("large", 600, 200, std::vector<uint8_t>(600 * 200 * 4)));
  EXPECT_THAT(Physics::At({2.1f, 0}), testing::SizeIs(1));
}

TEST(Queries, FindTheTopmostFirst) {
  auto names = [](const auto& found) {
    std::vector<std::string> all;
    for (const auto& each : found) all.push_back(each->name());
    return all;
  };
  SceneObject& bottom = Make("Bottom", {0, 0});
  bottom.Add<SpriteRenderer>().SetOrder(1);
  SceneObject& near = Make("Near", {0, 0});
  near.Add<SpriteRenderer>().SetOrder(2);
  near.transform().SetPosition(Vec3(0, 0, -1));
  Make("Far", {0, 0}).Add<SpriteRenderer>().SetOrder(2);
  // Without pictures of their own: over a lower one, and on top of another.
  SceneObject& frame = Make("Frame", {0, 0});
  SceneObject::Make("Drawn", &frame).Add<SpriteRenderer>().SetOrder(0);
  Make("Sticker", {0, 0}, &near).SetLayer(3);
  EXPECT_THAT(names(Physics::At({0, 0})), ElementsAre("Sticker", "Near", "Far", "Bottom", "Frame"));
  EXPECT_THAT(names(Physics::InBox({1, 0}, {1.5f, 1}, 1 << 3)), ElementsAre("Sticker"));
  EXPECT_THAT(names(Physics::InCircle({1, 1}, 0.6f)), IsEmpty());
  EXPECT_THAT(names(Physics::InCircle({1, 1}, 0.8f, ~(1u << 3))),
              ElementsAre("Near", "Far", "Bottom", "Frame"));
}

TEST(Queries, ALineMeetsWhatItStartsInAndWhatItCrosses) {
  Make("First", {0, 0});
  Make<CircleCollider>("Second", {3, 0});
  Make<CapsuleCollider>("Third", {6, 0});
  struct {
    Vec2 from, to;
    std::vector<std::pair<std::string, float>> hits;
  } const lines[] = {
      {{0, 0}, {10, 0}, {{"First", 0}, {"Second", 2.5f}, {"Third", 5.5f}}},
      {{10, 0}, {2, 0}, {{"Third", 3.5f}, {"Second", 6.5f}}},
      {{0.2f, 0}, {0.2f, 0}, {{"First", 0}}},
      {{1, 0}, {1, 0}, {}},
      {{-5, 2}, {5, 2}, {}},
  };
  for (const auto& line : lines) {
    const auto hits = Physics::AlongLine(line.from, line.to);
    ASSERT_EQ(hits.size(), line.hits.size());
    for (size_t i = 0; i < hits.size(); ++i) {
      EXPECT_EQ(hits[i].collider->name(), line.hits[i].first);
      EXPECT_NEAR(hits[i].distance, line.hits[i].second, 1e-3f);
    }
  }
}

TEST(Queries, ABoxMeetsWhatALineWouldMiss) {
  Make("Step", {0.9f, 0});
  Make<CircleCollider>("Ball", {10, 0});
  SceneObject& ramp = Make("Ramp", {20, 0});
  ramp.Get<BoxCollider>()->SetSize({10, 0.001f});
  ramp.transform().Turn(45);
  struct {
    Vec2 from, to;
    std::optional<Physics::RayHit> hit;
  } const casts[] = {
      {{0, 3}, {0, -3}, {{nullptr, {0.45f, 0.5f}, {0, 1}, 2.45f}}},
      {{10, 3}, {10, -3}, {{nullptr, {10, 0.5f}, {0, 1}, 2.45f}}},
      {{20, 3}, {20, -3}, {{nullptr, {20.5f, 0.5f}, {-0.707f, 0.707f}, 2.45f}}},
      {{1, 0}, {1, -3}, {{nullptr, {1, 0}, {0, 0}, 0}}},
      {{0, 3}, {0, 1}, {}},
      {{-3, 0}, {2, 5}, {}},
  };
  for (const auto& cast : casts) {
    SCOPED_TRACE(&cast - casts);
    const auto hits = Physics::BoxAlongLine({1, 0.1f}, cast.from, cast.to);
    ASSERT_EQ(hits.size(), cast.hit ? 1u : 0u);
    if (!cast.hit) continue;
    EXPECT_LT(Distance(hits[0].point, cast.hit->point), 0.06f);
    EXPECT_LT(Distance(hits[0].normal, cast.hit->normal), 0.01f);
    EXPECT_NEAR(hits[0].distance, cast.hit->distance, 0.01f);
  }
}

TEST_F(Contacts, AreOnlyBetweenLayersThatTheTableLetsMeet) {
  cup.SetLayer(Layers::Number("AutoLine_1"));
  cup.transform().SetPosition(Vec2(0.5f, 0));
  for (const char* apart : {"Line_0", "Untouchable"}) {
    tray.SetLayer(Layers::Number(apart));
    Frames(1);
    EXPECT_THAT(Taken(), IsEmpty()) << apart;
  }
  tray.SetLayer(Layers::Number("Line_1"));
  Join();

  LayerMask lanes;
  ReadValue(SceneValue(Json::array({"Line_0", "Line_1"}), nullptr, "lanes", "test"), lanes);
  EXPECT_THAT(Physics::At({0.4f, 0}, lanes), ElementsAre(tray.Get<Collider>()));
}

// --- Bodies ---

// A solid floor whose upper side is at 0, and a ball 2 units above it.
class Bodies : public testing::Test {
 protected:
  Bodies() {
    floor.Get<BoxCollider>()->SetSize({20, 1});
    floor.Get<BoxCollider>()->SetTrigger(false);
    ball.Get<Collider>()->SetTrigger(false);
    feeler = ball.Add<Feeler>();
    body = ball.Add<Body>();
  }
  Vec2 place() const { return Vec2(ball.transform().position()); }

  SceneObject& floor = Make("Floor", {0, -0.5f});
  SceneObject& ball = Make<CircleCollider>("Ball", {0, 2.5f});
  Ref<Body> body;
  Ref<Feeler> feeler;
};

TEST_F(Bodies, FallOnTheFloorAndLeaveItWhenItGoes) {
  Frames(10);
  EXPECT_NEAR(place().y, 2.5f - 9.81f * 0.2f * 0.2f / 2, 0.05f);
  EXPECT_THAT(Taken(), IsEmpty());
  Frames(100);
  EXPECT_NEAR(place().y, 0.5f, 0.03f);
  EXPECT_THAT(Taken(), ElementsAre("Ball hit Floor"));
  ASSERT_FALSE(feeler->hit->points.empty());
  EXPECT_NEAR(Distance(feeler->hit->points[0], {0, 0}), 0, 0.05f);
  EXPECT_NEAR(feeler->hit->speed, std::sqrt(2 * 9.81f * 2), 0.3f);
  Frames(100);  // asleep by now
  floor.transform().Move({0, -3, 0});
  Frames(10);
  EXPECT_THAT(Taken(), ElementsAre("Ball left Floor"));
  EXPECT_LT(place().y, 0.4f);
}

TEST_F(Bodies, RestWheneverTheyAreActivated) {
  Frames(10);
  body->SetSpin(90);
  ball.SetActive(false);
  const Vec2 before = place();
  Frames(10);
  EXPECT_EQ(place(), before);
  ball.SetActive(true);
  EXPECT_EQ(body->velocity(), Vec2(0));
  EXPECT_EQ(body->spin(), 0);
  Frames(5);
  EXPECT_LT(place().y, before.y);
}

TEST_F(Bodies, GoWhereTheyArePushedAndWhereTheirObjectIsPut) {
  body->SetGravity(0);
  body->SetMass(2);
  body->Push({4, 0});
  body->SetSpin(90);
  EXPECT_EQ(body->velocity(), Vec2(2, 0));
  Frames(50);
  EXPECT_NEAR(place().x, 2, 0.01f);
  EXPECT_NEAR(ball.transform().angles().z, 90, 5);
  ball.transform().SetPosition(Vec3(-5, 3, 7));
  Frames(50);
  EXPECT_NEAR(place().x, -3, 0.01f);
  EXPECT_EQ(ball.transform().position().z, 7);
  body->SetKinematic(true);
  body->SetVelocity({0, 0});
  body->MoveTo({1, 1});
  Frames(1);
  EXPECT_NEAR(Distance(place(), {1, 1}), 0, 1e-3f);
  Frames(5);
  EXPECT_NEAR(Distance(place(), {1, 1}), 0, 1e-3f);

  // Also before it has ever moved.
  body->SetEnabled(false);
  body->SetEnabled(true);
  ball.transform().SetPosition(Vec3(0));
  ball.transform().SetAngles(Vec3(0));
  Frames(1);
  EXPECT_EQ(place(), Vec2(0));
}

// Notes where it is drawn. It changes its size there, which is no move.
class Sight : public Camera, public IAfterDraw {
  SCENE(Sight, Camera)
 public:
  float place = 0;

 private:
  void OnDrawn() override {
    place = transform().position().x;
    transform().SetLocalScale(1.5f - transform().localScale().x);
  }
};

TEST_F(Bodies, FlyOnInEachPictureHoweverManyThereAre) {
  body->SetGravity(0);
  body->SetVelocity({6, 0});
  const Sight& sight = ball.Add<Sight>();
  for (int picture = 1; picture <= 12; ++picture) {
    Frames(1, 1 / 60.0f);
    EXPECT_NEAR(sight.place, 0.1f * static_cast<float>(picture), 1e-3f);
  }
}

TEST_F(Bodies, AreNoFasterOnOneThatCarriesThem) {
  SceneObject::Make("Rider", &ball).Add<Body>();
  for (const auto& each : ball.GetAllInChildren<Body>()) {
    each->SetGravity(0);
    each->SetVelocity({3, 0});
  }
  Frames(60, 1 / 60.0f);
  EXPECT_NEAR(ball.Child("Rider")->transform().position().x, 3, 0.1f);
}

TEST_F(Bodies, KeepTheirPlaceOnAParentThatShrinksAwayAndComesBack) {
  SceneObject& board = SceneObject::Make("Board");
  board.transform().SetPosition(Vec2(40, -60));
  ball.transform().SetParent(board.transform(), false);
  body->SetKinematic(true);
  for (const float scale : {0.0f, 0.0003f, 1.0f}) {
    board.transform().SetLocalScale(Vec3(scale));
    Frames(3);
    EXPECT_EQ(Vec2(ball.transform().localPosition()), Vec2(0, 2.5f)) << scale;
  }
}

TEST_F(Bodies, CarryTheCollidersOfTheirChildren) {
  ball.Get<Collider>()->SetEnabled(false);
  SceneObject& foot = Make("Foot", {0, 1}, &ball);
  foot.Get<Collider>()->SetTrigger(false);
  Frames(100);
  EXPECT_NEAR(place().y, 2, 0.05f);
  EXPECT_THAT(Taken(), ElementsAre("Ball hit Floor"));
}

TEST_F(Bodies, SpinAtOnceWhenTheyArePushedRound) {
  Frames(1);
  body->PushSpin(0.125f);  // a disc of mass 1 and radius 0.5
  EXPECT_NEAR(body->spin(), 180 / kPi, 0.5f);
}

TEST(Chance, FillsTheUnitCircleEvenly) {
  int inner = 0;
  Vec2 sum(0);
  for (int i = 0; i < 1000; ++i) {
    const Vec2 point = Random::InUnitCircle();
    ASSERT_LE(Length(point), 1.0001f);
    inner += Length(point) < 0.5f;
    sum += point;
  }
  EXPECT_NEAR(inner, 250, 50);
  EXPECT_LT(Length(sum), 70);
}

TEST_F(Bodies, PassThroughTriggersAndLayersThatDontMeet) {
  for (int way = 0; way < 2; ++way) {
    ball.transform().SetPosition(Vec2(0, 2.5f));
    body->SetVelocity({0, 0});
    if (way == 0) {
      floor.Get<Collider>()->SetTrigger(true);
    } else {
      floor.Get<Collider>()->SetTrigger(false);
      floor.SetLayer(5);
      Physics::SetMeeting(0, 5, false);
    }
    Frames(60);
    EXPECT_LT(place().y, -2) << way;
  }
}

}  // namespace
}  // namespace engine
