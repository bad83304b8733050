// The developers' panel. In developer builds, the settings have a button for it. The tab key opens it anywhere, and so
// does a tap on the frame rate display.
#include <fmt/format.h>

#include "engine/ui/controls.h"
#include "engine/ui/scroll.h"
#include "game/data/game_data_hub.h"
#include "game/data/user_data.h"
#include "game/data/vek_game.h"
#include "game/framework/debug_mgr.h"
#include "game/framework/glog.h"
#include "game/panels/ui_manager.h"
#include "game/panels/widgets/button_ctrl.h"
#include "game/services/analytics/tga_manager.h"
#include "game/ui/features/developer/debug_rows.h"

namespace game {

namespace {

// "Is nearly done" becomes "Is-nearly-done", and a switch, which has no caption, becomes "Switch".
// Switches in different rows thus share a name and are told apart by the name of their row.
std::string nameOf(std::string_view words) {  // for scripts that tap it
  std::string name(words.empty() ? "Switch" : words);
  std::ranges::replace(name, ' ', '-');
  return name;
}

void note(std::string_view step) { TGAManager::Track("dev_step", {{"step", step}}); }

// A button that runs an action, or a switch that shows and changes a setting.
class SettingDebugTapCtrl : public Component {
 public:
  static void describe(Fields<SettingDebugTapCtrl>& f) {
    f.need(FIELDS(SettingDebugTapCtrl, Button, Caption, On, Off));
  }

  void Show(DebugTap given, std::function<std::string()> field) {
    tap_ = std::move(given);
    Caption->set(tap_.caption);
    // The field comes as a function, so the action gets the text as it is at the tap, not as it
    // was when the row was built.
    Button->onClick = Delegate<>::with(this, [this, field] {
      note(Caption->get());
      try {
        tap_.act(field());
        // Reached only if the action did not throw. After a failure the panel stays open, and the
        // handler below shows the reason as a tip.
        if (tap_.leaves) object().above<UIBase>()->CloseSelf();
      } catch (const std::exception& why) {
        GLog::LogWarning("{0}", why.what());
        sayToDeveloper(why.what());
      }
    });
    // Sets the look of a switch at once, without waiting for the next frame.
    frame(0);
  }

 protected:
  // A switch asks for its state on each frame instead of remembering it, so it also follows
  // changes made elsewhere, such as by a script. isOn runs outside the try block of the tap and
  // therefore should not throw.
  void frame(float) override {
    constexpr Colour Ink{0.106f, 0.094f, 0.212f}, Paper{1, 0.965f, 0.878f};
    if (!tap_.isOn) return;
    const bool isOn = tap_.isOn();
    On->setActive(isOn);
    Off->setActive(!isOn);
    if (tap_.caption.empty()) Caption->set(isOn ? "On" : "Off");
    Caption->colour = isOn ? Ink : Paper;
  }

 private:
  Ref<ButtonCtrl> Button;
  Ref<Text> Caption;
  Ref<Object> On, Off;  // for a switch: its two looks
  DebugTap tap_;
};

class SettingDebugItemBase : public Component {  // a row
 public:
  static void describe(Fields<SettingDebugItemBase>& f) {
    f.need(FIELDS(SettingDebugItemBase, Name, About, Input_field, SubmitBtn));
  }

  void Show(const DebugRow& row) {
    Name->set(row.name);
    tellAbout_ = row.tellAbout;
    About->object().setActive(tellAbout_);
    Input_field->object().setActive(row.field.has_value());
    Input_field->text = row.field.value_or("");
    // Tell also runs once directly, so that the initial text is explained before anyone edits it.
    Input_field->onChange = Delegate<std::string>::with(this, [this](const std::string&) { Tell(); });
    Tell();
    for (const DebugTap& tap : row.taps) {
      Object& button = copy(SubmitBtn->object(), SubmitBtn->object().parent());
      button.name = nameOf(tap.caption);
      button.setActive(true);
      button.get<SettingDebugTapCtrl>()->Show(tap, [this] { return *Input_field->text; });
    }
  }

 private:
  void Tell() {
    if (!tellAbout_) return;
    const std::string& text = Input_field->text;
    int number = 0;
    // The whole text must be a number that fits an int. "10071" is explained; "", "10a" and
    // "99999999999" clear the explanation instead.
    const auto [end, failure] = std::from_chars(text.data(), text.data() + text.size(), number);
    About->set(failure == std::errc() && end == text.data() + text.size() ? tellAbout_(number) : "");
  }

  Ref<Text> Name, About;
  Ref<Input> Input_field;
  Ref<SettingDebugTapCtrl> SubmitBtn;  // copied for each
  std::string (*tellAbout_)(int) = nullptr;
};

class SettingDebugUIPanelCtrl : public UIBase {
 public:
  static void describe(Fields<SettingDebugUIPanelCtrl>& f) {
    f.also<UIBase>().need(FIELDS(SettingDebugUIPanelCtrl, Button_Close, UserIdText, Tab, mScrollRect_Game, Row));
  }

  void OnInit() override { Button_Close->onClick = Delegate<>::to<&UIBase::CloseSelf>(this); }
  void OnShow() override {
    pause_.emplace();
    note("ShowPanel");
    UserIdText->set(fmt::format("Player {} · {}", VekGame::User()->AccountInfo.UserID, DebugMgr::Info()));
    // Built anew at each showing, because the rows hold values such as the current chapter and
    // server address as their initial texts.
    pages_ = debugPages();
    // One child means that the template is still alone, so the tabs are made once. They refer to
    // pages by index, so debugPages must keep the number and order of its pages while the game
    // runs.
    if (Tab->object().parent()->childCount() == 1) AddTabs();
    ShowPage(page_);
  }
  void OnClose() override { pause_.reset(); }

 private:
  void AddTabs() {
    for (size_t i = 0; i < pages_.size(); ++i) {
      Object& tab = copy(Tab->object(), Tab->object().parent());
      tab.name = pages_[i].name;
      tab.setActive(true);
      const auto show = [this, i](const std::string&) { ShowPage(i); };
      tab.get<SettingDebugTapCtrl>()->Show({pages_[i].name, show, [this, i] { return page_ == i; }}, [] { return ""; });
    }
  }
  void ShowPage(size_t chosen) {
    page_ = chosen;
    Object& rows = mScrollRect_Game->content->object();
    // The templates for rows must lie outside this content, or they would be destroyed here before
    // the next copy is made.
    destroyChildren(rows);
    for (const DebugRow& row : pages_[page_].rows) {
      Object& made = copy(Row->object(), &rows);
      made.name = nameOf(row.name);
      made.setActive(true);
      made.get<SettingDebugItemBase>()->Show(row);
    }
    mScrollRect_Game->setNormalizedY(1);
  }

  Ref<ButtonCtrl> Button_Close;
  Ref<Text> UserIdText;
  Ref<SettingDebugTapCtrl> Tab;  // copied for each page
  Ref<Scroll> mScrollRect_Game;
  Ref<SettingDebugItemBase> Row;  // copied for each
  std::vector<DebugPage> pages_;
  size_t page_ = 0;
  std::optional<PauseHold> pause_;
};

AT_START(registerComponent<SettingDebugTapCtrl>("SettingDebugTapCtrl") &&
         registerComponent<SettingDebugItemBase>("SettingDebugItemBase") &&
         registerComponent<SettingDebugUIPanelCtrl>("SettingDebugUIPanelCtrl"));

}  // namespace
}  // namespace game
