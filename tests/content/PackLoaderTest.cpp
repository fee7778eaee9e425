#include "core/Runtime/SceneManagement/SceneLoaderBase.h"
#include "core/Runtime/Services/AnalyticsManager.h"
#include "tests/content/Packs.h"
#include "tests/support/OnAPhone.h"

namespace JXT::AssetBundles {
namespace {

const OnAPhone kSuites{"PackLoaderTest"};

using testing::Each;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;
using testing::StartsWith;

struct PackLoaderTest : PacksTest {
  PackLoaderTest() {
    AnalyticsManager::OnLogEvent += {&owner, [this](const std::string& event, const Json& fields) {
                                       if (event == "DownloadFromServer")
                                         reports +=
                                             fields.at("asset_bundle").get<std::string>() + "; ";
                                     }};
  }

  // The answers of the server in their order; the last one is given for ever.
  void Serve(const std::vector<std::string>& answers, float seconds) {
    for (float time = 0; time < seconds; time += Player::kFrame) {
      for (; answered < web.asked.size(); ++answered) {
        const std::string& answer = answers[std::min(answered, answers.size() - 1)];
        web.Send(answered, 5, 10);
        if (answer == "pack") web.Answer(answered, pack);
        if (answer == "rubbish") web.Answer(answered, "This is no pack");
        if (answer == "cut") web.Cut(answered);
        if (answer == "404") web.Fail(answered, 404);
        if (answer == "500") web.Fail(answered, 500);
      }
      play.Wait(Player::kFrame);
    }
  }

  std::shared_ptr<LoadAssetBundle> Loader(uint32_t version = 1) {
    const auto loader = std::make_shared<LoadAssetBundle>(Address("english.locale"));
    loader->bundle_hash = Hash128::FromNumber(version);
    loader->OnComplete({&owner, [this](const Pack& result) {
                          ++results;
                          loaded = result;
                        }});
    return loader;
  }

