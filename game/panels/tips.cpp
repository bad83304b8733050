/*
 * Displays tips on a canvas of their own. TipsManager subscribes to the tip events in Init, turns
 * each text, tip number or network error into a string, and lets ShowTip create a TipsUICtrl for
 * it. That component sizes itself, plays one sequence and destroys its object, so several tips can
 * be visible together. TipsCtrl is separate from this path: it plays a clip and reports its end
 * through onFinish.
 */
#include "game/panels/tips.h"

#include "engine/anim/sequence.h"
#include "game/events/event_type.h"
#include "game/framework/glog.h"
#include "game/localisation/language_manager.h"
#include "game/panels/show_tips.h"
#include "game/panels/ui_manager.h"
#include "game/resources/ui_resource_creator.h"
#include "game/sound/sound_manager.h"

namespace game {

namespace {

constexpr int TipsOrder = 600, TipSound = 1000007;

AT_START(registerComponent<TipsUICtrl>("TipsUICtrl") && registerComponent<TipsCtrl>("TipsCtrl"));

}  // namespace

void TipsUICtrl::describe(Fields<TipsUICtrl>& f) { f.need(FIELDS(TipsUICtrl, text1, canvasgroup)); }

void TipsUICtrl::Init(std::string_view text) {
  constexpr float Coming = 0.6f, Stay = 1.8f, Going = 0.9f;  // seconds
  text1->set(text);
  Rect& rect = *object().rect();
  rect.setWidth(std::min(text1->preferred().x, rect.area().z));  // long texts wrap
  // Measured after the width is set, because wrapping changes the height of the text.
  rect.setHeight(text1->preferred().y + 10);
  rect.setAnchored({0, 0});
  object().setScale(vec3(0.5f));
  canvasgroup->alpha = 1;
  // The tip rises and grows until 0.6 s while its alpha falls to 0.8, stays until 2.4 s, and has
  // faded out at 3.3 s. Real time keeps it moving while the game is paused.
  sequence()
      .append(moveAnchoredY(&rect, 0.23f * canvasSize().y + 4, Coming).ease(Ease::OutQuint))
      .join(scaleTo(&object(), 1, Coming))
      .join(fade(canvasgroup, 0.8f, Coming))
      .wait(Stay)
      .append(fade(canvasgroup, 0, Going))
      .call(Delegate<>::with(this, [this] { destroy(object()); }))
      .real()
      .target(this);
}

void TipsManager::Init() {
  // Lets Init be called again without leaving a second canvas or hearing each event twice.
  DeInit();
  tipsCanvas_ = UIResourceCreator::CreateCanvas();
  tipsCanvas_->object().name = "TipsCanvas";
  tipsCanvas_->order = TipsOrder;
  tipsCanvas_->distance = UIManager::GetPlaneDistance(TipsOrder);
  heard_.add(EventType::Tips_ShowString, EventDelegate::to<&TipsManager::OnString>(this));
  heard_.add(EventType::Tips_ShowEnum, EventDelegate::to<&TipsManager::OnEnum>(this));
  heard_.add(EventType::Tips_ShowNetError, EventDelegate::to<&TipsManager::OnNetError>(this));
  heard_.add(EventType::Tips_ShowObject, EventDelegate::to<&TipsManager::OnObject>(this));
}

void TipsManager::DeInit() {
  // Unsubscribes before the canvas goes, so no later event asks for a tip on it.
  heard_.clear();
  if (tipsCanvas_) destroy(tipsCanvas_->object());
}

void TipsManager::OnString(const Event& event) { ShowTip(event.GetString(0)); }
// The number becomes a name and the name a text key: 108 gives Tips_DiamondNotEnough, which say
// translates.
void TipsManager::OnEnum(const Event& event) { ShowTip(say(nameOf(ETips(event.GetInt(0))))); }
void TipsManager::OnNetError(const Event& event) {  // number of the message, and the error code
  ShowTip(say("Tips_NetError_Code", event.GetInt(0), event.GetInt(1)));
}
void TipsManager::OnObject(const Event&) { GLog::LogError("A tip can't show an object, only texts."); }

void TipsManager::ShowTip(std::string_view text) {
  // Without a canvas, as before Init, the text is discarded.
  if (!tipsCanvas_) return;
  auto* tip = UIResourceCreator::Create<TipsUICtrl>("Game/UI/Tips_UI_Normal", &tipsCanvas_->object());
  if (tip) tip->Init(text);
}

void TipsCtrl::describe(Fields<TipsCtrl>& f) { f.need(FIELDS(TipsCtrl, Text_Name, Text_Info, ani)); }

void TipsCtrl::Init(std::string_view name, std::string_view info) {
  Text_Name->set(name);
  Text_Info->set(info);
  ani->play("TipsOne_Go");
  SoundManager::Instance().PlayUI(TipSound);
  // Ends the wait of an earlier Init, so that the new texts get their full three seconds and
  // onFinish isn't called too soon.
  stay_.stop();
  stay_ = start(Stay());
}

Routine TipsCtrl::Stay() {
  co_await seconds(3);
  onFinish(this);
}

}  // namespace game
