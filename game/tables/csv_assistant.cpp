// The tables, their accessors and the load at start.
#include "game/tables/csv_assistant.h"

#include "game/tables/accessory.h"
#include "game/tables/challenge.h"
#include "game/tables/drop.h"
#include "game/tables/entity.h"
#include "game/tables/equip.h"
#include "game/tables/event.h"
#include "game/tables/gift.h"
#include "game/tables/item.h"
#include "game/tables/language.h"
#include "game/tables/mission.h"
#include "game/tables/panel.h"
#include "game/tables/portrait.h"
#include "game/tables/resources.h"
#include "game/tables/shop.h"
#include "game/tables/stats.h"
#include "game/tables/talent.h"
#include "game/tables/task.h"
#include "game/tables/weapon.h"

namespace game::CsvAssistant {

namespace {

// Stands above the TABLE lines because objects in one file are initialized in order, and each
// Listed adds its pointer here from its constructor.
std::vector<BasicCsv*> tables;

// One table of the list: created before main(), filled by Step().
template <class Csv>
struct Listed {
  Csv csv;
  // The address stays valid because each Listed is a static that is never copied or moved; a copy
  // would leave the list pointing at the original.
  Listed() { tables.push_back(&csv); }
};

}  // namespace

// TABLE(Item) makes a static ItemTable of type Listed<ItemCsv> and defines GetItemCsv(), so the
// name must match both the class and the accessor declared in the table's header. The static
// itself is visible only in this file.
#define TABLE(name)                     \
  static Listed<name##Csv> name##Table; \
  const name##Csv& Get##name##Csv() { return name##Table.csv; }

TABLE(Entity)
TABLE(Bullet)
TABLE(Weapon)
TABLE(Mission)
TABLE(Wave)
TABLE(Block)
TABLE(MissionBox)
TABLE(MonsterPressure)
TABLE(BattleItem)
TABLE(BattleItemMeshMapping)
TABLE(Drop)
TABLE(Supply)
TABLE(Challenge)
TABLE(ChallengeType)
TABLE(DailyConfig)
TABLE(Level)
TABLE(RoleLevel)
TABLE(Curve)
TABLE(Stats)
TABLE(Attribute)
TABLE(ColorDamage)
TABLE(Fx)
TABLE(Rate)
TABLE(EquipCfg)
TABLE(EquipQualityCfg)
TABLE(EquipUpgradeCfg)
TABLE(EquipAvatar)
TABLE(AccessoryCfg)
TABLE(AccessoryUpgradeCfg)
TABLE(Item)
TABLE(Reward)
TABLE(ColorQuality)
TABLE(Shop)
TABLE(ShopDailyStore)
TABLE(ShopDiamondToCoin)
TABLE(Diamonds)
TABLE(EquipmentBox)
TABLE(EquipmentBoxRule)
TABLE(LimitGiftPack)
TABLE(MonthCard)
TABLE(GrowthFund)
TABLE(DailyChargeReward)
TABLE(CumulativePayment)
TABLE(RandomGift)
TABLE(SelectGift)
TABLE(Portrait)
TABLE(FixedGift)
TABLE(TimeGift)
TABLE(DailyTask)
TABLE(WeeklyTask)
TABLE(AchievementTask)
TABLE(DailyActive)
TABLE(WeeklyActive)
TABLE(SevenDayTask)
TABLE(SevenDayActiveReward)
TABLE(SevenDayActiveRewardOld)
TABLE(EventOpenTime)
TABLE(EventID)
TABLE(Talent)
TABLE(OfflineEarnCfg)
TABLE(Language)
TABLE(PanelUI)
TABLE(FunctionCfg)
TABLE(Guide)
TABLE(Constant)
TABLE(Resources)
TABLE(SpriteResources)
TABLE(Sound)

const std::vector<BasicCsv*>& all() { return tables; }

// Fills the tables in the order of the TABLE lines, so on the first call an InitCsv() could rely
// only on rows of tables listed above its own.
void Step() {
  for (BasicCsv* table : tables) table->InitCsv();
}

}  // namespace game::CsvAssistant

// Searches the list from the start for an equal name. Unlike the accessors, it returns a pointer
// that isn't const, so a caller can change or reload the table.
game::BasicCsv* game::CsvFunctions::GetCsv(std::string_view name) {
  const auto found = std::ranges::find(CsvAssistant::all(), name, &BasicCsv::name);
  return found == CsvAssistant::all().end() ? nullptr : *found;
}
