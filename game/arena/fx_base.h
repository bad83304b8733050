// Components for the layout files of effects. One of them on a file's root node decides how the effect plays. Without
// one, the effect just stays for its time. The part to be scaled is the node "Fx" below the root.
//
//   <node name="F1077"><FxMinToMaxToAlpha/>
//     <node name="Fx"><mesh material="Game/Fx/F1077" bind="Renderer"/></node></node>
//
// Unused effects wait inactive in their pool, so particles and trails start anew with each use.
#pragma once

#include "engine/render/renderer.h"
#include "game/battle/core/battle_view.h"

namespace game {

class FxPool;

class FxBase : public Component {
 public:
  void Init(FxPool& pool, FxHandle use);
  float Scale = 1;
  void SetScale(float scale);    // of "Fx"
  void SetLength(float length);  // of a sprite there that lies along a line, in units to both sides
  void SetTime(float seconds);   // begins a use; below 0: until Recycle()
  void Recycle();
  bool IsRecycle = true;  // in its pool
  FxHandle Use = 0;       // the present one, or the last

 protected:
  virtual void OnUpdate(float) {}
  virtual void OnReset() {}
  void frame(float dt) override;

 private:
  FxPool* pool_ = nullptr;
  float counter_ = 0;
  bool isCounting_ = false;
};

class FxCommon final : public FxBase {};

// Grows, then fades and ends itself.
class FxMinToMaxToAlpha final : public FxBase {
 public:
  static void describe(Fields<FxMinToMaxToAlpha>& f);
  Ref<Renderer> renderer;
  float ScaleSpeed = 5, AlphaSpeed = 10;  // per second

 protected:
  void OnUpdate(float dt) override;
  void OnReset() override;

 private:
  float scale_ = 0, alpha_ = 1;
};

// Sweeps over its angle, then fades. Its picture shows the start of a clockwise sweep at the top.
class FxSweep final : public FxBase {
 public:
  static void describe(Fields<FxSweep>& f);
  Ref<Renderer> renderer;
  void Play(float from, float turn, float seconds);

 protected:
  void OnUpdate(float dt) override;

 private:
  float from_ = 0, turn_ = 0, seconds_ = 1, time_ = 0;
};

// Plays its sheet once.
class FxShaderIndex final : public FxBase {
 public:
  static void describe(Fields<FxShaderIndex>& f);
  Ref<Renderer> renderer;
  float Coefficient = 20;  // of the sheet, per second

 protected:
  void OnUpdate(float dt) override;
  void OnReset() override;

 private:
  float current_ = 1;
};

}  // namespace game
