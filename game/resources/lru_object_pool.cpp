/*
 * Keeps a list node for each number, with its template and idle copies, and an index from number
 * to node. PullObject moves the number to the front of the list and hands out an idle copy or a
 * new one; PushObject takes it back and, at the limit, makes room from the end of the list.
 * Templates and idle copies live below one inactive root, and totalCount_ must change with each
 * change to a queue.
 */
#include "game/resources/lru_object_pool.h"

#include "game/framework/glog.h"

namespace game {

Object& LRUObjectPool::root() {
  if (!transParent_) {
    transParent_ = &create("LRUObjectPool");
    transParent_->setActive(false);
  }
  return *transParent_;
}

// A number that was only readied starts at the end, first in line for removal, and a known one
// keeps its place. splice moves the node without invalidating the iterators in cacheDic_.
LRUObjectPool::Node& LRUObjectPool::nodeOf(int id, bool asked) {
  const auto found = cacheDic_.find(id);
  if (found == cacheDic_.end()) {
    const auto made = nodes_.insert(asked ? nodes_.begin() : nodes_.end(), Node{id, {}, {}});
    cacheDic_[id] = made;
    return *made;
  }
  if (asked) nodes_.splice(nodes_.begin(), nodes_, found->second);
  return *found->second;
}

bool LRUObjectPool::prepare(Node& node) {
  if (node.parent) return true;
  if (!createObject_) {
    GLog::LogError("LRUObjectPool {0} has no function that creates its objects", node.id);
    return false;
  }
  node.parent = createObject_(node.id);
  if (node.parent) node.parent->setParent(&root());
  return bool(node.parent);
}

Object* LRUObjectPool::PullObject(int id) {
  Node& node = nodeOf(id, true);
  while (!node.cacheQueue.empty()) {
    const Ref<Object> oldest = node.cacheQueue.front();
    node.cacheQueue.pop_front();
    // Entries whose object was destroyed were counted too, so they are subtracted as they are
    // skipped.
    --totalCount_;
    if (oldest) return oldest.get();  // other copies may have been destroyed
  }
  return prepare(node) ? &copy(*node.parent, &root()) : nullptr;
}

void LRUObjectPool::PushObject(int id, Object* object) {
  if (!object) return GLog::LogError("LRUObjectPool push type : {0} obj == null", "eSceneObject");
  const auto found = cacheDic_.find(id);
  // The number was never asked for, or has been forgotten since the object was pulled.
  if (found == cacheDic_.end()) return destroy(*object);
  Node& node = *found->second;
  const bool waits = std::find(node.cacheQueue.begin(), node.cacheQueue.end(), Ref(object)) != node.cacheQueue.end();
  if (waits || node.parent == Ref(object)) return;
  // Without a template, the returned object becomes it and isn't counted as idle.
  if (!node.parent) {
    node.parent = object;
    return object->setParent(&root());
  }
  const bool isFull = singleMaxCount_ > 0 && int(node.cacheQueue.size()) >= singleMaxCount_;
  if (isFull || (maxCount_ > 0 && totalCount_ >= maxCount_ && !makeRoom(node))) return destroy(*object);
  keep(node, *object);
}

void LRUObjectPool::keep(Node& node, Object& object) {
  object.setParent(&root());
  node.cacheQueue.push_back(&object);
  ++totalCount_;
}

// Frees one place, or returns false if own is reached first. With the order own, B with one idle
// copy, C with none: C is forgotten, B loses its oldest copy, and the total drops by one for the
// caller to fill.
bool LRUObjectPool::makeRoom(const Node& own) {
  if (&nodes_.back() == &own) return false;
  while (nodes_.back().cacheQueue.empty()) {
    if (&nodes_.back() == &own) return false;
    forget(std::prev(nodes_.end()));
  }
  Node& last = nodes_.back();
  if (last.cacheQueue.front()) destroy(*last.cacheQueue.front());
  last.cacheQueue.pop_front();
  --totalCount_;
  return true;
}

void LRUObjectPool::forget(Nodes::iterator node) {
  if (node->parent) destroy(*node->parent);
  cacheDic_.erase(node->id);
  nodes_.erase(node);
}

void LRUObjectPool::ReadyObject(int id, int readyCount) {
  Node& node = nodeOf(id, false);
  if (!prepare(node)) return;
  const int wanted = maxCount_ > 0 ? std::min(maxCount_, readyCount) : 0;
  while (int(node.cacheQueue.size()) < wanted) keep(node, copy(*node.parent, &root()));
}

void LRUObjectPool::Clear() {
  GLog::Log("lru pool clear");
  cacheDic_.clear();
  nodes_.clear();
  totalCount_ = 0;
  if (transParent_) destroy(*transParent_);
}

}  // namespace game
