#include "Game/Scripts/Ambulance/GeneralAmbulance/BuyButton.h"
#include "Game/Scripts/Ambulance/GeneralAmbulance/ProductScene.h"
#include "Game/Scripts/Ambulance/SaverAmbulanceChildScene.h"
#include "Game/Scripts/Ambulance/Storage/Storage.h"
#include "Game/Scripts/Bank.h"
#include "Game/Scripts/Extensions/Extensions.h"
#include "audio/AudioController.h"
#include "engine/base/StoredFiles.h"
#include "engine/device/ScriptedClients.h"
#include "services/AdsManager.h"
#include "tests/Game/Ambulance/PlayThrough.h"
#include "tests/support/Given.h"

namespace Tavimor::Ambulance {
namespace {

constexpr const char* kMap = "GeneralAmbulance";
constexpr const char* kClosed = R"({"IsPurchared":0,"PurchaseDate":" "})";
constexpr DateTime kNow{2026, 3, 4, 16, 0, 0};

std::string OpenSince(const std::string& date) {
  return R"({"IsPurchared":1,"PurchaseDate":")" + date + "\"}";
}

bool IsOpen(const char* place) { return Json::parse(Store::GetText(place))["IsPurchared"] == 1; }

void Enter(RoomPlay& play, const std::string& scene) {
  World::Get().OpenScene(scene);
  play.Wait(Play::kFrame);
}

// Who sits on each spot of the overview that is open.
std::vector<std::string> Seated() {
  std::vector<std::string> names;
  for (const auto& figure : FindAllInScenes<CharacterIdentifier>()) names.push_back(figure->name());
  return names;
}

TEST(Ambulance, LeadsFromTheMapToATreatmentAndBack) {
  Bank::AddCoins(25);
  RoomPlay play(kMap);
  LookAtPlace(play, "Hike");
  play.Drag("Hike", play.PlaceOf("Hike") + Vec2(2.4f, 0), 0.4f);  // the map goes with the finger
  play.Wait(2);
  EXPECT_EQ(play.TextOf("Balance"), "25");
  play.Tap("Hike");
  play.Wait(2);
  EXPECT_EQ(play.TextOf("Balance"), "0");
  play.Tap("Hike");
  play.WaitForScene("HikeGeneral");
  const auto first = Seated();
  EXPECT_EQ(std::set(first.begin(), first.end()).size(), 4u);

  TreatAtSpot(play, "HikeBurn");
  const auto second = Seated();
  for (size_t spot : {0, 2, 3}) EXPECT_EQ(second[spot], first[spot]);
  play.Wait(1);
  play.Tap("Back");
  play.WaitForScene(kMap);

  const std::string date = Json::parse(Store::GetText("Hike"))["PurchaseDate"];
  WaitForStoredFiles();
  Json saved = Json::parse(*ReadFile(Storage::Path()));
  Json& spots = saved["AmbulanceScenesData"][0]["Buttons"];
  spots = Json::array({spots[1]});
  EXPECT_EQ(saved.dump(),
            Join(R"({"AmbulanceScenesData":[{"SceneName":"HikeGeneral","LastSpawnData":")", date,
                 R"(","Buttons":[{"Charactername":")", second[1],
                 R"(","TargetScene":"HikeBurn","IsNeedTreatment":true}]}]})"));

  Enter(play, "BeachGeneral");
  Enter(play, "HikeGeneral");
  EXPECT_EQ(Seated(), second);
  EXPECT_EQ(Storage::LoadProgress().AmbulanceScenesData.size(), 2u);

  Time::SetLocal(DateTime::FromSeconds(Time::Local().ToSeconds() + 600));
  Store::SetText("Hike", OpenSince(DateText::Now()));
  Enter(play, "HikeGeneral");
  const auto third = Seated();
  EXPECT_NE(third, second) << "it has been opened anew";

  for (const auto& [seconds, stay] : {std::pair(3.9 * DateText::kHour, true), {400.0, false}}) {
    Time::SetLocal(DateTime::FromSeconds(Time::Local().ToSeconds() + seconds));
    Enter(play, "HikeGeneral");
    EXPECT_EQ(Seated() == third, stay) << "they wait for four hours";
  }
}

