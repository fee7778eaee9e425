#include "core/Runtime/SceneManagement/SceneLoaderBase.h"
#include "core/Runtime/SceneManagement/ServiceFade.h"
#include "core/Runtime/Services/AdsInterop.h"
#include "core/Runtime/Services/PauseManager.h"
#include "tests/support/Play.h"

namespace JXT {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

// An offer that does what the test says.
struct Offer : ISceneOffer {
  explicit Offer(int order, std::function<OfferReply()> show = nullptr)
      : order(order), show(std::move(show)) {}
  int priority() const override { return order; }
  bool type() const override { return player_facing; }
  bool CanBeShown(const std::string&, const std::string&) override { return ready; }
  std::string OfferScene() const override { return scene; }
  OfferReply TryShow(const std::string&, const std::string&) override {
    asked.push_back(order);
    return show ? show() : OfferReply::Skipped;
  }

  static inline std::vector<int> asked;
  int order;
  std::function<OfferReply()> show;
  bool player_facing = false, ready = true;
  std::string scene;
};

// All that the outside sees of a scene change, in its order.
class Trace : public Object, public IFadeCallbackReceiver {
 public:
  Trace() {
    ServiceFade::AddReceiver(this);
    SceneLoaderBase::OnScreenObscured += {this, [this] { Add("dark"); }};
    SceneLoaderBase::OnLoadProgressChange +=
        {this, [this](float progress) { Add(Join(std::round(progress * 100), "%")); }};
    Scene::ActiveChanged() +=
        {this, [this](const std::string&, const std::string& to) { Add("in " + to); }};
  }
  void OnScreenBeganToGetDark() override { Add("darkens"); }
  void OnScreenBecameFullyVisible() override { Add("visible"); }
  void Add(const std::string& what) {
    if (!_steps.empty() && _steps.back() == what) return;
    _steps.push_back(what);
    _times[what] = Time::RealNow();
  }
  double Between(const std::string& a, const std::string& b) { return _times[b] - _times[a]; }
  std::string Take() {
    std::string all;
    for (const std::string& step : std::exchange(_steps, {})) all += step + " ";
    return all;
  }

