/*
 * Draws what the merging panels have in common: a symbol for any piece of a kind, the lines that
 * compare a piece with its merged form, and the flash of a merge. ShowAll compares the piece with
 * the result of Better, which has the next higher id and the same level. It takes its lines from
 * the caller's pool, and each line shows either two numbers or a skill text. ShowAnyLike and
 * ShowMergeEffect keep no state and work directly on the objects they are given.
 */
#include "game/ui/features/equip/equip_combine.h"

#include "engine/render/particles.h"
#include "game/framework/format.h"
#include "game/localisation/language_manager.h"
#include "game/resources/sprite_manager.h"
#include "game/sound/sound_manager.h"
#include "game/tables/constants.h"
#include "game/tables/equip.h"
#include "game/tables/stats.h"

namespace game {

namespace {

AT_START(registerComponent<EquipCombineAttCtrl>("EquipCombineAttCtrl"));

std::string nameOf(std::string_view attribute) {
  const AttributeRow* row = CsvAssistant::GetAttributeCsv().GetRowByKey(attribute);
  return row ? say(row->OnlyNameId) : "";
}

}  // namespace

void ShowAnyLike(int equipId, RewardItemCtrl& cell) {
  const int part = EquipCfgUtil::GetWearType(equipId), quality = EquipCfgUtil::GetQuality(equipId);
  const auto& pieces = CsvAssistant::GetEquipCfgCsv().GetTable();
  // Looks for a row of rank 0 with the same part and quality, to stand for the whole kind. If the
  // table has none, the given id stands for itself.
  const auto ordinary = std::ranges::find_if(
      pieces, [=](const EquipCfgRow& row) { return row.part == part && row.quality == quality && row.rank == 0; });
  cell.SetData({ordinary == pieces.end() ? equipId : ordinary->id, 1});
  // Comes after SetData, so that the symbol of the body part is the icon that remains.
  cell.SetIcon(SpriteManager::GetEquipUI(Utils::FormatString("EquipUI_Type_{0}", part)));
}

void EquipCombineAttCtrl::describe(Fields<EquipCombineAttCtrl>& f) {
  f.need(FIELDS(EquipCombineAttCtrl, BaseAtt, Skills, TextName, TextBefore, TextAfter, TextDown));
}

EquipCombineAttCtrl::Lines EquipCombineAttCtrl::ShowAll(const EquipItemData& piece, LocalSceneObjectPool& pool,
                                                        Object& parent) {
  const EquipItemData better = Better(piece);
  const EquipItemData::Attributes before = piece.GetAttributes(), after = better.GetAttributes();
  // Hands the lines of the previous call back first, so they can be used again below instead of
  // piling up.
  pool.Collect<EquipCombineAttCtrl>();
  Lines lines;
  const auto next = [&]() -> EquipCombineAttCtrl& {
    lines.emplace_back(pool.DeQueue<EquipCombineAttCtrl>());
    lines.back()->object().setParent(&parent);
    return *lines.back();
  };
  next().Show(say("EquipUI_MaxLevel"), piece.GetMaxLevel(), better.GetMaxLevel());
  // The value after the merge decides, so a piece without attack gets no line for it, while an
  // attack that rises from 0 does.
  if (after.Ap > 0) next().Show(nameOf("Ap"), before.Ap, after.Ap);
  if (after.MaxHp > 0) next().Show(nameOf("MaxHp"), before.MaxHp, after.MaxHp);
  const EquipCfgRow* row = better.CfgRow();
  if (row && row->QualityId != 0) next().ShowSkill(row->QualityId);
  return lines;
}

void EquipCombineAttCtrl::Show(std::string_view name, int before, int after) {
  // Lines are reused, and this one may have shown a skill before, so both groups are switched each
  // time.
  BaseAtt->setActive(true);
  Skills->setActive(false);
  TextName->set(name);
  TextBefore->set(std::to_string(before));
  TextAfter->set(std::to_string(after));
}

void EquipCombineAttCtrl::ShowSkill(int textId) {
  BaseAtt->setActive(false);
  Skills->setActive(true);
  TextDown->set(say(textId));
}

void ShowMergeEffect(Object& effect, int quality) {
  const Colour colour = EquipItemDataExpand::GetQualityColor(quality);
  const Object& tinted = *effect.find("Tint");
  for (Particles* sparks : tinted.allBelow<Particles>()) sparks->colour = colour;
  // Images keep their own transparency and take over just red, green and blue, whereas the
  // particles get the whole colour.
  for (Image* light : tinted.allBelow<Image>()) light->colour = {colour.r, colour.g, colour.b, light->colour->a};
  effect.setActive(true);
  SoundManager::Instance().PlayUI(Const::Sound::Equip_Combine);
}

}  // namespace game
