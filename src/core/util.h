// Small helpers that many rules share. Those about time are in clock.h, those about codes in codes.h.
#pragma once
#include "record_forms.h"
#include "text.h"
#include <map>

namespace _Preset {

namespace Util {

// Name and value of each piece of "...?x=1&y=2", as they stand. A piece that isn't one name and one value has an empty
// value.
std::map<std::string, std::string> ParseQueryString(std::string_view s);

constexpr bool Between(int32_t nValue, int32_t nMin, int32_t nMax) { return nMin <= nValue && nValue <= nMax; }
bool CheckBitOr(int32_t nValue, std::initializer_list<int32_t> bits);  // any of them
bool CheckBitAnd(int32_t nValue, std::initializer_list<int32_t> bits); // all of them

// How long a name is: 1 for a plain Latin letter, 2 for others, 4 for those outside of the basic plane.
int32_t GetByteCount(std::string_view strTheNickName);

// Whether a text like "FM,HT" has this piece. A missing text has none, not even the empty one.
bool InSplitString(const Text& strTheString, const FormatArg& value, char separator);

template <Enumeration E> bool TryEnumConvert(int32_t nValue, E& result) {
    bool bDefined = !EnumName(E(nValue)).empty();
    result = bDefined ? E(nValue) : E(0);
    return bDefined;
}

// A chat line that every client words in its own language: [index,parameter,...]
std::string MakeSystemChat(int32_t nTheMsgIdx, std::initializer_list<FormatArg> paramz);

std::string GetGooglePurchaseToken(std::string_view strThePurchaseData); // throws record::Error
}

namespace Global {
// Copies what both have under one name.
template <class T, class S> void CopyValues(T& target, const S& source) {
    record::CopyByName(record::InfoOf<T>(), target, record::InfoOf<S>(), source);
}
// The member that is called so; record::Error if it is no T.
template <class T, class R> T GetValue(const R& TheObj, std::string_view strTheName, T TheDefault) {
    auto* member = record::InfoOf<R>().Find(strTheName);
    if (!member) return TheDefault;
    if (member->type != &record::TypeOf<T>()) throw record::Error(std::string(member->name) + " is of another type");
    return *static_cast<const T*>(record::At(TheObj, *member));
}
}
}
