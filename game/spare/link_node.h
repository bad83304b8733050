// Nodes in a grid that know their neighbours and can grow to all sides. The game uses tables and arrays instead.
#pragma once

#include <algorithm>
#include <cstdlib>
#include <vector>

namespace game {

struct LinkNode {
  enum Side { Up, Right, Down, Left };
  int X = 0, Y = 0;  // X grows to the right, Y upwards
  LinkNode* sides[4] = {};
};

namespace LinkNodeExtension {

inline std::vector<LinkNode*> GetAllNodes(LinkNode& node) {  // all nodes that can be reached from this one
  std::vector<LinkNode*> all{&node};
  for (size_t i = 0; i < all.size(); ++i) {
    for (LinkNode* next : all[i]->sides) {
      if (next && std::ranges::find(all, next) == all.end()) all.push_back(next);
    }
  }
  return all;
}

inline void place(LinkNode& node, LinkNode::Side side, const LinkNode& beside) {
  constexpr int right[] = {0, 1, 0, -1}, up[] = {1, 0, -1, 0};
  node.X = beside.X + right[side], node.Y = beside.Y + up[side];
}

// Puts the node on that side of `param`. With `refresh`, the nodes connected to it move along.
inline void LinkToParam(LinkNode& node, LinkNode::Side side, LinkNode& param, bool refresh) {
  param.sides[side] = &node, node.sides[(side + 2) % 4] = &param;
  place(node, side, param);
  if (!refresh) return;
  std::vector<LinkNode*> placed{&param, &node};
  for (size_t i = 1; i < placed.size(); ++i) {
    for (const auto way : {LinkNode::Up, LinkNode::Right, LinkNode::Down, LinkNode::Left}) {
      LinkNode* next = placed[i]->sides[way];
      if (!next || std::ranges::find(placed, next) != placed.end()) continue;
      place(*next, way, *placed[i]);
      placed.push_back(next);
    }
  }
}

// Rows from bottom to top, each from left to right; empty places are null. The first node is in the first row and
// column, but there are enough of them for the distances of both ends from 0.
inline std::vector<std::vector<LinkNode*>> GetLinkMap(LinkNode& node) {
  const std::vector<LinkNode*> all = GetAllNodes(node);
  const auto [left, right] = std::ranges::minmax(all, {}, &LinkNode::X);
  const auto [low, high] = std::ranges::minmax(all, {}, &LinkNode::Y);
  std::vector<std::vector<LinkNode*>> map(size_t(std::abs(high->Y) + std::abs(low->Y) + 1),
                                          std::vector<LinkNode*>(size_t(std::abs(right->X) + std::abs(left->X) + 1)));
  for (LinkNode* one : all) map[size_t(one->Y - low->Y)][size_t(one->X - left->X)] = one;
  return map;
}

}  // namespace LinkNodeExtension
}  // namespace game
