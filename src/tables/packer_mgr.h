// The data packs: zip archives whose first 512 bytes are enciphered, so that they open only with the key they were made
// with. The game brings packs of its own; newer ones that were downloaded go before them.
#pragma once
#include "core/bytes.h"
#include <filesystem>
#include <optional>
#include <set>
#include <string>

namespace K7Cryptor {

class Cryptor {
public:
    static constexpr size_t header_size = 512, encrypt_header_size = 528;

    Cryptor(std::string_view szPassWord, ByteView salt);
    Bytes Encrypt(ByteView zip) const; // 16 bytes longer
    Bytes Decrypt(ByteView pack) const;

private:
    Bytes m_key, m_iv;
};

}

enum class ENUM_INFOZ_TYPE : int32_t { NORMAL, LANG, MISSION, SAVEDATA };

class PackerMgr {
public:
    // What the packs are enciphered with. It is a setting, kept beside the packs in "packs.key": two texts and the
    // salt, a line each.
    struct Key {
        std::string szFirst, szSecond, szSalt;
        static Key Read(const std::filesystem::path& file); // throws std::runtime_error
    };

    PackerMgr(const Key&, std::filesystem::path builtIn, std::filesystem::path persistent = {});
    // With the key of the packs that the game brings.
    explicit PackerMgr(const std::filesystem::path& builtIn, std::filesystem::path persistent = {})
        : PackerMgr(Key::Read(builtIn / "packs.key"), builtIn, std::move(persistent)) {}

    std::set<std::string> m_dicPatchFileNamez; // packs that the patcher has put into res/ of the persistent folder

    // The content of an entry, its name in any case; none if the pack or the entry is missing. A damaged pack is a
    // std::runtime_error that names it.
    std::optional<Bytes> LoadInfoz(std::string_view szEntry, ENUM_INFOZ_TYPE) const;
    std::optional<Bytes> LoadInfoz___(std::string_view szEntry, ENUM_INFOZ_TYPE) const; // only of the downloaded pack
    static const char* PackName(ENUM_INFOZ_TYPE);

    std::filesystem::path
    GetResPath(const std::string& szFile) const; // of a bundle: the downloaded one, or the game's own
    std::filesystem::path GetSaveDataPath() const;
    std::optional<Bytes> GetSaveData() const;

    static std::string GetMd5Hash(std::string_view szFirst, std::string_view szSecond); // the password of two texts

private:
    std::optional<Bytes> LoadInfozFromRes(std::string_view szEntry, const std::filesystem::path& pack) const;
    K7Cryptor::Cryptor m_cryptor;
    std::filesystem::path m_builtIn, m_persistent;
};

namespace InfozLib {

// Fills InfozMgr::Instance() from the packs and takes the texts of a language, a row of "LanguageInfo". What can't be
// read is a std::runtime_error that names the pack; the tables then stay as they were.
void LoadTables(const PackerMgr&, int32_t nLanguageInfoIdx = 0);
void LoadJsonTables(const PackerMgr&, int32_t nLanguageInfoIdx = 0); // the same from their JSON form
void LoadLanguage(const PackerMgr&, int32_t nLanguageInfoIdx);

}
