/*
 * Fills numbers, names and texts into patterns, and cuts and reads texts. A number first becomes
 * Digits, decimal and apart from its sign, so that rounding, grouping and padding work on
 * characters and not on fractions. FormatAll finds the places in a pattern, Append chooses by the
 * kind of value, Read turns what stands behind the colon into a Layout, and Print applies it.
 * Nothing is shared between calls, and a returned string_view points into the caller's text.
 */
#include "text.h"
#include <charconv>

namespace {

// A number as its decimal digits 0.digits * 10^point, without zeros at either end.
struct Digits {
    // 12.5 is "125" with point 2, 0.05 is "5" with point -1. Zero has no digits and point 0.
    std::string digits;
    int point = 0;
    bool negative = false;

    explicit Digits(int64_t n) : digits(std::to_string(n)) {
        // Cutting the sign off the text also works for the lowest int64_t, whose negation would
        // overflow.
        if ((negative = n < 0)) digits.erase(0, 1);
        point = static_cast<int>(digits.size());
        DropZeros();
    }
    // Players see the number that was meant: 0.15 rounds up, although the nearest fraction lies below.
    Digits(double f, int precision) : negative(std::signbit(f)) {
        char buffer[32];
        // 0.15 at 15 digits prints as 1.50000000000000e-01, so the tail of the nearest fraction is
        // gone before RoundTo looks for a five.
        auto* end =
            std::to_chars(buffer, buffer + sizeof buffer, std::abs(f), std::chars_format::scientific, precision - 1)
                .ptr;
        auto* e = std::find(buffer, end, 'e');
        // from_chars takes a minus but no plus. The exponent belongs to d.ddd, so 0.dddd needs one
        // more.
        std::from_chars(e[1] == '+' ? e + 2 : e + 1, end, point);
        ++point;
        digits.assign(buffer, 1).append(buffer + 2, e);
        DropZeros();
    }
    void RoundTo(int decimals) {
        // How many digits stay: 2.675 to two decimals is "2675" with point 1, so keep is 3, and
        // the 5 behind them makes 268. Below 0 the number is too small even to round up.
        auto keep = point + decimals;
        if (keep >= static_cast<int>(digits.size())) return;
        bool up = keep >= 0 && digits[static_cast<size_t>(keep)] >= '5';
        digits.resize(static_cast<size_t>(std::max(keep, 0)));
        if (up) {
            while (!digits.empty() && digits.back() == '9') digits.pop_back();
            // Only nines were left, or no digit at all: 0.996 to two decimals becomes "1" with the
            // point one further, 1.00.
            if (digits.empty()) {
                digits = "1";
                ++point;
            } else {
                ++digits.back();
            }
        }
        DropZeros();
    }
    void DropZeros() {
        // For zeros alone find_last_not_of gives npos, and npos + 1 is 0, so all are erased.
        digits.erase(digits.find_last_not_of('0') + 1);
        if (digits.empty()) {
            point = 0;
            // What was rounded to zero loses its sign: -0.001 to two decimals shows 0.00, not
            // -0.00.
            negative = false;
        }
    }
};

struct Layout {
    int whole = 1; // fewest digits before the point
    int decimals = 0, mostDecimals = 0;
    bool groups = false; // 1,234,567
};

std::string Print(Digits n, const Layout& layout) {
    n.RoundTo(layout.mostDecimals);
    std::string out;
    auto digit = [&](int at) { // counted from the first one after the point
        at += n.point;
        return at >= 0 && at < static_cast<int>(n.digits.size()) ? n.digits[static_cast<size_t>(at)] : '0';
    };
    if (n.negative) out += '-';
    // With whole 0 nothing stands before the point: "#.##" makes .5 of 0.5. In 1234 the comma
    // follows the digit of i = 4.
    for (int i = std::max(n.point, layout.whole); i > 0; --i) {
        out += digit(-i);
        if (layout.groups && i > 1 && i % 3 == 1) out += ',';
    }
    // RoundTo left no more than mostDecimals, so this only pads: 1.5 gets two decimals from "0.00"
    // and one from "0.##".
    auto decimals = std::max(layout.decimals, static_cast<int>(n.digits.size()) - n.point);
    for (int i = 0; i < decimals; ++i) {
        if (!i) out += '.';
        out += digit(i);
    }
    return out;
}

// As much as the type holds for sure, very large and very small numbers with an exponent.
std::string PrintPlain(const Digits& n, int precision) {
    // 0.0001 has point -3 and is written out, 0.00001 becomes 1E-05. Zero has point 0, so
    // digits[0] exists here.
    if (n.point > precision || n.point < -3) {
        std::string out = n.negative ? "-" : "";
        out += n.digits[0];
        if (n.digits.size() > 1) out.append(".").append(n.digits, 1);
        auto exponent = n.point - 1;
        out += exponent < 0 ? "E-" : "E+";
        return out + Print(Digits(std::abs(exponent)), {.whole = 2});
    }
    // At point -3 the last of `precision` digits is decimal number precision + 3, so none is
    // rounded off.
    return Print(n, {.mostDecimals = precision + 4});
}

// Reads "D4", "n0", "#,##0", "0.0#" and the like. False: not understood.
bool Read(std::string_view spec, bool whole, Layout& layout) {
    auto letter = spec[0] | 0x20;
    if (letter == 'd' || letter == 'n') {
        unsigned digits = letter == 'd' ? 1 : 2;
        auto* end = spec.data() + spec.size();
        if (spec.size() > 1 && (spec.size() > 3 || std::from_chars(spec.data() + 1, end, digits).ptr != end))
            return false;
        if (letter == 'd') {
            layout.whole = static_cast<int>(digits);
            return whole;
        }
        layout.groups = true;
        layout.decimals = layout.mostDecimals = static_cast<int>(digits);
        return true;
    }
    if (spec.find_first_not_of("0#,.") != spec.npos) return false;
    auto point = std::min(spec.find('.'), spec.size());
    auto before = spec.substr(0, point), after = spec.substr(std::min(point + 1, spec.size()));
    if (after.find_first_not_of("0#") != after.npos) return false;
    layout.groups = before.find(',') != before.npos;
    // Places count from the first 0 on, without commas: "#,##0" asks for 1 digit, "0,000" for 4.
    before.remove_prefix(std::min(before.find('0'), before.size()));
    layout.whole = static_cast<int>(before.size()) - static_cast<int>(std::count(before.begin(), before.end(), ','));
    // The last 0 sets the fewest decimals, and without one npos + 1 gives 0. "0.0#" has one or
    // two.
    layout.decimals = static_cast<int>(after.rfind('0') + 1);
    layout.mostDecimals = static_cast<int>(after.size());
    return true;
}

// False: the pattern asks for something that the value can't give.
bool Append(std::string& out, const FormatArg& arg, std::string_view spec) {
    using Kind = FormatArg::Kind;
    if (arg.kind == Kind::Text) {
        out += arg.text;
        return true;
    }
    if (arg.kind == Kind::Bool) {
        out += arg.whole ? "True" : "False";
        return true;
    }
    if (arg.kind == Kind::Enum && spec.empty()) {
        auto name = EnumName(arg.text, arg.whole);
        if (!name.empty()) {
            out += name;
            return true;
        }
    }
    bool whole = arg.kind == Kind::Whole || arg.kind == Kind::Enum;
    if (!whole && !std::isfinite(arg.fraction)) {
        out += std::isnan(arg.fraction) ? "NaN" : arg.fraction < 0 ? "-Infinity" : "Infinity";
        return true;
    }
    // A float arrives widened to double: 0.1f is 0.100000001490116 at 15 digits and 0.1 at 7.
    int precision = arg.kind == Kind::Float ? 7 : 15;
    Digits digits = whole ? Digits(arg.whole) : Digits(arg.fraction, precision);
    Layout layout;
    if (spec.empty())
        out += whole ? Print(digits, layout) : PrintPlain(digits, precision);
    else if (Read(spec, whole, layout))
        out += Print(digits, layout);
    else
        return false;
    return true;
}

constexpr std::string_view kWhite = " \t\r\n\v\f";
}

