#include "core/Runtime/SceneManagement/SceneLoaderBase.h"
#include "tests/content/Packs.h"
#include "tests/support/OnAPhone.h"

namespace JXT::AssetBundles {
namespace {

const OnAPhone kSuites{"ManagedBundleTest", "MainManifestTest", "ManifestAtStart"};

using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

struct ManagedBundleTest : PacksTest {
  std::shared_ptr<ManagedBundle> Make(BundleSettings its) {
    its.path = {"main", "music.pack"};
    web.pages[Address("music.pack")] = Packed({{"Song.wav", SilentWav(1)}});
    return std::make_shared<ManagedBundle>(its);
  }
  void GoTo(const std::string& scene) {
    SceneLoaderBase::SwitchToScene(scene, 0);
    play.WaitForScene(scene);
    play.Wait(0.5f);
  }
};

TEST_F(ManagedBundleTest, IsThereInTheScenesThatNeedIt) {
  struct Row {
    bool all, unloads;
    std::vector<bool> loaded;  // in Other, Dialog, Languages, Other
  };
  for (const Row& row : std::vector<Row>{{true, false, {true, true, true, true}},
                                         {false, false, {true, true, true, true}},
                                         {false, true, {true, true, false, true}}}) {
    SCOPED_TRACE(Join(row.all, row.unloads));
    const auto pack = Make({.dependentScenesArray = {"Other", "Dialog"},
                            .dependentAllScenes = row.all,
                            .unloadOnOtherScenes = row.unloads});
    pack->InitDependentLogic();
    EXPECT_FALSE(pack->isLoaded());
    std::vector<bool> loaded;
    for (const char* scene : {"Other", "Dialog", "Languages", "Other"}) {
      GoTo(scene);
      loaded.push_back(pack->isLoaded());
    }
    EXPECT_EQ(loaded, row.loaded);
    SceneLoaderBase::RemoveOffers<ManagedBundle>();
    GoTo("Empty");
  }
}

// Whatever became of the load before, who asks gets an answer.
TEST_F(ManagedBundleTest, AnswersEveryoneOnce) {
  ExpectErrors({"Bundle is Null", "can't be read"});
  const auto pack = Make({.allowRestartAfterErrorAttemts = 0});
  std::string heard;
  const ManagedBundle::Result hear(&owner,
                                   [&](const Pack& it) { heard += it ? "pack " : "none "; });
  const std::string content = std::exchange(web.pages[Address("music.pack")], "rubbish");
  pack->OnNextLoad(hear).LoadAsync();
  play.Wait(1);
  EXPECT_EQ(heard, "none ");
  pack->OnNextLoad(hear).LoadForNextScene();
  GoTo("Other");
  EXPECT_EQ(heard, "none none ");
  web.pages[Address("music.pack")] = content;
  pack->OnNextLoad(hear).LoadOnZeroScene();
  play.Wait(1);
  pack->OnNextLoad(hear).LoadAsync();  // it is there already
  EXPECT_EQ(heard, "none none pack pack ");
  EXPECT_EQ(pack->progress(), 1);

  pack->Unload(true);
  pack->OnNextLoad(hear).LoadAsync();
  pack->AbortLoad();
  play.Wait(1);
  EXPECT_EQ(heard, "none none pack pack ");
  EXPECT_FALSE(pack->isLoaded());
}

TEST_F(ManagedBundleTest, LoadsAsItWasToldLast) {
  ExpectErrors({"Bundle is Null", "can't be read"});
  const auto pack = Make({});
  const ManagedBundle::Result nobody(&owner, [](const Pack&) { ADD_FAILURE(); });
  const std::string content = std::exchange(web.pages[Address("music.pack")], "rubbish");
  pack->OnNextLoad(nobody).UnsubscribeNextLoad(nobody).AllowRestartAfterError(false).LoadAsync();
  play.Wait(15);
  EXPECT_THAT(web.asked, SizeIs(1));

  web.pages[Address("music.pack")] = content;
  const Hash128 version = Hash128::FromNumber(7);
  pack->SetHash(version).LoadAsync();
  play.Wait(1);
  EXPECT_TRUE(pack->IsCached(Languages::Language::None, version));
  EXPECT_FALSE(pack->IsCached());  // that of the project's version
  pack->Dispose();
  EXPECT_FALSE(pack->isLoaded());
}

// --- The manifest ---

struct MainManifestTest : PacksTest {
  MainManifestTest() {
    settings->manifest_state = ManifestLogic::CheckAll;
    Time::SetLocal({.year = 2026, .month = 5, .day = 20});
  }
  Manifest Load() {
    MainManifest::Unload();
    Manifest got;
    MainManifest::GetManifest({&owner, [&](const Manifest& it) { got = it; }}, true);
    play.Wait(0.2f);
    return got;
  }
  const std::string address = Address("AndroidBundles");
};

TEST_F(MainManifestTest, StaysInUseWhenTheServerHasNoNewOne) {
  ExpectErrors({"Bundle is Null", "can't be read"});
  web.pages[address] = Manifested({{"english.locale", "1"}});
  ASSERT_TRUE(Load());
  EXPECT_EQ(Store::GetInt("MainManifestCacheVersion"), 1);
  const std::string time = Store::GetText("MainManifestLastTime");
  EXPECT_NE(time, "");

  const std::string shortHash = Packed({{"AssetBundleManifest.json", R"({"a.locale": "abc"})"}});
  for (const std::string& answer : std::vector<std::string>{"rubbish", "", shortHash}) {
    web.pages[address] = answer;
    play.Wait(1);
    const auto manifest = Load();
    ASSERT_TRUE(manifest) << answer;
    EXPECT_THAT(manifest->packs, SizeIs(1));
    EXPECT_EQ(Store::GetInt("MainManifestCacheVersion"), 1);
    EXPECT_EQ(Store::GetText("MainManifestLastTime"), time);
  }
  web.pages[address] = Manifested({{"english.locale", "1"}, {"german.locale", "2"}});
  EXPECT_THAT(Load()->packs, SizeIs(2));
  EXPECT_EQ(Store::GetInt("MainManifestCacheVersion"), 2);
}

TEST_F(MainManifestTest, IsFetchedAnewWhenTheKeptOneCanNotBeRead) {
  web.pages[address] = Manifested({{"english.locale", "1"}});
  ASSERT_TRUE(Load());
  const Hash128 kept = LoadManifestBundle(false).bundle_hash;
  ASSERT_TRUE(PackCache::IsCached(address, kept));
  WriteFile(PackCache::PathOf(address, kept), Packed({{"AssetBundleManifest.json", "[]"}}));
  MainManifest::Unload();
  MainManifest::GetManifest([](const Manifest&) {});
  play.Wait(0.2f);
  EXPECT_TRUE(MainManifest::instance);
}

TEST_F(MainManifestTest, IsAskedForTheVersionOfAPack) {
  web.pages[address] = Manifested({{"nonlanguage.locale", "1"}});
  ManagedBundle& pack = *BundlesManager::GetBundle("nonlanguage.locale");
  EXPECT_FALSE(pack.GetHash().isValid());
  play.Wait(0.2f);
  EXPECT_EQ(pack.GetHash().ToString(), Utils::Md5Sum("1"));
  EXPECT_FALSE(BundlesManager::GetBundle("no such pack"));
}

// The first question of a program's start, when the fourth manifest is the present one.
struct StartRow {
  int delay, daysAgo;
  Reachability network;
  int version;

