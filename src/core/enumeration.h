// Enumerations that know the names of their members:
//     ENUM(PRICE_TYPE, GHEM = 1, CASH, IAP);
// The values are left out or whole numbers.
#pragma once
#include <cstdint>
#include <string_view>

#define ENUM(Name, ...)                                                                                                \
    enum class Name : int32_t { __VA_ARGS__ };                                                                         \
    constexpr const char* enum_(Name) { return #Name; }                                                                \
    constexpr std::string_view members_(Name) { return #__VA_ARGS__; }                                                 \
    static_assert(true)

// The same in two halves: a header that many include has the name, and another one the members. Who adds a member to the
// second compiles only the files that use them.
#define ENUM_NAME(Name)                                                                                                \
    enum class Name : int32_t;                                                                                         \
    constexpr const char* enum_(Name) { return #Name; }                                                                \
    constexpr std::string_view members_(Name)
#define ENUM_MEMBERS(Name, ...)                                                                                        \
    enum class Name : int32_t { __VA_ARGS__ };                                                                         \
    constexpr std::string_view members_(Name) { return #__VA_ARGS__; }                                                 \
    static_assert(true)

template <class E>
concept Enumeration = requires(E e) {
    members_(e);
};

// The name of the first member with this value, or nothing.
std::string_view EnumName(std::string_view members, int64_t value);
template <Enumeration E> std::string_view EnumName(E e) { return EnumName(members_(e), static_cast<int64_t>(e)); }
