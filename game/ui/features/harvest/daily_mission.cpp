// The daily runs. Each can be played a few times a day, and the player can buy a few more.
#include "game/data/rules/daily_play.h"
#include "game/data/rules/player_rules.h"
#include "game/events/event_type.h"
#include "game/events/subscriptions.h"
#include "game/features/battles/game_mode_data.h"
#include "game/features/guide/guide_manager.h"
#include "game/framework/glog.h"
#include "game/localisation/language_manager.h"
#include "game/net/requests.h"
#include "game/net/vorneth_network.h"
#include "game/panels/show_tips.h"
#include "game/panels/ui_manager.h"
#include "game/panels/ui_screen_util.h"
#include "game/panels/widgets/loop_scroll_view.h"
#include "game/protocol/mission.pb.h"
#include "game/resources/sprite_manager.h"
#include "game/tables/challenge.h"
#include "game/tables/choices.h"
#include "game/tables/constants.h"
#include "game/ui/features/rewards/props_info.h"
#include "game/ui/features/rewards/reward_item_ctrl.h"
#include "game/ui/main/power_buy.h"

namespace game {

namespace {

// The tutorial finds the start button by this name. OnClose passes null for it, so that the name
// doesn't keep pointing at a row of the closed panel.
constexpr const char* GuideStart = "DailyMissionGoldStartBtn";

// One row of the list, working on its own copy of the run, play_. UpdateData replaces that copy as
// a whole, and Refresh, ShowTimes and Buy read from it. Starting is left to the panel, through
// OnClickEvent; buying is done here.
class MainDailyItemCtrl : public ItemRender {
 public:
  static void describe(Fields<MainDailyItemCtrl>& f) {
    f.need(FIELDS(MainDailyItemCtrl, root, commingSoon, dailyName, resetTime, rewardDesc, lockDesc, startBtnLanguage,
                  battleNum, BuyNum, rewardRoot, rewardTemp, lockRoot, lockImage, red, startRoot, startBtn, startPrice,
                  buyRoot, buyButton, buyPrice, background, icon));
  }

  void UpdateData(const std::any& data) override {
    ItemRender::UpdateData(data);
    play_ = std::any_cast<const DailyPlayItem&>(data);
    root->setActive(play_.Config != nullptr);
    commingSoon->setActive(!play_.Config);
    // A run without Config stops here, since Refresh dereferences it; frame() and Reload() test it
    // too.
    if (!play_.Config) return;
    if (play_.Config->MissionType == DailyRunType::Gold && play_.ChallengeCount > 0) {
      // The button is registered before the event is raised, so that a tutorial step begun by the
      // event can find it.
      GuideManager::Instance().PointAt(GuideStart, &startBtn->object());
      GuideManager::Instance().TriggerCustomString("DailyMissionUIOpen");
    }
    Refresh();
  }

 protected:
  void created() override {
    rewardTemp->object().setActive(false);
    red->SetType(RedNodeType::eRedCount);
    startPrice->SetCurrencyType(CurrencyType::Power);
    buyPrice->SetCurrencyType(CurrencyType::Diamond);
    startBtn->onClick = Delegate<>::with(this, [this] { OnClickEvent(*this); });
    buyButton->onClick = Delegate<>::to<&MainDailyItemCtrl::Buy>(this);
  }
  void enabled() override {
    heard_.add(EventType::UIMainRefreshMode, [this](auto&) { Reload(); });
  }
  void disabled() override { heard_.clear(); }
  void frame(float dt) override {
    // Time adds up only while there is a run, and ShowTimes sets it back to 0. With frames of 0.4
    // seconds, the third brings it to 1.2 and renews the texts.
    if (!play_.Config || (clock_ += dt) <= 1) return;
    ShowTimes();
  }

 private:
  void Reload() {
    const DailyPlayItem* news = play_.Config ? DailyPlayManager::Instance().GetMissionData(play_.Config->ID) : nullptr;
    if (news) UpdateData(*news);
  }

  void Refresh() {
    const DailyConfigRow& config = *play_.Config;
    background->setSprite(SpriteManager::GetDailyMissionUI(config.Background));
    lockImage->setSprite(SpriteManager::GetDailyMissionUI(config.LockBg));
    icon->setSprite(SpriteManager::GetDailyMissionUI(config.Icon));
    dailyName->set(say(config.NameLanguageId));
    rewardDesc->set(play_.GetDescription());
    startBtnLanguage->set(play_.GetStartButtonText());
    battleNum->set(play_.GetChallengeCountText());
    BuyNum->set(play_.GetBuyCountText());
    startPrice->SetValue(play_.CostLifeValue);
    buyPrice->SetValue(play_.BuyCostDiamonds);
    std::vector<DropItemData> rewards;
    for (const int item : config.rewardIcon) rewards.push_back({item, 0});
    ShowContents(*rewardRoot, *rewardTemp, rewards);
    red->SetValue(play_.IsAvailable() ? play_.ChallengeCount : 0);
    // Buying takes the place of starting only if no attempt is left but some can be bought. With 0
    // attempts and 2 purchases the buy button appears; with 0 and 0 the start button stays, and a
    // click on it ends in the panel's tip about the count.
    const bool sells = play_.ChallengeCount < 1 && play_.BuyCount > 0;
    buyRoot->setActive(sells);
    startRoot->setActive(!sells);
    ShowTimes();
  }

