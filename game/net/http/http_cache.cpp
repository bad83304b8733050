/*
 * Keeps pages in cacheMap_ for this run and a copy of each in a file, from which GetCache can
 * restore it in a later run.
 */
#include "game/net/http/http_cache.h"

#include "engine/base/strings.h"
#include "game/files/ciphers.h"
#include "game/files/file_utils.h"
#include "game/net/http/quorvel_log.h"

namespace game {

namespace {

// The MD5 sum turns any address into a short name that is valid for a file.
std::string fileOf(const std::string& url) { return "HttpCache/" + PlomtreeCrypto::MD5Encode(url) + ".cache"; }

HttpCacheObject load(const std::string& url) {
  const auto text = FileUtils::ReadFile(fileOf(url), false);
  if (!text) return {url};
  const auto lines = split(*text, '\n');
  // The last line break leaves an empty fifth part. Any other count means line breaks in the text
  // or an incomplete file.
  if (lines.size() == 5 && lines[4].empty()) {
    return {url, std::string(lines[1]), std::string(lines[2]), std::string(lines[3])};
  }
  QuorvelLog::LogErrorFormat("CacheLoad", "load cache failed.len = {0}", lines.size() - 1);
  return {url};
}

}  // namespace

HttpCacheManager& HttpCacheManager::Instance() {
  static HttpCacheManager only;
  return only;
}

const HttpCacheObject* HttpCacheManager::GetCache(const std::string& url) {
  auto known = cacheMap_.find(url);
  // A miss is stored too, so each address is looked up on the disk only once.
  if (known == cacheMap_.end()) known = cacheMap_.emplace(url, load(url)).first;
  return known->second.responseData.empty() ? nullptr : &known->second;
}

void HttpCacheManager::AddCache(const HttpCacheObject& page) {
  if (page.ETag.empty() || page.responseData.empty()) return;
  cacheMap_[page.Url] = page;
  const std::string text = page.Url + "\n" + page.ETag + "\n" + page.LastModified + "\n" + page.responseData + "\n";
  if (!FileUtils::SaveFile(fileOf(page.Url), text, false)) QuorvelLog::LogErrorFormat("CacheSave", "can't be written");
}

}  // namespace game
