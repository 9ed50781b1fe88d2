/*
 * Answers small questions about texts and bits, and makes and reads short pieces of JSON, by way
 * of the text and record functions. The functions share no state, and each can be called alone.
 */
#include "util.h"

namespace _Preset {

std::map<std::string, std::string> Util::ParseQueryString(std::string_view s) {
    if (auto mark = s.find('?'); mark != s.npos) s.remove_prefix(mark + 1);
    std::map<std::string, std::string> out;
    for (auto& part : Split(s, '&')) {
        auto pieces = Split(part, '=');
        // Split gives at least one piece, so pieces[0] exists. emplace keeps the first of two
        // equal names. "a=b=c" has three pieces and so an empty value.
        out.emplace(pieces[0], pieces.size() == 2 ? pieces[1] : "");
    }
    return out;
}

bool Util::CheckBitOr(int32_t nValue, std::initializer_list<int32_t> bits) {
    return std::any_of(bits.begin(), bits.end(), [&](int32_t bit) { return nValue & bit; });
}
bool Util::CheckBitAnd(int32_t nValue, std::initializer_list<int32_t> bits) {
    // An empty list passes here but fails in CheckBitOr.
    return std::all_of(bits.begin(), bits.end(), [&](int32_t bit) { return nValue & bit; });
}

int32_t Util::GetByteCount(std::string_view strTheNickName) {
    int32_t count = 0;
    while (!strTheNickName.empty()) {
        auto c = TakeChar(strTheNickName);
        // A damaged character arrives as U+FFFD and counts 2.
        count += c < 0x80 ? 1 : c < 0x10000 ? 2 : 4;
    }
    return count;
}

bool Util::InSplitString(const Text& strTheString, const FormatArg& value, char separator) {
    if (strTheString.isNull()) return false;
    auto pieces = Split(strTheString, separator);
    // The value is compared as text, an enumeration by its name where it has one. Pieces are not
    // trimmed: "FM, HT" holds " HT", not "HT".
    return std::find(pieces.begin(), pieces.end(), FormatAll("{0}", {value})) != pieces.end();
}

std::string Util::MakeSystemChat(int32_t nTheMsgIdx, std::initializer_list<FormatArg> paramz) {
    record::Nodes line{int64_t(nTheMsgIdx)};
    for (auto& param : paramz) {
        switch (param.kind) {
        case FormatArg::Kind::Bool: line.emplace_back(param.whole != 0); break;
        case FormatArg::Kind::Enum:
        case FormatArg::Kind::Whole: line.emplace_back(param.whole); break;
        case FormatArg::Kind::Float:
        case FormatArg::Kind::Double: line.emplace_back(param.fraction); break;
        // Copied, because param only points to its text.
        case FormatArg::Kind::Text: line.emplace_back(std::string(param.text)); break;
        }
    }
    return record::ToJson(record::Node(std::move(line)));
}

std::string Util::GetGooglePurchaseToken(std::string_view strThePurchaseData) {
    auto data = record::ParseJson(strThePurchaseData);
    auto* token = data.Find("purchaseToken");
    auto* text = token ? token->as<std::string>() : nullptr;
    return text ? *text : "";
}

}
