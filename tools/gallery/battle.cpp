// A chapter's battle, entered at once: ./play --battle 1. With "tour" behind it the hero can't be hurt and learns a
// skill every ten seconds, so that all there is can be looked at.
#include "engine/scene/object.h"
#include "game/battle/core/battle_manager.h"
#include "game/battle/core/player_state.h"
#include "game/battle/skills/battle_skill_manager.h"
#include "game/battle/view/battle_scene.h"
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
  start.missionId = words.empty() ? 1 : std::stoi(words);
  BattleManager::EnterGame(start, std::make_unique<BattleScene>());
  create("Thumb").add<Thumb>();
  Battle& battle = *BattleManager::Current();
  battle.StartBattle();
  if (!words.ends_with("tour")) return;
  battle.player->SetInvincible(1e9f);
  learn();
}

static const bool known = addPage({"battle", "a chapter's battle, the first unless its number follows", open});

}  // namespace game
