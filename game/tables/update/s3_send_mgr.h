// Newer tables from the content server, fetched at each start before the tables are read:
//
//   co_await done(S3SendMgr::Send(address));
//
// The server has a list for each version of the game: its first line ends in the number of the tables, the others name
// the files that have changed. All of them are fetched before the first is kept. A start finds the old set or the new
// one, or those that came with the game when storing was cut short: never some of each.
#pragma once

#include <string>

#include "engine/app/routine.h"

namespace game::S3SendMgr {

engine::Run Send(std::string address);  // of the server, with "/" at the end
std::string GetVersion();               // of the downloaded tables; "0" without any

}  // namespace game::S3SendMgr

// Which tables came from the server, for whoever keeps the books; the update doesn't.
namespace game::ExcelDownloadMgr {

void SetDownload(const std::string& name, bool flag);
bool GetDownload(const std::string& name);  // false unless it was set

}  // namespace game::ExcelDownloadMgr
