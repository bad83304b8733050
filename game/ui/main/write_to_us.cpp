/*
 * Takes the player's feedback in one of two ways: a web page if an address is configured,
 * otherwise a panel that writes the text to letters.txt. Either way, once the page is open or the
 * letter is stored, OfferToCopy shows a pop-up from which CopyText puts the address or the file's
 * path on the clipboard. The panel is registered at start, which has to happen before WriteToUs
 * can open it.
 */
#include "game/ui/main/write_to_us.h"

#include "engine/app/device.h"
#include "engine/base/files.h"
#include "engine/ui/controls.h"
#include "game/files/file_utils.h"
#include "game/framework/times.h"
#include "game/localisation/language_manager.h"
#include "game/net/network_global_define.h"
#include "game/panels/show_tips.h"
#include "game/panels/ui_base.h"
#include "game/panels/ui_manager.h"
#include "game/panels/web_view.h"
#include "game/panels/widgets/button_ctrl.h"
#include "game/tables/constants.h"

namespace game {

namespace {

class WriteToUsPanel : public UIBase {
 public:
  static void describe(Fields<WriteToUsPanel>& f) {
    f.also<UIBase>().need(FIELDS(WriteToUsPanel, KeepButton, CloseButton, MaskButton, Letter));
  }
  void OnInit() override {
    // Closing doesn't clear the text; only Keep does, after storing it.
    CloseButton->onClick = MaskButton->onClick = Delegate<>::to<&UIBase::CloseSelf>(this);
    KeepButton->onClick = Delegate<>::to<&WriteToUsPanel::Keep>(this);
    Letter->onChange = Delegate<std::string>::with(this, [this](const std::string&) { Check(); });
  }
  void OnShow() override {  // restores an unfinished letter
    Letter->focus();
    // The button has to match the restored text before the player has changed anything.
    Check();
  }
  void OnLanguageChange() override { Letter->hint = say("FeedBack_Hint"); }

 private:
  // Spaces alone don't make a letter, so the button stays off for them.
  void Check() { KeepButton->SetEnable(Letter->text->find_first_not_of(' ') != std::string::npos); }

  void Keep() {
    const std::filesystem::path file = dataFolder() / "letters.txt";
    const std::string day = Utils::NormalizeTimestamp0(Utils::GetLocalTime());
    if (!FileUtils::CreateWriteFile(file, day + ", " + facts().version + "\n" + *Letter->text + "\n", false)) {
      // The panel stays open with its text, so that the player can try again.
      return GameUtils::Tips::ShowTipsInfo(say("Tips_DiskFull"));
    }
    Letter->text = "";
    CloseSelf();
    OfferToCopy(say("SettingLeaderBoardEnable"), say("FeedBack_Kept"), file.string());
  }

  Ref<ButtonCtrl> KeepButton, CloseButton, MaskButton;
  Ref<Input> Letter;
};

AT_START(registerComponent<WriteToUsPanel>("WriteToUsPanel"));

}  // namespace

void WriteToUs() {
  const std::string page = NetworkGlobalDefine::PageUrl(Const::Url::FeedBack_Url);
  if (page.empty()) {
    UIManager::Instance().OpenUI(WindowID::WriteToUsPanel);
    return;
  }
  // The callback keeps its own copy of the address, as it may run after this function has
  // returned.
  GameUtils::UI::OpenFeedBackWebView(page, [page](bool isOpen) {
    if (isOpen) OfferToCopy(say("SettingLeaderBoardEnable"), say("OpenPage_Content"), page);
  });
}

void CopyText(std::string_view text) {
  setClipboard(text);
  GameUtils::Tips::Show(ETips::Tips_CopySuccessfully);
}

void OfferToCopy(std::string title, const std::string& about, std::string text) {
  UIManager::Instance().ShowPopCommon(
      {.Title = std::move(title), .Content = about + "\n" + text, .SureText = say("Tips_Copy_Id"), .OnOk = [text] {
         CopyText(text);
       }});
}

}  // namespace game
