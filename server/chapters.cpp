// Gifts for progress in a chapter, and its trials.
#include "game/protocol/mission.pb.h"
#include "game/tables/challenge.h"
#include "game/tables/item.h"
#include "game/tables/mission.h"
#include "server/rules.h"

namespace server {

using namespace Proto::Mission;

namespace {

// Gifts of earlier chapters are all reached and those of later chapters are not; only the current
// chapter looks at waves. If gift 8 is in chapter 3 and gift 9 in chapter 4, gift 8 waits until
// the player is in chapter 4, whatever the best wave.
bool isReached(Player& player, const MissionBoxRow& gift) {
  if (gift.ChapterId != player[Chapter]) return gift.ChapterId < player[Chapter];
  const MissionBoxRow* next = CsvAssistant::GetMissionBoxCsv().GetRowByKey(gift.ID + 1);
  const bool last = !next || next->ChapterId != gift.ChapterId;  // the last gift is for clearing the chapter
  return !last && player[BestWave] >= gift.WaveId;
}

void give(Player& player, int reward) {
  const RewardRow* row = CsvAssistant::GetRewardCsv().GetRowByKey(reward);
  need(row);
  player.give(row->reward);
}

void receiveGift(Player& player, const MissionReceiveBoxRequest& request, MissionReceiveBoxResponse&) {
  const MissionBoxRow* gift = CsvAssistant::GetMissionBoxCsv().GetRowByKey(int(request.configid()));
  // Gifts are taken strictly in the order of their IDs, so a repeated request fails because its
  // gift is no longer the next one.
  need(gift && gift->ID == player[ChapterGift] + 1 && isReached(player, *gift));
  player[ChapterGift] = gift->ID;
  give(player, gift->MainReward);
}

void receiveTrial(Player& player, const MissionChallengeRewardRequest& request, MissionChallengeRewardResponse&) {
  const ChallengeRow* trial = CsvAssistant::GetChallengeCsv().GetRowByKey(int(request.challengeid()));
  need(trial && isWon(player, *trial));
  int64_t& paid = player[TrialsPaid(trial->MissionID)];
  // Each mission has one number with a bit per level: level 2 sets 4, so a value of 4 refuses
  // level 2 but still pays level 1.
  need(!(paid & 1 << trial->Level), RewardAlreadyGot);
  paid |= 1 << trial->Level;
  give(player, trial->Reward);
}

}  // namespace

bool isWon(Player& player, const ChallengeRow& trial) { return player[TrialsWon(trial.MissionID)] & 1 << trial.Level; }

// An unlock of {1, 3} opens the trial once chapter 3 is behind the player, that is from chapter 4
// on. With another first number, the second is the ID of a trial that must be won first.
bool isOpen(Player& player, const ChallengeRow& trial) {
  need(trial.unlock.size() == 2);
  if (trial.unlock[0] == 1) return trial.unlock[1] < player[Chapter];
  const ChallengeRow* before = CsvAssistant::GetChallengeCsv().GetRowByKey(trial.unlock[1]);
  return before && isWon(player, *before);
}

Rules chapterRules() { return {rule<receiveGift>(), rule<receiveTrial>()}; }

}  // namespace server
