/*
 * Stateless helpers for panels: pop-in animations, icons found through the tables, and formatted
 * texts. The functions that take an object change it directly, and the sequence helpers return the
 * sequence they were given so that calls can be chained.
 */
#include "game/panels/ui_assistant.h"

#include "engine/render/renderer.h"
#include "engine/text/text.h"
#include "game/localisation/language_manager.h"
#include "game/panels/ui_neighbours.h"
#include "game/resources/res.h"
#include "game/resources/sprite_manager.h"
#include "game/tables/challenge.h"
#include "game/tables/drop.h"
#include "game/tables/weapon.h"

namespace game {

void UIAssistant::SetAlpha(Graphic& graphic, float alpha) {
  Colour colour = graphic.colour;
  colour.a = alpha;
  graphic.colour = colour;
}

TextLook UIAssistant::OnBlack(TextLook look) {
  for (TextLook::Copy& copy : look.copies) {
    // The last copy is recognised by its address and gets the default colour, the others black.
    // The look was passed by value, so the caller's own stays as it is.
    copy.top = copy.bottom = &copy == &look.copies.back() ? Colour() : Colour{0, 0, 0};
  }
  return look;
}

Sequence& UIAssistant::DoSequencePopupScale(Sequence& sequence, Rect& rect, float start, float max) {
  Object& object = rect.object();
  // Applied immediately, not when the sequence gets here. The object is activated and scaled in
  // its turn, which takes 0.24 s: 0.16 s up to max and 0.08 s back to 1.
  object.setScale(vec3(start));
  return sequence.call(Delegate<>::with(&object, [&object] { object.setActive(true); }))
      .append(scaleTo(&object, max, 0.16f))
      .append(scaleTo(&object, 1, 0.08f));
}

// The same animation at a fixed time instead of at the end of the sequence. With time = 1 the part
// appears at 1 s, reaches max at 1.16 s and its normal size at 1.24 s.
Sequence& UIAssistant::DoSequencePopupScaleInsert(Sequence& sequence, float time, Rect& rect, float start, float max) {
  Object& object = rect.object();
  object.setScale(vec3(start));
  return sequence.insertCall(time, Delegate<>::with(&object, [&object] { object.setActive(true); }))
      .insert(time, scaleTo(&object, max, 0.16f))
      .insert(time + 0.16f, scaleTo(&object, 1, 0.08f));
}

std::string UIAssistant::GetAbbrTime(int64_t seconds) {
  if (seconds == 0) return "0s";
  std::string text;
  const auto add = [&](int64_t count, char unit) {
    if (count > 0) text += std::to_string(count) + unit;
  };
  // For 90061 seconds, 25 hours become 1 after the remainder by 24, and the result is "1h1m1s".
  add(seconds / 3600 % 24, 'h');
  add(seconds / 60 % 60, 'm');
  add(seconds % 60, 's');
  return text;
}

Picture UIAssistant::GetWeaponIcon(std::string_view icon) {
  return Res::LoadSprite("Game/UI/WeaponIcon/" + std::string(icon));
}
Picture UIAssistant::GetSupplyIcon(std::string_view icon) {
  return Res::LoadSprite("Game/UI/SupplyIcon/" + std::string(icon));
}
Picture UIAssistant::GetSkillIcon(int skillId) {
  // Weapons are searched first, so an id found in both tables gives the weapon's icon. An id found
  // in neither gives an empty picture.
  if (const WeaponRow* weapon = CsvAssistant::GetWeaponCsv().GetRowByKey(skillId)) return GetWeaponIcon(weapon->Icon);
  const SupplyRow* supply = CsvAssistant::GetSupplyCsv().GetRowByKey(skillId);
  return supply ? GetSupplyIcon(supply->Icon) : Picture();
}
void UIAssistant::ShowChallengeRule(Object& row, int id) {
  const ChallengeTypeRow* rule = CsvAssistant::GetChallengeTypeCsv().GetRowByKey(id);
  // An id without a row in the table hides the object and leaves its texts alone. Otherwise the
  // object must have the three children named below, with their components.
  row.setActive(rule);
  if (!rule) return;
  row.find("Text_Name")->get<Text>()->set("<color=#A6FF00FF>" + say(rule->NameId) + "</color>");
  row.find("Text_Desc")->get<Text>()->set(say(rule->DescId));
  row.find("ImageIcon")->get<Image>()->setSprite(SpriteManager::GetUICommon(rule->Icon));
}

Picture UIAssistant::GetChallengeLevelIcon(int level) {
  return SpriteManager::GetSprite(SpriteManager::ATLAS_UICOMMON, "challenge_difficult_", level);
}

void UIAssistant::SetUIParticleOrder(const Object& object, int order) {
  const auto renderers = object.allBelow<Renderer>();
  // Written as i + 1 < size because size() - 1 would wrap around to a huge number for an empty
  // list.
  for (size_t i = 0; i + 1 < renderers.size(); ++i) renderers[i]->order = order;
}

std::string UIAssistant::GetOffLineEarningsString(int itemId) {
  // Rounded before the bonus is calculated, so both numbers match what is shown: 99.6 becomes 100,
  // and a rate of 0.25 then adds 25.
  const float base = std::round(uiNeighbours().hourlyEarnings(itemId));
  const float rate = uiNeighbours().earningsBonus();
  if (rate <= 0) return Utils::GetString(int(base));
  // Arabic gets a space before the bonus and the plus sign after the number.
  const bool fromRight = LanguageManager::Instance().CurrentLanguage() == LanguageType::Arabic;
  return Utils::FormatString(fromRight ? "{0} <color=#00FF00FF>{1}+</color>" : "{0}<color=#00FF00FF>+{1}</color>",
                             int(base), int(std::round(rate * base)));
}

}  // namespace game
