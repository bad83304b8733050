// Times as text, and conversion between Unix times and dates.
//
// The type of a date shows whether it is UTC (std::chrono::sys_time) or wall-clock time (local_time).
#pragma once

#include <chrono>
#include <cstdint>
#include <string>

namespace game::Utils {

std::string GetSecond3String(int64_t second);  // "01:02:05"; hours can exceed 24
std::string GetSecond2String(int second);      // "02:05"; minutes can exceed 60
inline std::chrono::seconds GetTime(int64_t second) { return std::chrono::seconds(second); }

int64_t GetLocalTime();  // Unix time in seconds; UTC, despite its name

std::string NormalizeTimestamp0(int64_t timestamp);  // "yyyy-MM-dd", UTC

// 1970-01-01 at `timeZone` o'clock plus the stamp, in seconds or milliseconds.
std::chrono::local_time<std::chrono::milliseconds> TimeStamp2DateTime(int64_t timeStamp, int timeZone, bool isSecond);

std::chrono::local_time<std::chrono::milliseconds> ConvertIntDateTime(double d);  // in the device's time zone
double ConvertDateTimeInt(std::chrono::local_time<std::chrono::milliseconds> time);

// Dates of both types are counted from 1970-01-01 of the same type. Rounded to whole units, halves to even.
template <class Clock, class Length>
int64_t DateTimeToUnixTimestamp(std::chrono::time_point<Clock, Length> dateTime, bool milliseconds = false) {
  using namespace std::chrono;
  return milliseconds ? round<std::chrono::milliseconds>(dateTime).time_since_epoch().count()
                      : round<std::chrono::seconds>(dateTime).time_since_epoch().count();
}

// Returns a date of the same type as `target`.
template <class Clock, class Length>
std::chrono::time_point<Clock, std::chrono::seconds> UnixTimestampToDateTime(std::chrono::time_point<Clock, Length>,
                                                                             int64_t timestamp) {
  return std::chrono::time_point<Clock, std::chrono::seconds>(std::chrono::seconds(timestamp));
}

int GetPassDay(int64_t time1, int64_t time2);  // whole days between two Unix times, in any order

}  // namespace game::Utils
