/*
 * Packs the loaded tables into three encrypted zip files and puts their key beside them.
 * WritePacks first builds a stream for each language file from translated copies, then turns the
 * text rows themselves into English, and only then streams the tables and wraps each mission
 * setup. That order is needed: Translate leaves a row with a single language, so the language
 * streams must be done while the rows still have all their columns.
 */
#include "write_packs.h"
#include "core/files.h"
#include "core/record_forms.h"
#include "core/zip.h"
#include "tables/infoz_mgr.h"
#include "tables/packer_mgr.h"
#include "tables/quests.h"
#include "tables/realm_war.h"
#include "tables/strings.h"
#include "tables/table_stream.h"

using namespace InfozLib;

namespace {

// A text as the game holds it: in one language, in szString_KOR. What that language lacks is English.
void Translate(BaseStringInfo& text, LANG lang) {
    auto& info = record::InfoOf<BaseStringInfo>();
    // Each LANG passed in needs a field named after it, as ENG has szString_ENG.
    auto* column = info.Find("szString_" + std::string(EnumName(lang)));
    Text own = *static_cast<Text*>(record::At(text, *column));
    auto chosen = own.empty() ? text.szString_ENG : own;
    auto nIdx = text.nIdx;
    // Number and chosen text are copied out before this and put back after it; a row whose own
    // text is empty ends up with szString_ENG in szString_KOR.
    record::Reset(info, text);
    text.nIdx = nIdx;
    text.szString_KOR = chosen;
}

Bytes LanguageStream(LANG lang) {
    Bytes stream;
    for (auto& sheet : InfozMgr::Instance().sheets()) {
        if (!IsText(sheet.info) || sheet.items().empty()) continue;
        StoredSheet stored{&sheet.info, {}};
        for (auto& [key, row] : sheet.items()) {
            // create() makes a record of the sheet's own type, so that CopyByName finds the same
            // fields on both sides.
            Ptr<Record> copy(sheet.info.create());
            record::CopyByName(sheet.info, *copy, sheet.info, *row);
            Translate(static_cast<BaseStringInfo&>(*copy), lang);
            stored.rows.push_back({key, copy});
        }
        WriteTableStream(stream, stored);
    }
    return stream;
}

// Rows go in as they are, text sheets included, so WritePacks has to make them English before.
Bytes TableStream() {
    Bytes stream;
    for (auto& sheet : InfozMgr::Instance().sheets()) {
        if (sheet.items().empty() || &sheet.info == &record::InfoOf<After_QuestSetupInfoz>()) continue; // made at load
        StoredSheet stored{&sheet.info, {}};
        for (auto& [key, row] : sheet.items()) stored.rows.push_back({key, row});
        WriteTableStream(stream, stored);
    }
    return stream;
}

}

void WritePacks(const std::filesystem::path& keyFile, const std::filesystem::path& content,
                std::map<std::string, Bytes> others) {
    auto key = PackerMgr::Key::Read(keyFile);
    K7Cryptor::Cryptor cryptor(PackerMgr::GetMd5Hash(key.szFirst, key.szSecond), key.szSalt);
    auto write = [&](ENUM_INFOZ_TYPE type, const std::map<std::string, Bytes>& entries) {
        WriteFile(content / PackerMgr::PackName(type), cryptor.Encrypt(MakeZip(entries)));
    };

    std::map<std::string, Bytes> languages;
    for (auto* language : Sheet<LanguageInfo>()) // the first one that names a file decides what is in it
        if (!languages.contains(language->szLangFileName))
            languages[language->szLangFileName] = LanguageStream(LANG(language->nLangEnumIdx));
    write(ENUM_INFOZ_TYPE::LANG, languages);

    for (auto& sheet : InfozMgr::Instance().sheets())
        if (IsText(sheet.info))
            for (auto& item : sheet.items()) Translate(static_cast<BaseStringInfo&>(*item.row), LANG::ENG);
    others["infoz4client.txt"] = TableStream();
    write(ENUM_INFOZ_TYPE::NORMAL, others);

    std::map<std::string, Bytes> missions;
    auto setups = Sheet<After_MissionSetupInfoz>();
    for (auto& [name, setup] : setups.data().items()) {
        auto mission = Make<After_MissionDataInfoz>();
        mission->infoMissionSetupz = Cast<After_MissionSetupInfoz>(setup);
        missions[InfozMgr::GetMissionInfozFileName(name)] = _Preset::Util::ToBinary(mission);
    }
    write(ENUM_INFOZ_TYPE::MISSION, missions);
    // Copied byte for byte, since the packs can be read only with the key that encrypted them.
    WriteFile(content / "packs.key", *ReadFile(keyFile));
}
