/*
 * Loads the user and battle records from disk, owns them in saveList_ and writes the changed ones
 * back while the game runs. user_ and battle_ only point into that list, so they are valid just as
 * long as its entries. OnUpdate, Pause and Destroy all save through saveChanged, which goes by
 * each record's isDirty.
 */
#include "game/data/data_center.h"

#include "engine/app/frame.h"
#include "engine/base/log.h"
#include "game/data/battle_data.h"
#include "game/data/user_data.h"
#include "game/data/vek_game.h"
#include "game/framework/glog.h"
#include "game/storage/bson.h"
#include "game/storage/file_mgr.h"

namespace game {

static constexpr float SaveInterval = 0.3f;

void DataCenter::LoadAll() {
  FileMgr::Instance().Flush();
  saveList_.clear();
  user_ = LoadLocalData<GameDataUser>();
  battle_ = LoadLocalData<GameDataBattle>();
  // Init waits until both records are loaded and both pointers are set.
  for (const auto& file : saveList_) file->Init();
  saveTimer_ = 0;
}

template <class T>
T* DataCenter::LoadLocalData() {
  auto file = std::make_unique<T>();
  if (const auto bytes = FileMgr::Instance().ReadFile(file->filename(), file->encrypt)) {
    std::string trouble = "empty, or not enciphered here";
    bool read = false;
    try {
      read = Bson::ToObject(Bson::withoutDigest(*bytes), *file);
    } catch (const Bson::Damaged& damaged) {
      trouble = damaged.what();
    }
    if (!read) {
      GLog::LogError("Local Data Load Failed!");
      const std::string aside = FileMgr::Instance().KeepAside(file->filename(), file->encrypt);
      log(Severity::Error, std::string(file->filename()) + ": " + trouble + "; kept as " + aside);
      // A failed read may have filled some of the fields, so the record starts again from a new
      // object.
      file = std::make_unique<T>();
    }
  }
  file->SetLocalSave(true);
  T* const loaded = file.get();
  saveList_.push_back(std::move(file));
  return loaded;
}

void DataCenter::OnUpdate(float) {
  saveTimer_ += now().dt;
  if (saveTimer_ <= SaveInterval) return;
  saveTimer_ = 0;
  saveChanged();
}

void DataCenter::saveChanged() {
  for (const auto& file : saveList_) {
    if (file->isDirty) file->SaveData();
  }
}

void DataCenter::Pause(bool paused) {
  if (paused) saveChanged();
}

void DataCenter::Destroy() {
  // Saving has to come before the flush, and both before the list is cleared, which deletes the
  // records.
  saveChanged();
  FileMgr::Instance().Flush();
  saveList_.clear();
  user_ = nullptr;
  battle_ = nullptr;
  ModuleBase::Destroy();
}

GameDataUser* VekGame::User() { return DataCenter::Instance().User(); }

GameDataBattle* VekGame::BattleData() { return DataCenter::Instance().BattleData(); }

}  // namespace game