std::string_view EnumName(std::string_view members, int64_t value) {
    int64_t next = 0;
    while (!members.empty()) {
        auto member = members.substr(0, members.find(','));
        members.remove_prefix(std::min(member.size() + 1, members.size()));
        auto equals = member.find('=');
        // "A,B=5,C" counts 0, 5, 6. An unreadable value leaves the count as it was. Of two members
        // with one value, the first gives the name.
        if (equals != member.npos) next = ParseNumber<int64_t>(member.substr(equals + 1)).value_or(next);
        if (next++ == value) return Trim(member.substr(0, equals));
    }
    return {};
}

std::string FormatAll(std::string_view pattern, std::initializer_list<FormatArg> args) {
    std::string out;
    while (!pattern.empty()) {
        auto brace = std::min(pattern.find_first_of("{}"), pattern.size());
        out += pattern.substr(0, brace);
        pattern.remove_prefix(brace);
        if (pattern.starts_with("{{") || pattern.starts_with("}}")) {
            out += pattern[0];
            pattern.remove_prefix(2);
        } else if (!pattern.empty()) {
            auto end = pattern.find('}');
            // from_chars leaves this alone when it finds no number, so the index stays out of
            // range and the place unfilled.
            size_t index = args.size();
            if (end != pattern.npos) {
                auto *from = pattern.data() + 1, *to = pattern.data() + end;
                auto* rest = std::from_chars(from, to, index).ptr;
                bool bSpec = rest != to && *rest == ':';
                std::string_view spec(rest + bSpec, to);
                if (rest != from && (rest == to || bSpec) && index < args.size()
                    && Append(out, args.begin()[index], spec)) {
                    pattern.remove_prefix(end + 1);
                    continue;
                }
            }
            // Append adds nothing when it returns false. Only the brace goes out here, and the
            // rest is read as pattern again: in "{x} {0}" the second place is still filled.
            out += pattern[0];
            pattern.remove_prefix(1);
        }
    }
    return out;
}

