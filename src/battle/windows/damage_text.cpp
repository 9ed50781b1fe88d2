/*
 * Damage and healing appear as numbers that are projected from the world onto the screen again in
 * each LateUpdate. UI_InGame_DamageText keeps the fixed place of a blow, picks a free way up among
 * its neighbours and lets a tween lift it. Object_Damage_Text follows a transform instead, and the
 * end of its position tween sends it back to the pool. Both come from pools, so SetDamageText has
 * to replace what the last use left behind.
 */
#include "damage_text.h"
#include "app/spawn_pool_mgr.h"
#include "battle/world_to_ui.h"
#include "records/hero_messages.h"
#include "texts/battle.h"

namespace KVR7 {
WINDOW(UI_InGame_DamageText)

Routine UI_InGame_DamageText::Initialize() { // it fills no place, and is in use already
    m_bIsReady = true;
    co_return;
}

void UI_InGame_DamageText::DoMsg(const BasePacket* pThePacket) {
    // Numbers still in flight end here: without a position LateUpdate hides them until the next
    // SetDamageText.
    if (As<SM_VD_Msg_PlayerPositionChange>(pThePacket)) m_vPosition.reset();
}

void UI_InGame_DamageText::SetDamageText(bool bIsDamage, vec3 vThePos, int32_t nTheDamageHeal,
                                         ITEM_EQUIPPOS nTheWeaponType, bool bIsCritical, bool bIsMainPlayer) {
    constexpr Color Color_Normal{1, 1, 1, 1}, Color_Critical{1, 0, 0, 1}, Color_MainPlayer{1, 0.56f, 0, 1},
        Color_Miss{1, 0.89f, 0.35f, 1};
    m_vPosition = vThePos;
    m_nWeaponType = nTheWeaponType;
    localScale(kOne);
    // Zero outranks a critical blow: such a hit reads as missed, in the colour of a miss and at
    // size 26.
    const bool bMissed = nTheDamageHeal == 0;
    SetLabelText(lbl_DamageText, !bIsDamage    ? ""
                                 : bMissed     ? Lang(Say::Missed)
                                 : bIsCritical ? Lang(Say::CriticalBlow, nTheDamageHeal)
                                               : std::to_string(nTheDamageHeal));
    SetLabelText(lbl_HealingText, bIsDamage ? "" : Format("{0}", nTheDamageHeal));
    lbl_DamageText->fontSize = bIsCritical && !bMissed ? 36 : 26;
    lbl_DamageText->color = bMissed         ? Color_Miss
                            : bIsCritical   ? Color_Critical
                            : bIsMainPlayer ? Color_MainPlayer
                                            : Color_Normal;
    lbl_DamageText->effectColor = bIsCritical && !bMissed ? Color(1, 0.95f, 0.8f, 1) : Color(0.1f, 0.06f, 0.14f, 1);

    // Blows often land together, and fighters stand close: a number takes the emptiest way up.
    constexpr vec2 kWays[] = {{0, 96},   {-92, 96}, {92, 96},   {0, 136}, {-92, 136},
                              {92, 136}, {0, 176},  {-92, 176}, {92, 176}};
    // NumbersAt compares from this window's place on the screen, which would still be that of the
    // last blow without this call. Text and font size must be set by now too, as they decide the
    // printed size.
    LateUpdate(); // over whom it flies
    auto& rise = *trn_DamageText->GetGameObject().Get<TweenPosition>();
    // Among equally empty ways the first wins, so a lone number starts at (0, 96). If an equal
    // one, 60 wide, is there already, that way counts 1, while (-92, 96) lies 92 aside and counts
    // 0, so it is taken.
    rise.from = {*std::ranges::min_element(kWays, {}, [this](vec2 way) { return NumbersAt(way); }), 0};
    rise.to = rise.from + vec3(0, 74, 0);
    DoFx(trn_DamageText);
}

// That would be covered if this one were there.
int64_t UI_InGame_DamageText::NumbersAt(vec2 way) const {
    const vec3 place = transform()->LocalPosition() + vec3(way, 0);
    return std::ranges::count_if(transform()->Parent()->Children(), [&](Transform* pChild) {
        auto* pOther = pChild->GetGameObject().Get<UI_InGame_DamageText>();
        if (!pOther || pOther == this || !pOther->m_bIsShow) return false;
        const vec2 apart = glm::abs(pChild->LocalPosition() + pOther->trn_DamageText->LocalPosition() - place);
        // Half of both sizes together is the distance at which two centred boxes just touch.
        // Widths of 60 and 40 collide when less than 50 apart, provided the heights overlap as
        // well.
        const vec2 room = (lbl_DamageText->PrintedSize() + pOther->lbl_DamageText->PrintedSize()) * 0.5f;
        return apart.x < room.x && apart.y < room.y;
    });
}

vec2 UI_InGame_DamageText::OffsetOf(ITEM_EQUIPPOS nWeapon) {
    using enum ITEM_EQUIPPOS;
    // For hits at one place, the number of a cannon and that of a bomb end up 80 units apart
    // sideways and 30 in height.
    if (nWeapon == WEAPON_CANNON) return {40, 15};
    if (nWeapon == WEAPON_ROCKET || nWeapon == WEAPON_MISSILE) return {80, 30};
    if (nWeapon == WEAPON_AIRMINE || nWeapon == WEAPON_BOMB || nWeapon == WEAPON_TORPEDO) return {120, 45};
    return Int(nWeapon) == 9999 ? vec2(120, 145) : vec2(0);
}

void UI_InGame_DamageText::LateUpdate() {
    const auto point = m_vPosition ? ScreenPoint::Of(GetWorld(), *m_vPosition) : std::nullopt;
    // m_bIsShow can be true only when there is a point, and the next line relies on that.
    SetActive(trn_UIObj, m_bIsShow = point && point->InView(0.05f));
    if (m_bIsShow) PlaceOnScreen(GetTransform(), point->InUnits(GetWorld()) + OffsetOf(m_nWeaponType));
}

// -- The one that follows

Routine Object_Damage_Text::Initialize() {
    auto& object = trn_TweenObject->GetGameObject();
    // A tween that the template already has is reused, otherwise one is added. It stays disabled
    // until PopUp plays it, and old handlers are cleared so that they do not pile up.
    auto tween = [&]<class T>(T* pOwn, float fSeconds, vec3 from, vec3 to) -> T& {
        auto& t = pOwn ? *pOwn : object.Add<T>();
        t.duration = fSeconds;
        t.from = from;
        t.to = to;
        t.enabled = false;
        t.onFinished.Clear();
        return t;
    };
    tween(object.Get<TweenScale>(), 0.3f, vec3(0.03f), vec3(0.05f));
    // The longer of the two tweens, 0.4 seconds against 0.3, does the despawning, so the scaling
    // is over by then.
    tween(object.Get<TweenPosition>(), 0.4f, kZero, {0, 0.35f, 0}).onFinished.Set([this] {
        SpawnPoolMgr::DespawnItem(SpawnPoolMgr::m_szPoolName_InGame(), transform());
        m_trnTarget = nullptr;
    });
    co_await NextFrame();
    m_bIsReady = true;
}

void Object_Damage_Text::SetDamageText(Transform* trnTheTarget, int32_t nTheDamage) {
    m_trnTarget = trnTheTarget;
    m_nDamage = nTheDamage;
    // LateUpdate leaves the object alone until PopUp has waited for Initialize and rewound the
    // tweens.
    m_bIsShow = false;
    Restart("PopUp", PopUp());
}

Routine Object_Damage_Text::PopUp() {
    while (!m_bIsReady) co_await NextFrame();
    // After an earlier use the tweens stand at their end and have to be rewound to play again.
    for (auto* pTween : trn_TweenObject->GetGameObject().GetAll<UITweener>()) {
        pTween->PlayForward();
        pTween->ResetToBeginning();
    }
    co_await NextFrame();
    m_bIsShow = true;
}

void Object_Damage_Text::LateUpdate() {
    const auto point = m_bIsShow && m_trnTarget ? ScreenPoint::Of(GetWorld(), m_trnTarget->Position()) : std::nullopt;
    if (!point) return;
    SetActive(trn_TextLabel, point->InView(0.05f));
    point->Place(GetTransform());
    rotation(kNoRotation);
}
}
