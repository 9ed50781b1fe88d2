// The bridge between the game and its service. It loads the tables and a language, makes the service, and each frame
// drives it and delivers the messages. Screens, scenes and units reach tables, player and battle through it.
//
// All static functions also answer before there is a bridge: with null, "", 0, or -1 for what numbers something.
#pragma once
#include "core/enums.h"
#include "k7dazi_evt.h"
#include "older_lookups.h"
#include "pre_options.h"
#include "singleton.h"
#include "state/item_data.h"
#include "tables/infoz_mgr.h"

namespace _Preset {
struct _FriendInfo;
struct _MissionPCInfo;
struct _UserShopInfo;
struct _UserShopItem;
struct _VDL_SaveFileData;
}
namespace InfozLib {
struct After_BaseBattleSetupInfoz;
struct After_ShopListInfoz;
struct BaseMapInfo;
}
namespace Link {
class ChattingData;
class ContentMgr;
class Linker;
class Request;
class UIGuideMgr;
struct RVRNodeData;
}

namespace KVR7 {

class K7DAziMgr : public Static_Singleton_GameObj<K7DAziMgr>, public OlderLookups {
public:
    K7DAziMgr();
    ~K7DAziMgr() override;

    // -- k7dazi_mgr.cpp: the start, the service and its parts ----------------------------------------------------
    static Request* pRequest();
    static K7DAziEvt* pK7DAziEvt() { return pRequest() ? &Instance()->m_evt : nullptr; }
    static Data* pData();
    static ChattingData* pChattingData();
    static UserData* pUserData();
    static _PCInfo* pPCInfo(); // the hero
    static InfozMgr* m_pInfozMgr() { return CheckInstance() ? &InfozMgr::Instance() : nullptr; }
    static ContentMgr* m_pContentMgr();
    static UIGuideMgr* m_pUIGuideMgr();

    static void Load();     // makes the bridge; after a failure, lets it try again
    static bool IsLoaded(); // throws what keeps the tables or the service from getting ready

    static bool bLogin() { return Get(&K7DAziMgr::m_bLogin, false); }
    static bool bMakePilot() { return Get(&K7DAziMgr::m_bMakePilot, false); } // the player needs a hero
    static void bMakePilot(bool b) { Set(&K7DAziMgr::m_bMakePilot, b); }
    static bool bIsIntro() { return Get(&K7DAziMgr::m_bIsIntro, false); } // the battle of the story plays
    static void bIsIntro(bool b) { Set(&K7DAziMgr::m_bIsIntro, b); }
    static bool bIsConnect_GameSer() { return CheckInstance(); } // it is in here
    static bool bIsConnect_ListSer() { return Get(&K7DAziMgr::m_bIsConnect_ListSer, false); }

