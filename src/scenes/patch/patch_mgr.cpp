/*
 * Checks the build against the version service and brings the data files in res/ up to date before
 * the game goes on. Run repeats CheckVersion and PatchWork until both get through, and shows each
 * failure to the player. Downloads go through Fetch one at a time, are checked by size and MD5,
 * and gather in IncomingFiles until the set can be moved. The stored version is written only after
 * that move.
 */
#include "patch_mgr.h"
#include "app/device.h"
#include "app/value_mgr.h"
#include "core/cipher.h"
#include "core/dice.h"
#include "core/files.h"
#include "core/numbers.h"
#include "core/zip.h"
#include "engine/assets/assets.h"
#include "engine/platform/input.h"
#include "engine/platform/window.h"
#include "service/settings.h"
#include "start_screen.h"
#include "tables/packer_mgr.h"

namespace KVR7 {

// Where files wait until all have come. What is still in it at its end is dropped.
class IncomingFiles {
public:
    // Starts empty, so that leftovers of a run that was cut short don't get moved with the new
    // files. As the folder lies inside res/, moving a file out of it is a mere rename.
    explicit IncomingFiles(const std::filesystem::path& res) : folder(res / ".incoming") {
        std::filesystem::remove_all(folder);
        std::filesystem::create_directories(folder);
    }
    ~IncomingFiles() {
        // A destructor must not throw, hence the form that reports through an error code.
        std::error_code ignored;
        std::filesystem::remove_all(folder, ignored);
    }
    void PutInPlace() const {
        // The names are gathered first, because renaming changes the very directory that the
        // iterator walks.
        const std::vector<std::filesystem::path> files(std::filesystem::directory_iterator(folder), {});
        for (auto& file : files) std::filesystem::rename(file, folder.parent_path() / file.filename());
    }
    const std::filesystem::path folder;
};

PatchMgr::PatchMgr() = default;
PatchMgr::~PatchMgr() = default;
// True from the moment Fetch makes the download until it is done; Fetch then empties the pointer.
bool PatchMgr::IsWaitingForWeb() const { return m_pDownload && !m_pDownload->IsDone(); }

// -- From the start to the end

void PatchMgr::Init() {
    m_bIsReady = true;
    m_pScreen = GetWorld().Find<StartScreen>();
    const auto pVersion = Bundle::BuiltIn().Load<TextAsset>("Version");
    // Without the asset the build counts as 3; with text that is no number it counts as 0.
    const int32_t nBuild = ParseNumber<int32_t>(Trim(pVersion ? pVersion->text : "3")).value_or(0);
    m_pScreen->SetState(Format("Apk Version : {0}", nBuild));
    _gValueMgr::Instance()->m_nAPKBuildVersion = nBuild;
    StoredSettings().SetInt("002VDL.REVISION", nBuild);
    StoredSettings().Save();
    m_pPatch.fnCallbackException = [](const std::exception& e) { Log::Info(Format("ERR~!! : {0}", e.what())); };

    // With no service to ask, the game counts as open and patched at once, and Run isn't started.
    if (GetWorld().Service<ServiceSettings>()->patchAddress.empty())
        _gValueMgr::Instance()->m_bIsService = m_bPatchFinish = true;
    else
        StartRoutine(Run());
}
void PatchMgr::OnDestroy() {
    // The routines go first, since a running Fetch uses m_pDownload in every frame.
    GetWorld().routines.Stop(*this);
    m_pDownload.reset();
}

Routine PatchMgr::Run() {
    while (!m_bPatchFinish) {
        // The message is carried out of the handler because co_await isn't allowed inside a catch
        // block.
        std::string szProblem;
        try {
            co_await CheckVersion();
            co_await PatchWork();
            m_bPatchFinish = true;
        } catch (const std::exception& e) { szProblem = e.what(); }
        // The sayings never end by themselves, so they are stopped here after success and failure
        // alike.
        GetWorld().routines.Stop(*this, "DoRandFamousSaying");
        m_pScreen->SetWaiting();
        m_pScreen->SetState("");
        if (m_bPatchFinish) break;
        Log::Warning("patches: " + szProblem);
        // After the tap the loop starts over with CheckVersion, so the next attempt works from a
        // fresh reply.
        co_await Notice(StartScreen::Words(13), szProblem);
    }
}

// Ends only if the game may go on.
Routine PatchMgr::CheckVersion() {
    std::string szReply;
    // It has a name because g++ 12 destroys an aggregate twice that is made within a co_await.
    const WebExchange question{.address = PATCH_ADDRESS(),
                               .fSeconds = GetWorld().Service<ServiceSettings>()->webSeconds};
    co_await Fetch(question, szReply);
    if (!m_pPatch.LoadPatchData(szReply)) throw std::runtime_error("the list of files makes no sense");

    auto& values = *_gValueMgr::Instance();
    values.m_bIsService = m_pPatch.IsService();
    // The named server takes the place of the one at home, which would bring a key of its own. Without a key for the
    // named one, the game stays at home.
    if (auto& service = *GetWorld().Service<ServiceSettings>();
        !service.webKey.empty() && !m_pPatch.GetServerUrl().empty()) {
        values.m_szServerIP = m_pPatch.GetServerUrl();
        values.m_nServerPort = m_pPatch.GetServerPort();
        service.webAddress = Format("{0}:{1}", values.m_szServerIP, values.m_nServerPort);
    }
    values.m_szInstallUrl = m_pPatch.InstallUrl();
    m_pScreen->SetState(Format("Apk Version : {0}, Limit : {1}", values.m_nAPKBuildVersion, m_pPatch.LimitVersion()));
    // Refuse doesn't return, so nothing below runs while the service is closed. The empty address
    // means that no page is opened.
    if (!m_pPatch.IsService()) co_await Refuse(Format(StartScreen::Words(12), m_pPatch.GetMaintenanceTime()), "");
    // The limit itself may still run: with a limit of 41, build 40 is refused and 41 goes on.
    if (values.m_nAPKBuildVersion < m_pPatch.LimitVersion()) {
        DebugEx::LogWarning("Log Limit Version [{0}] [{1}]", values.m_nAPKBuildVersion, m_pPatch.LimitVersion());
        co_await Refuse(StartScreen::Words(11), m_pPatch.InstallUrl());
    }
    values.m_nLastestVersion = m_pPatch.LastestVersion();
    m_pScreen->SetState("Patch Start");
}

Routine PatchMgr::PatchWork() {
    co_await NextFrame();
    m_pScreen->SetState("Preparing to take off...");
    const auto files = FilesToFetch();
    int64_t nTotalSize = 0;
    for (auto& file : files) nTotalSize += file.size;
    // The player learns the size, and has to tap, before the first byte of a data file is fetched.
    if (nTotalSize > 0) co_await Notice(StartScreen::Words(8), GetFileSize(nTotalSize));

    if (!files.empty()) {
        StartRoutine(DoRandFamousSaying(), "DoRandFamousSaying");
        // Lives until the end of this block, so a download that throws takes the whole folder with
        // it and res/ keeps its old files.
        const IncomingFiles incoming(ResFolder());
        int32_t nCount = 0;
        for (auto& file : files) {
            if (file.filename.find("gdl") != std::string::npos) continue;
            // Counts the file that is about to start: the second of four shows 50% while it is
            // still loading.
            const float fShare = float(++nCount) / float(files.size());
            m_pScreen->SetState(Format("Download Total {0} ... [{1}%]", GetFileSize(nTotalSize), Round(fShare * 100)));
            co_await PatchApply(file, incoming.folder, fShare);
        }
        // Reached only when no PatchApply has thrown.
        incoming.PutInPlace();
    }
    // The list from 0 on, not just what was fetched now: files of earlier runs lie in res/ too.
    GetWorld().Service<PackerMgr>()->m_dicPatchFileNamez = m_pPatch.GetPatchFileNamez(0);
    // Comes after the move, so that a run which fails earlier leaves the old version stored.
    // FilesToFetch reads "LastestVersion" at the next start.
    for (auto* szKey : {"002VDL.PATCH", "LastestVersion"}) StoredSettings().SetInt(szKey, m_pPatch.LastestVersion());
    StoredSettings().Save();
}

// Those of newer patches, and older ones that have been lost or damaged since.
std::vector<PatchLib::_FileInfo> PatchMgr::FilesToFetch() const {
    const int32_t nOwnVersion = StoredSettings().GetInt("LastestVersion");
    // Asking from 0 brings in the older files as well, so that each can be compared with its copy
    // in res/.
    auto files = m_pPatch.GetPatchList(0);
    std::erase_if(files, [&](auto& file) {
        // Matters only for names with "gdl". The others stay or go by size and checksum alone,
        // whatever their version.
        const bool bIsNew = nOwnVersion < m_pPatch.LastestVersion() && file.version > nOwnVersion;
        return (!bIsNew && file.filename.find("gdl") != std::string::npos) || IsLatestFile_PersistentDataPath(file);
    });
    return files;
}

Routine PatchMgr::PatchApply(PatchLib::_FileInfo file, std::filesystem::path to, float fShareOfAll) {
    constexpr double kSlowest = 10'000; // bytes a second
    const double fPatience = GetWorld().Service<ServiceSettings>()->webSeconds;
    // The time allowed grows with the file: 5,000,000 bytes add 500 seconds to the usual patience.
    WebExchange exchange{.address = m_pPatch.GetFullUrl(file), .fSeconds = fPatience + file.size / kSlowest};
    exchange.most = size_t(file.size) + 4096; // an error page may be longer than a small file
    exchange.fSilentSeconds = fPatience;
    std::string body;
    co_await Fetch(exchange, body, [this, fShareOfAll](float fShare) { m_pScreen->SetProgress(fShareOfAll, fShare); });
    // The size is compared first, which spares hashing a body of the wrong length. The checksum is
    // compared letter by letter, so its case counts.
    if (std::ssize(body) != file.size || GetMd5Hash(body) != file.checksum)
        throw std::runtime_error(file.filename + " came damaged");
    WriteFile(to / file.filename, body);
}

// There is one m_pDownload, so a second Fetch must not start before the first has ended. The
// caller's body is written only on status 200 and has to live until then; callers keep it in their
// own routine.
Routine PatchMgr::Fetch(WebExchange exchange, std::string& body, std::function<void(float)> onProgress) {
    m_pDownload = std::make_unique<WebDownload>(exchange);
    do {
        if (onProgress) onProgress(m_pDownload->Share());
        co_await NextFrame();
    } while (!m_pDownload->IsDone());
    // Empties the member before the answer is judged, so IsWaitingForWeb is false even if the next
    // line throws.
    auto answer = std::exchange(m_pDownload, nullptr)->Take();
    // The message leaves out the query of the address. Status 0 means that no whole answer came,
    // and the body then holds the reason.
    if (answer.nStatus != 200)
        throw std::runtime_error(Format("{0}: {1}", exchange.address.substr(0, exchange.address.find('?')),
                                        answer.nStatus ? Format("status {0}", answer.nStatus)
                                                       : Format("no whole answer ({0})", answer.body)));
    body = std::move(answer.body);
}

// -- Words for the player

Routine PatchMgr::Notice(std::string szText, std::string szData) {
    m_pScreen->SetNotice(szText, szData);
    // Waits a frame before the first look, so that the press which closed one notice doesn't close
    // the next as well.
    do co_await NextFrame();
    while (!GetWorld().Service<Input>()->down);
    m_pScreen->SetNotice("");
}

// Never returns, which CheckVersion relies on. Should the program still run after quit is set, the
// notice comes back.
Routine PatchMgr::Refuse(std::string szText, std::string szInstallUrl) {
    for (;;) {
        co_await Notice(szText);
        if (!szInstallUrl.empty()) OpenUrl(szInstallUrl);
        // Leaves a few frames between opening the page and quitting.
        for (int i = 0; i < 3; ++i) co_await NextFrame();
        GetWorld().quit = true;
    }
}

Routine PatchMgr::DoRandFamousSaying() {
    for (;;) {
        m_pScreen->SetSaying(StartScreen::Words(Dice::Show().Roll(0, 5)));
        co_await Seconds(5);
    }
}

// -- Addresses and files

std::string PatchMgr::PATCH_ADDRESS() {
    std::string szAddress = World::Current()->Service<ServiceSettings>()->patchAddress;
    // An address given as the folder, with or without a slash at its end, or as the script itself
    // leads to the same request.
    if (szAddress.ends_with('/')) szAddress.pop_back();
    if (!szAddress.ends_with("/version.php")) szAddress += "/version.php";
    return Format("{0}?si=29&rev={1}", szAddress, _gValueMgr::Instance()->m_nAPKBuildVersion);
}
// The folder that holds the save, which is why IsPatchFileName has to keep that name out.
std::filesystem::path PatchMgr::ResFolder() {
    return World::Current()->Service<PackerMgr>()->GetSaveDataPath().parent_path();
}

std::string PatchMgr::GetFileSize(int64_t nBytes) {
    // Shifts round down and the limits are exclusive: 3,500,000 gives "3MB", while exactly
    // 1,048,576 still gives "1024KB".
    if (nBytes > 1 << 20) return Format("{0}MB", nBytes >> 20);
    return nBytes > 1 << 10 ? Format("{0}KB", nBytes >> 10) : Format("{0}byte", nBytes);
}
std::string PatchMgr::GetMd5Hash(ByteView bytes) { return cipher::Hex(cipher::Md5(bytes)); }

bool PatchMgr::IsLatestFile_PersistentDataPath(const PatchLib::_FileInfo& file) {
    // A file that can't be read counts as not up to date, and so gets fetched.
    const auto bytes = ReadFile(ResFolder() / file.filename);
    return bytes && std::ssize(*bytes) == file.size && GetMd5Hash(*bytes) == file.checksum;
}

bool PatchMgr::IsLatestFile_ResourcesPath(const PatchLib::_FileInfo& file) {
    const auto& szName = file.filename;
    if (szName.find(".gdl") != szName.npos) return false;
    const bool bIsPack = szName.find(".infoz") != szName.npos;
    const auto szStem = szName.substr(0, szName.find('.'));
    // Works on a copy, so that clearing the names of patched files doesn't touch the service
    // itself.
    PackerMgr unpatched = *World::Current()->Service<PackerMgr>();
    unpatched.m_dicPatchFileNamez.clear();
    const auto bytes = ReadFile(unpatched.GetResPath(bIsPack ? "../" + szStem + ".infoz" : szStem + ".gab"));
    // For an .infoz pack the size alone decides; the checksum is compared for the others.
    return bytes && std::ssize(*bytes) == file.size && (bIsPack || GetMd5Hash(*bytes) == file.checksum);
}

void PatchMgr::UnZipPatch(const std::filesystem::path& file) {
    auto bytes = ReadFile(file);
    if (!bytes) throw std::runtime_error(file.string() + " is missing");
    const Zip zip(std::move(*bytes));
    const IncomingFiles incoming(ResFolder());
    for (auto& szName : zip.Names()) {
        // A bad name throws before anything is moved, and what was unpacked so far is dropped with
        // incoming.
        if (!PatchLib::IsPatchFileName(szName)) throw std::runtime_error(file.string() + " names a file that can't be");
        WriteFile(incoming.folder / szName, zip.Read(szName).value());
    }
    incoming.PutInPlace();
    m_pScreen->SetState("Patch is done");
    // Deleted last, so the archive is still there if a step above throws.
    std::filesystem::remove(file);
}
}
