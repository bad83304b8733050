// Analytics of what players do: one function for each event. Call it right after the event.
//
//   SdkAnalytics::Track_Talent_Learn(*talent, SdkAnalytics::Const_Success);
//
// The server's answers, purchases for money and the course of a battle are reported automatically. All events end up in
// event_log.h.
#pragma once

#include <string_view>
#include <vector>

#include "game/battle/core/start_data.h"
#include "game/data/equipment/equip_item.h"

namespace Proto::Common {
class CommonData;
}

namespace game {

enum class AdsShowType;
enum class MonthCardType;
struct LevelInvestReward;
struct LotteryPanelData;
struct MissionBoxRow;
struct TalentItemData;

namespace SdkAnalytics {

void Forget();  // when another player signs in

// Steps, results, and reasons for failures: either one of these or the server's code.
constexpr std::string_view Const_Show = "SHOW", Const_Click = "CLICK", Const_Reward = "REWARD", Const_Result = "RESULT",
                           Const_Close = "CLOSE";
constexpr std::string_view Const_Success = "SUCCESS", Const_Fail = "FAIL";
constexpr std::string_view Const_Diamond_Not_Enough = "DIAMOND_NOT_ENOUGH", Const_GOLD_Not_Enough = "GOLD_NOT_ENOUGH",
                           Const_DNA_Not_Enough = "DNA_NOT_ENOUGH", Const_Scroll_Not_Enough = "SCROLL_NOT_ENOUGH",
                           Const_Count_Not_Enough = "COUNT_NOT_ENOUGH", Const_Ad_Not_Ready = "AD_NOT_READY";

void Track_Log_in(int step, int error = 0);  // step of a start, 1 to 100; −1: the login failed, with `error`
void Track_OpenWindow(std::string_view window);
void Track_Guide(int group, int subId, std::string_view step);

// In a battle.
void Track_Game_Learn_Skill(int chosen, const std::vector<int>& offered);
void AddSlot(const LotteryPanelData& present);  // reported when the battle ends
void Track_Revive(EReviveType type, std::string_view step, std::string_view result = "");

// At home.
void Track_ChapterBox_Get(const MissionBoxRow& box, const Proto::Common::CommonData& got);
// Day 8: a chest. The result is the server's code if the step is a failure.
void Track_Carnival_Get(int id, int day, std::string_view step, std::string_view result = "",
                        const Proto::Common::CommonData* got = nullptr);
void Track_Talent_Learn(const TalentItemData& talent, std::string_view result, std::string_view error = "");
void Track_Buy_Power(int diamonds, std::string_view result, std::string_view error = "");  // 0 diamonds: for an advert
void Track_Rate(std::string_view step, int hearts);
void Track_Ad(AdsShowType place, std::string_view step, std::string_view result = "", std::string_view error = "",
              const Proto::Common::CommonData* got = nullptr);
void Track_Invest_Get(std::string_view step, std::string_view result = "", std::string_view error = "",
                      const LevelInvestReward* reward = nullptr);  // of the level fund
void BeginMonthCard(MonthCardType card, int days);                 // call it before the player collects its diamonds
void Track_Month_Card(const Proto::Common::CommonData& got);

struct EquipUpgrade {
  EquipItemData piece;  // before the upgrade
  EquipItemData::QuickUpgrade cost;
  bool isQuick;
  int coinsBefore;
};
void Track_Equip_levelUp(const EquipUpgrade& asked, std::string_view result, std::string_view error = "");
void Track_Equip_LevelDown(const EquipItemData& piece);

struct EquipMerge {
  bool isQuick;  // all at once
  std::vector<EquipItemData> got = {}, used = {};
};
void Track_Equip_merge(const EquipMerge& asked, std::string_view result, std::string_view error = "");

}  // namespace SdkAnalytics

namespace TGAManager {  // the skills offered to the hero, at first and after a refresh

void send_game_skill_panel_pop(const std::vector<int>& offered);
void send_game_skill_panel_refresh(const std::vector<int>& offered);

}  // namespace TGAManager
}  // namespace game
