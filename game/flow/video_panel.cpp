/*
 * Runs the story on one clock, elapsed_: OnUpdate advances it and calls ShowNext when the next cue
 * is due, while a tap merely moves the clock forward to that cue. shown_ counts the cues that have
 * passed and picks both the picture and the text. When the time is over or the close button is
 * pressed, Skip hands leaveStory to a transition, which closes the panel and chooses between the
 * first battle and the main screen.
 */
#include "game/flow/video_panel.h"

#include "engine/app/frame.h"
#include "engine/app/script.h"
#include "game/data/user_data.h"
#include "game/data/vek_game.h"
#include "game/features/battles/game_mode_data.h"
#include "game/features/guide/guide_manager.h"
#include "game/files/player_prefs_encrypt.h"
#include "game/flow/game_logic_manager.h"
#include "game/localisation/language_manager.h"
#include "game/net/network_manager.h"
#include "game/net/vorneth_network.h"
#include "game/panels/ui_manager.h"
#include "game/panels/ui_screen_util.h"
#include "game/sound/music.h"
#include "game/ui/loading/loading_panel.h"

namespace game {

namespace {

// The times must ascend, since OnUpdate only looks at the next cue.
constexpr struct {
  float at;  // seconds
  int text;
} cues[] = {{0.5f, 301}, {3, 302}, {5, 303}, {12, 304}};
constexpr float Length = 17, SkipFrom = 3;
constexpr float FadeTime = 0.7f, Closer = 1.08f, CloserTime = 9;  // each picture slowly zooms in
constexpr const char* Seen = "new_player_first_entry";

void leaveStory() {
  UIManager::Instance().CloseUI(WindowID::VideoPanel);
  // The login is tested first, so the user data is only read once there is a login.
  if (!NetworkManager::IsLogin() || !VekGame::User()->UserInfo.IsNewUser) {
    return GameLogicManager::Instance().ChangeStrategy(GameLogicState::Outside);
  }
  GameModeData::SetMode(GameMode::MainMission, 1);
  VornethNetwork::DoGameStart(GameModeData::Start());
  GameModeData::EnterBattle();
}

// "veteran": for scripts that don't test the first start. Use it as their first line, or while the story is shown.
Routine beVeteran() {
  // Stored before the panel is looked for: as the first line of a script this already makes
  // HasBeenSeen true, and there is no panel to close yet.
  PlayerPrefsEncrypt::SetInt(Seen, 1);
  GuideDataModule::KnowAll();
  if (!UIManager::Instance().TryGetUI(WindowID::VideoPanel)) co_return;
  GuideManager::Instance().ApplyServerGuideMask(~uint64_t(0));
  UIManager::Instance().CloseUI(WindowID::VideoPanel);
  GameLogicManager::Instance().ChangeStrategy(GameLogicState::Outside);
}

AT_START(registerComponent<VideoPanel>("VideoPanel") && word("veteran", beVeteran));

}  // namespace

bool VideoPanel::HasBeenSeen() {  // settings can get lost, but a player who has fought has seen it
  MissionInfoData& progress = VekGame::User()->MissionInfo;
  return PlayerPrefsEncrypt::GetInt(Seen) == 1 || progress.IsEnter || progress.GetCurChapter() > 1;
}

void VideoPanel::describe(Fields<VideoPanel>& f) {
  f.also<UIBase>().need(FIELDS(VideoPanel, Pictures, Text_Info, infoAni, Button_Close));
}

void VideoPanel::OnInit() {
  Button_Close->onClick = Delegate<>::to<&VideoPanel::Skip>(this);
  object().get<ButtonCtrl>()->onClick = Delegate<>::to<&VideoPanel::ReadOn>(this);
}

void VideoPanel::OnShow() {
  for (const Ref<Group>& picture : Pictures) picture->alpha = picture == Pictures.front() ? 1 : 0;
  Button_Close->object().setActive(false);
  Music::Place(Music::Home);
  sequences_.Get()
      .wait(0.01f)  // until the panel has been drawn
      .call(Delegate<>::with(this, [] { ApplicationLifecycleLoadingPanel::Instance->Hide(); }))
      .insertCall(SkipFrom, Delegate<>::with(this, [this] { Button_Close->object().setActive(true); }));
}

void VideoPanel::OnLanguageChange() { Text_Info->set(shown_ > 0 ? say(cues[shown_ - 1].text) : ""); }

void VideoPanel::OnUpdate() {
  if (isLeaving_) return;
  elapsed_ += now().dt;
  if (shown_ < std::size(cues)) {
    // At most one cue per frame; after a long frame, the following updates catch up one by one.
    if (elapsed_ > cues[shown_].at) ShowNext();
  } else if (elapsed_ > Length) {
    Skip();
  }
}

void VideoPanel::ShowNext() {
  if (shown_ < Pictures.size()) {
    const Ref<Group>& picture = Pictures[shown_];
    sequences_.Get()
        .append(fade(picture, 1, FadeTime))
        .join(scaleTo(&picture->object(), Closer, CloserTime).ease(Ease::Linear));
    if (Clips* moves = picture->object().get<Clips>()) moves->play("Show");
  }
  ++shown_;
  OnLanguageChange();
  infoAni->play("Show");
}

// Brings the next picture, but not while the last one is still appearing.
void VideoPanel::ReadOn() {
  // The second picture is due at 3 s. A tap at 3.2 s is ignored, as 0.2 is less than FadeTime; a
  // tap at 4 s sets the clock to 5, and the next update shows the third.
  if (shown_ > 0 && elapsed_ - cues[shown_ - 1].at < FadeTime) return;
  elapsed_ = shown_ < std::size(cues) ? cues[shown_].at : Length;
}

void VideoPanel::Skip() {
  // The button, the clock and repeated taps can all lead here, but only the first call may start
  // the transition.
  if (std::exchange(isLeaving_, true)) return;
  UIScreenUtil::PlayTransition(leaveStory);
}

void VideoPanel::OnClose() {
  // Noted here and not in Skip, so that it holds however the panel is closed.
  PlayerPrefsEncrypt::SetInt(Seen, 1);
  sequences_.Clear();
}

}  // namespace game
