/*
 * Tests pools of plain values, of lent collections, of items with a parent, and cycled pools with
 * their limits and times. Small types append a mark to the shared string heard at each callback,
 * so one comparison checks which calls came and in what order. As heard outlives a test, it is
 * cleared before the stretch that is to be compared. Tests that put objects into the scene end
 * with destroyAll.
 */
#include "game/resources/pool.h"

#include <gtest/gtest.h>

#include "game/spare/cycled_pool.h"
#include "game/spare/simple_pool.h"
#include "tests/game/log.h"
#include "tests/heard.h"

using namespace game;

namespace {

// The marks carry the object's number, which the pool counts from 1: "b1o1" means that object 1
// came back and was handed out again.
struct Plain : CycledObject {
  void OnObjectObtain() override { heard += "o" + std::to_string(ObjectId); }
  void OnObjectGiveBack() override { heard += "b" + std::to_string(ObjectId); }
  void OnObjectDestroy() override { heard += "d" + std::to_string(ObjectId); }
};

struct Pebble : CycledMono {};
// Sits on the same object as a Pebble. The pool is given the Pebble alone, but has to find and
// tell this component too.
struct Lent : Component, CycledReceiver {
  void OnCycledObtain() override { heard += "obtained"; }
};

struct FewPieces : CycledMonoPoolManager {  // at most one of pool 7
  CycledPoolConfig DoCreatePool(int poolId) override {
    CycledPoolConfig config{.ObjectType = CycledObjectType::eSceneScript, .PoolId = poolId};
    config.GenerateFunc = [] { return &create("piece").add<Pebble>(); };
    // No kind of limit is named, and still the count holds: a second piece is refused while the
    // first is out.
    if (poolId == 7) config.LimitGenerateCount = 1;
    return config;
  }
  void OnObtainObject(CycledObject& object) override { heard += "o" + std::to_string(object.PoolId); }
  void OnGiveBackObject(CycledObject& object) override { heard += "b" + std::to_string(object.PoolId); }
  void OnBeforeCollect() override { heard += "<"; }
  void OnAfterCollectAll() override { heard += ">"; }
};

// The marks are + for Reset, - for Recyclable and x for Dispose.
struct Drop : ItemBase {
  void CreateInstance(Object& parent) override { heard += "made in " + parent.name + " "; }
  void Reset() override { heard += "+"; }
  void Recyclable() override { heard += "-"; }
  void Dispose() override { heard += "x"; }
};

CycledPoolConfig plain() {
  CycledPoolConfig config;
  config.GenerateFunc = [] { return new Plain; };
  return config;
}

}  // namespace

TEST(Pools, HandOutWhatCameBackLastAndRefuseDoubles) {
  int made = 0;
  std::string cleared;
  Pool<int> pool([&] { return ++made; }, {}, [&](int item) { cleared += std::to_string(item); });
  const int one = pool.Get(), two = pool.Get();
  // 1 comes back twice, and the second time is ignored. Waiting are 1, 2, so Get returns 2, then
  // 1, and only then makes 3.
  for (const int item : {one, two, one}) pool.Recycle(item);
  EXPECT_EQ(pool.Get(), two);
  EXPECT_EQ(pool.Get(), one);
  EXPECT_EQ(pool.Get(), 3);
  pool.Add(9);
  // An item that is added counts as one of the pool's own: 1, 2 and 3 are out and 9 waits, 4 in
  // all.
  EXPECT_EQ(std::tuple(pool.CountAll(), pool.CountActive(), pool.CountInactive()), std::tuple(4, 3, 1));
  EXPECT_EQ(pool.Get(), 9);
  pool.Recycle(one);
  pool.Recycle(two);
  pool.Clear();
  // Clearing starts with the one that came back last, and passes over 3 and 9, which are still
  // out.
  EXPECT_EQ(cleared, "21");
  // Without a function to make items, Get returns the empty value of the type.
  EXPECT_EQ(Pool<int*>().Get(), nullptr);
}

TEST(Pools, LendCollectionsThatAreEmptyAndKeepTheirMemory) {
  auto list = ListPool<int>::Get();
  list.assign(1000, 7);
  const int* memory = list.data();
  // The list has to be moved into the pool, since a copy would leave its memory behind. The same
  // address further down shows that the list was emptied without giving the memory up.
  ListPool<int>::Release(std::move(list));
  const auto again = ListPool<int>::Get();
  EXPECT_TRUE(again.empty());
  EXPECT_EQ(again.data(), memory);
}

TEST(Pools, SeeTheirItemsThroughTheirLife) {
  heard.clear();
  auto& pool = SimplePoolManager<Drop>::Instance().GetPool(EntityType::DropItem);
  pool.PreCreateObj(1);
  const Drop* first = pool.GetObj();
  pool.GetObj();
  // The item made ahead is put away first, "-", and then handed out, "+". The second is made on
  // demand and goes straight to "+".
  EXPECT_EQ(heard, "made in DropItemParent -+made in DropItemParent +");
  heard.clear();
  EXPECT_TRUE(pool.RecycleObj(first));
  EXPECT_FALSE(pool.RecycleObj(first));
  EXPECT_EQ(pool.GetObj(), first);
  SimplePoolManager<Drop>::Instance().RemoveAllPool();
  // The refused second return leaves no mark. Both items are out when the pools are removed, and
  // both are disposed of all the same.
  EXPECT_EQ(heard, "-+xx");
  destroyAll();
}