    // How this build behaves
    static bool bPreOption_Login_Pass() { return IsPreOption(PRE_OPTION_KEY_LOGIN, "PASS"); }
    static bool bPreOption_Login_Input() { return IsPreOption(PRE_OPTION_KEY_LOGIN, "INPUT"); }
    static bool bPreOption_Login_GooglePlay() { return IsPreOption(PRE_OPTION_KEY_LOGIN, "GOOGLEPLAY"); }
    static bool bPreOption_Login_Steam() { return IsPreOption(PRE_OPTION_KEY_LOGIN, "STEAM"); }
    static bool bPreOption_Server_Front4() { return IsPreOption(PRE_OPTION_KEY_SERVER, "FRONT4"); }
    static bool bPreOption_Server_Front6() { return IsPreOption(PRE_OPTION_KEY_SERVER, "FRONT6"); }
    static bool bPreOption_Server_IDC1() { return IsPreOption(PRE_OPTION_KEY_SERVER, "IDC1"); }
    static bool bPreOption_Server_Zarn() { return IsPreOption(PRE_OPTION_KEY_SERVER, "ZARN"); }
    static bool bPreOption_Server_QA() { return IsPreOption(PRE_OPTION_KEY_SERVER, "QA"); }
    static bool bPreOption_Server_NotUse() { return IsPreOption(PRE_OPTION_KEY_SERVER, "NOTUSE"); }
    static bool bPreOption_Patch_Dev() { return IsPreOption(PRE_OPTION_KEY_PATCH, "DEV"); }
    static bool bPreOption_Patch_Dev_MK2() { return IsPreOption(PRE_OPTION_KEY_PATCH, "DEV_MK2"); }
    static bool bPreOption_Patch_Dev_MK2_Google() { return IsPreOption(PRE_OPTION_KEY_PATCH, "DEV_MK2_Google"); }
    static bool bPreOption_Patch_Dev_MK2_OneStore() { return IsPreOption(PRE_OPTION_KEY_PATCH, "DEV_MK2_OneStore"); }
    static bool bPreOption_Patch_Dev_MK3() { return IsPreOption(PRE_OPTION_KEY_PATCH, "DEV_MK3"); }
    static bool bPreOption_Patch_Release() { return IsPreOption(PRE_OPTION_KEY_PATCH, "RELEASE"); }
    static bool bPreOption_Patch_Release_OneStore() { return IsPreOption(PRE_OPTION_KEY_PATCH, "RELEASE_OneStore"); }
    static bool bPreOption_Log_Enforce() { return IsPreOption(PRE_OPTION_KEY_LOG, "ENFORCE"); }
    static bool bPreOption_Log_Show() { return IsPreOption(PRE_OPTION_KEY_LOG, "SHOW"); }
    static bool bPreOption_Log_Hide() { return IsPreOption(PRE_OPTION_KEY_LOG, "HIDE"); }
    static bool bPreOption_Script_Editor() { return IsPreOption(PRE_OPTION_KEY_SCRIPT, "EDITOR"); }
    static bool bPreOption_Script_DLL() { return IsPreOption(PRE_OPTION_KEY_SCRIPT, "DLL"); }

    static ERRCODE ReqVDLSaveDataLoad(const Text& strTheAppName, const Text& strTheChannelName,
                                      const Text& strTheLoginKey, const std::optional<Bytes>& TheSavedData,
                                      Ptr<_VDL_SaveFileData>& OutData);
    // The tables from the main pack, or with a file's name the waves of one mission. Throws what can't be read.
    static void LoadInfozBinary(bool bIsJson, const std::string& strInfozFileName = {},
                                std::string_view strClassifiedMissionIdx = {});
    static void SetLoadInfozBinary(const std::string& strInfozFileName, std::string_view strClassifiedMissionIdx);
    static void OnViewChangeMain(UIVIEW = {}, bool bIsOnViewChange = true); // the lobby's main view only
    static bool CheckUINoti(std::string_view szTheUI);                      // one of UINOTI has its mark

    // Messages; any thread.
    static void AddPacketReceive(Ptr<BasePacket> pThePacket) { Bus().Post(std::move(pThePacket)); }
    template <class M> static void AddPacketReceive(auto fill) { // AddPacketReceive<M>([&](auto& msg) { msg.x = 1; })
        auto msg = Make<M>();
        fill(*msg);
        AddPacketReceive(msg);
    }
    static void AddRefreshPacket() { Bus().PostRefresh(); }
    static void BlockMessage(bool) {} // scenes say so while they load, but not all say when they have: nothing is held
    static void AddBasePacket(const Ptr<_PacketBox>&); // k7dazi_mgr_answers.cpp: what the service says

