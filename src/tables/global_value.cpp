/*
 * Fills the constants of GlobalValue from After_GlobalInfo, matching them by name. All gathers the
 * list of constants once, on first use; Init can run again to take over new rows.
 */
#include "global_value.h"
#include "core/text.h"
#include "infoz_mgr.h"
#include "settings.h"
#include <set>

namespace InfozLib {

// Asks at compile time for one place after another. The first number without a constant ends the
// search, so the places must run on from kFirst without a gap.
template <int I = GlobalValue::kFirst> static void Collect(std::vector<Constant>& all) {
    if constexpr (requires { GlobalValue::constant_<GlobalValue>(record::Place<GlobalValue, I>{}); }) {
        all.push_back(GlobalValue::constant_<GlobalValue>(record::Place<GlobalValue, I>{}));
        Collect<I + 1>(all);
    }
}

const std::vector<Constant>& GlobalValue::All() {
    static const auto all = [] {
        std::vector<Constant> v;
        Collect(v);
        return v;
    }();
    return all;
}

void GlobalValue::Init() {
    static std::set<std::string, std::less<>> texts; // kept for good: somebody may still read the former value
    std::unordered_map<std::string_view, std::string_view> values;
    for (auto* row : Sheet<After_GlobalInfo>()) values.emplace(row->szVariableName, row->szValue);

    for (auto& c : All()) {
        auto i = values.find(c.name);
        std::string_view value = i != values.end() ? i->second : "";
        // A constant without a row, or whose text is no number, becomes 0 and does not keep its
        // former value.
        if (c.pWhole) *c.pWhole = ParseNumber<int32_t>(value).value_or(0);
        if (c.pFraction) *c.pFraction = ParseNumber<float>(value).value_or(0);
        if (c.pText) *c.pText = *texts.emplace(value).first;
    }
}

}
