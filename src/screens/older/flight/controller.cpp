/*
 * Keeps the button panels and the camera drag in step with the hero's plane. For the full panel, a
 * message about the player's own live unit stores that unit and restarts ButtonSetting, which
 * waits for the airplane row and then fills m_dicEquipWeaponz. That list maps slots to weapons,
 * and both the redraw and the launcher lookups go through it, so they find nothing before it is
 * filled. The simpler panel sets up its two skill buttons once, while it initializes. The drag
 * panel posts finger movement and is switched on and off by the autoplay message.
 */
#include "controller.h"
#include "app/k7dazi_mgr.h"
#include "app/messages/battle.h"
#include "app/option_value_mgr.h"
#include "battle/older/launchers.h"
#include "battle/skills/skill_base.h"
#include "battle/units/unit_main_player.h"
#include "records/battle_room_messages.h"
#include "tables/airplanes.h"
#include "tables/skills.h"
#include "texts/battle.h"

namespace KVR7 {
WINDOW(UI_InGame_Controller)
WINDOW(UI_Controller)
WINDOW(UI_InGame_TouchPanel)

// -- Weapons

struct UI_InGame_Controller::Weapon {
    // A pointer to the flag in AirplaneInfo, so that one loop can test a different flag for each
    // row.
    bool AirplaneInfo::*bIsCarried;
    ITEM_EQUIPPOS nPos;
    const char *szIcon, *szCrosshair;
};

// In the order in which they take the slots.
auto UI_InGame_Controller::Weapons() -> std::span<const Weapon> {
    using enum ITEM_EQUIPPOS;
    // The table must be static, because m_dicEquipWeaponz keeps pointers to its rows.
    static constexpr Weapon kAll[] = {
        {&AirplaneInfo::bIsGun, WEAPON_GUN, "Vantor_Gun", ""},
        {&AirplaneInfo::bIsRocket, WEAPON_ROCKET, "Vantor_Rocket", "UI_Crosshair_SubWeapon_Rocket"},
        {&AirplaneInfo::bIsMissile, WEAPON_MISSILE, "Vantor_Missile", "UI_Crosshair_SubWeapon_Missile"},
        {&AirplaneInfo::bIsAirMine, WEAPON_AIRMINE, "Vantor_AirMine", "UI_Crosshair_SubWeapon_Mine"},
        {&AirplaneInfo::bIsBomb, WEAPON_BOMB, "Vantor_Bomb", "UI_Crosshair_SubWeapon_Bomb"},
        {&AirplaneInfo::bIsTorpedo, WEAPON_TORPEDO, "Vantor_Torpedo", "UI_Crosshair_SubWeapon_Torpedo"}};
    return kAll;
}

Launcher_Base* UI_InGame_Controller::LauncherAt(ITEM_EQUIPPOS nThePos) const {
    // A position counts only if its weapon is in the slot list, so the unit is not even asked
    // about weapons the plane does not carry.
    if (!m_pUnit_MainPlayer || std::ranges::count(m_dicEquipWeaponz, nThePos, &Weapon::nPos) == 0) return nullptr;
    return m_pUnit_MainPlayer->GetWeaponLauncherz(nThePos);
}
Launcher_Base* UI_InGame_Controller::LauncherIn(int32_t nTheSlot) const {
    // The cast turns a negative slot into a huge number, so -1 fails the same test as a slot past
    // the end.
    return size_t(nTheSlot) < m_dicEquipWeaponz.size() ? LauncherAt(m_dicEquipWeaponz[nTheSlot]->nPos) : nullptr;
}

int32_t UI_InGame_Controller::GetMagazineCnt(int32_t nTheSlot) {
    auto* pLauncher = LauncherIn(nTheSlot);
    if (!pLauncher) return 0;
    SetActive(m_dicGaugeBackz[WEAPON1], true);
    return pLauncher->m_nMagazineCnt();
}
// The suffix follows the launcher, not the table: the gun gives Vantor_Gun with a launcher and
// Vantor_Gun_Disabled without one. A position that has no row gives an empty name.
std::string UI_InGame_Controller::GetButtonIconName(ITEM_EQUIPPOS nThePos) const {
    for (auto& weapon : Weapons())
        if (weapon.nPos == nThePos) return std::string(weapon.szIcon) + (LauncherAt(nThePos) ? "" : "_Disabled");
    return {};
}
std::string UI_InGame_Controller::GetCrosshairIconName(int32_t nTheSlot) const {
    // A launcher is found only for a slot inside the list, so the index that follows is within
    // bounds. The gun has no crosshair name either, so an empty result does not prove that the
    // slot is empty.
    return LauncherIn(nTheSlot) ? m_dicEquipWeaponz[nTheSlot]->szCrosshair : "";
}

// -- Buttons

void UI_InGame_Controller::InitSetting() {
    for (int32_t n = 0; n < BUTTON_COUNT; ++n) {
        SetTexture(m_dicGaugeValuez[n], n == SKILL1 || n == SKILL2 ? "TouchButton_Gauge_skill" : "TouchButton_Gauge");
        SetTexture(m_dicGaugeBackz[n], "TouchButton_Frame");
    }
    SetTexture(txr_Button_Icon8, "Vantor_Gun");
    SetTexture(txr_Gauge_Back8, "TouchButton_Frame");
    SetTexture(txr_Gauge_Value8, "TouchButton_Gauge");
    // ButtonSetting never touches the boost button, so its state and icon are set here.
    SetButtonActive(BOOST, true);
    SetTexture(m_dicButtonIconz[BOOST], "Vantor_Boost");
}

void UI_InGame_Controller::OnShow() {
    SetUIPos_PC_Mobile();
    RedrawEveryFrame();
}

void UI_InGame_Controller::SetUIPos_PC_Mobile() {
    // One key for each Button, in the order of the enum; a new button needs its entry here too.
    constexpr int32_t kKeys[] = {Say::FirstKey,  Say::SecondKey, Say::ThirdKey, Say::StatAttack,
                                 Say::FourthKey, Say::StatLife,  Say::ThirdKey};
    for (int32_t n = 0; n < BUTTON_COUNT; ++n) {
        m_lstKeyz[n]->text = Lang(kKeys[n]);
        SetActive(m_lstKeyz[n], false);
        // The anchors begin with button 1, hence n - 1: BOOST is 3 and takes anchor 2. WEAPON0 has
        // no anchor and stays where it is.
        if (n != WEAPON0) m_dicButtonUIz[n]->SetLocalPosition(m_lstAnchorz[n - 1]->LocalPosition());
    }
    SetActive(trn_Controller, true);
    SetActive(m_dicButtonUIz[WEAPON0], true);
    SetActive(trn_Button_Frame8, false);
}

void UI_InGame_Controller::SetGaugeValue(int32_t nTheIdx, float fTheValue) {
    if (!IsButton(nTheIdx)) return;
    m_dicGaugeValuez[nTheIdx]->fillAmount = fTheValue;
    RefreshUI(true);
}
void UI_InGame_Controller::SetButtonLabel(int32_t nTheIdx, const std::string& szTheText) {
    if (!IsButton(nTheIdx)) return;
    SetLabelText(m_dicLabelz[nTheIdx], szTheText);
    RefreshUI(true);
}
void UI_InGame_Controller::SetButtonTexture(int32_t nTheIdx, const std::string& szTextureName) {
    if (!IsButton(nTheIdx)) return;
    SetTexture(m_dicButtonIconz[nTheIdx], szTextureName);
    RefreshUI(true);
}
void UI_InGame_Controller::SetButtonActive(int32_t nTheIdx, bool bTheActive) {
    // Both the button and its frame are switched, while ButtonSetting switches the button without
    // its frame.
    if (!IsButton(nTheIdx)) return;
    SetActive(m_dicButtonz[nTheIdx], bTheActive);
    SetActive(m_dicButtonUIz[nTheIdx], bTheActive);
}

void UI_InGame_Controller::DoMsg(const BasePacket* pThePacket) {
    // Units of other pilots also report their state; only the player's own, while it lives, may
    // become the hero.
    if (auto* p = As<_Msg4Client_InGame_UnitState>(pThePacket);
        p && p->bIsLive && p->nPilotIdx() == K7DAziMgr::GetMyPilotIdx()) {
        // The cast gives null for a unit of another type, and ButtonSetting then keeps waiting.
        m_pUnit_MainPlayer = dynamic_cast<Unit_MainPlayer*>(p->pUnit.get());
        Restart("UI_InGame_Controller.ButtonSetting", ButtonSetting());
        Show();
    }
    if (auto* p = As<_Msg4Client_InGame_MainPlayerHp>(pThePacket)) {
        // Under autoplay a change of hit points does not show the panel, and the stick stays off.
        if (!m_bDoAutoPlay && p->nNowHp > 0)
            Show();
        else
            SetActive(trn_TouchStickControl, !m_bDoAutoPlay);
    }
    if (auto* p = As<_Msg4Client_InGame_MainPlayer_AutoPlay>(pThePacket)) {
        // Kept for later, since the hit point message does not carry it.
        m_bDoAutoPlay = p->bDoAuto;
        SetActive(trn_TouchStickControl, !m_bDoAutoPlay);
    }
    if (auto* p = As<_Msg4Client_CoolTime>(pThePacket)) m_bCooling = p->CoolTimeTest;
}

Routine UI_InGame_Controller::ButtonSetting() {
    while (!m_bIsReady || !m_pUnit_MainPlayer || !m_pUnit_MainPlayer->m_pAirplaneInfo()) co_await NextFrame();
    // Taken only after the wait, which has made sure that the unit and its airplane row exist.
    auto& hero = *m_pUnit_MainPlayer;
    m_pAirplaneInfo = hero.m_pAirplaneInfo();
    // The routine runs again for each new unit, so the old slots must go. Weapons the plane lacks
    // leave no gap: with a gun, a missile and a bomb, slots 0, 1 and 2 hold them in that order.
    m_dicEquipWeaponz.clear();
    for (auto& weapon : Weapons())
        if (m_pAirplaneInfo->*weapon.bIsCarried) m_dicEquipWeaponz.push_back(&weapon);

    // WEAPON0 and BOMB_MODE are left out of the gauge switch, so their gauge roots keep the state
    // they had.
    auto set = [this](Button n, bool bIsThere, std::string_view szIcon) {
        SetActive(m_dicButtonz[n], bIsThere);
        if (n != WEAPON0 && n != BOMB_MODE) SetActive(m_lstGaugeRootz[n], bIsThere);
        SetTexture(m_dicButtonIconz[n], szIcon);
    };
    // An empty slot shows what a plane of its kind would carry there.
    auto setWeapon = [&](Button n, const char* szOfBomber, const char* szOfAWACS, const char* szOfOthers) {
        // A bomber with only a gun has a list of size 1, so WEAPON1 and WEAPON2 fall through to
        // the disabled bomb and torpedo icons.
        if (size_t(n) < m_dicEquipWeaponz.size()) return set(n, true, GetButtonIconName(m_dicEquipWeaponz[n]->nPos));
        set(n, false, hero.IsBomber() ? szOfBomber : hero.IsAWACS() ? szOfAWACS : szOfOthers);
    };
    // Without a skill the button is switched off and gets the disabled icon.
    auto setSkill = [&](Button n, const SkillInfo* pSkill) {
        set(n, pSkill, pSkill ? std::string(pSkill->szSkillIconName) : "Vantor_Skill_Disabled");
    };
    setWeapon(WEAPON0, "", "", "");
    setWeapon(WEAPON1, "Vantor_Bomb_Disabled", "Vantor_Missile_Disabled", "Vantor_Rocket_Disabled");
    setWeapon(WEAPON2, "Vantor_Torpedo_Disabled", "Vantor_AirMine_Disabled", "Vantor_Rocket_Disabled");
    setSkill(SKILL1, hero.GetEquippedSkillInfo(ITEM_EQUIPPOS::SKILL1));
    setSkill(SKILL2, hero.GetEquippedSkillInfo(ITEM_EQUIPPOS::SKILL2));
    set(BOMB_MODE, m_pAirplaneInfo->bIsBomb, hero.IsBomber() ? "Vantor_BombMode" : "Vantor_BombMode_Disabled");
}

void UI_InGame_Controller::UpdateView_Main() {
    // Until ButtonSetting has filled the list nothing is drawn, the skills included.
    if (m_dicEquipWeaponz.empty() || !m_pUnit_MainPlayer) return;
    // Slot 0 is passed over; its label and gauge are not updated here.
    for (Button n : {WEAPON1, WEAPON2}) {
        auto* pLauncher = LauncherIn(n);
        if (!pLauncher) continue;
        SetActive(m_dicGaugeBackz[n], true);
        SetLabelText(m_dicLabelz[n], pLauncher->m_nMagazineCnt());
        m_dicGaugeValuez[n]->fillAmount = pLauncher->fCooling();
    }
    auto* pSkills = m_pUnit_MainPlayer->m_pSkill_MainPlayer();
    // The weapons are already drawn by now, so a hero without this object loses only the skill
    // display.
    if (!pSkills) return;
    if (m_bCooling) pSkills->m_bCoolingRemove4Test = true;
    ShowSkill(SKILL1, ITEM_EQUIPPOS::SKILL1, pSkills->fSkill1_CoolTime(), pSkills->fSkill1_CoolTimer());
    ShowSkill(SKILL2, ITEM_EQUIPPOS::SKILL2, pSkills->fSkill2_CoolTime(), pSkills->fSkill2_CoolTimer());
}

void UI_InGame_Controller::ShowSkill(Button n, ITEM_EQUIPPOS nThePos, float fShareLeft, float fSecondsLeft) {
    // The fraction is cut off: 12.7 seconds read as 12, and 0.9 reads as 0, which already counts
    // as ready.
    const auto nSeconds = int32_t(fSecondsLeft);
    // While IsSlotOn holds, the gauge stands full whatever share of the cooldown is left.
    m_dicGaugeValuez[n]->fillAmount = m_pUnit_MainPlayer->m_pSkill_MainPlayer()->IsSlotOn(nThePos) ? 1 : fShareLeft;
    SetLabelText(m_dicLabelz[n], nSeconds);
    SetActive(m_lstGaugeRootz[n], nSeconds > 0);
    // The list holds effects for the two skills alone, so SKILL1 maps to 0 and SKILL2 to 1.
    SetActive(m_lstReadyEffectz[n - SKILL1], nSeconds < 1);
}

// -- The simpler panel

Routine UI_Controller::Initialize() {
    while (!Unit_MainPlayer::Instance() || !Unit_MainPlayer::Instance()->m_bIsReady) co_await NextFrame();
    // Counting starts at 4 because the skills sit on buttons 4 and 5, the two that SetSkillIcon
    // knows.
    for (int32_t nButton = 4; auto nPos : {ITEM_EQUIPPOS::SKILL1, ITEM_EQUIPPOS::SKILL2}) {
        auto pItem = Unit_MainPlayer::Instance()->GetEquipped_SkillItemInfo(nPos);
        // The item alone decides whether the button is on; if its skill row is missing, the button
        // stays on without a new icon and the error is logged.
        SetButtonActive(nButton, bool(pItem));
        if (auto* pSkill = pItem ? Sheet<SkillInfo>().Find(pItem->nInfoIdx) : nullptr)
            SetSkillIcon(nButton, pSkill->szSkillIconName);
        else if (pItem)
            DebugEx::LogError("Err~~!! m_dicSkillInfoz == null Idx : {0}", pItem->nInfoIdx);
        // Counted up for an empty slot as well, so the second skill keeps button 5.
        ++nButton;
    }
    m_bDoAutoPlay = false;
    m_bUseControl = OptionValueMgr::bControlJoyStick();
    co_await UI_Base::Initialize();
}

void UI_Controller::SetButtonActive(int32_t nTheIdx, bool bTheActive) {
    if (IsButton(nTheIdx)) SetActive(trnButtonz[nTheIdx], bTheActive);
}
void UI_Controller::SetSkillIcon(int32_t nTheIdx, std::string_view strSkillIcon) {
    // Only these two icons are bound; other indices change nothing.
    if (nTheIdx == 4) SetTexture(txr_Button4, strSkillIcon);
    if (nTheIdx == 5) SetTexture(txr_Button5, strSkillIcon);
}

void UI_Controller::DoMsg(const BasePacket* pThePacket) {
    if (auto* p = As<_Msg4Client_InGame_MainPlayerHp>(pThePacket)) SetViewState(p->nNowHp > 0 && !m_bDoAutoPlay);
    if (auto* p = As<_Msg4Client_InGame_MainPlayer_AutoPlay>(pThePacket)) {
        m_bDoAutoPlay = p->bDoAuto;
        SetViewState(!m_bDoAutoPlay);
    }
}

// -- Dragging

void UI_InGame_TouchPanel::DoMsg(const BasePacket* pThePacket) {
    if (auto* p = As<_Msg4Client_InGame_MainPlayer_AutoPlay>(pThePacket)) SetActive(trn_TouchPanel, p->bDoAuto);
}
void UI_InGame_TouchPanel::OnShow() {
    Every(0, [this] { FollowFinger(); });
}

// Each message carries the whole way from where the finger came down, so a finger that rests keeps the camera turning.
void UI_InGame_TouchPanel::FollowFinger() {
    constexpr float kLeastWay = 0.1f;
    auto& screen = Screen::Of(GetWorld());
    if (!screen.Held()) {
        // The exchange lets only the first frame after a release add the drag to the totals. Drags
        // of 3 and then -1 along x leave m_fDirection_X at 2.
        if (!std::exchange(m_bTouched, false)) return;
        m_fDirection_X += m_vLastPosition.x - m_vPrePosition.x;
        m_fDirection_Y += m_vLastPosition.y - m_vPrePosition.y;
        return;
    }
    auto& area = trn_TouchPanel->GetGameObject();
    auto* pCamera = UICamera::ForLayer(GetWorld(), area.layer);
    // Tested anew each frame, so a finger that slides off the box ends its drag without adding to
    // the totals. A missing camera also gives false, which keeps the code below from using it.
    const bool bWasTouched =
        std::exchange(m_bTouched, pCamera && area.Get<UIBoxCollider>()->Contains(screen.Pointer()));
    if (!m_bTouched) return;
    m_vLastPosition = pCamera->ToWorld(screen.Pointer());
    // On the first frame both ends are the same point, so the way is zero and nothing is posted.
    if (!bWasTouched) m_vPrePosition = m_vLastPosition;
    if (const vec3 way = m_vLastPosition - m_vPrePosition; glm::length(way) > kLeastWay)
        Post<_Msg4Client_InGame_TouchDrag>([&](auto& msg) {
            msg.fDirection_X = way.x;
            msg.fDirection_Y = way.y;
        });
}
}
