// Links between tables: every id and key in these columns must be a row of the other table.
//
// 0, negative numbers and empty cells mean "none".
#include "game/tables/stats.h"
#include "tools/content/check.h"

namespace content {

namespace {

// It differs from the places used below (0, 1 and 2), so a link without a place can't be taken for
// one to the first value.
constexpr int all = -1;

// One rule for checkLinks(): each value of `columns` must be found in `to`, unless isNone() lets
// it pass. `columns` may hold several names with one space between them, so columns that point to
// the same table can share an entry.
struct Link {
  const char *table, *columns;
  const char* to;   // a table, for its keys; or one of its columns: "Language.key"
  int place = all;  // in a list, or in each of its groups
};

// The order doesn't matter. A column may have several entries and must then satisfy each of them:
// the quality of EquipCfg has to be in EquipQualityCfg and in ColorQuality. A table may also point
// to itself, as Entity does with BlockID.
const Link links[] = {
    {"Entity", "drop_id Special_Drop_id_scroll Special_Drop_id_equip", "Drop"},
    {"Entity", "WeaponId OnDeathWeaponId", "Weapon"},
    {"Entity", "MatResourceId SpinId", "Resources"},
    {"Entity", "NameId", "Language"},
    {"Entity", "BlockID", "Entity"},
    {"Entity", "DeathSoundId", "Sound"},

    {"Bullet", "PrefabId", "Resources"},
    {"Bullet", "WeaponId", "Weapon"},
    {"Bullet", "CreateEffect HitEffect DestroyEffect", "Fx"},
    {"Bullet", "HitSoundId CreatSound", "Sound"},

    {"Weapon", "limit_skill_active", "Weapon"},
    {"Weapon", "limit_skill_passive", "Supply.Supply_type"},
    {"Weapon", "NameId DescId", "Language"},
    {"Weapon", "BulletID", "Bullet"},
    {"Weapon", "GetSound FireSound", "Sound"},

    {"Mission", "FinishReward", "Item", 0},
    {"Mission", "MapMatResourceId EdgeMatResourceId UPEdgeMatResourceId DownEdgeMatResourceId", "Resources"},
    {"Mission", "BgMusicId", "Sound"},
    {"Mission", "ExpStartRange ExpBattleRange", "Drop", 2},
    {"Mission", "WavePool", "Wave"},
    {"Mission", "BlockPosition", "Block", 2},

    {"Wave", "CircleMonsterPool CircleMonsterPool2 DotMonsterPool ElitePoll BossPool RecycleMonster", "Entity"},
    {"Wave", "GetItemOnFinish", "BattleItem"},
    {"Block", "MatResourceId", "Resources"},
    {"MissionBox", "ChapterId", "Mission"},
    {"MissionBox", "WaveId", "Wave"},
    {"MissionBox", "MainReward", "Reward"},

    {"BattleItem", "CreateFx TriggerFx DestroyFx", "Fx"},
    {"BattleItem", "Sound", "Sound"},
    {"BattleItemMeshMapping", "MappingResourceId", "Resources"},
    {"Supply", "EvoWeaponSkillId", "Weapon.weapon_skill_id"},
    {"Supply", "limit_skill", "Supply"},
    {"Supply", "NameId DescId", "Language"},

    {"challenge", "MissionID", "Mission"},
    {"challenge", "challengeList", "challengeType"},
    {"challenge", "Reward", "Reward"},
    {"challengeType", "NameId DescId", "Language"},
    {"DailyConfig", "DailyMissionID", "Mission"},
    {"DailyConfig", "NameLanguageId DescLanguageId ResetTimeLanguageId startBtnLanguageId", "Language"},
    {"DailyConfig", "rewardIcon", "Item"},

    {"Level", "Rewards", "Item", 0},
    {"Attribute", "Attribute", "Language.key"},
    {"Attribute", "DescId OnlyNameId", "Language"},
    {"Fx", "ResourceId", "Resources"},
    {"Rate", "type", "EquipmentBox"},
    {"Rate", "equip_id", "EquipCfg"},

    {"EquipCfg", "id upgrade_item", "Item"},
    {"EquipCfg", "NameId DescId QualityId", "Language"},
    {"EquipCfg", "quality", "EquipQualityCfg"},
    {"EquipCfg", "quality", "ColorQuality"},
    {"EquipCfg", "show_id", "EquipAvatar"},
    {"EquipCfg", "weapon_skill_id weapon_id", "Weapon"},
    {"EquipAvatar", "weaponResId upgradeWeaponResId", "Resources"},

    {"Item", "desc item_name", "Language"},
    {"Item", "quality", "ColorQuality"},
    {"Reward", "reward", "Item", 0},
    {"ColorQuality", "nameID", "Language"},

    {"Shop", "Reward", "Item", 0},
    {"Shop", "NameLanguageId", "Language.key"},
    {"ShopDailyStore", "ChapterID", "Mission"},
    {"ShopDailyStore", "ItemID", "Item", 0},
    {"ShopDiamondToCoin", "ID", "Mission"},
    {"Diamonds", "ShopId", "Shop"},
    {"EquipmentBox", "Key_ID", "Item"},
    {"EquipmentBox", "PurpleDropId SDropId1 SDropId2", "Drop"},
    {"EquipmentBox", "UpEquipsID", "EquipCfg"},
    {"EquipmentBoxRule", "TypeId", "EquipmentBox"},
    {"EquipmentBoxRule", "DropId", "Drop"},

    {"LimitGiftPack", "ShopId", "Shop", 1},
    {"LimitGiftPack", "Reward1 Reward2 Reward3 Reward4", "Item", 0},
    {"LimitGiftPack", "NameID", "Language.key"},
    {"MonthCard", "CardType", "Shop"},
    {"MonthCard", "EquityDesc", "Language"},
    {"GrowthFund", "Rewards", "Item", 0},
    {"DailyChargeReward", "Rewards", "Item", 0},
    {"RandomGift", "id", "Item"},
    {"RandomGift", "reward", "Drop"},
    {"SelectGift", "id", "Item"},
    {"SelectGift", "reward", "Item", 0},

    {"DailyTask", "DailyDescribe", "Language.key"},
    {"WeeklyTask", "WeeklyDescribe", "Language.key"},
    {"AchievementTask", "AchievementsDescribe", "Language.key"},
    {"AchievementTask", "Reward", "Item", 0},
    {"DailyActive", "Reward", "Item", 0},
    {"WeeklyActive", "FixReward", "Item", 0},
    {"SevenDayTask", "Describe", "Language"},
    {"SevenDayTask", "Reward", "Item", 0},
    {"SevenDayActiveReward", "Reward", "Item", 0},

    {"Talent", "Before", "Talent"},
    {"Talent", "NameLanguage DesLanguage", "Language"},
    {"Talent", "NeedItem", "Item"},
    {"OfflineEarnCfg", "chapter", "Mission"},
    {"OfflineEarnCfg", "reward_id", "Drop"},
    {"OfflineEarnCfg", "other_display", "Item", 0},

    {"PanelUI", "ResourceId", "Resources"},
    {"FunctionCfg", "functionLanguageId lockLanguageId", "Language"},
};

// Ids in the JSON objects of a column. "CallId" also covers "CallId1" and so on; "*FxId" covers all keys that end so.
struct KeyLink {
  // The digits at the end of a member's name are removed before it is compared with `key`, so a
  // key that is written here with a digit at its end would never match. It must not be empty
  // either, since checkLinks() reads its first letter.
  const char *table, *column, *key, *to;
};

// Letters must match in case too. "*BulletId" covers "BulletId" itself, "HitBulletId" and
// "HitBulletId2", but not "bulletId". A key without a star must be the whole name, apart from
// digits: "EffectId" doesn't cover "HitEffectId".
const KeyLink keyLinks[] = {
    {"Entity", "ControllerParam", "WeaponId", "Weapon"},
    {"Entity", "ControllerParam", "*WeaponIndex", "Weapon"},
    {"Entity", "ControllerParam", "CallId", "Entity"},
    {"Entity", "ComponentParam", "EntityId", "Entity"},
    {"Bullet", "DestroyCreateBulletParams", "Id", "Bullet"},
    {"Weapon", "Params", "*BulletId", "Bullet"},
    {"Weapon", "Params", "*WeaponId", "Weapon"},
    {"Weapon", "Params", "*FxId", "Fx"},
    {"Weapon", "Params", "EffectId", "Fx"},
    {"Mission", "Goal", "KillId", "Entity"},
};

// Columns whose JSON objects contain stats, and the other keys allowed there.
struct StatColumn {
  const char *table, *column;
  // These are views of literals, which live as long as the program. If the set is empty, each key
  // in the column must be a stat.
  std::set<std::string_view> others;
};

// Unlike in keyLinks, names are compared as they are, with their digits and without stars. In
// Uniq_value "Id" is allowed, but "Id1" would be reported unless a stat had that name.
const StatColumn statColumns[] = {
    {"Wave", "MonsterAttr", {}},
    {"Supply", "Params", {"AdditionSkill", "GetGold", "HpRecoverPercent"}},
    {"EquipCfg", "plus_value", {}},
    {"EquipCfg", "Uniq_value", {"Id"}},
    {"Talent",
     "Value",
     {"Reselect", "Talent", "DarkView", "EquipmentPercent_BaseValue", "MonsterHunter", "MonsterDevourer",
      "MonsterPredator", "MonsterResearcher"}},
};

// This looks at the text, not at a number: "-1" is none because of its first character, but "00"
// isn't and would be looked up. Keys of texts pass through here too, so a key that began with a
// minus would not be checked.
bool isNone(const std::string& value) { return value.empty() || value == "0" || value[0] == '-'; }

}  // namespace

// Goes through the three lists above in turn. A mistake is handed to `check` and the loops go on,
// so one run can report many of them.
void checkLinks(Check& check) {
  // Shared by the loops over `links` and `keyLinks`, so both have the same idea of "none". The row
  // is a plain pointer because each table has its own type of row; here it only tells `check`
  // where the mistake is.
  const auto test = [&](const void* row, const std::string& column, const std::string& value, std::string_view to) {
    if (!isNone(value) && !check.has(to, value)) check.wrong(row, column, "no " + std::string(to) + " " + value);
  };

  for (const Link& link : links) {
    const game::BasicCsv& table = tableNamed(link.table);
    for (std::string_view name : game::split(link.columns, ' ')) {
      // Found once for each name, before the loop over the rows, because it is the same for all of
      // them.
      const game::Column& column = columnNamed(table, name);
      for (size_t i = 0; i < table.size(); ++i) {
        // The place keeps amounts from being taken for ids. If a cell has the groups 7,100 and
        // 8,50, a link with place 0 is about 7 and 8, and 100 and 50 are left alone.
        for (const std::string& value : valuesIn(table.row(i), column, link.place)) {
          test(table.row(i), column.name, value, link.to);
        }
      }
    }
  }

  // Calls `visit` with the row and the member, for each member of each object in the column. Both
  // loops below use it and differ only in what they do with a member. The row goes along because a
  // complaint needs it.
  const auto eachMember = [&](const char* name, const char* columnName, auto&& visit) {
    const game::BasicCsv& table = tableNamed(name);
    const game::Column& column = columnNamed(table, columnName);
    for (size_t i = 0; i < table.size(); ++i) {
      for (const game::JsonObject* object : objectsIn(table.row(i), column)) {
        for (const auto& member : object->members()) visit(table.row(i), member);
      }
    }
  };
  for (const KeyLink& link : keyLinks) {
    eachMember(link.table, link.column, [&](const void* row, const game::JsonObject::Member& member) {
      // A view, so that cutting off digits leaves the member as it is. "CallId12" loses the 2,
      // then the 1, and becomes "CallId"; a name of digits alone becomes empty and matches no
      // entry. The cast is needed because isdigit() is undefined for negative values, which a
      // plain char may have.
      std::string_view key = member.name;
      while (!key.empty() && std::isdigit(uint8_t(key.back()))) key.remove_suffix(1);
      const std::string_view wanted = link.key;
      // "HitFxId2" has become "HitFxId" by now. It isn't equal to "*FxId", but it ends with
      // "FxId", which is what is left without the star, so its value must be a row of Fx.
      if (key == wanted || (wanted[0] == '*' && key.ends_with(wanted.substr(1)))) {
        // The value goes through the same test as a plain cell, so 0 and negative numbers are fine
        // here too. The complaint names the column, not the key within the object.
        test(row, link.column, member.text, link.to);
      }
    });
  }
  for (const StatColumn& stats : statColumns) {
    eachMember(stats.table, stats.column, [&](const void* row, const game::JsonObject::Member& member) {
      // Only the name of the member is judged, not its value. The extra names are tried first, so
      // the table of stats is asked only about the others.
      if (!stats.others.contains(member.name) && !game::CsvAssistant::GetStatsCsv().GetRowByKey(member.name)) {
        check.wrong(row, stats.column, "no stat " + member.name);
      }
    });
  }
}

}  // namespace content
