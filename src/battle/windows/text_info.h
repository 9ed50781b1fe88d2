// The texts over the battle: a number for each blow, and name plates for the units near the middle of the screen.
#pragma once
#include "battle/ref_map.h"
#include "core/values.h"
#include "ui/ui_base.h"

namespace _Preset {
struct _DmgInfo;
}

namespace KVR7 {
class UI_InGame_UnitName;
class Unit_Base;

class UI_InGame_TextInfo : public UI_Base {
public:
    static constexpr size_t UNITNAME_MAX_COUNT = 15;
    static UI_InGame_TextInfo* Instance() { return m_pInstance; }

    // One number, for as long as the routine runs; start it on the layer, which outlives the unit. bIsMainPlayer: it
    // is the player's side that was hit.
    Routine Do_InGame_ShowDamage(Ptr<_DmgInfo> The_DmgInfo, vec3 ThePos, bool bIsMainPlayer);
    static void ShowDamage(const Ptr<_DmgInfo>&, vec3 ThePos, bool bIsMainPlayer); // does so; nothing without a layer
    void AddUnitName(size_t nTheCnt);                                              // more plates
    void CheckUnitName();                                                          // hands them out

private:
    Routine Initialize() override;
    void DoMsg(const BasePacket*) override;
    void UpdateView_Main() override { CheckUnitName(); }
    static std::string KeyOf(const Unit_Base&);
    static inline Ref<UI_InGame_TextInfo> m_pInstance;
    RefMap<std::string, Unit_Base> m_dicUnitz;
    std::vector<Ref<UI_InGame_UnitName>> m_lstUnitNamez;
    Ref<Transform> m_trnMainPlayerTransform; // while he lives
};
}
