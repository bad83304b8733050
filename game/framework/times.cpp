/*
 * Formats durations and dates and converts between Unix stamps and std::chrono times. Stamps are
 * treated as plain counts from 1970-01-01, and wall-clock results come from adding a zone offset
 * to that count.
 */
#include "game/framework/times.h"

#include <cmath>
#include <ctime>

#include "engine/app/device.h"
#include "game/framework/format.h"
#include "game/framework/saturate.h"

namespace game {

using std::chrono::days, std::chrono::hours, std::chrono::local_time, std::chrono::milliseconds;

std::string Utils::GetSecond3String(int64_t second) {
  // 3725 seconds give 3725 / 3600 = 1, 125 / 60 = 2 and a rest of 5, hence "01:02:05".
  return FormatString("{0:D2}:{1:D2}:{2:D2}", second / 3600, second % 3600 / 60, second % 60);
}

std::string Utils::GetSecond2String(int second) { return FormatString("{0:D2}:{1:D2}", second / 60, second % 60); }

int64_t Utils::GetLocalTime() {
  // Rounds to the nearest second, so 1600 milliseconds already count as 2.
  return DateTimeToUnixTimestamp(std::chrono::sys_time<milliseconds>(milliseconds(utcMilliseconds())));
}

std::string Utils::NormalizeTimestamp0(int64_t timestamp) {
  // floor, unlike a cast, puts stamps before 1970 on the right day: -1 belongs to 1969-12-31.
  const std::chrono::year_month_day date(floor<days>(std::chrono::sys_seconds(GetTime(timestamp))));
  return FormatString("{0:D4}-{1:D2}-{2:D2}", int(date.year()), unsigned(date.month()), unsigned(date.day()));
}

local_time<milliseconds> Utils::TimeStamp2DateTime(int64_t timeStamp, int timeZone, bool isSecond) {
  const milliseconds stamp = isSecond ? GetTime(timeStamp) : milliseconds(timeStamp);
  return local_time<milliseconds>(hours(timeZone) + stamp);
}

local_time<milliseconds> Utils::ConvertIntDateTime(double d) {
  const std::time_t epoch = 0;
  std::tm at = {};
  // The offset is the one the device's zone had at Unix time 0, whatever date d stands for.
  localtime_r(&epoch, &at);
  return local_time<milliseconds>(GetTime(at.tm_gmtoff) + milliseconds(saturated<int64_t>(std::round(d * 1000))));
}

double Utils::ConvertDateTimeInt(local_time<milliseconds> time) {
  return double(time.time_since_epoch().count()) / 1000;
}

int Utils::GetPassDay(int64_t time1, int64_t time2) {
  // Counts full spans of 24 hours, not changes of the date: stamps 86399 seconds apart give 0,
  // 86400 give 1.
  return saturated<int>(std::abs(duration_cast<days>(GetTime(time1) - GetTime(time2)).count()));
}

}  // namespace game
