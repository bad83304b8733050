// The chances of the two pieces that a parcel features, and of each quality. Open it with the parcel's activity id; see
// game/features/shop/up_boxes.h.
#include "game/features/shop/up_boxes.h"
#include "game/localisation/language_manager.h"
#include "game/panels/ui_base.h"
#include "game/ui/features/equip/equip_one_ctrl.h"

namespace game {

namespace {

std::string percent(float rate) { return LanguageManager::Instance().FormatShare(rate); }

class UpBoxRatePanelNewCtrl : public UIBase {
 public:
  static void describe(Fields<UpBoxRatePanelNewCtrl>& f) {
    f.also<UIBase>().need(FIELDS(UpBoxRatePanelNewCtrl, CloseBtn, CloseMask, UpRate, Equips, Rates));
  }

  void OnInit() override { CloseBtn->onClick = CloseMask->onClick = Delegate<>::to<&UIBase::CloseSelf>(this); }
  void OnShow() override {
    const int* activity = Data<int>();
    const UpBoxDataManager& boxes = UpBoxDataManager::Instance();
    const std::vector<EquipItemData> pieces = boxes.GetUpEquipItems(activity ? *activity : 0);
    // Each cell needs a piece, so with too few the panel closes before it fills any. Surplus
    // pieces are ignored, as the loop below counts cells.
    if (pieces.size() < Equips.size()) return CloseSelf();
    for (size_t i = 0; i < Equips.size(); ++i) {
      Equips[i]->Init(pieces[i]);
      // Here the cells only display a piece, so a tap on one must do nothing.
      Equips[i]->SetButtonEnable(false);
    }
    UpRate->set(percent(boxes.GetUpRates(*activity)[1]));
    const std::vector<float> rates = UpBoxDataManager::GetRates(*activity);
    // Reads the rates from the back, because the texts start with the best quality: of five rates,
    // Rates[0] shows rates[4] and Rates[4] shows rates[0]. There must be at least as many rates as
    // texts, or the index would run below zero.
    for (size_t i = 0; i < Rates.size(); ++i) Rates[i]->set(percent(rates[rates.size() - 1 - i]));
  }

 private:
  Ref<ButtonCtrl> CloseBtn, CloseMask;
  Ref<Text> UpRate;
  std::vector<Ref<EquipOneCtrl>> Equips;
  std::vector<Ref<Text>> Rates;  // best quality first
};

AT_START(registerComponent<UpBoxRatePanelNewCtrl>("UpBoxRatePanelNewCtrl"));

}  // namespace
}  // namespace game
