/*
 * Opens the data packs and feeds their entries to InfozMgr. The two texts of the key are mixed
 * into a password, from which Cryptor derives what deciphers the head of a pack; the archive is
 * then joined in memory and one entry read from it. Whether a pack comes from the built-in or the
 * persistent folder depends on m_dicPatchFileNamez, which must be filled before loading. The
 * tables come before the language, whose file name is in one of their rows.
 */
#include "packer_mgr.h"
#include "core/cipher.h"
#include "core/files.h"
#include "core/text.h"
#include "core/zip.h"
#include "infoz_mgr.h"
#include "strings.h"

namespace fs = std::filesystem;

namespace K7Cryptor {

Cryptor::Cryptor(std::string_view szPassWord, ByteView salt) {
    // One run yields 48 bytes: the first 32 are the key, the other 16 the start vector, so the
    // same password and salt bring back both.
    auto bytes = cipher::Pbkdf2(cipher::Hash::Sha1, szPassWord, salt, 1000, 48);
    m_key.assign(bytes.begin(), bytes.begin() + 32);
    m_iv.assign(bytes.begin() + 32, bytes.end());
}

static Bytes Join(Bytes head, ByteView rest) {
    head.insert(head.end(), rest.begin(), rest.end());
    return head;
}

Bytes Cryptor::Encrypt(ByteView zip) const {
    if (zip.size() < header_size) throw std::runtime_error("a pack needs at least 512 bytes");
    // Only the head is enciphered. As 512 is a whole number of 16-byte blocks, the padding adds a
    // full block, which makes the 528 bytes that Decrypt cuts off.
    return Join(cipher::Encrypt(zip.first(header_size), m_key, m_iv, cipher::Padding::Iso10126),
                zip.subspan(header_size));
}

Bytes Cryptor::Decrypt(ByteView pack) const {
    if (pack.size() < encrypt_header_size) throw std::runtime_error("it is cut off");
    auto head = cipher::Decrypt(pack.first(encrypt_header_size), m_key, m_iv, cipher::Padding::Iso10126);
    if (head.size() != header_size) throw std::runtime_error("its head is damaged or has another key");
    return Join(std::move(head), pack.subspan(encrypt_header_size));
}

}

PackerMgr::Key PackerMgr::Key::Read(const fs::path& file) {
    auto bytes = ReadFile(file);
    if (!bytes) throw std::runtime_error("the key of the packs is missing: " + file.string());
    auto lines = Split(ByteView(*bytes).text(), '\n');
    if (lines.size() < 3) throw std::runtime_error("three lines belong into " + file.string());
    return {std::string(Trim(lines[0])), std::string(Trim(lines[1])), std::string(Trim(lines[2]))};
}

PackerMgr::PackerMgr(const Key& key, fs::path builtIn, fs::path persistent)
    : m_cryptor(GetMd5Hash(key.szFirst, key.szSecond), key.szSalt), m_builtIn(std::move(builtIn)),
      m_persistent(std::move(persistent)) {}

std::string PackerMgr::GetMd5Hash(std::string_view szFirst, std::string_view szSecond) {
    auto a = cipher::Md5(szFirst), b = cipher::Md5(szSecond);
    Bytes mixed;
    // The bytes alternate, a[0], b[0], a[1] and so on, so the order of the two texts matters. Of
    // the 64 hex digits the 16 from position 8 on are kept, which are a[2], b[2] to a[5], b[5].
    for (size_t i = 0; i < a.size(); ++i) mixed.insert(mixed.end(), {a[i], b[i]});
    return cipher::Hex(mixed).substr(8, 16);
}

const char* PackerMgr::PackName(ENUM_INFOZ_TYPE type) {
    switch (type) {
    case ENUM_INFOZ_TYPE::NORMAL: return "infoz.infoz";
    case ENUM_INFOZ_TYPE::LANG: return "infoz_lang.infoz";
    case ENUM_INFOZ_TYPE::MISSION: return "infoz_mission.infoz";
    case ENUM_INFOZ_TYPE::SAVEDATA: return "qorv.infoz";
    }
    throw std::runtime_error("there is no such kind of pack");
}

