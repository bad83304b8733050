/*
 * Shows the gifts for chapter progress in two places: a basket whose dot and animation follow the
 * number of waiting gifts, and a panel that displays the next gift and claims it. Both redraw on
 * MainBattle_MissionBox_Update, and neither keeps its own tally. The panel works out the next gift
 * in UpdateReward and stores it in currentId_, which Claim then sends to the server. The row of
 * gifts has to be set up with its size before UpdateReward scrolls it, and OnLanguageChange does
 * both in that order.
 */
#include "game/ui/main/mission_box.h"

#include "game/data/rules/item_lists.h"
#include "game/data/rules/player_rules.h"
#include "game/data/user_data.h"
#include "game/data/vek_game.h"
#include "game/events/event_dispatcher.h"
#include "game/events/event_type.h"
#include "game/features/guide/guide_manager.h"
#include "game/features/shop/show_rewards.h"
#include "game/framework/glog.h"
#include "game/localisation/language_manager.h"
#include "game/net/requests.h"
#include "game/panels/ui_manager.h"
#include "game/panels/widgets/mark.h"
#include "game/protocol/mission.pb.h"
#include "game/services/analytics/sdk_analytics.h"
#include "game/tables/item.h"
#include "game/tables/mission.h"
#include "game/ui/features/rewards/props_info.h"
#include "game/ui/main/main_entry_flow.h"
#include "game/ui/main/red_dots.h"

