/*
 * Lets one Claim hold a folder while two threads ask for it: the second start is answered Called
 * and its line reaches the holder, the third gets the folder itself.
 */
#include "engine/app/claim.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include <thread>

using namespace engine;

TEST(AFolder, BelongsToOneRunAndASecondStartCallsIt) {
  const auto folder = std::filesystem::temp_directory_path() / ("claim-" + std::to_string(::getpid()));
  std::filesystem::create_directories(folder);
  std::optional<Claim> first(std::in_place);
  EXPECT_EQ(first->take(folder), Claim::Mine);
  EXPECT_FALSE(first->call());

  Claim::Answer answer = Claim::Mine;
  std::thread second([&] { answer = Claim().take(folder, "a://b/c"); });
  std::optional<std::string> line;
  while (!(line = first->call())) std::this_thread::yield();
  second.join();
  EXPECT_EQ(line, "a://b/c\n");
  EXPECT_EQ(answer, Claim::Called);

  std::thread third([&] { answer = Claim().take(folder); });  // while the first one ends and no longer listens
  std::this_thread::sleep_for(std::chrono::milliseconds(50));
  // Nobody polls call() any more, so the third start has to notice that the holder is gone.
  first.reset();
  third.join();
  EXPECT_EQ(answer, Claim::Mine);
  std::filesystem::remove_all(folder);
}
