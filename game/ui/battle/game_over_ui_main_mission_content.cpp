/*
 * Shows the result of a chapter as one long sequence of tweens. Show first updates the progress
 * and reports the end of the battle, then fills in the texts and queues the sections, the rewards
 * and finally the clip for the buttons. Both sequences carry TweenId, so that Hide or another Show
 * can stop them together. The battle stays paused from Show to Hide, and Leave takes effect once
 * per Show.
 */
#include "game/ui/battle/game_over_ui_main_mission_content.h"

#include <algorithm>

#include "engine/app/input.h"
#include "game/battle/session/game_mode_data.h"
#include "game/data/user_data.h"
#include "game/framework/times.h"
#include "game/framework/vek_game.h"
#include "game/localisation/language_manager.h"
#include "game/net/vorneth_network.h"
#include "game/services/sound/sound_manager.h"
#include "game/ui/features/rewards/props_info.h"
#include "game/ui/framework/ui_assistant.h"
#include "game/ui/framework/ui_manager.h"

namespace game {

namespace {

constexpr const char* TweenId = "GameOverPanelTweeningId";
constexpr int VictorySound = 26, DefeatSound = 14;
constexpr int ClearBonus = 98, HalfBonus = 99;  // texts
constexpr int ClearedIn = 900;                  // seconds: of a chapter that lies behind the player
constexpr size_t Animated = 15;                 // cells that come one after the other; the others come with the last
constexpr float FromCellToCell = 0.1f;          // seconds
constexpr size_t Columns = 4;
constexpr float MoreRows = 266;  // how much lower the paper is without a second row

const bool known = registerComponent<GameOverUIMainMissionContent>("GameOverUIMainMissionContent");

}  // namespace

void GameOverUIMainMissionContent::describe(Fields<GameOverUIMainMissionContent>& f) {
  using Content = GameOverUIMainMissionContent;
  f.need("BackgroundRoot", &Content::BackgroundRoot).need("TitleRoot", &Content::TitleRoot);
  f.need("NewRecordRoot", &Content::NewRecordRoot).need("ContentRoot", &Content::ContentRoot);
  f.need("BestRoot", &Content::BestRoot).need("KillCountRoot", &Content::KillCountRoot);
  f.need("TextBestRecord", &Content::TextBestRecord).need("TextKillCount", &Content::TextKillCount);
  f.need("Text_Time", &Content::Text_Time).need("Text_Chapter", &Content::Text_Chapter);
  f.need("ItemRoot", &Content::ItemRoot).need("ItemRootBG", &Content::ItemRootBG).need("Animator", &Content::Animator);
  f.need("ButtonBack", &Content::ButtonBack).need("ButtonDpsMeter", &Content::ButtonDpsMeter);
  f.need("VictoryNodes", &Content::VictoryNodes).need("DefeatNodes", &Content::DefeatNodes);
  f.need("Fallen", &Content::Fallen).need("rewardItem", &Content::rewardItem);
  f.need("rewardLayoutGroup", &Content::rewardLayoutGroup);
}

void GameOverUIMainMissionContent::created() {
  ButtonBack->onClick = Delegate<>::to<&GameOverUIMainMissionContent::Leave>(this);
  ButtonDpsMeter->onClick = Delegate<>::with(this, [] { UIManager::Instance().OpenUI(WindowID::InGameDpsMeter); });
}

void GameOverUIMainMissionContent::Show(const GameOverData& over) {
  MissionInfoData& progress = VekGame::User()->MissionInfo;
  const int chapter = GameModeData::Start().missionId;
  // Winning chapter 3 again while chapter 5 is the current one unlocks nothing; winning chapter 5
  // does.
  if (over.finished && chapter >= progress.GetCurChapter()) progress.SetChapterUnlockPending(true);
  VornethNetwork::DoGameEnd(GameModeData::Start(), over);
  // emplace replaces a hold that is still there, so one reset in Hide is enough even after
  // repeated calls of Show.
  pause_.emplace();
  isLeaving_ = false;

  const bool isCurrent = chapter == progress.GetCurChapter();
  // In the current chapter, a record of 300 seconds is beaten by 420. In any other chapter the
  // earlier time counts as 900, so 420 is no record and the best time shown stays at 900.
  const int before = isCurrent ? progress.GetSurvivalSeconds() : ClearedIn;
  const LanguageManager& language = LanguageManager::Instance();
  Text_Chapter->set(language.GetLanguageByTID("MissionId", chapter));
  Text_Time->set(Utils::GetSecond2String(over.surviveSeconds));
  TextBestRecord->set(language.GetLanguageByTID("BestRecord") + "<color=#96FF08>" +
                      Utils::GetSecond2String(std::max(before, over.surviveSeconds)) + "</color>");
  TextKillCount->set(std::to_string(over.killCount));

  for (const Ref<Object>& node : VictoryNodes) node->setActive(over.finished);
  for (const Ref<Object>& node : DefeatNodes) node->setActive(!over.finished);
  Fallen->set(0, "Death", false);
  // The order of this list is the order in which the sections pop up.
  std::vector<Ref<Rect>> sections{BackgroundRoot, TitleRoot, Text_Chapter->object().rect()};
  // Merely equalling the earlier time is no record, and a victory shows neither the record nor the
  // best time.
  if (!over.finished && over.surviveSeconds > before) sections.push_back(NewRecordRoot);
  sections.push_back(ContentRoot);
  if (!over.finished) sections.push_back(BestRoot);
  sections.push_back(KillCountRoot);
  // These two may be missing from the list, and the loop below hides only what is listed. Without
  // this line they would keep the state they had.
  for (const Ref<Rect>& section : {NewRecordRoot, BestRoot}) section->object().setActive(false);

  // Tweens of an earlier showing have to stop first, or they would go on changing the same
  // sections.
  killTweens(TweenId);
  // Runs in real time, because the battle is paused by now.
  Sequence show = sequence().real().id(TweenId);
  for (const Ref<Rect>& section : sections) {
    section->object().setActive(false);
    UIAssistant::DoSequencePopupScale(show, *section, 0.5f, 1.2f);
  }
  AddRewards(show, over);
  // Queued after the rewards, so the buttons' clip waits until the cells have had their time.
  show.call(Delegate<>::with(this, [this] { Animator->play("Show", "ButtonLayer"); }));
  SoundManager::Instance().PlayUI(over.finished ? VictorySound : DefeatSound);
}

void GameOverUIMainMissionContent::Hide() {
  pause_.reset();
  killTweens(TweenId);
}

// ---- rewards

void GameOverUIMainMissionContent::AddRewards(Sequence& show, const GameOverData& over) {
  // Hidden before the check below, so that a battle without rewards shows no empty list.
  ItemRoot->object().setActive(false);
  if (over.rewardItems.empty()) return;
  AddCells(over.collectedItems, LanguageManager::Instance().GetLanguageByID(over.finished ? ClearBonus : HalfBonus));
  AddCells(over.displayItems, "");
  // Four cells fit into one row and lower the height by 266; a fifth needs the second row and
  // leaves it as it is.
  if (cells_.size() <= Columns) ItemRoot->setHeight(ItemRoot->area().w - MoreRows);
  ItemRootBG->alpha = 0;
  const auto animated = [](const ItemCounts& items) { return float(std::min(items.size(), Animated)); };
  // RevealItems runs a sequence of its own, so this one has to wait for it. With 3 collected and 2
  // displayed items that is 0.08 + 0.1 * 5 = 0.58 seconds. Skipped items are counted too, so the
  // wait can be longer than the reveal but not shorter.
  const float wait = 0.08f + FromCellToCell * (animated(over.collectedItems) + animated(over.displayItems));
  show.call(Delegate<>::with(this, [this] { ItemRoot->object().setActive(true); }))
      .append(fade(ItemRootBG, 1, 0.1f))
      .call(Delegate<>::to<&GameOverUIMainMissionContent::RevealItems>(this))
      .wait(cells_.empty() ? 0 : wait);
}

void GameOverUIMainMissionContent::AddCells(const ItemCounts& items, std::string_view corner) {
  for (const auto& [item, count] : items) {
    if (count < 1) continue;  // half of one
    RewardItemCtrl& cell = *copy(rewardItem->object(), rewardLayoutGroup.get()).get<RewardItemCtrl>();
    cell.object().setActive(true);
    cell.OnClickAction = Delegate<RewardItemCtrl&>::to<&CommonPropsInfoManager::ShowReward>();
    cell.SetData({item, count});
    cell.ShowCornerText(corner);
    // The cell itself stays active, so it can hold its place in the layout while its root waits
    // for RevealItems.
    cell.SetRootVisible(false);
    cells_.push_back(&cell);
  }
}

void GameOverUIMainMissionContent::RevealItems() {
  Sequence reveal = sequence().real().id(TweenId);
  for (size_t i = 0; i < cells_.size(); ++i) {
    // With 20 cells, the first 15 appear from 0.1 to 1.5 seconds. The last five add no wait, so
    // they show at 1.5 as well, without the scale animation.
    if (i < Animated) reveal.wait(FromCellToCell);
    reveal.call(Delegate<>::with(this, [cell = cells_[i], i] {
      cell->SetRootVisible(true);
      if (i < Animated) cell->PlayScaleAnim();
    }));
  }
}

// ---- the way home

void GameOverUIMainMissionContent::frame(float) {
  if (keyDown(keys::Gamepad)) Leave();
}

void GameOverUIMainMissionContent::Leave() {
  // The button, the back button and the key can all lead here, even more than once. exchange tests
  // and sets the flag in one step, so the battle is left only once until Show clears it.
  if (!std::exchange(isLeaving_, true)) GameModeData::LeaveBattle();
}

}  // namespace game
