/*
 * Keeps files below the Save folder, with names and contents optionally enciphered with the key of
 * the build. GetEncryptPath derives the stored name, and SaveFile, ReadFile and KeepAside all use
 * it, so the same name and flag lead to the same file. The functions that check or delete take the
 * name as it is on disk. Failures come back as false, none or an empty text, or are ignored when
 * deleting. GetFileString and WriteFileString work on full paths outside this scheme.
 */
#include "game/files/file_utils.h"

#include <pwd.h>
#include <unistd.h>

#include <algorithm>
#include <cstdlib>
#include <fstream>

#include "engine/base/files.h"
#include "engine/base/log.h"
#include "game/files/ciphers.h"

namespace game::FileUtils {

using namespace NetEncrypt;

constexpr std::string_view EncryptKey = FILE_KEY;  // a setting of the build; changing it makes stored files unreadable

std::filesystem::path GetPath() { return engine::dataFolder() / "Save"; }

std::filesystem::path GetFullPath(std::string_view name) {
  std::error_code failure;
  std::filesystem::create_directories(GetPath(), failure);
  return GetPath() / name;
}

// Tries XDG_DATA_HOME, then HOME, then the user database. A relative XDG_DATA_HOME is passed over,
// and an empty HOME counts as missing.
std::string PlayersFolder() {
  const char *given = std::getenv("XDG_DATA_HOME"), *home = std::getenv("HOME");
  if (given && *given == '/') return std::string(given) + "/kestrune";
  const passwd* user = home && *home ? nullptr : ::getpwuid(::getuid());
  if (user) home = user->pw_dir;
  return home && *home ? std::string(home) + "/.local/share/kestrune" : "";
}

// Enciphers each folder name separately, so the folder structure stays: "a/b" becomes the form of
// "a", a slash and the form of "b". Empty pieces vanish, so "/a//b" gives the same path.
std::string GetEncryptPath(std::string_view name, bool encrypt) {
  if (!encrypt) return std::string(name);
  std::string path;
  while (!name.empty()) {
    const size_t end = name.find('/');
    if (const std::string_view piece = name.substr(0, end); !piece.empty()) {
      std::string hidden = Encrypt(piece);
      // Base64 can contain a slash, which would split the name into folders. The change can't be
      // undone, so stored names can be computed from plain ones but not turned back.
      std::replace(hidden.begin(), hidden.end(), '/', 'A');
      path += hidden + (end == std::string_view::npos ? "" : "/");
    }
    name.remove_prefix(end == std::string_view::npos ? name.size() : end + 1);
  }
  return path;
}

std::filesystem::path GetEncryptFullPath(std::string_view name, bool encrypt) {
  return GetPath() / GetEncryptPath(name, encrypt);
}

bool SaveFile(std::string_view name, std::string_view bytes, bool encrypt) {
  // The contents become Base64 first and are enciphered second; ReadFile undoes this in reverse
  // order. The temporary text lives until writeFile returns.
  return engine::writeFile(GetEncryptFullPath(name, encrypt),
                           encrypt ? Encrypt_Bytes(PassWordHelper::Base64(bytes), EncryptKey) : bytes);
}

// None means that no regular file has this name. A file that exists but can't be read or
// deciphered gives an empty text.
std::optional<std::string> ReadFile(std::string_view name, bool encrypt) {
  const std::string path = GetEncryptPath(name, encrypt);
  const auto bytes = engine::readFile(GetPath() / path);
  if (!bytes) return IsExistFile(path) ? std::optional<std::string>("") : std::nullopt;
  if (!encrypt) return bytes;
  const auto text = DesDecrypt_Bytes(*bytes, EncryptKey);
  return text ? PassWordHelper::UnBase64(*text).value_or("") : "";
}

bool IsExistFile(std::string_view name) {
  std::error_code failure;
  return std::filesystem::is_regular_file(GetPath() / name, failure);
}

bool IsExistDirectory(std::string_view name) {
  std::error_code failure;
  return std::filesystem::is_directory(GetPath() / name, failure);
}

// For an enciphered file, pass the result of GetEncryptPath. A missing file is no error.
void DeleteFile(std::string_view name) {
  std::error_code failure;
  std::filesystem::remove(GetPath() / name, failure);
}

std::string KeepAside(std::string_view name, bool encrypt) {
  const auto aside = engine::keepAside(GetEncryptFullPath(name, encrypt));
  return aside ? aside->string() : "";
}

void DeleteDir(std::string_view name) {
  std::error_code failure;
  std::filesystem::remove_all(GetPath() / name, failure);
}

// `keep` is compared with the bare name of each entry, so it must not contain a folder. If the
// folder is missing, the loop doesn't run.
void DeleteOthers(std::string_view folder, std::string_view keep) {
  std::error_code failure;
  for (const auto& entry : std::filesystem::directory_iterator(GetPath() / folder, failure)) {
    if (entry.path().filename() != keep) std::filesystem::remove_all(entry.path(), failure);
  }
}

std::string GetFileString(const std::filesystem::path& path) { return engine::readFile(path).value_or(""); }

bool WriteFileString(const std::filesystem::path& path, std::string_view text, bool replace) {
  std::error_code failure;
  const bool grows = !replace && std::filesystem::exists(path, failure);
  // The flush comes before the test, so that a full disk shows up here. A file that doesn't exist
  // yet goes through writeFile even when appending.
  const bool isWritten =
      grows ? bool(std::ofstream(path, std::ios::app) << text << std::flush) : engine::writeFile(path, text);
  if (!isWritten) engine::log(engine::Severity::Error, "can't write " + path.string());
  return isWritten;
}
bool CreateWriteFile(const std::filesystem::path& path, std::string_view text, bool replace) {
  return WriteFileString(path, std::string(text) + "\n", replace);
}

std::string Encrypt(std::string_view text) { return Encrypt_UTF8(text, EncryptKey); }

// The namespace is spelled out because the plain name would find this function itself, which takes
// one argument.
std::string DesDecrypt(std::string_view cipher) { return NetEncrypt::DesDecrypt(cipher, EncryptKey).value_or(""); }

}  // namespace game::FileUtils