  const std::string pack = Packed({{"Hello.wav", SilentWav(1)}});
  size_t answered = 0;
  int results = 0;
  Pack loaded;
  std::string reports;
};

TEST_F(PackLoaderTest, EndsAsTheServerAnswers) {
  ExpectErrors({"Change server", "Load error", "can't be read"});
  const std::string second = "https://second.example/";
  struct Row {
    std::vector<std::string> answers;
    bool waits, secondServer;
    bool loads;
    size_t requests;
    const char* reports;
  };
  uint32_t version = 0;
  for (const Row& row : std::vector<Row>{
           {{"pack"}, false, false, true, 1, "Started; Done; "},
           {{"cut", "pack"}, true, false, true, 2, "Started; Not fully downloaded; Done; "},
           {{"cut"},
            true,
            false,
            false,
            5,
            "Started; Not fully downloaded; The connection was lost|Code:200; "},
           {{"silence", "pack"}, true, false, true, 2, "Started; Timeout; Done; "},
           {{"404"}, true, false, false, 1, "Started; "},
           {{"rubbish"}, true, false, false, 4, "Started; Bundle is Null|Code:200; "},
           {{"500"}, true, false, false, 4, "Started; The server said 500|Code:500; "},
           {{"500"}, false, false, false, 2, "Started; The server said 500|Code:500; "},
           {{"500", "pack"}, false, true, true, 2, "Started; Change server; Done; "},
           {{"cut", "cut", "pack"},
            true,
            true,
            true,
            3,
            "Started; Not fully downloaded; Change server; Done; "},
           {{"500"},
            true,
            true,
            false,
            5,
            "Started; Change server; The server said 500|Code:500; "},
       }) {
    SCOPED_TRACE(Join(row.answers.front(), " ", row.waits, row.secondServer));
    settings->global_bundle_storage_alernativePath = row.secondServer ? second : "";
    LoadAssetBundle::isUsingAlternativeServer = false;
    web.Forget();
    answered = 0;
    results = 0;
    loaded = nullptr;
    reports.clear();

    const auto loader = Loader(++version);
    loader->allow_wait_connection = row.waits;
    loader->allow_update_app_dialogue = false;
    loader->LoadAsync();
    Serve(row.answers, 60);
    EXPECT_EQ(results, 1);
    EXPECT_EQ(loaded && loaded->LoadSound("Hello"), row.loads);
    EXPECT_THAT(web.asked, SizeIs(row.requests));
    EXPECT_EQ(web.asked.back().starts_with(second), row.secondServer);
    EXPECT_EQ(reports, row.reports);
    EXPECT_EQ(loader->IsCached(), row.loads);
  }
}

TEST_F(PackLoaderTest, KeepsOneVersionWhichNeedsNoNetwork) {
  ExpectError("can't be read");
  Loader(1)->LoadAsync();
  Serve({"pack"}, 1);
  Loader(2)->LoadAsync();
  Serve({"pack"}, 1);
  ASSERT_EQ(results, 2);
  EXPECT_FALSE(Loader(1)->IsCached());

  Device::SetReachability(Reachability::None);
  reports.clear();
  loaded = nullptr;
  Loader(2)->LoadAsync();
  play.Wait(0.1f);
  EXPECT_TRUE(loaded);
  const auto other = Loader(1);
  other->allow_wait_connection = false;
  other->LoadAsync();
  play.Wait(0.1f);
  EXPECT_FALSE(loaded);
  EXPECT_EQ(reports, "");
  EXPECT_THAT(web.asked, SizeIs(2));

  // A copy that has been damaged is fetched again as soon as there is a network.
  ASSERT_TRUE(WriteFile(PackCache::PathOf(Address("english.locale"), Hash128::FromNumber(2)), "x"));
  Loader(2)->LoadAsync();
  play.Wait(60);
  EXPECT_EQ(results, 4);
  Device::SetReachability(Reachability::LocalNetwork);
  Serve({"pack"}, 1);
  EXPECT_TRUE(loaded);
}

TEST_F(PackLoaderTest, TakesOnlyWhatTheManifestTellsOf) {
  ExpectErrors({"Bundle is Null", "tells of another content"});
  const auto loader = Loader();
  loader->bundle_hash = *Hash128::FromText(Utils::Md5Sum(pack));
  loader->LoadAsync();
  Serve({"rubbish", "pack"}, 10);
  EXPECT_TRUE(loaded);
  const auto other = Loader();
  other->bundle_hash = *Hash128::FromText(Utils::Md5Sum("another pack"));
  other->LoadAsync();
  Serve({"pack"}, 20);
  EXPECT_FALSE(loaded);
  EXPECT_FALSE(other->IsCached());
}

TEST_F(PackLoaderTest, CanBeUsedAgain) {
  const auto loader = Loader();
  loader->LoadAsync();
  Serve({"silence"}, 1);
  loader->SetURL(Address("russian.locale"));
  loader->LoadAsync();
  Serve({"pack"}, 1);
  EXPECT_EQ(results, 1);
  EXPECT_EQ(loaded->name(), "russian.locale");
  EXPECT_TRUE(loader->IsCached());
  loader->ClearAllCachedVersions();
  EXPECT_FALSE(loader->IsCached());

  WriteFile(Folders::Cache() + "/near", pack);
  loader->SetURL(Folders::Cache() + "/near");
  EXPECT_THAT(loader->Load()->Sounds(), ElementsAre("Hello"));
  EXPECT_TRUE(loader->isDone());
}

TEST_F(PackLoaderTest, RefusesUnsafeAddresses) {
  ExpectErrors({"can't have this name", "can't be read"});
  for (const char* address :
       {"http://packs.example/english.locale", "https://packs.example/", "https://packs.example/..",
        "https://packs.example/a%2F..%2Fb", "/etc/passwd", ""}) {
    SCOPED_TRACE(address);
    results = 0;
    const auto loader = std::make_shared<LoadAssetBundle>(address);
    loader->OnComplete({&owner, [this](const Pack& result) { results += result ? 100 : 1; }});
    loader->LoadAsync();
    play.Wait(0.1f);
    EXPECT_EQ(results, 1);
  }
  EXPECT_THAT(web.asked, IsEmpty());
}

// Without a newer program there is no way on; whoever takes the load back lets the game go on.
TEST_F(PackLoaderTest, AMissingPackAsksForANewerProgram) {
  const auto loader = Loader();
  loader->LoadForNextScene();
  SceneLoaderBase::SwitchToScene("Other", 0);
  Serve({"404"}, 100);
  EXPECT_EQ(Scene::Active().name(), "Empty");
  EXPECT_TRUE(WarningPanel::IsShown());
  SceneLoaderBase::RemoveLoadable(loader->identifier());
  EXPECT_TRUE(play.WaitForScene("Other"));
  EXPECT_FALSE(WarningPanel::IsShown());
  EXPECT_EQ(results, 0);
}

TEST_F(PackLoaderTest, ASceneChangeWaitsForTheNetwork) {
  Device::SetReachability(Reachability::None);
  Loader()->LoadForNextScene();
  SceneLoaderBase::SwitchToScene("Other", 0);
  play.Wait(60);
  EXPECT_EQ(Scene::Active().name(), "Empty");
  EXPECT_TRUE(WarningPanel::IsShown());
  Device::SetReachability(Reachability::LocalNetwork);
  Serve({"pack"}, 2);
  EXPECT_EQ(Scene::Active().name(), "Other");
  EXPECT_TRUE(loaded);
  EXPECT_FALSE(WarningPanel::IsShown());
}

}  // namespace
}  // namespace JXT::AssetBundles
