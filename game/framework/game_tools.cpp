/*
 * Attaches objects to parents, anchors rectangles, and walks the object tree upward or downward.
 * The functions keep no state of their own and change only the objects they are given.
 */
#include "game/framework/game_tools.h"

#include "engine/ui/rect.h"

namespace game {

namespace {

void anchor(Object& object, vec2 anchors, vec2 pivot) {
  if (Rect* rect = object.rect()) {
    // Both anchors get the same point, so the rectangle is tied to one spot of its parent.
    rect->setAnchors(anchors, anchors);
    rect->setPivot(pivot);
  }
}

}  // namespace

void GameTools::SetParentNormal(Object& child, Object& parent) { SetParentByScale(child, &parent, vec3(1)); }

void GameTools::SetParentByScale(Object& child, Object* parent, vec3 scale) {
  if (!parent) return;
  child.setParent(parent);
  // Reset() also sets the scale to 1, so the wanted scale has to be set after it.
  Reset(child);
  child.setScale(scale);
  if (Rect* rect = child.rect()) rect->setAnchored({0, 0});
}

void GameTools::Reset(Object& object) {
  object.setPosition({0, 0, 0});
  object.setRotation({1, 0, 0, 0});
  object.setScale({1, 1, 1});
}

std::string GameTools::DebugParent(const Object& object) {
  std::string text = "parent : " + object.name;
  for (const Object* at = object.parent(); at; at = at->parent()) text += "->" + at->name;
  return text;
}

Object* GameTools::GetFirstParent(const Object& object) {
  Object* top = object.parent();
  while (top && top->parent()) top = top->parent();
  return top;
}

void GameTools::SetLeft(Object& object) { anchor(object, {0, 1}, {0, 0.5f}); }
void GameTools::SetLeftTop(Object& object) { anchor(object, {0, 1}, {0, 1}); }
void GameTools::SetTop(Object& object) { anchor(object, {0.5f, 1}, {0.5f, 1}); }

void GameTools::ChangeChildLayer(Object& object, int layer) {
  object.layer = layer;
  for (int i = 0; i < object.childCount(); ++i) ChangeChildLayer(object.child(i), layer);
}

void GameTools::ChangeChildLayerDifferent(Object& object, int layer) {
  // If the object itself already has the layer, objects below it keep theirs, even if they differ.
  if (object.layer != layer) ChangeChildLayer(object, layer);
}

void GameTools::SetActiveSafe(Object* object, bool active) {
  if (object && object->activeSelf() != active) object->setActive(active);
}

}  // namespace game
