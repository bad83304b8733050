// What the player gains flies from where he got it into the currency bar, which counts up as the pieces arrive.
//
//   ItemFlyMgr::Instance().Fly({ItemGoldId, 500}, ItemFlyAmount::ePile);
//
// He has the gain already: the counter steps back first. All of it goes on while the game is paused.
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
  int Left;  // of the item: still on its way
  // Told of each piece that arrives.
  std::function<void(bool isLast, int index, int count, const DropItemData& item)> OnArrive;
};

class ItemFlyMgr : public CInstance<ItemFlyMgr> {
 public:
  using OnArrive = decltype(ItemFlyData::OnArrive);
  // Only currencies fly. Without places they fly from the middle of the screen to their counter.
  void Fly(const DropItemData& item, ItemFlyAmount amount, std::optional<vec3> start = {},
           std::optional<vec3> target = {}, OnArrive onArrive = {}) {
    Fly(item, 5 * (int(amount) + 1), start, target, std::move(onArrive));
  }
  void Fly(const DropItemData& item, int mostPieces, std::optional<vec3> start = {}, std::optional<vec3> target = {},
           OnArrive onArrive = {});
  // Answers those that can't.
  std::vector<DropItemData> FlyAll(const std::vector<DropItemData>& items, ItemFlyAmount amount,
                                   std::optional<vec3> start = {}, std::optional<vec3> target = {});

 private:
  struct Kind;
  static const Kind kinds[];
  void Launch(const Kind& kind, const std::shared_ptr<ItemFlyData>& burst, int index);
  void Arrive(const Kind& kind, ItemFlyData& burst, int index);
  int Arrived(int itemId);
  static LocalSceneObjectPool& Pool();

  std::vector<std::weak_ptr<const ItemFlyData>> m_bursts;  // those that fly are held by what moves them
};

// One piece: it pops out of the start to a place nearby and from there into the counter.
class ItemFlyCtrl : public Component {
 public:
  static void describe(Fields<ItemFlyCtrl>& f);
  void Fly(vec3 from, vec3 to, Delegate<> arrived);

 protected:
  void disabled() override { m_sequences.Clear(); }

 private:
  int Sound = 0;  // as it sets out
  SequencePool m_sequences;
};

}  // namespace game
