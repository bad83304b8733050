// Settings, help, and deleting the account.
//
// Sound and music can also be changed in a battle's pause panel, so the values are read each time this panel opens.
#include <functional>

#include "engine/app/device.h"
#include "game/data/player_prefs.h"
#include "game/data/user_data.h"
#include "game/data/vek_game.h"
#include "game/features/mail/remote_config_loader.h"
#include "game/framework/app_build_config.h"
#include "game/framework/services.h"
#include "game/localisation/language_manager.h"
#include "game/net/network_global_define.h"
#include "game/net/network_manager.h"
#include "game/panels/show_tips.h"
#include "game/panels/ui_base.h"
#include "game/panels/ui_manager.h"
#include "game/panels/web_view.h"
#include "game/panels/widgets/drop_down_list_ctrl.h"
#include "game/panels/widgets/ui_line_ctrl.h"
#include "game/services/device/quality_manager.h"
#include "game/sound/sound_manager.h"
#include "game/tables/constants.h"

namespace game {

namespace {

// Builds the settings window out of two reusable parts, a switch and a drop-down menu, and hands
// each a callback that writes the new value to its manager. The panel wires its buttons and fills
// the menus once in OnInit, reads the current values in OnShow and composes its texts in
// OnLanguageChange. A menu knows its entries only by index, so the order of the entries has to be
// that of the manager's list. Deleting the account is a chain of queued questions, which starts at
// the panel's button or, from the second question on, in the separate window.
std::string playerId() { return std::to_string(VekGame::User()->AccountInfo.UserID); }

// The result is also the name of the menu entry for scripts: level 2 gives "MainSetting_Quality_2"
// for both.
std::string nameOf(int quality) { return "MainSetting_Quality_" + std::to_string(quality); }  // the key of its text

void copyText(std::string_view text) {
  setClipboard(text);
  GameUtils::Tips::Show(ETips::Tips_CopySuccessfully);
}

// Opens the page on the web if this build has a host, otherwise the built-in text. The game can't know whether a
// browser has opened, so the address is also shown for copying.
Delegate<> reads(Component* owner, std::string_view title, std::string_view url, const Ref<Object>& own) {
  // The capture copies the two views but not their characters, so title and url must refer to text
  // that outlives the button, like the literals and constants that OnInit passes. The address
  // itself is put together at each press.
  return Delegate<>::with(owner, [=] {
    const std::string page = NetworkGlobalDefine::PageUrl(url);
    if (page.empty()) return own->setActive(true);
    openPage(page);
    // The dialog may be answered long after this function has returned, so OnOk holds its own copy
    // of the address.
    UIManager::Instance().ShowPopCommon({.Title = say(title),
                                         .Content = say("OpenPage_Content") + "\n" + page,
                                         .SureText = say("Tips_Copy_Id"),
                                         .OnOk = [page] { copyText(page); }});
  });
}

// Asks three times in a row before deleting the account. Each question waits in the queue until the previous one has
// closed.
void askToDelete(int question) {
  // The number of the question is part of its text keys, from Delete_Tips_Name1 to
  // Delete_Tips_Name3. A further question needs texts of its own as well as a higher number here.
  constexpr int Last = 3;
  const std::string number = std::to_string(question);
  // Only OnOk gets a handler below. Cancelling therefore queues nothing more, and the chain ends
  // there.
  PopCommonData dialog{.Title = say("Delete_Tips_Name" + number),
                       .Content = say("Delete_Tips_Info" + number, playerId()),
                       .SureText = say("Delete_Tips_Button2"),
                       .CancelText = say("Delete_Tips_Button1"),
                       .ShowCloseButton = false,
                       .TwoButtons = true,
                       .IsFinal = true,
                       .MaskCloses = false};
  // Question 1 leads to 2 and 2 to 3. At 3 the comparison fails and the request goes out, so
  // nothing reaches the server before the last consent. Signing in again waits for the first of
  // the two callbacks.
  dialog.OnOk = [question] {
    if (question < Last) return askToDelete(question + 1);
    NetworkManager::DeleteAccount([] { services().signInAgain(); }, [](int) {});
  };
  // The dialog is moved away here, so OnOk has to be set before this line.
  UIManager::Instance().TryOpenPopDelay({.WindowId = WindowID::PopListCommonUIPanel, .Data = std::move(dialog)});
}

// The first of these questions as a separate window. Only developers can open it.
class IOSUnregistUIPanelCtrl : public UIBase {
 public:
  static void describe(Fields<IOSUnregistUIPanelCtrl>& f) {
    f.also<UIBase>().need(FIELDS(IOSUnregistUIPanelCtrl, buttonSure, buttonCancel, Info));
  }
  void OnInit() override {
    buttonCancel->onClick = Delegate<>::to<&UIBase::CloseSelf>(this);
    // This window stands for question 1, so the chain goes on with 2. It closes itself first, to
    // make room for the queued dialog.
    buttonSure->onClick = Delegate<>::with(this, [this] {
      CloseSelf();
      askToDelete(2);
    });
  }
  // Uses the same text as question 1 of the chain, so both ways of asking read alike.
  void OnLanguageChange() override { Info->set(say("Delete_Tips_Info1", playerId())); }

