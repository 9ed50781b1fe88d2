/*
 * Turns the calls of screens and battles into requests to the service, in two ways: Ask runs a
 * function of the bridge, and Send names a message's fields by member pointer, each followed by
 * its value. Init loads the stored app, channel and user names, which signing in then reads and
 * updates. Connect waits until the bridge is ready, while SignIn, behind ReqVDLSaveDataLoad and
 * Login, gives up at once without it. The wanted nickname is shared state too: ReqNickNameCheck
 * keeps it and MakePilot sends it later. Reports are put together by MakeReport, which adds the
 * device to the log text.
 */
#include "msg_mgr.h"
#include "core/result_codes.h"
#include "device.h"
#include "k7dazi_mgr.h"
#include "records/account_messages.h"
#include "records/battle_room_messages.h"
#include "records/combat_messages.h"
#include "sending.h"
#include "state/user_data.h"
#include "value_mgr.h"

namespace KVR7 {

// Looked up anew for each request, so a request goes to the room that is current when it is made,
// not when the battle began.
static Text Room() { return K7DAziMgr::GetMissionRoomID(); }

void _MsgMgr::Init() {
    auto& settings = StoredSettings();
    // The second argument is what a first start gets, when nothing is stored yet. The user has no
    // such default.
    m_szAppName = settings.GetString(LOGIN_KEY_APPNAME, "002Vdl_");
    m_szChannelName = settings.GetString(LOGIN_KEY_CHANNELNAME, "QORV_");
    m_szUserID = settings.GetString(LOGIN_KEY_USERID);
    // From here on, whatever DebugEx reports goes out through ReqExceptionSave.
    DebugEx::ReqExceptionSave = [](auto& szText) { ReqExceptionSave(szText); };
    // Set last, so that whoever sees the flag finds the names already loaded.
    m_bIsReady = true;
}

// -- Signing in

static void OnceReady(Dele_VoidCallback connect) { // one after the other: the last call wins
    // The callback is a parameter, not a capture: a coroutine keeps its own copy of its
    // parameters, while captures would be gone with this lambda once OnceReady returns, frames
    // before the wait may end.
    auto wait = [](Dele_VoidCallback then) -> Routine {
        while (!K7DAziMgr::CheckIsReady()) co_await NextFrame();
        then();
    };
    // Without a world there is nothing to run the wait, and the call is dropped. The fixed name
    // makes a later Connect replace a waiting one: Connect() and then Connect(ip, port) before the
    // bridge is ready asks only for the second.
    if (auto* pWorld = World::Current()) pWorld->routines.StartSingle(_MsgMgr::Instance(), wait(connect), "_MsgMgr");
}
void _MsgMgr::Connect() {
    // Address and port are read inside the lambda, so they are those known when the bridge becomes
    // ready, not those at the time of the call.
    OnceReady(
        [] { Ask(&Request::Connect, _gValueMgr::Instance()->m_szServerIP, _gValueMgr::Instance()->m_nServerPort); });
}
void _MsgMgr::Connect(const std::string& szIP, int32_t nPort) {
    // Captured by copy, because szIP is a reference that may no longer be valid when the wait
    // ends.
    OnceReady([=] { Ask(&Request::Connect, szIP, nPort); });
}
void _MsgMgr::Connect(const _ServerListInfo& i) { Connect(i.szIP, i.nPort); }

// Calls ask before it returns, which is why the callers' lambdas may capture their arguments and
// results by reference.
static void SignIn(const std::string& szTheUserID, auto ask) { // the next start offers the same user
    auto* p = _MsgMgr::Instance();
    // Leaves before anything changes: without a bridge neither m_szUserID nor the stored user is
    // touched.
    if (!p || !K7DAziMgr::pRequest()) return;
    p->m_szUserID = szTheUserID;
    ask(p->m_szAppName, p->m_szChannelName);
    // Stored whatever the service answered, since the result of ask is not looked at here.
    StoredSettings().SetString(_MsgMgr::LOGIN_KEY_USERID, szTheUserID);
    StoredSettings().Save();
}
ERRCODE _MsgMgr::ReqVDLSaveDataLoad(const std::string& szTheUserID, const std::optional<Bytes>& TheSavedData,
                                    Ptr<_VDL_SaveFileData>& OutData) {
    // Both results are set before SignIn, which may return without running the lambda. FAIL with a
    // null OutData then means that nothing was asked, and FAIL with an object that the save was
    // refused.
    OutData = nullptr;
    auto result = ERRCODE::FAIL;
    SignIn(szTheUserID, [&](auto& szApp, auto& szChannel) {
        result = K7DAziMgr::ReqVDLSaveDataLoad(szApp, szChannel, szTheUserID, TheSavedData, OutData);
    });
    return result;
}
void _MsgMgr::Login(const std::string& szTheUserID, const Bytes& TheSavedData) {
    SignIn(szTheUserID,
           [&](auto& szApp, auto& szChannel) { Ask(&Request::Login, szApp, szChannel, szTheUserID, TheSavedData); });
}
// Sends nothing itself: it keeps the name for MakePilot, and only if there is a bridge.
void _MsgMgr::ReqNickNameCheck(const std::string& s) {
    Ask([&](auto&) { Instance()->m_szNickName = s; });
}
void _MsgMgr::ReqNickNameChange(const std::string& s) {
    ReqNickNameCheck(s);
    Ask(&Request::ReqNickNameChange, s);
}
// Uses the name that ReqNickNameCheck or ReqNickNameChange kept, so one of them has to come first.
// The side is ignored, and the same 1 goes out for both.
void _MsgMgr::MakePilot(NATION) {
    Ask([](auto& r) { r.ReqVDLMakeCharacter(Instance()->m_szNickName, 1); });
}
void _MsgMgr::ReqServerList(const std::string& s) {
    using M = CM_K7_Req_ServerList;
    // Depends on the connection to the list server, not on the bridge that the other requests go
    // through.
    if (!K7DAziMgr::bIsConnect_ListSer()) return;
    auto& my = *Instance();
    my.m_szUserID = s;
    Send(&M::szAppName, my.m_szAppName, &M::szChannelName, my.m_szChannelName, &M::szLoginKey, s);
}
// FAIL is also the answer when there is no bridge. m_szUserID changes only on success; the stored
// user is left to the next SignIn.
ERRCODE _MsgMgr::ReqAccountLink(const Text& c, const Text& a, const Text& l) {
    auto result = ERRCODE::FAIL;
    Ask([&](auto& r) { result = r.ReqAccountLink(c, a, l); });
    if (result == ERRCODE::SUCCESS && Instance()) Instance()->m_szUserID = l;
    return result;
}
void _MsgMgr::ReqAccountLinkOverWrite(const Text& c, const Text& a, const Text& l) {
    using M = CM_K7_Req_AccountLink;
    // One empty name is enough to drop the request, and the caller is not told.
    if (c.empty() || a.empty() || l.empty()) return;
    Send(&M::szChannelName, c, &M::szAppName, a, &M::szLoginKey, l, &M::bIsOverwrite, true);
}

// -- Battles

void _MsgMgr::Send_CM_K7_Req_MissionStart(const Text& s, bool b) {
    using M = CM_K7_Req_MissionStart;
    Send(&M::szClassifiedMissionIdx, s, &M::bIsSoloPlay, b);
}
void _MsgMgr::Send_CM_K7_Req_MissionJoin(const Text& _id) { Send(&CM_K7_Req_MissionJoin::_id, _id); }
void _MsgMgr::Send_CM_K7_Req_MissionReady(const Text& _id) { Send(&CM_K7_Req_MissionReady::_id, _id); }
void _MsgMgr::Send_CM_K7_Req_SelectMissionBranch(int32_t n) {
    using M = CM_K7_Req_SelectMissionBranch;
    Send(&M::_id, Room(), &M::nSelectBranch, n);
}
void _MsgMgr::Send_CM_K7_Req_Cheat_MissionEnd() { Send(&CM_K7_Req_Cheat_MissionEnd::_id, Room()); }
void _MsgMgr::Send_CM_K7_Msg_MovingInfo(const Dict<int64_t, Ptr<_MovingInfo>>& d) {
    using M = CM_K7_Msg_MovingInfo;
    // Wrapped in Ask so that pPCInfo() is read only when there is a bridge. The id is the player's
    // own, not the room's as in the attacks below.
    Ask([&](auto&) { Send(&M::_id, K7DAziMgr::pPCInfo()->_id, &M::MovingInfo, d); });
}
void _MsgMgr::Send_CM_K7_Req_AttackUser2NPC(const List<Ptr<_MissionDmgInfo>>& l) {
    using M = CM_K7_Req_AttackUser2NPC;
    Send(&M::_id, Room(), &M::NPCDmgInfoz, l);
}
void _MsgMgr::Send_CM_K7_Req_AttackNPC2NPC(const Text& s, const List<Ptr<_MissionDmgInfo>>& l) {
    using M = CM_K7_Req_AttackNPC2NPC;
    Send(&M::_id, Room(), &M::szClassifiedObjectPerIdx, s, &M::NPCDmgInfoz, l);
}
void _MsgMgr::ReqHit(const List<Ptr<_HitInfo>>& l) { Ask(&Request::ReqHit, Room(), l); }
void _MsgMgr::ReqSkillUse(int32_t n, const List<Ptr<_MissionObjKey>>& l) { Ask(&Request::ReqSkillUse, Room(), n, l); }
void _MsgMgr::ReqSkillEffectPassiveStop(int32_t n) { Ask(&Request::ReqSkillEffectPassiveStop, Room(), n); }
void _MsgMgr::ReqSkillEffectPassiveStop_Squadron() { ReqSkillEffectPassiveStop(Int(IDX_SKILLINFO::SQUADRON_FLIGHT)); }
// Unlike the hits and skills above, this carries no room id, only the two lists.
void _MsgMgr::ReqNpcAIRange(const List<int64_t>& in, const List<int64_t>& out) {
    using M = CM_K7_Req_NpcAIRange;
    Send(&M::listRangeIn, in, &M::listRangeOut, out);
}
void _MsgMgr::ReqIntroMissionStart() { Ask(&Request::ReqIntroMissionStart); }
void _MsgMgr::ReqIntroMissionEnd() { Ask(&Request::ReqIntroMissionEnd); }
// The type is spelled out because there is no field from which Send could work it out.
void _MsgMgr::ReqMissionClose() { Send<CM_K7_Req_MissionClose>(); }
void _MsgMgr::ReqStartBossWave() { Ask(&Request::ReqStartBossWave); }
void _MsgMgr::ReqStartDungeon(int32_t n) { Ask(&Request::ReqStartDungeon, n); }

// -- Things, growth, the shop

void _MsgMgr::ReqShopBuy(int32_t nList, int32_t nItem, int32_t nPrice, bool bOnePlusOne) {
    Ask(&Request::ReqShopBuy, nList, nItem, nPrice, bOnePlusOne);
}
// The flag is unnamed and dropped, so true and false ask for the same thing.
void _MsgMgr::ReqInventoryExtend(bool) { Ask(&Request::ReqInventoryExtend); }
void _MsgMgr::ReqSkillEquip(int64_t n, ITEM_EQUIPPOS pos) { Ask(&Request::ReqSkillEquip, n, pos); }
void _MsgMgr::ReqSkillUpgrade(int64_t n) { Ask(&Request::ReqSkillUpgrade, n); }
void _MsgMgr::ReqMovieAdReward() { Ask(&Request::ReqMovieAdReward); }
void _MsgMgr::ReqMovieAdAttackBuff() { Ask(&Request::ReqMovieAdAttackBuff); }
void _MsgMgr::ReqMovieAdGhemBuff() { Ask(&Request::ReqMovieAdGhemBuff); }
void _MsgMgr::ReqReviewConfirm() { Ask(&Request::ReqReviewConfirm); }
void _MsgMgr::ReqCouponUse(const Text& s) { Ask(&Request::ReqCouponUse, s); }

// -- Mail, events, chat

void _MsgMgr::ReqPostBox() { Ask(&Request::ReqPostBox); }
void _MsgMgr::ReqPostBoxOpen(int64_t n) { Ask(&Request::ReqPostBoxOpen, n); }
void _MsgMgr::ReqPostBoxOpenAll() { Ask(&Request::ReqPostBoxOpenAll); }
void _MsgMgr::ReqEventList() { Ask(&Request::ReqEventList); }
void _MsgMgr::ReqEventPopupDailyClose(bool b) { Ask(&Request::ReqEventPopupDailyClose, b); }
void _MsgMgr::ReqChat(const Text& s, CHAT_TYPE nType) { Ask(&Request::ReqChat, s, nType); }
void _MsgMgr::ReqBattleChat(const Text& s) { Ask(&Request::ReqBattleChat, s); }

// -- Reports

void _MsgMgr::ReqExceptionSave(std::string_view szLog) {
    // The report is built inside the lambda, so the device is not described for nothing when there
    // is no bridge.
    Ask([&](auto& r) { r.ReqExceptionSave(MakeReport(szLog)); });
}
void _MsgMgr::ReqLogSave(std::string_view szLog) {
    Ask([&](auto& r) { r.ReqLogSave(MakeReport(szLog)); });
}

// The log comes first, then the device, and the app's revision and patch last. Values the device
// does not know are either shown as N/A or left out, depending on the line.
std::string _MsgMgr::MakeReport(std::string_view szLog) {
    auto& d = GetDevice();
    auto& settings = StoredSettings();
    const auto screen = World::Current()->screen;
    // The text is formatted before the check, even when it is then thrown away for N/A.
    auto orNone = [](bool bIsKnown, const std::string& s) { return bIsKnown ? s : "N/A"; };
    auto szReport = Format("{0}\n\n", szLog);
    szReport += Format("OS: {0} [{1}]\n", d.szSystem, d.szPlatform);
    szReport += Format("CPU: {0} [{1} cores]\n", d.szProcessor, d.nCores);
    szReport += Format("GPU: {0}\nGPU: {1}\n [{2}]\n", d.szGraphics, d.szGraphicsVersion, d.szGraphicsApi);
    // The shader level is two digits in one number: 45 becomes 45 / 10 = 4 and 45 % 10 = 5, so
    // "4.5". Outside 10 to 99 that split would not give one digit each, and N/A is written.
    szReport += Format("GPU: SM: {0}, VRAM: {1}\n",
                       orNone(d.nShaderLevel >= 10 && d.nShaderLevel <= 99,
                              Format("{0}.{1}", d.nShaderLevel / 10, d.nShaderLevel % 10)),
                       orNone(d.nGraphicsMemory > 0, Format("{0} MB", d.nGraphicsMemory)));
    // Unknown memory drops the whole line, unlike the graphics memory above.
    if (d.nMemory > 0) szReport += Format("RAM: {0} MB\n", d.nMemory);
    // The first size and the rate are the device's, the second size is the world's screen. A DPI
    // of 0 or less is left out together with its comma.
    szReport += Format("SCR: {0}x{1}@{2}Hz [window size: {3}x{4}{5}]\n", d.nWidth, d.nHeight, d.nRefreshRate, screen.x,
                       screen.y, d.fDPI > 0 ? Format(", DPI: {0}", d.fDPI) : "");
    return szReport
           + Format("APK : {0} [Patch : {1}]\n", settings.GetInt("002VDL.REVISION"), settings.GetInt("002VDL.PATCH"));
}
}
