// The content of a closed chest: a bubble above it, until the player taps beside it. Open it with a ChapterBoxInfoArg.
#include "game/ui/features/rewards/gift_data.h"
#include "game/ui/features/rewards/props_info.h"
#include "game/ui/features/rewards/reward_item_ctrl.h"

namespace game {

namespace {

constexpr float WidthOne = 120, Border = 30;  // width of a cell, and of the bubble's border
constexpr float FromEdge = 20;                // distance to the edges of the screen

class UIChapterBoxInfo : public UIBase {
 public:
  static void describe(Fields<UIChapterBoxInfo>& f) {
    f.also<UIBase>().need(FIELDS(UIChapterBoxInfo, m_bg, m_imagebg, m_arrow, m_parentNode, m_button, m_reward));
  }

  void OnInit() override { m_button->onClick = Delegate<>::to<&UIBase::CloseSelf>(this); }

  void OnShow() override {
    const auto* given = Data<ChapterBoxInfoArg>();
    const ChapterBoxInfoArg chest = given ? *given : ChapterBoxInfoArg();
    destroyChildren(*m_parentNode);
    for (const DropItemData& reward : chest.Rewards) {
      Object& place = copy(*m_reward, m_parentNode.get());
      place.setActive(true);
      RewardItemCtrl& cell = *place.allBelow<RewardItemCtrl>().front();
      cell.SetData(reward);
      if (chest.Clickable) cell.OnClickAction = Delegate<RewardItemCtrl&>::to<&CommonPropsInfoManager::ShowReward>();
    }
    const float width = float(chest.Rewards.size()) * WidthOne + Border;
    m_imagebg->setWidth(width);

    const auto screen = object().rect()->corners();
    const float unit = object().worldScale().x, room = (width / 2 + FromEdge) * unit;  // below 1 on wide screens
    const float left = screen[0].x + room, right = screen[2].x - room;
    const float x = std::clamp(chest.Position.x, left, std::max(left, right));
    m_bg->setWorldPosition({x, chest.Position.y, 0});
    m_arrow->setAnchoredX((chest.Position.x - x) / unit);
  }

 private:
  Ref<Object> m_bg;  // the bubble; its position is the middle of its lower edge
  Ref<Rect> m_imagebg, m_arrow;
  Ref<Object> m_parentNode, m_reward;  // m_reward is copied for each item
  Ref<ButtonCtrl> m_button;
};

AT_START(registerComponent<UIChapterBoxInfo>("UIChapterBoxInfo"));

}  // namespace
}  // namespace game
