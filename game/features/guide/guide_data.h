// A step of the tutorial, as its row in the guide table says it: what starts it, what it asks for, how it is shown.
#pragma once

#include <limits>
#include <memory>
#include <string>
#include <vector>

#include "game/tables/panel.h"

namespace game {

enum class GuideTriggerKind {
  NULL_ = 0,
  ViewOpen,
  ViewClose,
  ChangeMainViewTab,
  GuideOver,
  GuideGroupOver,
  MainDownButton = 51,
  OnlyMainUI,
  CustomizeString = 99
};

enum class GuideConditionKind {
  GuideOver = 1,
  Level,
  Diamond,
  Item,
  CompletePVELevel,
  FunctionOpen = 41,
  HaveNoBattle,
  OnlyMainPanel,
  SpecialState = 200,
  NotOpen = 999
};

enum class GuideCompleteKind {
  ButtonClick = 1,
  ButtonDown,
  ButtonUp,
  ViewClose = 11,
  ViewOpen,
  TargetPositionChange = 21,
  MainDownButton = 51,
  SpecialString = 999
};

enum class GuideStyleKind {
  None,
  Arrow,
  Hand,
  Circle,
  Tips,
  GrayMask,
  BattleHand,
  BattleTips,
  HandDrag = 11,
  HandDragOffset
};

struct GuideTriggerKindData {
  GuideTriggerKind Kind;
  std::string Args;  // none never matches
};

struct GuideCondition {
  GuideConditionKind Kind;
  std::vector<std::string> Agvs;                // the whole entry, its kind first
  bool GetInt(size_t index, int& value) const;  // false, and 0, when there is no number
};

struct GuideCompleteData {
  GuideCompleteKind GuideKind;
  std::string Argstr;
};

struct GuideStyleData {
  GuideStyleKind StyleKind = GuideStyleKind::None;
  std::vector<std::string> Args;  // the whole entry, its kind first
  std::string GetArg(size_t index) const;
};

struct GuideData {
  int ID = 0, Group = 0;
  std::vector<GuideTriggerKindData> TriggerKind;
  bool IfCanBreak = false;       // another group may interrupt it while it is shown
  bool IsMarkGroupOver = false;  // with it the whole group is done, even if steps follow
  std::vector<std::string> GuideAction;
  int SortWeight = 0;
  bool GuideFullScreen = false;  // nothing but its target can be touched
  bool AutoLockScroll = false;
  std::vector<GuideStyleData> Styles;
  std::string GuideTargetName;
  int DelayMSec = 0;
  std::vector<GuideCondition> ConditionList;
  std::vector<GuideCompleteData> CompleteList;
  int SettedViewOrder = -1;  // of its picture; −1: right above the panel of its target

  static std::unique_ptr<GuideData> Create(const guideRow& row);  // none for a row that nothing starts
  int NeedPVELevelID() const;                                     // the chapter that waits for it; 0: none
};

}  // namespace game
