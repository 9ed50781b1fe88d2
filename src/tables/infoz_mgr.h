// The tables in memory. Rules find a row by its class and number, or walk a sheet in stored order:
//
//     if (auto* item = Infoz<ItemInfo>(17002)) ...              // null if there is no such row, which is logged
//     if (Sheet<ItemInfo>().Find(17002)) ...                    // the same without a log line
//     for (auto* level : Sheet<LevelInfo>()) ...
//     auto* level = Infoz<After_SkillUpgradez>(group, n);       // an entry of a sheet of groups
//     LangString(Say::Cancel);                                  // a text in the player's language
//
// A sheet is named like the class of its rows. Rows stay at their address as long as the manager lives: a change of the
// language or a reload writes into them, so whoever keeps a row sees the new values.
#pragma once
#include "core/bytes.h"
#include "enums.h"
#include "row.h"
#include <functional>
#include <memory>
#include <optional>
#include <unordered_map>

namespace InfozLib {

struct AreaInfoz_Origin;
struct BaseStringInfo;
struct ItemSubOptUpgradeInfo;
struct ItemTypeWeightInfo;
struct StoredSheet;

class SheetData { // the rows of one class, in stored order
public:
    struct Item {
        std::string key; // "nIdx" + number; in derived sheets the plain number or a text
        Ptr<Record> row;
    };
    explicit SheetData(const record::Info& i) : info(i) {}
    const record::Info& info;
    enum class From : uint8_t { Nowhere, Tables, OtherSheets };
    From from = From::Nowhere; // a sheet can be there without rows

    const std::vector<Item>& items() const { return m_items; }
    Record* Find(int32_t nIdx) const { // "nIdx5" and the plain key "5" are both number 5
        auto i = m_byNumber.find(nIdx);
        return i != m_byNumber.end() ? m_items[i->second].row.record() : nullptr;
    }
    Record* Find(std::string_view key) const;                // exactly this key
    void Put(std::string_view key, Ptr<Record> row);         // a new key comes last, a known one keeps its place
    void Take(std::string_view key, const Ptr<Record>& row); // the same, but a known row keeps its address
    void Clear();
    std::string RowKey(int32_t nIdx) const; // how this sheet writes a number
    void LogMissing(int32_t nIdx) const;    // not for -1, which stands for nothing
    void LogMissing(std::string_view key) const;

private:
    std::vector<Item> m_items;
    std::vector<Ptr<Record>> m_former; // groups as they were: somebody may still hold their rows
    std::unordered_map<int32_t, uint32_t> m_byNumber;
    std::unordered_map<std::string, uint32_t> m_byText; // keys that are no number
};

template <class T> class Sheet { // a view: cheap to make, good as long as the manager lives
public:
    Sheet();                                        // the sheet of this class
    explicit Sheet(const SheetData& d) : m_p(&d) {} // of a class derived from it
    explicit operator bool() const { return m_p->from != SheetData::From::Nowhere; }
    size_t size() const { return m_p->items().size(); }
    bool empty() const { return m_p->items().empty(); }
    const T* operator[](size_t i) const { return static_cast<const T*>(m_p->items()[i].row.record()); }
    const std::string& key(size_t i) const { return m_p->items()[i].key; }
    const SheetData& data() const { return *m_p; }
    const T* Find(int32_t nIdx) const { return static_cast<const T*>(m_p->Find(nIdx)); }
    const T* Find(std::string_view key) const { return static_cast<const T*>(m_p->Find(key)); }

    struct Iterator {
        const SheetData::Item* p;
        const T* operator*() const { return static_cast<const T*>(p->row.record()); }
        Iterator& operator++() {
            ++p;
            return *this;
        }
        bool operator==(const Iterator&) const = default;
    };
    Iterator begin() const { return {m_p->items().data()}; }
    Iterator end() const { return {m_p->items().data() + size()}; }

private:
    const SheetData* m_p;
};

class InfozMgr {
public:
    InfozMgr();
    static InfozMgr& Instance() { return *s_pInstance; } // never missing; without tables at first
    static void SetInstance(std::shared_ptr<InfozMgr>);

    static inline std::function<void(std::string_view)> OutputLog; // where log lines go; without it to std::clog
    static void Log(std::string_view line);

    // Loading. Broken input throws record::Error, and what was there before stays.
    void LoadBinary(ByteView);                           // the table stream of a pack
    void LoadSingleJson(std::string_view);               // {"ItemInfo": {"nIdx17002": {...}, ...}, ...}
    void SetCountry(int32_t nLanguageInfoIdx, ByteView); // merges the texts of one language
    void AddMissionSetupInfoz(std::string_view szClassifiedIdx, ByteView);
    bool CheckMissionSetupInfoz(std::string_view szClassifiedIdx) const;
    static std::string GetMissionInfozFileName(std::string_view szClassifiedIdx);

    // Takes a fresh set of tables over into the living rows, at a time that suits the game.
    void SetReloadInfoz(std::shared_ptr<InfozMgr> pFresh) { m_pReload = std::move(pFresh); }
    void ApplyReloadInfoz();

