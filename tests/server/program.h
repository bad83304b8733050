// Another program of the build, as a process of its own with both ends of its console.
#pragma once

#include <fcntl.h>
#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <cstdio>
#include <string>
#include <vector>

class Program {
 public:
  explicit Program(std::vector<std::string> words) {
    words[0] = std::filesystem::canonical("/proc/self/exe").parent_path() / words[0];
    std::vector<char*> given;
    for (std::string& word : words) given.push_back(word.data());
    given.push_back(nullptr);
    int input[2], output[2];
    EXPECT_EQ(pipe2(input, O_CLOEXEC) + pipe2(output, O_CLOEXEC), 0);
    process = fork();
    if (process == 0) {
      dup2(input[0], STDIN_FILENO);
      dup2(output[1], STDOUT_FILENO);
      execv(given[0], given.data());
      _exit(127);
    }
    close(input[0]);
    close(output[1]);
    held = input[1];
    heard = fdopen(output[0], "r");
  }
  ~Program() {
    if (held >= 0) end(true);
    fclose(heard);
  }
  Program(const Program&) = delete;

  void say(const std::string& line) { EXPECT_GT(write(held, (line + "\n").c_str(), line.size() + 1), 0); }
  std::string line() {  // empty when it has ended
    std::string text;
    for (int letter; (letter = std::fgetc(heard)) != EOF && letter != '\n';) text += char(letter);
    return text;
  }
  int end(bool killed) {  // if not killed, it ends when its input closes
    if (killed) kill(process, SIGKILL);
    close(std::exchange(held, -1));
    int result = 0;
    waitpid(process, &result, 0);
    return result;
  }

 private:
  pid_t process;
  int held;
  std::FILE* heard;
};
