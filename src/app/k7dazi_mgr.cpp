/*
 * Brings up the tables, the language and the service's Linker, then drives the service and the
 * message bus each frame. Init puts the bus on hold and Start begins Initialize; its success marks
 * the manager ready and opens the bus, while a failure is kept as text for IsLoaded to throw. The
 * static accessors reach the Linker's parts and answer null until it exists.
 */
#include "k7dazi_mgr.h"
#include "core/older_enums.h"
#include "device.h"
#include "engine/drawing/font.h"
#include "messages/scenes.h"
#include "msg_mgr.h"
#include "option_value_mgr.h"
#include "records/save.h"
#include "service/linker.h"
#include "state/user_data.h"
#include "tables/packer_mgr.h"
#include "tables/patch_texts.h"
#include "tables/strings.h"
#include "value_mgr.h"

namespace KVR7 {

// Defined here, where Linker is a complete type, as destroying m_pLinker needs that.
K7DAziMgr::K7DAziMgr() = default;
K7DAziMgr::~K7DAziMgr() = default;

// -- Start

void K7DAziMgr::Init() { // ready only once the service runs
    m_bIsReady = false;
    m_szPreOptionz = ReadPreOptions(StoredSettings());
    Bus().SetState(MessageBus::State::HOLDING);
}
void K7DAziMgr::Start() {
    Add_Dele();
    StartRoutine(Initialize());
}

void K7DAziMgr::Load() {
    // An instance that failed before tries again in place; a new one begins the same routine in
    // Start.
    if (auto* p = Instance())
        p->StartRoutine(p->Initialize());
    else
        CreateInstance();
}
bool K7DAziMgr::IsLoaded() {
    // The routine ends quietly on a failure, so its text is thrown here, at each call until
    // Initialize clears it.
    if (auto* p = Instance(); p && !p->m_szProblem.empty()) throw std::runtime_error(p->m_szProblem);
    return CheckIsReady();
}

Routine K7DAziMgr::Initialize() {
    m_szProblem.clear();
    co_await NextFrame(); // what the player sees comes first
    try {
        // The tables come first, because the language is looked up in a sheet below.
        LoadInfozBinary(false);
        const auto nChosen = StoredSettings().GetInt(OptionValueMgr::OPTION_KEY_ETC_LANGUAGE, -1);
        const auto nLanguage = Int(JsonInfozMgr::GetLang(nChosen, GetDevice().szLanguage));
        // A language the sheet doesn't have falls back to 0.
        LoadLanguage(Sheet<LanguageInfo>().Find(nLanguage) ? nLanguage : 0);

        auto* pSettings = GetWorld().Service<ServiceSettings>();
        m_pLinker = std::make_unique<Linker>(m_evt, pSettings ? *pSettings : ServiceSettings());
    } catch (const std::exception& e) {
        m_szProblem = e.what();
        co_return;
    }
    // Comes after the Linker, because Update calls it unchecked once the manager is ready.
    m_bIsReady = true;
    Bus().SetState(MessageBus::State::OPEN);
}

void K7DAziMgr::LoadInfozBinary(bool bIsJson, const std::string& strInfozFileName,
                                std::string_view strClassifiedMissionIdx) {
    auto* pPacks = World::Current()->Service<PackerMgr>();
    if (!pPacks) throw std::runtime_error("the program has no data packs");
    // Without a name the tables are loaded, and only then does bIsJson count. With a name one
    // mission file is added; a missing one throws here, while SetLoadInfozBinary just warns.
    if (strInfozFileName.empty()) return bIsJson ? LoadJsonTables(*pPacks) : LoadTables(*pPacks);
    auto bytes = pPacks->LoadInfoz(strInfozFileName, ENUM_INFOZ_TYPE::NORMAL);
    if (!bytes) throw std::runtime_error("there is no mission file " + strInfozFileName);
    InfozMgr::Instance().AddMissionSetupInfoz(strClassifiedMissionIdx, *bytes);
}

void K7DAziMgr::LoadLanguage(int32_t nLanguageInfoIdx) {
    // Texts already in this language are not read again, but the steps below still run. The change
    // message goes last, so its hearers find the new texts in place.
    if (InfozMgr::Instance().GetCountry() != nLanguageInfoIdx)
        InfozLib::LoadLanguage(*GetWorld().Service<PackerMgr>(), nLanguageInfoIdx);
    SetTextLanguage(JsonInfozMgr::GetCode(COUNTRY(nLanguageInfoIdx)));
    _gValueMgr::Instance()->m_nLanguageInfoIdx = nLanguageInfoIdx;
    AddPacketReceive<_Msg4Client_Change_Lan>([](auto& msg) { msg.nLang = InfozMgr::Instance().GetNowLang(); });
}
void K7DAziMgr::DoMsg(const BasePacket* pThePacket) {
    auto* p = As<_Msg4Client_Load_LanInfoz>(pThePacket);
    if (!p) return;
    LoadLanguage(p->nLang);
    // Stored after loading, so a language whose loading throws isn't kept.
    StoredSettings().SetInt(OptionValueMgr::OPTION_KEY_ETC_LANGUAGE, p->nLang); // for the next start
    StoredSettings().Save();
}

// -- Each frame, and the end

void K7DAziMgr::Update() {
    if (!CheckIsReady()) return;
    // The service goes first, so what it puts on the bus here can be delivered in the same frame.
    Guard("the service", [&] { m_pLinker->OnTimer(); });
    Bus().Deliver();
}

void K7DAziMgr::OnDestroy() {
    // The save is written before the bus closes; after a failed load there may be no Linker to
    // ask.
    if (m_pLinker) m_pLinker->req.SaveDataWrite();
    Bus().SetState(MessageBus::State::CLOSED);
}

// -- The service's parts

Request* K7DAziMgr::pRequest() {
    // The root of the accessors below: an answer other than null proves that both the instance and
    // its Linker exist, so they use them unchecked.
    auto* p = Instance();
    return p && p->m_pLinker ? &p->m_pLinker->req : nullptr;
}
Data* K7DAziMgr::pData() { return pRequest() ? &Instance()->m_pLinker->data : nullptr; }
ChattingData* K7DAziMgr::pChattingData() { return pData() ? &pData()->chattingData : nullptr; }
UserData* K7DAziMgr::pUserData() { return pData() ? pData()->_mydata.get() : nullptr; }
_PCInfo* K7DAziMgr::pPCInfo() { return pUserData() ? pUserData()->pcinfo.get() : nullptr; }
ContentMgr* K7DAziMgr::m_pContentMgr() { return pRequest() ? &Instance()->m_pLinker->contentMgr : nullptr; }
UIGuideMgr* K7DAziMgr::m_pUIGuideMgr() { return pRequest() ? &Instance()->m_pLinker->uiguide : nullptr; }

bool K7DAziMgr::IsPreOption(std::string_view szKey, std::string_view szValue) {
    auto* p = Instance();
    return p && p->m_szPreOptionz.find(szKey)->second == szValue;
}

ERRCODE K7DAziMgr::ReqVDLSaveDataLoad(const Text& strTheAppName, const Text& strTheChannelName,
                                      const Text& strTheLoginKey, const std::optional<Bytes>& TheSavedData,
                                      Ptr<_VDL_SaveFileData>& OutData) {
    // Cleared first, so an earlier result doesn't remain if there is no service.
    OutData = nullptr;
    return pRequest()
               ? pRequest()->ReqVDLSaveDataLoad(strTheAppName, strTheChannelName, strTheLoginKey, TheSavedData, OutData)
               : ERRCODE::FAIL;
}

void K7DAziMgr::SetLoadInfozBinary(const std::string& strInfozFileName, std::string_view strClassifiedMissionIdx) {
    auto* p = Instance();
    auto* pPacks = p ? p->GetWorld().Service<PackerMgr>() : nullptr;
    if (!pPacks) return;
    if (auto bytes = pPacks->LoadInfoz(strInfozFileName, ENUM_INFOZ_TYPE::MISSION))
        InfozMgr::Instance().AddMissionSetupInfoz(strClassifiedMissionIdx, *bytes);
    else
        DebugEx::LogWarning("There is no mission file {0}", strInfozFileName);
}

void K7DAziMgr::OnViewChangeMain(UIVIEW nOnView, bool bIsOnViewChange) {
    auto* pGuides = m_pUIGuideMgr();
    // Views other than the lobby do nothing here. In the lobby the notices and the post box are
    // asked for each time, OnViewChange only with the flag.
    if (nOnView != UIVIEW::LOBBY || !pGuides) return;
    pGuides->CheckUINoti(nOnView);
    _MsgMgr::ReqPostBox();
    if (bIsOnViewChange) pGuides->OnViewChange(nOnView);
}
bool K7DAziMgr::CheckUINoti(std::string_view szTheUI) {
    return m_pUIGuideMgr() && m_pUIGuideMgr()->IsUINotiOn(szTheUI);
}
}