TEST(Ambulance, GoesOnWithWhatTheLastRunHasStored) {
  Time::SetLocal(kNow);
  Store::SetText("ShoppingMall", OpenSince("3/4/2026 3:00:00 PM"));
  WriteFile(Storage::Path(), R"({"AmbulanceScenesData": [{"SceneName": "ShoppingMallGeneral",
    "LastSpawnData": "3/4/2026 3:00:10 PM", "Buttons": [
    {"Charactername": "Frog", "TargetScene": "ShoppingMallDizziness", "IsNeedTreatment": true},
    {"Charactername": "Dragon", "TargetScene": "ShoppingMallInjury", "IsNeedTreatment": true},
    {"Charactername": "Frog", "TargetScene": "ShoppingMallPoisoning", "IsNeedTreatment": true},
    {"Charactername": "Lumetta_4", "TargetScene": "ShoppingMallTemperature", "IsNeedTreatment": true}]}]})");
  RoomPlay play(kMap);
  LookAtPlace(play, "ShoppingMall");
  play.Tap("ShoppingMall");
  play.WaitForScene("ShoppingMallGeneral");
  const auto seated = Seated();
  ASSERT_EQ(seated.size(), 4u);
  EXPECT_EQ(seated.front(), "Frog");
  EXPECT_EQ(seated.back(), "Lumetta_4");
  Time::SetLocal({2026, 3, 4, 19, 0, 0});  // the place closes, but not for a child that is there
  TreatAtSpot(play, "ShoppingMallTemperature");
  EXPECT_EQ(Seated().front(), "Frog");
}

TEST(Ambulance, ATreatedPatientMakesRoomForAnyOther) {
  RoomPlay play("Empty");
  std::set<std::string> newcomers;
  for (int visit = 0; visit < 5; ++visit) {
    Storage::SaveProgress({{{"BeachGeneral", " ", {{"Frog", false, "BeachOverheat"}}}}});
    Enter(play, "BeachGeneral");
    ASSERT_EQ(Seated().size(), 1u) << "spots that the file lacks stay empty until the next visit";
    newcomers.insert(Seated().front());
    Enter(play, "BeachGeneral");
    EXPECT_EQ(Seated().size(), 4u);
    Enter(play, "Empty");
  }
  EXPECT_GT(newcomers.size(), 1u);
}

TEST(Ambulance, NobodyFallsIllAgainOnTheSameOuting) {
  RoomPlay play("Empty");
  const std::set<std::string> cured{"Frog", "Koala", "Mirtel", "Okrun", "Quillo", "Suvik"};
  for (const std::string& who : cured) {
    Storage::SaveProgress({{{"BeachGeneral", " ", {{who, true, "BeachOverheat"}}}}});
    Enter(play, "BeachOverheat");
    play.The<SaverAmbulanceChildScene>("Patients").Save(false);
  }
  for (int visit = 0; visit < 5; ++visit) {
    Storage::SaveProgress({});
    Enter(play, "BeachGeneral");
    for (const std::string& who : Seated()) EXPECT_FALSE(cured.contains(who)) << who;
  }
}

TEST(Ambulance, AFriendIsOpenedByAllOfItsBubbleAndNotByTheToyBesideIt) {
  RoomPlay play("SkiResortGeneral");
  play.Wait(1);
  play.Tap(play.PlaceOf("SkiResortInjury/Bubble") + Vec2(0, 0.6f));
  play.WaitForScene("SkiResortInjury");
  for (const auto& [place, toy] :
       {std::pair("ShoppingMallGeneral", "Carousel"), std::pair("DormitoryAreaGeneral", "Grill")}) {
    Enter(play, place);
    play.Wait(1);
    play.Tap(play.PlaceOf(toy));
    play.Wait(2);
    EXPECT_EQ(Scene::Active().name(), place);
  }
}

