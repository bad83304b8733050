// The result of "merge all": the used pieces swirl into a flash, and the new ones come out, best first. Open it with an
// EquipAllCombineUpData.
#include <algorithm>
#include <tuple>

#include "engine/anim/sequence.h"
#include "game/framework/glog.h"
#include "game/panels/ui_base.h"
#include "game/sound/sound_manager.h"
#include "game/tables/constants.h"
#include "game/tables/equip.h"
#include "game/tables/stats.h"
#include "game/ui/features/equip/equip_combine.h"
#include "game/ui/features/rewards/props_info.h"
#include "game/ui/features/rewards/tap_to_close_ctrl.h"

namespace game {

namespace {

constexpr int Columns = 4, VisibleLines = 3;
constexpr float LineHeight = 240, FromPieceToPiece = 0.1f;  // as in the layout; seconds

class EquipAllCombineUpUIPanelCtrl : public UIBase {
 public:
  static void describe(Fields<EquipAllCombineUpUIPanelCtrl>& f);
  void OnInit() override;
  void OnShow() override;
  void OnClose() override;

 private:
  void PlaceTaken();
  void OnAnimatorEvent(Object*, std::string name);
  Routine ShowEquips();

  Ref<Object> TitleText;
  Ref<Rect> EquipsIconParent;
  Ref<RewardItemCtrl> RewardOne;  // copied for each piece
  Ref<Clips> m_listen;            // animates the used pieces
  Ref<Object> Effect;
  Ref<TapToCloseCtrl> tapToCloseCtrl;

  EquipAllCombineUpData data_;
  Run show_;
};

AT_START(registerComponent<EquipAllCombineUpUIPanelCtrl>("EquipAllCombineUpUIPanelCtrl"));

void EquipAllCombineUpUIPanelCtrl::describe(Fields<EquipAllCombineUpUIPanelCtrl>& f) {
  f.also<UIBase>().need(
      FIELDS(EquipAllCombineUpUIPanelCtrl, TitleText, EquipsIconParent, RewardOne, m_listen, Effect, tapToCloseCtrl));
}

void EquipAllCombineUpUIPanelCtrl::OnInit() {
  m_listen->onEvent = Delegate<Object*, std::string>::to<&EquipAllCombineUpUIPanelCtrl::OnAnimatorEvent>(this);
  tapToCloseCtrl->OnClose = Delegate<>::to<&UIBase::CloseSelf>(this);
}

void EquipAllCombineUpUIPanelCtrl::OnShow() {
  TitleText->setActive(false);
  Effect->setActive(false);
  tapToCloseCtrl->Show(false);
  if (const auto* given = Data<EquipAllCombineUpData>()) data_ = *given;
  if (data_.EquipList.empty()) {
    GLog::LogError("EquipALlCombineUpUIPanelCtrl has nothing to show");
    return CloseSelf();
  }
  const auto key = [](const EquipItemData& piece) {
    return std::tuple(-piece.GetQuality(), piece.IsWorn(), -piece.Level, piece.GetWearType(), piece.EquipId);
  };
  std::ranges::stable_sort(data_.EquipList, {}, key);
  PlaceTaken();
}

// Places the pieces on a ring; if there are many, each kind once, with its number. The rest goes on an inner ring.
void EquipAllCombineUpUIPanelCtrl::PlaceTaken() {
  constexpr size_t Outside = 10, Inside = 5;
  std::vector<DropItemData> shown;
  const bool areMany = data_.Taken.size() > Outside;
  for (const EquipItemData& piece : data_.Taken) {
    const auto same = areMany ? std::ranges::find(shown, piece.EquipId, &DropItemData::DropId) : shown.end();
    same == shown.end() ? shown.push_back({piece.EquipId, 1}) : void(++same->DropCount);
  }
  std::ranges::stable_sort(shown, std::greater(), &DropItemData::DropCount);
  shown.resize(std::min(shown.size(), Outside + Inside));
  const size_t outside = std::min(shown.size(), Outside), inside = shown.size() - outside;
  const float outerRadius = 170 + 23 * float(outside), innerRadius = 190;
  for (size_t i = 0; i < shown.size(); ++i) {
    const bool isOutside = i < outside;
    const float angle = glm::radians(360.f) * float(isOutside ? i : i - outside) / float(isOutside ? outside : inside);
    const vec2 place = (isOutside ? outerRadius : innerRadius) * vec2(std::sin(angle), std::cos(angle));
    AddContent(m_listen->object(), *RewardOne, shown[i]).object().rect()->setAnchored(place);
  }
}

void EquipAllCombineUpUIPanelCtrl::OnAnimatorEvent(Object*, std::string name) {
  if (name == "PlayEffect") {
    ShowMergeEffect(*Effect, data_.EquipList.front().GetQuality());
  } else if (name == "ShowEquip") {
    show_ = start(ShowEquips());
  }
}

Routine EquipAllCombineUpUIPanelCtrl::ShowEquips() {
  TitleText->setActive(true);
  const Curve* growth = CsvAssistant::GetCurve(4);
  const int count = int(data_.EquipList.size());
  EquipsIconParent->setHeight(LineHeight * float((count + Columns - 1) / Columns) + 20);
  for (int shown = 1; shown <= count; ++shown) {
    const int id = data_.EquipList[size_t(shown - 1)].EquipId;
    AddContent(EquipsIconParent->object(), *RewardOne, {id, 1}).PlayScaleAnim(growth ? *growth : Curve(), 0.2f);
    SoundManager::Instance().PlayUI(Const::Sound::UICommon_RewardShow);
    const int lines = shown / Columns;
    if (shown % Columns == 0 && lines >= VisibleLines && shown < count) {  // makes room for the next line
      const float up = LineHeight * float(lines + 1 - VisibleLines);
      sequence().append(moveAnchoredY(EquipsIconParent, up, 0.12f)).real();
    }
    co_await realSeconds(FromPieceToPiece);
  }
  tapToCloseCtrl->Show(true);
}

void EquipAllCombineUpUIPanelCtrl::OnClose() {
  show_.stop();
  if (const auto closed = std::exchange(data_, {}).OnClose) closed();
}

}  // namespace
}  // namespace game