std::optional<Bytes> PackerMgr::LoadInfoz(std::string_view szEntry, ENUM_INFOZ_TYPE type) const {
    // The choice is made by pack, not by entry: once a pack is listed as patched, an entry that it
    // lacks isn't looked for in the built-in one.
    auto* name = PackName(type);
    return m_dicPatchFileNamez.contains(name) ? LoadInfoz___(szEntry, type)
                                              : LoadInfozFromRes(szEntry, m_builtIn / name);
}
std::optional<Bytes> PackerMgr::LoadInfoz___(std::string_view szEntry, ENUM_INFOZ_TYPE type) const {
    return LoadInfozFromRes(szEntry, m_persistent / "res" / PackName(type));
}

std::optional<Bytes> PackerMgr::LoadInfozFromRes(std::string_view szEntry, const fs::path& path) const {
    auto pack = ReadFile(path);
    if (!pack) return {};

    std::string entry(szEntry);
    // Backslashes are turned first so that the checks below strip either form: ".\maps\a" becomes
    // "maps/a".
    for (auto& c : entry)
        if (c == '\\') c = '/';
    if (entry.starts_with('.')) entry.erase(0, 1);
    if (entry.starts_with('/')) entry.erase(0, 1);
    try {
        return Zip(m_cryptor.Decrypt(*pack)).Read(entry);
    } catch (const std::exception& e) {
        throw std::runtime_error("can't read the pack " + path.string() + ": " + e.what());
    }
}

// Bundles lie under res/ in both folders, whereas LoadInfoz reads built-in packs from the folder
// itself.
fs::path PackerMgr::GetResPath(const std::string& szFile) const {
    return (m_dicPatchFileNamez.contains(szFile) ? m_persistent : m_builtIn) / "res" / szFile;
}
fs::path PackerMgr::GetSaveDataPath() const { return m_persistent / "res" / PackName(ENUM_INFOZ_TYPE::SAVEDATA); }
std::optional<Bytes> PackerMgr::GetSaveData() const { return ReadFile(GetSaveDataPath()); }

namespace InfozLib {

static void LoadEntry(const PackerMgr& packs, ENUM_INFOZ_TYPE type, const std::vector<std::string>& names,
                      auto&& load) {
    for (auto& name : names)
        if (auto bytes = packs.LoadInfoz(name, type)) try {
                // The first name that exists decides: if its content can't be loaded, the error
                // goes out and the later names aren't tried.
                return load(*bytes);
            } catch (const std::exception& e) {
                throw std::runtime_error(std::string(PackerMgr::PackName(type)) + ", " + name + ": " + e.what());
            }
    throw std::runtime_error(std::string(PackerMgr::PackName(type)) + " or its entry " + names[0] + " is missing");
}

void LoadTables(const PackerMgr& packs, int32_t nLanguageInfoIdx) {
    LoadEntry(packs, ENUM_INFOZ_TYPE::NORMAL, {"infoz4client", "infoz4client.txt"},
              [](ByteView bytes) { InfozMgr::Instance().LoadBinary(bytes); });
    LoadLanguage(packs, nLanguageInfoIdx);
}

void LoadJsonTables(const PackerMgr& packs, int32_t nLanguageInfoIdx) {
    LoadEntry(packs, ENUM_INFOZ_TYPE::NORMAL, {"infoz4json.json", "infoz4json"},
              [](ByteView json) { InfozMgr::Instance().LoadSingleJson(json.text()); });
    LoadLanguage(packs, nLanguageInfoIdx);
}

void LoadLanguage(const PackerMgr& packs, int32_t nLanguageInfoIdx) {
    auto* language = Sheet<LanguageInfo>().Find(nLanguageInfoIdx);
    if (!language) throw std::runtime_error("there is no language " + std::to_string(nLanguageInfoIdx));
    // SetCountry gets the number and the texts together, and only once the entry was read, so a
    // missing pack leaves the former language in place.
    LoadEntry(packs, ENUM_INFOZ_TYPE::LANG, {language->szLangFileName},
              [&](ByteView bytes) { InfozMgr::Instance().SetCountry(nLanguageInfoIdx, bytes); });
}

}
