// Records that are kept in a file of their own, and the parts that they consist of.
//
// Whoever changes one marks it, by SetDirty of the record or of the part; the data centre saves what is marked within
// a third of a second of play.
#pragma once

#include <string>
#include <type_traits>

namespace game {

class GameDataBase {
 public:
  GameDataBase() = default;
  GameDataBase(const GameDataBase&) = delete;  // its parts know where it is
  virtual ~GameDataBase() = default;

  virtual const char* filename() const = 0;
  virtual void Init() = 0;  // after it has been read

  void SetLocalSave(bool save) { IsLocalSave = save; }
  void SetDirty(bool dirty = true) { isDirty = dirty; }
  void SaveData();  // now: without waiting for the next pass

  bool isDirty = false;
  bool encrypt = true;  // disguises name and contents of its file

 protected:
  virtual std::string buildPacket() const = 0;

 private:
  bool IsLocalSave = false;  // others are never written
};

class GameDataChildBase {
 public:
  virtual ~GameDataChildBase() = default;
  void SetGameDataBase(GameDataBase* parent) { m_parent = parent; }
  void SetDirty();

  // Gives one of its members a new value and marks the record. False when it has that value already.
  template <class T>
  bool change(T& member, const std::type_identity_t<T>& value) {
    if (member == value) return false;
    member = value;
    SetDirty();
    return true;
  }

 private:
  GameDataBase* m_parent = nullptr;
};

}  // namespace game
