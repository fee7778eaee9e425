#include <gtest/gtest.h>

#include "Game/Scripts/Pool/Pool.h"
#include "Game/Scripts/Pool/PoolManager.h"
#include "tests/support/Frames.h"

namespace {

PoolObject& Sample(const char* name) { return SceneObject::Make(name).Add<PoolObject>(); }

TEST(Pools, HandOutFreeCopiesAndGrowFromTheTemplate) {
  EXPECT_FALSE(PoolManager::GetObject("Boom", {}));
  PoolManager::Initialize(
      {{"Boom", Sample("Cloud"), 1}, {"Late", Sample("Spark"), 0}, {"No", {}, 2}});
  SceneObject& pool = *FindObject("Pool");
  EXPECT_EQ(pool.tag(), "MainPool");
  EXPECT_FALSE(pool.Child("Cloud")->active());

  const auto first = PoolManager::GetObject("Boom", {4, 2, 7});
  EXPECT_TRUE(first->activeInScene());
  EXPECT_EQ(first->transform().position(), Vec3(4, 2, 0));
  first->transform().SetLocalScale(3);
  EXPECT_EQ(PoolManager::GetObject("Boom", {})->transform().localScale(), Vec3(1));
  first->SetActive(false);
  EXPECT_EQ(PoolManager::GetObject("Boom", {}), first);
  EXPECT_EQ(pool.childCount(), 2);

  EXPECT_TRUE(PoolManager::GetObject("Late", {}));
  EXPECT_FALSE(PoolManager::GetObject("No", {}));
  EXPECT_FALSE(PoolManager::GetObject("boom", {}));
  Destroy(pool);
  Frames();
  EXPECT_FALSE(PoolManager::GetObject("Boom", {})) << "its scene is gone";
}

TEST(Pools, ThatKeepTrackWaitForTheReturn) {
  PoolManager::Initialize({{"Boom", Sample("Cloud"), 1, true}});
  const auto first = PoolManager::GetObject("Boom", {});
  first->SetActive(false);
  EXPECT_NE(PoolManager::GetObject("Boom", {}), first);
  first->Get<PoolObject>()->ReturnToPool();
  EXPECT_EQ(PoolManager::GetObject("Boom", {}), first);
}

TEST(Pools, OfARoomGiveAnyFreeCopy) {
  using Sweets = NamedPools<PoolPartOf<PoolObject>>;
  Sweets::Initialize({{"Candy", Sample("Candy"), 3}});
  const auto held = Sweets::GetObject("Candy", {1, 2, -1}, {0, 0, 90});
  EXPECT_EQ(held->transform().position(), Vec3(1, 2, -1));
  EXPECT_EQ(held->transform().angles().z, 90);
  std::set<int> given;
  for (int i = 0; i < 20; ++i) {
    const auto candy = Sweets::GetRandomObject("Candy", {}, {});
    given.insert(candy->siblingIndex());
    candy->SetActive(false);
  }
  EXPECT_EQ(given, (std::set{1, 2}));
}

TEST(Pools, OfAFixedStockFindByTheirCondition) {
  using Stock = Fennik::Pool<PoolObject>;
  using enum Stock::ObjecState;
  Stock stock(Sample("Drop"), 2);
  EXPECT_FALSE(stock.GetObject(NotActive));
  const auto all = stock.GetObjects(All);
  stock.InstantiateObjects(Sample("Star"), 1, [](PoolObject& made) { made.SetActivated(true); });
  std::string names;
  for (const auto& each : all) names += each->name() + " ";
  EXPECT_EQ(names, "Drop Drop Star ");
  EXPECT_EQ(stock.GetObject(Active)->name(), "Drop");
  stock.SetActiveObjectCondition(&PoolObject::IsActivated);
  EXPECT_EQ(stock.GetObject(Active)->name(), "Star");
}

}  // namespace
