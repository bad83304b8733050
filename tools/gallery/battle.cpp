// Starts a chapter's battle at once, without panels: ./play --gallery battle 1. With "tour" after the chapter, the hero
// is invulnerable and learns a skill every ten seconds, so that you can look at everything. Further numbers are gear to
// wear (rows of EquipCfg) and skills to learn at once: ./play --gallery battle 1 3010701 3020407 12341.
#include <algorithm>
#include <cstdlib>
#include <stdexcept>

#include "engine/base/strings.h"
#include "engine/scene/object.h"
#include "game/arena/battle_scene.h"
#include "game/battle/core/battle_manager.h"
#include "game/battle/core/player_state.h"
#include "game/battle/skills/battle_skill_manager.h"
#include "game/tables/equip.h"
#include "game/tables/mission.h"
#include "tools/gallery/gallery.h"
#include "tools/gallery/thumb.h"

namespace game {

static void learn() {
  constexpr float pause = 10;
  Battle& battle = *BattleManager::Current();
  battle.skills->LearnSkill(battle.skills->GetLevelUpLearnableSkills(3).front());
  battle.after(pause, learn);
}

static void open(std::string words) {
  GameStartData start;
  std::vector<int> skills;
  bool tour = false;
  for (const std::string_view word : split(words, ' ')) {
    const int number = std::atoi(word.data());
    if (const EquipCfgRow* worn = CsvAssistant::GetEquipCfgCsv().GetRowByKey(number)) {
      if (!worn->weapon_skill_id.empty()) start.weaponEquipId = number;
      std::ranges::copy(worn->weapon_skill_id, std::back_inserter(start.playerAttributes.SkillIds));
      std::ranges::copy(worn->weapon_id, std::back_inserter(start.playerAttributes.WeaponIds));
    } else if (CsvAssistant::GetMissionCsv().GetRowByKey(number)) {
      start.missionId = number;
    } else if (CsvAssistant::GetWeaponCsv().GetRowByKey(number) || CsvAssistant::GetSupplyCsv().GetRowByKey(number)) {
      skills.push_back(number);
    } else if (word == "tour") {
      tour = true;
    } else if (!word.empty()) {
      throw std::invalid_argument("a battle takes a chapter, gear, skills and \"tour\", but not \"" +
                                  std::string(word) + "\"");
    }
  }
  BattleManager::EnterGame(start, std::make_unique<BattleScene>());
  create("Thumb").add<Thumb>();
  Battle& battle = *BattleManager::Current();
  battle.StartBattle();
  for (const int id : skills) battle.skills->LearnSkill(id);
  if (!tour) return;
  battle.player->SetInvincible(1e9f);
  learn();
}

AT_START(addPage({"battle", "a chapter's battle without panels; add the chapter's number", open}));

}  // namespace game