 private:
  Ref<ButtonCtrl> buttonSure, buttonCancel;
  Ref<Text> Info;
};

// The switch keeps the state that it shows, and reports a change only through the callback. It
// doesn't know which setting it stands for.
class MainSettingItemCtrl : public Component {  // a switch
 public:
  static void describe(Fields<MainSettingItemCtrl>& f) {
    f.need(FIELDS(MainSettingItemCtrl, SettingBtn, EnableObjs, DisableObjs));
  }
  // Runs again at each opening of the panel, and replaces both the callback and the state. The
  // final SetEnable only changes the picture: showing a stored value must not write it back.
  void InitData(bool isOn, std::function<void(bool)> onSwitch) {
    changed_ = std::move(onSwitch);
    SettingBtn->onClick = Delegate<>::with(this, [this] {
      // Both lines derive the new value from the old state, so the callback has to come first. If
      // the switch is on, it receives false and then the picture goes off; in the other order it
      // would receive true.
      changed_(!isSettingEnable_);
      SetEnable(!isSettingEnable_);
    });
    SetEnable(isOn);
  }

 private:
  // Shows one of the two objects and hides the other, so they can't both be visible after a call.
  void SetEnable(bool isOn) {
    isSettingEnable_ = isOn;
    EnableObjs->setActive(isOn);
    DisableObjs->setActive(!isOn);
  }

  Ref<ButtonCtrl> SettingBtn;
  Ref<Object> EnableObjs, DisableObjs;  // visible while it is on, or off
  std::function<void(bool)> changed_;
  bool isSettingEnable_ = true;
};

// The index links everything here: entry i, tick i, button i and the number given to the choose
// callback belong together.
class MainSettingListCtrl : public Component {  // a menu
 public:
  static void describe(Fields<MainSettingListCtrl>& f) {
    f.need(FIELDS(MainSettingListCtrl, DropDownList, Current, CopyItem));
  }
  // Each entry has a name for scripts, and shows itself in a text.
  struct Entry {
    std::string name;
    std::function<void(Text&)> show;
  };
  // Meant to be called once for each menu, and before Refresh. The ticks and the copied items are
  // only added to, while the entries are replaced.
  void Init(std::vector<Entry> entries, std::function<void(int)> choose) {
    entries_ = std::move(entries);
    std::vector<Ref<ButtonCtrl>> buttons;
    for (const Entry& entry : entries_) {
      // The copies become siblings of the template in the order of the entries. Each is switched
      // on explicitly, so the template itself can stay hidden.
      Object& item = copy(*CopyItem, CopyItem->parent());
      item.name = entry.name;
      item.setActive(true);
      entry.show(*item.find("Text")->get<Text>());
      ticks_.push_back(item.find("Sign"));
      buttons.push_back(item.get<ButtonCtrl>());
    }
    DropDownList->Init(buttons);
    // The choice takes effect first, then the tick and the caption follow. Both get the index of
    // the tapped item.
    DropDownList->OnItemClick = Delegate<int>::with(this, [this, choose = std::move(choose)](int i) {
      choose(i);
      Refresh(i);
    });
  }
  // The state has to be read before closing, since StepBack needs to know whether this call used
  // up the step.
  bool Close() {  // returns whether it was open
    const bool wasOpen = DropDownList->IsOpen();
    DropDownList->Open(false);
    return wasOpen;
  }
  // Expects an index from 0 to the number of entries less one, as it isn't checked. The entry
  // writes its own text, so the caption looks like the item in the list.
  void Refresh(int current) {
    entries_[size_t(current)].show(*Current);
    for (size_t i = 0; i < ticks_.size(); ++i) ticks_[i]->setActive(int(i) == current);
  }