TEST(CycledPools, KeepTheirLimits) {
  const struct {
    PoolGenerateLimitType limit;
    int fourth;
    const char* expected;
  } cases[] = {{PoolGenerateLimitType::eNoLimit, 0, ""},
               {PoolGenerateLimitType::eLimitReject, 0, ""},
               {PoolGenerateLimitType::eLimitCycle, 1, "b1o1"}};
  // Three objects are out and a fourth is asked for. With eNoLimit the count of 3 still refuses
  // it, just as with eLimitReject. With eLimitCycle the oldest, number 1, is taken back and handed
  // out again.
  for (const auto& c : cases) {
    auto config = plain();
    config.LimitGenerateCount = 3;
    config.GenerateLimitType = c.limit;
    CycledPool pool(config);
    for (int i = 0; i < 3; ++i) pool.ObtainObject();
    heard.clear();
    const CycledObject* fourth = pool.ObtainObject();
    EXPECT_EQ(fourth ? fourth->ObjectId : 0, c.fourth);
    EXPECT_EQ(heard, c.expected);
  }
  auto config = plain();
  config.GiveBackLimitType = PoolGiveBackLimitType::eLimitRemove;
  config.LimitGiveBackCount = 2;
  CycledPool pool(config);
  CycledObject* out[] = {pool.ObtainObject(), pool.ObtainObject(), pool.ObtainObject()};
  heard.clear();
  for (CycledObject* object : out) EXPECT_TRUE(object->GiveBackSelf());
  // Object 1 is destroyed as it comes back, though nothing else is waiting yet: the limit of 2 is
  // held against the 3 that exist. After that 2 are left and both are kept.
  EXPECT_EQ(heard, "b1d1b2b3");
  EXPECT_FALSE(pool.GiveBackObject(out[1]));
  EXPECT_EQ(pool.CachedCount(), 2);
}

TEST(CycledPools, TakeBackAfterATimeAndShrink) {
  auto config = plain();
  config.InitCount = 2;
  config.AutoCollectTime = 0.05f;
  config.IfIgnoreTimeScale = true;
  config.CollectType = PoolCollectType::eClearToInit;
  CycledPool pool(config);
  const CycledObject* last = nullptr;
  // Five objects are taken although two were made at the start, so the pool has grown when it is
  // collected.
  for (int i = 0; i < 5; ++i) last = pool.ObtainObject();
  pool.OnPoolUpdate();
  pool.OnPoolUpdate();
  EXPECT_EQ(pool.UsedCount(), 5);
  // The third update is the first to reach the time set, and it takes back all five at once.
  pool.OnPoolUpdate();
  EXPECT_EQ(pool.UsedCount(), 0);
  EXPECT_EQ(last->UsedTime, 0);
  pool.ObtainObject();
  pool.CollectAll();
  // eClearToInit shrinks the pool from 5 to the InitCount of 2, the object still out included.
  EXPECT_EQ(pool.TotalCount(), 2);
}

TEST(CycledPools, KeepIdleComponentsBelowTheirRoot) {
  Object& root = create("root");
  CycledPoolConfig config;
  config.ObjectType = CycledObjectType::eSceneScript;
  config.CachedRoot = &root;
  config.GenerateFunc = [] {
    Object& object = create("piece");
    object.add<Lent>();
    return &object.add<Pebble>();
  };
  config.InitCount = 1;
  CycledPool pool(config);
  // The InitCount of 1 is made by the constructor, which puts the piece below the root at once.
  // Handing it out takes it from there, and giving it back returns it.
  EXPECT_EQ(root.childCount(), 1);
  heard.clear();
  CycledObject* piece = pool.ObtainObject();
  EXPECT_EQ(heard, "obtained");
  EXPECT_EQ(root.childCount(), 0);
  piece->GiveBackSelf();
  EXPECT_EQ(root.childCount(), 1);
  pool.CollectAll();
  // Collecting does not merely bring the piece back to the root, it removes it from there.
  EXPECT_EQ(root.childCount(), 0);
  destroyAll();
}

TEST(CycledPools, OfAManagerGoByTheirNumbers) {
  heard.clear();
  FewPieces& manager = create("manager").add<FewPieces>();
  // There is no pool 7 yet. Asking for an object creates it through DoCreatePool.
  CycledObject* piece = manager.ObtainObject(7);
  EXPECT_FALSE(manager.ObtainObject(7));
  EXPECT_TRUE(manager.ObtainObject(8));
  EXPECT_TRUE(manager.GiveBackObject(piece));
  EXPECT_EQ(manager.ObtainObject(7), piece);
  Pebble stranger;
  stranger.PoolId = 9;
  // No pool has the number 9, so the object is refused, and the attempt must not create such a
  // pool, as IfHavePool shows below.
  EXPECT_FALSE(manager.GiveBackObject(&stranger));
  const Heard log;
  // Creating a pool a second time returns the one that is there and logs the conflict, so objects
  // that are out keep their pool.
  EXPECT_EQ(&manager.CreatePool(7), manager.GetPool(7));
  EXPECT_TRUE(log.has("PoolManager == CreatePool 7 conflict!"));
  EXPECT_FALSE(manager.IfHavePool(9));
  manager.ShowDebugInfo();
  EXPECT_TRUE(log.has("In:7-1 of 1"));
  manager.CollectAll();
  // The refused request for a second piece and the refused stranger leave no mark. "<" and ">"
  // frame the collecting.
  EXPECT_EQ(heard, "o7o8b7o7<>");
  destroyAll();
}
