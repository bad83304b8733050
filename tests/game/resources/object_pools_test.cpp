// Scene objects that are reused.
#include <gtest/gtest.h>

#include "engine/app/frame.h"
#include "game/resources/game_resources_mgr.h"
#include "game/resources/local_scene_object_pool.h"
#include "game/resources/pool_manager.h"
#include "game/resources/scene_object_pool.h"
#include "game/resources/ui_node_root.h"
#include "game/spare/drop_item.h"
#include "game/spare/mono_pool.h"
#include "game/tables/csv_assistant.h"

using namespace game;

namespace {

struct RowView : Component {};

// Goes by each child's own switch and not by its parents', and keeps the order of the children.
// Every name is followed by a blank, as in "a b c ".
std::string activeIn(const Object& parent) {
  std::string names;
  for (int i = 0; i < parent.childCount(); ++i) {
    if (parent.child(i).activeSelf()) names += parent.child(i).name + " ";
  }
  return names;
}

class ObjectPools : public testing::Test {
 protected:
  // Destroys what the test left in the scene, the page included, so that the next test starts
  // without it.
  ~ObjectPools() { destroyAll(); }
  Object& page = create("page");
};

}  // namespace

TEST_F(ObjectPools, OfAPageFillItsListAnew) {
  Object& row = create("row", &page);
  row.add<RowView>();
  // The row is a child of the page itself. Switched off, it stays out of the names that activeIn
  // collects.
  row.setActive(false);
  LocalSceneObjectPool& pool = LocalSceneObjectPool::Create(page);
  pool.CreateCache<RowView>(row);
  EXPECT_THROW(pool.CreateCache<RowView>(row), std::invalid_argument);
  EXPECT_THROW(pool.DeQueue("other"), std::out_of_range);
  std::vector<Object*> first;
  for (const char* name : {"a", "b", "c"}) {
    first.push_back(&pool.DeQueue<RowView>("RowView", name)->object());
    first.back()->setParent(&page);
  }
  EXPECT_EQ(activeIn(page), "a b c ");
  // Collect takes back whatever is still out, without being given the objects one by one.
  pool.Collect<RowView>();
  EXPECT_EQ(activeIn(page), "");
  EXPECT_EQ(&pool.DeQueue<RowView>()->object(), first[2]) << "the last one handed out comes first";
  pool.EnQueue<RowView>(*first[2]);
  pool.EnQueue<RowView>(*first[2]);
  destroy(*first[1]);
  // c was taken and came back behind the two still waiting, so the order is b, a, c. As b has been
  // destroyed, a is next.
  EXPECT_EQ(&pool.DeQueue<RowView>()->object(), first[0]) << "one that is gone is left out";
  pool.ClearCache<RowView>();
  EXPECT_NE(&pool.DeQueue<RowView>()->object(), first[0]);
}

TEST_F(ObjectPools, KnowWhereAnObjectCameFrom) {
  SceneObjectPool::CreatePool("ring", page);
  Object* ring = SceneObjectPool::Get("ring");
  EXPECT_TRUE(ring->active());
  // Release tells by its result whether the object belongs to a pool: true for the ring, false for
  // the page, which only served as the model for it.
  EXPECT_TRUE(SceneObjectPool::Release(*ring));
  EXPECT_FALSE(ring->active());
  EXPECT_EQ(SceneObjectPool::Get("ring"), ring);
  EXPECT_FALSE(SceneObjectPool::Release(page));
  EXPECT_FALSE(SceneObjectPool::Instantiate("UI/Nowhere"));
  SceneObjectPool::Clear();
  // The ring was out when the pools were cleared, and from then on it counts as a stranger.
  EXPECT_FALSE(SceneObjectPool::Release(*ring));
}

TEST_F(ObjectPools, GrowByOneOrByAsManyAsAreOut) {
  const auto waiting = [] {
    const auto holder = std::ranges::find(roots(), "SceneObjectPool", [](const Object* root) { return root->name; });
    // The objects waiting in the pool are children of a root object named "SceneObjectPool", so
    // they can be counted from outside.
    return (*holder)->childCount() - 1;  // the first is what the others are copied from
  };
  // Three rings are taken. Growing by one leaves none waiting. Doubling makes 1, then 1 more, then
  // 2 more: 4 in all with 3 out, so 1 waits.
  for (const auto& [growth, ahead] : {std::pair(PoolInflationType::Increment, 0), {PoolInflationType::Double, 1}}) {
    SceneObjectPool::CreatePool("ring", page, growth);
    for (int i = 0; i < 3; ++i) SceneObjectPool::Get("ring");
    EXPECT_EQ(waiting(), ahead);
    // Without this the second round would meet the pool "ring" of the first, with the other way of
    // growing.
    SceneObjectPool::Clear();
  }
}

