// A step of the tutorial, as defined by its row in the guide table: what starts it, what completes it, how it is shown.
#pragma once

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
  std::string Args;  // a trigger without arguments never matches
};

struct GuideCondition {
  GuideConditionKind Kind;
  std::vector<std::string> Args;                // the whole entry, kind first
  bool GetInt(size_t index, int& value) const;  // returns false and sets 0 if there is no number
};

struct GuideCompleteData {
  GuideCompleteKind GuideKind;
  std::string Args;
};

struct GuideStyleData {
  GuideStyleKind StyleKind = GuideStyleKind::None;
  std::vector<std::string> Args;  // the whole entry, kind first
  std::string GetArg(size_t index) const;
};

struct GuideData {
  int ID = 0, Group = 0;
  std::vector<GuideTriggerKindData> TriggerKind;
  bool IfCanBreak = false;       // another group may interrupt the step while it is shown
  bool IsMarkGroupOver = false;  // this step completes the group, even if others follow
  std::vector<std::string> GuideAction;
  int SortWeight = 0;
  bool GuideFullScreen = false;  // only the target can be touched
  bool AutoLockScroll = false;
  std::vector<GuideStyleData> Styles;
  std::string GuideTargetName;
  int DelayMSec = 0;
  std::vector<GuideCondition> ConditionList;
  std::vector<GuideCompleteData> CompleteList;
  int ViewOrder = -1;  // of the step's picture; −1: just above the panel of its target

  static std::unique_ptr<GuideData> Create(const GuideRow& row);  // null for a row that nothing triggers
  int NeedPVELevelID() const;                                     // the chapter that needs this step; 0: none
};

}  // namespace game
