// The player's files: reads them when the game starts and saves them as they change.
//
// A third of a second of play after a change at the latest, a record is handed to the saver, and all of them when the
// game goes to the background or ends. One that can't be read is kept aside, and a new one begins.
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
  void LoadAll();  // again, too: what was there is given up

  GameDataUser* User() const { return user; }  // none before LoadAll
  GameDataBattle* BattleData() const { return battle; }

  void OnUpdate(float) override;
  void Pause(bool paused) override;
  void Destroy() override;

 private:
  template <class T>
  T* LoadLocalData();
  void saveChanged();

  std::vector<std::unique_ptr<GameDataBase>> saveList;
  GameDataUser* user = nullptr;
  GameDataBattle* battle = nullptr;
  float saveTimer = 0;
};

}  // namespace game