  friend std::ostream& operator<<(std::ostream& out, const StartRow& row) {
    return out << row.daysAgo << " days ago, wanted every " << row.delay << ", "
               << EnumName(row.network);
  }
};
struct ManifestAtStart : MainManifestTest, testing::WithParamInterface<StartRow> {};

TEST_P(ManifestAtStart, IsFetchedAnewAfterSomeDays) {
  const StartRow& row = GetParam();
  web.pages[address] = Manifested({});
  settings->update_manifest_delay = row.delay;
  Store::SetInt("MainManifestCacheVersion", 4);
  Utils::SetCurrentTimeToPref("MainManifestLastTime");
  Time::SetLocal({.year = 2026, .month = 5, .day = 20 + row.daysAgo, .minute = 1});
  Device::SetReachability(row.network);
  MainManifest::GetManifest([](const Manifest&) {});
  play.Wait(0.2f);
  EXPECT_EQ(Store::GetInt("MainManifestCacheVersion"), row.version);
}
INSTANTIATE_TEST_SUITE_P(Starts, ManifestAtStart,
                         testing::Values(StartRow{7, 3, Reachability::LocalNetwork, 4},
                                         StartRow{7, 8, Reachability::LocalNetwork, 5},
                                         StartRow{7, 8, Reachability::None, 4},
                                         StartRow{0, 0, Reachability::LocalNetwork, 5},
                                         StartRow{0, 0, Reachability::None, 4}));

TEST_F(MainManifestTest, IsNotBelievedWhenMalformed) {
  ExpectError("can't be read");
  const std::string hash(32, 'a');
  for (const char* list : {"", "[]", "{\"a.locale\": 7}", "{\"a.locale\": \"abc\"}"}) {
    EXPECT_FALSE(PackList::Read(ContentPack::Open(Folders::Cache() + "/none", "")));
    WriteFile(Folders::Cache() + "/list", Packed({{"AssetBundleManifest.json", list}}));
    EXPECT_FALSE(PackList::Read(ContentPack::Open(Folders::Cache() + "/list", ""))) << list;
  }
  WriteFile(Folders::Cache() + "/list",
            Packed({{"AssetBundleManifest.json", "{\"../a.locale\": \"" + hash + "\"}"}}));
  EXPECT_FALSE(PackList::Read(ContentPack::Open(Folders::Cache() + "/list", "")));
}

}  // namespace
}  // namespace JXT::AssetBundles
