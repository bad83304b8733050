// Small helpers for objects of the scene and for lists. Parsing numbers is in numbers.h.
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

// Attaches the child at the parent's centre, without rotation or scaling.
void SetParentNormal(Object& child, Object& parent);
void SetParentByScale(Object& child, Object* parent, vec3 scale);  // does nothing without a parent
void Reset(Object& object);                                        // only the local transform

inline void DestroyChildren(Object& parent) { destroyChildren(parent); }

std::string DebugParent(const Object& object);  // "parent : Label->Button->Panel"
Object* GetFirstParent(const Object& object);   // the topmost one; null for a root

// Set anchors and pivot of a rectangle; other objects are left alone.
void SetLeft(Object& object);
void SetLeftTop(Object& object);
void SetTop(Object& object);

void ChangeChildLayer(Object& object, int layer);           // including all objects below
void ChangeChildLayerDifferent(Object& object, int layer);  // only if its own layer differs
void SetActiveSafe(Object* object, bool active);            // only if that changes something

template <class T>
T& GetOrAddComponent(Object& object) {
  T* own = object.get<T>();
  return own ? *own : object.add<T>();
}

// All components of this type below the object, depth first.
template <class T>
std::vector<T*> GetComponentsInChildren(const Object& object) {
  std::vector<T*> all;
  for (int i = 0; i < object.childCount(); ++i) {
    if (T* own = object.child(i).get<T>()) all.push_back(own);
    for (T* below : GetComponentsInChildren<T>(object.child(i))) all.push_back(below);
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
void RandomSort(std::vector<T>& list) {  // an element is never inserted last
  for (size_t i = 0; i < list.size(); ++i) {
    T element = std::move(list[i]);
    list.erase(list.begin() + std::ptrdiff_t(i));
    list.insert(list.begin() + VekMath::Random(0, int(list.size())), std::move(element));
  }
}

// Exchange sort: swaps elements if compare(a, b) is above 0. Also works on repeated fields of messages.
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
