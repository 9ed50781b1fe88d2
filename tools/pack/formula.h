// The formulas of progressions: "=60 + 20*n", "=round(BossLife * 1.07^n)".
#pragma once
#include <functional>
#include <optional>
#include <string_view>

// What a name stands for; none if it is unknown.
using Names = std::function<std::optional<double>(std::string_view)>;

// + - * / % ^ ( ), min max floor round trunc pow sqrt, and names. Throws record::Error with the place that doesn't fit.
double Calculate(std::string_view formula, const Names&);
