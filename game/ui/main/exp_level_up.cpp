// "You have grown!": a new account level and its rewards, which the player has already received. Open it with the
// level, an int.
#include <algorithm>

#include "game/data/game_data_hub.h"
#include "game/data/user_data.h"
#include "game/data/vek_game.h"
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/framework/sequence_pool.h"
#include "game/localisation/language_manager.h"
#include "game/panels/ui_base.h"
#include "game/sound/sound_manager.h"
#include "game/tables/constants.h"
#include "game/tables/stats.h"
#include "game/ui/features/rewards/props_info.h"
#include "game/ui/features/rewards/reward_item_ctrl.h"
#include "game/ui/features/rewards/tap_to_close_ctrl.h"
#include "game/ui/main/main_entry_flow.h"

namespace game {

namespace {

constexpr float BadgeFrom = 1.5f, BadgeTime = 0.225f, BeforeRewards = 0.3f;  // seconds
constexpr float FromItemToItem = 0.2f, AfterRewards = 0.23f;

class ExpLevelUpUIPanelCtrl : public UIBase {
 public:
  static void describe(Fields<ExpLevelUpUIPanelCtrl>& f) {
    f.also<UIBase>().need(FIELDS(ExpLevelUpUIPanelCtrl, ButtonClose, TextLevelUp, TextLevel, LevelUpItem, LevelUpEffect,
                                 RewardRoot, RewardOne));
  }
  void OnInit() override { ButtonClose->OnClose = Delegate<>::to<&UIBase::CloseSelf>(this); }
  void OnShow() override {
    const int* reached = Data<int>();
    UserInfoData& user = VekGame::User()->UserInfo;
    level_ = reached ? *reached : user.Level;
    user.SetCelebratedLevel(std::max(level_, user.CelebratedLevel));
    SoundManager::Instance().PlayUI(Const::Sound::ExpLevelUp);
    pause_.emplace();
    ButtonClose->Show(false);
    destroyChildren(*RewardRoot);
    TextLevel->set(std::to_string(level_));
    LevelUpEffect->setActive(true);
    LevelUpItem->setScale(vec3(BadgeFrom));
    sequences_.Get()
        .append(scaleTo(LevelUpItem, 1, BadgeTime))
        .insertCall(BeforeRewards, Delegate<>::with(this, [this] { popRoutine_ = start(ShowRewards()); }))
        .real();
  }
  void OnLanguageChange() override { TextLevelUp->set(say("LevelUp_Title", level_)); }
  void OnClose() override {
    sequences_.Clear();
    popRoutine_.stop();
    LevelUpEffect->setActive(false);
    pause_.reset();
    EventManager::Dispatcher().PushEvent(EventType::UILevelup_Close, level_);
    MainEntryFlow::ReleaseWaiting(EntryWaitSlot::LevelUp);
  }

 private:
  Routine ShowRewards() {
    const LevelRow* passed = CsvAssistant::GetLevelCsv().GetRowByKey(std::max(level_ - 1, 1));
    const IntGroups rewards = passed ? passed->Rewards : IntGroups();
    for (const std::vector<int>& reward : rewards) {
      if (reward.size() < 2) continue;
      AddContent(*RewardRoot, *RewardOne, {reward[0], reward[1]}).PlayScaleAnim();
      SoundManager::Instance().PlayUI(Const::Sound::UICommon_RewardShow);
      co_await realSeconds(FromItemToItem);
    }
    co_await realSeconds(AfterRewards);
    ButtonClose->Show(true);
  }

  Ref<TapToCloseCtrl> ButtonClose;
  Ref<Text> TextLevelUp, TextLevel;
  Ref<Object> LevelUpItem, LevelUpEffect;  // the badge, and the light behind it
  Ref<Object> RewardRoot;
  Ref<RewardItemCtrl> RewardOne;  // copied for each reward
  SequencePool sequences_;
  Run popRoutine_;
  std::optional<PauseHold> pause_;  // several panels in a row hold one each
  int level_ = 1;
};

AT_START(registerComponent<ExpLevelUpUIPanelCtrl>("ExpLevelUpUIPanelCtrl"));

}  // namespace
}  // namespace game
