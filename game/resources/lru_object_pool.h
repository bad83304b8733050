// Copies of objects by a number, such as effects. What nobody has asked for in a long time gives way first.
//
// Each number has a template, which its first object is copied from and which is never handed out, and copies that wait
// to be used again. With as many waiting in all as the pool may keep, one more takes the place of the oldest copy of
// the number that was asked for least recently; numbers that hold none are forgotten on the way.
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
  LRUObjectPool(CreateFunc createObject, int maxCount, int singleMaxCount)  // at most in all, and of one number; 0: any
      : CreateObject(std::move(createObject)), m_MaxCount(maxCount), SingleMaxCount(singleMaxCount) {}

  Object* pullObject(int id);  // it still waits below the pool's root; none when it can't be made
  void pushObject(int id, Object* object);
  void ReadyObject(int id,
                   int readyCount);  // makes copies ahead, as far as a limit for all allows; at least the template
  void Clear();

 private:
  struct Node {
    int id;
    Ref<Object> parent;  // the template
    std::deque<Ref<Object>> cacheQueue;
  };
  using Nodes = std::list<Node>;  // the one that was asked for last at the front
  Node& nodeOf(int id, bool asked);
  bool prepare(Node& node);
  bool makeRoom(const Node& own);
  void keep(Node& node, Object& object);
  void forget(Nodes::iterator node);
  Object& root();

  CreateFunc CreateObject;
  int m_MaxCount, SingleMaxCount;
  int m_totalCount = 0;  // that wait
  Nodes nodes;
  std::unordered_map<int, Nodes::iterator> cacheDic;
  Ref<Object> transParent;  // inactive
};

}  // namespace game
