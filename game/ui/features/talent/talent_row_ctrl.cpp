/*
 * Lays out one row of a winding path: the stretch that leads up to a lantern, and what stands
 * beside it. The index alone decides the side, the mirroring and the choice of decoration, so
 * neighbouring rows fit together without knowing each other. SetData and SetEnd fill a row, both
 * through SetWay, which also stops a running light. LightWay then animates a row that SetData has
 * filled.
 */
#include "game/ui/features/talent/talent_row_ctrl.h"

#include <numbers>

#include "engine/anim/sequence.h"
#include "game/data/rules/player_rules.h"
#include "game/localisation/language_manager.h"
#include "game/resources/sprite_manager.h"

namespace game {

using namespace VornethOutside;

namespace {

constexpr float Sway = 150, Foot = -60;            // as painted; where lanterns stand, in the row
constexpr float BesideAt = 330;                    // distance from a lantern to what is beside it
constexpr int NeighbourKinds = 9, PlantKinds = 5;  // pictures of them

AT_START(registerComponent<TalentRowCtrl>("TalentRowCtrl"));

int sideOf(int index) {  // where the lantern is: −1, 0 or 1
  // The path repeats after four rows: middle, right, middle, left. Adding 4 allows index − 1 at
  // index 0: (−1 + 4) % 4 is 3, which gives −1.
  constexpr int sides[] = {0, 1, 0, -1};
  return sides[(index + 4) % 4];
}

Picture pictureOf(const char* name, int number, bool isLit) {
  return SpriteManager::GetTalentIcon(Utils::FormatString(isLit ? "{0}{1}" : "{0}{1}_gray", name, number));
}

}  // namespace

void TalentRowCtrl::describe(Fields<TalentRowCtrl>& f) {
  f.need(FIELDS(TalentRowCtrl, Normal, Super, MinProgressBar, MaxProgressBar, Stones, LitStones, Spark, Beside,
                Neighbour, Plant, Level, LevelText, LevelLock, Lamp, LampLight));
}

float TalentRowCtrl::WayAt(int index) { return Sway * float(sideOf(index)); }

float TalentRowCtrl::FreeSide(int index) {
  // A lantern at one side has its room on the other; one in the middle uses the side the path has
  // just come from. Index 1 gives −1, index 2 gives 1.
  const int side = sideOf(index);
  return float(side ? -side : sideOf(index - 1));
}

void TalentRowCtrl::SetWay(int index, bool isLit) {  // from the lantern below
  const bool isOutwards = sideOf(index) != 0;
  Stones->setSprite(SpriteManager::GetTalentIcon(isOutwards ? "Talent_Path_Out" : "Talent_Path_In"));
  LitStones->setSprite(SpriteManager::GetTalentIcon(isOutwards ? "Talent_Path_Lit_Out" : "Talent_Path_Lit_In"));
  // One of the two sides is always 0, so the sum is 1 or −1 and only mirrors the picture: index 3
  // gives −1 + 0.
  MinProgressBar->object().setScale({sideOf(index) + sideOf(index - 1), 1, 1});
  MinProgressBar->InitProgress(Height, isLit);
  killTweens(this);
  // The tween that was just stopped can no longer hide the spark at its end.
  Spark->object().setActive(false);
}

void TalentRowCtrl::SetData(const TalentItemData& ordinary) {
  const TalentLevelGroup& group = *TalentRules::GetLevelGroup(ordinary.LevelLimit());
  // The great talent of a level belongs beside its last ordinary one; other rows get null, which
  // hides that card.
  const TalentItemData* great = &ordinary == group.OrdinaryTalents.back() ? group.AdvancedTalent : nullptr;
  const bool isLit = ordinary.GetState() == TalentState::Unlock;
  const int index = ordinary.Index;
  const float free = FreeSide(index);

  SetWay(index, isLit);
  Normal->object().rect()->setAnchoredX(WayAt(index));
  Normal->SetData(&ordinary);

  Beside->object().setActive(true);
  Beside->setAnchoredX(WayAt(index) + BesideAt * free);
  Super->SetData(great);
  MaxProgressBar->object().setActive(great != nullptr);
  MaxProgressBar->object().rect()->setAnchoredX(-BesideAt * free);
  // The bar fills upwards by itself; a quarter turn lays it towards the free side.
  MaxProgressBar->object().setEuler({0, 0, -90 * free});
  if (great) MaxProgressBar->InitProgress(BesideAt, great->GetState() == TalentState::Unlock);

  // A level has at least two ordinary talents, so the sign and the flower never meet.
  const bool isFirst = &ordinary == group.OrdinaryTalents.front(), isOpen = GetUserLevel() >= group.Level;
  Level->object().setActive(isFirst);
  Level->setSprite(SpriteManager::GetTalentIcon(isOpen ? "Talent_Sign" : "Talent_Sign_gray"));
  LevelText->set(say("LevelUp_Title", group.Level));
  LevelLock->setActive(!isOpen);
  Neighbour->object().setActive(!isFirst && !great);
  Neighbour->setSprite(pictureOf("Talent_Neighbour_", index * 4 % NeighbourKinds, isLit));
  Plant->object().setActive(true);
  Plant->setSprite(pictureOf("Talent_Plant_", index * 3 % PlantKinds, isLit));
  // Away from the free side, with a scatter that is fixed by the index and so stays the same at
  // each refresh. Index 3 gives x = −150 − (270 + 51) = −471 and y = 19 − 90 = −71.
  Plant->object().rect()->setAnchored(
      {WayAt(index) - free * float(270 + index * 37 % 60), float(index * 53 % 140 - 90)});
  Lamp->setActive(false);
}

void TalentRowCtrl::SetEnd(int index, bool isLit) {
  SetWay(index, isLit);
  Normal->SetData(nullptr);
  Super->SetData(nullptr);
  Beside->object().setActive(false);
  Plant->object().setActive(false);
  Lamp->rect()->setAnchoredX(WayAt(index));
  Lamp->setActive(true);
  LampLight->setActive(isLit);
}

void TalentRowCtrl::LightWay(const TalentItemData& learned, float seconds) {
  const bool isOrdinary = learned.IsOrdinary();
  (isOrdinary ? MinProgressBar : MaxProgressBar)->PlayProgressUp(1, seconds);
  // Also needed for a great talent, so the row must hold an ordinary one; after SetEnd it has
  // none.
  const int index = Normal->TalentData()->Index;
  const auto place = [=](float share) {
    if (!isOrdinary) return vec2(WayAt(index) + BesideAt * FreeSide(index) * share, Foot);
    const float way = float(index - 1) + share;
    // The sine meets the lanterns at whole numbers. For index 1, a share of 0.5 gives x = 150 ·
    // sin 45° ≈ 106 and y = −60 − 125 = −185; a share of 1 gives 150 and −60.
    return vec2(Sway * std::sin(way * std::numbers::pi_v<float> / 2), Foot - (1 - share) * Height);
  };
  Spark->setAnchored(place(0));
  Spark->object().setActive(true);
  const auto move = [spark = Spark, place](float share) { spark->setAnchored(place(share)); };
  sequence()
      .append(tween<float>([] { return 0.f; }, move, 1, seconds).ease(Ease::Linear))
      .call(Delegate<>::with(this, [this] { Spark->object().setActive(false); }))
      .real()
      .target(this);
}

}  // namespace game