    // -- k7dazi_mgr_battle_context.cpp: the battle that is played ------------------------------------------------
    // These choose the map row of the next room, so they come before it.
    static int32_t nChallengeIdx() { return Get(&K7DAziMgr::m_nChallengeIdx, -1); }
    static void nChallengeIdx(int32_t n) { Set(&K7DAziMgr::m_nChallengeIdx, n); }
    static int32_t nRVRIdx() { return Get(&K7DAziMgr::m_nRVRIdx, -1); }
    static void nRVRIdx(int32_t n) { Set(&K7DAziMgr::m_nRVRIdx, n); }
    static int32_t nRaidIdx() { return Get(&K7DAziMgr::m_nRaidIdx, -1); }
    static void nRaidIdx(int32_t n) { Set(&K7DAziMgr::m_nRaidIdx, n); }
    static int32_t nPVPIdx() { return Get(&K7DAziMgr::m_nPVPIdx, -1); }
    static void nPVPIdx(int32_t n) { Set(&K7DAziMgr::m_nPVPIdx, n); }
    static int32_t nGuildWarIdx() { return Get(&K7DAziMgr::m_nGuildWarIdx, -1); }
    static void nGuildWarIdx(int32_t n) { Set(&K7DAziMgr::m_nGuildWarIdx, n); }

    // A new room, or null for none. Without one, map and setup stay those of the last battle.
    static void SetMissionRoomInfo(const Ptr<_MissionRoomInfo>&, int32_t nTheMissionIdx);
    static Ptr<_MissionRoomInfo> m_pMissionRoomInfo() { return Get(&K7DAziMgr::_pMissionRoomInfo, {}); }
    static int32_t m_nCurrentMissionIdx() { return Get(&K7DAziMgr::_nCurrentMissionIdx, 1); }
    static void m_nCurrentMissionIdx(int32_t n) { Set(&K7DAziMgr::_nCurrentMissionIdx, n); }
    static const BaseMapInfo* m_pBaseMapInfo() { return Get(&K7DAziMgr::_pBaseMapInfo, nullptr); }
    static void m_pBaseMapInfo(const BaseMapInfo* p) { Set(&K7DAziMgr::_pBaseMapInfo, p); }
    static const After_BaseBattleSetupInfoz* pAfter_BaseBattleSetupInfoz() {
        return Get(&K7DAziMgr::m_pAfter_BaseBattleSetupInfoz, nullptr);
    }

    // Of the room. Without one they look like a mission that the player fights alone, but none of the tests says so.
    static BATTLE_TYPE nBattleType();
    static bool bIsMission() { return IsRoomOf(BATTLE_TYPE::MISSION); }
    static bool bIsRVR() { return IsRoomOf(BATTLE_TYPE::RVR); }
    static bool bIsChallenge() { return IsRoomOf(BATTLE_TYPE::CHALLENGE); }
    static bool bIsRaid() { return IsRoomOf(BATTLE_TYPE::RAID); }
    static bool bIsPVP() { return IsRoomOf(BATTLE_TYPE::PVP); }
    static bool bIsGuildWar() { return IsRoomOf(BATTLE_TYPE::FLEETWAR); }
    static bool bIsSoloPlay();
    static NATION nRVROwnerNation();
    static Text GetMissionRoomClassifiedIdx();
    static Text GetMissionRoomID();
    static int64_t GetMainAIMaster();

    // Who fights in it. The first record of a pilot stays.
    static void AddMissionPCInfo(const Ptr<_MissionPCInfo>&);
    static List<Ptr<_MissionPCInfo>> GetMissionPCInfoz();
    static Ptr<_MissionPCInfo> GetMissionPCInfoz(int64_t nThePilotIdx) {
        return View(&K7DAziMgr::m_dicMissionPCInfoz).get(nThePilotIdx);
    }
    static int32_t GetMissionPlayUserCnt() {
        return static_cast<int32_t>(View(&K7DAziMgr::m_dicMissionPCInfoz).size());
    }
    static void SetMissionPCInfo(const Ptr<_MissionPCInfo>&); // the player's own record from now on; others are ignored
    static int32_t GetMyTeam();

