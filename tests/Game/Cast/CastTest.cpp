#include "Game/Scripts/CharacterSelector.h"
#include "Game/Scripts/PatientFace.h"
#include "tests/support/Play.h"

namespace Tavimor {

// Hears what the telephone call tells.
class HeadsetWearer : public Component {
  SCENE(HeadsetWearer, Component, EnableHeadset, DisableHeadset)

 public:
  void EnableHeadset() { worn = true; }
  void DisableHeadset() { worn = false; }
  bool worn = false;
};

namespace {

Vec2 PlaceOf(SceneObject& figure, const char* part) {
  return figure.transform().position() - Pose::Find(figure, part)->transform().position();
}

TEST(Cast, PointsHoldInEveryPose) {
  Play play("CastAtWork");
  SceneObject& patient = *FindObject("Frog");
  for (const auto& pose : EnumValues<AnimatorParameters>()) {
    const auto parameter = static_cast<AnimatorParameters>(pose.value);
    SCOPED_TRACE(EnumName(parameter));
    patient.Get<CharacterAnimatorController>()->SetAnimation(parameter);
    play.Wait(0.5f);
    for (const char* name :
         {"FootPointLeft", "FootPointRight", "KneePointLeft", "KneePointRight", "BellyPoint",
          "ChestPoint", "BackPoint", "ArmpitPoint", "ArmPointLeft", "HandPointRight",
          "ForeheadPoint", "EyesPoint", "NosePoint", "MouthPoint"}) {
      const auto point = Pose::Find(patient, name);
      EXPECT_TRUE(point && point->activeInScene()) << name;
    }
    if (!EnumName(parameter).starts_with("Sitting")) continue;
    const float foot = Pose::Find(patient, "FootPointLeft")->transform().position().y;
    EXPECT_GT(foot, patient.transform().position().y) << "it has not sunk with the hips";
    EXPECT_GT(Pose::Find(patient, "KneePointLeft")->transform().position().y, foot);
  }
}

TEST(Cast, CheeksEndAtTheHeadsEdge) {
  Play play("Cast");
  Transform& cheeks = Pose::Find(*FindObject("Panda"), "Cheeks")->transform();
  // How much redder than green it is at a place on the cheeks.
  auto blush = [&](Vec2 place) {
    const Vec2 at = Camera::Main()->WorldToScreen(cheeks.ToWorld(WithZ(place)));
    const Pixels screen = Screenshot();
    const uint8_t* pixel = screen.At(int(at.x), screen.height - 1 - int(at.y));
    return pixel[0] - pixel[1];
  };
  const Vec2 right(0.78f, 0);
  EXPECT_GT(blush(right), 20);
  cheeks.SetLocalPosition(cheeks.localPosition() + Vec3(0.3f, 0, 0));
  EXPECT_GT(blush(right - Vec2(0.12f, 0)), 20) << "still on the head";
  EXPECT_LT(blush(right + Vec2(0.12f, 0)), 0) << "on the wall beside it";
}

TEST(Cast, WhoLiesDownShowsItsMouth) {
  Play play("Cast");
  const auto patients = FindAllInScenes<CharacterAnimatorController>();
  EXPECT_GE(patients.size(), 22u);
  for (const auto& patient : patients) patient->SetAnimation(AnimatorParameters::OnBack);
  play.Wait(0.6f);
  for (const auto& patient : patients) {
    const Transform& mouth = Pose::Find(patient->object(), "MouthPoint")->transform();
    for (const char* part : {"ArmLeft", "ArmRight", "HandLeft", "HandRight", "Pillow"}) {
      const auto over = Pose::Find(patient->object(), part)->Get<SpriteRenderer>();
      for (const float aside : {-0.3f, 0.0f, 0.3f}) {
        EXPECT_EQ(over->AlphaAt(Vec2(mouth.ToWorld({aside, -0.1f, 0}))), 0)
            << part << " of " << patient->object().name();
      }
    }
  }
}

TEST(Cast, ASpreadArmEndsInOnePaw) {
  Play play("XRayCabinet");
  for (const auto& patient : CharacterSelector::s_instance->characterIdentifiers) {
    const auto tail = Pose::Find(patient->object(), "Tail")->Get<SpriteRenderer>();
    const Vec2 paw(Pose::Find(patient->object(), "HandPointRight")->transform().position());
    for (const Vec2 edge : {Vec2(0.3f, 0), Vec2(-0.3f, 0), Vec2(0, 0.3f), Vec2(0, -0.3f)}) {
      EXPECT_EQ(tail->AlphaAt(paw + edge), 0) << patient->object().name();
    }
  }
}

// The share of a picture that has about this colour.
float ShareOf(Colour colour, const std::string& path) {
  constexpr float kScale = 0.3f;
  constexpr int kAlike = 64;  // the three differences together, out of 255 each
  const Pixels pixels = Picture::Load(path)->Render(kScale);
  const Vec3 wanted = Vec3(colour.r, colour.g, colour.b) * 255.0f;
  float seen = 0, alike = 0;
  for (size_t i = 0; i < pixels.bytes.size(); i += 4) {
    const uint8_t* at = &pixels.bytes[i];
    if (at[3] < 200) continue;
    ++seen;
    const Vec3 difference = glm::abs(Vec3(at[0], at[1], at[2]) - wanted);
    alike += difference.x + difference.y + difference.z < kAlike;
  }
  return alike / seen;
}

// Its paws tell a patient's fur or skin; some have another one on face or ears, but not on both.
TEST(Cast, EachBodyIsDrawnInOnePatientsColours) {
  Play play("HeightWeightMeasurement");
  for (const auto& patient : CharacterSelector::s_instance->characterIdentifiers) {
    SceneObject& figure = patient->object();
    SCOPED_TRACE(figure.name());
    const auto shown = [&](const char* part) {
      return Pose::Find(figure, part)->Get<SpriteRenderer>();
    };
    const Colour skin = shown("HandLeft")->colour();
    EXPECT_EQ(skin, shown("HandRight")->colour());
    EXPECT_TRUE(ShareOf(skin, shown("Head")->picture()->path()) > 0.2f ||
                skin == shown("EarLeft")->colour());
    for (const char* limb : {"Arm", "Leg"}) {  // from near
      EXPECT_GT(ShareOf(skin, Join("Patients/", figure.name(), "/", limb)), 0.5f) << limb;
    }
  }
}

TEST(Cast, PimsyDoesWhatTheRoomsAsk) {
  // "+Name" and "-Name" switch a bool, any other name is a trigger.
  struct Step {
    std::string order;
    float seconds;
    std::string clip;
  };
  const std::vector<std::pair<const char*, std::vector<Step>>> stories = {
      {"Helper", {{"Walk", 2, "WalkLeft"}, {"WalkFlip", 2, "Walk"}, {"Idle", 1, "Idle"}}},
      {"Helper", {{"pumping", 0.5f, "Pump"}, {"joi", 1, "Joi"}, {"", 1, "Idle"}}},
      {"Helper", {{"+Joi", 3, "Joi"}, {"-Joi", 1.3f, "Idle"}}},
      {"Carrier",
       {{"Walk", 1.5f, "WalkDishLeft"}, {"HoldBox", 1, "HoldBox"}, {"WalkBack", 2, "WalkDish"}}},
      {"Carrier",
       {{"Walk", 2, "WalkDishLeft"},
        {"Idle", 5, "HoldBox"},
        {"Walk", 2, "WalkDishLeft"},
        {"PlaceToTable", 1.3f, "Idle"},
        {"WalkEmpty", 2, "Walk"}}},
      {"Carrier", {{"Placed", 1.4f, "Present"}, {"", 2, "WalkLeft"}}},
      {"Carrier",
       {{"DropBowl", 0.3f, "PlaceToTable"},
        {"Idle", 4, "Idle"},
        {"Joy", 0.5f, "Clap"},
        {"Blow", 2.9f, "Blow"},
        {"", 1, "Idle"}}},
      {"Receptionist",
       {{"+WalkBack", 2, "WalkLeft"}, {"-WalkBack", 0.1f, "Idle"}, {"TakePill", 1, "HandOver"}}},
      {"Stroller", {{"+WalkFlip", 2, "Walk"}, {"+Joi", 1, "Joi"}, {"-Joi", 1, "Walk"}}},
      {"Frog", {{"+WalkFlip", 1, "WalkLeft"}}},
  };
  for (const auto& [who, steps] : stories) {
    Play play("CastAtWork");
    Animator& animator = *FindObject(who)->Get<Animator>();
    for (const auto& [order, seconds, clip] : steps) {
      if (order.starts_with('+') || order.starts_with('-')) {
        animator.SetBool(order.substr(1), order[0] == '+');
      } else if (!order.empty()) {
        animator.SetTrigger(order);
      }
      play.Wait(seconds);
      EXPECT_EQ(animator.playing().front()->name(), clip) << who << " after " << order;
    }
  }
}

TEST(Cast, TheReceptionistWearsTheHeadsetForTheCall) {
  Play play("CastAtWork");
  SceneObject& cat = *FindObject("Receptionist");
  const HeadsetWearer& headset = cat.Add<HeadsetWearer>();
  cat.Get<Animator>()->SetTrigger("Call");
  play.Wait(2);
  EXPECT_TRUE(headset.worn);
  play.Wait(3.4f);
  EXPECT_FALSE(headset.worn) << "before she walks back";
}

TEST(Cast, AnOffsetPutsACatOutOfStep) {
  Play play("CastAtWork");
  SceneObject &helper = *FindObject("Helper"), &receptionist = *FindObject("Receptionist");
  auto apart = [&] {
    return glm::distance(PlaceOf(helper, "Head"), PlaceOf(receptionist, "Head"));
  };
  EXPECT_LT(apart(), 0.001f);
  receptionist.Get<Animator>()->SetFloat("Offset", 0.5f);
  play.Wait(0.1f);
  EXPECT_GT(apart(), 0.02f);
}

TEST(Cast, AFigureThatLacksItsPartsIsReportedAndTheSceneGoesOn) {
  ExpectError("Ghost");
  Play play("Empty");
  SceneObject::Make("Ghost").Add<PatientFace>();
  play.Wait(1);
}

}  // namespace
}  // namespace Tavimor
