/*
 * Shows a badge while a value is above 0. RedNodeCtrl keeps the type and the value, and each
 * change of either runs Refresh(), which switches the child on or off, creates the badge at the
 * first positive value and passes both on to its Show(). RedNodeOneCtrl looks the type up in a
 * table for its sprite and text, then fits its width to the result.
 */
#include "game/panels/widgets/red_node_ctrl.h"

#include "game/localisation/language_manager.h"
#include "game/resources/sprite_manager.h"
#include "game/resources/ui_resource_creator.h"

namespace game {

namespace {

enum class Says { Nothing, Count, New };
struct Look {
  RedNodeType type;
  const char* sprite;
  Says says = Says::Nothing;
};
// One row per type, found by its type and not by position, so the order is free. eInvalid and
// ePetCanMerge have no row, so Show() keeps the sprite it had for them.
constexpr Look looks[] = {{RedNodeType::eRedCount, "UICommon_RedNode", Says::Count},
                          {RedNodeType::eRedEmpty, "UICommon_RedNode"},
                          {RedNodeType::eRedNew, "UICommon_RedNode", Says::New},
                          {RedNodeType::eRedWear, "UICommon_RedNode_Wear"},
                          {RedNodeType::eRedUp, "UICommon_RedNode_Up"},
                          {RedNodeType::ePetCanUse, "UICommon_RedNode_PetUse"},
                          {RedNodeType::eGreenCount, "UICommon_GreenNode", Says::Count},
                          {RedNodeType::eGreenEmpty, "UICommon_GreenNode"},
                          {RedNodeType::eGreenUp, "UICommon_GreenNode_Up"},
                          {RedNodeType::eWarning, "UICommon_RedNode_Combine"},
                          {RedNodeType::eGreenEquipUp, "UICommon_EquipLevelUp"}};

constexpr float Margin = 30;  // for texts that are too long for the round badge

AT_START(registerComponent<RedNodeCtrl>("RedNodeCtrl") && registerComponent<RedNodeOneCtrl>("RedNodeOneCtrl"));

}  // namespace

bool readValue(std::string_view text, RedNodeType& type) {
  int number = 0;
  // The qualified name is needed: the function defined here would hide the one for int. If the
  // text can't be read, type stays as it was; a number without an enumerator is accepted, and
  // Show() then finds no row for it.
  if (!engine::readValue(text, number)) return false;
  type = RedNodeType(number);
  return true;
}

void RedNodeOneCtrl::describe(Fields<RedNodeOneCtrl>& f) { f.need(FIELDS(RedNodeOneCtrl, text_count, image)); }

void RedNodeOneCtrl::Show(RedNodeType type, int count) {
  type_ = type;
  const auto look = std::ranges::find(looks, type, &Look::type);
  // Must come before setKey() below, or the count would replace the "new" label.
  text_count->set(Utils::GetString(count));
  if (look != std::end(looks)) {  // otherwise the look before stays
    image->setSprite(SpriteManager::GetUICommon(look->sprite));
    text_count->setEnabled(look->says != Says::Nothing);
    if (look->says == Says::New) text_count->setKey("Tips_New");
  }
  // Comes last, because the width depends on the final text and on whether it is enabled.
  FitWidth();
}

void RedNodeOneCtrl::SetText(std::string_view text) {
  // Other types either hide the text or use it for their own label.
  if (type_ != RedNodeType::eRedCount && type_ != RedNodeType::eGreenCount) return;
  text_count->set(text);
  FitWidth();
}

// The badge is never narrower than it is high. With a height of 40, words 8 wide need 38 and leave
// it at 40, while words 25 wide stretch it to 55. A disabled text counts as 0.
void RedNodeOneCtrl::FitWidth() {
  const float height = object().rect()->area().w, words = text_count->isEnabled() ? text_count->preferred().x : 0;
  object().rect()->setWidth(words > 0 ? std::max(height, words + Margin) : height);
}

void RedNodeCtrl::describe(Fields<RedNodeCtrl>& f) { f.value("type", &RedNodeCtrl::type_); }

void RedNodeCtrl::created() { child_ = object().find("child"); }

void RedNodeCtrl::SetType(RedNodeType type) {
  type_ = type;
  Refresh();
}

void RedNodeCtrl::SetValue(int value) {
  value_ = value;
  Refresh();
}

// Doesn't change value_, so SetType() also ends this state, as it runs Refresh().
void RedNodeCtrl::ShowChild(bool shown) {
  if (child_) child_->setActive(shown);
}

void RedNodeCtrl::DestroyChild() {
  if (marker_) destroy(marker_->object());
  // Refresh() creates a badge only if this is null.
  marker_ = nullptr;
}

void RedNodeCtrl::Refresh() {
  if (!child_) return;
  child_->setActive(value_ > 0);
  // An existing badge is only hidden, not updated; the next positive value passes it the current
  // type as well.
  if (value_ < 1) return;
  if (!marker_) marker_ = UIResourceCreator::Create<RedNodeOneCtrl>("UI/Common/RedNodeOne", child_.get());
  if (marker_) marker_->Show(type_, value_);
}

}  // namespace game