std::vector<std::string> Split(std::string_view text, char separator) {
    std::vector<std::string> pieces;
    // With <= an empty text gives one piece, and "a," gives a second, empty one.
    for (size_t from = 0, to; from <= text.size(); from = to + 1) {
        to = std::min(text.find(separator, from), text.size());
        pieces.emplace_back(text.substr(from, to - from));
    }
    return pieces;
}

std::string_view Trim(std::string_view text) {
    text.remove_prefix(std::min(text.find_first_not_of(kWhite), text.size()));
    return text.substr(0, text.find_last_not_of(kWhite) + 1);
}

std::string ToLower(std::string_view text) {
    std::string out(text);
    for (auto& c : out)
        if (c >= 'A' && c <= 'Z') c = static_cast<char>(c | 0x20);
    return out;
}

template <class T> std::optional<T> ParseNumber(std::string_view text) {
    text = Trim(text);
    // from_chars knows no plus. "+-5" keeps its own and so is refused.
    if (text.starts_with('+') && !text.starts_with("+-")) text.remove_prefix(1);
    T value;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    if (error != std::errc() || end != text.data() + text.size()) return std::nullopt;
    return value;
}
// The body of the template is only in this file, so another type would compile elsewhere but not
// link.
template std::optional<int32_t> ParseNumber(std::string_view);
template std::optional<int64_t> ParseNumber(std::string_view);
template std::optional<float> ParseNumber(std::string_view);
template std::optional<double> ParseNumber(std::string_view);

char32_t TakeChar(std::string_view& rest) {
    auto byte = [&](size_t i) { return i < rest.size() ? static_cast<uint8_t>(rest[i]) : 0; };
    auto lead = byte(0);
    // Bytes 0x80 to 0xc1 and those from 0xf5 on begin no character and get size 0.
    size_t size = lead < 0x80                   ? 1
                  : lead >= 0xc2 && lead < 0xe0 ? 2
                  : lead >= 0xe0 && lead < 0xf0 ? 3
                  : lead >= 0xf0 && lead < 0xf5 ? 4
                                                : 0;
    // The mask keeps the lead's share of the bits, 0x1f for two bytes: C3 A9 becomes 3 << 6 |
    // 0x29, which is U+00E9.
    char32_t c = size < 2 ? lead : lead & (0x7f >> size);
    for (size_t i = 1; i < size; ++i) {
        // The second byte also shuts out what has a shorter form, lies beyond the last character or is half a pair.
        int low = i > 1 ? 0x80 : lead == 0xe0 ? 0xa0 : lead == 0xf0 ? 0x90 : 0x80;
        int high = i > 1 ? 0xbf : lead == 0xed ? 0x9f : lead == 0xf4 ? 0x8f : 0xbf;
        // Past the end byte() gives 0, so a character cut short fails here too.
        if (byte(i) < low || byte(i) > high) {
            // The byte that doesn't fit stays, as it may begin the next character.
            rest.remove_prefix(i);
            return U'\ufffd';
        }
        c = c << 6 | (byte(i) & 0x3f);
    }
    // A bad lead byte is taken off as well, or a loop over the text would not end. An empty text
    // stays empty and gives 0.
    rest.remove_prefix(std::min(std::max<size_t>(size, 1), rest.size()));
    return size ? c : U'\ufffd';
}

std::vector<std::string> NumberedNames(std::string_view text) {
    constexpr const char* kDigits = "0123456789";
    std::vector<std::string> names;
    for (auto& word : Split(text, ' ')) {
        const size_t dots = word.find("..");
        if (dots == word.npos) {
            if (!word.empty()) names.push_back(word);
            continue;
        }
        // In "Row01..03_Add" dots is 5, begin 3, width 2 and end 9. What stands around the digits
        // is repeated in each name.
        const size_t begin = word.find_last_not_of(kDigits, dots - 1) + 1, width = dots - begin;
        const size_t end = std::min(word.find_first_not_of(kDigits, dots + 2), word.size());
        const auto first = ParseNumber<int32_t>(word.substr(begin, width));
        const auto last = ParseNumber<int32_t>(word.substr(dots + 2, end - dots - 2));
        // Up to 1001 names. Only digits were read, without a sign, so the difference can't
        // overflow.
        if (!first || !last || *last < *first || *last - *first > 1000)
            throw std::runtime_error("no row of names: " + word);
        for (int i = *first; i <= *last; ++i) {
            std::string number = std::to_string(i);
            // The first number sets the fewest digits: 08..11 begins with 08 and 09, 8..11 with 8
            // and 9.
            if (number.size() < width) number.insert(0, width - number.size(), '0');
            names.push_back(word.substr(0, begin) + number + word.substr(end));
        }
    }
    return names;
}
