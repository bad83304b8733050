#include "game/ui/features/settings/language_panel.h"

namespace game {

static const bool known =
    registerComponent<LanguageOneCtrl>("LanguageOneCtrl") && registerComponent<LanguageUICtrl>("LanguageUICtrl");

void LanguageOneCtrl::describe(Fields<LanguageOneCtrl>& f) {
  f.need(FIELDS(LanguageOneCtrl, ImageFG, ButtonLanguage, textLanguageSelect, textLanguageUnSelect));
}

void LanguageOneCtrl::Init(LanguageType which) {
  language = which;
  ButtonLanguage->onClick = Delegate<>::with(this, [this] { LanguageManager::Instance().SetLanguage(language); });
  for (const auto& text : {textLanguageSelect, textLanguageUnSelect}) {
    text->set(LanguageManager::Instance().GetLanguageName(language));
  }
}

void LanguageOneCtrl::Refresh() {
  const bool isCurrent = language == LanguageManager::Instance().CurrentLanguage();
  ImageFG->setActive(isCurrent);
  textLanguageSelect->object().setActive(isCurrent);
  textLanguageUnSelect->object().setActive(!isCurrent);
}

void LanguageUICtrl::describe(Fields<LanguageUICtrl>& f) {
  f.also<UIBase>().need(FIELDS(LanguageUICtrl, LanguageOne, languageLayoutGroup, CloseButton, ShadowButton));
}

void LanguageUICtrl::OnInit() {
  CloseButton->onClick = ShadowButton->onClick = Delegate<>::to<&UIBase::CloseSelf>(this);
  for (const LanguageInfo& info : LanguageManager::SupportedLanguages()) {
    Object& row = copy(*LanguageOne, languageLayoutGroup.get());
    row.name = info.name;
    row.setActive(true);
    rows.push_back(row.get<LanguageOneCtrl>());
    rows.back()->Init(info.type);
  }
}

void LanguageUICtrl::OnLanguageChange() {
  for (const auto& row : rows) row->Refresh();
}

}  // namespace game
