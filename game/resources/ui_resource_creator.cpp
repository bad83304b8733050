/*
 * Turns a path or a number into a new object. A number is first translated into a path by the
 * resources table, so both ways end in the same loading and placing.
 */
#include "game/resources/ui_resource_creator.h"

#include "engine/scene/template.h"
#include "game/framework/game_tools.h"
#include "game/framework/glog.h"
#include "game/resources/resource_manager.h"
#include "game/tables/resources.h"

namespace game {

Object* UIResourceCreator::Instantiate(std::string_view path, Object* parent) {
  const Asset<Template> layout = ResourceManager::Load<Template>(path);
  if (!layout) {
    GLog::LogError("UIResourceCreator.get_gameobject path:{0} is null.", path);
    return nullptr;
  }
  Object& made = instantiate(*layout, parent);
  if (parent) GameTools::SetParentNormal(made, *parent);
  return &made;
}

Object* UIResourceCreator::Instantiate(int resourceId, Object* parent) {
  const ResourcesRow* row = CsvAssistant::GetResourcesCsv().GetRowByKey(resourceId);
  // A number without a row gives null before anything is loaded.
  return row ? Instantiate(row->Path, parent) : nullptr;
}

Canvas* UIResourceCreator::CreateCanvas() {
  Object* made = Instantiate("UI/UINode/UINode");
  return made ? made->get<Canvas>() : nullptr;
}

}  // namespace game
