// Panels, features that unlock with progress, and the steps of the tutorial.
#pragma once

#include "game/tables/table.h"

namespace game {

struct PanelUIRow {
  int ID;  // window id
  std::string Name;
  int ResourceId;
  int IssDestroy;         // 0: only hidden when it closes
  int Notui;              // 0: counts as an open window
  int PopWindowPriority;  // of queued ones, the lowest comes first
  int PopAnimation;
  int Order;          // of its canvas; 0: follows the stack of open panels
  int IsSupportBack;  // 0: the back key ignores it

  bool UsePopAnimation() const { return PopAnimation != 0; }
  bool IsForceOrder() const { return Order != 0; }

  static constexpr auto columns = table("PanelUI", FIELDS(PanelUIRow, ID, Name, ResourceId, IssDestroy, Notui,
                                                          PopWindowPriority, PopAnimation, Order, IsSupportBack));
};
class PanelUICsv : public Table<PanelUIRow> {};

struct FunctionCfgRow {
  int id;
  std::string name;
  int unlock_type;  // 1 to 4
  int unlock_lv;
  std::string unlock_condition;
  int functionLanguageId, lockLanguageId;
  std::vector<std::string> args;  // for the lock's text; the feature's name is added at the end
  int unlock_show;
  std::string atlasName, resrouceName;

  static constexpr auto columns =
      table("FunctionCfg", FIELDS(FunctionCfgRow, id, name, unlock_type, unlock_lv, unlock_condition,
                                  functionLanguageId, lockLanguageId, args, unlock_show, atlasName, resrouceName));
};
class FunctionCfgCsv : public Table<FunctionCfgRow> {};

struct GuideRow {
  int id, guideGroup, canBreak, weight;
  int groupOver;  // 1: this step completes its group
  int autoLockScroll, isLockScreen;
  std::string guideTarget;                // the object that the hand points at
  std::vector<std::string> guideTrigger;  // kind, or kind:argument
  std::vector<std::string> guideCondition;
  std::vector<std::string> guideComplete;  // empty: a click on the button
  std::vector<std::string> guideStyles;
  int additional;
  std::vector<std::string> guideAction;
  int overOnStart;
  int showDelay;  // in milliseconds

  static constexpr auto columns =
      table("guide", FIELDS(GuideRow, id, guideGroup, canBreak, weight, groupOver, autoLockScroll, isLockScreen,
                            guideTarget, guideTrigger, guideCondition, guideComplete, guideStyles, additional,
                            guideAction, overOnStart, showDelay));
};
class GuideCsv : public Table<GuideRow> {};

struct ConstantRow {
  std::string des, Desc;
  int TypeInt;
  std::vector<int> TypeIntArray;
  float TypeFloat;
  std::vector<float> TypeFloatArray;
  std::string TypeString;
  std::vector<std::string> TypeStringArray;
  IntGroups TypeListInt;

  static constexpr auto columns = table("Constant", FIELDS(ConstantRow, des, Desc, TypeInt, TypeIntArray, TypeFloat,
                                                           TypeFloatArray, TypeString, TypeStringArray, TypeListInt));
};
class ConstantCsv : public Table<ConstantRow> {};

namespace CsvAssistant {
const PanelUICsv& GetPanelUICsv();
const FunctionCfgCsv& GetFunctionCfgCsv();
const GuideCsv& GetGuideCsv();
const ConstantCsv& GetConstantCsv();
}  // namespace CsvAssistant

}  // namespace game
