// Creates objects from layouts: any layout by path or number, common ones by name.
//
//   MailRow* row = UIResourceCreator::Create<MailRow>("UI/MainUI/MailRow", Content.get());
//
// A missing layout is logged, and the result is null. With a parent, the new object is at the parent's centre, without
// rotation or scaling; without one, it keeps the layout's position.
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

// Templates, so that only the caller needs to know the class.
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
