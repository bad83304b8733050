// A trial before it begins: its rules, its rewards, and the start button. Open it with the trial's id.
#include "game/data/rules/item_lists.h"
#include "game/data/rules/player_rules.h"
#include "game/features/battles/game_mode_data.h"
#include "game/localisation/language_manager.h"
#include "game/net/vorneth_network.h"
#include "game/panels/ui_assistant.h"
#include "game/panels/ui_screen_util.h"
#include "game/tables/challenge.h"
#include "game/ui/features/rewards/props_info.h"
#include "game/ui/features/rewards/reward_item_ctrl.h"

namespace game {

namespace {

class ChallengeInfoPanel : public UIBase {
 public:
  static void describe(Fields<ChallengeInfoPanel>& f) {
    f.also<UIBase>().need(FIELDS(ChallengeInfoPanel, Text_Title, Image_Difficult, m_typeList, m_rewardParent, m_reward,
                                 Button_Challenge, Button_Shadow, Button_Close));
  }

  void OnInit() override {
    Button_Challenge->onClick = Delegate<>::to<&ChallengeInfoPanel::Begin>(this);
    Button_Shadow->onClick = Button_Close->onClick = Delegate<>::to<&UIBase::CloseSelf>(this);
  }

  void OnLanguageChange() override {
    const int* given = Data<int>();
    const ChallengeRow* trial = given ? CsvAssistant::GetChallengeCsv().GetRowByKey(*given) : nullptr;
    if (!trial) return CloseSelf();
    Text_Title->set(say("MissionId", trial->MissionID));
    Image_Difficult->setSprite(UIAssistant::GetChallengeLevelIcon(trial->Level));
    for (size_t i = 0; i < m_typeList.size(); ++i) {
      const std::vector<int>& rules = trial->challengeList;
      UIAssistant::ShowChallengeRule(*m_typeList[i], i < rules.size() ? rules[i] : 0);
    }
    ShowRewards(*trial);
    Button_Challenge->SetEnable(VornethOutside::Challenge::IsUnlock(trial->ChallengeID));
  }

 private:
  void ShowRewards(const ChallengeRow& trial) {
    destroyChildren(*m_rewardParent);
    for (const DropItemData& item : GameUtils::Item::RewardsOf(trial.Reward)) {
      Object& place = copy(*m_reward, m_rewardParent.get());
      place.setActive(true);
      place.find("Earned")->setActive(VornethOutside::Challenge::IsFinished(trial.ChallengeID));
      RewardItemCtrl& cell = *place.find("Item")->get<RewardItemCtrl>();
      cell.SetData(item);
      cell.OnClickAction = Delegate<RewardItemCtrl&>::to<&CommonPropsInfoManager::ShowReward>();
    }
  }

  void Begin() {
    UIScreenUtil::PlayBattleTransition([id = *Data<int>()] {
      GameModeData::SetMode(GameMode::Challenge, id);
      VornethNetwork::DoGameStart(GameModeData::Start());
      GameModeData::EnterBattle();
    });
  }

  Ref<Text> Text_Title;
  Ref<Image> Image_Difficult;
  std::vector<Ref<Object>> m_typeList;   // its rules
  Ref<Object> m_rewardParent, m_reward;  // m_reward is copied for each reward
  Ref<ButtonCtrl> Button_Challenge, Button_Shadow, Button_Close;
};

AT_START(registerComponent<ChallengeInfoPanel>("ChallengeInfoPanel"));

}  // namespace
}  // namespace game
