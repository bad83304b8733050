// Small things done to objects of the scene, and to lists. Numbers out of texts are in numbers.h.
#pragma once

#include <string>
#include <utility>
#include <vector>

#include "engine/scene/object.h"
#include "game/engine.h"
#include "game/framework/class_name.h"
#include "game/framework/format.h"
#include "game/framework/vek_math.h"

namespace game::GameTools {

// Below the parent, in the middle of its place, neither turned nor scaled.
void SetParentNormal(Object& child, Object& parent);
void SetParentByScale(Object& child, Object* parent, vec3 scale);  // nothing without a parent
void Reset(Object& object);                                        // its local place alone

inline void DestroyChildren(Object& parent) { destroyChildren(parent); }

std::string DebugParent(const Object& object);  // "parent : Label->Button->Panel"
Object* GetFirstParent(const Object& object);   // the top-most; none for a root

// Anchors and pivot of a rectangle; other objects are left alone.
void SetLeft(Object& object);
void SetLeftTop(Object& object);
void SetTop(Object& object);

void ChangeChildLayer(Object& object, int layer);           // with all below
void ChangeChildLayerDifferent(Object& object, int layer);  // only when its own differs
void SetActiveSafe(Object* object, bool active);            // only when there is something to change

template <class T>
T& GetOrAddComponent(Object& object) {
  T* own = object.get<T>();
  return own ? *own : object.add<T>();
}

// Of each child the component, if it has one, then those below it.
template <class T>
std::vector<T*> GetComponentsInChildrens(const Object& object) {
  std::vector<T*> all;
  for (int i = 0; i < object.childCount(); ++i) {
    if (T* own = object.child(i).get<T>()) all.push_back(own);
    for (T* below : GetComponentsInChildrens<T>(object.child(i))) all.push_back(below);
  }
  return all;
}

template <class T>
std::string Debug(const std::vector<T>& list) {  // "int 1,2,3"
  std::string text = className<T>() + " ";
  for (size_t i = 0; i < list.size(); ++i) text += (i > 0 ? "," : "") + Utils::GetString(list[i]);
  return text;
}

template <class T>
void RandomSort(std::vector<T>& list) {  // an element never comes to stand last by being drawn there
  for (size_t i = 0; i < list.size(); ++i) {
    T element = std::move(list[i]);
    list.erase(list.begin() + std::ptrdiff_t(i));
    list.insert(list.begin() + VekMath::Random(0, int(list.size())), std::move(element));
  }
}

// By exchange, wherever compare(a, b) is above 0; works on repeated fields of messages too.
template <class List, class Compare>
void Sort(List& list, Compare compare) {
  for (int i = 0; i < int(std::size(list)); ++i) {
    for (int j = i + 1; j < int(std::size(list)); ++j) {
      if (compare(list[i], list[j]) > 0) std::swap(list[i], list[j]);
    }
  }
}

}  // namespace game::GameTools

namespace game::ExtensionMethods {
inline bool Contains(int layerMask, const Object& object) { return Contains(layerMask, object.layer); }
}  // namespace game::ExtensionMethods
