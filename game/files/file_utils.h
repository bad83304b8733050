// The files that the game keeps for itself: saves, downloaded tables, cached pictures.
//
// All of them are below one folder and are named relative to it. With `encrypt`, names and contents are disguised with
// the key of this build: that hides them from a casual look, but isn't secure. Any thread may call these.
#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

namespace game::FileUtils {

std::filesystem::path GetPath();                           // the folder itself
std::filesystem::path GetFullPath(std::string_view name);  // inside it; creates the folder if necessary
std::string PlayersFolder();                               // the current user's data folder; empty: there is none

bool SaveFile(std::string_view name, std::string_view bytes, bool encrypt);       // writes the whole file or nothing
std::optional<std::string> ReadFile(std::string_view name, bool encrypt = true);  // none if it can't be read
bool IsExistFile(std::string_view name);                                          // by its undisguised name
bool IsExistDirectory(std::string_view name);
void DeleteFile(std::string_view name);
std::string KeepAside(std::string_view name, bool encrypt);         // renames a damaged file; returns "….bad"
void DeleteDir(std::string_view name);                              // with everything in it
void DeleteOthers(std::string_view folder, std::string_view keep);  // deletes everything else in the folder

// Path of a file with a disguised name, relative to GetPath().
std::string GetEncryptPath(std::string_view name, bool encrypt);
std::filesystem::path GetEncryptFullPath(std::string_view name, bool encrypt);  // the full path

// Plain texts in any folder, such as growing logs. Without `replace` the text is appended. If the disk refuses the
// text, returns false and logs it.
std::string GetFileString(const std::filesystem::path& path);
bool WriteFileString(const std::filesystem::path& path, std::string_view text, bool replace);
bool CreateWriteFile(const std::filesystem::path& path, std::string_view text, bool replace);  // adds a line break

// Encrypts a text to Base64, and back. A text that can't be decrypted becomes empty.
std::string Encrypt(std::string_view text);
std::string DesDecrypt(std::string_view cipher);

}  // namespace game::FileUtils
