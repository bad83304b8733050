/*
 * Shows the result of any battle that can be described by a chapter and a grade, where a grade
 * above 0 means a trial. Show fills in the texts and builds one sequence: the sections pop up in
 * turn, then come the rewards, if there are any, and last the clip for the buttons. A trial has no
 * reward list, and the layout closes the gap. All sequences carry ResultTweens, so that Hide can
 * stop them, and the battle stays paused from Show to Hide.
 */
#include "game/ui/battle/game_over_ui_result.h"

#include <algorithm>

#include "engine/app/input.h"
#include "game/arena/crowd.h"
#include "game/battle/spawning/flush_manager.h"
#include "game/data/user_data.h"
#include "game/data/vek_game.h"
#include "game/features/battles/game_mode_data.h"
#include "game/framework/times.h"
#include "game/localisation/language_manager.h"
#include "game/panels/ui_assistant.h"
#include "game/panels/ui_manager.h"
#include "game/sound/music.h"
#include "game/sound/sound_manager.h"
#include "game/tables/entity.h"
#include "game/tables/resources.h"
#include "game/ui/battle/running_battle.h"
#include "game/ui/features/rewards/props_info.h"

namespace game {

namespace {

constexpr const char* ResultTweens = "GameOverPanelTweeningId";
constexpr int VictorySound = 26, DefeatSound = 14;
constexpr int ClearBonus = 98, HalfBonus = 99;  // ids of texts
constexpr size_t Animated = 15;                 // cells that appear one by one; all others appear with the last of them
constexpr float FromCellToCell = 0.1f;          // seconds
constexpr size_t Columns = 5, Rows = 3;         // further rows can be scrolled to
constexpr float RowHeight = 182, Paper = 648;   // height that is removed for a missing row, and for a missing list

AT_START(registerComponent<GameOverUIResult>("GameOverUIResult"));

}  // namespace

void GameOverUIResult::describe(Fields<GameOverUIResult>& f) {
  f.need(FIELDS(GameOverUIResult, BackgroundRoot, TitleRoot, NewRecordRoot, ContentRoot, BestRoot, KillCountRoot,
                TextBestRecord, TextKillCount, Text_Time, Text_Chapter, Image_Difficulty, ItemRoot, ItemRootBG,
                Animator, Buttons, ButtonBack, ButtonDpsMeter, VictoryNodes, DefeatNodes, Fallen, Friends, rewardItem,
                rewardLayoutGroup));
}

void GameOverUIResult::created() {
  ButtonBack->onClick = Delegate<>::to<&GameOverUIResult::Leave>(this);
  ButtonDpsMeter->onClick = Delegate<>::with(this, [] { UIManager::Instance().OpenUI(WindowID::InGameDpsMeter); });
}

void GameOverUIResult::Show(const GameOverData& over, Kind battle) {
  pause_.emplace();
  isLeaving_ = false;

  // ShowTimes also sets the time texts. It has to run before the table of sections, which needs
  // its result.
  const bool isNewRecord = ShowTimes(over, battle.chapter), isTrial = battle.grade > 0;
  Text_Chapter->set(battle.chapter > 0 ? say("MissionId", battle.chapter) : "");
  TextKillCount->set(std::to_string(over.killCount));
  if (isTrial) Image_Difficulty->setSprite(UIAssistant::GetChallengeLevelIcon(battle.grade));
  UIAssistant::SetActiveAll(VictoryNodes, over.finished);
  UIAssistant::SetActiveAll(DefeatNodes, !over.finished);
  Fallen->set(0, "Death", false);
  if (over.finished) GatherFriends();

  // The order of the rows is the order of appearance. Sections that aren't wanted stay in the
  // table, because the loop hides each one listed; a section left out would keep the state it had.
  const std::pair<Ref<Rect>, bool> sections[] = {{BackgroundRoot, !isTrial},
                                                 {TitleRoot, true},
                                                 {Image_Difficulty->object().rect(), isTrial},
                                                 {Text_Chapter->object().rect(), true},
                                                 {NewRecordRoot, isNewRecord},
                                                 {ContentRoot, true},
                                                 {BestRoot, !over.finished && battle.chapter > 0},
                                                 {KillCountRoot, true}};
  // An earlier showing may still be running, and its tweens would change the same sections.
  killTweens(ResultTweens);
  Sequence showing = sequence().real().id(ResultTweens);
  for (const auto& [section, isShown] : sections) {
    section->object().setActive(false);
    if (isShown) UIAssistant::DoSequencePopupScale(showing, *section, 0.5f, 1.2f);
  }
  // Has to come after the loop, which has just hidden the background.
  if (isTrial) BackgroundRoot->object().setActive(true);  // at once
  // Each path through here calls CloseUp exactly once: directly for a trial, otherwise within
  // AddRewards.
  isTrial ? CloseUp(Paper) : AddRewards(over, showing);
  showing.call(Delegate<>::with(this, [this] { Animator->play("Show", "ButtonLayer"); }));
  constexpr float fanfare = 7;  // seconds until only its echo is left
  Music::Hush(fanfare);
  SoundManager::Instance().PlayUI(over.finished ? VictorySound : DefeatSound);
}

// The chapter's grumblers jump around the hero.
void GameOverUIResult::GatherFriends() {
  constexpr float Bright = 0.1f;
  const std::vector<const EntityRow*> kinds = grumblersOf(runningBattle().mission);
  // The kinds are dealt out in turn: with 3 kinds, five friends get 0, 1, 2, 0 and 1. The check
  // for an empty list keeps the remainder below from dividing by zero.
  for (size_t i = 0; i < Friends.size() && !kinds.empty(); ++i) {
    const EntityRow& kind = *kinds[i % kinds.size()];
    const ResourcesRow* look = CsvAssistant::GetResourcesCsv().GetRowByKey(kind.MatResourceId);
    // Without a row for the resource, the friend keeps the material it has.
    if (look) Friends[i]->setMaterial(look->Path);
    Friends[i]->set("_EndIndex", kind.IdleEndIndex);
    Friends[i]->set("_Glow", Bright);
  }
}

// For cleared chapters, the previous record is the chapter's full length.
bool GameOverUIResult::ShowTimes(const GameOverData& over, int chapter) {
  MissionInfoData& progress = VekGame::User()->MissionInfo;
  const bool isCurrent = chapter == progress.GetCurChapter();
  // In the current chapter with a record of 300 seconds, a defeat after 420 is a new record. In
  // another chapter that lasts 600 seconds, it isn't, and 600 remains the best time.
  const int before = isCurrent ? progress.GetSurvivalSeconds() : int(runningBattle().waves->TotalTime);
  Text_Time->set(Utils::GetSecond2String(over.surviveSeconds));
  TextBestRecord->set(say("BestRecord") + "<color=#96FF08>" +
                      Utils::GetSecond2String(std::max(before, over.surviveSeconds)) + "</color>");
  // A victory, a battle without a chapter and a time that only equals the old one don't count as a
  // record.
  return !over.finished && chapter > 0 && over.surviveSeconds > before;
}

void GameOverUIResult::Hide() {
  pause_.reset();
  SoundManager::Instance().ClearAllSound();  // the fanfare, if the player leaves at once
  killTweens(ResultTweens);
}

// ---- rewards

void GameOverUIResult::AddRewards(const GameOverData& over, Sequence& showing) {
  ItemRoot->object().setActive(false);
  AddCells(over.collectedItems, say(over.finished ? ClearBonus : HalfBonus));
  AddCells(over.displayItems, "");
  // Tested on the cells and not on the two lists, because AddCells skips counts below 1 and may
  // add nothing from a filled list.
  if (cells_.empty()) return CloseUp(Paper);
  // Rounds up: 7 cells give (7 + 4) / 5 = 2 rows, so one row is missing and the gap is 182. From
  // 11 cells on there are 3 rows and no gap.
  const size_t rows = std::min((cells_.size() + Columns - 1) / Columns, Rows);
  const float gap = RowHeight * float(Rows - rows);
  ItemRoot->setHeight(ItemRoot->area().w - gap);
  CloseUp(gap);
  ItemRootBG->alpha = 0;
  const auto animated = [](const ItemCounts& items) { return float(std::min(items.size(), Animated)); };
  // Leaves time for the separate sequence of RevealItems. With 20 collected and 2 displayed items,
  // the first list counts as 15, which gives 0.08 + 0.1 * 17 = 1.78 seconds. That is at least as
  // long as the reveal itself.
  const float wait = 0.08f + FromCellToCell * (animated(over.collectedItems) + animated(over.displayItems));
  // The list has to be active before its background fades in, and the cells start only once the
  // fade is done.
  showing.call(Delegate<>::with(this, [this] { ItemRoot->object().setActive(true); }))
      .append(fade(ItemRootBG, 1, 0.1f))
      .call(Delegate<>::to<&GameOverUIResult::RevealItems>(this))
      .wait(wait);
}

// Moves the buttons up, and keeps everything centred on the screen.
void GameOverUIResult::CloseUp(float gap) {
  // A gap of 182 raises the buttons by 182 and lowers the whole by 91. The buttons move from where
  // they stand, so a second call would add to the first.
  Buttons->setAnchoredY(Buttons->anchored().y + gap);
  Animator->object().rect()->setAnchoredY(-gap / 2);
}

void GameOverUIResult::AddCells(const ItemCounts& items, std::string_view corner) {
  for (const auto& [item, count] : items) {
    if (count < 1) continue;  // can happen when rewards are halved
    RewardItemCtrl& cell = AddContent(*rewardLayoutGroup, *rewardItem, {item, count});
    cell.ShowCornerText(corner);
    // Only the root is hidden, and RevealItems shows it when the cell's turn comes.
    cell.SetRootVisible(false);
    cells_.push_back(&cell);
  }
}

void GameOverUIResult::RevealItems() {
  Sequence reveal = sequence().real().id(ResultTweens);
  for (size_t i = 0; i < cells_.size(); ++i) {
    // The wait grows only for the first 15 cells: the third appears after 0.3 seconds, the
    // fifteenth after 1.5, and a sixteenth at that same moment but without the scale animation.
    if (i < Animated) reveal.wait(FromCellToCell);
    reveal.call(Delegate<>::with(this, [cell = cells_[i], i] {
      cell->SetRootVisible(true);
      if (i < Animated) cell->PlayScaleAnim();
    }));
  }
}

// ---- leaving

void GameOverUIResult::frame(float) {
  // Checked in each frame, so it also works while the sections are still popping up.
  if (keyDown(keys::Gamepad)) Leave();
}

void GameOverUIResult::Leave() {
  // Sets the flag and tests its old value in one step, so a click and a key press together leave
  // the battle only once. Show clears it again.
  if (!std::exchange(isLeaving_, true)) GameModeData::LeaveBattle();
}

}  // namespace game
