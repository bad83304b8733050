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
    process_ = fork();
    if (process_ == 0) {
      dup2(input[0], STDIN_FILENO);
      dup2(output[1], STDOUT_FILENO);
      execv(given[0], given.data());
      _exit(127);
    }
    close(input[0]);
    close(output[1]);
    held_ = input[1];
    heard_ = fdopen(output[0], "r");
  }
  ~Program() {
    if (held_ >= 0) end(true);
    fclose(heard_);
  }
  Program(const Program&) = delete;

  void say(const std::string& line) { EXPECT_GT(write(held_, (line + "\n").c_str(), line.size() + 1), 0); }
  std::string line() {  // empty when it has ended
    std::string text;
    for (int letter; (letter = std::fgetc(heard_)) != EOF && letter != '\n';) text += char(letter);
    return text;
  }
  int end(bool killed) {  // if not killed, it ends when its input closes
    if (killed) kill(process_, SIGKILL);
    close(std::exchange(held_, -1));
    int result = 0;
    waitpid(process_, &result, 0);
    return result;
  }

 private:
  pid_t process_;
  int held_;
  std::FILE* heard_;
};
