// A chapter's battle, entered at once: ./play --battle 1.
#include <stdexcept>

#include "engine/scene/object.h"
#include "game/battle/core/battle_manager.h"
#include "game/battle/view/battle_scene.h"
#include "tools/gallery/gallery.h"
#include "tools/gallery/thumb.h"

static void open(std::string chapter) {
  game::GameStartData start;
  start.missionId = chapter.empty() ? 1 : std::stoi(chapter);
  game::BattleManager::EnterGame(start, std::make_unique<game::BattleScene>());
  engine::create("Thumb").add<game::Thumb>();
  game::BattleManager::Current()->StartBattle();
}

static const bool known = addPage({"battle", "a chapter's battle, the first unless its number follows", open});
