#include "game/ui/main/feature_places.h"

#include <map>

namespace game::GameUtils::UI {

namespace {

struct Place {
  Ref<Object> object;
  vec3 last{0};
};
std::map<SystemType, Place> places;

}  // namespace

SystemType GetFeatureHost(SystemType feature) {
  switch (feature) {
    case SystemType::ChapterBoxPurchase:
    case SystemType::Page_Shop_DailyStore:
      return SystemType::Page_Shop;
    case SystemType::QuickOfflineEarns:
      return SystemType::OfflineEarn;
    case SystemType::DailyMission_Gold:
      return SystemType::DailyMission;
    case SystemType::Task:
      return SystemType::Achievement;
    default:
      return feature;
  }
}

void SetFeaturePlace(SystemType feature, Ref<Object> object) {
  places[feature] = {object, object ? object->worldPosition() : vec3(0)};
}

vec3 GetFeaturePlace(SystemType feature) {
  const Place place = places[GetFeatureHost(feature)];
  return place.object ? place.object->worldPosition() : place.last;
}

}  // namespace game::GameUtils::UI
