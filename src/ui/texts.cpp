/*
 * Puts amounts, factors, prices and times into the form that the player's language uses.
 * ThousandsSeparator asks for the language at each call, so Amount and Factor follow a change of
 * language at the next redraw. WaitForLevel and DateText take their wording from the language
 * table, the others from fixed patterns.
 */
#include "texts.h"
#include "app/k7dazi_mgr.h"
#include "core/clock.h"
#include "state/user_data.h"
#include "tables/infoz_mgr.h"
#include "texts/common.h"

namespace KVR7 {

std::string LangWith(int32_t nTheIdx, std::initializer_list<FormatArg> args) {
    return FormatAll(LangString(nTheIdx), args);
}

// Elsewhere a comma stands between thousands.
static std::string_view ThousandsSeparator() {
    using enum LANG;
    switch (InfozMgr::Instance().GetNowLang()) {
    case GER:
    case NED:
    case ESP:
    case POR:
    case ITA:
    case TUR:
    case INA:
    case VIE: return ".";
    case FRA:
    case RUS:
    case POL:
    case SWE:
    case FIN:
    case HUN: return "\u00A0"; // no line ends there
    default: return ",";
    }
}

std::string Amount(int64_t n) {
    std::string szAmount;
    // The separator can take two bytes, as the no-break space does in UTF-8, so the text is built
    // anew and not changed in place.
    for (char c : Format(FORMAT_COMMA_THREE_DIGITS, n)) {
        if (c == ',')
            szAmount += ThousandsSeparator();
        else
            szAmount += c;
    }
    return szAmount;
}
std::string Factor(float f) {
    std::string szFactor = Format("× {0:0.#}", f);
    // 1.5 is "× 1.5" in English but "× 1,5" in German, where the point already parts thousands.
    if (ThousandsSeparator() != ",") std::ranges::replace(szFactor, '.', ','); // the comma is free for it
    return szFactor;
}
std::string Price(int64_t n, int64_t nOwned) { return n > nOwned ? "[FF6A58]" + Amount(n) + "[-]" : Amount(n); }
std::string Gain(FormatArg now, FormatArg next) { return Format("{0} → [8CE070]{1}[-]", now, next); }
std::string WaitForLevel(int32_t nLevel) {
    return nLevel < K7DAziMgr::pUserData()->nLevel() ? "" : Lang(Say::FromYourLevel, nLevel + 1);
}
std::string HoursMinutesSeconds(int64_t n) {
    // A time that has run out reads "0:0:0".
    n = std::max<int64_t>(n, 0);
    return Format("{0}:{1}:{2}", n / 3600, n / 60 % 60, n % 60);
}
// Hours do not wrap at a day: 90000 gives "25:00:00".
std::string ClockText(int32_t n) { return Format("{0:D2}:{1:D2}:{2:D2}", n / 3600, n / 60 % 60, n % 60); }
std::string DateText(int64_t n) {
    const Calendar at(Clock::Local({n}));
    return Lang(Say::DateAndTime, at.year, at.month, at.day, at.hour, at.minute);
}
}
