// The common dialog: a notice, a question or an offer. UIManager::ShowPopCommon() opens it with a PopCommonData.
#include "game/framework/glog.h"
#include "game/localisation/language_manager.h"
#include "game/panels/pop_data.h"
#include "game/panels/ui_base.h"
#include "game/panels/widgets/mark.h"
#include "game/ui/features/rewards/reward_item_ctrl.h"

namespace game {

namespace {

// Answers come back through the callbacks in PopCommonData. A button runs its callback and closes
// the dialog; OnClosed runs in OnClose(), whichever button was used.
class PopCommonUIPanelCtrl : public UIBase {
 public:
  static void describe(Fields<PopCommonUIPanelCtrl>& f) {
    f.also<UIBase>()
        .need(FIELDS(PopCommonUIPanelCtrl, Text_Title, Text_Content, SimpleRoot, FullRoot, Button_OK, Button_Close,
                     Button_Sure, Button_Cancel, Text_Btn_OK, Text_Btn_Sure, Text_Btn_Cancel, TextBtnOKCost,
                     RewardItem))
        .maybe(FIELDS(PopCommonUIPanelCtrl, Button_Mask));
  }
  void OnInit() override {
    // Takes a pointer to the member, not the callback itself. Answer() looks it up in data_ at the
    // time of the click, so the handlers set here once serve whatever data a later OnShow()
    // brings.
    const auto answers = [this](std::function<void()> PopCommonData::*action) {
      return Delegate<>::with(this, [this, action] { Answer(action); });
    };
    Button_OK->onClick = Button_Sure->onClick = answers(&PopCommonData::OnOk);
    Button_Cancel->onClick = answers(&PopCommonData::OnCancel);
    Button_Close->onClick = answers(&PopCommonData::OnCloseButton);
    // The mask is optional in the layout, so this must stay the last step, or the lines after it
    // would be skipped without one.
    if (!Button_Mask) return;
    Button_Mask->onClick = Delegate<>::with(this, [this] {
      if (data_.MaskCloses) Answer(&PopCommonData::OnCloseButton);
    });
  }
  void OnShow() override {
    const PopCommonData* given = Data<PopCommonData>();
    if (!given) return GLog::LogError("PopWindow OnShow mData == null");
    // The dialog keeps its own copy, which the button handlers and the labels read later.
    data_ = *given;
    Text_Title->set(data_.Title);
    Text_Content->set(data_.Content);
    // An item takes the place of the text: one of the two is visible, not both.
    Text_Content->object().setActive(!data_.Item);
    RewardItem->object().setActive(bool(data_.Item));
    if (data_.Item) RewardItem->SetData(*data_.Item);
    Button_Close->object().setActive(data_.ShowCloseButton);
    SimpleRoot->setActive(!data_.TwoButtons);
    SimpleRoot->get<OnPurpose>()->setEnabled(bool(data_.Cost));
    FullRoot->setActive(data_.TwoButtons);
    FullRoot->get<OnPurpose>()->setEnabled(data_.IsFinal);
    Text_Btn_OK->object().setActive(!data_.Cost);
    TextBtnOKCost->object().parent()->setActive(bool(data_.Cost));
    // The lines below read the value in Cost, which must exist.
    if (!data_.Cost) return;
    TextBtnOKCost->SetCurrencyType(data_.CostCurrency);
    TextBtnOKCost->SetValue(*data_.Cost);
    TextBtnOKCost->UseTextRed();
  }
  // Texts given by the caller stay as they are; an empty one falls back to the translated default.
  // Both OK and Sure use SureText, as they belong to different layouts of the same answer.
  void OnLanguageChange() override {
    const auto label = [](Text& text, const std::string& given, const char* otherwise) {
      text.set(given.empty() ? say(otherwise) : given);
    };
    label(*Text_Btn_OK, data_.SureText, "Tips_OK");
    label(*Text_Btn_Sure, data_.SureText, "Tips_Sure");
    label(*Text_Btn_Cancel, data_.CancelText, "Tips_Cancel");
  }
  void OnClose() override {
    // Empties data_ before the call, so that the callback can't run twice and new data set during
    // it isn't wiped afterwards.
    if (const auto closed = std::exchange(data_, {}).OnClosed) closed();
  }

 private:
  void Answer(std::function<void()> PopCommonData::*action) {
    // Works on a copy of the callback, which stays alive even if data_ changes during the call. An
    // empty callback just closes the dialog.
    if (const auto act = data_.*action) act();
    CloseSelf();
  }

  Ref<ButtonCtrl> Button_Mask;  // the area around the dialog
  Ref<Text> Text_Title, Text_Content;
  Ref<Object> SimpleRoot, FullRoot;  // contain the single button, and the two buttons
  Ref<ButtonCtrl> Button_OK, Button_Close, Button_Sure, Button_Cancel;
  Ref<Text> Text_Btn_OK, Text_Btn_Sure, Text_Btn_Cancel;
  Ref<GoldTextCtrl> TextBtnOKCost;  // the price on the button
  Ref<RewardItemCtrl> RewardItem;
  PopCommonData data_;
};

AT_START(registerComponent<PopCommonUIPanelCtrl>("PopCommonUIPanelCtrl"));

}  // namespace
}  // namespace game