    // -- k7dazi_mgr_accessors.cpp: rows, texts and the player ----------------------------------------------------
    // For sheets that are chosen by name; where the class says it all, write Infoz<ItemInfo>(n) and LangString(n).
    template <class T>
    static const T* GetInfozData(std::string_view szSheet, int32_t nIdx, bool bIsUseKeyPrefix = true) {
        return CheckInstance() ? InfozMgr::Instance().GetInfozData<T>(szSheet, nIdx, bIsUseKeyPrefix) : nullptr;
    }
    template <class T> static const T* GetInfozData(std::string_view szSheet, std::string_view szKey) {
        return CheckInstance() ? InfozMgr::Instance().GetInfozData<T>(szSheet, szKey) : nullptr;
    }
    template <class T> static Sheet<T> GetInfozSheet(std::string_view szSheet) { // without a bridge as it is: empty
        return InfozMgr::Instance().GetInfozSheet<T>(szSheet);
    }
    static Text GetLangString(const BaseStringInfo*);
    static std::string_view GetNowLang(); // "ENG"

    static std::string GetAirplaneIconPath(const AirplaneInfo*);
    static std::string GetAirplaneIconPath(int32_t nTheAirplaneInfozIdx);
    // The numbers in a text; parts that are none are left out. Without separators they stand between spaces.
    static std::vector<int32_t> ParseStringToIntList(std::string_view szTheString, std::string_view szTheSaparatorz);

    static int64_t GetMyPilotIdx();
    static NATION GetNationCode();
    static bool bIsAxis() { return GetNationCode() == NATION::AXIS; }
    static bool bIsAlli() { return GetNationCode() == NATION::ALLI; }
    static int64_t GetMyGhem();
    static int64_t GetMyCash();
    template <class T> static Ptr<T> GetEquippedItem(ITEM_EQUIPPOS nThePos) { // if it is a T and usable
        return Cast<T>(GetEquippedThing(nThePos));
    }
    static Ptr<_SkillItemInfo> GetEquippedSkillInfo(ITEM_EQUIPPOS);
    static SkillData GetEquippedSkill(ITEM_EQUIPPOS);

    // What the player owns. By the thing's own number, or the first by the number of its row.
    static ItemData GetMyItemData(int64_t nTheDBIdx);
    static ItemData FindItemData(int32_t nTheInfoIdx);
    static SkillData GetSkillData_VDL(const SkillInfo*);
    static PlaneData GetMyPlane(int32_t nTheInfozIdx); // -1: the hero in use
    // Of those that are fit for use, only what is of every kind switched on.
    static std::vector<ItemData> GetMyItemDataList(bool bTheWeapon, bool bTheMaterial, bool bTheSpecial);
    static const RVRNodeData* GetRVRNodeData(int32_t nTheNodeIdx);
    // The skill of a class at a place of the skill window; null, and logged, if there is none.
    static const SkillInfo* GetSkillInfo_VDL(int32_t nTheCharacterClass, int32_t nTheUIGroupIdx,
                                             int32_t nTheUIGroup_SubIdx);

    using ShopGroups = std::vector<const After_ShopListInfoz*>;
    static ShopGroups GetShopList(SHOP_TYPE);

    // -- older_friends_and_shops.cpp: what answers told of other players -----------------------------------------
    // The player is never among them.
    static void SetFollowList(const List<Ptr<_FriendInfo>>& l) { Replace(&K7DAziMgr::m_dicFollowz, l); }
    static void SetFollowerList(const List<Ptr<_FriendInfo>>& l) { Replace(&K7DAziMgr::m_dicFollowerz, l); }
    static void AddFollow(const Ptr<_FriendInfo>& p) { Add(&K7DAziMgr::m_dicFollowz, p); }
    static void AddFollower(const Ptr<_FriendInfo>& p) { Add(&K7DAziMgr::m_dicFollowerz, p); }
    static void RemoveFollow(int64_t nThePilotIdx) { Remove(&K7DAziMgr::m_dicFollowz, nThePilotIdx); }
    static void RemoveFollower(int64_t nThePilotIdx) { Remove(&K7DAziMgr::m_dicFollowerz, nThePilotIdx); }
    static List<Ptr<_FriendInfo>> GetFollowList();
    static List<Ptr<_FriendInfo>> GetFollowerList();
    static bool CheckFollow(const Ptr<_FriendInfo>& p) { return Has(&K7DAziMgr::m_dicFollowz, p); }
    static bool CheckFollower(const Ptr<_FriendInfo>& p) { return Has(&K7DAziMgr::m_dicFollowerz, p); }
    static void SetFriendFuelSendTime(int64_t nThePilotIdx); // now

