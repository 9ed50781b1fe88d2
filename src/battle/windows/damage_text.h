// Numbers that stay over a place of the battle while the camera moves.
#pragma once
#include "core/enums.h"
#include "ui/ui_base.h"

namespace KVR7 {

// That of one blow. Whoever takes it from its pool brings it back.
class UI_InGame_DamageText : public UI_Base {
    BOUND(Transform, trn_DamageText);
    BOUND(UILabel, lbl_DamageText, lbl_HealingText);

public:
    void SetDamageText(bool bIsDamage, vec3 vThePos, int32_t nTheDamageHeal, ITEM_EQUIPPOS nTheWeaponType,
                       bool bIsCritical, bool bIsMainPlayer);
    void LateUpdate() override;

private:
    Routine Initialize() override;
    void DoMsg(const BasePacket*) override;
    int64_t NumbersAt(vec2 way) const;
    static vec2 OffsetOf(ITEM_EQUIPPOS); // so that the numbers of several weapons do not cover each other
    std::optional<vec3> m_vPosition;     // none: the hero has left that place
    ITEM_EQUIPPOS m_nWeaponType{};
};

// One that follows an object, pops up, and goes back to the battle's pool by itself. Its template holds its text.
class Object_Damage_Text : public ScriptMatching {
    BOUND(Transform, trn_TweenObject, trn_TextLabel);

public:
    void SetDamageText(Transform* trnTheTarget, int32_t nTheDamage);
    int32_t m_nDamage = 0;
    bool m_bIsShow = false, m_bIsReady = false;
    void LateUpdate() override;

private:
    Routine Initialize() override;
    Routine PopUp();
    Ref<Transform> m_trnTarget;
};
}