TEST_F(ObjectPools, GiveUpWhatNobodyHasAskedForInALongTime) {
  int made = 0;
  const auto make = [&](int id) { return ++made, &create(std::to_string(id)); };
  // The 2 limits how many numbers keep objects waiting. A 0 as a limit does not mean that nothing
  // is kept: this pool has it in the last place and the next one in the middle, and both keep
  // objects.
  LRUObjectPool pool(make, 2, 0);
  const auto pull = [&](int id) {
    Object* object = pool.PullObject(id);
    object->setParent(nullptr);
    return object;
  };
  Object *a = pull(1), *b = pull(2), *c = pull(3);
  EXPECT_EQ(made, 3) << "a template each";
  // A Ref turns false once its object is destroyed, which a bare pointer could not show.
  const Ref<Object> first = a;
  pool.PushObject(1, a);
  // The same object is given back twice on purpose. It must not be kept as two.
  pool.PushObject(1, a);
  pool.PushObject(2, b);
  pool.PushObject(3, c);
  EXPECT_FALSE(first) << "1 was asked for before the others";
  EXPECT_EQ(pull(3), c);
  EXPECT_EQ(pull(2), b);

  LRUObjectPool single(make, 0, 1);
  Object *one = single.PullObject(1), *two = single.PullObject(1);
  const Ref<Object> kept = one, dropped = two;
  single.PushObject(1, one);
  // One object may wait for each number here. The first to come back takes the place, and the
  // second is destroyed.
  single.PushObject(1, two);
  EXPECT_TRUE(kept);
  EXPECT_FALSE(dropped);
  const Ref<Object> stranger = &create("stranger");
  single.PushObject(7, stranger.get());
  EXPECT_FALSE(stranger) << "nobody has asked for that number";
  single.Clear();
  EXPECT_FALSE(kept);
  EXPECT_EQ(LRUObjectPool({}, 0, 0).PullObject(1), nullptr) << "it can't create any";
}

TEST_F(ObjectPools, TakeEffectsBackWhenTheirTimeIsOver) {
  GameResourcesMgr& effects = GameResourcesMgr::Instance();
  effects.Init(1);
  PoolManager::Instance().RegisterLRUObjectPool(
      PoolId::Effect, [](int id) { return id == 404 ? nullptr : &create("effect"); }, 0, 50);
  Object& parent = UINodeRoot::Instance().GetEffectParent();
  // The function that makes effects returns null for 404, and Pull passes this on instead of
  // failing.
  EXPECT_FALSE(effects.Pull(404));
  effects.PullEffectLife(7, {1, 0, 2}, 0.5f);
  effects.PullEffectMapLife(8, 9);
  Object* own = effects.Pull(9);
  // The function names each object "effect", yet the numbers show up here, so an effect is renamed
  // to its number when it is pulled.
  EXPECT_EQ(activeIn(parent), "7 8 9 ");
  effects.OnUpdate(0.5f);
  // Exactly 0.5 seconds have passed, which is not yet over the lifetime of 0.5. The next small
  // step takes it beyond.
  EXPECT_EQ(activeIn(parent), "7 8 9 ");
  effects.OnUpdate(0.01f);
  EXPECT_EQ(activeIn(parent), "8 9 ");
  effects.PushAllMapLives();
  EXPECT_EQ(activeIn(parent), "9 ");
  own->add<AutoDespawn>().SetDespawnTime(0.1f);
  // Eight frames are about 0.13 seconds at 60 a second, a little more than the 0.1 set for the
  // effect.
  for (int i = 0; i < 8; ++i) gameFrame();
  EXPECT_EQ(activeIn(parent), "");
  effects.Reset(-1);
}

TEST_F(ObjectPools, KeepComponentsThatTheirOwnerMakes) {
  int recycled = 0, cleared = 0;
  MonoPool<RowView> pool([]() -> RowView& { return create("row").add<RowView>(); }, [&](RowView&) { ++recycled; },
                         [&](RowView&) { ++cleared; });
  RowView &one = pool.Get(), &two = pool.Get();
  pool.Recycle(one);
  // A component that waits is switched off and kept below an object named "MonoPool"; Get switches
  // it on again.
  EXPECT_EQ(one.object().parent()->name, "MonoPool");
  EXPECT_FALSE(one.object().active());
  EXPECT_EQ(&pool.Get(), &one);
  EXPECT_TRUE(one.object().active());
  pool.Recycle(one);
  pool.Recycle(two);
  const Ref<RowView> gone = &one;
  pool.Clear();
  EXPECT_FALSE(gone);
  // The recycling function ran for one twice and for two once. The clearing function ran once for
  // each of the two that were waiting.
  EXPECT_EQ(recycled, 3);
  EXPECT_EQ(cleared, 2);
}

TEST_F(ObjectPools, LeaveCrowdsSwitchedOnOutOfSight) {
  Object& row = create("row", &page);
  row.add<RowView>();
  MultiCachePool<RowView> pool(page, row);
  RowView &one = pool.get(), &two = pool.get();
  pool.clear();
  EXPECT_TRUE(one.object().active());
  // clear leaves the objects switched on and moves them far to the left instead, while cache
  // further down does switch its object off.
  EXPECT_LE(one.object().position().x, -5000);
  EXPECT_EQ(&pool.get(), &one);
  pool.cache(one);
  EXPECT_FALSE(one.object().active());
  // Both are waiting now, and one came back last. hold(1) lets a single one stay, which is two, so
  // the Get after it has to make a new object.
  pool.hold(1);
  EXPECT_EQ(&pool.get(), &two);
  EXPECT_NE(&pool.get(), &one) << "it was one too many";
}

TEST_F(ObjectPools, ShowPickupsForASecond) {
  SimplePool<DropItem>& pool = SimplePoolManager<DropItem>::Instance().GetPool(EntityType::DropItem);
  pool.SetParent(&page);
  DropItem* item = pool.GetObj();
  item->Show();
  // 55 frames are about 0.92 seconds and the item is still shown; after 65, about 1.08 seconds, it
  // has gone back by itself.
  for (int i = 0; i < 55; ++i) gameFrame();
  EXPECT_TRUE(item->IsValid());
  for (int i = 0; i < 10; ++i) gameFrame();
  EXPECT_FALSE(item->IsValid());
  EXPECT_EQ(pool.GetObj(), item);
  SimplePoolManager<DropItem>::Instance().RemoveAllPool();
}
