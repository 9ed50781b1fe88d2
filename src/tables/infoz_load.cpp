// How tables come into the manager. Everything is read first and taken over last, so damaged input changes nothing.
#include "areas.h"
#include "core/record_forms.h"
#include "core/text.h"
#include "derive.h"
#include "global_value.h"
#include "infoz_mgr.h"
#include "items.h"
#include "quests.h"
#include "realm_war.h"
#include "strings.h"
#include "table_stream.h"

namespace InfozLib {

// The filter lets all classes through, unlike the one in SetCountry. Reading has to finish before
// Take touches a sheet, and Prepare needs the rows in place.
void InfozMgr::LoadBinary(ByteView stream) {
    Take(ReadTableStream(stream, [](auto&) { return true; }));
    Prepare();
}

void InfozMgr::LoadSingleJson(std::string_view json) {
    auto root = record::ParseJson(json);
    auto* sheets = root.as<record::Fields>();
    if (!sheets) throw record::Error("the tables are no JSON object");
    std::vector<StoredSheet> loaded;
    for (auto& [name, rows] : *sheets) {
        auto* info = Class(name);
        if (!info) continue; // of a newer version
        auto* fields = rows.as<record::Fields>();
        if (!fields) throw record::Error("the sheet " + name + " is no JSON object");
        // Stored before its rows are read, so a sheet without rows is still passed on and counts
        // as present.
        loaded.push_back({info, {}});
        for (auto& [key, members] : *fields) {
            Ptr<Record> row(info->create());
            record::FromNode(*info, *row, members);
            loaded.back().rows.push_back({key, row});
        }
    }
    Take(loaded);
    Prepare();
}

// Merges and doesn't replace: rows that are in memory but not in the input stay. The origin is set
// even if a sheet brings no rows, which tells an empty sheet from a missing one.
void InfozMgr::Take(const std::vector<StoredSheet>& sheets) {
    for (auto& sheet : sheets) {
        auto& to = SheetOf(*sheet.info);
        to.from = SheetData::From::Tables;
        for (auto& [key, row] : sheet.rows) to.Take(key, Ptr<Record>(row.record()));
    }
}

void InfozMgr::Prepare() {
    Derive(*this);
    CheckQuestOnOff();
    Tool_After_QuestSetupInfoz();
    // A set that is being made ready for a reload must not change the constants of the running
    // game; ApplyReloadInfoz sets them later.
    if (this == s_pInstance.get()) GlobalValue::Init();
}

// Quests of missions that don't exist are not offered.
void InfozMgr::CheckQuestOnOff() {
    auto areas = Of<After_AreaInfoz_Origin>();
    for (auto& item : SheetOf(record::InfoOf<QuestSetupInfo>()).items()) {
        auto& quest = static_cast<QuestSetupInfo&>(*item.row.record());
        auto& mission = quest.szPlayClassfiedIdxPrefix;
        // Looks at texts of exactly 21 characters: "Mission-01" has 10 and is passed over,
        // although it contains "Mission". The flag is only cleared here, never set.
        if (mission.size() == 21 && mission.find("Mission") != mission.npos && !areas.Find(mission)) quest.nIsOnOff = 0;
    }
}

// Groups the quests by nRecvPos under a plain number as key: a quest with nRecvPos 3 and nIdx 40
// goes to _data[40] of the row "3". The groups refer to the same rows as the quest sheet, not to
// copies.
void InfozMgr::Tool_After_QuestSetupInfoz() {
    auto& places = SheetOf(record::InfoOf<After_QuestSetupInfoz>());
    auto& quests = SheetOf(record::InfoOf<QuestSetupInfo>());
    // Leaves before Clear, so groups that were loaded without a quest sheet are kept.
    if (quests.from == SheetData::From::Nowhere) return;
    // Without this, a quest whose nRecvPos has changed would also stay in its former group.
    places.Clear();
    places.from = SheetData::From::OtherSheets;
    for (auto& item : quests.items()) {
        auto quest = Cast<QuestSetupInfo>(item.row);
        auto key = std::to_string(quest->nRecvPos);
        if (!places.Find(key)) places.Put(key, Make<After_QuestSetupInfoz>());
        static_cast<After_QuestSetupInfoz&>(*places.Find(key))._data[quest->nIdx] = quest;
    }
}

void InfozMgr::SetCountry(int32_t nLanguageInfoIdx, ByteView stream) {
    // Comes before the first change: if the stream is broken, the former language and its number
    // stay.
    auto languages = ReadTableStream(stream, IsText);
    m_nCountry = nLanguageInfoIdx;
    for (auto& [info, rows] : languages) {
        auto& to = SheetOf(*info);
        if (to.from == SheetData::From::Nowhere) to.from = SheetData::From::Tables;
        for (auto& [key, row] : rows) {
            Ptr<Record> fresh(row.record());
            // Whatever the language, the text goes into szString_KOR. The other members of a known
            // row are left as they are.
            if (auto* known = to.Find(key))
                static_cast<BaseStringInfo&>(*known).szString_KOR = static_cast<BaseStringInfo&>(*fresh).szString_KOR;
            else
                to.Put(key, fresh);
        }
    }
    // The messages of missions stand in groups of their own.
    auto messages = Of<MissionStringInfo>();
    // Runs after the merge, as it copies the new texts from MissionStringInfo. A row without a
    // message of its number keeps its text.
    for (auto* mission : Of<After_MissionStringInfoz>())
        for (auto& [group, rows] : mission->_data)
            for (auto& [n, row] : rows)
                if (auto* message = row ? messages.Find(n) : nullptr) row->szString_KOR = message->szString_KOR;
}

void InfozMgr::AddMissionSetupInfoz(std::string_view szClassifiedIdx, ByteView stream) {
    auto mission = _Preset::Util::FromBinary<After_MissionDataInfoz>(stream);
    // Checked before the first Put, so a bad stream stores neither setup nor texts.
    if (!mission || !mission->infoMissionSetupz)
        throw record::Error("no mission setup for " + std::string(szClassifiedIdx));
    SheetOf(record::InfoOf<After_MissionSetupInfoz>()).Put(szClassifiedIdx, mission->infoMissionSetupz);
    auto& languages = mission->infoMissionStringz;
    auto texts = languages.get(int32_t(GetNowLang()));
    // Without texts in the current language, the first one in the stream serves. With none at all,
    // the setup is stored alone.
    if (!texts && !languages.empty()) texts = languages.begin()->value;
    if (texts) SheetOf(record::InfoOf<After_MissionStringInfoz>()).Put(szClassifiedIdx, texts);
}

bool InfozMgr::CheckMissionSetupInfoz(std::string_view szClassifiedIdx) const {
    return Of<After_MissionSetupInfoz>().Find(szClassifiedIdx);
}

std::string InfozMgr::GetMissionInfozFileName(std::string_view szClassifiedIdx) {
    return "infoz4client." + std::string(szClassifiedIdx) + ".txt";
}

// Copies a waiting set into this manager and does nothing if there is none. Prepare is not run
// here, so the fresh set must have been prepared already: its derived sheets come over like the
// others. Rows that the fresh set lacks stay.
void InfozMgr::ApplyReloadInfoz() {
    if (!m_pReload) return;
    for (auto& fresh : m_pReload->m_sheets) {
        auto name = ToLower(fresh.info.name);
        // Names are compared in lower case. The two named sheets keep their live rows, and a sheet
        // that the fresh set never got can't mark a live one as missing.
        if (fresh.from == SheetData::From::Nowhere || name == "globalinfo4ser" || name == "after_serverinfoz") continue;
        auto& live = SheetOf(fresh.info);
        live.from = fresh.from;
        for (auto& [key, row] : fresh.items()) live.Take(key, row);
    }
    m_pReload = nullptr;
    if (this == s_pInstance.get()) GlobalValue::Init();
    Log("Apply reload infoz.");
}

}
