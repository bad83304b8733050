// Equipment on the player's record alone: the server's answers are made here.
#include "game/data/equipment/equip_manager.h"
#include "game/data/equipment/player_attributes.h"
#include "game/data/neighbours.h"
#include "game/framework/format.h"
#include "game/protocol/common.pb.h"
#include "game/protocol/equip.pb.h"
#include "tests/game/data/player.h"

using namespace game;
using Proto::Common::EquipmentDto;

namespace {

// The columns in the order in which the rows below give their values. A row may end early, as most
// do after attribute_value.
constexpr const char* Pieces =
    "id rank quality part show_id upgrade_item attribute_value plus_value Uniq_value "
    "weapon_skill_id weapon_id";

// Two families of weapons (ranks 1 and 0), one of rings, one of cloth. Three of a kind merge up to blue. A purple piece
// needs another purple one for the same part.
struct Owner : Player {
  EquipManager& equips = EquipManager::Instance();

  // The tables are small enough to reckon by hand. In EquipUpgradeCfg a total is what was spent to
  // reach that level: level 4 has 60 coins, from 10 + 20 + 30, and 4 patterns, from 1 + 1 + 2.
  Owner()
      : Player({{"EquipCfg",
                 Pieces,
                 {"10101 1 1 1 215 1101 {\"Ap\":9,\"Upgrade\":1}", "10102 1 2 1 215 1101 {\"Ap\":15,\"Upgrade\":1}",
                  "10103 1 3 1 215 1101 {\"Ap\":26,\"Upgrade\":2}",
                  "10104 1 4 1 215 1101 {\"Ap\":100,\"Upgrade\":10} {\"CritProb\":5} "
                  "{\"Id\":15,\"ApRate\":1.1}|{\"Id\":15,\"Cd\":1} 10151 50001",
                  "10105 1 5 1 215 1101 {\"Ap\":120,\"Upgrade\":10}", "10201 0 1 1 216 1101 {\"Ap\":5,\"Upgrade\":1}",
                  "10204 0 4 1 216 1101 {\"Ap\":50,\"Upgrade\":5}", "20104 0 4 3 0 1102 {\"MaxHp\":50,\"Upgrade\":5}",
                  "30101 0 1 2 0 1102 {\"MaxHp\":20,\"Upgrade\":2}"}},
                {"EquipQualityCfg",
                 "quality level_limit special_type cost",
                 {"1 2 0|1 1|1|2", "2 3 0|1 1|2|2", "3 3 0|1 1|3|2", "4 5 0|1 2|4|1", "5 6 1 2|4|2"}},
                {"EquipUpgradeCfg",
                 "level cost_coin cost_coin_total cost_item_num cost_item_total",
                 {"1 10 0 1 0", "2 20 10 1 1", "3 30 30 2 2", "4 40 60 2 4", "5 50 100 3 6"}},
                {"Item", "id type type2", {"1101 2 2", "1102 2 2", "3 2 1"}},
                {"Talent",
                 "Id Value LevelLimit NeedItem ItemNum",
                 {"1001 {\"Ap\":1} 1 2 100", "1002 {\"MaxHp\":10,\"Reselect\":1} 1 2 100", "1003 {\"Ap\":7} 2 2 130",
                  "2001 {\"EquipmentPercent_BaseValue\":0.1,\"Reselect\":1,\"MonsterHunter\":1} 3 3 3"}}}) {
    // Notes every request as text, then either applies the equipment of the prepared answer and
    // hands it on, or refuses with 109. The equipment is applied first, so callbacks see the new
    // state.
    neighbours().ask = [this](const std::shared_ptr<Message>& request, bool, const Neighbours::Answered& answered) {
      asked += request->ShortDebugString() + "\n";
      if (answer) equips.ApplyEquipmentList(commonData(*answer)->equipment());
      answered(answer, answer ? 0 : 109);
    };
  }