 private:
  Ref<DropDownListCtrl> DropDownList;
  Ref<Text> Current;
  Ref<Object> CopyItem;
  std::vector<Entry> entries_;
  // Filled in Init, and compared by position in Refresh.
  std::vector<Ref<Object>> ticks_;  // one for each entry
};

class SettingPanelCtrl : public UIBase {
 public:
  static void describe(Fields<SettingPanelCtrl>& f) {
    f.also<UIBase>().need(FIELDS(SettingPanelCtrl, LanguageCtrl, LanguageBtn, MusicBtn, SoundBtn, VibrationBtn,
                                 QualityBtn, FeedBackTitle, Button_FeedBack, Button_PrivacyPolicy,
                                 Button_TermsOfService, deleteAccountBtn, PlayerInfo_, VersionInfo_, ButtonCopy,
                                 ButtonClose, ButtonBackground, ButtonDebug, ButtonCredits, Privacy, Terms, Credits));
  }
  void OnInit() override {
    std::vector<MainSettingListCtrl::Entry> languages, levels;
    for (const LanguageInfo& one : LanguageManager::SupportedLanguages()) {
      // The name is fetched once and kept in the entry, because a language is listed under its own
      // name whatever language is current. The quality levels below pass a key instead of finished
      // words.
      languages.push_back(
          {one.name, [name = LanguageManager::Instance().GetLanguageName(one.type)](Text& text) { text.set(name); }});
    }
    // The index is turned back into a language through the same list that the entries were made
    // from, so that list must keep its order while the panel exists.
    LanguageCtrl->Init(languages, [](int i) {
      LanguageManager::Instance().SetLanguage(LanguageManager::SupportedLanguages()[size_t(i)].type);
    });
    for (const int level : QualityManager::GetSupportQualityList()) {
      levels.push_back({nameOf(level), [level](Text& text) { text.setKey(nameOf(level)); }});
    }
    QualityBtn->Init(levels,
                     [](int i) { QualityManager::SetQuality(QualityManager::GetSupportQualityList()[size_t(i)]); });
    LanguageBtn->onClick = Delegate<>::with(this, [] { UIManager::Instance().OpenUI(WindowID::LanguageUIPanel); });
    Button_FeedBack->onClick = Delegate<>::with(
        this, [] { GameUtils::UI::OpenFeedBackWebView(NetworkGlobalDefine::PageUrl(Const::Url::FeedBack_Url)); });
    Button_PrivacyPolicy->onClick = reads(this, "GDPR_Desc1", Const::Url::PrivacyPolicy_Url, Privacy);
    Button_TermsOfService->onClick = reads(this, "GDPR_Desc2", Const::Url::TermsOfService_Url, Terms);
    deleteAccountBtn->onClick = Delegate<>::with(this, [] {
      // While a request for the main scene is still waiting, another press does nothing. Otherwise
      // each press would add a further first question to the queue.
      if (!UIManager::Instance().HasPopRequest(UIScene::eMain)) askToDelete(1);
    });
    ButtonCopy->onClick = Delegate<>::with(this, [] { copyText(playerId()); });
    ButtonClose->onClick = ButtonBackground->onClick = Delegate<>::to<&UIBase::CloseSelf>(this);
    ButtonDebug->onClick = Delegate<>::with(this, [] { UIManager::Instance().OpenUI(WindowID::SettingDebugUIPanel); });
    ButtonCredits->onClick = Delegate<>::with(this, [this] { Credits->setActive(true); });
  }
  void OnShow() override {
    // A page may still be open from the last visit. It lies above the settings and would cover
    // them.
    for (const Ref<Object>& page : {Privacy, Terms, Credits}) page->setActive(false);
    ButtonDebug->object().setActive(AppBuildConfig::IsDebugBuild());
    SoundManager& sound = SoundManager::Instance();
    MusicBtn->InitData(sound.GetMusicEnable(), [](bool isOn) { SoundManager::Instance().SetMusicEnable(isOn); });
    SoundBtn->InitData(sound.GetSoundEnable(), [](bool isOn) { SoundManager::Instance().SetSoundEnable(isOn); });
    VibrationBtn->InitData(PlayerPrefsMgr::VibrationSetting.Get(),
                           [](bool isOn) { PlayerPrefsMgr::VibrationSetting.Set(isOn); });
    const auto& levels = QualityManager::GetSupportQualityList();
    // The distance from the start of the list is the index of the entry: if the current level is
    // the second in the list, the result is 1.
    QualityBtn->Refresh(int(std::ranges::find(levels, QualityManager::GetCurrentQuality()) - levels.begin()));
    // Tests the same address that the button opens, so a build without a feedback page doesn't
    // offer it.
    Button_FeedBack->object().setActive(!NetworkGlobalDefine::PageUrl(Const::Url::FeedBack_Url).empty());
    const bool hasAccount = VekGame::User()->AccountInfo.UserID != 0;  // otherwise the player has never been online
    PlayerInfo_->object().setActive(hasAccount);
    ButtonCopy->object().setActive(hasAccount);
    // Needs both an account and the permission of the remote configuration, which is looked up
    // anew at each opening.
    deleteAccountBtn->object().setActive(hasAccount && RemoteConfigLoader::Config().IfShowDeleteAccount);
  }
  // Takes back one layer for each call: first an open page, which lies on top, then the language
  // menu, then the quality menu. False means that there was nothing left to close here.
  bool StepBack() override {
    for (const Ref<Object>& page : {Privacy, Terms, Credits}) {
      // The comma discards the result of hiding the page and returns true, so the remaining pages
      // and menus stay as they are.
      if (page->active()) return page->setActive(false), true;
    }
    // If the language menu was open, the quality menu isn't touched. It closes at the next step.
    return LanguageCtrl->Close() || QualityBtn->Close();
  }
  void OnLanguageChange() override {
    const auto& languages = LanguageManager::SupportedLanguages();
    const auto current = LanguageManager::Instance().CurrentLanguage();
    // Searches by the type of each entry. The menu's caption and tick therefore follow the
    // language even if it was changed outside this menu.
    LanguageCtrl->Refresh(int(std::ranges::find(languages, current, &LanguageInfo::type) - languages.begin()));
    FeedBackTitle->SetText(say("FeedBack_Title"));
    // Prefix and label stand without a space between them: on a test server, player 42 sees
    // "test-", the label, and then " 42".
    PlayerInfo_->set(Utils::FormatString("{0}{1} {2}", NetworkGlobalDefine::IsTestServer() ? "test-" : "",
                                         say("SettingPanel_PlayerID"), playerId()));
    // Version 1.2 with code 34 reads "1.2.34" after the label.
    VersionInfo_->set(
        Utils::FormatString("{0} {1}.{2}", say("SettingPanel_Version"), facts().version, facts().versionCode));
  }

 private:
  Ref<MainSettingItemCtrl> MusicBtn, SoundBtn, VibrationBtn;
  Ref<MainSettingListCtrl> LanguageCtrl, QualityBtn;  // QualityBtn: the resolution of battles
  Ref<ButtonCtrl> LanguageBtn, Button_FeedBack, Button_PrivacyPolicy, Button_TermsOfService, deleteAccountBtn;
  Ref<ButtonCtrl> ButtonCopy, ButtonClose, ButtonBackground, ButtonCredits, ButtonDebug;
  Ref<Object> Privacy, Terms, Credits;  // built-in texts above the rest; Credits names the authors of all materials
  Ref<UILineCtrlOne> FeedBackTitle;
  Ref<Text> PlayerInfo_, VersionInfo_;
};

AT_START(registerComponent<MainSettingItemCtrl>("MainSettingItemCtrl") &&
         registerComponent<MainSettingListCtrl>("MainSettingListCtrl") &&
         registerComponent<SettingPanelCtrl>("SettingPanelCtrl") &&
         registerComponent<IOSUnregistUIPanelCtrl>("IOSUnregistUIPanelCtrl"));

}  // namespace
}  // namespace game