  void ShowTimes() {
    clock_ = 0;
    const bool isLocked = play_.OpenTime > 0;
    lockRoot->setActive(isLocked);
    resetTime->object().setActive(!isLocked);
    isLocked ? lockDesc->set(play_.GetOpenTimeText()) : resetTime->set(play_.GetResetTimeText());
  }

  void Buy() {
    // With a price of 50 and 30 diamonds, 20 are missing and the request isn't sent. Exactly 50
    // diamonds give 0 and are enough.
    const int missing = play_.BuyCostDiamonds - VornethOutside::Currency::GetDiamond();
    if (missing > 0) {
      const auto leave = [] { UIManager::Instance().CloseUI(WindowID::DailyMissionPanel); };
      return UIManager::Instance().ShowMaterialNeeded(leave, missing, {Constant::ItemDiamondId});
    }
    // The answer can arrive after the row is gone, so entry is tested before this is used. The
    // manager is updated in either case, and first, because Reload reads the run from there.
    const auto bought = [this, entry = Ref(this)](const Proto::Mission::MissionDailyPlayBuyCountResponse& answer) {
      DailyPlayManager::Instance().UpdateDailyPlay(answer.dailyplaydto());
      if (entry) Reload();
    };
    NetworkManager::MissionDailyPlayBuyCountRequest(play_.Config->ID, bought, {});
  }

  Ref<Object> root, commingSoon;  // the latter replaces it where no run is known yet
  Ref<Text> dailyName, resetTime, rewardDesc, lockDesc, startBtnLanguage, battleNum, BuyNum;
  Ref<Object> rewardRoot;
  Ref<RewardItemCtrl> rewardTemp;  // copied for each
  Ref<Object> lockRoot;            // visible until the run is unlocked
  Ref<Image> lockImage, background, icon;
  Ref<RedNodeCtrl> red;
  Ref<Object> startRoot, buyRoot;
  Ref<ButtonCtrl> startBtn, buyButton;
  Ref<GoldTextCtrl> startPrice, buyPrice;
  DailyPlayItem play_;
  Subscriptions heard_;
  float clock_ = 0;  // seconds since the times were updated
};

// The panel with the rows. OnShow doesn't fill the list; OnLanguageChange clears it and starts
// Fill, since the rows contain translated text.
class DailyMissionPanelCtrl : public UIBase {
 public:
  static void describe(Fields<DailyMissionPanelCtrl>& f) {
    f.also<UIBase>().need(FIELDS(DailyMissionPanelCtrl, m_scroll, backBtn));
  }

  void OnInit() override { backBtn->onClick = Delegate<>::to<&UIBase::CloseSelf>(this); }
  void OnShow() override {
    UIManager::Instance().ShowCurrency();
    starting_.reset();
  }
  void OnLanguageChange() override {
    m_scroll->ClearScrollView();
    fill_ = start(Fill());
  }
  void OnClose() override {
    UIManager::Instance().HideCurrency();
    GuideManager::Instance().PointAt(GuideStart, nullptr);
    fill_.stop();
    starting_.reset();
    m_scroll->ClearScrollView();
  }

 private:
  Routine Fill() {
    co_await nextFrame();  // its size is known then
    std::vector<std::any> plays;
    for (const DailyPlayItem& play : DailyPlayManager::Instance().GetListItems()) plays.emplace_back(play);
    m_scroll->Init(plays, Delegate<ItemRender&>::to<&DailyMissionPanelCtrl::OnDailyItemClick>(this));
  }

  // Checks attempts, then a start already under way, then power, and only then changes anything.
  // The price is taken at once, before the server has answered, and failed gives it back. While
  // starting_ has a value, further clicks on start do nothing.
  void OnDailyItemClick(ItemRender& cell) {
    const auto& play = std::any_cast<const DailyPlayItem&>(cell.Data);
    if (play.ChallengeCount < 1) return GameUtils::Tips::Show(ETips::Tips_Count_NotEnough);
    if (starting_) return;
    if (VornethOutside::Currency::GetPower() < play.CostLifeValue) {
      return PowerBuyUICtrl::Offer({PowerBuyOpenType::eNotEnough});
    }
    if (play.CostLifeValue > 0) VornethOutside::Currency::ConsumeVitality(play.CostLifeValue);
    starting_.emplace(NetDoingType::netdoing_http);
    // Start() and EnterBattle() take no arguments, so the mode and the run must be set here first.
    GameModeData::SetMode(GameMode::Daily, play.Config->ID);
    const auto begun = [this] {
      starting_.emplace();  // until entering the battle closes all panels
      UIScreenUtil::PlayBattleTransition([] { GameModeData::EnterBattle(); });
    };
    // The price is copied, because play refers to the cell's data, which may be replaced before
    // the answer comes.
    const auto failed = [this, price = play.CostLifeValue] {
      starting_.reset();
      // Added to the present amount rather than restoring an old one, so that changes in the
      // meantime are kept: 30 less 5 is 25, and if it has grown to 26 by then, the result is 31.
      VornethOutside::Currency::SetPower(VornethOutside::Currency::GetPower() + price);
      GameUtils::Tips::Show(ETips::Tips_NetError);
    };
    VornethNetwork::DoGameStart(GameModeData::Start(), begun, failed);
  }

  Ref<LoopScrollView> m_scroll;
  Ref<ButtonCtrl> backBtn;
  Run fill_;
  std::optional<ScreenHold> starting_;  // blocks input while a run starts
};

AT_START(registerComponent<MainDailyItemCtrl>("MainDailyItemCtrl") &&
         registerComponent<DailyMissionPanelCtrl>("DailyMissionPanelCtrl"));

}  // namespace
}  // namespace game
