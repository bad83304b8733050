// Takes over an account from another device by its code, after the player has confirmed twice.
//
// The game's own server only serves this device, so it doesn't accept codes from others.
#include "engine/app/device.h"
#include "engine/ui/controls.h"
#include "game/data/user_data.h"
#include "game/data/vek_game.h"
#include "game/panels/ui_manager.h"
#include "game/panels/widgets/button_ctrl.h"

namespace game {

namespace {

class TransferDataBoardCtrl : public Component {  // the button that opens it; hidden once an account was transferred
 public:
  static void describe(Fields<TransferDataBoardCtrl>& f) { f.need(FIELDS(TransferDataBoardCtrl, TransferBtnCtrl)); }

 protected:
  void created() override {
    const GameDataUser* user = VekGame::User();  // null in tools that draw layouts
    object().setActive(!user || !user->UserInfo.TransferBoardHidden);
    TransferBtnCtrl->onClick =
        Delegate<>::with(this, [] { UIManager::Instance().OpenUI(WindowID::TransferDataPanel); });
  }

 private:
  Ref<ButtonCtrl> TransferBtnCtrl;
};

class TransferDataPanelCtrl : public UIBase {
 public:
  static void describe(Fields<TransferDataPanelCtrl>& f) {
    f.also<UIBase>().need(FIELDS(TransferDataPanelCtrl, CodeInput, PasteBtn, CancelBtn, TransferBtn, SureToTransfer,
                                 SureMask, TransferSurePanelCancelBtn, TransferSureBtn, TransferResult, ResultBtn));
  }

  void OnInit() override {
    CancelBtn->onClick = Delegate<>::to<&UIBase::CloseSelf>(this);
    PasteBtn->onClick = Delegate<>::with(this, [this] {
      CodeInput->text = clipboard().substr(0, size_t(CodeInput->limit));
      Check();
    });
    CodeInput->onChange = Delegate<std::string>::with(this, [this](const std::string&) { Check(); });
    TransferBtn->onClick = shows(SureToTransfer, true);
    SureMask->onClick = TransferSurePanelCancelBtn->onClick = shows(SureToTransfer, false);
    TransferSureBtn->onClick = Delegate<>::with(this, [this] {
      SureToTransfer->setActive(false);
      TransferResult->setActive(true);
    });
    ResultBtn->onClick = shows(TransferResult, false);
  }
  void OnShow() override {
    CodeInput->text = "";
    SureToTransfer->setActive(false);
    TransferResult->setActive(false);
    Check();
  }

 private:
  Delegate<> shows(const Ref<Object>& part, bool show) {
    return Delegate<>::with(this, [part, show] { part->setActive(show); });
  }
  void Check() { TransferBtn->SetEnable(!CodeInput->text->empty()); }

  Ref<Input> CodeInput;
  Ref<ButtonCtrl> PasteBtn, CancelBtn, TransferBtn;
  Ref<Object> SureToTransfer, TransferResult;
  Ref<ButtonCtrl> SureMask, TransferSurePanelCancelBtn, TransferSureBtn, ResultBtn;
};

AT_START(registerComponent<TransferDataBoardCtrl>("TransferDataBoardCtrl") &&
         registerComponent<TransferDataPanelCtrl>("TransferDataPanelCtrl"));

}  // namespace
}  // namespace game
