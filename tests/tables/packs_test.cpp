// The packs of this build: the starter world as the game loads it.
#include "../budget.h"
#include "core/cipher.h"
#include "core/files.h"
#include "core/record_forms.h"
#include "core/zip.h"
#include "tables/infoz_mgr.h"
#include "tables/missions.h"
#include "tables/packer_mgr.h"
#include "tables/patch_texts.h"
#include "tables/realm_war.h"
#include "tables/settings.h"
#include "tables/spare_text_cipher.h"
#include "tables/strings.h"
#include "texts/common.h"
#include <ctime>
#include <gmock/gmock.h>
#include <numeric>

using namespace InfozLib;
namespace fs = std::filesystem;

// The same bytes on every run: 3, 10, 17 and so on, wrapping at 256.
static Bytes Pattern(size_t size) {
    Bytes bytes(size);
    for (size_t i = 0; i < size; ++i) bytes[i] = uint8_t(7 * i + 3);
    return bytes;
}

// All sheets as one JSON object, as LoadSingleJson takes them.
static std::string Json(const InfozMgr& mgr) {
    record::Fields sheets;
    for (auto& sheet : mgr.sheets()) {
        // Empty sheets are left out, so the text shows only what has rows. Each row goes under its
        // key, which loading needs to find it again.
        if (sheet.items().empty()) continue;
        record::Fields rows;
        for (auto& [key, row] : sheet.items()) rows.emplace_back(key, record::ToNode(sheet.info, *row));
        sheets.emplace_back(sheet.info.name, std::move(rows));
    }
    return record::ToJson(record::Node(std::move(sheets)));
}

// Reads the real packs from content; folder is for tests that write packs of their own, and
// removing it does no harm if nobody made it. packs must stay declared after content, which it is
// built from. Tables are dropped before and after each test, so every test loads what it needs.
class Packs : public testing::Test {
protected:
    Packs() { InfozMgr::SetInstance(nullptr); }
    ~Packs() override {
        InfozMgr::SetInstance(nullptr);
        fs::remove_all(folder);
    }
    const fs::path content = CONTENT, folder = fs::temp_directory_path() / ("packs" + std::to_string(getpid()));
    const PackerMgr packs{content};
};

TEST_F(Packs, OneJsonFileGivesTheSameTables) {
    LoadTables(packs);
    ASSERT_GT(Sheet<BattleStageInfo>().size(), 90);
    EXPECT_TRUE(Infoz<After_MissionSetupInfoz>("Mission-01-00-00-0001"));
    auto json = Json(InfozMgr::Instance());
    InfozMgr other;
    other.LoadSingleJson(json);
    // Written out, read into an empty manager and written out again, the text must not change.
    // Comparing inside EXPECT_TRUE keeps a failure from printing both texts whole.
    EXPECT_TRUE(Json(other) == json);
    EXPECT_THROW(other.LoadSingleJson("{\"ItemInfo\": 5}"), record::Error);
}

TEST_F(Packs, BringWhatOtherToolsMade) {
    EXPECT_TRUE(packs.LoadInfoz("UIPrefabs_Binary.bytes", ENUM_INFOZ_TYPE::NORMAL));
    LoadTables(packs);
    EXPECT_TRUE(Sheet<After_AssetBundleList>().Find("knife_0")); // the bundle that an asset is in
}

TEST_F(Packs, LanguagesChangeTextsInPlace) {
    LoadTables(packs, 0);
    // The row is held from before the change of language and must show the German text afterwards,
    // so texts are replaced inside the rows that exist.
    auto* text = Infoz<StringInfo>(Say::Cancel);
    EXPECT_NE(LangString(Say::Cancel), "");
    EXPECT_EQ(InfozMgr::Instance().GetNowLang(), LANG::ENG);
    LoadLanguage(packs, 3);
    EXPECT_EQ(InfozMgr::Instance().GetLangString(text), "Abbrechen");
    EXPECT_EQ(InfozMgr::Instance().GetNowLang(), LANG::GER);
    EXPECT_EQ(InfozMgr::Instance().GetCountry(), 3);
    // The failed change must leave the texts of language 3 in place, as the next line checks.
    EXPECT_ANY_THROW(LoadLanguage(packs, 1)) << "no such language";
    EXPECT_EQ(LangString(Say::Cancel), "Abbrechen");
    EXPECT_EQ(LangString(-1), "");
}

