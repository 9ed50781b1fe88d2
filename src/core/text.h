// Texts: filling in numbers, cutting to pieces, reading numbers. All texts are UTF-8.
#pragma once
#include "enumeration.h"
#include <concepts>
#include <optional>
#include <string>
#include <vector>

class FormatArg {
public:
    FormatArg(bool b) : kind(Kind::Bool), whole(b) {}
    template <std::integral T> FormatArg(T n) : kind(Kind::Whole), whole(static_cast<int64_t>(n)) {}
    FormatArg(float f) : kind(Kind::Float), fraction(f) {}
    FormatArg(double f) : kind(Kind::Double), fraction(f) {}
    FormatArg(const char* s) : kind(Kind::Text), text(s ? s : "") {}
    FormatArg(std::string_view s) : kind(Kind::Text), text(s) {}
    FormatArg(const std::string& s) : kind(Kind::Text), text(s) {}
    template <Enumeration E> FormatArg(E e) : kind(Kind::Enum), whole(static_cast<int64_t>(e)), text(members_(e)) {}

    enum class Kind : uint8_t { Bool, Whole, Float, Double, Text, Enum } kind;
    int64_t whole = 0;
    double fraction = 0;
    std::string_view text; // of an enumeration: its members
};

// Fills in a pattern: Format("{0:D2} {1:#,##0} {2:n0} {3:0.##}", 7, 1234567, 0.5, 1.25) is "07 1,234,567 1 1.25".
// Patterns come from tables, so one that doesn't fit costs nothing but looks: what can't be filled in stays as it is.
std::string FormatAll(std::string_view pattern, std::initializer_list<FormatArg> args);
template <class... A> std::string Format(std::string_view pattern, const A&... args) {
    return FormatAll(pattern, {FormatArg(args)...});
}

std::vector<std::string> Split(std::string_view text, char separator); // at least one piece
std::string_view Trim(std::string_view text);                          // without white space at both ends
std::string ToLower(std::string_view text);                            // A to Z only
// "Row01..03_Add Head" is Row01_Add, Row02_Add, Row03_Add and Head. std::runtime_error for a range that is none.
std::vector<std::string> NumberedNames(std::string_view text);

// The number that the whole text stands for, of type int32_t, int64_t, float or double; none if it is no number or does
// not fit.
template <class T> std::optional<T> ParseNumber(std::string_view text);

// Takes the next character off the text; U+FFFD for a damaged one.
char32_t TakeChar(std::string_view& rest);
