// What "merge all" has made: pieces whirl into a flash, and out of it come the new ones, the best first. Opened with an
// EquipAllCombineUpData.
#include <algorithm>
#include <tuple>

#include "engine/anim/sequence.h"
#include "engine/base/random.h"
#include "game/data/constants.h"
#include "game/framework/glog.h"
#include "game/localisation/language_manager.h"
#include "game/panels/ui_base.h"
#include "game/sound/sound_manager.h"
#include "game/tables/equip.h"
#include "game/tables/stats.h"
#include "game/ui/features/equip/equip_combine.h"
#include "game/ui/features/rewards/props_info.h"
#include "game/ui/features/rewards/tap_to_close_ctrl.h"

namespace game {

namespace {

constexpr int Columns = 4;
constexpr float LineHeight = 240;                          // as the layout has it
constexpr float FromPieceToPiece = 0.1f, LongestShow = 4;  // seconds; the latter however many there are

class EquipAllCombineUpUIPanelCtrl : public UIBase {
 public:
  static void describe(Fields<EquipAllCombineUpUIPanelCtrl>& f);
  void OnInit() override;
  void OnShow() override;
  void OnClose() override;

 private:
  void OnAnimatorEvent(Object*, std::string name);
  Routine ShowEquips();

  Ref<Object> TitleText;
  Ref<Rect> EquipsIconParent;
  Ref<RewardItemCtrl> RewardOne;                     // copied for each
  std::vector<Ref<EquipOneCtrl>> m_combineShowList;  // that whirl
  Ref<Clips> m_listen;
  Ref<Object> Effect;
  Ref<TapToCloseCtrl> tapToCloseCtrl;

  EquipAllCombineUpData data;
  Run show;
};

AT_START(registerComponent<EquipAllCombineUpUIPanelCtrl>("EquipAllCombineUpUIPanelCtrl"));

// Ordinary ones: only to look at.
EquipItemData anyPiece() {
  static const std::vector<int> ids = [] {
    std::vector<int> all;
    for (const EquipCfgRow& row : CsvAssistant::GetEquipCfgCsv().GetTable()) {
      if (row.quality <= 3 && row.rank == 0) all.push_back(row.id);
    }
    return all;
  }();
  return ExamplePiece(ids[size_t(chance().pick(0, int(ids.size())))]);
}

void EquipAllCombineUpUIPanelCtrl::describe(Fields<EquipAllCombineUpUIPanelCtrl>& f) {
  f.also<UIBase>().need(FIELDS(EquipAllCombineUpUIPanelCtrl, TitleText, EquipsIconParent, RewardOne, m_combineShowList,
                               m_listen, Effect, tapToCloseCtrl));
}

void EquipAllCombineUpUIPanelCtrl::OnInit() {
  m_listen->onEvent = Delegate<Object*, std::string>::to<&EquipAllCombineUpUIPanelCtrl::OnAnimatorEvent>(this);
  tapToCloseCtrl->OnClose = Delegate<>::to<&UIBase::CloseSelf>(this);
}

void EquipAllCombineUpUIPanelCtrl::OnShow() {
  TitleText->setActive(false);
  Effect->setActive(false);
  tapToCloseCtrl->Show(false);
  if (const auto* given = Data<EquipAllCombineUpData>()) data = *given;
  if (data.EquipList.empty()) {
    GLog::LogError("EquipALlCombineUpUIPanelCtrl has nothing to show");
    return CloseSelf();
  }
  const auto key = [](const EquipItemData& piece) {
    return std::tuple(-piece.GetQuality(), piece.IsWorn(), -piece.Level, piece.GetWearType(), piece.EquipId);
  };
  std::ranges::stable_sort(data.EquipList, {}, key);
  for (const auto& piece : m_combineShowList) {
    piece->Init(anyPiece());
    piece->SetButtonEnable(false);
  }
}

void EquipAllCombineUpUIPanelCtrl::OnAnimatorEvent(Object*, std::string name) {
  if (name == "PlayEffect") {
    ShowMergeEffect(*Effect, data.EquipList.front().GetQuality());
  } else if (name == "ShowEquip") {
    show = start(ShowEquips());
  }
}

Routine EquipAllCombineUpUIPanelCtrl::ShowEquips() {
  TitleText->setActive(true);
  const int count = int(data.EquipList.size()), lines = (count + Columns - 1) / Columns;
  const float view = EquipsIconParent->object().parent()->rect()->area().w,
              pause = std::min(FromPieceToPiece, LongestShow / float(count));
  for (int i = 0; i < count; ++i) {
    AddContent(EquipsIconParent->object(), *RewardOne, {data.EquipList[size_t(i)].EquipId, 1}).PlayScaleAnim(0.2f);
    SoundManager::Instance().PlayUI(Const::Sound::UICommon_RewardShow);
    const int done = (i + 1) / Columns;
    if ((i + 1) % Columns == 0 && done < lines) {  // makes room for the next line
      const float up = std::max(LineHeight * float(done + 1) - view, 0.f);
      sequence().append(moveAnchoredY(EquipsIconParent, up, 0.12f)).real();
    }
    co_await realSeconds(pause);
  }
  tapToCloseCtrl->Show(true);
}

void EquipAllCombineUpUIPanelCtrl::OnClose() {
  show.stop();
  if (const auto closed = std::exchange(data, {}).OnClose) closed();
}

}  // namespace
}  // namespace game
