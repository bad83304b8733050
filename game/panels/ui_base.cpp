/*
 * Holds what panels share: their window id, sorting order, pop-up animation and teardown. Init
 * stores the id before calling OnInit, and CloseSelf later uses it to close the panel through
 * UIManager. InitPopAnimation prepares the root and must come before TryPlayPopAnim unless the
 * layout supplies PopAnim.
 */
#include "game/panels/ui_base.h"

#include "game/framework/game_tools.h"
#include "game/framework/glog.h"
#include "game/panels/ui_manager.h"
#include "game/resources/ui_resource_creator.h"
#include "game/sound/sound_manager.h"

namespace game {

namespace {

constexpr int PopSound = 4;

}  // namespace

void UIBase::describe(Fields<UIBase>& f) { f.maybe(FIELDS(UIBase, PopAnim)); }

void UIBase::Init(WindowID id) {
  windowId_ = id;
  OnInit();
}

void UIBase::SetSortingOrder(int order) {
  sortingOrder_ = order;
  if (frontCanvas_) {
    frontCanvas_->order = order;
    frontCanvas_->distance = UIManager::GetPlaneDistance(order);
  }
  OnOrderChange(order);
}

Object* UIBase::GetRoot() {
  // The first child is remembered from the first call on. Without children the result is null.
  if (root_ || object().childCount() == 0) return root_.get();
  root_ = &object().child(0);
  if (object().childCount() > 1) {
    GLog::LogError("A panel that pops up has only one node below its root, as BattleDialogUIPanel does.");
    for (int i = 0; i < object().childCount(); ++i) {
      GLog::LogError("This one has several: {0}", object().child(i).name);
    }
  }
  return root_.get();
}

void UIBase::InitPopAnimation() {
  // Fetched before the mask is added. The mask becomes child 0, and GetRoot would otherwise take
  // it for the root.
  Object* root = GetRoot();
  if (!root) return;
  if (Object* mask = UIResourceCreator::CreatePopMask()) {
    GameTools::SetParentNormal(*mask, object());
    mask->setSibling(0);
  }
  // The root starts out transparent, even if the layout has its own PopAnim.
  GameTools::GetOrAddComponent<Group>(*root).alpha = 0;
  if (PopAnim) return;
  PopAnim = &root->add<Clips>();
  PopAnim->time = Pace::Real;
  PopAnim->setGraph("UI/Common/FrontEventCtrl");
}

bool UIBase::TryPlayPopAnim(bool show) {
  // False tells the caller that there is no animation to wait for.
  if (!PopAnim) return false;
  if (show) {
    GetRoot()->setScale(vec3(0));
    SoundManager::Instance().PlayUI(PopSound);
  }
  PopAnim->play(show ? "FrontEvent_Show" : "FrontEvent_Hide");
  return true;
}

void UIBase::CloseSelf() { UIManager::Instance().CloseUI(windowId_); }

void UIBase::Teardown() {
  // The flag is set before OnDestroy runs, so a repeated call does nothing, even one made from
  // within OnDestroy.
  if (!std::exchange(tornDown_, true)) OnDestroy();
}

}  // namespace game
