// What the player's hero and the copies of other players have in common: a battle record, a class that tells how they
// fight, four skills and three mercenaries.
#pragma once
#include "app/spawn_pool_mgr.h"
#include "unit_base.h"
#include <array>

namespace _Preset {
struct _EquippedItem;
struct SM_K7_Msg_SkillEffectAdd;
}

namespace KVR7 {
class Model_Airplane;
class Unit_Npc_Vehicle;

class Unit_Hero : public Unit_Base {
public:
    virtual void SetMissionPCInfo(const Ptr<_MissionPCInfo>&);
    Ptr<_MissionPCInfo> m_pMissionPCInfo() const override;
    Model_Airplane* m_pModel_Airplane() const;

    void LoadMercenary(); // those that are hired and not there yet; then all come to its side
    void ChangePositionMercenary();
    void ReleaseMercenary(int32_t nTheMercenarySlot);
    std::array<Ref<Unit_Npc_Vehicle>, 3> m_Mercenaryz; // by slot

    void AttackCheck(ITEM_EQUIPPOS TheEquipPos, bool bIsCritical);
    void DoAnimEvent_Attack(int32_t nTheintParameter) override;
    void DoMsg(const BasePacket*) override;

    int32_t m_nFinishPhase = -1;
    bool m_bSpawnPosSetting = false;
    bool m_bAttack1 = false, m_bAttack2 = false, m_bAttack3 = false; // air combat, as is the flag
    Ref<GameObject> m_goRVRFlag;

protected:
    struct Style { // of fighting
        double fCadence = 1.1;
        float fFarSpeed = 15;
        bool bUsesSkills = true;
        bool bAlwaysFaces = false; // its target, also while it runs
    };
    void Fight(Unit_Base& target, const Style&, const Transform* pPost); // from the post, or else it goes there
    virtual bool DoSkillAttack(Unit_Base& TheToUnit) = 0;                // false: none was ready
    void CastSkill(size_t nSlot, const SkillInfo&, Unit_Base& target);
    static ITEM_EQUIPPOS SkillPos(size_t nSlot) { return ITEM_EQUIPPOS(Int(ITEM_EQUIPPOS::SKILL1) + int32_t(nSlot)); }

    Routine SetUpFigure(std::string szNameFormat);
    Routine SpawnPositionSetting();
    void Enter(const std::string& szSpawnPosition, float fRadius, int32_t nPriority);
    bool IsMe(const Ptr<_MissionObjKey>&) const;
    bool IsMe(const Ptr<_MissionPCInfo>&) const;
    Ptr<_MissionPCInfo> FindMyReadyRecord(const BasePacket*) const; // in the answer that starts the battle
    Ptr<_MissionPCInfo> FindMyRespawnRecord(const BasePacket*) const;
    void ShowRVRFlag(std::optional<bool> bIsAxis); // none: neither side's

    virtual ENUM_POOL_TYPE GetPoolType() const = 0;
    std::string GetPoolName() const;
    virtual Ptr<_EquippedItem> GetEquipment() const; // that names its mercenaries
    virtual std::optional<vec3> GetMercenaryPlace(size_t nSlot) const = 0;
    virtual void OnMercenaryLoaded(Unit_Npc_Vehicle&) {}
    virtual void OnHit(const Ptr<_DmgInfo>&) = 0;
    virtual void OnSkillEffectDel(int32_t /*nInfoIdx*/) {}

    Ptr<_MissionPCInfo> _pMissionPCInfo;

private:
    void TakeHit(const Ptr<_DmgInfo>&);
    void MSG_SM_K7_Msg_SkillEffectAdd(const SM_K7_Msg_SkillEffectAdd&);
};
}
