// The next great talent, always visible at the top of the talent page: its name, what it does, and what is missing.
#pragma once

#include "game/data/rules/talents.h"
#include "game/panels/widgets/button_ctrl.h"
#include "game/panels/widgets/progress_ctrl.h"
#include "game/panels/widgets/red_node_ctrl.h"

namespace game {

class TalentGoalCtrl : public Component {
 public:
  static void describe(Fields<TalentGoalCtrl>& f);
  Calls<const TalentItemData&> OnClick;

  void Refresh();
  void PlayNext();  // the same, after the last one was learned

 protected:
  void created() override;

 private:
  Ref<ButtonCtrl> Button;
  Ref<Image> Flower, Icon;
  Ref<Text> Title, Name, Effect;
  Ref<Object> Cost;
  Ref<ProgressTextCtrl> Strands;  // the player's, and how many it costs
  Ref<Text> LevelText;            // the level that it needs, if the player's is lower
  Ref<Object> Level;
  Ref<RedNodeCtrl> Red;
  const TalentItemData* talent_ = nullptr;  // null once all are learned
};

}  // namespace game
