// The files that the game keeps for itself: saves, downloaded tables, cached pictures.
//
// All lie below one folder and are named relative to it. With `encrypt`, names and contents are disguised under the key
// of this build: that keeps them from a passing look and protects nothing. Any thread may call these.
#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

namespace game::FileUtils {

std::filesystem::path GetPath();                           // the folder itself
std::filesystem::path GetFullPath(std::string_view name);  // in it; makes it if it isn't there
std::string PlayersFolder();  // where whoever uses this computer keeps what is his; empty: nowhere

bool SaveFile(std::string_view name, std::string_view bytes, bool encrypt);       // whole or not at all
std::optional<std::string> ReadFile(std::string_view name, bool encrypt = true);  // empty when it can't be read
bool IsExistFile(std::string_view name);                                          // by its plain name
bool IsExistDirectory(std::string_view name);
void DeleteFile(std::string_view name);
std::string KeepAside(std::string_view name, bool encrypt);         // renames a damaged one; answers "….bad"
void DeleteDir(std::string_view name);                              // with all that is in it
void DeleteOthers(std::string_view folder, std::string_view keep);  // everything in a folder but this

// Where a file with a disguised name lies, below GetPath().
std::string GetEncrpytPath(std::string_view name, bool encrypt);
std::filesystem::path GetEncryptFullPath(std::string_view name, bool encrypt);  // with it

// Plain texts anywhere, such as notes that grow: without `replace` the text is put behind what is there. False, and a
// line in the log, when the disk refuses it.
std::string GetFileString(const std::filesystem::path& path);
bool WriteFileString(const std::filesystem::path& path, std::string_view text, bool replace);
bool CreateWriteFile(const std::filesystem::path& path, std::string_view text, bool replace);  // with a line break

// A text as Base64 of its cipher, and back. What doesn't decipher reads as empty.
std::string Encrypt(std::string_view text);
std::string DesDecrypt(std::string_view cipher);

}  // namespace game::FileUtils
