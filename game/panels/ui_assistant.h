// Small things that panels all over the game do alike.
#pragma once

#include "engine/anim/sequence.h"
#include "engine/text/look.h"
#include "engine/ui/graphic.h"
#include "game/engine.h"

namespace game::UIAssistant {

template <class List>
void SetActiveAll(const List& list, bool active) {  // objects, or those of components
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
TextLook OnBlack(TextLook look);  // with a plain face, and all that lies behind it in black

// Pops a part of a panel in: it is switched on as it begins to grow, from `start` to `max` and back to its own size.
Sequence& DoSequencePopupScale(Sequence& sequence, Rect& rect, float start, float max);
Sequence& DoSequencePopupScaleInsert(Sequence& sequence, float time, Rect& rect, float start, float max);

std::string GetAbbrTime(int64_t seconds);  // "1h1m1s", without parts that are 0; days are left out

Picture GetWeaponIcon(std::string_view icon);
Picture GetSupplyIcon(std::string_view icon);
Picture GetSkillIcon(int skillId);  // of a weapon or a supply
Picture GetChallengeLevelIcon(int level);
void ShowChallengeRule(Object& row, int rule);  // with "Text_Name", "Text_Desc" and "ImageIcon"; 0: hidden

// Of all particles and sprites there and below, but for the last one.
void SetUIParticleOrder(const Object& object, int order);

// What the player earns in an hour while he is away, with the month card's bonus: 2 gold, 5 experience.
std::string GetOffLineEarningsString(int itemId);

}  // namespace game::UIAssistant
