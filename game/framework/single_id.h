// Numbers that are never repeated.
#pragma once

namespace game {

class SingleId {
 public:
  explicit SingleId(int startId) : id_(startId - 1) {}
  static SingleId New(int startId) { return SingleId(startId); }
  int Get() { return ++id_; }  // the first one is the start id

 private:
  int id_;
};

}  // namespace game
