// Shared by the panels for merging: lines for the changes, and the data for the result panels.
#pragma once

#include <functional>

#include "engine/text/text.h"
#include "game/resources/local_scene_object_pool.h"
#include "game/ui/features/equip/equip_one_ctrl.h"

namespace game {

inline EquipItemData Better(const EquipItemData& piece) { return ExamplePiece(piece.EquipId + 1, piece.Level); }
void ShowAnyLike(int equipId, RewardItemCtrl& cell);  // a symbol for any piece with this quality and part of the body

// A line for a change: maximum level, attack or health, or a new skill. Shows the old and the new value.
class EquipCombineAttCtrl : public Component {
 public:
  static void describe(Fields<EquipCombineAttCtrl>& f);

  using Lines = std::vector<Ref<EquipCombineAttCtrl>>;
  static Lines ShowAll(const EquipItemData& piece, LocalSceneObjectPool& pool, Object& parent);  // replaces old ones

 private:
  void Show(std::string_view name, int before, int after);
  void ShowSkill(int textId);

  Ref<Object> BaseAtt, Skills;  // the parent for numbers, and the one for a skill
  Ref<Text> TextName, TextBefore, TextAfter, TextDown;
};

void ShowMergeEffect(Object& effect, int quality);  // flash and sparks in the quality's colour, with their sound

struct EquipCombineUpData {
  std::vector<EquipItemData> Pieces;  // before the merge: the improved piece, then the used ones
  std::function<void()> OnClose;
};

struct EquipAllCombineUpData {
  std::vector<EquipItemData> EquipList;  // the new pieces
  std::function<void()> OnClose;
};

}  // namespace game
