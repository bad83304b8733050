// A chapter's battle, entered at once: ./play --battle 1.
#include <stdexcept>

#include "engine/app/frame.h"
#include "engine/app/input.h"
#include "engine/app/script.h"
#include "game/battle/core/battle_manager.h"
#include "game/battle/core/player_state.h"
#include "game/battle/skills/choice_queue.h"
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/tables/drop.h"
#include "game/ui/battle/battle_screen.h"
#include "game/ui/framework/battle_ui_helper.h"
#include "tools/gallery/gallery.h"

namespace game {

static void step(float dt) {
  UIManager::Instance().OnUpdate(dt);
  EventManager::Instance().LateUpdate(dt);
  if (keyDown(keys::Back) && !UIManager::Instance().Back())
    EventManager::Dispatcher().PushEvent(EventType::ShowGamePause);
}

static void open(std::string chapter) {
  UIManager::Instance().Awake();
  GameStartData start;
  start.missionId = chapter.empty() ? 1 : std::stoi(chapter);
  start.playerAttributes.ReselectCount = 2;
  BattleManager::EnterGame(start, std::make_unique<BattleScreen>());
  BattleUIHelper::OpenBattleUI();
  BattleManager::Current()->StartBattle();
  hang(Stage::Update, Delegate<float>::to<&step>());
}

// Words for scripts: "play 200" lets it go on for so many seconds, with a hero who can't be hurt and takes whatever
// card he is offered; "present 151" finds what a row of BattleItem is; "hurt 500" costs the hero as much health.
static Routine play(float seconds) {
  for (const double end = now().time + seconds; now().time < end; co_await frames(10)) {
    BattleManager::Current()->player->SetInvincible(1);
    UIManager::Instance().CloseUI(WindowID::InGameLottery);
    feedKey(keys::Gamepad, UIManager::Instance().TryGetUI(WindowID::InGameSkillLearn));
    feedKey(keys::Gamepad, false);
  }
}
static Routine findPresent(int item) {
  BattleManager::Current()->choices->QueueLottery(*CsvAssistant::GetBattleItemCsv().GetRowByKey(item));
  co_return;
}
static Routine hurt(int damage) {
  BattleManager::Current()->player->TakeDamage(damage, 0, DamageSource::Bullet);
  co_return;
}
static const bool words = word("play", play) && word("present", findPresent) && word("hurt", hurt);

static const bool known = addPage({"battle", "a chapter's battle, the first unless its number follows", open});

}  // namespace game
