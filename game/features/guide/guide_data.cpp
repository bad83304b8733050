/*
 * Turns a row of the guide table into a step. Each entry is split at its colons, and the first
 * part becomes the kind. Triggers and completions keep just the second part as their argument,
 * while conditions and styles keep all parts, so their arguments start at index 1.
 */
#include "game/features/guide/guide_data.h"

#include "game/framework/glog.h"
#include "game/framework/numbers.h"
#include "game/tables/cells.h"

namespace game {

namespace {

std::vector<std::string> partsOf(std::string_view entry) {  // "4:2950:0:260"
  const auto parts = split(entry, ':');
  return {parts.begin(), parts.end()};
}

// Later parts are dropped: "5:3:7" gives "3", and "5" gives an empty string.
std::string argumentOf(const std::vector<std::string>& parts) { return parts.size() > 1 ? parts[1] : ""; }

}  // namespace

bool GuideCondition::GetInt(size_t index, int& value) const {
  value = 0;
  return index < Args.size() && GameTools::TryParseToInt(Args[index], value);
}

std::string GuideStyleData::GetArg(size_t index) const { return index < Args.size() ? Args[index] : ""; }

std::unique_ptr<GuideData> GuideData::Create(const GuideRow& row) {
  if (row.guideTrigger.empty()) return nullptr;
  auto step = std::make_unique<GuideData>(GuideData{.ID = row.id,
                                                    .Group = row.guideGroup,
                                                    .IfCanBreak = row.canBreak == 1,
                                                    .IsMarkGroupOver = row.groupOver == 1,
                                                    .GuideAction = row.guideAction,
                                                    .SortWeight = row.weight,
                                                    .GuideFullScreen = row.isLockScreen == 1,
                                                    .AutoLockScroll = row.autoLockScroll == 1,
                                                    .GuideTargetName = row.guideTarget,
                                                    .DelayMSec = row.showDelay,
                                                    .ViewOrder = row.additional});
  for (const std::string& entry : row.guideTrigger) {
    const auto parts = partsOf(entry);
    step->TriggerKind.push_back({GuideTriggerKind(GameTools::ParseToInt(parts[0], 0)), argumentOf(parts)});
  }
  for (const std::string& entry : row.guideCondition) {
    auto parts = partsOf(entry);
    // The kind has to be read before the parts are moved into the condition.
    const auto kind = GuideConditionKind(GameTools::ParseToInt(parts[0], 0));
    step->ConditionList.push_back({kind, std::move(parts)});
  }
  for (const std::string& entry : row.guideComplete) {
    const auto parts = partsOf(entry);
    int kind;
    // An entry whose kind isn't a number is left out, whereas the other lists keep it as kind 0.
    // If nothing remains, the step is completed by a click.
    if (GameTools::TryParseToInt(parts[0], kind)) {
      step->CompleteList.push_back({GuideCompleteKind(kind), argumentOf(parts)});
    }
  }
  if (step->CompleteList.empty()) step->CompleteList.push_back({GuideCompleteKind::ButtonClick, ""});
  for (const std::string& entry : row.guideStyles) {
    auto parts = partsOf(entry);
    const auto kind = GuideStyleKind(GameTools::ParseToInt(parts[0], 0));
    step->Styles.push_back({kind, std::move(parts)});
  }
  return step;
}

// Only the first condition on a chapter counts: "5:12" is of kind CompletePVELevel and gives 12.
// If its number is missing, the error is logged and the result is 0, as for a step without such a
// condition.
int GuideData::NeedPVELevelID() const {
  for (const GuideCondition& condition : ConditionList) {
    if (condition.Kind != GuideConditionKind::CompletePVELevel) continue;
    int chapter;
    if (!condition.GetInt(1, chapter)) GLog::LogError("[Guide] step {0} has a condition without a chapter", ID);
    return chapter;
  }
  return 0;
}

}  // namespace game
