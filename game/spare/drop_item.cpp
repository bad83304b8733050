/*
 * Creates the pickup's renderer below a given parent, and returns the item to its pool a second
 * after Show.
 */
#include "game/spare/drop_item.h"

#include "engine/anim/sequence.h"
#include "game/tables/resources.h"

namespace game {

namespace {

constexpr int ItemMaterial = 1107;  // in the Resources table

}  // namespace

void DropItem::CreateInstance(Object& parent) {
  renderer_ = &create("obj", &parent).add<MeshRenderer>();
  const ResourcesRow* row = CsvAssistant::GetResourcesCsv().GetRowByKey(ItemMaterial);
  // Without the row, the renderer gets no material here.
  if (row) renderer_->setMaterial(row->Path);
}

// Doesn't enable the renderer, which is up to Reset. The callback keeps a plain pointer to this
// item.
void DropItem::Show() {
  const auto giveBack = [this] {
    SimplePoolManager<DropItem>::Instance().GetPool(EntityType::DropItem).RecycleObj(this);
  };
  sequence().wait(1).call(Delegate<>::with(renderer_, giveBack));
}

}  // namespace game
