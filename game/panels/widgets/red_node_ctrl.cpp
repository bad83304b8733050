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
  if (!engine::readValue(text, number)) return false;
  type = RedNodeType(number);
  return true;
}

void RedNodeOneCtrl::describe(Fields<RedNodeOneCtrl>& f) { f.need(FIELDS(RedNodeOneCtrl, text_count, image)); }

void RedNodeOneCtrl::Show(RedNodeType type, int count) {
  m_type = type;
  const auto look = std::ranges::find(looks, type, &Look::type);
  const bool isKnown = look != std::end(looks);  // otherwise the layout's look stays
  if (isKnown) image->setSprite(SpriteManager::GetUICommon(look->sprite));
  const Says says = isKnown ? look->says : Says::Nothing;
  text_count->setEnabled(says != Says::Nothing);
  if (says == Says::New) text_count->setKey("Tips_New");
  if (says == Says::Count) text_count->set(Utils::GetString(count));
  FitWidth();
}

void RedNodeOneCtrl::SetText(std::string_view text) {
  if (m_type != RedNodeType::eRedCount && m_type != RedNodeType::eGreenCount) return;
  text_count->set(text);
  FitWidth();
}

void RedNodeOneCtrl::FitWidth() {
  const float height = object().rect()->area().w, words = text_count->isEnabled() ? text_count->preferred().x : 0;
  object().rect()->setWidth(words > 0 ? std::max(height, words + Margin) : height);
}

void RedNodeCtrl::describe(Fields<RedNodeCtrl>& f) { f.value("type", &RedNodeCtrl::m_type); }

void RedNodeCtrl::created() { m_child = object().find("child"); }

void RedNodeCtrl::SetType(RedNodeType type) {
  m_type = type;
  Refresh();
}

void RedNodeCtrl::SetValue(int value) {
  m_value = value;
  Refresh();
}

void RedNodeCtrl::ShowChild(bool shown) {
  if (m_child) m_child->setActive(shown);
}

void RedNodeCtrl::DestroyChild() {
  if (m_marker) destroy(m_marker->object());
  m_marker = nullptr;
}

void RedNodeCtrl::Refresh() {
  if (!m_child) return;
  m_child->setActive(m_value > 0);
  if (m_value < 1) return;
  if (!m_marker) m_marker = UIResourceCreator::Create<RedNodeOneCtrl>("UI/Common/RedNodeOne", m_child.get());
  if (m_marker) m_marker->Show(m_type, m_value);
}

}  // namespace game
