// The game server under many players at once: each logs in over its own connection, then fights and reports. The
// players run on the same machine.
#include "server/server.h"

#include <httplib.h>

#include <mutex>
#include <stdexcept>
#include <thread>

#include "benchmarks/benchmark.h"
#include "engine/base/log.h"
#include "game/protocol/common.pb.h"
#include "game/protocol/frame.h"
#include "game/protocol/messages.h"
#include "game/protocol/mission.pb.h"
#include "game/protocol/user.pb.h"
#include "game/tables/csv_assistant.h"
#include "server/web.h"

using namespace game;

namespace {

using Clock = std::chrono::steady_clock;

// One player on a connection of its own. Each request waits for its answer before the next one is
// sent, so a player never has more than one on the way. The answer to the login supplies the token
// for all later requests; until then it is sent empty.
class Client {
 public:
  Client(int port, const std::string& signingText, int number)
      : web_("127.0.0.1", port), signingText_(signingText), device_("device " + std::to_string(number)) {
    web_.set_keep_alive(true);
    web_.set_tcp_nodelay(true);
  }

  // Makes one request to log in and two for each battle: 21 with the usual 10 battles, so 200
  // players make 4200.
  void play(int battles) {
    Proto::User::UserLoginResponse account;
    ask(Proto::User::UserLoginRequest(), account);
    token_ = account.accesstoken();
    for (int i = 0; i < battles; ++i) {
      Proto::Mission::MissionStartRequest start;
      start.set_battletype(1);
      Proto::Mission::MissionStartResponse started;
      ask(start, started);
      Proto::Mission::MissionCompleteRequest end;
      auto& report = *end.mutable_missioncompletedto();
      report.set_battletype(1);
      report.set_chapterid(1);
      report.set_killmonstercnt(uint32_t(1000 + i));
      auto& gold = *report.add_rewards();
      gold.set_configid(2);
      gold.set_count(300);
      Proto::Mission::MissionCompleteResponse paid;
      ask(end, paid);
    }
  }

  std::vector<double> times;  // of each answer, in microseconds

 private:
  // Takes the request by value, since it fills in the common parameters before the request becomes
  // a frame. The message type of the answer decides which id is accepted.
  template <class Request, class Answer>
  void ask(Request request, Answer& answer) {
    request.mutable_commonparams()->set_deviceid(device_);
    request.mutable_commonparams()->set_accesstoken(token_);
    const std::string frame = toFrame(request);
    const Clock::time_point start = Clock::now();
    // The signature has to cover exactly the bytes that are sent. It is calculated after the clock
    // has started, so its time counts, unlike that of building the frame or parsing the answer.
    const auto reply = web_.Put("/", {{"VekCheck", signature(signingText_, frame)}}, frame, "application/octet-stream");
    times.push_back(std::chrono::duration<double, std::micro>(Clock::now() - start).count());
    const auto parts = reply ? splitFrame(reply->body) : std::nullopt;
    // The order matters: without a reply there are no parts, and only then may id and body be
    // read.
    if (!parts || parts->id != GetMessageId(answer) || !answer.ParseFromString(std::string(parts->body)) ||
        answer.code() != 0) {
      throw std::runtime_error("a request was not answered as it should be");
    }
  }

  httplib::Client web_;
  std::string signingText_, device_, token_;
};

struct Folder {
  std::filesystem::path path = std::filesystem::temp_directory_path() / ("server-" + std::to_string(getpid()));
  ~Folder() { std::filesystem::remove_all(path); }
};

std::vector<Figure> run(const Options& options) {
  CsvAssistant::Step();
  engine::logFrom(engine::Severity::Warning);
  // Declared before the server, so it is destroyed last and the files are removed only when the
  // server is gone.
  const Folder folder;
  server::Server server(folder.path);
  const server::Web web(server);

  std::mutex busy;
  std::vector<double> times;
  std::exception_ptr failure;
  const Clock::time_point start = Clock::now();
  std::vector<std::jthread> players;
  for (int number = 0; number < options.at("players"); ++number) {
    // The number is copied because the loop changes it while threads start.
    players.emplace_back([&, number] {
      Client client(web.port(), server.signingText, number);
      std::exception_ptr failed;
      try {
        client.play(options.at("battles"));
      } catch (...) {
        // An exception that left the thread would end the whole program, so it is kept and thrown
        // again after all have finished.
        failed = std::current_exception();
      }
      const std::lock_guard guard(busy);
      times.insert(times.end(), client.times.begin(), client.times.end());
      if (failed) failure = failed;
    });
  }
  // Destroying the threads joins them. Only afterwards is the time complete, and times and failure
  // can be read without the lock.
  players.clear();
  const double seconds = std::chrono::duration<double>(Clock::now() - start).count();
  if (failure) std::rethrow_exception(failure);
  const double requests = double(times.size());
  std::vector<Figure> figures = summary(std::move(times));
  figures.insert(figures.begin(), {"requests", requests / seconds, "/s"});
  return figures;
}

const Listed listed{{
    .name = "server",
    .about = "many players at once, who log in, fight and report",
    .options = {{"players", 200}, {"battles", 10}},
    .run = run,
    .allCores = true,
}};

}  // namespace
