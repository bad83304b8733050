/*
 * Hands a record's packet, with a digest, to FileMgr's queue, and passes a part's mark on to its
 * record.
 */
#include "game/storage/data_file.h"

#include "game/framework/class_name.h"
#include "game/framework/glog.h"
#include "game/storage/bson.h"
#include "game/storage/file_mgr.h"

namespace game {

void GameDataBase::SaveData() {
  // Returns before isDirty is cleared, so the record stays marked.
  if (!isLocalSave_) return;
  isDirty = false;
  FileMgr::Instance().WriteFile({.filename = filename(), .encrypt = encrypt, .bytes = Bson::withDigest(buildPacket())});
}

void GameDataChildBase::SetDirty() {
  if (!parent_) return GLog::LogError("type:{0} belongs to no record", className(typeid(*this)));
  parent_->SetDirty();
}

}  // namespace game
