/*
 * Stores the rows of each class in a sheet and finds them by key, by number or by the sheet's
 * name. Classes fixes the order of the sheets, and a class's place in it is both its number and
 * its index in m_sheets. A lookup by name goes from Class through NumberOf to the sheet, and
 * misses are logged once. The live manager is a shared static; changing it also refreshes the
 * constants.
 */
#include "infoz_mgr.h"
#include "core/record_forms.h"
#include "core/text.h"
#include "events.h"
#include "global_value.h"
#include "strings.h"
#include "type_hint.h"
#include <iostream>
#include <mutex>
#include <unordered_set>

namespace InfozLib {

// "nIdx17002" and "17002" are number 17002; "Mission-01" and "nIdx007" are none.
static std::optional<int32_t> NumberOfKey(std::string_view key) {
    if (key.starts_with("nIdx")) key.remove_prefix(4);
    auto n = ParseNumber<int32_t>(key);
    // Writing the number back and comparing rejects other spellings: "nIdx007" is cut to "007",
    // read as 7 and written as "7", which differs.
    return n && std::to_string(*n) == key ? n : std::nullopt;
}

void InfozMgr::Log(std::string_view line) {
    if (OutputLog)
        OutputLog(line);
    else
        std::clog << line << '\n';
}

// Every miss is logged once: battles ask for the same rows all the time.
static void LogOnce(std::string line) {
    static std::mutex mutex;
    static std::unordered_set<std::string> known;
    // OutputLog runs while this lock is held, so it must not look up rows in a way that logs
    // another miss.
    std::lock_guard lock(mutex);
    if (known.insert(line).second) InfozMgr::Log(line);
}

Record* SheetData::Find(std::string_view key) const {
    uint32_t at;
    if (auto n = NumberOfKey(key)) {
        auto i = m_byNumber.find(*n);
        if (i == m_byNumber.end()) return nullptr;
        at = i->second;
    } else {
        auto i = m_byText.find(std::string(key));
        if (i == m_byText.end()) return nullptr;
        at = i->second;
    }
    // "5" and "nIdx5" share number 5 in the index, so the stored spelling decides: a row kept as
    // "5" is not found as "nIdx5".
    return m_items[at].key == key ? m_items[at].row.record() : nullptr;
}

void SheetData::Put(std::string_view key, Ptr<Record> row) {
    if (from == From::Nowhere) from = From::Tables;
    auto at = uint32_t(m_items.size());
    auto n = NumberOfKey(key);
    // emplace leaves a known key alone and returns its old place. With three rows, at is 3: a new
    // key gives 3 and is appended, a known one gives 0 to 2 and is overwritten there.
    auto known = n ? m_byNumber.emplace(*n, at).first->second : m_byText.emplace(key, at).first->second;
    if (known == at)
        m_items.push_back({std::string(key), std::move(row)});
    else
        m_items[known] = {std::string(key), std::move(row)};
}

void SheetData::Take(std::string_view key, const Ptr<Record>& row) {
    auto* known = Find(key);
    if (!known) return Put(key, row);
    // The copy must be made before the overwrite, which would otherwise let go of the group's old
    // entries. Each such takeover adds one to m_former.
    if (info.Find("_data")) {
        m_former.emplace_back(info.create());
        record::CopyByName(info, *m_former.back(), info, *known);
    }
    record::CopyByName(info, *known, info, *row);
}

// Leaves the origin and m_former alone, so entries of former groups stay alive.
void SheetData::Clear() {
    m_items.clear();
    m_byNumber.clear();
    m_byText.clear();
}

// Number 5 is "5" in a sheet whose class starts with "After_", and "nIdx5" in others.
std::string SheetData::RowKey(int32_t nIdx) const {
    return (std::string_view(info.name).starts_with("After_") ? "" : "nIdx") + std::to_string(nIdx);
}

void SheetData::LogMissing(int32_t nIdx) const {
    if (nIdx != -1) LogMissing(RowKey(nIdx));
}

void SheetData::LogMissing(std::string_view key) const {
    if (from == From::Nowhere)
        LogOnce(Format("GetInfozData() Sheet Null : {0}[{1}]", info.name, key));
    else if (key != "nIdx-1")
        LogOnce(Format("GetInfozData() Unknown key : {0}[{1}]", info.name, key));
}

// The classes that have a sheet, in a fixed order.
static const std::vector<const record::Info*>& Classes() {
    // Built on first use, which the constructor of s_pInstance already makes during static
    // initialization.
    static const auto all = [] {
        std::vector<const record::Info*> v;
        for (auto* list : {&record::InfoOf<TypeHint>(), &record::InfoOf<After_TypeHint>()})
            for (auto& member : list->members) v.push_back(&member.type->item->item->info());
        v.push_back(&record::InfoOf<After_gInfo_AttendEventRewardInfoz>()); // missing in the list
        return v;
    }();
    return all;
}

int InfozMgr::NumberOf(const record::Info& info) {
    // Counts up from 0 in the order in which the constructor fills m_sheets. The classes must be
    // distinct: a repeated one would add a sheet but no number, and later numbers would miss their
    // sheets.
    static const auto numbers = [] {
        std::unordered_map<const record::Info*, int> m;
        for (auto* i : Classes()) m.emplace(i, int(m.size()));
        return m;
    }();
    auto i = numbers.find(&info);
    if (i == numbers.end()) throw record::Error(std::string(info.name) + " is no table row");
    return i->second;
}

const record::Info* InfozMgr::Class(std::string_view szSheet) {
    static const auto names = [] {
        std::unordered_map<std::string_view, const record::Info*> m;
        for (auto* i : Classes()) m.emplace(i->name, i);
        return m;
    }();
    auto i = names.find(szSheet);
    return i != names.end() ? i->second : nullptr;
}

std::shared_ptr<InfozMgr> InfozMgr::s_pInstance = std::make_shared<InfozMgr>();

InfozMgr::InfozMgr() {
    for (auto* i : Classes()) m_sheets.emplace_back(*i);
}

// Null installs an empty manager, so Instance always has one to return. Whoever still uses rows or
// views of the former manager has to hold a shared_ptr to it.
void InfozMgr::SetInstance(std::shared_ptr<InfozMgr> p) {
    s_pInstance = p ? std::move(p) : std::make_shared<InfozMgr>();
    GlobalValue::Init();
}

const Record* InfozMgr::FindLogged(std::string_view szSheet, int32_t nIdx, bool bPrefix) const {
    // The search is for the exact key, so bPrefix has to suit the sheet: 5 becomes "nIdx5" with it
    // and "5" without.
    auto key = (bPrefix ? "nIdx" : "") + std::to_string(nIdx);
    return FindLogged(szSheet, key);
}

const Record* InfozMgr::FindLogged(std::string_view szSheet, std::string_view key) const {
    auto* info = Class(szSheet);
    if (!info) {
        LogOnce(Format("GetInfozData() Sheet Null : {0}[{1}]", szSheet, key));
        return nullptr;
    }
    auto& sheet = SheetOf(NumberOf(*info));
    auto* row = sheet.Find(key);
    if (!row) sheet.LogMissing(key);
    return row;
}

const SheetData& InfozMgr::SheetLogged(std::string_view szSheet, const record::Info& wanted) const {
    auto* info = Class(szSheet);
    auto& sheet = SheetOf(NumberOf(info ? *info : wanted));
    if (!info || sheet.from == SheetData::From::Nowhere) {
        LogOnce(Format("GetInfozSheet() Unknown sheetname : {0}", szSheet));
        // Has no rows and its origin is Nowhere, so a Sheet made from it tests false and loops
        // over it end at once.
        static const SheetData none(record::InfoOf<BaseStringInfo>());
        return none;
    }
    // Rows of a derived class pass. The check is needed because Sheet casts its rows with
    // static_cast, which would not notice a wrong class.
    if (!info->Is(wanted)) throw std::bad_cast();
    return sheet;
}

}
