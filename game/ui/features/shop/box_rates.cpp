// The chances of each piece of equipment in a box. Open it with the number of the box, which is the type in the Rate
// table.
#include "game/localisation/language_manager.h"
#include "game/panels/ui_base.h"
#include "game/panels/widgets/button_ctrl.h"
#include "game/panels/widgets/infinity_scroll_group.h"
#include "game/tables/equip.h"
#include "game/tables/item.h"
#include "game/tables/stats.h"

namespace game {

namespace {

// Lists what a box can contain, with the chance of each piece. OnShow takes the box number from
// the window's data and gathers the matching rows of the rate table. The scroller then asks for
// rows by index through the callback from OnInit, and each cell looks up name and colour in the
// equipment tables. Title and visible cells are written again when the language changes.
const std::map<int, int> titles{{1, 203}, {2, 206},  {3, 305}, {4, 459},
                                {5, 305}, {6, 1701}, {7, 1701}};  // text ids by box

class UpBoxRateListItemCtrl : public Component {
 public:
  static void describe(Fields<UpBoxRateListItemCtrl>& f) { f.need(FIELDS(UpBoxRateListItemCtrl, textName, textRate)); }
  void SetData(const RateRow& row) {
    // The row is used without a check, because OnShow lets only pieces through that the equipment
    // table knows.
    const EquipCfgRow& piece = *CsvAssistant::GetEquipCfgCsv().GetRowByKey(row.equip_id);
    const ColorQualityRow* colours = CsvAssistant::GetColorQualityCsv().GetRowByKey(piece.quality);
    textName->set(say(piece.NameId));
    // Without a row for the quality the text keeps its present colour; an unreadable colour
    // becomes the default one.
    if (colours) textName->colour = parseColour(colours->colorNum).value_or(Colour());
    textRate->set(LanguageManager::Instance().FormatShare(row.rate_display));
  }

 private:
  Ref<Text> textName, textRate;
};

class UpBoxRatePanelCtrl : public UIBase {
 public:
  static void describe(Fields<UpBoxRatePanelCtrl>& f) {
    f.also<UIBase>().need(FIELDS(UpBoxRatePanelCtrl, buttonClose, textTitle, scroller, cellItem));
  }
  void OnInit() override {
    buttonClose->onClick = Delegate<>::to<&UIBase::CloseSelf>(this);
    scroller->RegUpdateCallback(Delegate<int, UpBoxRateListItemCtrl*>::with(
        this, [this](int i, UpBoxRateListItemCtrl* cell) { cell->SetData(*rows_[size_t(i)]); }));
  }
  void OnShow() override {
    constexpr int Seen = 14;
    const int* given = Data<int>();
    // Without a number the box is 0, which has no entry in titles, so the title stays empty.
    box_ = given ? *given : 0;
    rows_.clear();
    for (const RateRow& row : CsvAssistant::GetRateCsv().GetTable()) {
      if (row.type == box_ && CsvAssistant::GetEquipCfgCsv().GetRowByKey(row.equip_id)) rows_.push_back(&row);
    }
    // The rows must be complete by now: their number goes to the scroller, and its callback reads
    // them by index.
    scroller->Init(Seen, int(rows_.size()), &cellItem->object());
    scroller->ScrollToItem(0);
  }
  void OnLanguageChange() override {
    const auto title = titles.find(box_);
    textTitle->set(title == titles.end() ? "" : say(title->second));
    scroller->RefreshAll();
  }

 private:
  Ref<ButtonCtrl> buttonClose;
  Ref<Text> textTitle;
  Ref<InfinityScrollGroup> scroller;
  Ref<UpBoxRateListItemCtrl> cellItem;  // copied for each visible row
  // Points into the rate table instead of copying, so the table must outlive the open window.
  std::vector<const RateRow*> rows_;
  int box_ = 0;
};

AT_START(registerComponent<UpBoxRateListItemCtrl>("UpBoxRateListItemCtrl") &&
         registerComponent<UpBoxRatePanelCtrl>("UpBoxRatePanelCtrl"));

}  // namespace
}  // namespace game
