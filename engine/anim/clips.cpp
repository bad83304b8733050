/*
 * Plays clips on an object and those below it: every layer of the graph is in at most one state,
 * whose clip sets values through dials and reports events. play() finds a state and enters it
 * through go(); pose() then advances each layer by step(), which calls tell() for events and
 * show() for values. Setting a value can reach back into this component and change its layers. So
 * go() gives each start a new run number, and code that goes on after such a call, or later,
 * compares it first.
 */
#include "engine/anim/clips.h"

#include <algorithm>

#include "engine/base/log.h"

namespace engine {

namespace {

// Sums of frame times can end just short of a clip's end or an event; within this distance they
// count as there.
constexpr float Tolerance = 1e-5f;  // seconds
uint64_t lastRun = 0;

AT_START(registerComponent<Clips>("clips"));

}  // namespace

void Clips::describe(Fields<Clips>& f) { f.value(FIELDS(Clips, time)).value("graph", &Clips::graph_); }

void Clips::setGraph(std::string_view path) {
  graph_ = load<Graph>(path);
  if (!graph_) reportOnce(Severity::Warning, "there are no clips " + std::string(path));
  restart();
}

void Clips::replace(std::string_view clip, std::string_view path) {
  // Only the first clip of the file is used. A clip that is already playing goes on, as enter()
  // looks up the replacement.
  const Asset<Graph> file = load<Graph>(path);
  if (!file || file->clips.empty()) return reportOnce(Severity::Warning, "there is no clip " + std::string(path));
  replaced_.insert_or_assign(std::string(clip), file);
}

// Another component may play something while the object is being activated, before enabled() is called here.
bool Clips::begin() {
  if (!on_ && object().active() && isEnabled()) {
    // Set before restart(), which enters the first states only while this is true.
    on_ = true;
    wake(*this);
    restart();
  }
  return on_;
}
void Clips::enabled() { begin(); }
void Clips::disabled() {
  // With this false, restart() only clears the layers and enters nothing.
  on_ = false;
  sleep();
  restart();
}

void Clips::restart() {
  layers_.assign(graph_ ? graph_->layers.size() : 0, {});
  for (int i = 0; on_ && i < int(layers_.size()); ++i) {
    if (const int first = graph_->layers[size_t(i)].first; first >= 0) go({i, first}, 0);
  }
}

// ---- states

Clips::Place Clips::find(std::string_view state, std::string_view layer) const {
  // An empty layer name fits every layer, and the first one that has the state wins. Without a
  // graph nothing is found.
  for (size_t l = 0; graph_ && l < graph_->layers.size(); ++l) {
    const auto& [name, first, states] = graph_->layers[l];
    const auto found = std::ranges::find(states, state, &Graph::State::name);
    if ((layer.empty() || layer == name) && found != states.end()) return {int(l), int(found - states.begin())};
  }
  reportOnce(Severity::Warning, object().name + " has no state " + std::string(state));
  return {-1, -1};
}

// True means that the state exists, even if the object is inactive and nothing starts. `from` is a
// part of the length: 0.5 starts a clip of 2 seconds at 1 second.
bool Clips::play(std::string_view state, std::string_view layer, float from) {
  const Place place = find(state, layer);
  if (place.layer < 0) return false;
  const Clip* clip = clipOf(place);
  if (begin()) go(place, clip ? clip->length * from : 0);
  return true;
}

std::string_view Clips::current(std::string_view layer) const {
  for (size_t l = 0; l < layers_.size(); ++l) {
    const Graph::Layer& one = graph_->layers[l];
    if (!layer.empty() && layer != one.name) continue;
    return layers_[l].state < 0 ? std::string_view() : one.states[size_t(layers_[l].state)].name;
  }
  return {};
}

const Clip* Clips::clipOf(Place place) const {
  const int clip = graph_->layers[size_t(place.layer)].states[size_t(place.state)].clip;
  if (clip < 0) return nullptr;
  const Clip& usual = graph_->clips[size_t(clip)];
  const auto other = replaced_.find(usual.name);
  return other == replaced_.end() ? &usual : &other->second->clips[0];
}

void Clips::go(Place to, float at) {
  // A new run makes events still waiting from the previous one void. enter() alone keeps the run,
  // so when a clip leads on to the next state, its last events are still reported.
  layers_[size_t(to.layer)].run = ++lastRun;
  enter(to, at);
}

void Clips::enter(Place place, float at) {
  Playing& playing = layers_[size_t(place.layer)];
  const Clip* clip = clipOf(place);
  playing = {.state = place.state, .clip = clip, .at = at, .run = playing.run};
  if (!clip) return;
  if (at > 0) {
    // Skips events up to and including the starting point. A start at 0 doesn't come here, so an
    // event at 0 is reported.
    const auto next = std::ranges::upper_bound(clip->events, at, {}, &AnimationEvent::at);
    playing.event = size_t(next - clip->events.begin());
  }
  for (const Clip::Track& track : clip->tracks) {
    const Dial* dial = dialOf(track);
    if (dial) playing.moves.push_back({&track.keys, dial});
  }
  show(playing);
}

const Dial* Clips::dialOf(const Clip::Track& track) {
  // Remembered by path and value. An object without such a value is remembered as well and isn't
  // searched again. Playing::moves points to these dials, so entries must stay where they are.
  Target& target = targets_[track.path + ":" + track.value];
  if (!target.object) {
    Object* found = object().find(track.path);
    target = {found, found ? findDial(*found, track.value) : Dial()};
    if (!target.dial) {
      reportOnce(Severity::Warning, object().name + " has no " + track.value + " at \"" + track.path + "\"");
    }
  }
  return target.dial ? &target.dial : nullptr;
}

// ---- time

void Clips::pose() {
  if (std::ranges::none_of(layers_, &Playing::clip)) return;  // so for most buttons, most of the time
  const float seconds = stepOf(object(), time) * speed;
  for (int i = 0; i < int(layers_.size()); ++i) step(i, seconds);
}

void Clips::step(int layer, float seconds) {
  Playing& playing = layers_[size_t(layer)];
  if (!playing.clip || seconds <= 0) return;
  // Each pass plays to the end of the clip. A loop of 1 second at 0.9 with a step of 0.25 uses
  // 0.1, starts again and ends at 0.15.
  for (const Clip& clip = *playing.clip; seconds >= clip.length - playing.at - Tolerance;) {
    seconds = std::max(seconds - (clip.length - playing.at), 0.f);
    playing.at = clip.length;
    tell(layer, seconds);
    // A loop without length would never use up the step, so it ends like a single clip.
    if (!clip.loop || clip.length <= 0) {
      const uint64_t run = playing.run;
      show(playing);
      // A value has started something else or cleared the layer, so this clip's end no longer
      // matters.
      if (playing.run != run) return;
      // The state stays, so current() still names it after its clip has ended.
      playing.clip = nullptr;
      const int next = graph_->layers[size_t(layer)].states[size_t(playing.state)].next;
      if (next >= 0) enter({layer, next}, 0);
      return;
    }
    playing.at = 0;
    playing.event = 0;
  }
  playing.at += seconds;
  tell(layer, 0);
  show(playing);
}

// Reports the events that the clip has reached. `more`: the part of the step that is still to be played in this frame.
void Clips::tell(int layer, float more) {
  Playing& playing = layers_[size_t(layer)];
  const auto& events = playing.clip->events;
  for (; playing.event < events.size() && events[playing.event].at <= playing.at + Tolerance; ++playing.event) {
    const AnimationEvent& event = events[playing.event];
    // Passes how long ago the event was at the end of this frame: one at 0.95 in a clip of 1
    // second, with 0.15 still to play, gives 0.2. The function keeps a copy of the event and
    // checks that this component and the run still exist.
    tellAfterPoses(playing.at - event.at + more, [=, self = Ref<Clips>(this), run = playing.run] {
      if (self && size_t(layer) < self->layers_.size() && self->layers_[size_t(layer)].run == run) {
        self->onEvent(&self->object(), event.name);
      }
    });
  }
}

void Clips::show(const Playing& playing) {
  // A copy, because playing refers to the layer itself, which setting a value can change.
  const uint64_t run = playing.run;
  for (size_t i = 0; i < playing.moves.size() && playing.run == run; ++i) {  // a value may deactivate this object
    const auto& [keys, dial] = playing.moves[i];
    dial->set(keys->at(playing.at, dial->get()));
  }
}

}  // namespace engine