  // Replaces all equipment the way a login does, so a second call in the same test starts from a
  // new list.
  void own(std::initializer_list<std::array<int, 3>> pieces) {  // row id, id, level
    google::protobuf::RepeatedPtrField<EquipmentDto> all;
    for (const auto& piece : pieces) add(all, piece);
    equips.OnLoginEquipUpdate(all);
  }
  static void add(google::protobuf::RepeatedPtrField<EquipmentDto>& all, const std::array<int, 3>& piece) {
    EquipmentDto& dto = *all.Add();
    dto.set_rowid(uint64_t(piece[0]));
    dto.set_equipid(uint32_t(piece[1]));
    dto.set_level(uint32_t(piece[2]));
  }
  // Uses row 9 each time, so a second call sets a new count instead of adding another stack.
  void holdPatterns(int item, int count) {
    google::protobuf::RepeatedPtrField<Proto::Common::ItemDto> items;
    Proto::Common::ItemDto& dto = *items.Add();
    dto.set_rowid(9);
    dto.set_itemid(uint32_t(item));
    dto.set_count(uint32_t(count));
    equips.ApplyScrollItems(items);
  }
  std::string owned() const {  // "2:10102 lv1 @0", in order of arrival
    std::string text;
    for (const EquipItemData& piece : equips.all()) {
      text += piece.UniqueId + ":" + std::to_string(piece.EquipId) + " lv" + std::to_string(piece.Level);
      if (piece.IsWorn()) text += " @" + std::to_string(piece.WearPos);
      text += "\n";
    }
    return text;
  }

  // Not owned: a test points it at a local message and has to do so before the request, which is
  // answered within the call.
  Message* answer = nullptr;  // to every request; none: requests are refused
  // One line for each request, in the order they were made.
  std::string asked;
};

std::string ids(const EquipManager::Pieces& pieces) {
  std::string text;
  for (const EquipItemData* piece : pieces) text += piece->UniqueId + " ";
  return text;
}

// Keeps the order and repeats of the list instead of adding up equal stats, so a test sees what
// each source contributed.
std::string text(const std::vector<StatsItem>& stats) {
  std::string all;
  for (const StatsItem& item : stats) {
    all += std::string(StatsGroup::GetStatName(item.Index)) + Utils::FormatString(" {0}, ", item.Value);
  }
  return all;
}

std::string text(const std::vector<DropItemData>& items) {
  std::string all;
  for (const DropItemData& item : items)
    all += std::to_string(item.DropId) + "x" + std::to_string(item.DropCount) + " ";
  return all;
}

}  // namespace

TEST(TheHero, IsAsStrongAsHisEquipmentAndTalents) {
  Owner player;
  EXPECT_EQ(text(VornethOutside::BuildPlayerAttributes().Stats), "");
  // Row 3 is owned but never worn, and id 99999 is in no table. Neither may show up in the
  // strength.
  player.own({{1, 10104, 5}, {2, 20104, 1}, {3, 10204, 5}, {4, 99999, 1}});
  player.equips.WearEquipTo(0, "1");
  player.equips.WearEquipTo(2, "2");
  // The id stands for all ordinary talents up to it: 1001 gives the Ap of 1 and 1002 the MaxHp of
  // 10.
  player->TalentInfo.SetTalentOrdinary(1002);
  // Its 0.1 applies to the equipment alone: 14 from 140 Ap and 5 from 50 MaxHp. With the talents
  // included it would be 14.1 and 6.
  player->TalentInfo.SetTalentAdvanced(2001);

  const PlayerAttributes hero = VornethOutside::BuildPlayerAttributes();
  // 100 + 4 × 10 of the weapon, 50 of the ring, the talents, and a tenth of what the equipment gives.
  EXPECT_EQ(text(hero.Stats), "Ap 140, CritProb 5, MaxHp 50, Ap 1, MaxHp 10, Ap 14, MaxHp 5, ");
  EXPECT_EQ(hero.UniqueStats.at(15).size(), 1u) << "what is no stat is left out";
  EXPECT_EQ(hero.SkillIds, std::vector{10151});
  EXPECT_EQ(hero.WeaponIds, std::vector{50001});
  // One from talent 1002 and one from talent 2001.
  EXPECT_EQ(hero.ReselectCount, 2);
  EXPECT_TRUE(hero.MonsterHunter);
  EXPECT_FALSE(hero.MonsterDevourer);
}

