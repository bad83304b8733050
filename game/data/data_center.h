// The player's files: reads them when the game starts and saves them as they change.
//
// A changed record goes to the saver within a third of a second of play; all records go there when the game moves to
// the background or ends. A file that can't be read is kept aside, and a new record begins.
#pragma once

#include <memory>
#include <vector>

#include "game/framework/singleton.h"
#include "game/storage/data_file.h"

namespace game {

class GameDataUser;
class GameDataBattle;

class DataCenter : public SingleClass<DataCenter> {
 public:
  void LoadAll();  // can be called again; unsaved data are dropped then

  GameDataUser* User() const { return user_; }  // null before LoadAll
  GameDataBattle* BattleData() const { return battle_; }

  void OnUpdate(float) override;
  void Pause(bool paused) override;
  void Destroy() override;

 private:
  template <class T>
  T* LoadLocalData();
  void saveChanged();

  std::vector<std::unique_ptr<GameDataBase>> saveList_;
  GameDataUser* user_ = nullptr;
  GameDataBattle* battle_ = nullptr;
  float saveTimer_ = 0;
};

}  // namespace game