    // The goods of the shop that is looked at, by slot.
    using Goods = Dict<int32_t, Ptr<_UserShopItem>>;
    static void SetUserShopList(const Ptr<_UserShopInfo>&); // null: none
    static const Goods& GetUserShopItemList() { return View(&K7DAziMgr::m_dicUserShopItemz); }
    static Ptr<_UserShopItem> GetUserShopItem(int32_t nTheSlot) { return GetUserShopItemList().get(nTheSlot); }
    static bool CheckUserShopOpen() { return !GetUserShopItemList().empty(); }
    static bool CheckUserShopRegistered(int64_t nTheDBIdx);

    void Start() override;
    void Update() override;
    void OnDestroy() override;
    void DoMsg(const BasePacket*) override;

protected:
    void Init() override;

private:
    friend class K7DAziEvt;
    template <class T> static T Get(T K7DAziMgr::*member, std::type_identity_t<T> missing) {
        auto* p = Instance();
        return p ? p->*member : missing;
    }
    template <class T> static const T& View(T K7DAziMgr::*member) {
        static const T none;
        auto* p = Instance();
        return p ? p->*member : none;
    }
    template <class K, class V> static List<V> ListOf(Dict<K, V> K7DAziMgr::*all) { // may change while it is walked
        List<V> list;
        for (auto& [key, value] : View(all)) list.push_back(value);
        return list;
    }
    template <class T> static void Set(T K7DAziMgr::*member, std::type_identity_t<T> value) {
        if (auto* p = Instance()) p->*member = std::move(value);
    }
    static bool IsPreOption(std::string_view szKey, std::string_view szValue);
    static Ptr<_BaseItemInfo> GetEquippedThing(ITEM_EQUIPPOS);
    static bool IsRoomOf(BATTLE_TYPE);
    using Friends = Dict<int64_t, Ptr<_FriendInfo>>;                          // by pilot
    static void Replace(Friends K7DAziMgr::*, const List<Ptr<_FriendInfo>>&); // an empty list changes nothing
    static void Add(Friends K7DAziMgr::*, const Ptr<_FriendInfo>&);
    static void Remove(Friends K7DAziMgr::*, int64_t nThePilotIdx);
    static bool Has(Friends K7DAziMgr::*, const Ptr<_FriendInfo>&);
    Routine Initialize();
    void LoadLanguage(int32_t nLanguageInfoIdx);

    PreOptions m_szPreOptionz;
    K7DAziEvt m_evt;
    std::unique_ptr<Linker> m_pLinker; // the service
    std::string m_szProblem;           // what made the last start fail
    bool m_bLogin = false, m_bMakePilot = false, m_bIsIntro = false, m_bIsConnect_ListSer = false;

    const BaseMapInfo* _pBaseMapInfo = nullptr;
    const After_BaseBattleSetupInfoz* m_pAfter_BaseBattleSetupInfoz = nullptr;
    Ptr<_MissionRoomInfo> _pMissionRoomInfo;
    Ptr<_MissionPCInfo> m_pMyMissionPCInfo;
    Dict<int64_t, Ptr<_MissionPCInfo>> m_dicMissionPCInfoz; // by pilot
    int32_t _nCurrentMissionIdx = 1;
    int32_t m_nChallengeIdx = -1, m_nRVRIdx = -1, m_nRaidIdx = -1, m_nPVPIdx = -1, m_nGuildWarIdx = -1;

    Friends m_dicFollowz, m_dicFollowerz;
    Goods m_dicUserShopItemz;
};
}
