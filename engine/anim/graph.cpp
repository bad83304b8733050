#include "engine/anim/graph.h"

#include <algorithm>
#include <nlohmann/json.hpp>
#include <stdexcept>

#include "engine/base/files.h"
#include "engine/base/json.h"

namespace engine {

namespace {

using Json = nlohmann::ordered_json;

template <class T>
int indexOf(const std::vector<T>& all, const std::string& name) {
  const auto found = std::ranges::find(all, name, &T::name);
  if (found == all.end()) throw std::runtime_error("there is no \"" + name + "\"");
  return int(found - all.begin());
}

Clip readClip(const std::string& name, const Json& from) {
  Clip clip{name, from.value("length", 0.f), from.value("loop", false),
            {},   readEvents(from),          from.value("skeleton", "")};
  for (const Json& track : from.value("tracks", Json::array())) {
    const Flow flow = readFlow(track, Flow::Linear);
    clip.tracks.push_back({track.value("path", ""), track.at("value"), Keys(track.at("keys"), flow, clip.loop)});
    if (clip.tracks.back().value == "scale") clip.tracks.back().keys.spread(3);
  }
  return clip;
}

std::vector<Graph::Exit> readExits(const Json& from, const char* list, const Graph::Layer& layer) {
  std::vector<Graph::Exit> exits;
  for (const Json& one : from.value(list, Json::array())) {
    exits.push_back({indexOf(layer.states, one.at("to")), one.at("when"), {}});
    if (one.contains("is")) exits.back().is = one["is"].get<bool>();
  }
  return exits;
}

Graph::Layer readLayer(const std::string& name, const Json& from, const std::vector<Clip>& clips) {
  Graph::Layer layer{name};
  const Json& states = from.at("states");
  for (const auto& [state, of] : states.items()) layer.states.push_back({.name = state});
  for (Graph::State& state : layer.states) {
    const Json& of = states.at(state.name);
    if (of.contains("clip")) state.clip = indexOf(clips, of["clip"]);
    if (of.contains("next")) state.next = indexOf(layer.states, of["next"]);
    const Json speed = of.value("speed", Json(1));
    if (speed.is_string()) {
      speed.get_to(state.speedFrom);
    } else {
      speed.get_to(state.speed);
    }
    state.exits = readExits(of, "exits", layer);
  }
  if (from.contains("first")) layer.first = indexOf(layer.states, from["first"]);
  layer.any = readExits(from, "any", layer);
  return layer;
}

Asset<Graph> read(const std::filesystem::path& file) {
  const Json from = parseJson(readFile(file).value());
  auto graph = std::make_shared<Graph>();
  if (from.contains("length")) graph->clips.push_back(readClip("", from));
  for (const auto& [name, clip] : from.value("clips", Json::object()).items()) {
    graph->clips.push_back(readClip(name, clip));
  }
  for (const auto& [name, layer] : from.value("layers", Json::object()).items()) {
    graph->layers.push_back(readLayer(name, layer, graph->clips));
  }
  return graph;
}

const bool known = readsAssets<Graph>("clips", ".json", read);

}  // namespace

std::vector<AnimationEvent> readEvents(const Json& owner) {
  std::vector<AnimationEvent> events;
  for (const Json& one : owner.value("events", Json::array())) events.push_back({one.at(0), one.at(1)});
  std::ranges::stable_sort(events, {}, &AnimationEvent::at);
  return events;
}

}  // namespace engine