TEST(WornEquipment, IsReportedAsAWhole) {
  Owner player;
  player.own({{1, 10101, 1}, {2, 10204, 1}, {3, 30101, 1}});
  EXPECT_EQ(player.equips.GetPlayerShowId(), 101) << "as at the start";
  // Wearing returns the piece that had to make room. Here the position was empty, and below it
  // returns row 1.
  EXPECT_EQ(player.equips.WearEquipTo(0, "1"), nullptr);
  player.equips.WearEquipTo(1, "3");
  EXPECT_EQ(player.equips.WearEquipTo(0, "2")->UniqueId, "1");
  // Cuts out the last request. The search starts before the final newline, so it finds the end of
  // the line before. Every report names all six positions, with 0 for empty ones.
  EXPECT_EQ(player.asked.substr(player.asked.rfind('\n', player.asked.size() - 2) + 1),
            "rowIds: 2 rowIds: 3 rowIds: 0 rowIds: 0 rowIds: 0 rowIds: 0\n");
  EXPECT_EQ(player.equips.GetWearShowId(eWeapon), 216);
  EXPECT_EQ(player.equips.GetPlayerShowId(), 101) << "its row shows nothing of its own";
  // No piece has this id, so nothing is put on and row 2 stays where it was.
  EXPECT_EQ(player.equips.WearEquipTo(0, "77"), nullptr);
  EXPECT_EQ(player.owned(), "1:10101 lv1\n2:10204 lv1 @0\n3:30101 lv1 @1\n");
  player.load();
  EXPECT_EQ(player.owned(), "1:10101 lv1\n2:10204 lv1 @0\n3:30101 lv1 @1\n") << "after a start too";
  player.equips.UnWearEquip(1);
  EXPECT_EQ(player.equips.TryGetEmptyWearPos(eCloth), 1);
}

TEST(UpgradingEquipment, EndsWhereGoldPatternsOrQualityDo) {
  Owner player;
  // The first piece is purple and may reach level 5. The second is of quality 1, whose limit of 2
  // it has already reached.
  player.own({{1, 10104, 1}, {2, 10101, 2}});
  // The reference is used until after the upgrade, so the answer has to change the piece where it
  // is in the list.
  const EquipItemData& piece = player.equips.all()[0];
  const auto state = [&] {
    int coins;
    const int state = piece.GetLevelUpState(coins);
    return std::to_string(state) + " for " + std::to_string(coins);
  };
  const auto quick = [&] {
    const auto sum = piece.GetQuickUpgradeCount();
    return std::to_string(sum.levels) + ": " + std::to_string(sum.coins) + ", " + std::to_string(sum.scrolls);
  };
  // Gold and patterns are both lacking here. With gold alone the state turns to 5, with both it is
  // 1. The price of 10 is given even when it cannot be paid.
  EXPECT_EQ(state(), "7 for 10");
  player->SetGold(10);
  EXPECT_EQ(state(), "5 for 10");
  EXPECT_EQ(quick(), "0: 0, 0");
  player.holdPatterns(1101, 4);
  EXPECT_EQ(state(), "1 for 10");
  player->SetGold(1000);
  // From level 1 the steps cost 10 + 20 + 30 = 60 coins and 1 + 1 + 2 = 4 patterns.
  EXPECT_EQ(quick(), "3: 60, 4") << "the fourth wants two more patterns";
  player.holdPatterns(1101, 99);
  // The step to level 5 adds 40 coins and 2 patterns. Plenty of both is left, so the limit is what
  // ends it.
  EXPECT_EQ(quick(), "4: 100, 6") << "purple ends at level 5";
  int coins;
  EXPECT_EQ(player.equips.all()[1].GetLevelUpState(coins), eMaxLevel);

  Proto::Equip::EquipUpgradeResponse answer;
  // The answer names row 1 only, and row 2 has to stay as it is.
  Owner::add(*answer.mutable_commondata()->mutable_equipment(), {1, 10104, 4});
  player.answer = &answer;
  player.equips.RequestUpgradeEquip(1, 3, [&] { EXPECT_EQ(piece.Level, 4); }, {});
  EXPECT_EQ(player.owned(), "1:10104 lv4\n2:10101 lv2\n");
  player.answer = nullptr;
  // A refusal calls the second callback with its code and leaves the level at 4.
  player.equips.RequestUpgradeEquip(
      1, 1, [] { FAIL(); }, [](int code) { EXPECT_EQ(code, 109); });
  EXPECT_EQ(piece.Level, 4);
  player.load();
  EXPECT_EQ(player.owned(), "1:10104 lv4\n2:10101 lv2\n") << "known without the server, too";
}

