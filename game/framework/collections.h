// Maps and lists that reject duplicates, and report missing keys instead of failing.
#pragma once

#include <algorithm>
#include <deque>

#include "game/framework/glog.h"

namespace game {

namespace ListExtension {

// Compares one element after the other, for sets too, so the time grows with the size.
template <class Container, class T>
bool contains(const Container& container, const T& value) {
  return std::find(container.begin(), container.end(), value) != container.end();
}

template <class Container, class T>
bool AddUniqueValue(Container& container, const T& value) {  // a list or a set; false if it contains the value
  if (contains(container, value)) return false;
  // For a list this appends. For a set the end is just a hint, and the set puts the value in its
  // own order.
  container.insert(container.end(), value);
  return true;
}

template <class Container, class T>
void AddValueAndLogError(Container& container, const T& value) {
  if (!AddUniqueValue(container, value)) GLog::LogError("The list has this element already.");
}

template <class List>
void Merge(List& list, const List& beMergeList) {
  // Inserting a list's own range into itself would read through iterators that the insertion makes
  // invalid.
  const List added = beMergeList;  // a copy, since both may be the same list
  list.insert(list.end(), added.begin(), added.end());
}

template <class List>
auto ToQueue(const List& list) {
  return std::deque(list.begin(), list.end());
}

}  // namespace ListExtension

namespace DictionaryExtension {

template <class Map>
bool AddValue(Map& dict, const typename Map::key_type& key, typename Map::mapped_type value) {
  // An existing entry keeps its old value; the new one is dropped.
  return dict.try_emplace(key, std::move(value)).second;  // false if the key exists
}

template <class Map>
void AddValueAndLogError(Map& dict, const typename Map::key_type& key, typename Map::mapped_type value) {
  if (!AddValue(dict, key, std::move(value))) GLog::LogError("The key {0} exists already.", key);
}

template <class Map, class T>
bool AddValueToList(Map& dict, const typename Map::key_type& key, const T& value, bool allowSameValue) {
  // Creates the list for a new key. The refusal below can't leave an empty list behind, since a
  // list that contains the value existed before.
  auto& list = dict[key];
  if (!allowSameValue && ListExtension::contains(list, value)) return false;
  list.push_back(value);
  return true;
}

template <class Map, class T>
void AddValueToListLogError(Map& dict, const typename Map::key_type& key, const T& value, bool allowSameValue) {
  if (!AddValueToList(dict, key, value, allowSameValue)) {
    GLog::LogError("The value {0} exists already.", value);
  }
}

// Appends all elements and keeps duplicates, unlike AddValueToList with allowSameValue off. A
// missing key gets a new list, even if the value is empty.
template <class Map>
void AddValueToListAndMerge(Map& dict, const typename Map::key_type& key, const typename Map::mapped_type& value) {
  ListExtension::Merge(dict[key], value);
}

// The result points into the map, so changes through it reach the stored value, and it must not be
// used after the entry is removed. For a const map it points to a const value. Nothing is inserted
// for a missing key.
template <class Map>
auto GetValue(Map& dict, const typename Map::key_type& key) {  // null if the key is missing
  const auto found = dict.find(key);
  return found == dict.end() ? nullptr : &found->second;
}

template <class Map>
auto GetValueLogError(Map& dict, const typename Map::key_type& key) {
  const auto value = GetValue(dict, key);
  // Only reports; callers still get null and have to test for it.
  if (!value) GLog::LogError("There is no value for the key {0}.", key);
  return value;
}

template <class Map>
typename Map::mapped_type GetValueOrDefault(const Map& dictionary, const typename Map::key_type& key,
                                            typename Map::mapped_type defaultValue) {
  const auto* value = GetValue(dictionary, key);
  // The default only replaces a missing key. A stored 0 or empty text is returned as it is, and
  // always as a copy.
  return value ? *value : defaultValue;
}

}  // namespace DictionaryExtension
}  // namespace game