    // Filling by hand: the new row's nIdx is its number.
    template <class T> T& Add(int32_t nIdx) {
        auto row = Make<T>();
        if constexpr (requires { row->nIdx = nIdx; }) row->nIdx = nIdx;
        auto& sheet = SheetOf(record::InfoOf<T>());
        sheet.Put(sheet.RowKey(nIdx), row);
        return *row;
    }
    template <class T> T& Add(std::string_view key) { // derived sheets
        auto row = Make<T>();
        SheetOf(record::InfoOf<T>()).Put(key, row);
        return *row;
    }
    void Prepare(); // after filling: the sheets that are made of others, and the constants

    // By the sheet's name. What is missing is logged, except number -1.
    template <class T>
    const T* GetInfozData(std::string_view szSheet, int32_t nIdx, bool bIsUseKeyPrefix = true) const {
        return dynamic_cast<const T*>(FindLogged(szSheet, nIdx, bIsUseKeyPrefix));
    }
    template <class T> const T* GetInfozData(std::string_view szSheet, std::string_view key) const {
        return dynamic_cast<const T*>(FindLogged(szSheet, key));
    }
    template <class T>
    bool TryGetInfozData(const T*& row, std::string_view szSheet, int32_t nIdx, bool bPrefix = true) const {
        return (row = GetInfozData<T>(szSheet, nIdx, bPrefix));
    }
    template <class T> Sheet<T> GetInfozSheet(std::string_view szSheet) const { // throws std::bad_cast for other rows
        return Sheet<T>(SheetLogged(szSheet, record::InfoOf<T>()));
    }

    // By the class of the rows.
    template <class T> Sheet<T> Of() const { return Sheet<T>(SheetOf(NumberOf(record::InfoOf<T>()))); }
    template <class T> T* Edit(int32_t nIdx) { // a row to write into; only the store's prices do
        return static_cast<T*>(SheetOf(record::InfoOf<T>()).Find(nIdx));
    }
    const SheetData& SheetOf(int nSheet) const { return m_sheets[size_t(nSheet)]; }
    SheetData& SheetOf(const record::Info& i) { return m_sheets[size_t(NumberOf(i))]; }
    const std::vector<SheetData>& sheets() const { return m_sheets; }
    static int NumberOf(const record::Info&);                   // throws record::Error for a class that has no sheet
    static const record::Info* Class(std::string_view szSheet); // null if unknown

    // Languages
    int32_t GetCountry() const { return m_nCountry; } // a row of "LanguageInfo"
    LANG GetNowLang() const;
    const Text& GetLangString(const BaseStringInfo*, LANG = LANG::CNT) const; // in the current language; "" for no row

    // Questions that several rules ask
    struct NextMission {
        int32_t nIdx;
        std::string szClassifiedIdx;
    };
    std::optional<NextMission> GetNextMissionInfo(int32_t nAreaInfoIdx, NATION) const; // of the campaign
    const ItemTypeWeightInfo* TryGetInfoItemTypeWeight(std::string_view szItemType) const;
    const ItemSubOptUpgradeInfo* TryGetItemSubOptUpgradeInfo(int32_t nOptIdx, int32_t nLevel) const;
    int32_t MercenaryExp2Level(int64_t lExp) const;       // -1 beyond the last level
    std::string GetErrorString(int32_t nCode) const;      // the text for a result code
    int32_t GetRaidFixReward(int32_t nRaidInfoIdx) const; // these three: -1 for none
    int32_t GetChallengeFixReward(int32_t nChallengeIdx) const;
    int32_t GetSetItemIdx(int32_t nItemInfoIdx) const;
    bool IsSpecialBoxItem(int32_t nItemInfoIdx) const;
    // The numbers of a list like "17001,17002"; parts that are none are left out.
    static std::vector<int32_t> TryStingToIntList(std::string_view szList, char separator = ',');
    bool IsRVRTimeNow(std::string_view szServiceGroup) const;
    std::string GetNextRVRTimeString(std::string_view szServiceGroup) const;

private:
    void Take(const std::vector<StoredSheet>&);
    void CheckQuestOnOff();
    void Tool_After_QuestSetupInfoz();
    const Record* FindLogged(std::string_view szSheet, int32_t nIdx, bool bPrefix) const;
    const Record* FindLogged(std::string_view szSheet, std::string_view key) const;
    const SheetData& SheetLogged(std::string_view szSheet, const record::Info&) const;

    static std::shared_ptr<InfozMgr> s_pInstance;
    std::vector<SheetData> m_sheets; // one for each class, known or not yet
    int32_t m_nCountry = 0;
    std::shared_ptr<InfozMgr> m_pReload;
};

template <class T> Sheet<T>::Sheet() {
    static const int nSheet = InfozMgr::NumberOf(record::InfoOf<T>());
    m_p = &InfozMgr::Instance().SheetOf(nSheet);
}

template <class T> const T* Infoz(int32_t nIdx) {
    Sheet<T> sheet;
    auto* row = sheet.Find(nIdx);
    if (!row) sheet.data().LogMissing(nIdx);
    return row;
}
template <class T> const T* Infoz(std::string_view key) {
    Sheet<T> sheet;
    auto* row = sheet.Find(key);
    if (!row) sheet.data().LogMissing(key);
    return row;
}

// An entry of a grouped sheet, or null.
template <class T> const auto* Infoz(const auto& group, const auto& key) {
    auto* g = Infoz<T>(group);
    auto* i = g ? g->_data.find(key) : nullptr;
    return i && i != g->_data.end() ? i->value.get() : nullptr;
}

const Text& LangString(int32_t nStringInfoIdx);

}
