// The player's portrait, frame and name. A selection is previewed above the list, and stored once it is confirmed.
#include "game/data/profile.h"
#include "game/data/rules/items.h"
#include "game/data/user_data.h"
#include "game/data/vek_game.h"
#include "game/events/event_type.h"
#include "game/events/subscriptions.h"
#include "game/localisation/language_manager.h"
#include "game/panels/ui_manager.h"
#include "game/panels/widgets/button_ctrl.h"
#include "game/panels/widgets/common_widgets.h"
#include "game/panels/widgets/infinity_scroll_group.h"
#include "game/resources/sprite_manager.h"
#include "game/resources/ui_resource_creator.h"
#include "game/tables/portrait.h"
#include "game/ui/features/profile/revise_name.h"

namespace game {

namespace {

using SpriteManager::GetPortraitUI;

// Light runs across one of the frames.
void showLight(Image& picture, int portraitId) {
  // The light is a child found by its name, so a picture that is drawn again reuses it instead of
  // getting a second one. It is created only when first needed.
  Object* light = picture.object().find("Glint");
  const bool shines = ItemKindUtil::IsEffectPortrait(portraitId);
  if (shines && !light) light = UIResourceCreator::Instantiate("UI/Common/Glint", &picture.object());
  // Also hides a light left from the last use, as list cells change their pictures.
  if (light) light->setActive(shines);
}

class PortraitUIItemCtrl : public Component {  // a portrait in its frame, with the name
 public:
  static void describe(Fields<PortraitUIItemCtrl>& f) {
    f.need(FIELDS(PortraitUIItemCtrl, HeadImage, BorderImage, NameText));
  }

  void Show(const PersonalSettingsData& look) {
    HeadImage->setSprite(GetPortraitUI(PortraitType::ePortrait, look.portrait));
    BorderImage->setSprite(GetPortraitUI(PortraitType::ePortraitFrame, look.portraitFrame));
    showLight(*BorderImage, look.portraitFrame);
    // Without a name, the text of a key takes its place; a real name is shown as it is.
    look.name.empty() ? NameText->setKey("T1010001") : NameText->set(look.name);
  }

 private:
  Ref<Image> HeadImage, BorderImage;
  Ref<Text> NameText;
};

class PlayerPortraitCtrl : public PortraitUIItemCtrl {  // always shows the player's present choice
 public:
  static void describe(Fields<PlayerPortraitCtrl>& f) { f.also<PortraitUIItemCtrl>(); }

 protected:
  void enabled() override {
    // Nothing is heard while the object is disabled, so the saved choice is read afresh each time
    // it is enabled.
    Show(PersonalSettingsData::Saved());
    heard_.add(EventType::UI_UpdatePersonalSettings, [this](auto&) { Show(PersonalSettingsData::Saved()); });
  }
  // The subscription holds a bare pointer to this object and must end before that becomes invalid.
  void disabled() override { heard_.clear(); }

 private:
  Subscriptions heard_;
};

class PortraitItemCtrl : public Component {  // an option in the list
 public:
  static void describe(Fields<PortraitItemCtrl>& f) {
    f.need(FIELDS(PortraitItemCtrl, PortraitItemButton, PortraitIcon, SelectedImage));
  }

  // Cells are reused for both tabs, so the size is set each time: 150 for a portrait, 178 for a
  // frame.
  void Init(const PortraitRow& row, bool isSelected) {
    constexpr float Face = 150, Frame = 178;
    const bool isFace = row.Type == int(PortraitType::ePortrait);
    PortraitIcon->setSprite(GetPortraitUI(PortraitType(row.Type), row.ID));
    PortraitIcon->object().rect()->setSizeDelta(vec2(isFace ? Face : Frame));
    showLight(*PortraitIcon, row.ID);
    SelectedImage->setActive(isSelected);
  }
  Ref<ButtonCtrl> PortraitItemButton;

 private:
  Ref<Image> PortraitIcon;
  Ref<Object> SelectedImage;
};

class PersonalSettingsPanel : public UIBase {
 public:
  static void describe(Fields<PersonalSettingsPanel>& f) {
    f.also<UIBase>().need(FIELDS(PersonalSettingsPanel, IdText, TipsText, UseButton, ReviseButton, SettingButton,
                                 CloseButton, BlankBtn, Faces, Frames, Page, ItemTemplate, Preview));
  }

