#include "game/ui/features/rewards/pop_common_ui.h"

#include "game/framework/glog.h"
#include "game/localisation/language_manager.h"

namespace game {

namespace {

const bool known = registerComponent<PopCommonUIPanelCtrl>("PopCommonUIPanelCtrl");

}  // namespace

void PopCommonUIPanelCtrl::describe(Fields<PopCommonUIPanelCtrl>& f) {
  using Panel = PopCommonUIPanelCtrl;
  f.also<UIBase>().maybe("Button_Mask", &Panel::Button_Mask).need("Text_Title", &Panel::Text_Title);
  f.need("Text_Content", &Panel::Text_Content)
      .need("SimpleRoot", &Panel::SimpleRoot)
      .need("FullRoot", &Panel::FullRoot);
  f.need("Button_OK", &Panel::Button_OK).need("Button_Close", &Panel::Button_Close);
  f.need("Button_Sure", &Panel::Button_Sure).need("Button_Cancel", &Panel::Button_Cancel);
  f.need("Text_Btn_OK", &Panel::Text_Btn_OK).need("Text_Btn_Sure", &Panel::Text_Btn_Sure);
  f.need("Text_Btn_Cancel", &Panel::Text_Btn_Cancel).need("TextBtnOKCost", &Panel::TextBtnOKCost);
  f.need("RewardItem", &Panel::RewardItem);
}

void PopCommonUIPanelCtrl::OnInit() {
  const auto answers = [this](std::function<void()> PopCommonData::*action) {
    return Delegate<>::with(this, [this, action] { Answer(action); });
  };
  Button_OK->onClick = Button_Sure->onClick = answers(&PopCommonData::OnOk);
  Button_Cancel->onClick = answers(&PopCommonData::OnCancel);
  Button_Close->onClick = answers(&PopCommonData::OnCloseButton);
  if (!Button_Mask) return;
  Button_Mask->onClick = Delegate<>::with(this, [this] {
    if (mData.MaskCloses) Answer(&PopCommonData::OnCloseButton);
  });
}

void PopCommonUIPanelCtrl::Answer(std::function<void()> PopCommonData::*action) {
  if (!IsOpen()) return;  // another button was faster
  if (const auto act = mData.*action) act();
  CloseSelf();
}

void PopCommonUIPanelCtrl::OnShow() {
  const PopCommonData* given = Data<PopCommonData>();
  if (!given) return GLog::LogError("PopWindow OnShow mData == null");
  mData = *given;
  Text_Title->set(mData.Title);
  Text_Content->set(mData.Content);
  Text_Content->object().setActive(!mData.Item);
  RewardItem->object().setActive(bool(mData.Item));
  if (mData.Item) RewardItem->SetData(*mData.Item);
  Button_Close->object().setActive(mData.ShowCloseButton);
  SimpleRoot->setActive(!mData.TwoButtons);
  FullRoot->setActive(mData.TwoButtons);
  Text_Btn_OK->object().setActive(!mData.Cost);
  TextBtnOKCost->object().setActive(bool(mData.Cost));
  if (!mData.Cost) return;
  TextBtnOKCost->SetCurrencyType(mData.CostCurrency);
  TextBtnOKCost->SetValue(*mData.Cost);
  TextBtnOKCost->UseTextRed();
}

void PopCommonUIPanelCtrl::OnLanguageChange() {
  const auto say = [](Text& text, const std::string& given, const char* otherwise) {
    text.set(given.empty() ? LanguageManager::Instance().GetLanguageByTID(otherwise) : given);
  };
  say(*Text_Btn_OK, mData.SureText, "Tips_OK");
  say(*Text_Btn_Sure, mData.SureText, "Tips_Sure");
  say(*Text_Btn_Cancel, mData.CancelText, "Tips_Cancel");
}

void PopCommonUIPanelCtrl::OnClose() {
  if (const auto closed = std::exchange(mData, {}).OnClosed) closed();
}

}  // namespace game
