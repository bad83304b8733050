// Numbers that are never repeated.
#pragma once

namespace game {

class SingleId {
 public:
  explicit SingleId(int startId) : _id(startId - 1) {}
  static SingleId New(int startId) { return SingleId(startId); }
  int Get() { return ++_id; }  // the first one is the start id

 private:
  int _id;
};

}  // namespace game