TEST(Ambulance, AnUnreadableFileIsMovedAside) {
  ExpectError("is moved aside");
  RoomPlay play("Empty");
  const std::string texts[] = {
      "{\"AmbulanceScenesData\": [{", "[]", R"({"AmbulanceScenesData": [7]})",
      R"({"AmbulanceScenesData": )" + std::string(200'000, '[') + std::string(200'000, ']') + "}"};
  for (int number = 0; const std::string& text : texts) {
    WaitForStoredFiles();
    WriteFile(Storage::Path(), text);
    Enter(play, "DormitoryAreaGeneral");
    EXPECT_TRUE(ReadFile(Join(Storage::Path(), ".unreadable-", ++number)) == text) << number;
    EXPECT_EQ(Storage::LoadProgress().Find("DormitoryAreaGeneral")->Buttons.size(), 5u);
    Enter(play, "Empty");
  }
}

TEST(Map, APlaceIsOpenedByCoinsOrByAnAdvert) {
  auto& adverts = Clients::Use<Adverts, ScriptedAdverts>();
  auto& store = Clients::Use<AppStore, ScriptedAppStore>();
  adverts.ready = {AdKind::Rewarded};
  JXT::AdsManager::CreateManager();
  RoomPlay play("Empty");
  const struct {
    int coins;
    const char* currency;
    std::optional<bool> watched;  // the advert, if one comes
    bool open;
    int left;
  } rows[] = {{30, "RUB", {}, true, 0},
              {100, "", {}, true, 70},
              {29, "EUR", {}, false, 29},
              {29, "RUB", false, false, 29},
              {29, "RUB", true, true, 29}};
  for (const auto& row : rows) {
    SCOPED_TRACE(Join(row.coins, " ", row.currency));
    Store::Delete("ShoppingMall");
    Store::SetInt("Coins", row.coins);
    store.currency = row.currency;
    adverts.shown.clear();
    Enter(play, kMap);
    play.Wait(2);
    play.Tap("ShoppingMall");
    EXPECT_EQ(adverts.shown.size(), row.watched ? 1u : 0u);
    if (row.watched) {
      play.Tap(play.MiddleOf("Hike"));
      adverts.Close(*row.watched);
    }
    play.Wait(2);
    EXPECT_EQ(Scene::Active().name(), kMap);
    EXPECT_EQ(IsOpen("ShoppingMall"), row.open);
    EXPECT_EQ(play.Has("ShoppingMall/Signs/Label/Price"), !row.open);
    EXPECT_EQ(Store::GetText("Hike"), kClosed);
    EXPECT_EQ(Bank::GetCoins(), row.left);
  }
}

TEST(Map, AnAdvertThatDoesNotComeLocksNothingAndAFreePlaceNeedsNone) {
  Clients::Use<Adverts, ScriptedAdverts>();
  Clients::Use<AppStore, ScriptedAppStore>().currency = "RUB";
  JXT::AdsManager::CreateManager();
  RoomPlay play(kMap);
  play.The<AmbulanceGeneral::BuyButton>("Hike").isFree = true;
  play.WaitForHintAt("Hike");
  play.Tap("ShoppingMall");
  play.Wait(1);
  play.Tap("Hike");
  play.WaitForScene("HikeGeneral");
  EXPECT_EQ(Store::GetText("ShoppingMall"), kClosed);
  EXPECT_EQ(Store::GetText("Hike"), kClosed);
}

TEST(Map, TheHourIsStoredAsTheDeviceWritesIt) {
  RoomPlay play("Empty");
  const struct {
    int hour;
    const char *english, *other;
  } rows[] = {{0, "3/4/2026 12:05:09 AM", "04.03.2026 0:05:09"},
              {11, "3/4/2026 11:05:09 AM", "04.03.2026 11:05:09"},
              {12, "3/4/2026 12:05:09 PM", "04.03.2026 12:05:09"},
              {23, "3/4/2026 11:05:09 PM", "04.03.2026 23:05:09"}};
  for (const auto& [hour, english, other] : rows) {
    Time::SetLocal({2026, 3, 4, hour, 5, 9});
    for (const auto& [language, text] : {std::pair("en", english), {"ru", other}}) {
      Device::SetLanguage(language);
      EXPECT_EQ(DateText::Now(), text);
      EXPECT_EQ(DateText::SecondsSince(text), 0);
    }
  }
}

TEST(Map, APlaceStaysOpenForFourHours) {
  ExpectError("start timer with remaining seconds equal 0");
  RoomPlay play("Empty");
  const struct {
    const char* opened;  // it is four in the afternoon
    const char* left;    // none: closed
    bool openLater;      // by three seconds
  } rows[] = {{"3/4/2026 1:29:45 PM", "1:29:44", true},
              {"04.03.2026 13:29:45", "1:29:44", true},
              {"3/4/2026 12:00:03 PM", "0:00:02", false},
              {"3/4/2026 12:00:01 PM", nullptr, false},
              {"3/4/2026 11:59:59 AM", nullptr, false},
              {"3/4/2026 12:30:00 AM", nullptr, false},
              {"yesterday", "3:59:59", true},
              {"2/31/2026 1:00:00 PM", "3:59:59", true},
              {"3/5/2026 1:00:00 PM", "3:59:59", true}};
  for (const auto& row : rows) {
    SCOPED_TRACE(row.opened);
    Time::SetLocal(kNow);
    Store::SetText("Beach", OpenSince(row.opened));
    Enter(play, kMap);
    play.Wait(Play::kFrame);
    ASSERT_EQ(play.Has("TimeLeft"), row.left != nullptr);
    if (row.left) {
      EXPECT_EQ(play.TextOf("Beach/Signs/Label/Clock/TimeLeft"), row.left);
    }
    play.Wait(3);
    EXPECT_EQ(play.Has("TimeLeft"), row.openLater);
    EXPECT_EQ(IsOpen("Beach"), row.openLater);
  }
  EXPECT_EQ(Store::GetText("Beach"), OpenSince("3/4/2026 4:00:00 PM"));
}

TEST(Map, AClockThatWasWrongLosesNoPlace) {
  RoomPlay play("Empty");
  Store::SetText("Beach", OpenSince("3/4/2026 3:00:00 PM"));
  for (const auto& [hour, left] :
       {std::pair<int, const char*>(20, nullptr), {16, "2:59:59"}, {19, nullptr}}) {
    Time::SetLocal({2026, 3, 4, hour, 0, 0});
    Enter(play, kMap);
    EXPECT_EQ(IsOpen("Beach"), left != nullptr) << hour;
    if (left) {
      EXPECT_EQ(play.TextOf("Beach/Signs/Label/Clock/TimeLeft"), left);
    }
  }
}

TEST(Map, APlaceSleepsUntilTheChildHasTheCoinsForIt) {
  Store::SetInt("Coins", 29);
  RoomPlay play(kMap);
  const auto paleness = [&](const char* sight) {
    play.Wait(1);
    return play.The<SpriteRenderer>(sight).colour().a;
  };
  EXPECT_EQ(paleness("Hike/Sights/Tent/Veil"), 0);
  EXPECT_GT(paleness("ShoppingMall/Sights/Mall/Veil"), 0.5f);
  Bank::AddCoins(1);
  EXPECT_EQ(paleness("ShoppingMall/Sights/Mall/Veil"), 0);
}

TEST(Map, LeadsToTheFirstDriveAndAnswersWhoHasTooFewCoins) {
  Store::SetInt("Coins", 26);
  RoomPlay play(kMap);
  play.TapWhenShown("Hike");
  play.Wait(0.6f);
  play.Hold("Hike", 0.6f);  // as small children do
  play.Wait(2);
  EXPECT_TRUE(AudioController::IsSoundPlaying("map-opened"));
  EXPECT_TRUE(play.WaitForHintAt("Hike"));
  play.Tap("ShoppingMall");
  EXPECT_TRUE(AudioController::IsSoundPlaying("map-coins"));
  play.Tap("Hospital");
  play.WaitForScene("HospitalHallZeroFloor");
}

TEST(Map, LeadsBackToTheHospitalWhoHasTooFewCoinsForAnyPlace) {
  Store::SetInt("Coins", 24);
  RoomPlay play(kMap);
  play.Hear("map-coins");
  EXPECT_FALSE(AudioController::IsSoundPlaying("NotNow"));  // it has touched nothing yet
  EXPECT_TRUE(play.WaitForHintAt("Hospital"));
  for (int tap = 0; tap < 2; ++tap) {
    const Vec2 price = play.PlaceOf("Hike/Signs/Label/Price");
    play.Tap("Hike");
    EXPECT_TRUE(AudioController::IsSoundPlaying("NotNow")) << tap;
    EXPECT_NE(play.PlaceOf("Hike/Signs/Label/Price"), price) << tap;
    EXPECT_TRUE(play.WaitForHintAt("Hospital", 2)) << tap;
    play.Wait(3);
    EXPECT_FALSE(play.HintShown()) << tap;  // it doesn't come again and again
  }
}

TEST(Map, LeadsToTheHospitalOnceThePlaceThatItPointsAtHasClosed) {
  Time::SetLocal(kNow);
  Store::SetText("Hike", OpenSince("3/4/2026 12:00:09 PM"));
  RoomPlay play(kMap);
  play.WaitForHintAt("Hike");
  EXPECT_TRUE(play.WaitForHintAt("Hospital"));
}

TEST(Map, StaysWhereItOpensWhileWhatItMeansIsInView) {
  Store::SetInt("Coins", 100);
  RoomPlay play(kMap);
  play.WaitForHintAt("Hike");
  const float opening = play.PlaceOf("RightEnd").x;
  EXPECT_NEAR(play.PlaceOf("Main Camera").x, opening, 0.01f);

  // Left alone elsewhere, it glides back to where no place is cut.
  play.Tap("ToTheBeach");
  play.Wait(13);
  EXPECT_NEAR(play.PlaceOf("Main Camera").x, opening, 0.01f);
}

TEST(Map, NoHandComesWhileItIsLeft) {
  Store::SetInt("Coins", 100);
  RoomPlay play(kMap);
  play.Wait(5.3f);  // a moment before the hand is due
  play.Tap("Home");
  play.WaitFor("the hall", [&] {
    EXPECT_FALSE(Scene::Active().name() == kMap && play.HintShown());
    return Scene::Active().name() == "HospitalHallZeroFloor";
  });
}

TEST(Map, AnOpenPlacesClockIsColouredUpToItsHand) {
  Time::SetLocal(kNow);
  Store::SetText("Beach", OpenSince("3/4/2026 3:00:00 PM"));
  RoomPlay play(kMap);
  play.Wait(1);
  const std::string clock = "Beach/Signs/Label/Clock/";
  const auto direction = [&](const char* part, float turn) {  // clockwise from its top
    const Transform& dial = play.Thing(clock + part).transform();
    const Vec3 end(std::sin(2 * kPi * turn), std::cos(2 * kPi * turn), 0);
    return glm::normalize(Vec2(dial.ToWorld(end) - dial.position()));
  };
  const float share = play.The<Image>(clock + "Share").fill();
  EXPECT_NEAR(share, 0.75f, 0.01f);
  EXPECT_LT(Distance(direction("Share", share), direction("Pointer", 1 / 8.0f)), 0.01f);
}

TEST(Map, ASignpostLeadsToWhatLiesOffTheScreen) {
  Time::SetLocal(kNow);
  Store::SetText("Beach", OpenSince("3/4/2026 3:00:00 PM"));
  RoomPlay play(kMap);
  play.Hear("map-opened");
  EXPECT_TRUE(play.Has("Beach") && Extensions::IsVisible(play.Thing("Beach").transform()));
  play.Drag(Vec2(0, 4), Vec2(-8, 4));  // back to the other end
  play.TapWhenShown("ToTheBeach");
  play.TapWhenShown("Beach");
  play.WaitForScene("BeachGeneral");
}

TEST(Ambulance, AnOutingLeadsHomeWhenEnoughFriendsAreWell) {
  Time::SetLocal(kNow);
  Store::SetText("Beach", OpenSince("3/4/2026 3:00:00 PM"));
  RoomPlay play("Empty");
  const auto comeBackAfterHealing = [&](const std::set<std::string>& healed) {
    AmbulanceSceneData beach{"BeachGeneral", "3/4/2026 3:00:00 PM", {}};
    for (const char* treatment :
         {"BeachOverheat", "BeachPoisoning", "BeachSteppedShell", "BeachStungJellyfish"}) {
      beach.Buttons.emplace_back("None", !healed.contains(treatment), treatment);
    }
    Enter(play, "Empty");
    Storage::SaveProgress({{beach}});
    Enter(play, "BeachGeneral");
  };
  comeBackAfterHealing({"BeachPoisoning"});
  play.Hear("place-help");
  EXPECT_TRUE(play.Has("BeachOverheat/Bubble"));
  comeBackAfterHealing({"BeachOverheat"});
  play.WaitFor("the hand", [&] { return play.HintShown(); });
  EXPECT_TRUE(play.HintPointsAt("BeachSteppedShell") || play.HintPointsAt("BeachStungJellyfish"))
      << "it leads to where the child has helped already";
  comeBackAfterHealing({"BeachSteppedShell", "BeachStungJellyfish"});
  play.Hear("praise-3");
  EXPECT_FALSE(play.Has("BeachOverheat/Bubble"));  // nobody asks for help meanwhile
  play.Tap("BeachOverheat");                       // but gets it
  play.WaitForScene("BeachOverheat");
  Enter(play, "BeachGeneral");
  play.TapWhenShown("Back");
  play.WaitForScene(kMap);
  play.TapWhenShown("Hospital");
  play.WaitForScene("HospitalHallZeroFloor");
}

// Whatever shape the window gets meanwhile.
TEST(Map, NoPlaceLiesBelowTheButtonAtItsEnds) {
  for (const auto& widths : {std::array{960, 1600}, {1280, 960}, {1600, 1280}}) {
    Screen::SetSize(widths[0], 720);
    RoomPlay play(kMap);
    const auto areFree = [&] {
      for (const int width : widths) {
        Screen::SetSize(width, 720);
        play.Wait(3);
        for (const char* place : {"SkiResort", "DormitoryArea", "Hike"}) {
          EXPECT_FALSE(play.ScreenArea("Home").Overlaps(play.ScreenArea(place)))
              << place << " on a screen " << width << " wide";
        }
      }
    };
    areFree();
    const float right = play.PlaceOf("Main Camera").x;
    LookAtPlace(play, "SkiResort");
    EXPECT_LT(play.PlaceOf("Main Camera").x, right - 4);
    areFree();
  }
}

TEST(Map, StopsAtItsEndsAndLeadsToTheGarageGames) {
  RoomPlay play(kMap);
  LookAtPlace(play, "SkiResort");
  play.Wait(2);
  EXPECT_NEAR(play.PlaceOf("Main Camera").x, play.PlaceOf("LeftEnd").x, 0.01f);

  for (const auto& [thing, game] : {std::pair("Tyres", "InflateAmbulanceTires"),
                                    {"Medicines", "FillAmbulanceMedications"},
                                    {"Drive", "AmbulanceRoad"}}) {
    Enter(play, kMap);
    play.Wait(2);
    play.Tap(thing);
    EXPECT_TRUE(play.WaitForHintAt(Join(thing, "/Go"), 1.5f));
    play.Wait(2);
    play.Tap(Join(thing, "/Go"));
    play.WaitForScene(game);
  }
}

TEST(Map, TheOtherKindOfButtonKeepsItsOwnKeys) {
  using namespace AmbulanceGeneral;
  Time::SetLocal(kNow);
  RoomPlay play("Empty");
  SceneObject& place = SceneObject::Make("Place");
  SceneObject::Make("Buy", &place);
  SceneObject::Make("Open", &place);
  SceneObject::MakeRect("Price", &place).Add<Text>();
  Given<TimerRespawnScene>(place,
                           {{"NeedWaitHours", 0}, {"NeedWaitMinutes", 0}, {"NeedWaitSeconds", 3}});
  auto& button = Given<ProductScene>(
      place,
      {{"buttonByu", "Buy"}, {"buttonOpen", "Open"}, {"priceText", "Price"}, {"timer", "."}});
  button.SetParameters(LoadRecord<Product>("Ambulance/Beach"));
  button.Buy();
  EXPECT_EQ(Store::GetInt("Beach"), 1);
  EXPECT_EQ(Store::GetText("PurchaseDateBeach"), "3/4/2026 4:00:00 PM");

  for (const bool open : {true, false}) {  // paused, and then not
    place.Get<TimerRespawnScene>()->PauseTimer();
    play.Wait(3.2f);
    EXPECT_EQ(play.Has("Open"), open);
    EXPECT_EQ(Store::Has("PurchaseDateBeach"), open);
  }
}

}  // namespace
}  // namespace Tavimor::Ambulance