TEST(TakingApart, GivesBackWhatWasSpent) {
  Owner player;
  player.own({{1, 10105, 6}, {2, 10104, 4}, {3, 10101, 1}});
  const auto& pieces = player.equips.all();
  // The piece itself, then what it took to reach level 4 according to the table: 60 coins and 4
  // patterns. At level 1 nothing was spent, so the next list is empty.
  EXPECT_EQ(text(EquipManager::GetLevelBreakDownList(pieces[1])), "10104x1 2x60 1101x4 ");
  EXPECT_EQ(text(EquipManager::GetLevelBreakDownList(pieces[2])), "");
  EXPECT_EQ(text(EquipManager::GetQualityBreakDownList(pieces[1])), "") << "a quality of its own";
  player.own({{1, 10105, 4}});
  // The piece is at level 4, yet the list names just the one 10104 of the quality below. Gold and
  // patterns belong to the list for levels.
  EXPECT_EQ(text(EquipManager::GetQualityBreakDownList(player.equips.all()[0])), "10104x1 ");

  Proto::Equip::EquipLevelResetResponse answer;
  Owner::add(*answer.mutable_commondata()->mutable_equipment(), {1, 10105, 1});
  player.answer = &answer;
  player.equips.RequestEquipLevelReset(std::array<uint64_t, 1>{1}, {}, {});
  player.load();
  EXPECT_EQ(player.owned(), "1:10105 lv1\n");
}

TEST(Merging, UsesUpWhatTheQualityAsksFor) {
  Owner player;
  // Two of a kind are one too few, and the two purple pieces are for different parts, so nothing
  // can merge.
  player.own({{1, 10101, 1}, {2, 10101, 1}, {3, 10104, 1}, {4, 20104, 1}});
  EquipManager& equips = player.equips;
  const auto mergeable = [&] {
    std::string list;
    for (const EquipItemData& piece : equips.all()) list += equips.CanMerge(piece) ? piece.UniqueId + " " : "";
    return list;
  };
  EXPECT_EQ(mergeable(), "");
  // Now there are three of 10101, whose levels do not matter, and a second purple weapon that row
  // 3 can use up.
  player.own({{1, 10101, 1}, {2, 10101, 1}, {5, 10101, 2}, {3, 10104, 1}, {6, 10204, 1}});
  EXPECT_EQ(mergeable(), "1 2 5 3 ") << "6 has reached the best of its rank";
  const EquipItemData &white = equips.all()[0], &purple = equips.all()[3], &common = equips.all()[4];
  // The first argument is the piece that is raised, the second the one that would be used up.
  EXPECT_TRUE(EquipManager::CanEquipMergeAsRelated(purple, common)) << "any purple weapon will do";
  EXPECT_FALSE(EquipManager::CanEquipMergeAsRelated(purple, white));
  EXPECT_FALSE(EquipManager::CanEquipMergeAsRelated(white, white));
  // Three slots: the piece itself and the two more that quality 1 costs.
  const auto slots = EquipManager::BuildQualityCostTypeList(10101, 1);
  EXPECT_EQ(slots.size(), 3u);
  EXPECT_TRUE(EquipManager::CanBeMaterial(white, equips.all()[1], slots));
  EXPECT_FALSE(EquipManager::CanBeMaterial(white, purple, slots));

  equips.WearEquipTo(0, "2");
  Proto::Equip::EquipComposeResponse answer;
  // The raised piece comes with the block of changes, while the used ones are listed separately
  // and are removed after the success callback.
  Owner::add(*answer.mutable_commondata()->mutable_equipment(), {2, 10102, 1});
  answer.add_delequiprowids(1);
  answer.add_delequiprowids(5);
  player.answer = &answer;
  // Putting on row 2 sent a request of its own, which would otherwise stand before the merge.
  player.asked.clear();
  // The piece to be kept comes first, followed by those it uses up.
  const uint64_t rows[] = {2, 1, 5};
  std::string before;
  equips.RequestComposeEquip(rows, [&](const auto&) { before = player.owned(); }, {}, {});
  EXPECT_EQ(player.asked, "composeData { rowIds: 2 rowIds: 1 rowIds: 5 }\n");
  EXPECT_EQ(before.substr(0, 12), "1:10101 lv1\n") << "a page can still see what goes";
  EXPECT_EQ(player.owned(), "2:10102 lv1 @0\n3:10104 lv1\n6:10204 lv1\n") << "worn as before";
  EXPECT_EQ(mergeable(), "3 ");
}

