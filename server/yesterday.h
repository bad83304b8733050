// Keeps yesterday's copy of the players' database, in case the database gets damaged.
#pragma once

#include <cstdint>
#include <filesystem>

namespace server {

class Database;

// Call it before opening the database. If that is missing or damaged, its copy replaces it, the damaged file is kept,
// and this returns true. If the copy is damaged, too, it is also kept, and the server starts with an empty database. If
// there is no room for the copy, this throws a StorageError. `version` is the one that this server writes.
bool goBackIfDamaged(const std::filesystem::path& file, int64_t version);

void copyOnceADay(Database& database, const std::filesystem::path& file);

}  // namespace server
