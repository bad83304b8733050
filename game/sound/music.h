// Which music is due. Whoever brings the player somewhere says where he is, and bosses say that they come and go. What
// sounds follows from that; nobody else begins or ends any.
#pragma once

namespace game::Music {

constexpr int Home = 1;  // in the Sound table, as the music of chapters is; it also goes with the story

void Place(int id);        // where the player is now: what sounded before fades out, and this in
void BossIsNear();         // all falls silent …
void Boss(bool here);      // … until he is there, and the music of the place comes back when he has gone
void Hush(float seconds);  // all holds its breath; what is due then fades in
void Present(bool on);     // its own little piece, over the others

}  // namespace game::Music