TEST_F(Packs, MissionsComeOneByOne) {
    std::string mission = "Mission-01-00-00-0001";
    auto& mgr = InfozMgr::Instance();
    // No tables are loaded here: a mission comes from a file of its own, whose name is made from
    // the mission's, and is there only once its bytes have been added.
    EXPECT_FALSE(mgr.CheckMissionSetupInfoz(mission));
    auto bytes = packs.LoadInfoz(InfozMgr::GetMissionInfozFileName(mission), ENUM_INFOZ_TYPE::MISSION);
    ASSERT_TRUE(bytes);
    mgr.AddMissionSetupInfoz(mission, *bytes);
    EXPECT_TRUE(mgr.CheckMissionSetupInfoz(mission));
    EXPECT_TRUE(Infoz<After_MissionSetupInfoz>(mission)->_data.contains("nWaveIdx1000"));
}

// Damage anywhere is found, named, and changes nothing.
TEST_F(Packs, DamagedPacksAreRefused) {
    LoadTables(packs);
    auto before = Json(InfozMgr::Instance());
    auto whole = *ReadFile(content / "infoz.infoz");
    fs::create_directories(folder);
    // With the right key beside it, the pack alone can be at fault.
    fs::copy(content / "packs.key", folder);
    auto load = [this] { // all that is in it
        PackerMgr damaged(folder);
        damaged.LoadInfoz("UIPrefabs_Binary.bytes", ENUM_INFOZ_TYPE::NORMAL);
        LoadTables(damaged);
    };
    // The first two places lie in the head, which the cipher changes, the others in the rest,
    // which is stored as it is. Flipping bits with 0x55 changes the byte whatever it was.
    for (size_t at : {size_t(60), size_t(300), whole.size() / 2, whole.size() - 30}) {
        auto damaged = whole;
        damaged[at] ^= 0x55;
        WriteFile(folder / "infoz.infoz", damaged);
        try {
            load();
            ADD_FAILURE() << "nobody saw the damage at " << at;
        } catch (const std::runtime_error& e) { EXPECT_THAT(e.what(), testing::HasSubstr("infoz.infoz")) << at; }
    }
    // Nothing at all, less than the 512 bytes of a head, and a head with only part of the rest.
    for (size_t size : {size_t(0), size_t(500), whole.size() / 3}) {
        WriteFile(folder / "infoz.infoz", ByteView(whole).first(size));
        EXPECT_THROW(load(), std::runtime_error) << size;
    }
    EXPECT_TRUE(Json(InfozMgr::Instance()) == before);
}

TEST_F(Packs, ATableStreamIsTakenWholeOrNotAtAll) {
    auto stream = *packs.LoadInfoz("infoz4client.txt", ENUM_INFOZ_TYPE::NORMAL);
    // Cuts at the very start, early, in the middle and one byte before the end. Afterwards every
    // sheet must be empty, so rows that could be read before the cut may not stay behind.
    for (size_t size : {size_t(2), size_t(90), stream.size() / 2, stream.size() - 1})
        EXPECT_THROW(InfozMgr::Instance().LoadBinary(ByteView(stream).first(size)), record::Error) << size;
    for (auto& sheet : InfozMgr::Instance().sheets()) EXPECT_TRUE(sheet.items().empty()) << sheet.info.name;
}

TEST_F(Packs, DownloadedOnesGoFirst) {
    // The cipher's key is the hash of the first two texts and the third is its salt. The test
    // encrypts with the same three that it gives to the manager, or the manager couldn't open the
    // packs.
    PackerMgr::Key key{"abcdefg", "hijklm", "0123456789abcde"};
    K7Cryptor::Cryptor cryptor(PackerMgr::GetMd5Hash(key.szFirst, key.szSecond), key.szSalt);
    auto text = cipher::Random(2000); // a pack can't be smaller than its head
    auto pack = [&](const fs::path& file, const char* what) {
        // The second entry is a single byte whose name, own or newer, tells which of the two packs
        // was read.
        WriteFile(file, cryptor.Encrypt(MakeZip({{"dir/File.txt", text}, {what, Bytes(1)}})));
    };
    pack(folder / "infoz.infoz", "own");
    pack(folder / "res" / "infoz.infoz", "newer");
    PackerMgr mgr(key, folder, folder);
    EXPECT_TRUE(mgr.LoadInfoz("own", ENUM_INFOZ_TYPE::NORMAL));
    EXPECT_FALSE(mgr.LoadInfoz("newer", ENUM_INFOZ_TYPE::NORMAL));
    EXPECT_TRUE(mgr.LoadInfoz___("newer", ENUM_INFOZ_TYPE::NORMAL));
    // The newer pack in res is used by LoadInfoz only once its name is in this set; until then
    // LoadInfoz___ alone reaches it.
    mgr.m_dicPatchFileNamez.insert("infoz.infoz");
    EXPECT_TRUE(mgr.LoadInfoz("newer", ENUM_INFOZ_TYPE::NORMAL));
    // Capitals, a leading slash or "./" and backslashes make no difference to a name.
    for (auto* name : {"dir/file.txt", "./dir/file.txt", "/Dir/File.txt", ".\\DIR\\FILE.TXT"})
        EXPECT_EQ(mgr.LoadInfoz(name, ENUM_INFOZ_TYPE::NORMAL), text) << name;
    EXPECT_FALSE(mgr.LoadInfoz("file.txt", ENUM_INFOZ_TYPE::LANG));
}

