// Files from the web.
#include "game/spare/downloader.h"

#include <gtest/gtest.h>

#include <atomic>

#include "engine/app/frame.h"
#include "engine/base/files.h"
#include "game/files/ciphers.h"
#include "tests/game/data/player.h"
#include "tests/site.h"

using namespace game;

TEST(Downloads, EndAsAGroupOfWholeFiles) {
  const Player player;
  const auto folder = player.folder / "files";
  std::atomic<int> running = 0, most = 0;
  std::atomic<bool> isRight = false;
  Site<> site;
  site.Get(R"(/(\d+))", [&](const httplib::Request& request, httplib::Response& answer) {
    most = std::max(most.load(), ++running);
    // Keeps each request open long enough for several to overlap; otherwise the highest count
    // would say little about the limit on threads.
    std::this_thread::sleep_for(std::chrono::milliseconds(20));
    // File 3 comes with a successful answer and even the right length, 6 bytes, so only its MD5
    // gives it away.
    const bool isBad = request.matches[1] == "3" && !isRight;
    answer.set_content(isBad ? "broken" : "file " + std::string(request.matches[1]), "text/plain");
    --running;
  });

  DownLoadGroup group;
  for (int i = 0; i < 10; ++i) {
    group.AddByUrl(site.at("/" + std::to_string(i)), folder, "f" + std::to_string(i),
                   PlomtreeCrypto::MD5Encode("file " + std::to_string(i)));
  }
  // The address is already in the group, so it is refused even without a file name.
  EXPECT_FALSE(group.AddByUrl(site.at("/1"), folder));
  // Moves the file added last to the front. The priority has to be set before StartAsync, and f9
  // is then the first to begin.
  group.groupList[9]->priority = 2;
  std::string first;
  for (const auto& loader : group.groupList) {
    loader->OnStart += Delegate<const DownLoader&>::with({}, [&](const DownLoader& begun) {
      if (first.empty()) first = begun.CompleteFile.filename();
    });
  }
  // A group also counts as finished when some of its files have failed, so this loop ends in both
  // rounds.
  const auto finish = [&] {
    while (group.State != DownloadState::finished) gameFrame();
  };
  group.StartAsync();
  finish();
  EXPECT_EQ(first, "f9");
  EXPECT_LE(most, int(DownLoadManager::MaxThread));
  EXPECT_FALSE(group.IsCompleteDownLoad());
  EXPECT_NE(group.Error.find("/3,"), std::string::npos) << group.Error;
  // A file that fails its check leaves nothing under its final name, while its neighbours are
  // kept.
  EXPECT_FALSE(std::filesystem::exists(folder / "f3"));
  EXPECT_EQ(group.GetNotCompleteFileNameTable(), (std::map<std::string, std::string>{{"f3", site.at("/3")}}));
  EXPECT_EQ(readFile(folder / "f7"), "file 7");

  isRight = true;
  group.ReTryAsync();
  finish();
  EXPECT_TRUE(group.IsCompleteDownLoad()) << group.Error;
  EXPECT_EQ(group.Progress(), 1);
  // Ten files of 6 bytes each. The broken copy of the first round isn't added to the length, or
  // this would be 66.
  EXPECT_EQ(group.DownLoadedLength(), 60);
  EXPECT_EQ(group.ContentLength(), 60);
  EXPECT_EQ(readFile(folder / "f3"), "file 3");

  std::string heard;
  const auto hear =
      Delegate<const DownLoader&>::with({}, [&](const DownLoader& one) { heard += one.CompleteFile.filename(); });
  const auto again = DownLoadManager::DownLoadFileAsync(site.at("/1"), folder, "again", "", 6, hear);
  // The length passed in is known at once, before a frame has run.
  EXPECT_EQ(again->ContentLength, 6);
  DownLoadManager::DownLoadFileAsync(site.at("/2"), folder, "removed", "", 0, hear);
  // An address that is already being loaded gives back the same loader. The name "other" is
  // dropped, and the file ends up as "again".
  EXPECT_EQ(DownLoadManager::DownLoadFileAsync(site.at("/1"), folder, "other", ""), again);
  // Removed before the next frame, so neither its callback nor its file may appear.
  DownLoadManager::Remove(site.at("/2"));
  while (again->State != DownloadState::finished) gameFrame();
  EXPECT_EQ(heard, "again");
  EXPECT_FALSE(std::filesystem::exists(folder / "removed"));
}

TEST(ADownload, IsNotWholeIfTheServerDoesNotSayHowLongItIs) {
  const Player player;
  Site<> site;
  site.Get("/stream", [](const httplib::Request&, httplib::Response& answer) {
    // A chunked answer carries no Content-Length. The loader can't tell whether these 4 bytes are
    // all of it, so it finishes without calling the file complete and leaves none behind.
    answer.set_chunked_content_provider("text/plain", [](size_t, httplib::DataSink& sink) {
      sink.write("half", 4);
      sink.done();
      return true;
    });
  });
  const auto stream = DownLoadManager::DownLoadFileAsync(site.at("/stream"), player.folder / "files", "stream", "");
  while (stream->State != DownloadState::finished) gameFrame();
  EXPECT_FALSE(stream->IsCompleteDownLoad);
  EXPECT_FALSE(std::filesystem::exists(stream->CompleteFile));
}
