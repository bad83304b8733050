// Decides which music plays. Report where the player is, and when bosses come and go; the music follows from that.
// Nothing else starts or stops music.
#pragma once

namespace game::Music {

constexpr int Home = 1;  // id in the Sound table, like the music of chapters; also used for the story

void Place(int id);        // where the player is now: the old music fades out, and the new one in
void Boss(bool here);      // it has music of its own; when it is gone, the music of the place returns
void Hush(float seconds);  // silences all music for a while; then the current music fades in
void Present(bool on);     // the short piece for a present; all others fade out meanwhile

}  // namespace game::Music
