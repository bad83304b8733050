// Panels, the features that open with progress, and the steps of the tutorial.
#pragma once

#include "game/tables/table.h"

namespace game {

struct PanelUIRow {
  int ID;  // window id
  std::string Name;
  int ResourceId;
  int IssDestroy;         // 0: hidden and kept when it closes
  int Notui;              // 0: in the list of open windows
  int PopWindowPriority;  // of queued ones the smallest comes first
  int PopAnimation;
  int Order;          // of its canvas; 0: by the stack of open panels
  int IsSupportBack;  // 0: the back key passes it by

  bool UsePopAnimation() const { return PopAnimation != 0; }
  bool IsForceOrder() const { return Order != 0; }

  static constexpr auto columns = table(
      "PanelUI", key("ID", &PanelUIRow::ID), col("Name", &PanelUIRow::Name), col("ResourceId", &PanelUIRow::ResourceId),
      col("IssDestroy", &PanelUIRow::IssDestroy), col("Notui", &PanelUIRow::Notui),
      col("PopWindowPriority", &PanelUIRow::PopWindowPriority), col("PopAnimation", &PanelUIRow::PopAnimation),
      col("Order", &PanelUIRow::Order), col("IsSupportBack", &PanelUIRow::IsSupportBack));
};
class PanelUICsv : public Table<PanelUIRow> {};

struct FunctionCfgRow {
  int id;
  std::string name;
  int unlock_type;  // 1 to 4
  int unlock_lv;
  std::string unlock_condition;
  int functionLanguageId, lockLanguageId;
  std::vector<std::string> args;  // of the lock's text; the feature's name follows them
  int unlock_show;
  std::string atlasName, resrouceName;

  static constexpr auto columns =
      table("FunctionCfg", key("id", &FunctionCfgRow::id), col("name", &FunctionCfgRow::name),
            col("unlock_type", &FunctionCfgRow::unlock_type), col("unlock_lv", &FunctionCfgRow::unlock_lv),
            col("unlock_condition", &FunctionCfgRow::unlock_condition),
            col("functionLanguageId", &FunctionCfgRow::functionLanguageId),
            col("lockLanguageId", &FunctionCfgRow::lockLanguageId), col("args", &FunctionCfgRow::args),
            col("unlock_show", &FunctionCfgRow::unlock_show), col("atlasName", &FunctionCfgRow::atlasName),
            col("resrouceName", &FunctionCfgRow::resrouceName));
};
class FunctionCfgCsv : public Table<FunctionCfgRow> {};

struct guideRow {
  int id, guideGroup, canBreak, weight;
  int groupOver;  // 1: its group is done with this step
  int autoLockScroll, isLockScreen;
  std::string guideTarget;                // scene object that the hand points at
  std::vector<std::string> guideTrigger;  // kind, or kind:argument
  std::vector<std::string> guideCondition;
  std::vector<std::string> guideComplete;  // none: a click on the button
  std::vector<std::string> guideStyles;
  int additional;
  std::vector<std::string> guideAction;
  int overOnStart;
  int showDelay;  // in milliseconds

  static constexpr auto columns =
      table("guide", key("id", &guideRow::id), col("guideGroup", &guideRow::guideGroup),
            col("canBreak", &guideRow::canBreak), col("weight", &guideRow::weight),
            col("groupOver", &guideRow::groupOver), col("autoLockScroll", &guideRow::autoLockScroll),
            col("isLockScreen", &guideRow::isLockScreen), col("guideTarget", &guideRow::guideTarget),
            col("guideTrigger", &guideRow::guideTrigger), col("guideCondition", &guideRow::guideCondition),
            col("guideComplete", &guideRow::guideComplete), col("guideStyles", &guideRow::guideStyles),
            col("additional", &guideRow::additional), col("guideAction", &guideRow::guideAction),
            col("overOnStart", &guideRow::overOnStart), col("showDelay", &guideRow::showDelay));
};
class guideCsv : public Table<guideRow> {};

struct ConstantRow {
  std::string des, Desc;
  int TypeInt;
  std::vector<int> TypeIntArray;
  float TypeFloat;
  std::vector<float> TypeFloatArray;
  std::string TypeString;
  std::vector<std::string> TypeStringArray;
  IntGroups TypeListInt;

  static constexpr auto columns = table(
      "Constant", key("des", &ConstantRow::des), col("Desc", &ConstantRow::Desc), col("TypeInt", &ConstantRow::TypeInt),
      col("TypeIntArray", &ConstantRow::TypeIntArray), col("TypeFloat", &ConstantRow::TypeFloat),
      col("TypeFloatArray", &ConstantRow::TypeFloatArray), col("TypeString", &ConstantRow::TypeString),
      col("TypeStringArray", &ConstantRow::TypeStringArray), col("TypeListInt", &ConstantRow::TypeListInt));
};
class ConstantCsv : public Table<ConstantRow> {};

namespace CsvAssistant {
const PanelUICsv& GetPanelUICsv();
const FunctionCfgCsv& GetFunctionCfgCsv();
const guideCsv& GetguideCsv();
const ConstantCsv& GetConstantCsv();
}  // namespace CsvAssistant

}  // namespace game
