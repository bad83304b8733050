/*
 * Gives each sheet path a number, its index in paths_, and draws with a batch that is built from
 * that list on the first draw that has instances.
 */
#include "game/arena/sheets.h"

#include <algorithm>

#include "game/tables/resources.h"

namespace game {

float Sheets::of(int resourceId) {
  // The −1 is stored first, so an id without a row is looked up only once.
  const auto [known, isNew] = known_.try_emplace(resourceId, -1.f);
  if (isNew) {
    const ResourcesRow* row = CsvAssistant::GetResourcesCsv().GetRowByKey(resourceId);
    if (row) known->second = of(row->Path);
  }
  return known->second;
}

float Sheets::of(const std::string& path) {
  const auto found = std::ranges::find(paths_, path);
  const auto place = float(found - paths_.begin());
  if (found == paths_.end()) {
    paths_.push_back(path);
    if (batch_) batch_->add(path);
  }
  return place;
}

void Sheets::draw(std::span<const Instance> instances) {
  if (instances.empty()) return;
  if (!batch_) batch_ = std::make_unique<Batch>(material_, paths_);
  batch_->draw(instances);
}

}  // namespace game
