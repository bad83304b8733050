#include "engine/anim/sequence.h"

#include <algorithm>
#include <deque>
#include <optional>
#include <vector>

#include "engine/app/frame.h"
#include "engine/app/run.h"
#include "engine/base/guard.h"

namespace engine {

// A line is a list of moments by time. A round plays them in order, or from last to first when it goes backwards. What
// happens at a moment may kill or complete the line itself, or add to it.
struct Timeline {
  static constexpr double Tolerance = 1e-5;  // t seconds are 60 t frames, whatever has been rounded

  struct Part {
    Tween tween;
    double at;
    bool begun = false;
  };
  struct Moment {
    enum Kind { End, Call, Start } kind;  // in this order at the same time
    double at;
    Part* part;
    Delegate<> call;
  };

  std::deque<Part> parts;
  std::vector<Moment> moments;
  std::vector<Part*> moving;  // the later-started behind
  double length = 0, lastAppended = 0;
  int rounds = 1;  // −1: without end
  bool backAndForth = false, real = false;
  std::string id;
  std::optional<Ref<Thing>> target;
  Delegate<> done;

  std::optional<double> began;  // this round, by the line's clock
  int round = 0;
  size_t next = 0;  // moment of this round
  bool over = false;

  void add(double at, Tween tween) {
    Part& part = parts.emplace_back(Part{std::move(tween), at});
    if (part.tween.seconds() > 0) add({Moment::Start, at, &part, {}});
    add({Moment::End, at + part.tween.seconds(), &part, {}});
  }
  void add(Moment moment) {
    const auto before = [](const Moment& a, const Moment& b) { return a.at == b.at ? a.kind < b.kind : a.at < b.at; };
    const auto place = std::upper_bound(moments.begin(), moments.end(), moment, before);
    if (place < moments.begin() + ptrdiff_t(next)) ++next;  // its time has gone by
    length = std::max(length, moment.at);
    moments.insert(place, std::move(moment));
  }

  bool ended() const { return over || (target && !*target); }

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
      playRound(std::min(gone, length), backAndForth && round % 2 == 1);
      if (ended() || gone < length - Tolerance) return;
      if (++round == rounds) {
        over = true;
        guarded(done);
        return;
      }
      *began += length;
      next = 0;
      if (!backAndForth) rewind();
      if (length == 0 && rounds < 0) return;  // once a pass
    }
  }

  void playRound(double gone, bool back) {
    while (next < moments.size()) {
      const Moment moment = moments[back ? moments.size() - 1 - next : next];
      if ((back ? length - moment.at : moment.at) > gone + Tolerance) break;
      ++next;
      reach(moment, back);
      if (ended()) return;
    }
    const double at = back ? length - gone : gone;
    for (size_t i = 0; i < moving.size() && !ended(); ++i) {
      Part& part = *moving[i];
      guarded([&] { part.tween.show(float((at - part.at) / part.tween.seconds())); });
    }
  }

  void reach(const Moment& moment, bool back) {
    if (moment.kind == Moment::Call) {
      guarded(moment.call);
      return;
    }
    Part& part = *moment.part;
    if (!std::exchange(part.begun, true)) guarded([&] { part.tween.begin(); });
    if (part.tween.seconds() > 0 && moment.kind == (back ? Moment::End : Moment::Start)) {
      moving.push_back(&part);
    } else {
      std::erase(moving, &part);
      guarded([&] { part.tween.show(back ? 0 : 1); });
    }
  }

  void rewind() {  // the next round begins where the first one did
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

std::vector<std::shared_ptr<Timeline>> lines;  // by age

void pass(float) {
  const size_t old = lines.size();  // what is made meanwhile begins with the next pass
  for (size_t i = 0; i < old; ++i) {
    const std::shared_ptr<Timeline> line = lines[i];
    if (!line->over) line->step();
  }
  std::erase_if(lines, [](const std::shared_ptr<Timeline>& line) {
    if (line->over) *line = {.over = true};  // those who still name it hold nothing else
    return line->over;
  });
}

const bool known = fill(Step::Tweens, pass) && atEnd([] { lines.clear(); });

}  // namespace

Sequence sequence() {
  Sequence made;
  made.line_ = lines.emplace_back(std::make_shared<Timeline>());
  return made;
}

Sequence& Sequence::append(Tween tween) {
  if (!running()) return *this;
  line_->lastAppended = line_->length;
  return insert(float(line_->length), std::move(tween));
}
Sequence& Sequence::join(Tween tween) {
  return running() ? insert(float(line_->lastAppended), std::move(tween)) : *this;
}
Sequence& Sequence::insert(float at, Tween tween) {
  if (running()) line_->add(std::max(at, 0.f), std::move(tween));
  return *this;
}
Sequence& Sequence::wait(float seconds) {
  if (running()) line_->length += std::max(seconds, 0.f);
  return *this;
}
Sequence& Sequence::call(Delegate<> call) {
  return running() ? insertCall(float(line_->length), std::move(call)) : *this;
}
Sequence& Sequence::insertCall(float at, Delegate<> call) {
  if (running()) line_->add({Timeline::Moment::Call, std::max(at, 0.f), nullptr, std::move(call)});
  return *this;
}
Sequence& Sequence::loop(int times, bool backAndForth) {
  if (running()) line_->rounds = times, line_->backAndForth = backAndForth;
  return *this;
}
Sequence& Sequence::real() {
  if (running()) line_->real = true;
  return *this;
}
Sequence& Sequence::id(std::string text) {
  if (running()) line_->id = std::move(text);
  return *this;
}
Sequence& Sequence::target(Ref<Thing> thing) {
  if (running()) line_->target = thing;
  return *this;
}
Sequence& Sequence::onDone(Delegate<> call) {
  if (running()) line_->done = std::move(call);
  return *this;
}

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