 private:
  std::vector<std::string> _steps;
  std::map<std::string, double> _times;
};

TEST(SceneChange, GoesTheSameWayWhateverComesBetween) {
  ExpectError("no scene Nowhere");
  BarePlay play("Empty");
  JXTSettings::settings().first_scene_name = "Other";
  Trace trace;
  const std::string dark = "darkens dark asked ", load = "1% 5% 95% ",
                    reveal = "in Other 100% visible ", plain = dark + load + reveal;
  auto advert = [](bool visible) { AdsInterop::SetFullscreenAdVisible(visible); };
  struct Case {
    std::string name, target, expected;
    std::function<void()> before;
    std::function<OfferReply()> offer;
    std::function<void()> after3Seconds;
  };
  for (const Case& each : std::vector<Case>{
           {"plain", "Other", plain},
           {"paused game", "Other", plain, [] { PauseManager::SetPause(true); }},
           {"unknown scene", "Nowhere", plain, [] { PauseManager::SetPause(false); }},
           {"redirected by an offer",
            "Other",
            dark + load + "in Dialog 100% visible … " + plain,
            {},
            [first = true]() mutable {
              if (!std::exchange(first, false)) return OfferReply::Skipped;
              SceneLoaderBase::SetTargetScene("Dialog");
              return OfferReply::ShownNoAds;
            },
            [] {
              EXPECT_EQ(SceneLoaderBase::GetSuspendedSceneName(), "Other");
              SceneOfferExtension::CompleteOffer();
            }},
           {"advert that closes at once",
            "Other",
            plain,
            {},
            [&] {
              advert(true);
              advert(false);
              return OfferReply::ShowWithAds;
            }},
           {"advert that closes later",
            "Other",
            dark + "… " + load + reveal,
            {},
            [&] {
              advert(true);
              return OfferReply::ShowWithAds;
            },
            [&] { advert(false); }},
           {"held back",
            "Other",
            dark + load + "… 95% " + reveal,
            [] { SceneLoaderBase::GetTransitionHandler()->AllowSceneActivation(false); },
            {},
            [] { SceneLoaderBase::GetTransitionHandler()->AllowSceneActivation(); }},
       }) {
    SCOPED_TRACE(each.name);
    const auto offer = std::make_shared<Offer>(50, [&] {
      trace.Add("asked");
      return each.offer ? each.offer() : OfferReply::Skipped;
    });
    offer->scene = "Dialog";
    SceneLoaderBase::AddOffer(offer);
    EXPECT_TRUE(SceneLoaderBase::SwitchToScene(each.target));
    if (each.before) each.before();
    EXPECT_TRUE(SceneLoaderBase::IsLoadingLevel());
    play.Wait(3);
    if (each.after3Seconds) {
      trace.Add("…");
      each.after3Seconds();
      play.Wait(3);
    }
    EXPECT_EQ(trace.Take(), each.expected);
    EXPECT_NEAR(trace.Between("darkens", "dark"), 0.5, 0.05);
    EXPECT_NEAR(trace.Between("100%", "visible"), 0.5, 0.05);
    EXPECT_FALSE(SceneLoaderBase::IsLoadingLevel());
    EXPECT_EQ(SceneLoaderBase::GetPreviousSceneName(), "Empty");

    SceneLoaderBase::RemoveOffer(*offer);
    ASSERT_TRUE(World::Get().OpenScene("Empty"));
    trace.Take();
  }
}

TEST(SceneChange, RefusesWhatCannotBe) {
  ExpectErrors(
      {"First scene Nowhere", "Switch to Null scene", "no scene Elsewhere", "still a transition"});
  BarePlay play("Empty");
  EXPECT_FALSE(SceneLoaderBase::SwitchToScene(""));
  EXPECT_FALSE(SceneLoaderBase::SwitchToScene("None"));
  const auto first = SceneLoaderBase::SwitchToScene("Other");
  EXPECT_EQ(SceneLoaderBase::SwitchToScene("Dialog"), first);
  play.WaitForScene("Other", 2);
  play.Wait(1);
  EXPECT_FALSE(first);

  // Not even the first scene is there: the one that is open comes back.
  JXTSettings::settings().first_scene_name = "Nowhere";
  SceneLoaderBase::SwitchToScene("Elsewhere");
  play.Wait(2);
  EXPECT_EQ(Scene::Active().name(), "Other");
  EXPECT_FALSE(SceneLoaderBase::IsLoadingLevel());
  EXPECT_FALSE(ServiceFade::Instance()->object().active());

  for (const auto& [fade, wait] : {std::pair(0.5f, 0.2f), {0.0f, 0.04f}}) {  // it darkens, loads
    SceneLoaderBase::SwitchToScene("Dialog", fade);
    play.Wait(wait);
    TransitionHandler::Stop();
    play.Wait(2);
    EXPECT_EQ(Scene::Active().name(), "Other");
    EXPECT_FALSE(ServiceFade::Instance()->object().active());
  }
}

TEST(SceneChange, CanLeaveTheOldSceneFirstOrNoneAtAll) {
  BarePlay play("Empty");
  Trace trace;
  SceneLoaderBase::SwitchViaEmpty("Other")->AnimationDuration(2);
  play.Wait(4);
  EXPECT_EQ(trace.Take(), "darkens dark 1% in None 0% 45% 60% 100% in Other 100% visible ");
  EXPECT_NEAR(trace.Between("in None", "in Other"), 2, 0.1);
  EXPECT_EQ(Scene::Open().size(), 2u);  // the kept one

  auto end = [&] { trace.Add("end"); };
  SceneLoaderBase::SimulateTransition(Action<>(nullptr, end));
  play.Wait(3);
  EXPECT_EQ(trace.Take(), "darkens dark end visible ");

  // An offer opens its scene on top, and the one below is still there afterwards.
  SceneObject::Make("Toy");
  const auto offer = std::make_shared<Offer>(50, [] {
    SceneLoaderBase::SetTargetScene("Dialog");
    return OfferReply::ShownNoAds;
  });
  SceneLoaderBase::AddOffer(offer);
  SceneLoaderBase::SimulateTransition("Level 2", Action<>(nullptr, end))->AnimationDuration(1);
  play.Wait(3);
  EXPECT_NEAR(trace.Between("dark", "in Dialog"), 1, 0.1);
  EXPECT_EQ(Scene::Active().name(), "Dialog");
  SceneOfferExtension::CompleteOffer();
  play.Wait(3);
  EXPECT_EQ(Scene::Active().name(), "Other");
  EXPECT_TRUE(FindObject("Toy"));
  EXPECT_EQ(trace.Take(), "darkens dark in Dialog visible darkens in Other end visible ");
}

TEST(SceneOffers, AreAskedByPriorityAndTheFirstAnswerEndsTheRound) {
  ExpectError("no dialog");
  BarePlay play("Empty");
  auto change = [&](const std::string& scene) {
    Offer::asked.clear();
    SceneLoaderBase::SwitchToScene(scene, 0);
    play.Wait(0.5f);
    return Offer::asked;
  };
  const auto pack = std::make_shared<Offer>(500), loads = std::make_shared<Offer>(40),
             rating = std::make_shared<Offer>(50), advert = std::make_shared<Offer>(-300);
  rating->player_facing = advert->player_facing = true;
  // An offer may take others out, and itself.
  pack->show = [&] {
    SceneLoaderBase::RemoveOffer(*loads);
    return OfferReply::Skipped;
  };
  for (const auto& offer : {advert, pack, loads, rating, pack}) SceneLoaderBase::AddOffer(offer);
  EXPECT_THAT(change("Other"), ElementsAre(500, 50, -300));
  EXPECT_EQ(SceneLoaderBase::GetPreviousSceneName(), "Empty");
  change("Other");  // the same again is no way back to itself
  EXPECT_EQ(SceneLoaderBase::GetPreviousSceneName(), "Empty");

  rating->ready = false;
  EXPECT_THAT(change("Other"), ElementsAre(500, -300));
  // Children meet only the one that was chosen when the change was asked for.
  AdsInterop::isChildrenAudience = rating->ready = true;
  EXPECT_THAT(change("Other"), ElementsAre(500, 50));
  rating->show = []() -> OfferReply { throw std::runtime_error("no dialog"); };
  EXPECT_THAT(change("Dialog"), ElementsAre(500, 50));
  EXPECT_EQ(Scene::Active().name(), "Dialog");
}

TEST(SceneOffers, AnAdvertForChildrenClosesTheScreenInItsOwnWay) {
  Play play("Empty");
  const auto advert = std::make_shared<Offer>(-300);
  advert->player_facing = true;
  SceneLoaderBase::AddOffer(advert);
  for (const auto& [children, ready] : {std::pair(false, true), {true, false}, {true, true}}) {
    AdsInterop::isChildrenAudience = children;
    advert->ready = ready;
    SceneLoaderBase::SwitchToScene("Other");
    play.Wait(0.2f);
    EXPECT_EQ(play.Has("Cover"), children && ready) << children << ready;
    play.Wait(5);
  }
}

// A player-facing offer with a scene of its own.
struct Rating : SceneManagement::SceneOfferBase {
  int priority() const override { return 50; }
  std::string OfferScene() const override { return "Dialog"; }
  SceneNames ScenesList() const override { return {"Empty"}; }
};

TEST(SceneOffers, WithASceneOfTheirOwnComeBackAfterAWhile) {
  BarePlay play("Empty");
  const auto rating = std::make_shared<Rating>();
  SceneLoaderBase::AddOffer(rating);
  auto leave = [&] {
    EXPECT_TRUE(World::Get().OpenScene("Empty"));
    SceneLoaderBase::SwitchToScene("Other", 0);
    play.Wait(1);
    return Scene::Active().name();
  };
  EXPECT_EQ(leave(), "Dialog");
  play.Wait(70);
  rating->OnComplete();
  play.Wait(2);
  EXPECT_EQ(Scene::Active().name(), "Other");
  EXPECT_EQ(SceneLoaderBase::GetPreviousSceneName(), "Empty");
  play.Wait(30);
  EXPECT_EQ(leave(), "Other");
  play.Wait(40);
  EXPECT_EQ(leave(), "Dialog");
}

TEST(ProgramStart, GoesOnToTheMainMenu) {
  Program::RunEntries(Program::Moment::BeforeFirstScene);
  ASSERT_TRUE(World::Get().OpenScene("InitScene"));
  Program::RunEntries(Program::Moment::AfterFirstScene);
  Player player;
  EXPECT_TRUE(player.WaitForScene("MainMenu", 3));
}

}  // namespace
}  // namespace JXT
