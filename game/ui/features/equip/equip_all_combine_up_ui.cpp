// The result of "merge all": simple pieces swirl into a flash, and the new ones come out, best first. Open it with an
// EquipAllCombineUpData.
#include <algorithm>
#include <tuple>

#include "engine/anim/sequence.h"
#include "engine/base/random.h"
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
  void PlaceSwirl();
  void OnAnimatorEvent(Object*, std::string name);
  Routine ShowEquips();

  Ref<Object> TitleText;
  Ref<Rect> EquipsIconParent;
  Ref<RewardItemCtrl> RewardOne;  // copied for each piece
  Ref<Clips> m_listen;            // contains the swirl
  Ref<Object> Effect;
  Ref<TapToCloseCtrl> tapToCloseCtrl;

  // Filled by OnShow, put in order there, and emptied by OnClose. The clip events and ShowEquips
  // read it in between.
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
  // Without data the list stays as OnClose left it, which is empty, so the page closes itself just
  // below. OnAnimatorEvent needs that check, since it takes the front of the list.
  if (const auto* given = Data<EquipAllCombineUpData>()) data_ = *given;
  if (data_.EquipList.empty()) {
    GLog::LogError("EquipALlCombineUpUIPanelCtrl has nothing to show");
    return CloseSelf();
  }
  // Quality and level are negated so that higher values sort first. False sorts before true, so of
  // two pieces of equal quality the one not worn comes first, even at a lower level. Body part and
  // id settle the remaining ties.
  const auto key = [](const EquipItemData& piece) {
    return std::tuple(-piece.GetQuality(), piece.IsWorn(), -piece.Level, piece.GetWearType(), piece.EquipId);
  };
  std::ranges::stable_sort(data_.EquipList, {}, key);
  PlaceSwirl();
}

// A ring of any simple pieces, whichever the player has merged.
void EquipAllCombineUpUIPanelCtrl::PlaceSwirl() {
  constexpr int Pieces = 10, Best = 3;
  constexpr float Radius = 400;
  std::vector<int> simple;
  for (const EquipCfgRow& row : CsvAssistant::GetEquipCfgCsv().GetTable()) {
    if (row.quality <= Best && row.rank == 0) simple.push_back(row.id);
  }
  for (int i = 0; i < Pieces; ++i) {
    // Sine gives x and cosine gives y, so piece 0 sits at (0, 400), piece 1 is turned by 36
    // degrees, to about (235, 324), and piece 5 is opposite the first at (0, -400).
    const float angle = glm::radians(360.f) * float(i) / float(Pieces);
    const int id = simple[size_t(chance().pick(0, int(simple.size())))];
    RewardItemCtrl& piece = AddContent(m_listen->object(), *RewardOne, {id, 1});
    piece.object().rect()->setAnchored(Radius * vec2(std::sin(angle), std::cos(angle)));
  }
}

// The clip sets the timing of the rest of the page. The flash takes the colour of the front piece,
// which has the best quality after the sort in OnShow.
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
  // Rounds up to whole lines: 9 pieces give (9 + 3) / 4 = 3 lines and a height of 3 * 240 + 20 =
  // 740.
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
  // The data is emptied before the callback runs, so a second close finds no callback to call, and
  // whatever the callback opens meets a page that is already reset.
  if (const auto closed = std::exchange(data_, {}).OnClose) closed();
}

}  // namespace
}  // namespace game