TEST(MergingAll, TakesThreeOfAKindFromTheLowestUp) {
  const struct {
    const char* what;
    std::initializer_list<std::array<int, 3>> owned;
    // Row id of the piece worn at position 0, or 0 for none.
    int worn;
    // Expected rows in groups of three, the first of each being the one that stays. With nine
    // pieces, 9, 6 and 3 remain from the first three groups as 10102 and form the fourth group, 9
    // 6 3.
    std::vector<uint64_t> rows;
  } cases[] = {
      {"the lowest level stays", {{1, 10101, 2}, {2, 10101, 1}, {3, 10101, 2}}, 0, {2, 3, 1}},
      {"two are too few", {{1, 10101, 1}, {2, 10101, 1}}, 0, {}},
      {"a worn one stays", {{1, 10101, 1}, {2, 10101, 2}, {3, 10101, 1}, {4, 10101, 1}}, 2, {2, 4, 3}},
      {"nine make three, and those one",
       {{1, 10101, 1},
        {2, 10101, 1},
        {3, 10101, 1},
        {4, 10101, 1},
        {5, 10101, 1},
        {6, 10101, 1},
        {7, 10101, 1},
        {8, 10101, 1},
        {9, 10101, 1}},
       0,
       {9, 8, 7, 6, 5, 4, 3, 2, 1, 9, 6, 3}},
      {"what is made joins what is there",
       {{1, 10101, 1}, {2, 10101, 1}, {3, 10101, 1}, {4, 10101, 1}, {5, 10101, 1}, {6, 10101, 1}, {7, 10102, 1}},
       0,
       {6, 5, 4, 3, 2, 1, 6, 3, 7}},
      {"behind a worn one",
       {{1, 10101, 1}, {2, 10101, 1}, {3, 10101, 1}, {4, 10101, 1}, {5, 10101, 1}, {6, 10101, 1}, {7, 10102, 1}},
       7,
       {6, 5, 4, 3, 2, 1, 7, 6, 3}},
      {"purple takes no part", {{1, 10104, 1}, {2, 10104, 1}, {3, 10104, 1}}, 0, {}},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(c.what);
    // A new player for each case, so that nothing worn or owned carries over.
    Owner player;
    player.own(c.owned);
    if (c.worn) player.equips.WearEquipTo(0, std::to_string(c.worn));
    EXPECT_EQ(player.equips.GetMergeAllRowIds(), c.rows);
    // The quick question and the full list must agree: an empty list means there is nothing to
    // merge.
    EXPECT_EQ(player.equips.CanMergeAll(), !c.rows.empty());
  }
}

TEST(EquipmentLists, ShowTheBestFirstAndPointToIt) {
  Owner player;
  player.own({{1, 10204, 5}, {2, 30101, 1}, {3, 10101, 1}, {4, 10104, 1}, {5, 10101, 2}, {6, 99999, 1}});
  EquipManager& equips = player.equips;
  // Rank counts before quality: rows 5 and 3 are of quality 1 but rank 1, and stand before row 1
  // with quality 4 and rank 0. Row 6 has no table entry and is left out.
  EXPECT_EQ(ids(equips.GetEquipsUnWorn(EquipOrder::Quality)), "4 5 3 1 2 ");
  EXPECT_EQ(ids(equips.GetEquipsUnWorn(EquipOrder::WearType)), "4 5 3 1 2 ");
  // Level comes first here, 5 and then 2. The three pieces at level 1 follow in the order used for
  // quality.
  EXPECT_EQ(ids(equips.GetEquipsUnWorn(EquipOrder::Level)), "1 5 4 3 2 ");
  EXPECT_EQ(equips.HasEquipRedDot(), eCanWear);
  equips.WearEquipTo(0, "3");
  equips.WearEquipTo(1, "2");
  // Row 1 is marked as better than the worn row 3 because of its quality, 4 against 1, although
  // its rank is lower.
  EXPECT_EQ(equips.GetRedDotFlags(equips.all()[0]), eBetter);
  EXPECT_EQ(equips.GetRedDotFlags(equips.all()[4]), eNone) << "of the same quality";
  equips.WearEquipTo(0, "1");
  // Row 4 has the same quality as the worn row 1, so it is not marked, even though its rank is
  // higher.
  EXPECT_EQ(equips.GetRedDotFlags(equips.all()[3]), eNone);
  EXPECT_EQ(equips.HasEquipRedDot(), eWearCanMerge) << "with the worn piece";
  equips.WearEquipTo(0, "4");
  EXPECT_EQ(equips.GetRedDotFlags(equips.all()[3]), eWearCanMerge);
  // Row 1 is left out because it cannot be raised any further. The others are listed even where
  // there are too few to merge right now.
  EXPECT_EQ(ids(equips.GetMergeEquips(MergeOrder::Default)), "4 5 3 2 ");
  // For row 3, its twin in row 5 moves to the front, ahead of the purple row 4.
  EXPECT_EQ(ids(equips.GetMergeEquipRelateByDefault(equips.all()[2])), "5 4 3 2 ");
  EXPECT_EQ(equips.HasEquipRedDot(), eWearCanMerge);
}
