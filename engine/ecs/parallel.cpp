/*
 * Shares out numbered jobs among threads that stay alive between calls. The caller posts a batch,
 * wakes the threads and then takes jobs itself, so it gets everything done even if there are no
 * others. A number is claimed under the mutex, but its job runs without it.
 */
#include "engine/ecs/parallel.h"

#include <condition_variable>
#include <exception>
#include <mutex>
#include <thread>
#include <utility>
#include <vector>

namespace engine::ecs {
namespace {

// Threads that wait for work. One mutex guards everything that they share; jobs are long enough for that.
class Crew {
 public:
  Crew() {
    for (unsigned i = 1; i < std::thread::hardware_concurrency(); ++i) {
      threads_.emplace_back([this](std::stop_token stop) {
        std::unique_lock lock(mutex_);
        while (wake_.wait(lock, stop, [this] { return next_ < count_; })) work(lock);
      });
    }
  }

  void run(int count, const std::function<void(int)>& job) {
    std::unique_lock lock(mutex_);
    job_ = &job;
    next_ = 0;
    count_ = unfinished_ = count;
    wake_.notify_all();
    work(lock);
    // Nothing is left to claim here, but other threads may still be inside a job. Returning now
    // could end the life of the function that job_ points to.
    done_.wait(lock, [this] { return unfinished_ == 0; });
    if (failure_) std::rethrow_exception(std::exchange(failure_, nullptr));
  }

 private:
  void work(std::unique_lock<std::mutex>& lock) {
    while (next_ < count_) {
      const int mine = next_++;
      lock.unlock();
      std::exception_ptr failure;
      try {
        (*job_)(mine);
      } catch (...) {
        failure = std::current_exception();
      }
      lock.lock();
      // A failure doesn't stop the batch: the remaining jobs still run, and only the first
      // exception is kept for run().
      if (failure && !failure_) failure_ = failure;
      if (--unfinished_ == 0) done_.notify_one();
    }
  }

  std::mutex mutex_;
  std::condition_variable_any wake_, done_;
  const std::function<void(int)>* job_ = nullptr;
  int next_ = 0, count_ = 0, unfinished_ = 0;
  std::exception_ptr failure_;
  std::vector<std::jthread> threads_;  // last, so that the threads end first
};

}  // namespace

void inParallel(int count, const std::function<void(int)>& job) {
  static Crew crew;
  crew.run(count, job);
}

}  // namespace engine::ecs
