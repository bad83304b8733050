// Allows one running game for each data folder: two would overwrite each other's files.
//
// The first run holds a lock on the folder until it ends, however it ends. A later start leaves a line with what it was
// asked to open, waits until the first run has read it, and exits. The window of the first run then comes to the front.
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

  enum Answer { Mine, Called, Silent };  // free; another run has read the line; another run doesn't answer
  Answer take(const std::filesystem::path& folder, const std::string& word = "");  // waits a few seconds for a run that
                                                                                   // ends or doesn't answer
  std::optional<std::string> call();  // the lines that later starts have left

 private:
  int file_ = -1;
};

}  // namespace engine