  void OnInit() override {
    UseButton->onClick = Delegate<>::to<&PersonalSettingsPanel::Use>(this);
    ReviseButton->onClick = Delegate<>::to<&PersonalSettingsPanel::Rename>(this);
    SettingButton->onClick = Delegate<>::with(this, [] { UIManager::Instance().OpenUI(WindowID::SettingUIPanel); });
    CloseButton->onClick = BlankBtn->onClick = Delegate<>::to<&UIBase::CloseSelf>(this);
    // Registered before OnShow(), where the list is first filled and needs it.
    Page->RegUpdateCallback<PortraitItemCtrl>(
        Delegate<int, PortraitItemCtrl*>::to<&PersonalSettingsPanel::ShowItem>(this));
  }
  void OnShow() override {
    const uint64_t id = VekGame::User()->AccountInfo.UserID;
    IdText->object().setActive(id != 0);  // 0: the player has never been online
    Faces->Init(true, "Tab_Portrait", "Tab_Portrait", [this] { SwitchTab(PortraitType::ePortrait); });
    Frames->Init(false, "Tab_PortraitFrame", "Tab_PortraitFrame", [this] { SwitchTab(PortraitType::ePortraitFrame); });
    // Fills the list for the tab whose toggle starts switched on.
    SwitchTab(PortraitType::ePortrait);
  }
  void OnLanguageChange() override {
    IdText->set(say("SettingPanel_PlayerID") + " " + std::to_string(VekGame::User()->AccountInfo.UserID));
  }

 private:
  // Gives a reference, so the same call serves to compare and to assign. It follows tab_, which
  // must be set before the cells are drawn.
  int& Chosen() { return tab_ == PortraitType::ePortrait ? choice_.portrait : choice_.portraitFrame; }

  void SwitchTab(PortraitType which) {
    constexpr int Seen = 20;  // more than are visible at once
    tab_ = which;
    // Drops a selection that wasn't confirmed. A portrait picked here is lost when the player
    // looks at the frames, so one confirmation changes either the portrait or the frame, not both.
    choice_ = PersonalSettingsData::Saved();
    (tab_ == PortraitType::ePortrait ? Frames : Faces)->TriInActive();
    // Holds pointers into the table, not copies. It must be complete before Page->Init(), because
    // ShowItem() looks up its rows by their position here.
    offered_.clear();
    for (const PortraitRow& row : CsvAssistant::GetPortraitCsv().GetTable()) {
      if (row.Type == int(tab_)) offered_.push_back(&row);
    }
    Page->Init(Seen, int(offered_.size()), ItemTemplate.get());
    Refresh();
  }

  void ShowItem(int index, PortraitItemCtrl* cell) {
    const PortraitRow& row = *offered_[size_t(index)];
    cell->Init(row, row.ID == Chosen());
    // The id is copied, since the cell can show another row later. A tap changes only the preview;
    // nothing is stored until Use().
    cell->PortraitItemButton->onClick = Delegate<>::with(this, [this, id = row.ID] {
      Chosen() = id;
      Refresh();
    });
  }

  void Refresh() {
    // Draws every cell again through ShowItem(), which also removes the mark from the option
    // selected before.
    Page->RefreshAll();
    Preview->Show(choice_);
    const PersonalSettingsData saved = PersonalSettingsData::Saved();
    // The name isn't compared, because Rename() stores it at once. Going back to the saved option
    // hides the button again: with 1 saved, picking 2 shows it and picking 1 removes it.
    const bool isNew = choice_.portrait != saved.portrait || choice_.portraitFrame != saved.portraitFrame;
    UseButton->object().setActive(isNew);
    TipsText->setActive(!isNew);
  }

  void Use() {
    // Stores the name as well, so choice_ must hold the current one; Rename() takes care of that.
    // Afterwards Refresh() finds no difference and hides the button.
    choice_.Save();
    Refresh();
  }

  void Rename() {
    // This panel may be gone when the name is confirmed, so it is held by a reference that can be
    // tested. The name is stored in either case.
    const auto take = [self = Ref<PersonalSettingsPanel>(this)](const std::string& name) {
      UIManager::Instance().CloseUI(WindowID::ReviseNameUIPanel);
      // Starts from the saved settings, not from choice_, or a portrait that is only being
      // previewed would be stored along with the name.
      PersonalSettingsData saved = PersonalSettingsData::Saved();
      saved.name = name;
      saved.Save();
      if (!self) return;
      // Without this, the next Use() would write the old name back.
      self->choice_.name = name;
      self->Refresh();
    };
    UIManager::Instance().OpenUI(WindowID::ReviseNameUIPanel, ReviseNameData{take, choice_.name});
  }

  Ref<Text> IdText;
  Ref<Object> TipsText;  // replaces the button if there is nothing new to confirm
  Ref<ButtonCtrl> UseButton, ReviseButton, SettingButton, CloseButton, BlankBtn;
  Ref<ToggleCtrl> Faces, Frames;
  Ref<InfinityScrollGroup> Page;
  Ref<Object> ItemTemplate;
  Ref<PortraitUIItemCtrl> Preview;

  // The draft behind the preview; it differs from the saved settings until the player confirms or
  // changes the tab.
  PersonalSettingsData choice_;
  PortraitType tab_ = PortraitType::ePortrait;
  std::vector<const PortraitRow*> offered_;
};

AT_START(registerComponent<PortraitUIItemCtrl>("PortraitUIItemCtrl") &&
         registerComponent<PlayerPortraitCtrl>("PlayerPortraitCtrl") &&
         registerComponent<PortraitItemCtrl>("PortraitItemCtrl") &&
         registerComponent<PersonalSettingsPanel>("PersonalSettingsPanel"));

}  // namespace
}  // namespace game
