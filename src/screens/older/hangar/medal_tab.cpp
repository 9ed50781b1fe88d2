/*
 * Shows the medals and lets the player wear one or take it off. A click on a list cell posts
 * _Msg4Client_Medal_Select; the tab stores that medal and redraws its two panels, the worn medal
 * in one and the chosen medal in the other. The buttons only send requests: the panels change when
 * SM_K7_Req_MedalEquip comes back. Cells and the panel of the chosen medal share MedalTint(), so a
 * medal the player lacks looks the same in both.
 */
#include "medal_tab.h"
#include "app/cool_time_mgr.h"
#include "app/k7dazi_mgr.h"
#include "app/messages/older_lobby.h"
#include "app/messages/windows.h"
#include "app/msg_mgr.h"
#include "records/item_messages.h"
#include "state/older_user_data.h"
#include "state/user_data.h"
#include "tables/items.h"
#include "texts/gear.h"
#include "texts/town.h"

namespace KVR7 {
WINDOW(UI_AirplaneStorage_Medal_ListItem)
WINDOW(UI_Medal_Panel)
WINDOW(UI_AirplaneStorage_Medal)

static Color MedalTint(const ItemInfo* pMedal) { // one that the player lacks is dull
    // Full color is also the answer when there is no medal or no user data yet; dull needs a known
    // medal that is missing from medalDic.
    auto* pMy = K7DAziMgr::pUserData();
    return !pMedal || !pMy || pMy->older->medalDic.contains(pMedal->nIdx) ? Color(1.f) : Color(0.58f, 0.31f, 0.01f, 1);
}

void UI_AirplaneStorage_Medal_ListItem::InitSetting() {
    SetButtonEvent(btn_Medal, [this] {
        Post<_Msg4Client_Medal_Select>([&](auto& msg) { msg.pAfter_ItemInfoz_Medal = m_pAfter_ItemInfoz_Medal; });
    });
}
void UI_AirplaneStorage_Medal_ListItem::UpdateView_Main() {
    auto* pRow = m_pAfter_ItemInfoz_Medal;
    // A cell without a medal hides itself, which is how surplus cells of the list disappear.
    if (!pRow) return Hide();
    SetTexture(txr_Medal_Icon, pRow->szIconName);
    txr_Medal_Icon->color = MedalTint(pRow);
    SetTexts({{lbl_Medal_Name, pRow->nName_Idx}});
}

std::string UI_Medal_Panel::EffectLines(const ItemInfo& medal) {
    const std::pair<float, int32_t> effects[] = {{medal.fEffect_Attack, Say::MedalAttack},
                                                 {medal.fEffect_Deffence, Say::MedalDefence},
                                                 {medal.fEffect_EXP, Say::MedalExperience},
                                                 {medal.fEffect_DropProbability, Say::MedalFinds},
                                                 {medal.fEffect_UpgradeProbability, Say::MedalForgeLuck},
                                                 {medal.fEffect_HP, Say::MedalLife},
                                                 {medal.fEffect_Ghem, Say::MedalGlimmer},
                                                 {medal.fEffect_Speed, Say::MedalPace},
                                                 {medal.fEffect_Turning, Say::MedalNimbleness},
                                                 {medal.fEffect_AttackRange, Say::MedalReach},
                                                 {medal.fEffect_SplashRange, Say::MedalSweep}};
    std::string szLines;
    // Effects are factors, and 1 means no change, so it gets no line. 1.25 becomes (1.25 - 1) *
    // 100 = 25, and 0.75 becomes -25.
    for (auto [fFactor, nTextIdx] : effects)
        if (fFactor != 1) szLines += Format("{0} : {1:#.##}\n", Lang(nTextIdx), (fFactor - 1) * 100);
    return szLines;
}
void UI_Medal_Panel::Set(int32_t nTheTitleIdx, const ItemInfo* pRow, const Color& tint) {
    // Every label and the icon are set even without a medal, with -1 or an empty text, so that
    // nothing of the previous medal stays.
    SetTexts({{lbl_Medal_Header_Title, nTheTitleIdx},
              {lbl_Medal_Name, pRow ? pRow->nName_Idx : -1},
              {lbl_Medal_Info, pRow ? pRow->nDesc_Idx : -1}});
    SetLabelText(lbl_Medal_Effect, pRow ? EffectLines(*pRow) : "");
    SetTexture(txr_Medal_Icon, pRow ? std::string_view(pRow->szIconName) : "");
    txr_Medal_Icon->color = tint;
}

void UI_AirplaneStorage_Medal::FrameWorkInit() {
    m_pFrameWork_Button_TypeB_Use->Set(Say::WearMedal, [this] {
        // The tick is asked for before the medal is tested, so a press with no medal chosen
        // registers as a tick but sends no request.
        if (DoubleButtonCheckMgr::AddButtonTick("OnCallback_FrameWork_Button_TypeB_Use") && m_pAfter_ItemInfoz_Medal)
            _MsgMgr::ReqMedalEquip(m_pAfter_ItemInfoz_Medal->nIdx, ITEM_EQUIPPOS::MEDAL);
    });
    m_pFrameWork_Button_TypeB_Unuse->Set(Say::TakeOff, [] {
        // Taking off uses the same request as wearing, with -1 in place of a medal and
        // NOT_EQUIPPED as the position.
        if (DoubleButtonCheckMgr::AddButtonTick("OnCallback_FrameWork_Button_TypeB_Unuse"))
            _MsgMgr::ReqMedalEquip(-1, ITEM_EQUIPPOS::NOT_EQUIPPED);
    });
}
void UI_AirplaneStorage_Medal::OnShow() { Post<_Msg4Client_Make_ScrollView>(); }
void UI_AirplaneStorage_Medal::DoMsg(const BasePacket* pThePacket) {
    if (As<SM_K7_Req_MedalEquip>(pThePacket)) m_bNeedRefresh = true;
    if (auto* p = As<_Msg4Client_Medal_Select>(pThePacket)) {
        m_pAfter_ItemInfoz_Medal = p->pAfter_ItemInfoz_Medal;
        m_bNeedRefresh = true;
    }
}
void UI_AirplaneStorage_Medal::UpdateView_Main() {
    auto* pMe = K7DAziMgr::pPCInfo();
    SetTexts({{lbl_Medal_List_Header, Say::MedalList}});
    // The worn medal is drawn in full color without asking MedalTint(). Without player data the
    // panel gets null and shows its title alone.
    m_pMedal_Panel_Equip->Set(Say::MedalWorn, MedalData(pMe ? pMe->equippedMedal() : nullptr).infoMedal, Color(1.f));
    m_pMedal_Panel_Select->Set(Say::ChooseAMedal, m_pAfter_ItemInfoz_Medal, MedalTint(m_pAfter_ItemInfoz_Medal));
}
}
