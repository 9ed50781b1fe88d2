// Everything the game can ask for. The rules of growth, shop, dungeons and the arena answer here, as a server would:
// with a result code, and with messages that tell what has changed. The battle host answers requests about battles.
//
// A rule checks everything, then changes everything, then reports; a refused one changes nothing.
//
// Requests that no server answers any more have no function of their own: Send<CM_K7_Req_FleetList>() builds any.
#pragma once
#include "battle_rules/linker.h"
#include "event_handler.h"
#include "fast_req_blocker.h"
#include "save_cipher.h"
#include "state/data.h"
#include "state/user_data.h"
#include "web_client.h"

namespace InfozLib {
struct IAP4CashInfo;
}

namespace Link {

class Request final : public RequestBase {
public:
    Request(IEventHandler&, _MissionLib::Linker& host, Data&, const ServiceSettings&);
    Request(const Request&) = delete;

    // -- request.cpp: how messages travel ------------------------------------------------------------------------
    void SendMsg(const Ptr<BasePacket>&);       // to the battle host, if it is one for it; others are only logged
    void SendToLogic(Ptr<BasePacket>) override; // to the game, as if a server had sent it
    template <class M> void Send(auto fill) {
        auto msg = Make<M>();
        fill(*msg);
        SendMsg(msg);
    }
    template <class M> void Send() { SendMsg(Make<M>()); }
    void OnTimer(); // each frame
    void SetMyVersion(int32_t nTheVersion);
    bool m_bIsMissionSoloPlay = false; // the battle has no server

    // Battles, by the id of their room
    void ReqIntroMissionStart();
    void ReqIntroMissionEnd();
    void ReqMissionPCInfoRefresh2MissionLib(const Ptr<_MissionPCInfo>&) override;
    void ReqHit(const Text& szTheRoom_id, const List<Ptr<_HitInfo>>&);
    void ReqSkillUse(const Text& szTheRoom_id, int32_t nTheSkillInfoIdx, const List<Ptr<_MissionObjKey>>& targetz);
    void ReqSkillEffectPassiveStop(const Text& szTheRoom_id, int32_t nTheSkillEffectIdx);

    // -- request_growth.cpp: equipment, skills, the guardian, potions --------------------------------------------
    ERRCODE ReqVDLItemEquip(int64_t nTheDBIdx, ITEM_EQUIPPOS);
    ERRCODE ReqVDLItemEquip(int64_t nTheDBIdx); // where things of its kind go
    void ReqVDLItemFastEquip();                 // the best of everything
    ERRCODE ReqVDLItemDisassemble(const List<int64_t>& nTheDBIdxz, int32_t& nOutMaterialCnt);
    ERRCODE ReqVDLEquipSlotUpgrade(ITEM_EQUIPPOS);
    ERRCODE ReqVDLEquipSlotUpgradeAll(); // each slot once
    ERRCODE ReqVDLEquipSlotBuildUp(ITEM_EQUIPPOS);
    ERRCODE ReqInventoryExtend();
    ERRCODE ReqVDLSkillUpgrade(int64_t nTheDBIdx, SkillData& OutSkill);
    void ReqSkillUpgrade(int64_t nTheDBIdx); // answers with a message
    ERRCODE ReqSkillEquip(int64_t nTheDBIdx, ITEM_EQUIPPOS);
    ERRCODE ReqVDLGuardianUpgrade();
    ERRCODE ReqVDLGuardianEquip(int64_t nTheDBIdx);
    void ReqVDLPotionUse() override; // heals; answers only if it could
    ERRCODE ReqVDLExpPotionUse();
    ERRCODE ReqVDLAtkBuffPotionUse();
    void ReqVDLAutoPostionSetting(bool bIsOn, int32_t nTheHPPercent);
    void ReqVDLAutoExpPostionSetting(bool bIsOn);
    void ReqVDLAutoAtkBuffPostionSetting(bool bIsOn);
    void ReqVDLAutoMercenaryRespawnSetting(bool bIsOn);

    // -- request_mercenaries.cpp: each by its row ----------------------------------------------------------------
    ERRCODE ReqVDLMercenaryEquip(int32_t nTheInfoIdx, ITEM_EQUIPPOS); // NOT_EQUIPPED takes it off
    ERRCODE ReqVDLMercenarySlotBuy();
    ERRCODE ReqVDLMercenaryUpgarde(int32_t nTheInfoIdx);      // a star more
    ERRCODE ReqVDLMercenaryExpUpItemUse(int32_t nTheInfoIdx); // a level more
    ERRCODE ReqVDLMercenarySkillLevelUp(int32_t nTheInfoIdx, int32_t nTheSlot);
    ERRCODE ReqVDLMercenarySkillInit(int32_t nTheInfoIdx); // gives back what the levels have cost
    ERRCODE ReqVDLMercenarySkillSlotBuy(int32_t nTheInfoIdx);

    // -- request_save.cpp: signing in, heroes, the save on the device and in the cloud ---------------------------
    // The save of this login, from its image; none at all is an empty one. FAIL: the image can't be read, or is somebody
    // else's. The game then goes on with an empty save, and keeps the image (see IEventHandler::OnSaveRefused).
    ERRCODE ReqVDLSaveDataLoad(const Text& strTheAppName, const Text& strTheChannelName, const Text& strTheLoginKey,
                               const Bytes& image, Ptr<_VDL_SaveFileData>& OutSave);
    ERRCODE ReqVDLSelectCharacter(const Ptr<_VDL_SaveData>&);
    ERRCODE ReqVDLMakeCharacter(const Text& szTheNickName, int32_t nTheCharacterIdx);
    void ReqVDLGetPilotIdx() override;
    ERRCODE ReqNickNameChange(const Text& szTheNickName);
    void LocalSave() override;
    void SaveDataWrite(); // at once: when the game pauses or ends
    void ReqVDLAutoSaveSetting(bool bIsOn);

private:
    template <class M> void Answer(ERRCODE nErrCode, auto fill) {
        auto msg = Make<M>();
        msg->nErrCode = nErrCode;
        fill(*msg);
        SendToLogic(msg);
    }
    template <class M> void Answer(ERRCODE nErrCode) {
        Answer<M>(nErrCode, [](M&) {});
    }
    ERRCODE UpgradeSlot(ITEM_EQUIPPOS);
    ERRCODE UpgradeSlots(const std::vector<ITEM_EQUIPPOS>&);
    ERRCODE UseTimedPotion(VDL_UINOTI_POS, int32_t nTheItemInfoIdx, int64_t& nEndEpoch);
    void OnTimer_AutoPotion();
    void SetLogin(_PCInfo&) const;
    Ptr<_VDL_SaveFileData> ReadSave(ByteView json) const;

    IEventHandler& evt;
    _MissionLib::Linker& host;
    Data& data;
    UserData& my;
    const ServiceSettings settings;
    WebClient web;
    FastReqBlocker blocker;

    std::optional<SaveCipher> m_cipher; // of this login
    Timer m_saveTimer, m_autoPotionTimer;
    bool m_bSaveWaits = false;
    bool m_bSaveBlocked = false; // a save from the cloud was adopted: until a hero is chosen, ours must not replace it
};
}
