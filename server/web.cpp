/*
 * Connects the server to HTTP on the local machine. Frames put to "/" go to answer(), table and
 * bundle files come from the server's folder, and the remaining routes go to page(). The
 * constructor binds the port and returns once its thread is listening; the destructor stops that
 * thread and waits for it. The routes keep a reference to the Server, which must outlive this
 * object.
 */
#include "server/web.h"

#include <fmt/chrono.h>
#include <httplib.h>

#include <thread>

#include "engine/base/files.h"
#include "game/protocol/frame.h"
#include "server/mail.h"
#include "server/server.h"

namespace server {

namespace {

void answerFrame(Server& server, const httplib::Request& request, httplib::Response& response) {
  Reply reply =
      answer(server, request.body, request.get_header_value("VekCheck"), request.get_header_value("messageGuid"));
  // The delay occupies this connection's thread from the pool, after answer() has returned.
  std::this_thread::sleep_for(std::chrono::seconds(reply.delay));
  response.status = reply.status;
  if (reply.cut) {  // announces four bytes and closes the connection
    response.set_content_provider(4, "application/octet-stream",
                                  [](size_t, size_t, httplib::DataSink&) { return false; });
  } else {
    response.set_content(std::move(reply.body), "application/octet-stream");
  }
}

void answerPage(Server& server, const httplib::Request& request, httplib::Response& response) {
  Page found = page(server, request.method, request.path, request.body, request.get_header_value("AccessToken"));
  response.status = found.status;
  response.set_content(std::move(found.text), "application/json");
}

void answerFile(Server& server, const httplib::Request& request, httplib::Response& response) {
  // The leading slash is cut off because joining an absolute path would discard the folder. The
  // route's pattern makes each name begin with a word character, so ".." cannot be one of them.
  const auto file = server.folder / "files" / request.path.substr(1);
  auto bytes = engine::readFile(file);
  if (!bytes) {
    response.status = 404;
    return;
  }
  struct stat about {};
  stat(file.c_str(), &about);
  response.set_header("Last-Modified", fmt::format("{:%a, %d %b %Y %T GMT}", fmt::gmtime(about.st_mtime)));
  response.set_content(std::move(*bytes), "application/octet-stream");
}

}  // namespace

// Derived from the library's class to reach its protected socket. Calling listen() again on a
// bound socket replaces the queue length, so waitForMore() has to follow the binding.
struct Web::Listener : httplib::Server {
  // The library's queue holds only five waiting connections.
  void waitForMore() { ::listen(svr_sock_, 512); }
  std::thread thread;
};

Web::Web(Server& server, int port, size_t connections) : listener_(std::make_unique<Listener>()) {
  using Request = httplib::Request;
  using Response = httplib::Response;
  httplib::Server& web = *listener_;
  // The library owns and deletes the pool. A connection that is kept open holds its thread, so
  // `connections` limits how many are served at once.
  web.new_task_queue = [=] { return new httplib::ThreadPool(connections); };  // each takes a thread
  web.set_tcp_nodelay(true);
  web.set_payload_max_length(game::LongestFrame);
  web.Put("/", [&](const Request& request, Response& response) { answerFrame(server, request, response); });
  web.Get(R"(/(excel|bundles)/\w[\w.]*/\w[\w.]*)",
          [&](const Request& request, Response& response) { answerFile(server, request, response); });
  const auto page = [&](const Request& request, Response& response) { answerPage(server, request, response); };
  // The library tries patterns in the order of registration, so this one, which matches
  // everything, must come after the file route.
  web.Get(".*", page).Post(".*", page).Patch(".*", page).Delete(".*", page);

  // Port 0 asks the system for a free port; a negative result means that none could be bound.
  port_ = port ? port : web.bind_to_any_port("127.0.0.1");
  if (port_ < 0 || (port && !web.bind_to_port("127.0.0.1", port))) throw std::runtime_error("the port is taken");
  listener_->waitForMore();
  listener_->thread = std::thread([&web] { web.listen_after_bind(); });
  while (!web.is_running()) std::this_thread::yield();  // an earlier stop() would have no effect
}

Web::~Web() {
  listener_->stop();
  // stop() makes the listening call return. The thread must be joined before it is destroyed, or
  // std::thread would end the program.
  listener_->thread.join();
}

}  // namespace server
