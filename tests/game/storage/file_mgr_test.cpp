// The saver: what reaches the disk, and what it does when the disk refuses.
#include "game/storage/file_mgr.h"

#include <gtest/gtest.h>

#include "engine/base/files.h"
#include "game/files/file_utils.h"
#include "tests/game/log.h"

using namespace game;

TEST(TheSaver, WritesTheNewestStateInTheBackground) {
  const auto folder = std::filesystem::temp_directory_path() / ("saver-" + std::to_string(::getpid()));
  setDataFolder(folder);
  FileMgr& files = FileMgr::Instance();
  files.Awake();
  for (int i = 0; i <= 200; ++i) files.WriteFile({"a", true, std::to_string(i)});
  files.WriteFile({"b", false, "plain"});
  for (int tries = 0; tries < 1000 && (files.ReadFile("a") != "200" || !files.ReadFile("b", false)); ++tries) {
    std::this_thread::sleep_for(std::chrono::milliseconds(10));
  }
  EXPECT_EQ(files.ReadFile("a"), "200");
  EXPECT_EQ(readFile(folder / "Save/data/b"), "plain");

  files.WriteFile({"a", true, "old"});
  files.Reset([] {});
  EXPECT_EQ(files.ReadFile("a"), std::nullopt) << "already";
  files.Destroy();
  EXPECT_EQ(files.ReadFile("a"), std::nullopt);
  EXPECT_EQ(files.ReadFile("b", false), std::nullopt);
  std::filesystem::remove_all(folder);
}

TEST(TheSaver, ReadsRecordsThatWriteThemselves) {
  struct Notes : FileStreamBase {
    std::string text;
    void OnInit() override { text = "new"; }
    void OnReadFromStream(FileBinaryReader& in) override { text = in.ReadString(); }
    void OnWriteToStream(FileBinaryWriter& out) const override { out.Write(text); }
  } notes;
  const auto folder = std::filesystem::temp_directory_path() / ("notes-" + std::to_string(::getpid()));
  setDataFolder(folder);
  FileMgr& files = FileMgr::Instance();
  EXPECT_EQ(files.ReadLocalFile<Notes>("notes").text, "new");
  notes.text = std::string(300, 'x');
  const std::string bytes = notes.buildPacket();
  EXPECT_EQ(bytes.substr(0, 7), std::string("\x0c\0\0\0\x2c\x01x", 7));
  files.WriteFile({"notes", true, bytes});
  files.Flush();
  EXPECT_EQ(files.ReadLocalFile<Notes>("notes").text, notes.text);
  EXPECT_EQ(files.ReadLocalFile<Notes>("notes").Version, 12u);
  files.RemoveLocalFile("notes");
  files.Flush();
  EXPECT_EQ(files.ReadLocalFile<Notes>("notes").text, "new");

  files.WriteFile({"notes", true, bytes.substr(0, 9)});
  files.Flush();
  const Heard heard;
  files.ReadLocalFile<Notes>("notes");
  EXPECT_TRUE(heard.has("FileMgr.read_local_file Notes -> the file ends too early"));
  std::filesystem::remove_all(folder);
}

TEST(TheSaver, TriesAgainWhatTheDiskRefused) {
  const auto folder = std::filesystem::temp_directory_path() / ("refused-" + std::to_string(::getpid()));
  setDataFolder(folder);
  writeFile(folder / "Save", "a file where a folder should be");
  FileMgr& files = FileMgr::Instance();
  const Heard heard;
  files.WriteFile({"a", true, "kept"});
  files.Flush();
  files.Flush();
  EXPECT_EQ(heard.text, "a can't be saved; it will be tried again\n") << "once";
  std::filesystem::remove(folder / "Save");
  files.Flush();
  EXPECT_EQ(files.ReadFile("a"), "kept");
  std::filesystem::remove_all(folder);
}

TEST(TheSaver, WritesTheOthersWhileTheDiskRefusesOne) {
  const auto folder = std::filesystem::temp_directory_path() / ("others-" + std::to_string(::getpid()));
  setDataFolder(folder);
  std::filesystem::create_directories(folder / "Save/data/a");  // where the file should be
  FileMgr& files = FileMgr::Instance();
  files.WriteFile({"a", false, "too large"});
  files.WriteFile({"b", false, "small"});
  files.Flush();
  EXPECT_EQ(files.ReadFile("b", false), "small");
  std::filesystem::remove(folder / "Save/data/a");
  files.Flush();
  EXPECT_EQ(files.ReadFile("a", false), "too large");
  std::filesystem::remove_all(folder);
}
