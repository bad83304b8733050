/*
 * Carries out the requests to a Listener strictly one after the other. The outermost AddOperation
 * does its own and then drains the queue; those that callbacks make meanwhile find working_ set
 * and only join the queue. Entries are found by the number of the key, which is the same in every
 * Listener.
 */
#include "game/events/listener.h"

#include <algorithm>
#include <map>
#include <string>

#include "engine/base/guard.h"

namespace game {

Listener::Key::Key(std::string_view name) {
  static std::map<std::string, size_t, std::less<>> numbers;
  auto known = numbers.find(name);
  if (known == numbers.end()) known = numbers.emplace(name, numbers.size()).first;
  number = known->second;
}

void Listener::AddOperation(Type type, Key key, EventArgs args, Callback callback) {
  if (working_) {
    // The values are copied, because the caller's array is gone by the time the request is carried
    // out.
    waitOperations_.push_back({type, key, Values(args.args.begin(), args.args.end()), std::move(callback)});
    return;
  }
  working_ = true;
  carryOut(type, key, args, callback);
  while (!waitOperations_.empty()) {
    const Operation next = std::move(waitOperations_.front());
    waitOperations_.pop_front();
    carryOut(next.type, next.key, {next.args}, next.callback);
  }
  working_ = false;
}

// The lists can't change during the loop, since whatever the callbacks request is queued.
void Listener::carryOut(Type type, Key key, const EventArgs& args, const Callback& callback) {
  if (type == Type::Clear) {
    // Stored messages stay, and still go to the next callback added under their key.
    for (Entry& entry : entries_) entry.callbacks.clear();
    return;
  }
  if (key.number >= entries_.size()) entries_.resize(key.number + 1);
  auto& [callbacks, stored] = entries_[key.number];
  const auto found = std::find(callbacks.begin(), callbacks.end(), callback);
  switch (type) {
    case Type::Add:
      if (found == callbacks.end()) {
        std::erase_if(callbacks, std::logical_not<>());  // those whose targets have been freed
        callbacks.push_back(callback);
      }
      // Emptied before the calls, so that each stored message is handed over to one added callback
      // only.
      for (const Values& message : std::exchange(stored, {})) guarded([&] { callback({message}); });
      break;
    case Type::Remove:
      if (found != callbacks.end()) callbacks.erase(found);
      break;
    case Type::Store:
      // Kept even if callbacks are present, which get it now as well.
      stored.emplace_back(args.args.begin(), args.args.end());
      [[fallthrough]];
    default:
      for (const Callback& each : callbacks) guarded([&] { each(args); });
  }
}

}  // namespace game
