// Animates gains: they fly from where the player got them to the currency bar, which counts up as the pieces arrive.
//
//   ItemFlyMgr::Instance().Fly({ItemGoldId, 500}, ItemFlyAmount::ePile);
//
// The player's data already include the gain, so the counter is set back first. Pausing the game doesn't stop this.
#pragma once

#include <optional>

#include "game/data/item_data.h"
#include "game/framework/sequence_pool.h"
#include "game/framework/singleton.h"
#include "game/resources/local_scene_object_pool.h"

namespace game {

enum class ItemFlyAmount { eSome, ePile, eHeap, eBag, eBucket, eCase };  // at most 5, 10, 15, 20, 25 or 30 pieces

struct ItemFlyData {
  DropItemData Item;
  vec3 StartPosition, EndPosition;
  int PieceCount;
  int Left;  // amount that hasn't arrived yet
  // Called for each piece that arrives.
  std::function<void(bool isLast, int index, int count, const DropItemData& item)> OnArrive;
};

class ItemFlyMgr : public CInstance<ItemFlyMgr> {
 public:
  using OnArrive = decltype(ItemFlyData::OnArrive);
  // Only currencies can fly. By default they fly from the middle of the screen to their counter.
  void Fly(const DropItemData& item, ItemFlyAmount amount, std::optional<vec3> start = {},
           std::optional<vec3> target = {}, OnArrive onArrive = {}) {
    Fly(item, 5 * (int(amount) + 1), start, target, std::move(onArrive));
  }
  void Fly(const DropItemData& item, int mostPieces, std::optional<vec3> start = {}, std::optional<vec3> target = {},
           OnArrive onArrive = {});
  // Returns the items that can't fly.
  std::vector<DropItemData> FlyAll(const std::vector<DropItemData>& items, ItemFlyAmount amount,
                                   std::optional<vec3> start = {}, std::optional<vec3> target = {});

 private:
  struct Kind;
  static const Kind kinds[];
  void Launch(const Kind& kind, const std::shared_ptr<ItemFlyData>& burst, int index);
  void Arrive(const Kind& kind, ItemFlyData& burst, int index);
  int Arrived(int itemId);
  static LocalSceneObjectPool& Pool();

  std::vector<std::weak_ptr<const ItemFlyData>> bursts_;  // the routines that move them own them
};

// One piece: it appears at the start, moves to a random point nearby, and then flies to the counter.
class ItemFlyCtrl : public Component {
 public:
  static void describe(Fields<ItemFlyCtrl>& f);
  void Fly(vec3 from, vec3 to, Delegate<> arrived);

 protected:
  void disabled() override { sequences_.Clear(); }

 private:
  int Sound = 0;  // played when it starts
  SequencePool sequences_;
};

}  // namespace game
