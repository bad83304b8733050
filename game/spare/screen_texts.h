// Texts that appear for a moment above a position in the arena, on the screen's canvas. For hits, the game shows
// numbers instead (floating_text_manager.h). The texts are effects, and return to their pool by themselves:
//
//   GameResourcesMgr::Instance().Pull<SpecialHittedTextCtrl>(id)->Init(place, "Blocked", colour, 40);
#pragma once

#include "engine/text/text.h"
#include "game/engine.h"

namespace game {

class ScreenText : public Component {
 public:
  void Despawn();

 protected:
  void begin(vec3 worldPos, std::string_view text, Colour colour, float seconds);
  virtual vec2 beside(float done) = 0;  // offset on the screen; `done` goes from 0 to 1
  void late(float dt) override;

 private:
  vec3 worldPos_{0};
  float time_ = 0, seconds_ = 0;
};

class SpecialHittedTextCtrl final : public ScreenText {  // starts large and shrinks
 public:
  static void describe(Fields<SpecialHittedTextCtrl>&) {}
  void Init(vec3 worldPos, std::string_view text, Colour colour, float fontSize);

 private:
  vec2 beside(float) override { return offset_; }
  vec2 offset_{0};
};

class AttackersEffectCtrl final : public ScreenText {  // yellow; jumps up a little in each frame
 public:
  static void describe(Fields<AttackersEffectCtrl>&) {}
  void Init(vec3 worldPos, std::string_view text);

 private:
  vec2 beside(float done) override;
  vec2 movePer_{0}, moveAll_{0};
  int currentMoveCount_ = 0;
};

}  // namespace game
