/*
 * Turns picks, presents and saved progress into weapons and supplies that work for the hero.
 * LearnSkill is the common way in: it looks up the line of an id and passes it on to LearnWeapon
 * or LearnSupply. These keep the catalog, the lists of learned lines, and the battle's weapons or
 * stats in step, so a change to one must be matched in the others. What they note in the learn
 * order is saved, and OnEntered replays it in the same order when a battle resumes.
 */
#include "game/battle/skills/battle_skill_manager.h"

#include "game/battle/core/battle.h"
#include "game/battle/core/player_state.h"
#include "game/battle/core/reward_collector.h"
#include "game/battle/stats/stats_registry.h"
#include "game/battle/weapons/supplies.h"
#include "game/battle/weapons/weapon_manager.h"
#include "game/framework/glog.h"
#include "game/tables/entity.h"
#include "game/tables/equip.h"

namespace game {

// The hero's own weapon, or the worn one that replaces it, is learned like any other. Other equipment is no skill.
void BattleSkillManager::OnEntered() {
  const GameStartData& start = battle_.start;
  const EquipCfgRow* worn = CsvAssistant::GetEquipCfgCsv().GetRowByKey(start.weaponEquipId);
  const EquipAvatarRow* look = worn ? CsvAssistant::GetEquipAvatarCsv().GetRowByKey(worn->show_id) : nullptr;
  // Skins must be set before the weapons are learned, because LearnWeapon reads them when it
  // announces the look.
  if (look) SetSkin(worn->weapon_skill_id, worn->show_id, look->weaponResId, look->upgradeWeaponResId);

  const std::vector<int>& own = battle_.player->Row->WeaponId;
  const std::vector<int>& brought = start.playerAttributes.SkillIds;
  constexpr int usualLook = 1101, usualEvolvedLook = 1102;
  if (brought.empty()) SetSkin(own, 0, usualLook, usualEvolvedLook);
  for (const int id : brought.empty() ? own : brought) LearnWeapon(id, SkillSourceKind::Equipment);
  for (const int id : start.playerAttributes.WeaponIds) battle_.weapons->AddWeapon(id, true);

  // LearnWeapon has just noted the starting weapons. They are dropped here because they are
  // learned anew on entering, and a saved copy would learn them twice.
  learnOrder_.clear();
  for (const int id : start.resume.Player.LearnedSkills) LearnSkill(id);
  RerollCount = start.resume.Player.RerollCount;
  kept_ = start.resume.Player.Offers;
}

void BattleSkillManager::SaveResume(BattleResume& saved) const {
  saved.Player.LearnedSkills = learnOrder_;
  saved.Player.RerollCount = RerollCount;
  // Offers from an earlier save that have not been shown yet are saved again, so leaving twice in
  // a row doesn't lose them.
  saved.Player.Offers = IsChoosing() ? offers_ : kept_;
  if (!OpenPresent) return;
  // A present on the screen counts as taken: its skills go to the end of the order, where the
  // replay learns them last, and its gold goes into the progress.
  saved.Player.LearnedSkills.insert(saved.Player.LearnedSkills.end(), OpenPresent->skills.begin(),
                                    OpenPresent->skills.end());
  saved.Progress.Gold += float(OpenPresent->gold);
}

void BattleSkillManager::SetSkin(const std::vector<int>& weaponIds, int showId, int normalResId, int evolvedResId) {
  for (const int id : weaponIds) {
    SkillGroupState* line = catalog_.GetWeaponGroup(id);
    if (line) line->AvatarShowId = showId, line->SkinResId = normalResId, line->EvolvedSkinResId = evolvedResId;
  }
}

void BattleSkillManager::LearnSkill(int id) {
  offers_.clear();
  if (const SkillGroupState* line = catalog_.GetWeaponGroup(id)) {
    // Works down to the first missing level, then learns upwards. At level 1, id 1204 asks for
    // 1203, which asks for 1202; that one is next in line, so 1202, 1203 and 1204 are learned in
    // turn.
    if (line->Level() < SkillLevel(id) - 1) LearnSkill(id - 1);
    LearnWeapon(id, SkillSourceKind::SkillLearn);
  } else if (catalog_.GetSupplyGroup(id)) {
    LearnSupply(id);
  }
}

void BattleSkillManager::TakePresent(const LotteryPanelData& present) {
  for (const int id : present.skills) LearnSkill(id);
  if (present.gold > 0) battle_.rewards->AddGold(present.gold, false, true);
  // Must stay last: the argument may be OpenPresent itself, and resetting it earlier would destroy
  // the list being read.
  OpenPresent.reset();
}

void BattleSkillManager::LearnWeapon(int id, SkillSourceKind source) {
  SkillGroupState* line = catalog_.GetWeaponGroup(id);
  if (!line) {
    GLog::LogError("Error: Could Not Find Weapon Data {0}", id);
    return;
  }
  // Replaced weapons stay in this set, so a lower level can't be learned again later.
  if (!catalog_.LearnedIds.insert(id).second) {
    GLog::LogError("Error: Weapon Already Added{0}", id);
    return;
  }
  // Only the first source counts. A line that came with equipment keeps it when levels are added
  // by choice, and so goes on updating the main weapon's state below.
  if (line->SourceKind == SkillSourceKind::None) line->SourceKind = source;
  const WeaponRow& row = *CsvAssistant::GetWeaponCsv().GetRowByKey(id);

  // The new weapon replaces the level below it, and the other weapons that it is made of.
  for (const int part : row.limit_skill_active) {
    if (part <= 0 || !catalog_.LearnedIds.contains(part)) continue;
    SkillGroupState* before = catalog_.GetWeaponGroup(part);
    before->Current = nullptr;
    battle_.weapons->RemoveWeapon(part);
    battle_.listener.Broadcast("InGame_Event_WeaponRemove", part);
    // The level below belongs to the same line, which stays in the list. A weapon of another line
    // has gone into this one, so its line is marked and leaves the list.
    if (before == line) continue;
    before->TakenInBy = line;
    std::erase(learnedWeaponGroups_, before);
  }
  // Has to follow the loop, which clears Current when it removes the level below.
  line->Current = &row;
  const bool isEvolved = row.Quality >= SkillQuality::Evolved;
  if (isEvolved) WeaponEvolved(id);
  const int skin = isEvolved ? line->EvolvedSkinResId : line->SkinResId;
  if (line->AvatarShowId > 0 || skin > 0) {
    battle_.listener.Broadcast("InGame_Event_UpdateWeaponSkin", line->AvatarShowId, skin, row.Quality);
  }

  WeaponStateData* display = nullptr;
  if (line->SourceKind == SkillSourceKind::Equipment) {
    display = &battle_.player->MainWeaponState;
    display->WeaponId = id, display->WeaponSkillId = line->Id;
  }
  battle_.weapons->AddWeapon(id, true, display);
  battle_.listener.Broadcast("InGame_Event_WeaponAdd", id, line->Id, display != nullptr);
  // A higher level finds its line already listed, so the line keeps the place of its first weapon.
  if (std::ranges::find(learnedWeaponGroups_, line) == learnedWeaponGroups_.end()) learnedWeaponGroups_.push_back(line);
  learnOrder_.push_back(id);
}

void BattleSkillManager::LearnSupply(int id) {
  const SupplyRow& row = *CsvAssistant::GetSupplyCsv().GetRowByKey(id);
  // Returns before anything is noted, so a resumed battle doesn't pay out the gold or the healing
  // again.
  if (row.Params.whole("AdditionSkill") == 1) {  // works at once, and can be learned again
    const int gold = row.Params.whole("GetGold");
    const auto percent = float(row.Params.number("HpRecoverPercent"));
    if (gold > 0) battle_.rewards->AddGold(gold, false, true);
    if (percent > 0) battle_.player->Heal(percent, HealSource::Skill);
    return;
  }
  if (!catalog_.LearnedIds.insert(id).second) {
    GLog::LogError("Error: Supply Already Added{0}", id);
    return;
  }
  SupplyGroupState& line = *catalog_.GetSupplyGroup(id);
  if (line.Current) {
    // Unlike weapons, a supply leaves the set when its next level comes. The old id must be read
    // before Current changes.
    catalog_.LearnedIds.erase(line.CurrentId());
  } else {
    learnedSupplyGroups_.push_back(&line);
  }
  line.Current = &row;
  // The old level's effects go before the new ones are added, so levels replace each other instead
  // of adding up.
  RemoveModifiers(*battle_.stats, line.Modifiers);
  AddSupply(*battle_.stats, row, line.Modifiers);
  battle_.stats->RefreshPlayerStats();
  learnOrder_.push_back(id);
  SupplyLearned();
}

void BattleSkillManager::RemoveSupply(int id) {
  SupplyGroupState* line = catalog_.GetSupplyGroup(id);
  // The id must be the current level; a lower one of the same line is refused.
  if (!line || line->CurrentId() != id) {
    GLog::LogError("Can't find supply {0}, make sure you have registered it.", id);
    return;
  }
  line->Current = nullptr;
  catalog_.LearnedIds.erase(id);
  std::erase(learnedSupplyGroups_, line);
  // Drops the lower levels too, or a resumed battle would learn them again: with 301 and 302
  // noted, removing 302 erases both.
  std::erase_if(learnOrder_, [&](int learned) { return catalog_.GetSupplyGroup(learned) == line; });
  RemoveModifiers(*battle_.stats, line->Modifiers);
  battle_.stats->RefreshPlayerStats();
  SupplyLearned();
}

}  // namespace game
