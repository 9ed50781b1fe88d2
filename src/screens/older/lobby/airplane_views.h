// The two views of a player's own figure: his portrait, and the town behind the lobby, where his party stands, too.
#pragma once
#include "core/enums.h"
#include "scenes/older/roles.h"

namespace engine {
class ClipPlayer;
}
namespace _Preset {
struct _PCSimpleInfo;
struct SM_K7_Msg_FormationPilotRefresh;
}

namespace KVR7 {
class Model_Airplane_Flying;

class UI_BaseAirplaneView : public UI_BasePortraitModel {
public:
    void SetAirplaneInfo(int32_t nTheAirplaneInfozIdx);
    void SetAirplaneInfo(const AirplaneInfo*) override; // these two also show it
    void SetEquippedItem(const Ptr<_EquippedItem>&) override;
    const AirplaneInfo* m_pAirplaneInfo = nullptr;
    bool m_bRefreshModel = false, m_bRefreshDecal = false; // what is no longer as it should be

protected:
    static Model_Airplane_Flying* AddModel(Transform* pTheAnchor);
    int32_t m_nTextureWidth() const override { return 512; }
    int32_t m_nTextureHeight() const override { return 512; }
    void UpdateView_Main() override;
    Ref<Model_Airplane_Flying> m_pAirplane_Flying;
};

// It lies in the world, on its set, and draws straight onto the screen.
class UI_Main_Town_RTT : public UI_BaseAirplaneView {
    BOUND(Transform, trn_Lobby_Base_Camera, trn_ModelPos, trn_AirPlane_Pos, trn_ModelPos_Party, trn_MainTown_Plane);
    BOUND_LIST(Transform, m_lstPartyPosz, "trn_AirPlane_Pos_01..04");

public:
    static constexpr const char* kName = "UI_Main_Town_RTT";
    static UI_Main_Town_RTT* Load();

    void SetRenderSetting();
    void SetCameraRect();                                                                 // to the safe area
    void PartyFlyingClearPoint(Model_Airplane_Flying&, int32_t nPartyFlyingPointInfoIdx); // -1: it leaves

    Routine DoIdlePlayMain();    // a stunt whenever the idle gauge is full
    Routine DoIdlePlay();        // one stunt, and its reward
    Routine CheckWaitIdlePlay(); // lets a stunt end before the view goes

    std::vector<Ref<Model_Airplane_Flying>> m_lstModel_Airplanez;      // of the party, by slot
    std::map<int32_t, Ptr<_PCSimpleInfo>> m_dicParty_Model_AirplaneQz; // whose model has an action to play; -1: solo
    bool m_bEffectPlane_Party = false;

private:
    Routine Initialize() override;
    void DoMsg(const BasePacket*) override;
    void UpdateView_Main() override;
    void MSG_SM_K7_Msg_FormationPilotRefresh(const SM_K7_Msg_FormationPilotRefresh&);
    void MSG_Msg4Lobby_ChangePlane();
    void MSG_Msg4Client_Move_Lobby();
    void SetPlane4Party(const _PCSimpleInfo* pTheMember, FORMATION_ACTION); // null: all of them
    void Play(std::string szClip);
    Component* m_Light();

    static constexpr const char *kIdle = "Main_Airplane_Idle_Lobby", *kStunt = "Main_Airplane_Idle_Lobby_ViewMode0";
    Ref<ClipPlayer> m_PlaneAnim;
    std::string m_szClip; // that it was given last
    bool m_bIsActive = true;
};
}
