// Yesterday's copy of the players' database, for the day on which that is damaged.
#pragma once

#include <filesystem>

namespace server {

class Database;

// Before the database is opened. When it can't be read, or has gone, its copy takes its place, and what was there is
// kept aside. Answers whether that was so. With a damaged copy, which is kept aside too, all begins anew.
bool goBackIfDamaged(const std::filesystem::path& file);

void copyOnceADay(Database& database, const std::filesystem::path& file);

}  // namespace server
