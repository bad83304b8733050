// What the panels of merging share: a line for each thing that a merge changes, and what the results are opened with.
#pragma once

#include <functional>

#include "engine/text/text.h"
#include "game/resources/local_scene_object_pool.h"
#include "game/ui/features/equip/equip_one_ctrl.h"

namespace game {

inline EquipItemData Better(const EquipItemData& piece) { return ExamplePiece(piece.EquipId + 1, piece.Level); }
void ShowAnyLike(int equipId, RewardItemCtrl& cell);  // of that quality, for the same part of the body

// The highest level, attack or health, a new skill: what it is, and what it will be.
class EquipCombineAttCtrl : public Component {
 public:
  static void describe(Fields<EquipCombineAttCtrl>& f);

  using Lines = std::vector<Ref<EquipCombineAttCtrl>>;
  static Lines ShowAll(const EquipItemData& piece, LocalSceneObjectPool& pool, Object& parent);  // in place of others

 private:
  void Show(std::string_view name, int before, int after);
  void ShowSkill(int textId);

  Ref<Object> BaseAtt, Skills;  // the one for numbers, the other for a skill
  Ref<Text> TextName, TextBefore, TextAfter, TextDown;
};

void ShowMergeEffect(Object& effect, int quality);  // a flash and sparks in its colour, with their sound

struct EquipCombineUpData {
  std::vector<EquipItemData> Pieces;  // as they were: the one that has become better, then those used up for it
  std::function<void()> OnClose;
};

struct EquipAllCombineUpData {
  std::vector<EquipItemData> EquipList;  // all that has been made …
  std::vector<EquipItemData> Taken;      // … of these
  std::function<void()> OnClose;
};

}  // namespace game
