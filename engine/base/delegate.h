// Signals and slots: callbacks that can be compared, so that you can remove one by naming it again.
//
// A delegate is a target and a function. Two delegates with the same target and function are equal. A target that is a
// Thing is held weakly: once it has been freed, the call does nothing. Until then the call reaches it, even in the
// frame in which it is destroyed.
#pragma once

#include <memory>
#include <type_traits>
#include <utility>
#include <vector>

#include "engine/base/thing.h"

namespace engine {

template <class>
struct MethodClass;
template <class R, class C, class... A>
struct MethodClass<R (C::*)(A...)> {
  using type = C;
};
template <class R, class C, class... A>
struct MethodClass<R (C::*)(A...) const> {
  using type = const C;
};

template <class... A>
class Delegate {
 public:
  Delegate() = default;

  template <auto Method, class T>
  static Delegate to(T* target) {
    using Owner = typename MethodClass<decltype(Method)>::type;
    Delegate made;
    Owner* owner = target;  // stored as the class that has the method, so a derived pointer names the same delegate
    made.target_ = const_cast<void*>(static_cast<const void*>(owner));
    if constexpr (std::is_base_of_v<Thing, std::remove_cv_t<T>>) {
      if (target) made.thing_ = target->slot();
    }
    made.call_ = &callMethod<Method>;
    return made;
  }

  template <auto Function>
  static Delegate to() {
    Delegate made;
    made.call_ = &callFunction<Function>;
    return made;
  }

  // Equal only to copies of itself. Without an owner it is always called.
  template <class F>
  static Delegate with(Ref<Thing> owner, F lambda) {
    Delegate made;
    made.thing_ = owner.slot();
    made.held_ = std::make_shared<F>(std::move(lambda));
    made.target_ = made.held_.get();
    made.call_ = &callLambda<F>;
    return made;
  }

  void operator()(A... args) const {
    if (!*this) return;
    const Delegate kept = *this;  // the call may delete this delegate
    kept.call_(kept, std::forward<A>(args)...);
  }

  explicit operator bool() const {  // false once its target has been freed
    return call_ && (thing_.generation == 0 || Thing::standing(thing_));
  }
  bool operator==(const Delegate& other) const {
    return call_ == other.call_ && target_ == other.target_ && thing_ == other.thing_;
  }

 private:
  // One function for each method, whatever class the target was passed as: its address identifies the method.
  template <auto Method>
  static void callMethod(const Delegate& self, A... args) {
    using Owner = typename MethodClass<decltype(Method)>::type;
    (static_cast<Owner*>(self.target_)->*Method)(std::forward<A>(args)...);
  }
  template <auto Function>
  static void callFunction(const Delegate&, A... args) {
    Function(std::forward<A>(args)...);
  }
  template <class F>
  static void callLambda(const Delegate& self, A... args) {
    (*static_cast<F*>(self.target_))(std::forward<A>(args)...);
  }

  void* target_ = nullptr;
  Slot thing_;
  void (*call_)(const Delegate&, A...) = nullptr;
  std::shared_ptr<void> held_;
};

// Several callbacks, called in order. The list is fixed while it runs: a callback added meanwhile runs the next time,
// and a removed one still runs this time. An exception leaves the call and skips the remaining callbacks.
template <class... A>
class Calls {
 public:
  Calls& operator=(Delegate<A...> only) {  // drops all others
    list_ = std::make_shared<List>();
    if (only) list_->push_back(std::move(only));
    return *this;
  }
  Calls& operator+=(Delegate<A...> call) {  // appended, even if an equal one is there
    if (!call) return *this;
    std::erase_if(own(), std::logical_not<>());  // those whose targets have been freed
    own().push_back(std::move(call));
    return *this;
  }
  Calls& operator-=(const Delegate<A...>& call) {  // removes the last equal one
    if (!list_) return *this;
    for (size_t i = list_->size(); i-- > 0;) {
      if ((*list_)[i] == call) {
        List& mine = own();
        mine.erase(mine.begin() + std::ptrdiff_t(i));
        break;
      }
    }
    return *this;
  }
  void operator()(A... args) const {
    if (!list_) return;
    const std::shared_ptr<List> running = list_;
    for (const Delegate<A...>& call : *running) call(args...);
  }
  void clear() { list_.reset(); }
  size_t size() const { return list_ ? list_->size() : 0; }
  explicit operator bool() const { return size() > 0; }

 private:
  using List = std::vector<Delegate<A...>>;
  List& own() {  // copies the list if it is running
    if (!list_ || list_.use_count() > 1) list_ = list_ ? std::make_shared<List>(*list_) : std::make_shared<List>();
    return *list_;
  }
  std::shared_ptr<List> list_;
};

}  // namespace engine
