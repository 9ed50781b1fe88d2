// Values of this run that many screens share, and the messages that keep some of them current.
#pragma once
#include "core/enums.h"
#include "core/message.h"
#include "engine/drawing/draw.h"
#include "engine/scene/scene.h"
#include "older_lookups.h"
#include "singleton.h"
#include "state/event_list.h"
#include <set>

namespace _Preset {
struct SM_K7_Req_IAP;
struct SM_VD_Req_PVPRankList;
struct _PVPRankPCInfo;
struct _PostBoxInfo;
struct _ServerListInfo;
struct _TownInfo;
struct _VDL_SaveFileData;
}

namespace KVR7 {

// Which button has started the advertisement that plays: what it pays.
ENUM(ENUM_AD_POSITION, DUMMY, AD_NO_REWARD, AD_CASH, AD_COMMON_BUTTON, AD_BUFF_ATTACK, AD_BUFF_GHEM, AD_TOWN_DONATION,
     CNT);
ENUM(ENUM_LOGIN_TYPE, DUMMY = 0, GUEST = 2, GOOGLE = 3);

class _gValueMgr : public CSingletonBase_Not_EngineComponent<_gValueMgr>, public OlderValues {
public:
    // -- This build, as the patcher found it
    std::string m_szPatchType; // the store it was made for; with "OneStore" in it the second one
    int32_t m_nAPKBuildVersion = 0, m_nLastestVersion = 0;
    bool m_bIsService = false;
    std::string m_szInstallUrl, m_szServerIP;
    int32_t m_nServerPort = 0;

    // -- Signing in
    Dict<Text, Ptr<_ServerListInfo>> m_dicServerListInfoNormalz, m_dicServerListInfoRecommendz;
    bool m_bServerSelectView = false;
    int32_t m_nIsFirstLogin = -1, m_nLoginCheck = 0;
    ENUM_LOGIN_TYPE m_nLoginType{};
    bool m_bIsLoginGoogle = false;
    std::string m_szID4AccountLink;
    int32_t m_nLanguageInfoIdx = 0;                // a row of "LanguageInfo"
    Ptr<_VDL_SaveFileData> m_VDL_SaveFileData4Now; // the heroes to choose from

    // -- Windows
    static bool IsUIAnimationPlaying(); // a main screen opens or closes: taps are ignored
    bool m_bAnimationPlaying = false;
    bool m_bIsViewInGameBase() const;            // no window covers the battle
    std::string m_szUIName;                      // the lobby's window that was last opened
    int32_t m_nMainTabIdx = 0, m_nSubTabIdx = 0; // of the missions
    bool m_bIsFirstEnterLobby = true, m_bIsUIPooled4UI_Lobby_Frame = false;
    int32_t m_nNeedGhemCnt = 0, m_nNeedCashCnt = 0; // how often there was too little: then the shop is offered
    double m_fScreenClickTime = 0;                  // game time of the last touch
    Rect m_RectSafeArea() const;                    // of the screen, in pixels

    // The lobby's idle button
    int32_t m_nIdleClickCnt = 0;
    double m_fIdleClickTick = 0, m_fIdleClickTick_Interval = 0.3;
    Task m_RoutineHandle_DoIdlePlay;
    vec3 m_v3Pos_IdleButton = kZero;

    // -- What answers told
    List<Ptr<_TownInfo>> m_lstTownInfoz;
    Ptr<SM_VD_Req_PVPRankList> m_SM_VD_Req_PVPRankList;
    List<Ptr<_PVPRankPCInfo>> m_lstPVPTop10Rankz;
    List<Ptr<_PostBoxInfo>> m_lstPostInfoz;
    const std::vector<EventBaseData>& m_lstEventDataz(); // the events that are shown, until the next list comes

    // -- The battle
    int32_t m_nBattleStage = -1; // where the hero appears
    int32_t m_nCurrentChallengeIdx = -1, m_nTestSkillIdx = 97;
    std::string m_szMapName;
    Ref<Transform> m_trnMap, m_trnTarget4SpecialSkill;
    std::set<std::string> m_dicAnimationEventz; // those that units have already put into their clips
    void DoBGM();                               // the music that fits, on a new map

    // -- Advertisements and purchases
    static void AdInit();                  // from the choice of a server on
    static bool IsCanPlayMovieOnAndroid(); // those that pay: there are some, and the system is new enough
    static void SetAndroidVersion(int32_t nTheVersion);
    int32_t m_nAndroidVersion = 0;
    bool m_bIsCanPlayMovieOnAndroid = false;
    ENUM_AD_POSITION m_CurrentAdPos{};
    bool m_bIsNeedAd_ApplicationPause = true, m_bIsNeedAd_IAPPopup = false;

    // -- Frames per second; measured anew once a second, while there is a battle
    double m_fFPS_DeltaTime = 0, m_fFPS = 0;
    bool m_bIsCheckBoostFX = false; // the battle's camera has compared them with 30, once
    bool m_bISBoostFXShow = false;  // there were at least so many
    void Update();

    void Init();
    void DoMsg(const BasePacket*);
    void OnReleaseSingleton() override;

private:
    void MSG_SM_K7_Req_IAP(const SM_K7_Req_IAP&);
    bool m_bIsFirstBGM = true;
    std::vector<EventBaseData> _lstEventDataz;
};
}
