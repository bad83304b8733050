// New objects from layouts: any by its path or number, the common ones by name.
//
//   MailRow* row = UIResourceCreator::Create<MailRow>("UI/MainUI/MailRow", Content.get());
//
// A missing layout is logged and answers none. Below a parent the new object stands in the middle, neither turned nor
// scaled; without one it keeps the place that its layout gives it.
#pragma once

#include "engine/scene/object.h"
#include "engine/ui/canvas.h"
#include "game/engine.h"

namespace game {

class EquipOneCtrl;
class UILineCtrlOne;

namespace UIResourceCreator {

Object* Instantiate(std::string_view path, Object* parent = nullptr);
Object* Instantiate(int resourceId, Object* parent = nullptr);
inline void Destroy(Object& object) { destroy(object); }

template <class T, class Name>
T* Create(const Name& pathOrId, Object* parent = nullptr) {
  Object* made = Instantiate(pathOrId, parent);
  return made ? made->get<T>() : nullptr;
}

Canvas* CreateCanvas();
inline Object* CreatePopMask() { return Instantiate("UI/Common/pop_mask"); }
inline Object* CreateRewardItemBig() { return Instantiate("UI/Common/Item/RewardItemBig"); }
inline Object* CreateDefaultItem() { return Instantiate("UI/Common/Item/Item_Default"); }

// Templates, so that only who calls them has to know the class.
template <class T = EquipOneCtrl>
T* CreateEquipOne(Object* parent = nullptr, float scale = 1) {
  T* made = Create<T>("UI/MainUI/EquipUI/EquipOne", parent);
  if (made && parent) made->object().setScale(vec3(scale));
  return made;
}
template <class T = UILineCtrlOne>
T* CreateLineOne(Object* parent = nullptr) {
  return Create<T>("UI/Common/UILineOne", parent);
}

}  // namespace UIResourceCreator
}  // namespace game
