// After a gold run, offers to double its gold for watching an advert, before the player returns to the main screen. The
// game's layout keeps the offer hidden.
#include "game/data/shop_records.h"
#include "game/features/battles/game_mode_data.h"
#include "game/features/shop/adverts.h"
#include "game/net/requests.h"
#include "game/panels/show_tips.h"
#include "game/panels/ui_manager.h"
#include "game/panels/widgets/button_ctrl.h"
#include "game/protocol/mission.pb.h"
#include "game/services/analytics/sdk_analytics.h"

namespace game {

namespace {

using namespace SdkAnalytics;

constexpr auto Advert = AdsShowType::DailyMission_Gold;

// Ends the battle only while the game-over window can still be found, so an answer or a closing
// reward window that comes after it has gone has no effect.
void leave() {
  if (UIManager::Instance().TryGetUI(WindowID::InGameGameOver)) GameModeData::LeaveBattle();
}

// Runs once the advert has been watched, and asks the server for the gold. On success the battle
// is left only when the reward window closes; on failure the error code is tracked and the battle
// is left at once, without a reward.
void receive() {
  const auto came = [](const Proto::Mission::MissionDailyPlayAdCoinsResponse& answer) {
    Track_Ad(Advert, Const_Reward, Const_Success, "", &answer.commondata());
    UIManager::Instance().ShowRewards(
        {.Rewards = toDropItems(answer.commondata().reward()), .OnClose = leave, .NoCurrencyFly = true});
  };
  NetworkManager::MissionDailyGoldRequestAd(came, [](int code) {
    Track_Ad(Advert, Const_Reward, Const_Fail, std::to_string(code));
    leave();
  });
}

class GoldAgainCtrl : public Component {
 public:
  static void describe(Fields<GoldAgainCtrl>& f) { f.need(FIELDS(GoldAgainCtrl, ButtonAd)); }

 protected:
  void created() override { ButtonAd->onClick = Delegate<>::to<&GoldAgainCtrl::Watch>(this); }
  // Both conditions must hold: with 0 coins there is nothing to double, and with no views left the
  // advert can't be offered.
  void enabled() override {
    ButtonAd->object().setActive(GameModeData::Over().coin > 0 && PlayerPrefsMgr::GetAdShowTimesLeft(Advert) > 0);
  }

 private:
  void Watch() {
    Track_Ad(Advert, Const_Click);
    // On true, receive() takes over. On false the player stays here and can press again.
    if (AdsPlatformHelper::Watch(Advert, receive)) return;
    Track_Ad(Advert, Const_Show, Const_Fail, Const_Ad_Not_Ready);
    GameUtils::Tips::Show(ETips::Tips_AdNotReady);
  }

  Ref<ButtonCtrl> ButtonAd;
};

AT_START(registerComponent<GoldAgainCtrl>("GoldAgainCtrl"));

}  // namespace
}  // namespace game
