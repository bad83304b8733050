/*
 * Looks the program up in PATH, passes on this process's environment and blocks until it ends.
 */
#include "tools/sound/run.h"

#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <stdexcept>

namespace sound {

void run(std::vector<std::string> words) {
  std::vector<char*> arguments;
  for (std::string& word : words) arguments.push_back(word.data());
  // posix_spawnp finds the end of the arguments by this null.
  arguments.push_back(nullptr);
  pid_t process = 0;
  int result = 0;
  if (posix_spawnp(&process, arguments[0], nullptr, nullptr, arguments.data(), environ) != 0 ||
      waitpid(process, &result, 0) < 0 || result != 0)
    throw std::runtime_error(words[0] + " failed");
}

}  // namespace sound
