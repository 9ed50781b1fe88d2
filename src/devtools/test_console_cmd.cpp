/*
 * Turns the words of a console line into an action: a line in the log, a chat or battle chat
 * request, a posted message or a direct call. One table pairs a command word with what it asks of
 * its second word and with the function that carries it out. DoCmdMain finds the row, checks the
 * second word against that demand, fills a Words and runs the function. As the check comes first,
 * an action may read rest[0] or n untested, provided that its row asks for the right kind. What an
 * action throws passes on to the caller.
 */
#include "test_console_cmd.h"
#include "app/k7dazi_mgr.h"
#include "app/messages/battle.h"
#include "app/messages/older_guild.h"
#include "app/messages/scenes.h"
#include "app/messages/tests.h"
#include "app/messages/windows.h"
#include "app/msg_mgr.h"
#include "app/value_mgr.h"
#include "battle/units/unit_main_player.h"
#include "core/result_codes.h"
#include "platform/iap_mgr.h"
#include "records/battle_room.h"
#include "records/battle_room_messages.h"
#include "records/hero_messages.h"
#include "records/notices.h"
#include "service/older_guides.h"
#include "tables/areas.h"
#include "tables/infoz_mgr.h"
#include "tables/shop.h"
#include "ui/popup.h"
#include "ui/ui_mgr.h"

