/*
 * Turns the JSON reply of the version service into patchInfo, and answers from it which files a
 * given patch level lacks and where they lie. LoadPatchData comes first, since the lists and
 * addresses are read from what it stored. A broken record throws inside it, which becomes a call
 * of the exception callback and a result of false.
 */
#include "patch.h"
#include "core/record_forms.h"
#include "core/text.h"
#include "game_server/signature.h"
#include "tables/packer_mgr.h"

namespace PatchLib {
namespace {

// The members of a JSON object. What is missing is 0 or empty; what is of another kind throws.
class Members {
public:
    explicit Members(const record::Node* pObject) : m_pObject(pObject) {
        // A missing or misshapen "server" or file entry thus ends the load before a member is
        // asked for.
        if (!pObject || !pObject->as<record::Fields>()) throw std::runtime_error("a record is missing");
    }
    std::string Words(const std::string& szKey) const {
        auto* pValue = m_pObject->Find(szKey);
        if (!pValue || pValue->as<std::nullptr_t>()) return "";
        if (auto* pText = pValue->as<std::string>()) return *pText;
        // A number may come bare or in quotes: 12 and "12" read alike.
        if (auto* pNumber = pValue->as<int64_t>()) return std::to_string(*pNumber);
        throw std::runtime_error(szKey + " is of another kind");
    }
    int32_t Number(const std::string& szKey) const {
        const auto szText = Words(szKey);
        // The condition asks whether there is a value, not whether it differs from 0, so a 0
        // passes.
        if (auto n = szText.empty() ? 0 : ParseNumber<int32_t>(szText)) return *n;
        throw std::runtime_error(szKey + " is no number");
    }
    std::string Address(const std::string& szKey) const {
        auto szText = Words(szKey);
        if (szText.empty() || szText.starts_with("https://") || szText.starts_with("http://")) return szText;
        throw std::runtime_error(szKey + " is no address of the web");
    }

private:
    // Not owned: the parsed tree must outlive this, as reply does in LoadPatchData.
    const record::Node* m_pObject;
};
}

bool IsPatchFileName(std::string_view szName) {
    // Unsigned, so that the bytes of UTF-8 names above 127 don't count as control characters.
    constexpr auto isOdd = [](unsigned char c) { return c < ' ' || c == 127 || c == '/' || c == '\\' || c == ':'; };
    // The leading dot bars "..", and also ".incoming", where PatchMgr gathers its files.
    return !szName.empty() && szName[0] != '.' && std::ranges::none_of(szName, isOdd)
           && !ToLower(szName).starts_with(PackerMgr::PackName(ENUM_INFOZ_TYPE::SAVEDATA));
}

bool Patch::LoadPatchData(std::string_view szReply) try {
    // Nothing of an earlier reply survives, even if this one fails.
    patchInfo = {};
    const auto reply = record::ParseJson(szReply);
    const Members server(reply.Find("server"));
    patchInfo.server =
        _Server{server.Address("url"),           server.Address("installurl"),         server.Number("limit"),
                server.Number("last"),           SERVER_STATE(server.Number("state")), server.Words("maintenancetime"),
                server.Address("gameserverurl"), server.Number("gameserverport")};
    auto* pFiles = reply.Find("fileinfoz");
    if (!pFiles) return true;
    if (!pFiles->as<record::Nodes>()) throw std::runtime_error("fileinfoz is no list");
    for (auto& entry : *pFiles->as<record::Nodes>()) {
        const Members members(&entry);
        _FileInfo file{members.Number("v"), members.Words("n"), members.Number("s"), members.Words("c")};
        if (!IsPatchFileName(file.filename) || file.size < 0) throw std::runtime_error("it names a file that can't be");
        patchInfo.fileinfoz.push_back(std::move(file));
    }
    return true;
} catch (const std::exception& e) {
    OnException(e);
    return false;
}

void Patch::OnException(const std::exception& e) const {
    if (fnCallbackException) fnCallbackException(e);
}
void Patch::OnError(const std::string& szError) const {
    if (fnCallbackError) fnCallbackError(szError);
}

std::string Patch::GetFullUrl(const _FileInfo& file) const {
    return Format("{0}/{1}/{2}", Server().url, file.version, web::Escape(file.filename));
}
// With own version 5 and newest 8, files of versions 3, 6 and 8 give those of 6 and 8. An own
// version at or above the newest gives none.
std::vector<_FileInfo> Patch::GetPatchList(int32_t nOwnVersion) const {
    std::vector<_FileInfo> files;
    for (auto& file : patchInfo.fileinfoz)
        if (nOwnVersion < LastestVersion() && file.version > nOwnVersion) files.push_back(file);
    return files;
}
std::set<std::string> Patch::GetPatchFileNamez(int32_t nOwnVersion) const {
    std::set<std::string> names;
    for (auto& file : GetPatchList(nOwnVersion)) names.insert(file.filename);
    return names;
}
}
