// Reading what the web has sent: what is missing, or is something else, counts as nothing.
#pragma once
#include "core/record_forms.h"
#include "core/text.h"

namespace Link {

// Takes a number or text that holds one: 42 and "42" both give 42. Text that can't be read as a
// number, like any other kind of value, gives missing.
inline int64_t NumberIn(const record::Node& reply, std::string_view name, int64_t missing = 0) {
    auto* value = reply.Find(name);
    if (value && value->as<int64_t>()) return *value->as<int64_t>();
    auto* text = value ? value->as<std::string>() : nullptr;
    return text ? ParseNumber<int64_t>(*text).value_or(missing) : missing;
}
inline std::string TextIn(const record::Node& reply, std::string_view name) {
    auto* value = reply.Find(name);
    return value && value->as<std::string>() ? *value->as<std::string>() : "";
}
// The result refers into the reply, or to a shared empty list, so it must not be kept longer than
// the reply.
inline const record::Nodes& ListIn(const record::Node& reply, std::string_view name) {
    static const record::Nodes none;
    auto* value = reply.Find(name);
    return value && value->as<record::Nodes>() ? *value->as<record::Nodes>() : none;
}
}
