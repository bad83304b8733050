// Copies of objects by number, such as effects. The least recently used are removed first.
//
// Each number has a template, which is never handed out, and idle copies of it. If the pool is full, a returned copy
// replaces the oldest copy of the least recently used number. Numbers without idle copies are removed on the way.
#pragma once

#include <deque>
#include <functional>
#include <list>
#include <unordered_map>

#include "engine/scene/object.h"
#include "game/engine.h"

namespace game {

class LRUObjectPool {
 public:
  using CreateFunc = std::function<Object*(int id)>;
  LRUObjectPool(CreateFunc createObject, int maxCount, int singleMaxCount)  // limits in all and for one number; 0: none
      : createObject_(std::move(createObject)), maxCount_(maxCount), singleMaxCount_(singleMaxCount) {}

  Object* PullObject(int id);  // still below the pool's root; null if it can't be created
  void PushObject(int id, Object* object);
  void ReadyObject(int id,
                   int readyCount);  // creates copies ahead, within the limit for all; at least the template
  void Clear();

 private:
  struct Node {
    int id;
    Ref<Object> parent;  // the template
    std::deque<Ref<Object>> cacheQueue;
  };
  using Nodes = std::list<Node>;  // the most recently used one first
  Node& nodeOf(int id, bool asked);
  bool prepare(Node& node);
  bool makeRoom(const Node& own);
  void keep(Node& node, Object& object);
  void forget(Nodes::iterator node);
  Object& root();

  CreateFunc createObject_;
  int maxCount_, singleMaxCount_;
  int totalCount_ = 0;  // idle copies
  Nodes nodes_;
  std::unordered_map<int, Nodes::iterator> cacheDic_;
  Ref<Object> transParent_;  // inactive
};

}  // namespace game