TEST(Cryptor, HeadAndRest) {
    EXPECT_EQ(PackerMgr::GetMd5Hash("abcdefg", "hijklm"), "6c5b0fdb14098da7");
    Bytes salt(15);
    std::iota(salt.begin(), salt.end(), 1);
    K7Cryptor::Cryptor cryptor("6c5b0fdb14098da7", salt);
    auto zip = Pattern(2000);
    auto pack = cryptor.Encrypt(zip);
    // The first 512 bytes become 528, a block of 16 more, and the other 1488 follow unchanged:
    // 2016 in all. That is why the plain part begins at 528 here and at 512 in the zip.
    ASSERT_EQ(pack.size(), 2016);
    EXPECT_EQ(cipher::Hex(cipher::Sha256(ByteView(pack).first(512))),
              "809d4b12cb5c1b9085b1134f8dffd9c214e77b5b55d9abc888c22b4cdd15906c");
    EXPECT_TRUE(std::equal(pack.begin() + 528, pack.end(), zip.begin() + 512));
    EXPECT_EQ(cryptor.Decrypt(pack), zip);
    // One byte less than a full head is refused.
    EXPECT_THROW(cryptor.Encrypt(Pattern(511)), std::runtime_error);
}

TEST(TextCipher, HexadecimalTexts) {
    _Crypto::key = "0123456789abcdef0123456789abcdef";
    _Crypto::iv = "fedcba9876543210";
    // Five letters fill one block of 16 bytes, written as 32 digits. Encrypt writes capitals,
    // Decrypt takes small letters too, and an odd number of digits throws.
    EXPECT_EQ(_Crypto::Encrypt("hello"), "4369F252D11FC8B9354B69708387BD81");
    EXPECT_EQ(_Crypto::Decrypt("4369f252d11fc8b9354b69708387bd81"), "hello");
    EXPECT_THROW(_Crypto::Decrypt("4369f"), std::runtime_error);
    EXPECT_EQ(_Zlib::Unzip(_Zlib::Zip(Pattern(5000))), Pattern(5000));
}

TEST(PatchTexts, FollowTheDevice) {
    JsonInfozMgr::ParsePatchViewStringInfoz(
        R"([{"nIdx": 1, "szString_ENG": "Loading", "szString_GER": "Wird geladen"}, {"nIdx": 2, "szString_ENG": "Retry"}])");
    // With -1 for the country, the device's language decides. A country that is given goes before
    // it, as HU does below, and a language nobody knows becomes US.
    JsonInfozMgr::SetLang(JsonInfozMgr::GetLang(-1, "German"));
    EXPECT_EQ(JsonInfozMgr::GetPatchViewStringInfoz(1), "Wird geladen");
    // Row 2 has no German text and falls back to the English one; row 3 doesn't exist and gives an
    // empty text.
    EXPECT_EQ(JsonInfozMgr::GetPatchViewStringInfoz(2), "Retry");
    EXPECT_EQ(JsonInfozMgr::GetPatchViewStringInfoz(3), "");
    EXPECT_EQ(JsonInfozMgr::GetLang(-1, "Klingon"), COUNTRY::US);
    EXPECT_EQ(JsonInfozMgr::GetLang(int32_t(COUNTRY::HU), "German"), COUNTRY::HU);
}

TEST_F(Packs, SpeedOfLoading) {
    double best = 1e9;
    for (int i = 0; i < 5; ++i) {
        // The old tables are thrown away before the watch starts, so the time is that of loading
        // alone. The best of five rounds counts, which leaves out delays from elsewhere.
        InfozMgr::SetInstance(nullptr);
        const Stopwatch watch;
        LoadTables(packs);
        best = std::min(best, watch.Ms());
    }
    AtMost("loading the tables", best, 150, "ms");
}
