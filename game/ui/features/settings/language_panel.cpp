// The list of languages, each with the name that its speakers use. A tap changes all texts at once.
#include "game/localisation/language_manager.h"
#include "game/panels/ui_base.h"
#include "game/panels/widgets/button_ctrl.h"
#include "game/panels/widgets/mark.h"

namespace game {

namespace {

class LanguageOneCtrl : public Component {  // one language
 public:
  static void describe(Fields<LanguageOneCtrl>& f) {
    f.need(FIELDS(LanguageOneCtrl, ImageFG, ButtonLanguage, textLanguageSelect, textLanguageUnSelect));
  }
  void Init(LanguageType which) {
    language_ = which;
    ButtonLanguage->onClick = Delegate<>::with(this, [this] { LanguageManager::Instance().SetLanguage(language_); });
    for (const auto& text : {textLanguageSelect, textLanguageUnSelect}) {
      text->set(LanguageManager::Instance().GetLanguageName(language_));
    }
  }
  bool Refresh() {  // marks the player's language, and returns whether this is it
    const bool isCurrent = language_ == LanguageManager::Instance().CurrentLanguage();
    ImageFG->setActive(isCurrent);
    textLanguageSelect->object().setActive(isCurrent);
    textLanguageUnSelect->object().setActive(!isCurrent);
    return isCurrent;
  }

 private:
  Ref<Object> ImageFG;  // the mark
  Ref<Text> textLanguageSelect, textLanguageUnSelect;
  Ref<ButtonCtrl> ButtonLanguage;
  LanguageType language_ = LanguageType::English;
};

class LanguageUICtrl : public UIBase {
 public:
  static void describe(Fields<LanguageUICtrl>& f) {
    f.also<UIBase>().need(FIELDS(LanguageUICtrl, LanguageOne, languageLayoutGroup, CloseButton, ShadowButton));
  }
  void OnInit() override {
    CloseButton->onClick = ShadowButton->onClick = Delegate<>::to<&UIBase::CloseSelf>(this);
    for (const LanguageInfo& info : LanguageManager::SupportedLanguages()) {
      Object& row = copy(*LanguageOne, languageLayoutGroup.get());
      row.name = info.name;
      row.setActive(true);
      rows_.push_back(row.get<LanguageOneCtrl>());
      rows_.back()->Init(info.type);
    }
  }
  void OnLanguageChange() override {
    for (const auto& row : rows_) {
      if (row->Refresh()) object().get<MarkedPage>()->First = &row->object();  // one press too many keeps the language
    }
  }

 private:
  Ref<Object> LanguageOne, languageLayoutGroup;  // LanguageOne is copied into the group for each language
  Ref<ButtonCtrl> CloseButton, ShadowButton;     // ShadowButton is the area around the card
  std::vector<Ref<LanguageOneCtrl>> rows_;
};

AT_START(registerComponent<LanguageOneCtrl>("LanguageOneCtrl") && registerComponent<LanguageUICtrl>("LanguageUICtrl"));

}  // namespace
}  // namespace game
