#include "Game/Scripts/CameraTools.h"
#include "Game/Scripts/CharacterSelector.h"
#include "Game/Scripts/Href.h"
#include "Game/Scripts/NeedController.h"
#include "Game/Scripts/PatientFace.h"
#include "Game/Scripts/SceneLoader.h"
#include "tests/support/Play.h"

namespace Tavimor {
namespace {

std::string PictureOf(const char* name) {
  const auto found = FindObject(name);
  return found && found->activeInScene() ? found->Get<SpriteRenderer>()->picture()->path() : "";
}

struct Choice {
  std::string stored;
  Character patient;
  std::string leg, bareLeg;
};

TEST(Patient, ComesToTheRoomAsTheHallHasChosen) {
  for (const Choice& row : {
           Choice{"Okrun", Character::Okrun, "Patients/Okrun/Leg", ""},
           {"Lumetta_7", Character::Lumetta_7, "", "Patients/Lumetta_7/Leg"},
           {"", Character::Mirtel, "Patients/Mirtel/Leg", ""},
           {"Nobody", Character::Mirtel, "Patients/Mirtel/Leg", ""},
       }) {
    SCOPED_TRACE(row.stored);
    Store::SetText("CharacterName", row.stored);
    Play play("OnStage");
    EXPECT_EQ(CharacterSelector::GetCharacterStatic(), row.patient);
    const auto shown = FindAllInScenes<CharacterIdentifier>();
    ASSERT_EQ(shown.size(), 1u);
    EXPECT_EQ(shown.front()->characterType, row.patient);
    EXPECT_EQ(PictureOf("Leg"), row.leg);
    EXPECT_EQ(PictureOf("BareLeg"), row.bareLeg);
  }
}

TEST(Patient, TellsOnceThatItsAnimationHasRun) {
  Play play("OnStage");
  CharacterAnimatorController& patient =
      *CharacterSelector::s_instance->characterAnimatorController();
  int coughed = 0, rejoiced = 0;
  const float joy = Clip::Load("Patients/Joi")->length();
  patient.SetAnimation(AnimatorParameters::Cough, 1).OnComplete({&patient, [&] { ++coughed; }});
  play.Wait(0.1f);
  patient.SetAnimation(AnimatorParameters::Joi, 2).OnComplete({&patient, [&] { ++rejoiced; }});
  play.Wait(joy * 2 - 0.1f);
  EXPECT_EQ(rejoiced, 0);
  play.Wait(0.3f);
  EXPECT_EQ(rejoiced, 1);
  play.Wait(joy * 3);
  EXPECT_EQ(rejoiced, 1);
  EXPECT_EQ(coughed, 0) << "another animation has replaced it";
  EXPECT_EQ(patient.GetPrevParameter(), AnimatorParameters::Cough);
}

TEST(Patient, LooksIllInARoomUntilItRejoices) {
  Play play("OnStage");
  const auto& patient = CharacterSelector::s_instance->characterAnimatorController();
  const auto face = patient->Get<PatientFace>();
  using enum AnimatorParameters;
  for (const AnimatorParameters animation : {Idle, Walk, Run, OnBack, Sitting}) {
    patient->SetAnimation(animation);
    play.Wait(0.1f);
    EXPECT_TRUE(face->LooksIll()) << EnumName(animation);
  }
  patient->SetAnimation(SittingJoy);
  play.Wait(0.1f);
  EXPECT_FALSE(face->LooksIll());
  patient->SetAnimation(Idle);
  play.Wait(0.1f);
  EXPECT_FALSE(face->LooksIll());
}

TEST(Patient, TakesItsJoyAlongFromRoomToRoomButNotThroughTheHall) {
  Play play("HeightWeightMeasurement");
  const auto patient = [] { return CharacterSelector::s_instance->characterAnimatorController(); };
  const auto go = [&](JXT::Scenes scene) {
    JXT::SceneLoader::SwitchToScene(scene);
    play.WaitForScene(EnumName(scene));
    play.Wait(0.1f);
  };
  patient()->SetAnimation(AnimatorParameters::Joi);
  for (const auto room : {JXT::Scenes::MeasurePressure, JXT::Scenes::XrayMRI}) {
    go(room);
    EXPECT_FALSE(patient()->Get<PatientFace>()->LooksIll()) << EnumName(room);
  }
  go(JXT::Scenes::HospitalHallFirstFloor);
  go(JXT::Scenes::HeightWeightMeasurement);
  EXPECT_TRUE(patient()->Get<PatientFace>()->LooksIll()) << "it has fallen ill anew";
}

TEST(Patient, LooksIllInTheHallWhileItNeedsATreatment) {
  Play play("Ailing");
  const auto ill = [&] {
    play.Wait(0.1f);
    std::string names;
    for (const auto& face : FindAllInScenes<PatientFace>()) {
      if (face->LooksIll()) names += face->name();
    }
    return names;
  };
  NeedController::ClearAllNeed(Character::None);
  EXPECT_EQ(ill(), "");
  NeedController::SetSpecialNeed(Character::Frog, Need::Phonedo);
  NeedController::SetSpecialNeed(Character::Koala, Need::Playroom);
  EXPECT_EQ(ill(), "Frog");
  NeedController::ClearAllNeed(Character::None);
  EXPECT_EQ(ill(), "");
}

TEST(CameraBorderChecker, KeepsTheCameraOverTheScene) {
  Play play("Empty");
  Camera& camera = SceneObject::Make("Camera").Add<Camera>();
  SceneObject& borders = SceneObject::Make("Borders");
  borders.SetActive(false);
  for (const auto& [name, x] : std::map<std::string, float>{{"Left", -20}, {"Right", 20}}) {
    SceneObject::Make(name).transform().SetPosition(Vec3(x, 0, 0));
  }
  CameraBorderChecker& checker = borders.Add<CameraBorderChecker>();
  const Json values = {{"leftBorder", "Left"}, {"rightBorder", "Right"}};
  for (const auto& [field, value] : values.items()) {
    checker.type().FindField("_" + field)->Read(checker, SceneValue(value, &checker, field, ""));
  }
  borders.SetActive(true);
  play.Wait(0.1f);

  const float half = camera.view().size().x / 2;
  for (const auto& [from, to] : std::map<float, float>{{-30, -10}, {3, 3}, {30, 20 - half}}) {
    camera.transform().SetPosition(Vec3(from, 1, -10));
    checker.CheckBorders(Vec3(from, 2, 0));
    EXPECT_FLOAT_EQ(camera.transform().position().x, to);
  }
  Screen::SetSize(2400, 1000);  // half of it is more than the room at the left edge
  checker.CalculateBorders();
  EXPECT_FLOAT_EQ(checker.maxLeftPosition().x, -8);
}

TEST(OpenNextView, KeepsTheOldViewAroundAGrowingCircle) {
  Play play("Empty");
  Camera& camera = SceneObject::Make("Camera").Add<Camera>();
  camera.SetBackground(Colour::Hex("#FF0000"));
  const auto isNew = [](float share) {
    const Pixels screen = Screenshot();
    const uint8_t* pixel = screen.At(static_cast<int>(screen.width * share), screen.height / 2);
    return pixel[2] > pixel[0];
  };
  EXPECT_FALSE(isNew(0.45f));
  OpenNextView();
  camera.SetBackground(Colour::Hex("#0000FF"));
  play.Wait(0.02f);
  EXPECT_FALSE(isNew(0.45f));
  play.Wait(0.26f);
  EXPECT_TRUE(isNew(0.45f));
  EXPECT_FALSE(isNew(0.05f));
  play.Wait(0.4f);
  EXPECT_TRUE(isNew(0.05f));
}

TEST(Href, TellsWhichLinkWasTouched) {
  Play play("OnStage");
  SceneObject& canvas = SceneObject::MakeRect("Canvas");
  canvas.Add<Canvas>();
  Href& text = SceneObject::MakeRect("Text", &canvas).Add<Href>();
  text.rect().SetSize(Vec2(900, 100));
  text.SetText("Read <a href=terms>the terms</a> now");
  std::string touched;
  text.onHrefClick() += {&text, [&](const std::string& name) { touched = name; }};
  play.Wait(0.1f);
  EXPECT_EQ(text.PlainText(), "Read the terms now");

  ASSERT_EQ(text.Links().size(), 1u);
  play.Tap(Vec2(text.transform().ToWorld(WithZ(text.Characters()[0].box.center()))));
  EXPECT_EQ(touched, "");
  play.Tap(Vec2(text.transform().ToWorld(WithZ(text.Links()[0].boxes[0].center()))));
  EXPECT_EQ(touched, "terms");
}

TEST(Href, TakesAnyText) {
  struct Rewriter : Href {
    using Href::GetOutputText;
  } href;
  const std::string many(60000, 'x');
  for (const auto& [text, written] : std::map<std::string, std::string>{
           {"<a href=a>" + many + "</a>", "<color=#FF0000><link=\"a\">" + many + "</link></color>"},
           {"<a href=a>" + many, ""},
           {"<a href=>b</a> <a href=a b>c</a>", ""},
           {"a<quad name=UI/A b size=4.5 width=1 />c",
            "a<size=4.5><sprite name=\"UI/A b\"></size>c"},
           {"<quad name=A size=40% width=1% />", "<sprite name=\"A\">"},
           {"<quad name=A size=big width=1 /><quad name=" + many, ""}}) {
    EXPECT_TRUE(href.GetOutputText(text) == (written.empty() ? text : written))
        << text.substr(0, 50);
  }
}

TEST(Href, GetsItsPicturesWhereItIsToldTo) {
  Play play("OnStage");
  Href::funLoadSprite = [](const std::string& name) { return Picture::Load("Rooms/" + name); };
  Href& text = SceneObject::MakeRect("Text").Add<Href>();
  text.SetText("<quad name=Heart size=40 width=1 />");
  play.Wait(0.1f);
  EXPECT_EQ(text.PlainText(), "\uFFFC");
}

}  // namespace
}  // namespace Tavimor
