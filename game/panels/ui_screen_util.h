// The screen in design units, and the transition that hides a change of scene.
//
//   UIScreenUtil::PlayTransition([] { EnterBattle(); }, {});     covers, enters, uncovers
#pragma once

#include <functional>

#include "engine/ui/canvas.h"
#include "game/engine.h"
#include "game/tables/window_id.h"

namespace game::UIScreenUtil {

constexpr int DesignWidth = 1080, DesignHeight = 1920;
constexpr float DesignAspect = float(DesignHeight) / DesignWidth;

inline float ScreenAspect() { return screenSize().y / screenSize().x; }
inline int ScaledScreenHeight() { return int(screenSize().y * DesignWidth / screenSize().x); }  // in UI units
inline float HeightRatio() { return float(ScaledScreenHeight()) / DesignHeight; }
inline float FitScale() { return 1 / std::max(HeightRatio(), 1.f); }

constexpr WindowID MainWindowId = WindowID::MainUIPanel;
vec3 GetMainTopPosition();  // upper edge of the main screen's pages; 0 while it is closed
vec3 GetMainBottomPosition();

void PlayTransition(std::function<void()> onShown);  // the screen stays covered until HideTransitionUI()
void PlayTransition(std::function<void()> onShown, std::function<void()> onHidden);
void PlayBattleTransition(std::function<void()> onShown);    // as the first one; home's music fades out meanwhile
void HideTransitionUI(std::function<void()> onHidden = {});  // the callback runs at once if there is no transition

}  // namespace game::UIScreenUtil
