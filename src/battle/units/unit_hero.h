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
    Unit_Npc_Vehicle* GetMercenary(ITEM_EQUIPPOS) const;

    void AttackCheck(ITEM_EQUIPPOS TheEquipPos, bool bIsCritical);
    void DoAnimEvent_Attack(int32_t nTheintParameter) override;
    void DoAnimEvent_FX(int32_t) override;
    void DoMsg(const BasePacket*) override;

    int32_t m_nFinishPhase = -1;
    bool m_bSpawnPosSetting = false;
    bool m_bAttack1 = false, m_bAttack2 = false, m_bAttack3 = false; // air combat, as is the flag
    Ref<GameObject> m_goRVRFlag;

protected:
    // -- Coming to the battle
    virtual ENUM_POOL_TYPE GetPoolType() const = 0;
    std::string GetPoolName() const;
    Routine SetUpFigure(std::string szNameFormat);
    Routine SpawnPositionSetting();
    void PlaceAtSpawnPoint(const std::string& szSpawnPosition);
    void Enter(const std::string& szSpawnPosition, float fRadius, int32_t nPriority);

    // -- Fighting
    struct Style {
        double fCadence = 1.1; // seconds between two attacks
        float fFarSpeed = 15;  // 0: it never hurries
        bool bUsesSkills = true, bUsesWeapon = true;
        bool bAlwaysFaces = false; // its target, also while it runs
        bool bStopsWithoutTarget = false;
    };
    void Fight(Unit_Base* pTarget, const Style&, const Transform* pPost); // without a post it goes to its target
    static bool IsWizard(VDL_CHARACTER_CLASS);                            // all others fight as warriors
    virtual bool DoSkillAttack(Unit_Base& TheToUnit) = 0;                 // false: none was ready
    void CastSkill(size_t nSlot, const SkillInfo&, Unit_Base& target);
    static constexpr size_t kSkillSlots = 4;
    static ITEM_EQUIPPOS SkillPos(size_t nSlot) { return ITEM_EQUIPPOS(Int(ITEM_EQUIPPOS::SKILL1) + int32_t(nSlot)); }
    static void ShakeCamera();
    void ShowRVRFlag(std::optional<NATION>); // none: it does not hold it

    // -- Mercenaries
    virtual Ptr<_EquippedItem> GetEquipment() const;
    virtual std::vector<Ref<Unit_Base>>* GetMercenaryList() = 0; // in which the others look for targets
    virtual std::optional<vec3> GetMercenaryPlace(size_t nSlot) const = 0;
    virtual bool IsMercenaryDown(ITEM_EQUIPPOS) const { return false; } // it waits for the room to bring it back
    virtual void OnMercenaryLoaded(Unit_Npc_Vehicle&) {}

    // -- What the room says
    bool IsMe(const Ptr<_MissionObjKey>&) const;
    bool IsMe(const Ptr<_MissionPCInfo>&) const;
    virtual void OnHit(const _DmgInfo&) {} // after it was applied
    virtual void OnSkillEffectDel(int32_t /*nInfoIdx*/) {}

    Ptr<_MissionPCInfo> _pMissionPCInfo;

private:
    void TakeHit(const Ptr<_DmgInfo>&);
    void MSG_SM_K7_Msg_SkillEffectAdd(const SM_K7_Msg_SkillEffectAdd&);
};
}
