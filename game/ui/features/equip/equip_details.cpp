/*
 * Fills a card with the values of one piece of equipment and animates it after an upgrade. Show
 * writes texts and pictures and takes a pooled line for each quality in the table, open or locked
 * by the quality of the piece. CelebrateLevel sets the value back to the old level, lets parts of
 * the card hop and then brings in the new value. It reads the piece from the cell, so Show must
 * have run with the upgraded piece before it. Both complete the running sequences first.
 */
#include "game/ui/features/equip/equip_details.h"

#include "game/framework/format.h"
#include "game/localisation/language_manager.h"
#include "game/resources/sprite_manager.h"
#include "game/sound/sound_manager.h"
#include "game/tables/constants.h"
#include "game/tables/equip.h"
#include "game/tables/item.h"

namespace game {

namespace {

constexpr int FirstRed = 11;  // quality

AT_START(registerComponent<EquipDetailsCtrl>("EquipDetailsCtrl") &&
         registerComponent<SkillInfoAttributeOne>("SkillInfoAttributeOne"));

// Highlights numbers and their signs in green: "+15%".
std::string highlighted(std::string_view text) {
  constexpr std::string_view amounts = "+0123456789%";
  std::string all;
  // Cuts the text into runs that are either all amount or all other characters: "Attack +15%"
  // gives "Attack " unchanged and "+15%" in tags.
  while (!text.empty()) {
    const bool isAmount = amounts.find(text[0]) != amounts.npos;
    // For the last run this is npos, and substr then takes the rest. The first character belongs
    // to its own run, so each pass removes at least one and the loop ends.
    const size_t end = isAmount ? text.find_first_not_of(amounts) : text.find_first_of(amounts);
    const std::string part(text.substr(0, end));
    all += isAmount ? "<color=#2C6B3AFF>" + part + "</color>" : part;
    text.remove_prefix(part.size());
  }
  return all;
}

}  // namespace

// ---- one line

void SkillInfoAttributeOne::describe(Fields<SkillInfoAttributeOne>& f) {
  f.need(FIELDS(SkillInfoAttributeOne, TextAttr, ImageIcon))
      .value(FIELDS(SkillInfoAttributeOne, lockedColour, openColour));
}

void SkillInfoAttributeOne::Show(std::string_view text, int quality, bool unlocked) {
  // A locked line gets no tags, so that all of it has the locked colour.
  TextAttr->set(unlocked ? highlighted(text) : std::string(text));
  TextAttr->colour = unlocked ? openColour : lockedColour;
  ImageIcon->setSprite(SpriteManager::GetEquipUI(
      Utils::FormatString(unlocked ? "EquipInfoUI_Unlock_{0}" : "EquipInfoUI_Lock_{0}", quality)));
}

// ---- the whole card

void EquipDetailsCtrl::describe(Fields<EquipDetailsCtrl>& f) {
  f.need(FIELDS(EquipDetailsCtrl, cell, TextEquipName, TextQuality, Text_Level, EquipDesctText, TextAttr, ImageAttr,
                QualityBG, RelicTitleTipText, QualityAttributeParent, SkillInfo, Effects));
}

void EquipDetailsCtrl::created() {
  lines_ = &LocalSceneObjectPool::Create(object());
  lines_->CreateCache<SkillInfoAttributeOne>(SkillInfo->object());
  cell->SetButtonEnable(false);
}

void EquipDetailsCtrl::Show(const EquipItemData& piece) {
  // A celebration that is still running would later write its own level's value over the text of
  // the piece shown now.
  sequences_.Complete();
  // The cell comes first, because ShowGiven reads the piece from it. Init turns the level on, so
  // it is hidden only afterwards.
  cell->Init(piece);
  cell->ShowLevel(false);
  TextEquipName->set(piece.GetName());
  TextQuality->set(piece.GetQualityName());
  EquipDesctText->set(piece.GetDesc());
  Text_Level->set(Utils::FormatString("{0}: {1}/{2}", say("EquipInfoLevel"), piece.GetLevel(), piece.GetMaxLevel()));
  ShowGiven(piece.GetLevel());
  ImageAttr->setSprite(SpriteManager::GetEquipUI(piece.GetAttributes().Ap > 0 ? "EquipUI_Atk" : "EquipUI_Hp"));
  const ColorQualityRow* colours = CsvAssistant::GetColorQualityCsv().GetRowByKey(piece.GetQuality());
  if (colours) QualityBG->setSprite(SpriteManager::GetEquipUI(colours->equipTitleBgName));
  RelicTitleTipText->setActive(piece.GetRank() > 0 && piece.GetQuality() < FirstRed);

  // The old lines go back to the pool before new ones are taken, or they would pile up with each
  // call.
  lines_->Collect<SkillInfoAttributeOne>();
  for (const auto& [quality, text] : CsvAssistant::GetEquipCfgCsv().GetAllQualityList(piece.EquipId)) {
    SkillInfoAttributeOne& line = *lines_->DeQueue<SkillInfoAttributeOne>();
    line.object().setParent(QualityAttributeParent.get());
    // A piece of quality 5 opens the lines up to and including 5, and those above stay locked.
    line.Show(say(text), quality, piece.GetQuality() >= quality);
  }
}

void EquipDetailsCtrl::ShowGiven(int level) {
  TextAttr->set(Utils::FormatString("+{0}", cell->GetEquipItemData().GetAttributes(level).Given()));
}

// The piece hops, then the new level, and with it the value grows.
void EquipDetailsCtrl::CelebrateLevel(int before) {
  constexpr float later = 0.3f, quick = 0.15f;
  constexpr int notes = 8;  // which rise from one upgrade to the next
  const auto hop = [this](float wait, Object& shown, float scale, float time) {
    sequences_.Get().wait(wait).append(scaleTo(&shown, scale, time)).append(scaleTo(&shown, 1, time)).real();
  };
  // Completes older hops, so that the new ones start from the normal scale.
  sequences_.Complete();
  const int level = cell->GetEquipItemData().GetLevel();
  const auto shine = [this, level, more = level - before] {
    if (!object().active()) return;  // the page has just closed
    for (const Ref<Clips>& effect : Effects) effect->play("Show");
    // More than two levels at once have a sound of their own. Otherwise the notes go round: level
    // 2 plays the first, level 9 the eighth and level 10 the first again.
    SoundManager::Instance().PlayUI(more > 2 ? Const::Sound::Equip_Sewn
                                             : Const::Sound::Equip_Stitch + (level - 2) % notes);
  };
  ShowGiven(before);
  hop(0, *cell->object().parent(), 1.2f, 0.2f);
  hop(later, Text_Level->object(), 1.1f, quick);
  hop(later, *TextAttr->object().parent(), 1.2f, quick);
  // The effects start at 0.3 seconds, together with the hops of the texts. The new value comes at
  // 0.45, just when its text is largest.
  sequences_.Get()
      .wait(later)
      .call(Delegate<>::with(this, shine))
      .wait(quick)
      .call(Delegate<>::with(this, [this, level] { ShowGiven(level); }))
      .real();
}

}  // namespace game
