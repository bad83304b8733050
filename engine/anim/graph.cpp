/*
 * Reads clip files into a Graph, in which states refer to clips and to each other by index. Clips
 * are therefore read before layers, and their order must not change afterwards.
 */
#include "engine/anim/graph.h"

#include <nlohmann/json.hpp>

#include "engine/base/files.h"
#include "engine/base/json.h"

namespace engine {

namespace {

using Json = nlohmann::ordered_json;

Clip readClip(const std::string& name, const Json& from) {
  Clip clip{name, from.value("length", 0.f), from.value("loop", false), {}, readEvents(from)};
  for (const Json& track : partOf(from, "tracks")) {
    const std::string value = track.at("value");
    // One number then scales all three axes: [0.2, 1.1] becomes (1.1, 1.1, 1.1).
    const size_t least = value == "scale" ? 3 : 1;
    clip.tracks.push_back(
        {track.value("path", ""), value, Keys(track.at("keys"), readFlow(track, Flow::Linear), clip.loop, least)});
  }
  return clip;
}

Graph::Layer readLayer(const std::string& name, const Json& from, const std::vector<Clip>& clips) {
  Graph::Layer layer{name};
  const Json& states = from.at("states");
  // All names are listed before any reference is resolved, so "next" may point to a later state,
  // as from "Show" to "Idle".
  for (const auto& [state, of] : states.items()) layer.states.push_back({.name = state});
  for (Graph::State& state : layer.states) {
    const Json& of = states.at(state.name);
    if (of.contains("clip")) state.clip = int(indexOf(clips, of["clip"]));
    if (of.contains("next")) state.next = int(indexOf(layer.states, of["next"]));
  }
  if (from.contains("first")) layer.first = int(indexOf(layer.states, from["first"]));
  return layer;
}

Asset<Graph> readGraph(const std::filesystem::path& file) {
  const Json from = parseJson(readFile(file).value());
  auto graph = std::make_shared<Graph>();
  // A length at the top level marks a file that is itself a clip; it gets index 0 and an empty
  // name.
  if (from.contains("length")) graph->clips.push_back(readClip("", from));
  for (const auto& [name, clip] : partOf(from, "clips").items()) {
    graph->clips.push_back(readClip(name, clip));
  }
  for (const auto& [name, layer] : partOf(from, "layers").items()) {
    graph->layers.push_back(readLayer(name, layer, graph->clips));
  }
  return graph;
}

AT_START(readsAssets<Graph>("clips", ".json", readGraph));

}  // namespace

}  // namespace engine
