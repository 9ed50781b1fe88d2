// RECORD_TABLES(A, B, ...) makes the tables of up to 16 records, once, in a source file that includes their headers.
#pragma once
#include "record.h"
namespace record {
template <class R, int I> consteval int entries() { // number of R's own entries from place I on
    if constexpr (requires { R::template member_<R>(Place<R, I>{}); })
        return 1 + entries<R, I + 1>();
    else
        return 0;
}
template <class R, int First, class = std::make_integer_sequence<int, entries<R, First>()>> struct Own;
template <class R, int First, int... I> struct Own<R, First, std::integer_sequence<int, I...>> {
    static constexpr Member entries[] = {R::template member_<R>(Place<R, First + I>{})..., {}};
};
template <class R> Info TableOf() {
    constexpr auto head = head_(static_cast<const R*>(nullptr));
    using Base = typename decltype(head)::Base;
    const Info* base = nullptr;
    if constexpr (requires(const Base* b) { info_(b); }) base = &InfoOf<Base>();
    return {head.name, typeid(R), base, Own<R, head.place + 1>::entries, []() -> Record* {
                if constexpr (std::is_abstract_v<R>)
                    throw Error(std::string(head_(static_cast<const R*>(nullptr)).name) + " is only a base of records");
                else
                    return new R;
            }};
}
}
// clang-format off
#define RECORD_TABLES(...) EACH_(TABLE_, __VA_ARGS__) static_assert(true)
#define TABLE_(R) \
    [[maybe_unused]] const ::record::Info& info_(const R*) { \
        static const ::record::Info i = ::record::TableOf<R>(); \
        return i; \
    }
// clang-format on
