// The game's own files.
#include "game/files/file_utils.h"

#include <gtest/gtest.h>

#include "engine/base/files.h"

using namespace game;

// Runs FileUtils in temporary folders named after the process, so that test programs running side
// by side don't meet, and removes them at the end. SaveFile and ReadFile take the plain name,
// while IsExistFile wants the name on the disk, which GetEncryptPath gives. Notes are reached by
// their full path instead. The last test pins the cipher to one fixed text.
TEST(OwnFiles, HideNamesAndContents) {
  const auto folder = std::filesystem::temp_directory_path() / ("files-utils-" + std::to_string(::getpid()));
  engine::setDataFolder(folder);
  // The length is given because the text would otherwise end at its zero byte.
  const std::string bytes("a\0b", 3);
  ASSERT_TRUE(FileUtils::SaveFile("data/User", bytes, true));
  EXPECT_EQ(FileUtils::ReadFile("data/User"), bytes);
  EXPECT_FALSE(FileUtils::IsExistFile("data/User"));
  const std::string hidden = FileUtils::GetEncryptPath("data/User", true);
  EXPECT_EQ(hidden, FileUtils::GetEncryptPath("/data//User", true));
  // Leading and doubled slashes make no difference, but one at the end is kept.
  EXPECT_EQ(hidden + "/", FileUtils::GetEncryptPath("data/User/", true));
  EXPECT_TRUE(FileUtils::IsExistFile(hidden));

  engine::writeFile(FileUtils::GetPath() / hidden, "damaged");
  EXPECT_EQ(FileUtils::ReadFile("data/User"), "") << "there, but empty";
  EXPECT_EQ(FileUtils::ReadFile("data/Nobody"), std::nullopt);
  std::filesystem::remove_all(folder);
}

TEST(Notes, GrowUntilTheyAreReplaced) {
  const auto folder = std::filesystem::temp_directory_path() / ("files-notes-" + std::to_string(::getpid()));
  const auto notes = folder / "below/notes.txt";
  const struct {
    const char* text;
    bool replace, line;
    const char* then;
  } steps[] = {
      {"a", false, true, "a\n"}, {"b", false, false, "a\nb"}, {"c", false, true, "a\nbc\n"}, {"d", true, false, "d"}};
  for (const auto& s : steps) {
    // The steps share one file: "b" is added without a line break, so "c" lands on the same line.
    // The first step also has to create the folder.
    EXPECT_TRUE((s.line ? FileUtils::CreateWriteFile : FileUtils::WriteFileString)(notes, s.text, s.replace));
    EXPECT_EQ(FileUtils::GetFileString(notes), s.then);
  }
  // The notes are a file, so nothing can be created below them.
  EXPECT_FALSE(FileUtils::WriteFileString(notes / "no folder", "e", false));
  std::filesystem::remove_all(folder);
}

TEST(OwnFiles, KeepTheirCipher) {
  EXPECT_EQ(FileUtils::Encrypt("Item"), "nHmCIoKE+73Azn5poEfNCw==") << "stored files would become unreadable";
  EXPECT_EQ(FileUtils::DesDecrypt(FileUtils::Encrypt("grüße")), "grüße");
  for (const char* damaged : {"", "a", "no base64 !", "AAAA"}) EXPECT_EQ(FileUtils::DesDecrypt(damaged), "");
}
