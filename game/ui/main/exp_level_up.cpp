#include "game/ui/main/exp_level_up.h"

#include <algorithm>

#include "game/data/constants.h"
#include "game/data/user_data.h"
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/framework/vek_game.h"
#include "game/localisation/language_manager.h"
#include "game/services/sound/sound_manager.h"
#include "game/tables/stats.h"
#include "game/ui/features/rewards/props_info.h"
#include "game/ui/main/main_entry_flow.h"

namespace game {

namespace {

constexpr float BadgeFrom = 1.5f, BadgeTime = 0.225f, BeforeRewards = 0.3f;  // seconds
constexpr float FromItemToItem = 0.2f, AfterRewards = 0.23f;

const bool known = registerComponent<ExpLevelUpUIPanelCtrl>("ExpLevelUpUIPanelCtrl");

}  // namespace

void ExpLevelUpUIPanelCtrl::describe(Fields<ExpLevelUpUIPanelCtrl>& f) {
  f.also<UIBase>().need(FIELDS(ExpLevelUpUIPanelCtrl, ButtonClose, TextLevelUp, TextLevel, LevelUpItem, LevelUpEffect,
                               RewardRoot, RewardOne));
}

void ExpLevelUpUIPanelCtrl::OnInit() { ButtonClose->OnClose = Delegate<>::to<&UIBase::CloseSelf>(this); }

void ExpLevelUpUIPanelCtrl::OnShow() {
  const int* reached = Data<int>();
  level = reached ? *reached : VekGame::User()->UserInfo.Level;
  SoundManager::Instance().PlayUI(Const::Sound::ExpLevelUp);
  pause.emplace();
  ButtonClose->Show(false);
  destroyChildren(*RewardRoot);
  TextLevel->set(std::to_string(level));
  LevelUpEffect->setActive(true);
  LevelUpItem->setScale(vec3(BadgeFrom));
  sequences.Get()
      .append(scaleTo(LevelUpItem, 1, BadgeTime))
      .insertCall(BeforeRewards, Delegate<>::with(this, [this] { popRoutine = start(ShowRewards()); }))
      .real();
}

void ExpLevelUpUIPanelCtrl::OnLanguageChange() {
  TextLevelUp->set(LanguageManager::Instance().GetLanguageByTID("LevelUp_Title", level));
}

Routine ExpLevelUpUIPanelCtrl::ShowRewards() {
  const LevelRow* passed = CsvAssistant::GetLevelCsv().GetRowByKey(std::max(level - 1, 1));
  const IntGroups rewards = passed ? passed->Rewards : IntGroups();
  for (const std::vector<int>& reward : rewards) {
    if (reward.size() < 2) continue;
    RewardItemCtrl& cell = *copy(RewardOne->object(), RewardRoot.get()).get<RewardItemCtrl>();
    cell.object().setActive(true);
    cell.OnClickAction = Delegate<RewardItemCtrl&>::to<&CommonPropsInfoManager::ShowReward>();
    cell.SetData({reward[0], reward[1]});
    cell.PlayScaleAnim();
    SoundManager::Instance().PlayUI(Const::Sound::UICommon_RewardShow);
    co_await realSeconds(FromItemToItem);
  }
  co_await realSeconds(AfterRewards);
  ButtonClose->Show(true);
}

void ExpLevelUpUIPanelCtrl::OnClose() {
  sequences.Clear();
  popRoutine.stop();
  LevelUpEffect->setActive(false);
  pause.reset();
  VekGame::Event().PushEvent(EventType::UILevelup_Close, level);
  MainEntryFlow::ReleaseWaiting(EntryWaitSlot::LevelUp);
}

}  // namespace game
