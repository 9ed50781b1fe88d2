// Values in JSON that came from outside: what is missing, or is something else, counts as nothing.
#pragma once
#include "core/record_forms.h"
#include "core/text.h"

namespace record {

inline int64_t NumberIn(const Node& node, std::string_view name, int64_t missing = 0) {
    auto* value = node.Find(name);
    if (value && value->as<int64_t>()) return *value->as<int64_t>();
    auto* text = value ? value->as<std::string>() : nullptr;
    return text ? ParseNumber<int64_t>(*text).value_or(missing) : missing;
}
inline std::string TextIn(const Node& node, std::string_view name) {
    auto* value = node.Find(name);
    return value && value->as<std::string>() ? *value->as<std::string>() : "";
}
inline const Nodes& ListIn(const Node& node, std::string_view name) {
    static const Nodes none;
    auto* value = node.Find(name);
    return value && value->as<Nodes>() ? *value->as<Nodes>() : none;
}
}
