// Pages that are asked for again and again: what came last, with the marks by which a server tells whether it is still
// the same. Each lies in a file of four lines: address, ETag, Last-Modified, text. One with line breaks in it is no
// such file and is fetched anew in each run.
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
  const HttpCacheObject* GetCache(const std::string& url);  // none: nothing is kept
  void AddCache(const HttpCacheObject& page);               // kept only with an ETag and a text

 private:
  std::map<std::string, HttpCacheObject> cacheMap;  // with an empty text: there is no file
};

}  // namespace game
