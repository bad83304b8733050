// What the build does when its compiler crashes.
#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <unistd.h>

#include <cstdlib>

#include "engine/base/files.h"

using namespace engine;

namespace {

class Compiling : public testing::Test {
 protected:
  // Returns what the compiler says, or the name of the object. It crashes at its end if this shell command succeeds.
  std::string compile(const std::string& crashes, const std::string& code) const {
    writeFile(folder_ / "code.cpp", code);
    // Runs the real g++ with its messages in "said", and passes on a real mistake as exit 1.
    // Otherwise the crash command decides: if it fails, the object stays and the result is 0. If
    // it succeeds, the object is removed and the result is 4.
    writeFile(folder_ / "compiler", "g++ -H \"$@\" 2>said || { cat said; exit 1; }\n" + crashes +
                                        " || exit 0\nrm code.o\necho 'internal compiler error'\nexit 4\n");
    // Absolute, because run() changes into the folder first.
    const std::string launcher = std::filesystem::absolute("tools/compile"), header = folder_ / "cmake_pch.hxx";
    // The second redirection empties "output" again, but only after a success. So a failure leaves
    // the compiler's words there, and a success just "code.o".
    run(launcher + " bash compiler -g1 -include " + header + " -c code.cpp -o code.o >output && ls code.o >output");
    return readFile(folder_ / "output").value_or("");
  }
  void SetUp() override {
    writeFile(folder_ / "cmake_pch.hxx", "inline int one() { return 1; }");
    // Needs the same -g1 as compile(), since g++ ignores a precompiled header made with other
    // debug options.
    run("g++ -g1 -x c++-header cmake_pch.hxx -o cmake_pch.hxx.gch");
  }
  void TearDown() override { std::filesystem::remove_all(folder_); }

 private:
  const std::filesystem::path folder_ =
      std::filesystem::temp_directory_path() / ("compile-" + std::to_string(getpid()));

  void run(const std::string& command) const {
    std::ignore = std::system(("cd " + folder_.string() + " && " + command).c_str());
  }
};

}  // namespace

TEST_F(Compiling, SurvivesCrashesThatDependOnTheOptions) {
  // With -H, g++ marks a precompiled header that it uses with "!". This crash therefore lasts
  // until the header is compiled as text.
  const char* precompiled = "grep -q '^! .*gch' said";
  const char* debugged = "grep -q debug_info code.o";
  for (const char* crashes : {"false", precompiled, debugged}) {
    EXPECT_EQ(compile(crashes, "int two = one() + one();"), "code.o\n") << crashes;
  }
  // A crash that no option avoids has to be reported, and once only.
  EXPECT_EQ(compile("true", "int two = one() + one();"), "internal compiler error\n");
}

TEST_F(Compiling, ReportsMistakes) {
  // Column 19 is where "on" begins.
  EXPECT_THAT(compile("false", "int two = one() + on();"), testing::HasSubstr("code.cpp:1:19: error: "));
}