namespace KVR7::commands {

// What an action gets to see of the line, without the command itself. For "chat ::itemadd 17023 1"
// the list holds three words and n stays 0, because CHAT doesn't ask for a number.
struct Words {
    std::vector<std::string> rest; // after the command, three at most
    int32_t n = 0;                 // the first of them, where it has to be a number
    // Lowers the typed word but not szLower, which therefore has to be written in small letters to
    // match. A word that wasn't typed gives false instead of a read past the end.
    bool Says(size_t i, std::string_view szLower) const { return i < rest.size() && ToLower(rest[i]) == szLower; }
};
using Act = std::function<void(const Words&)>;

// What a command asks of its second word. A line that ends in a space has an empty one.
enum Second { Any, Number, NotEmpty, Given };
// A row of the table. What a factory captured lives inside the act as long as the row does, but
// szWord is a bare pointer and needs a literal or other text that outlasts the table.
struct Command {
    const char* szWord;
    Second second;
    Act act;
};

// -- What most commands do. "{0}" stands for the number, in Saying for the second word

static Act Saying(const char* szLine) {
    // Falls back to an empty text, since SEND1 and its like come here under Any, perhaps without a
    // second word. The closure keeps the pointer szLine and no copy of the text, so pass a
    // literal.
    return [=](auto& w) { Log::Info(Format(szLine, w.rest.empty() ? "" : w.rest[0])); };
}
// The number goes into the line when the command runs, not when the table is built: "vip 3" sends
// "::vip 3". A line without "{0}" makes no use of n.
static Act Cheat(const char* szLine) {
    return [=](auto& w) { _MsgMgr::ReqChat(Format(szLine, w.n), CHAT_TYPE::CHEAT); };
}
static Act InBattle(const char* szLine) {
    return [=](auto& w) { _MsgMgr::ReqBattleChat(Format(szLine, w.n)); };
}
// Runs the two in order on the same words. When the first throws, the second doesn't run: ALLOPEN
// posts nothing if OpenGates fails.
static Act Both(Act first, Act second) {
    return [=](auto& w) {
        first(w);
        second(w);
    };
}
// Takes a plain function pointer, so a lambda given here can't capture; what it needs has to come
// in through the Words. M is deduced from a named function such as View, but has to be spelled out
// for a generic lambda.
template <class M> static Act Posts(void (*fill)(M&, const Words&)) {
    return [=](auto& w) { Post<M>([&](M& msg) { fill(msg, w); }); };
}
// std::type_identity_t keeps the value out of the deduction. V comes from the field alone, and
// "Add" is converted to the type of szCmd as the table is built.
template <class M, class V> static Act Posts(V M::*field, std::type_identity_t<V> value) {
    return [=](auto&) { Post<M>([&](M& msg) { msg.*field = value; }); };
}
// The explicit conversion lets a field of an enum or a narrower type take the number too. Use it
// in rows that ask for Number, since n is 0 under the other demands.
template <class M, class V> static Act PostsNumber(V M::*field) {
    return [=](auto& w) { Post<M>([&](M& msg) { msg.*field = V(w.n); }); };
}
template <class M> static Act Posts() {
    return [](auto&) { Post<M>(); };
}

// -- The others

static Act Long(const char* szLine, int nTens) {
    // The second line tells ten times nTens: SEND8 passes 100 and logs 1000, SEND9 passes 10'000
    // and logs 100000. No text of that length is made.
    return Both(Saying(szLine), [=](auto&) { Log::Info(Format("길이 보내기 : {0}", 10 * nTens)); });
}
static void TestMode(const Words& w) {
    std::string szMode = w.rest[0];
    // Raises a to z and leaves other bytes alone, so that letters of several bytes stay whole:
    // "easy1" becomes "EASY1".
    for (char& c : szMode) c = c >= 'a' && c <= 'z' ? char(c - 'a' + 'A') : c;
    Log::Info(Format("TestConsole -> TEST MODE [{0}]", szMode));
}
static void Chat(const Words& w) {
    std::string szLine;
    // Joins the words with single spaces and puts none before the first. Since Words holds three
    // at most, "chat a b c d" sends "a b c".
    for (size_t i = 0; i < w.rest.size(); ++i) szLine += (i ? " " : "") + w.rest[i];
    _MsgMgr::ReqChat(szLine, CHAT_TYPE::NORMAL);
}
static void OpenGates(const Words&) {
    // Has to stand before the call below, which would otherwise go through a null pointer.
    if (!K7DAziMgr::m_pContentMgr()) throw std::runtime_error("there is no service yet");
    K7DAziMgr::m_pContentMgr()->SetIsAllOpen(true);
}
// Chooses the view from 1 to 5. Both 3 and 4 give High, but 4 also pins the camera to a point over
// the hero, and so it alone needs a hero.
static void View(_Msg4Client_InGame_CameraView& msg, const Words& w) {
    using enum InGameCamera_ViewType;
    constexpr InGameCamera_ViewType kViews[] = {Normal, Bomb, High, High, High_2};
    // The range is tested before the array is read: 5 takes kViews[4], which is High_2, while 0
    // and 6 fall back to Normal.
    msg.nViewType = w.n >= 1 && w.n <= 5 ? kViews[w.n - 1] : Normal;
    if (w.n != 4) return;
    if (!Unit_MainPlayer::Instance()) throw std::runtime_error("there is no hero to look down on");
    msg.bPosFixed = true;
    // Worked out once, from where the hero stands at this moment.
    msg.vFixedPos = Unit_MainPlayer::Instance()->position() + kUp * 30.f;
}
static void Product(_Msg4Client_Test_OneStore_IAP& msg, const Words& w) {
    // Outside 10 to 20 the key keeps the value that the message came with. The log line below
    // shows the key in either case.
    if (w.n >= 10 && w.n <= 20) msg.szOneStoreIAPKey = OnestoreIapMgr::ProductId(w.n);
    DebugEx::LogWarning("Log [{0}]", msg.szOneStoreIAPKey);
}
static void Skill(const Words& w) {
    auto* pHero = Unit_MainPlayer::Instance();
    // Without a hero there is no object key to aim with. This ends with a warning, where View
    // throws in the same case.
    if (!pHero) return DebugEx::LogWarning("Skill Use : pTempMainPlayer == null");
    _MsgMgr::ReqSkillUse(w.n, {pHero->m_pMissionObjKey()});
}
// Finds the row before it loads the popup, so that an unknown number throws and no window is
// loaded for it.
static void Mission(const Words& w) {
    auto* pRow = Sheet<AreaInfoz_Origin>().Find(w.n);
    if (!pRow) throw std::runtime_error(Format("there is no mission {0}", w.n));
    // The callback keeps the pointer and not a copy, so the row has to stay in its place until the
    // callback has run.
    _UIMgr::LoadLobbyPopup("UI_Mission_Popup", [pRow] {
        Post<_Msg4Client_UI_Mission_Popup>([&](auto& msg) { msg.pAreaInfoz_Origin = pRow; });
    });
}
static void RealmNode(const Words&) {
    auto* pNode = K7DAziMgr::GetRVRNodeData(2);
    if (!pNode) throw std::runtime_error("the realm has no node 2");
    // Unlike Mission, this callback carries its own copy of the node. What becomes of pNode before
    // it runs doesn't matter.
    _UIMgr::LoadLobbyPopup("UI_RVR_Popup", [node = *pNode] {
        Post<_Msg4Client_UI_RVR_Popup_Open>([&](auto& msg) { msg.pRVRNodeData = node; });
    });
}

// Builds the table. The search compares whole words and stops at the first match, so NOTI and
// NOTI2 can stand side by side, while a second row with the same word would never be reached. A
// new row needs Number if its action reads n, and Given if it reads rest[0] unchecked. Any and
// NotEmpty also let a line through that has no second word at all.
static std::vector<Command> All() {
    return {
        // Lines of the log
        {"SEND1", Any, Saying("Do SendTest1")},
        {"SEND2", Any, Saying("Do SendTest2")},
        {"SEND3", Any, Saying("Do SendTest3")},
        {"SEND4", Any, Saying("Do SendTest4")},
        {"SEND5", Any, Saying("Do SendTest5")},
        {"SEND6", Any, Saying("Do SendTest6")},
        {"SEND7", Any, Saying("Do SendTest7")},
        {"SEND8", Any, Long("Do SendTest8", 100)},
        {"SEND9", Any, Long("Do SendTest9", 10'000)},
        {"SEND10", Any, Long("Do SendTest10", 7000)},
        {"SEND11", Any, Long("Do SendTest11", 8000)},
        {"WAVE", Given, Saying("TestConsole -> Wave[{0}]")},
        {"TEST", Given, TestMode},
        {"SPAWN", Given, Saying("TestConsole -> Spawn[{0}]")},
        {"KILL", Given, Saying("TestConsole -> Kill[{0}]")},

        // Words for the service. CHAT reaches those that have no command: chat ::itemadd 17023 1
        {"CHAT", Any, Chat},
        {"IAPPOPUPSTEP", Number, Cheat("::iappopupstep {0}")},
        {"POSTBOX", Any, Both(Cheat("::postboxtest ghem 10"), Cheat("::postboxtest item 14077"))},
        {"DUMMYITEM", Any, Cheat("::dummyitemmake")},
        {"ONESTORECASHIAP", Any, Cheat("::onestore_cashiap")},
        {"ONESTOREPOPUPIAP", Any, Cheat("::onestore_popupiap")},
        {"ONESTOREPOPUPIAP2", Any, Cheat("::onestore_popupiap2")},
        {"SCROLLNOTICE", Any, Cheat("::scrollnotice")},
        {"DUMMYMERCENARY", Any, Cheat("::dummymercenarymake")},
        {"DUNGEONRESULT", Any, Cheat("::dungeonresult")},
        {"BOSSDUNGEONRESULT", Any, Cheat("::bossdungeonresult")},
        {"PVPRESULT", Any, Cheat("::pvpresult")},
        {"BOSSDUNGEONLIVERANK", Any, Cheat("::bossdungeonliverank")},
        {"PROMOTION", Any, Cheat("::promotion 3")},
        {"BOSSCLEAR", Any, Cheat("::bossclearpacket")},
        {"VIP", Number, Cheat("::vip {0}")},
        {"VIPUP", Number, Cheat("::vipup {0}")},
        {"POTIONADD", Number, Cheat("::potionadd {0}")},
        {"?BOX", Any, Cheat("::item 14033 5")},
        {"CASH", Number, Cheat("::cash {0}")},
        {"GHEM", Number, Cheat("::ghem {0}")},
        {"TECHPOINT", Number, Cheat("::techpoint {0}")},
        {"SKILLPOINT", Number, Cheat("::skillpoint {0}")},
        {"FUEL", Number, Cheat("::fuel {0}")},
        {"GUILDSUPPLY", Any, Cheat("::fleetsupplyreset")},
        {"HP1", Any, Cheat("::missionhp1")},
        {"WIN", Any, Cheat("::missionwin")},
        {"LOSE", Any, Cheat("::missionlose")},
        {"NOHIT", Any, Cheat("::nohit")},
        {"EXP", Any, Cheat("::postboxtest exp")},
        {"GUARDIANADD", Any, Cheat("::guardianadd")},
        {"ADDITEM", Number, Cheat("::item {0}")},
        {"DELITEM", Number, Cheat("::delitem {0}")},
        {"RANKER", Number, Cheat("::rankerconntest {0}")},
        {"MERCENARYSLOTBUYPOP", Number, Cheat("::mercenaryslotbuypop {0}")},
        {"SIMPLENOTI", Number, Cheat("::simplenoti {0}")},
        {"SUBOPT", NotEmpty, Cheat("::subopt on")},
        {"LOCK", NotEmpty, Cheat("::contentopen")},
        {"MERCENARYADD", Number, Cheat("::mercenaryadd {0}")},
        {"IAPBUY", Number, Cheat("::iapbuy {0}")},
        {"MERCENARYKILL", Number, InBattle("::mcdie {0}")},
        {"USERDIE", Any, InBattle("::userdie")},
        {"BOSSREADY", Any, InBattle("::bossready")},
        {"KILLALL", Any, InBattle("::allkill")},
        {"STAGE", Number, InBattle("::stage {0}")},

        // Messages
        {"TESTMISSION", Any, Posts<_Msg4Client_TestMission_Start>()},
        {"TITLE", Any, Posts<_Msg4Client_VDL_ShowTitle>()},
        {"POTIONUSE", Any, Posts<_Msg4Client_VDL_Potion_Use>()},
        {"KILLEDSHIP", Any, Posts<_Msg4AttackFromShip>()},
        {"CRACKWINDOW", Any, Posts<_Msg4Test_ScreenEffect>()},
        {"DECAL", Any, Posts<_Msg4Client_Test_Decal>()},
        {"HAVEPLANE", Any, Posts<_Msg4Client_Test_Have_Plane>()},
        {"ALLOPEN", Any, Both(OpenGates, Posts<_Msg4Client_Test_All_Menu_Open>())},
        {"ANI001", Any, Posts<_Msg4Client_Test_Ani_001>()},
        {"CLOSE_UI_ALL", Any, Posts<_Msg4Client_Close_All_Close>()},
        {"ALLCLOSE", NotEmpty, Posts<_Msg4Client_Close_All_Close>()},
        {"SCROLL", Any, Posts<_Msg4Client_Make_ScrollView_Hangar_TabFilter2>()},
        {"COOLTIME", Any, Posts<_Msg4Client_CoolTime>()},
        {"SCALE", Any, Posts<_Msg4Client_Test_Scale>()},
        {"PU", Any, Posts<_Msg4Client_Test_PopUP>()},
        {"TESTSPAWN", Any, Posts<_Msg4Client_Test_PlayerSpawn>()},
        {"GUILDMEMBER", Any, Posts<_Msg4Client_Change_Guild_Member>()},
        {"FXTEST", Any, Posts<_Msg4Client_Test_Unit_FX>()},
        {"NEXT", Any, Posts<_Msg4Client_UI_InGame_NextStage_Popup>()},
        {"NEXTMISSION", Any, Posts<_Msg4Client_GO_NextMission>()},
        {"DELE", NotEmpty, Posts<_Msg4Client_Test_Dele_Check>()},
        {"SHAKE", NotEmpty, Posts<_Msg4Client_Camera_Shake>()},
        {"ADDFORCE", NotEmpty, Posts<_Msg4Client_Test_Rigidbody_Addforce>()},
        {"CHANGEMATERIAL", NotEmpty, Posts<_Msg4Client_Test_Change_Material>()},
        {"TESTKILL", NotEmpty, Posts<_Msg4Client_Test_KILL>()},
        {"DROPITEM", NotEmpty, Posts<_Msg4Client_Test_DropItem>()},
        {"ONESTOREINIT", NotEmpty, Posts<_Msg4Client_Test_OneStore_Init>()},
        {"RESPAWN", NotEmpty, Posts<_Msg4Client_TEST_Respawn>()},

        // Messages with values
        {"LOGGER", Given,
         Posts<_Msg4Client_UI_Logger_Show>([](auto& msg, auto& w) { msg.bLoggerShow = w.Says(0, "on"); })},
        {"BROADCAST", Given, Posts<_Msg4Client_UI_Common_Broadcast>([](auto& msg, auto& w) {
             // Safe to read because the row asks for Given. The notice is one word, since the next
             // is taken for the flag: "broadcast hello t" sends "hello" with bRVRStart set.
             msg.szNotice = w.rest[0];
             msg.bRVRStart = w.Says(1, "t");
         })},
        {"AUTO", Any, Posts<_Msg4Client_InGame_MainPlayer_AutoPlay>([](auto& msg, auto& w) {
             // No second word means on, and so does "on" in any letter case. Other words mean off,
             // and so does the empty one that a space at the end leaves.
             msg.bDoAuto = w.rest.empty() || w.Says(0, "on");
         })},
        {"TESTSKILL", Number, Both(Saying("TESTSKILL : {0}"), PostsNumber(&_Msg4Client_Test_Skill::nSkillIdx))},
        {"ACT", Number, Both(Saying("Goto Act : {0}"), PostsNumber(&_Msg4Client_SetMissionAct::nSelectTab))},
        {"TESTPOSTBOX", Number, PostsNumber(&_Msg4Client_Test_PostBox::bRead)},
        {"COOLTIMEMGRADD", Any, Posts(&_Msg4Client_Test_CoolTimeMgr::szCmd, "Add")},
        {"COOLTIMEMGRRESTARTALL", Any, Posts(&_Msg4Client_Test_CoolTimeMgr::szCmd, "ReStartAll")},
        {"MOTION", Number, PostsNumber(&_Msg4Test_ChangePlaneMotion::nMotion)},
        {"GUIDE_BUTTON", Number, PostsNumber(&_Msg4Client_Tutorial_Guide_ButtonClicked::nButtonIdx)},
        {"NOTI", Number, PostsNumber(&_Msg4Client_CheckNotice::nNoti)},
        {"LEVELUP", Any, Posts(&_Msg4Client_UserLevel::LevelTest, true)},
        {"SM", Number, PostsNumber(&_Msg4Client_SPECIALMOTION_RESULT::nMotionKey)},
        {"FX", Number, Posts(&_Msg4Client_Test_FX::nFX, ENUM_FX_TYPE::FX_TYPE_DONATE)},
        {"GAIN", Number, PostsNumber(&_Msg4Client_InGame_Gain::nItemInfo)},
        {"TESTBUYPOPUP", Number, PostsNumber(&_Msg4Client_Test_BuyPopup::nType)},
        {"AD", Number, PostsNumber(&_Msg4Client_AD::nAdCmd)},
        {"ACHIEVEMENT", Number, PostsNumber(&_Msg4Client_Test_AchievementMgr::nOption)},
        {"BLIND", NotEmpty, Posts(&_Msg4Client_Set_UI_Blind::nSortOrder, -1)},
        {"INGAMECAMERA", Number, Posts(View)},
        {"ONESTOREIAP", Number, Posts(Product)},
        {"SKILLTEST", Number, PostsNumber(&_Msg4Client_VDL_SkillTest::nSkillInfoIdx)},
        {"ANIM", Number, PostsNumber(&_Msg4Client_VDL_AnimTest::nAnim)},

        // As if a server had sent them
        {"FIELDBOSSSTART", Any, Posts<SM_VD_Msg_FieldBossStart>([](auto& msg, auto&) {
             msg.nErrCode = ERRCODE::SUCCESS;
             msg.nBossInfoIdx = 2;
         })},
        {"RVRFLAG", Any, Posts<SM_K7_Msg_FlagUser>([](auto& msg, auto& w) {
             // Parsed here and not through Number, because n has 32 bits and this index 64. A
             // missing word, or one that doesn't parse, gives 0.
             msg.nFlatHavePilotIdx = w.rest.empty() ? 0 : ParseNumber<int64_t>(w.rest[0]).value_or(0);
         })},
        {"GUIDE", Number, Posts<SM_K7_Msg_UIGuide>([](auto& msg, auto& w) {
             msg.nErrCode = ERRCODE::SUCCESS;
             msg.nUIGuideIdx = w.n;
         })},
        {"NOTI2", Any, Posts<SM_K7_Msg_UserGachaNoti>([](auto& msg, auto&) {
             msg.szNickName = "TestNick";
             msg.nPilotIdx = 8;
             msg.nItemType = 1;
             msg.nInfoIdx = 3078;
         })},

        // Requests and windows
        {"CHEAT", Any, [](auto&) { _MsgMgr::Send_CM_K7_Req_Cheat_MissionEnd(); }},
        {"SKILL", Number, Skill},
        {"STARTDUNGEON", NotEmpty, [](auto&) { _MsgMgr::ReqStartDungeon(1); }},
        {"M", Number, Mission},
        {"BUTTON", Number, Mission},
        {"RVR", Any, RealmNode},
        {"SKILLIDX", Number, [](auto& w) { _gValueMgr::Instance()->m_nTestSkillIdx = w.n; }},
        {"POPUPTEST", Any, [](auto&) { OpenPopup("UI_Limited_Item_Popup"); }},
        {"SAVEDATA", NotEmpty, [](auto&) {}},
    };
}
}

// Goes from the first word to its row, from the row's demand to a filled Words, and from there to
// the action. An empty list throws at once, out of at(0).
void KVR7::_TestConsoleCmd::DoCmdMain(std::vector<std::string> words) {
    using namespace commands;
    // Built at the first command and shared by the later ones. The actions hold nothing that
    // changes between calls.
    static const auto kAll = All();
    // Both sides are lowered, so the table can spell its words in capitals: "gHem" finds GHEM.
    const auto found = std::ranges::find(kAll, ToLower(words.at(0)), [](auto& one) { return ToLower(one.szWord); });
    if (found == kAll.end()) return;

    // There is at least one word by now, so begin() + 1 is valid. One word gives an empty range,
    // and six give the second to the fourth.
    Words w{{words.begin() + 1, words.begin() + std::min<size_t>(words.size(), 4)}};
    const bool bMissing = w.rest.empty(), bEmpty = !bMissing && w.rest[0].empty();
    // Given turns back a missing word but takes an empty one. Number and NotEmpty do the reverse:
    // an empty word ends here in silence, and a missing one goes on. So "allclose" alone posts its
    // message, but with a space behind it does nothing.
    if (found->second == Given ? bMissing : found->second != Any && bEmpty) return;
    if (found->second == Number) {
        // A missing word is parsed as empty text, where a typed but empty one has already returned
        // above. The error names the command as the table spells it.
        const auto n = ParseNumber<int32_t>(bMissing ? "" : w.rest[0]);
        if (!n) throw std::invalid_argument(Format("{0} needs a whole number", found->szWord));
        w.n = *n;
    }
    found->act(w);
}
