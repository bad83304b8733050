// The game server's time, which all offers, cards and countdowns use.
#pragma once

#include "game/framework/times.h"

namespace game::GameUtils::TimeMgr {

inline int64_t synDeltaTime = 0;  // how far the server's clock is ahead of the device's

inline int64_t LocalUTC() { return Utils::GetLocalTime(); }  // both in seconds since 1970
inline int64_t FakeServeUTC() { return LocalUTC() + synDeltaTime; }
inline auto FakeServerTime() { return Utils::TimeStamp2DateTime(FakeServeUTC(), 0, true); }  // the same as a date
inline void SynTimestamp(int64_t serverUTC) { synDeltaTime = serverUTC - LocalUTC(); }

}  // namespace game::GameUtils::TimeMgr
