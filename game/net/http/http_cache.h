// Pages that are requested repeatedly: their last text, with the tags by which a server tells whether the page has
// changed. Each is a file of four lines: address, ETag, Last-Modified, text. A text with line breaks doesn't fit this
// format, so it is fetched again in each run.
#pragma once

#include <map>
#include <string>

namespace game {

struct HttpCacheObject {
  std::string Url, ETag, LastModified, responseData;
};

class HttpCacheManager {
 public:
  static HttpCacheManager& Instance();
  const HttpCacheObject* GetCache(const std::string& url);  // null if nothing is stored
  void AddCache(const HttpCacheObject& page);               // only stored if it has an ETag and a text

 private:
  std::map<std::string, HttpCacheObject> cacheMap_;  // an empty text means that there is no file
};

}  // namespace game
