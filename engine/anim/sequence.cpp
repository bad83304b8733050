#include "engine/anim/sequence.h"

#include <algorithm>
#include <cmath>
#include <deque>
#include <optional>
#include <vector>

#include "engine/app/frame.h"
#include "engine/app/run.h"
#include "engine/base/guard.h"

namespace engine {

// A timeline is a list of moments, ordered by time. Each round goes through them in order, or backwards. What happens
// at a moment may kill or complete the timeline, or add to it.
struct Timeline {
  static constexpr double Tolerance = 1e-5;  // so that t seconds take 60 t frames, despite rounding
  static double rounded(double at) { return std::round(std::max(at, 0.0) / Tolerance) * Tolerance; }

  struct Part {
    Tween tween;
    double at;
    bool begun = false;
    double end() const { return at + tween.seconds(); }
  };
  struct Moment {
    enum Kind { End, Call, Start } kind;  // in this order at the same time
    double at;
    Part* part;
    Delegate<> call;
  };

  std::deque<Part> parts;
  std::vector<Moment> moments;
  std::vector<Part*> moving;  // in order of start
  double length = 0, lastAppended = 0;
  int rounds = 1;  // −1: endless
  bool backAndForth = false, real = false;
  std::string id;
  std::optional<Ref<Thing>> target;

  std::optional<double> began;  // start of this round, by the timeline's clock
  int round = 0;
  size_t next = 0;  // index of the next moment in this round
  bool over = false;

  void add(double at, Tween tween) {
    Part& part = parts.emplace_back(Part{std::move(tween), rounded(at)});
    if (part.tween.seconds() > 0) add({Moment::Start, part.at, &part, {}});
    add({Moment::End, part.end(), &part, {}});
  }
  void add(Moment moment) {
    moment.at = rounded(moment.at);  // so that equal times compare equal
    const auto before = [](const Moment& a, const Moment& b) { return a.at == b.at ? a.kind < b.kind : a.at < b.at; };
    const auto place = std::upper_bound(moments.begin(), moments.end(), moment, before);
    if (place < moments.begin() + ptrdiff_t(next)) ++next;  // it is in the past, so skip it
    length = std::max(length, moment.at);
    moments.insert(place, std::move(moment));
  }

  bool ended() const { return over || (target && !*target); }
  bool back() const { return backAndForth && round % 2 == 1; }

  void step() {
    const Clock& clock = now();
    const double time = real ? clock.realTime : clock.time;
    if (!began) began = time - (real ? clock.realDt : clock.dt);
    play(time);
    over = ended();
  }

  void play(double time) {
    while (!ended()) {
      const double gone = time - *began;
      playRound(std::min(gone, length));
      if (ended() || gone < length - Tolerance) return;
      if (round + 1 == rounds) {
        over = true;
        return;
      }
      if (gone < length + Tolerance) return;  // the end stays visible for a frame before the next round
      ++round;
      *began += length;
      next = 0;
      if (!backAndForth) rewind();
      if (length == 0 && rounds < 0) return;  // an endless one of length 0 plays once for each pass
    }
  }

  void playRound(double gone) {
    double reached = -1;
    while (next < moments.size()) {
      const Moment moment = moments[back() ? moments.size() - 1 - next : next];
      const double when = back() ? length - moment.at : moment.at;
      if (when > gone + Tolerance) break;
      if (when > reached) move(moment.at);
      reached = when;
      if (ended()) return;
      ++next;
      reach(moment);
      if (ended()) return;
    }
    if (gone > reached + Tolerance) move(back() ? length - gone : gone);
  }

  // Updates all running tweens to that time.
  void move(double at) {
    for (size_t i = 0; i < moving.size() && !ended(); ++i) {
      const Part& part = *moving[i];
      const bool there = back() ? at < part.at + Tolerance : at > part.end() - Tolerance;
      if (there) moving.erase(moving.begin() + ptrdiff_t(i--));
      guarded([&] { part.tween.show(there ? !back() : float((at - part.at) / part.tween.seconds())); });
    }
  }

  void reach(const Moment& moment) {
    if (moment.kind == Moment::Call) return void(guarded(moment.call));
    Part& part = *moment.part;
    if (!std::exchange(part.begun, true)) guarded([&] { part.tween.begin(); });
    if (part.tween.seconds() <= 0) {
      guarded([&] { part.tween.show(!back()); });
    } else if (moment.kind == (back() ? Moment::End : Moment::Start)) {
      moving.push_back(&part);
    }
  }

  void rewind() {  // the next round starts from the same values as the first
    for (size_t i = parts.size(); i-- > 0 && !ended();) {
      guarded([&] { parts[i].tween.show(0); });
    }
  }

  void complete() {
    if (rounds < 0) over = true;
    if (!began) began = 0;
    play(*began + (rounds - round) * length);
  }
};

namespace {

std::vector<std::shared_ptr<Timeline>> lines;  // in order of creation

void pass(float) {
  const size_t old = lines.size();  // those created meanwhile start in the next pass
  for (size_t i = 0; i < old; ++i) {
    const std::shared_ptr<Timeline> line = lines[i];
    if (!line->over) line->step();
  }
  std::erase_if(lines, [](const std::shared_ptr<Timeline>& line) {
    if (line->over) *line = {.over = true};  // frees the contents, since Sequences may still refer to it
    return line->over;
  });
}

AT_START(fill(Step::Tweens, pass) && atEnd([] { lines.clear(); }));

}  // namespace

Sequence sequence() {
  Sequence made;
  made.line_ = lines.emplace_back(std::make_shared<Timeline>());
  return made;
}

Timeline& Sequence::line() {
  static Timeline nowhere;  // absorbs calls on a sequence that has ended
  nowhere = {};
  return running() ? *line_ : nowhere;
}

Sequence& Sequence::append(Tween tween) {
  Timeline& to = line();
  to.lastAppended = to.length;
  to.add(to.length, std::move(tween));
  return *this;
}
Sequence& Sequence::join(Tween tween) {
  Timeline& to = line();
  to.add(to.lastAppended, std::move(tween));
  return *this;
}
Sequence& Sequence::insert(float at, Tween tween) { return line().add(at, std::move(tween)), *this; }
Sequence& Sequence::wait(float seconds) { return line().length += std::max(seconds, 0.f), *this; }
Sequence& Sequence::call(Delegate<> call) {
  Timeline& to = line();
  to.add({Timeline::Moment::Call, to.length, nullptr, std::move(call)});
  return *this;
}
Sequence& Sequence::insertCall(float at, Delegate<> call) {
  line().add({Timeline::Moment::Call, at, nullptr, std::move(call)});
  return *this;
}
Sequence& Sequence::loop(int times, bool backAndForth) {
  line().rounds = times;
  line().backAndForth = backAndForth;
  return *this;
}
Sequence& Sequence::real() { return line().real = true, *this; }
Sequence& Sequence::id(std::string text) { return line().id = std::move(text), *this; }
Sequence& Sequence::target(Ref<Thing> thing) { return line().target = thing, *this; }

void Sequence::kill() {
  if (line_) line_->over = true;
}
void Sequence::complete() {
  if (running()) line_->complete();
}
bool Sequence::running() const { return line_ && !line_->ended(); }

void killTweens(std::string_view id) {
  for (const auto& line : lines) line->over |= line->id == id;
}
void killTweens(Ref<Thing> target) {
  for (const auto& line : lines) line->over |= line->target == target;
}

}  // namespace engine
