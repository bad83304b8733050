// Records with a file of their own, and the parts of these records.
//
// If you change a record, mark it with SetDirty of the record or of the part. The data centre saves marked records
// within a third of a second of play.
#pragma once

#include <string>
#include <type_traits>

namespace game {

class GameDataBase {
 public:
  GameDataBase() = default;
  GameDataBase(const GameDataBase&) = delete;  // its parts point to it
  virtual ~GameDataBase() = default;

  virtual const char* filename() const = 0;
  virtual void Init() = 0;  // called after it has been read

  void SetLocalSave(bool save) { isLocalSave_ = save; }
  void SetDirty(bool dirty = true) { isDirty = dirty; }
  void SaveData();  // at once, without waiting for the data centre

  bool isDirty = false;
  bool encrypt = true;  // disguises the file's name and content

 protected:
  virtual std::string buildPacket() const = 0;

 private:
  bool isLocalSave_ = false;  // only these are saved
};

class GameDataChildBase {
 public:
  virtual ~GameDataChildBase() = default;
  void SetGameDataBase(GameDataBase* parent) { parent_ = parent; }
  void SetDirty();

  // Sets a member and marks the record. Returns false if the value is the same.
  template <class T>
  bool Change(T& member, const std::type_identity_t<T>& value) {
    if (member == value) return false;
    member = value;
    SetDirty();
    return true;
  }

 private:
  GameDataBase* parent_ = nullptr;
};

}  // namespace game
