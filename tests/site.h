// A web server for one test, on a port of its own.
#pragma once

#include <httplib.h>

#include <string>
#include <thread>

namespace engine {

template <class Server = httplib::Server>
class Site : public Server {
 public:
  template <class... A>
  explicit Site(A... given) : Server(given...) {
    this->set_keep_alive_max_count(1);  // an open connection would delay the end
    port_ = this->bind_to_any_port("127.0.0.1");
    thread_ = std::thread([this] { this->listen_after_bind(); });
    while (!this->is_running()) std::this_thread::yield();  // before that, stop() would be lost
  }
  ~Site() override {
    this->stop();
    thread_.join();
  }
  std::string at(const std::string& path, const char* scheme = "http") const {
    return scheme + ("://127.0.0.1:" + std::to_string(port_)) + path;
  }

 private:
  int port_ = 0;
  std::thread thread_;
};

}  // namespace engine
