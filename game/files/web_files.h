// Files out of the web. Who has an HTTP client gives it here; without one nothing arrives.
#pragma once

#include <memory>
#include <string>

namespace game {

class WebFiles {
 public:
  struct File {
    bool done = false;
    int status = 0;            // of HTTP; 0: no answer
    std::string lastModified;  // the header
    std::string body;
  };
  virtual ~WebFiles() = default;

  // A server that is silent for 10 s ends a file, and so do more than `mostBytes`.
  virtual std::shared_ptr<const File> get(const std::string& address, size_t mostBytes = 16 << 20) = 0;
};

WebFiles& webFiles();
void setWebFiles(WebFiles* files);  // null: as before anybody came

}  // namespace game
