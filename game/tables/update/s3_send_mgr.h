// Downloads newer tables from the content server, at each start, before the tables are read:
//
//   co_await done(S3SendMgr::Send(address));
//
// The server has a list for each version of the game: its first line ends in the number of the tables, the others name
// the files that have changed. Nothing is stored until all files have arrived. So a start finds either the old set or
// the new one, never a mix; if storing was cut short, it uses the tables that came with the game.
#pragma once

#include <string>

#include "engine/app/routine.h"

namespace game::S3SendMgr {

engine::Run Send(std::string address);  // address of the server, with "/" at the end
std::string GetVersion();               // of the downloaded tables; "0" if there are none

}  // namespace game::S3SendMgr

// Notes which tables came from the server. The update itself doesn't use this.
namespace game::ExcelDownloadMgr {

void SetDownload(const std::string& name, bool flag);
bool GetDownload(const std::string& name);  // false unless it was set

}  // namespace game::ExcelDownloadMgr