namespace game {

using namespace VornethOutside;
using Proto::Mission::MissionReceiveBoxResponse;

namespace {

constexpr const char *BasketTarget = "MainUI_MissionBox", *GetTarget = "MissionBoxButtonGet";

const std::vector<MissionBoxRow>& boxes() { return CsvAssistant::GetMissionBoxCsv().GetTable(); }
// The last gift of a chapter is described by its chapter, the others by their Timedescribe value.
std::string conditionOf(const MissionBoxRow& box) {
  return MissionBoxRules::IsLastBoxOfChapter(box.ID) ? say("MissionBox_Condition_2", box.ChapterId)
                                                     : say("MissionBox_Condition_1", box.Timedescribe);
}

// The row is a template instance behind an alias, so it needs a registration and a name of its
// own.
AT_START(registerComponent<MissionBoxCtrl>("MissionBoxCtrl") &&
         registerComponent<MissionBoxOneCtrl>("MissionBoxOneCtrl") &&
         registerComponent<MissionBoxUIPanel>("MissionBoxUIPanel") &&
         registerComponent<ScrollIntLayerBoxCtrl>("ScrollIntLayerBoxCtrl"));

}  // namespace

// ---- the basket on the home page

void MissionBoxCtrl::describe(Fields<MissionBoxCtrl>& f) {
  f.need(FIELDS(MissionBoxCtrl, Button_Box, m_redNode, m_boxAnimator));
}

void MissionBoxCtrl::OnInit() {
  Button_Box->onClick = Delegate<>::with(this, [] { UIManager::Instance().OpenUI(WindowID::MissionBoxPanel); });
  m_redNode->SetType(RedNodeType::eRedCount);
}

// Whatever is set up here is undone in OnClose, so the guide keeps no pointer to a button that is
// gone. The direct Refresh shows the current state without waiting for the first event.
void MissionBoxCtrl::OnShow() {
  heard_.add(EventType::MainBattle_MissionBox_Update, [this](auto&) { Refresh(); });
  GuideManager::Instance().PointAt(BasketTarget, &Button_Box->object());
  Refresh();
}
void MissionBoxCtrl::OnClose() {
  GuideManager::Instance().PointAt(BasketTarget, nullptr);
  heard_.clear();
}

void MissionBoxCtrl::Refresh() {
  // The name must match a row of redDots. An unknown name yields 0, which looks just like having
  // no gifts.
  const int waiting = waitingBehind("Milestones");
  m_redNode->SetValue(waiting);
  m_boxAnimator->play(waiting > 0 ? "CanGet" : "Idle");
}

// ---- one gift

void MissionBoxOneCtrl::describe(Fields<MissionBoxOneCtrl>& f) {
  f.need(FIELDS(MissionBoxOneCtrl, Text_Mission, Text_Time));
}

void MissionBoxOneCtrl::Init(const MissionBoxRow& row) {
  Text_Mission->set(say("MissionBox_Item_Mission", row.ChapterId));
  Text_Time->set(MissionBoxRules::IsLastBoxOfChapter(row.ID) ? say("MissionBox_Item_Finish")
                                                             : say("MissionBox_Item_Time", row.Timedescribe));
}

// ---- the panel

void MissionBoxUIPanel::describe(Fields<MissionBoxUIPanel>& f) {
  f.also<UIBase>().need(FIELDS(MissionBoxUIPanel, Text_Condition, Text_Got, Text_Target, Button_Close, Button_Get,
                               mScrollInt, RewardParent, copyReward));
}

void MissionBoxUIPanel::OnInit() {
  Button_Close->onClick = Delegate<>::to<&UIBase::CloseSelf>(this);
  Button_Get->onClick = Delegate<>::to<&MissionBoxUIPanel::Claim>(this);
  copyReward->object().setActive(false);
  mScrollInt->DragDisableForce = true;
  mScrollInt->OnUpdateOne += Delegate<int, MissionBoxOneCtrl*>::to<&MissionBoxUIPanel::UpdateOne>(this);
}

void MissionBoxUIPanel::OnShow() {
  GuideManager::Instance().PointAt(GetTarget, &Button_Get->object());
  UIManager::Instance().ShowCurrency();
  hearWhileOpen(EventType::MainBattle_MissionBox_Update, EventDelegate::to<&MissionBoxUIPanel::UpdateReward>(this));
}

void MissionBoxUIPanel::OnClose() {
  GuideManager::Instance().PointAt(GetTarget, nullptr);
  UIManager::Instance().HideCurrency();
  // StartFlow runs only while the main screen is there to continue on.
  mScrollInt->DeInit();
  // If a gift contained the first piece of equipment, its page opens and the tutorial continues there.
  if (UIManager::Instance().TryGetUI(WindowID::MainUIPanel)) MainEntryFlow::StartFlow();
}

// OnShow sets no texts; they and the row are made here. Setting isFirst_ again makes the next
// GotoInt treat the row as newly built.
void MissionBoxUIPanel::OnLanguageChange() {
  mScrollInt->Init(int(boxes().size()));
  isFirst_ = true;
  UpdateReward({});
}

void MissionBoxUIPanel::UpdateOne(int index, MissionBoxOneCtrl* view) {
  if (view) view->Init(boxes()[size_t(index)]);
}

// The event carries nothing that is needed, so OnLanguageChange can pass an empty one.
void MissionBoxUIPanel::UpdateReward(const Event&) {
  // The next index counts from 1. With 12 gifts, 13 means that all are taken; currentId_ then
  // stays at 12, so the last gift remains on display from row 11 of the table.
  const int last = int(boxes().size()), next = VekGame::User()->MissionInfo.GetNextBoxIndex();
  const bool isAllGot = next > last, canOpen = !isAllGot && MissionBoxRules::CanOpenBox(next);
  currentId_ = std::min(next, last);
  const MissionBoxRow& box = boxes()[size_t(currentId_ - 1)];
  ShowContents(*RewardParent, *copyReward, GameUtils::Item::RewardsOf(box.MainReward));
  constexpr int Widest = 5;
  // Counted after ShowContents, because the layout depends on the new contents. Up to 5 rewards
  // stand in one line; more are split over two, so 7 give 4 columns, with 4 above and 3 below.
  const int count = RewardParent->childCount();
  Grid& grid = *RewardParent->get<Grid>();
  grid.columns = count > Widest ? (count + 1) / 2 : count;
  const vec4 room = RewardParent->rect()->area();
  // The tighter of the two directions decides the scale, and the 1 keeps a small set from being
  // enlarged. If 400 units are available and 500 are wanted, the scale is 0.8.
  RewardParent->setScale(vec3(std::min({room.z / grid.wish(0).preferred, room.w / grid.wish(1).preferred, 1.f})));
  Text_Condition->set(conditionOf(box));
  Text_Target->set(say("MissionBox_Condition_Get", conditionOf(box)));
  // Exactly one of these three is visible: everything taken, the condition still to be met, or the
  // button for a gift that can be opened.
  Text_Got->object().setActive(isAllGot);
  Text_Target->object().setActive(!isAllGot && !canOpen);
  Button_Get->object().setActive(canOpen);
  // The get button is hidden when nothing can be opened, so the close button takes its place as
  // the first.
  object().get<MarkedPage>()->First = canOpen ? &Button_Get->object() : &Button_Close->object();
  mScrollInt->GotoInt(currentId_ - 1, !std::exchange(isFirst_, false));
}

void MissionBoxUIPanel::Claim() {
  // The number is copied because an update can move currentId_ on before the answer arrives.
  // Nothing of the panel is captured, so the answer can also be handled after it has closed.
  const auto claimed = [box = currentId_](const MissionReceiveBoxResponse& answer) {
    SdkAnalytics::Track_ChapterBox_Get(boxes()[size_t(box - 1)], answer.commondata());
    showRewards(answer.commondata());
  };
  NetworkManager::RequestMissionReceiveBox(currentId_, claimed);
}

}  // namespace game
