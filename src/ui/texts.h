// How windows put things into words.
#pragma once
#include "app/client.h"
#include "core/text.h"

namespace KVR7 {

// A row of "StringInfo" in the player's language, filled in.
std::string LangWith(int32_t nTheIdx, std::initializer_list<FormatArg>);
template <class... A> std::string Lang(int32_t nTheIdx, const A&... a) { return LangWith(nTheIdx, {FormatArg(a)...}); }

inline constexpr const char* FORMAT_COMMA_THREE_DIGITS = "{0:#,##0}";
std::string Amount(int64_t);                     // "1,234,567", in German "1.234.567"
std::string Price(int64_t, int64_t nOwned);      // an amount, red when the purse is short
std::string Gain(FormatArg now, FormatArg next); // "120 → 135", the second in green
std::string WaitForLevel(int32_t nLevel); // nothing outgrows the hero: "Reach level 12 first", or "" while it may rise
std::string HoursMinutesSeconds(int64_t nSeconds); // 3725 is "1:2:5"
std::string ClockText(int32_t nSeconds);           // and "01:02:05"
std::string DateText(int64_t nUnixTime);           // "2023-11-14 12:00", where the player is and as he writes it
}
