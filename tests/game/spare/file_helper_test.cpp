/*
 * Creates, reads and deletes files in a temporary folder, and watches which folders come and go
 * with them.
 */
#include "game/spare/file_helper.h"

#include <gtest/gtest.h>

#include "tests/game/log.h"

using namespace game;

TEST(FilesAnywhere, ComeAndGoWithTheirFolders) {
  const auto folder = std::filesystem::temp_directory_path() / ("anywhere-" + std::to_string(::getpid()));
  ASSERT_TRUE(FileHelper::CreateFile(folder / "a/b", "one\r\ntwo\n", "notes.txt"));
  // Both kinds of line end are cut off, and the last one doesn't add an empty line. Reading as
  // bytes keeps them.
  EXPECT_EQ(FileHelper::ReadFile(folder / "a/b/notes.txt"), (std::vector<std::string>{"one", "two"}));
  EXPECT_EQ(FileHelper::ReadFileToBytes(folder / "a/b/notes.txt"), "one\r\ntwo\n");
  // This second file keeps folder a alive: deleting notes.txt takes the emptied a/b with it but
  // stops there.
  ASSERT_TRUE(FileHelper::CreateFile(folder / "a", "", "other.txt"));
  FileHelper::DeleteFile(folder / "a/b/notes.txt");
  EXPECT_FALSE(std::filesystem::exists(folder / "a/b"));
  EXPECT_TRUE(std::filesystem::exists(folder / "a/other.txt"));

  const Heard log;
  EXPECT_EQ(FileHelper::ReadFile(folder / "a/b/notes.txt"), std::nullopt);
  // Fails because a file stands where a folder would be needed; the path then shows up in the log.
  EXPECT_FALSE(DirectoryHelper::ForceCreateDirectory(folder / "a/other.txt/below"));
  EXPECT_TRUE(log.has("notes.txt") && log.has("below")) << log.text;
  DirectoryHelper::ClearDirectory(folder);
  EXPECT_FALSE(std::filesystem::exists(folder));
}
