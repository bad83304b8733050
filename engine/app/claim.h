// A single instance for each data folder: two would write over each other's files.
//
// The folder's run holds a lock for as long as it lives, however it ends. A later start leaves it a line and goes once
// that has been read; the window of the first one comes forward. The line holds what the later one was asked to open.
#pragma once

#include <filesystem>
#include <optional>
#include <string>

namespace engine {

class Claim {
 public:
  Claim() = default;
  Claim(const Claim&) = delete;
  ~Claim();

  enum Answer { Mine, Called, Silent };  // of another run: it has read the line, or it hasn't
  Answer take(const std::filesystem::path& folder, const std::string& word = "");  // waits a few seconds for a run that
                                                                                   // ends or doesn't answer
  std::optional<std::string> call();  // the lines that later starts have left

 private:
  int file_ = -1;
};

}  // namespace engine
