// Small helpers that many panels use.
#pragma once

#include "engine/anim/sequence.h"
#include "engine/text/look.h"
#include "engine/ui/graphic.h"
#include "game/engine.h"

namespace game::UIAssistant {

template <class List>
void SetActiveAll(const List& list, bool active) {  // a list of objects or components
  for (const auto& one : list) {
    if constexpr (requires { one->setActive(active); }) {
      one->setActive(active);
    } else {
      one->object().setActive(active);
    }
  }
}
inline void SetActiveAllChild(Object& object, bool active) {
  for (int i = 0; i < object.childCount(); ++i) object.child(i).setActive(active);
}

void SetAlpha(Graphic& graphic, float alpha);
TextLook OnBlack(TextLook look);  // keeps the face of the letters, and turns everything behind them black

// Pops in a part of a panel: activates it, and scales it from `start` to `max` and back to 1.
Sequence& DoSequencePopupScale(Sequence& sequence, Rect& rect, float start, float max);
Sequence& DoSequencePopupScaleInsert(Sequence& sequence, float time, Rect& rect, float start, float max);

std::string GetAbbrTime(int64_t seconds);  // "1h1m1s", without parts that are 0; days are omitted

Picture GetWeaponIcon(std::string_view icon);
Picture GetSupplyIcon(std::string_view icon);
Picture GetSkillIcon(int skillId);  // of a weapon or a supply
Picture GetChallengeLevelIcon(int level);
void ShowChallengeRule(Object& row, int rule);  // fills "Text_Name", "Text_Desc" and "ImageIcon"; 0 hides the row

// Sets the order of all particles and sprites in the object, except the last one.
void SetUIParticleOrder(const Object& object, int order);

// Hourly earnings while the player is away, including the month card's bonus. Item 2 is gold, 5 is experience.
std::string GetOffLineEarningsString(int itemId);

}  // namespace game::UIAssistant
