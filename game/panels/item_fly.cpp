/*
 * Splits a gain into pieces that fly to a counter, and raises the counter as they land. Fly makes
 * a burst, tells the counter the amount without it, and starts a sequence that calls Launch for
 * each piece. Launch takes a piece from the pool and moves it; on landing the piece goes back to
 * the pool and Arrive lowers the burst's Left. Arrived works out the number to show by taking the
 * Left of the living bursts from what the player owns, so the gain must be in the player's data
 * before Fly is called.
 */
#include "game/panels/item_fly.h"

#include "engine/base/random.h"
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/panels/ui_neighbours.h"
#include "game/resources/ui_node_root.h"
#include "game/resources/ui_resource_creator.h"
#include "game/sound/sound_manager.h"

namespace game {

namespace {

AT_START(registerComponent<ItemFlyCtrl>("ItemFlyCtrl"));

}  // namespace

// Ties an item id to its piece and its counter. templateName is both the layout under UI/Common
// and the key in the pool. An id without a row doesn't fly.
struct ItemFlyMgr::Kind {
  int itemId;
  const char* templateName;
  int counterEvent;
};
const ItemFlyMgr::Kind ItemFlyMgr::kinds[] = {{1, "fly_diamond", EventType::Main_Currency_SetDiamond},
                                              {2, "fly_coin", EventType::Main_Currency_SetGold},
                                              {4, "fly_power", EventType::Main_Currency_SetVitality},
                                              {5, "fly_exp", EventType::Main_Currency_SetExp},
                                              {8, "fly_carnival_metal", EventType::CarnivalPanel_RefreshActiveBar}};

LocalSceneObjectPool& ItemFlyMgr::Pool() {
  static Ref<LocalSceneObjectPool> pool;
  // An empty Ref leads to a new pool, whose templates Fly then creates again when it needs them.
  if (!pool) pool = &LocalSceneObjectPool::Create(UINodeRoot::Instance().GetCoinFlyRoot());
  return *pool;
}

void ItemFlyMgr::Fly(const DropItemData& item, int mostPieces, std::optional<vec3> start, std::optional<vec3> target,
                     OnArrive onArrive) {
  const auto kind = std::ranges::find(kinds, item.DropId, &Kind::itemId);
  if (kind == std::end(kinds) || item.DropCount < 1) return;
  if (!Pool().IsHavePool(kind->templateName)) {
    Object* piece = UIResourceCreator::Instantiate(std::string("UI/Common/") + kind->templateName, &Pool().object());
    if (!piece) return;
    piece->setActive(false);
    Pool().CreateCache(kind->templateName, *piece);
  }
  const auto burst = std::make_shared<ItemFlyData>(
      ItemFlyData{.Item = item,
                  .StartPosition = start.value_or(vec3(toUi(screenSize()) * vec2(0.5f, 0.6f), 0)),
                  .EndPosition = target ? *target : uiNeighbours().counterOf(item.DropId),
                  .PieceCount = std::min(item.DropCount, mostPieces),
                  .Left = item.DropCount,
                  .OnArrive = std::move(onArrive)});
  // Must come before the event below: with 700 coins owned and 500 of them about to fly, the
  // counter goes back to 200.
  bursts_.push_back(burst);
  EventManager::Dispatcher().PushEvent(kind->counterEvent, Arrived(item.DropId), true);
  Sequence launches = sequence();
  launches.real();
  for (int i = 0; i < burst->PieceCount; ++i) {
    launches.call(Delegate<>::with({}, [=, this] { Launch(*kind, burst, i); }));
    launches.wait(0.05f - 0.02f * float(i) / float(burst->PieceCount));  // with shrinking pauses
  }
}

std::vector<DropItemData> ItemFlyMgr::FlyAll(const std::vector<DropItemData>& items, ItemFlyAmount amount,
                                             std::optional<vec3> start, std::optional<vec3> target) {
  std::vector<DropItemData> others;
  for (const DropItemData& item : items) {
    // Only the id matters here, so gold with a count of 0 neither flies nor is returned.
    const bool canFly = std::ranges::count(kinds, item.DropId, &Kind::itemId) > 0;
    canFly ? Fly(item, amount, start, target) : others.push_back(item);
  }
  return others;
}

void ItemFlyMgr::Launch(const Kind& kind, const std::shared_ptr<ItemFlyData>& burst, int index) {
  ItemFlyCtrl* piece = Pool().DeQueue<ItemFlyCtrl>(kind.templateName);
  piece->object().setParent(&UINodeRoot::Instance().GetCoinFlyRoot());
  const auto arrived = [=, this] {
    Pool().EnQueue(kind.templateName, piece->object());
    Arrive(kind, *burst, index);
  };
  piece->Fly(burst->StartPosition, burst->EndPosition, Delegate<>::with(piece, arrived));
}

// The number for the counter: what the player owns, without what is still flying. Both may change meanwhile.
int ItemFlyMgr::Arrived(int itemId) {
  // The manager holds only weak references. Once the sequences that own a burst are gone it
  // expires, and its remainder no longer lowers the counter.
  std::erase_if(bursts_, [](const auto& burst) { return burst.expired(); });
  int count = uiNeighbours().countOf(itemId);
  for (const auto& flying : bursts_) {
    const auto burst = flying.lock();
    if (burst->Item.DropId == itemId) count -= burst->Left;
  }
  // The player may spend a gain that is still flying: owning 100 with 300 in the air gives 0.
  return std::max(count, 0);
}

void ItemFlyMgr::Arrive(const Kind& kind, ItemFlyData& burst, int index) {
  EventDispatcher& bus = EventManager::Dispatcher();
  const bool isLast = index + 1 == burst.PieceCount;
  // Worked out from the whole amount, so rounding loses nothing: 7 coins in 3 pieces leave 5, 3
  // and 0. The 64 bits keep the product from overflowing. This relies on pieces landing in launch
  // order, which holds as each flies for the same time.
  burst.Left = burst.Item.DropCount - int(int64_t(burst.Item.DropCount) * (index + 1) / burst.PieceCount);
  bus.PushEvent(kind.counterEvent, Arrived(kind.itemId), false);
  bus.PushEvent(EventType::Main_Currency_FlyOneEnd, kind.itemId);
  if (isLast) bus.PushEvent(EventType::Main_Currency_FlyAllEnd, kind.itemId);
  if (burst.OnArrive) burst.OnArrive(isLast, index, burst.PieceCount, burst.Item);
}

// ---- one piece

void ItemFlyCtrl::describe(Fields<ItemFlyCtrl>& f) { f.value(FIELDS(ItemFlyCtrl, Sound)); }

void ItemFlyCtrl::Fly(vec3 from, vec3 to, Delegate<> arrived) {
  const vec2 most = toUi(screenSize()) * vec2(0.25f, 0.08f);
  const vec3 nearby = from + vec3(chance().range(-most.x, most.x), chance().range(-most.y, most.y), 0);
  object().setPosition(from);
  object().setScale(vec3(0));
  SoundManager::Instance().PlayUI(Sound);
  // Each join runs alongside the append before it, so a piece takes 0.4 + 0.1 + 0.7 = 1.2 seconds.
  sequences_.Get()
      .append(moveLocal(&object(), nearby, 0.4f).ease(Ease::Linear))
      .join(scaleTo(&object(), 1.3f, 0.4f))
      .wait(0.1f)
      .append(moveLocal(&object(), to, 0.7f).ease(Ease::InQuart))
      .join(scaleTo(&object(), 1, 0.7f))
      .call(std::move(arrived))
      .real();
}

}  // namespace game
