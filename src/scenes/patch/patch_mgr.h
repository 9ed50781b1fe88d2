// The patcher. Before the tables are read it asks the version service whether this build may run, and fetches the data
// files that have changed. They take their places in res/ together, once all are whole; until then nothing changes.
// Without an address of the service, the game plays with the packs that it brings.
#pragma once
#include "app/singleton.h"
#include "core/bytes.h"
#include "patch.h"
#include "service/web_exchange.h"
#include <filesystem>

namespace KVR7 {
class StartScreen;

class PatchMgr : public Static_Singleton_GameObj<PatchMgr> {
public:
    static bool IsFinished() { return Instance() && Instance()->m_bPatchFinish; }
    bool IsWaitingForWeb() const;

    static std::string PATCH_ADDRESS();
    static std::string GetFileSize(int64_t nBytes); // "3MB"
    static std::string GetMd5Hash(ByteView);
    static bool IsLatestFile_PersistentDataPath(const PatchLib::_FileInfo&); // it lies in res/, as it should be
    static bool IsLatestFile_ResourcesPath(const PatchLib::_FileInfo&);      // the game brings it along
    void UnZipPatch(const std::filesystem::path&); // into res/, and deletes it. Throws, and then has changed nothing

    PatchMgr();
    ~PatchMgr() override;
    void OnDestroy() override;

private:
    static std::filesystem::path ResFolder();
    void Init() override;
    Routine Run();
    Routine CheckVersion();
    Routine PatchWork();
    std::vector<PatchLib::_FileInfo> FilesToFetch() const;
    Routine PatchApply(PatchLib::_FileInfo, std::filesystem::path to, float fShareOfAll);
    Routine Fetch(WebExchange, std::string& body, std::function<void(float)> onProgress = {});
    Routine Notice(std::string szText, std::string szData = {});  // until the player taps
    Routine Refuse(std::string szText, std::string szInstallUrl); // and quit
    Routine DoRandFamousSaying();

    bool m_bPatchFinish = false;
    PatchLib::Patch m_pPatch;
    Ref<StartScreen> m_pScreen;
    std::unique_ptr<WebDownload> m_pDownload;
};
}
