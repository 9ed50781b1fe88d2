#include "medal_tab.h"
#include "app/cool_time_mgr.h"
#include "app/k7dazi_mgr.h"
#include "app/messages/lobby.h"
#include "app/messages/windows.h"
#include "app/msg_mgr.h"
#include "records/item_messages.h"
#include "state/user_data.h"
#include "tables/items.h"

namespace KVR7 {
WINDOW(UI_AirplaneStorage_Medal_ListItem)
WINDOW(UI_Medal_Panel)
WINDOW(UI_AirplaneStorage_Medal)

static Color MedalTint(const ItemInfo* pMedal) { // one that the player lacks is dull
    auto* pMy = K7DAziMgr::pUserData();
    return !pMedal || !pMy || pMy->medalDic.contains(pMedal->nIdx) ? Color(1.f) : Color(0.58f, 0.31f, 0.01f, 1);
}

void UI_AirplaneStorage_Medal_ListItem::InitSetting() {
    SetButtonEvent(btn_Medal, [this] {
        Post<_Msg4Client_Medal_Select>([&](auto& msg) { msg.pAfter_ItemInfoz_Medal = m_pAfter_ItemInfoz_Medal; });
    });
}
void UI_AirplaneStorage_Medal_ListItem::UpdateView_Main() {
    auto* pRow = m_pAfter_ItemInfoz_Medal;
    if (!pRow) return Hide();
    SetTexture(txr_Medal_Icon, pRow->szIconName);
    txr_Medal_Icon->color = MedalTint(pRow);
    SetTexts({{lbl_Medal_Name, pRow->nName_Idx}});
}

std::string UI_Medal_Panel::EffectLines(const ItemInfo& medal) {
    const std::pair<float, int32_t> effects[] = {{medal.fEffect_Attack, 1006031},
                                                 {medal.fEffect_Deffence, 1006032},
                                                 {medal.fEffect_EXP, 1006033},
                                                 {medal.fEffect_DropProbability, 1006034},
                                                 {medal.fEffect_UpgradeProbability, 1006041},
                                                 {medal.fEffect_HP, 1006035},
                                                 {medal.fEffect_Ghem, 1006036},
                                                 {medal.fEffect_Speed, 1006037},
                                                 {medal.fEffect_Turning, 1006038},
                                                 {medal.fEffect_AttackRange, 1006039},
                                                 {medal.fEffect_SplashRange, 1006040}};
    std::string szLines;
    for (auto [fFactor, nTextIdx] : effects)
        if (fFactor != 1) szLines += Format("{0} : {1:#.##}\n", Lang(nTextIdx), (fFactor - 1) * 100);
    return szLines;
}
void UI_Medal_Panel::Set(int32_t nTheTitleIdx, const ItemInfo* pRow, const Color& tint) {
    SetTexts({{lbl_Medal_Header_Title, nTheTitleIdx},
              {lbl_Medal_Name, pRow ? pRow->nName_Idx : -1},
              {lbl_Medal_Info, pRow ? pRow->nDesc_Idx : -1}});
    SetLabelText(lbl_Medal_Effect, pRow ? EffectLines(*pRow) : "");
    SetTexture(txr_Medal_Icon, pRow ? std::string_view(pRow->szIconName) : "");
    txr_Medal_Icon->color = tint;
}

void UI_AirplaneStorage_Medal::FrameWorkInit() {
    m_pFrameWork_Button_TypeB_Use->Set(1008000, [this] {
        if (DoubleButtonCheckMgr::AddButtonTick("OnCallback_FrameWork_Button_TypeB_Use") && m_pAfter_ItemInfoz_Medal)
            _MsgMgr::ReqMedalEquip(m_pAfter_ItemInfoz_Medal->nIdx, ITEM_EQUIPPOS::MEDAL);
    });
    m_pFrameWork_Button_TypeB_Unuse->Set(1008001, [] {
        if (DoubleButtonCheckMgr::AddButtonTick("OnCallback_FrameWork_Button_TypeB_Unuse"))
            _MsgMgr::ReqMedalEquip(-1, ITEM_EQUIPPOS::NOT_EQUIPPED);
    });
}
void UI_AirplaneStorage_Medal::OnShow() { Post<_Msg4Client_Make_ScrollView>(); }
void UI_AirplaneStorage_Medal::DoMsg(const BasePacket* pThePacket) {
    if (As<SM_K7_Req_MedalEquip>(pThePacket)) m_bNeedRefresh = true;
    if (auto* p = As<_Msg4Client_Medal_Select>(pThePacket))
        m_pAfter_ItemInfoz_Medal = p->pAfter_ItemInfoz_Medal, m_bNeedRefresh = true;
}
void UI_AirplaneStorage_Medal::UpdateView_Main() {
    auto* pMe = K7DAziMgr::pPCInfo();
    SetTexts({{lbl_Medal_List_Header, 1006030}});
    m_pMedal_Panel_Equip->Set(1000147, MedalData(pMe ? pMe->equippedMedal() : nullptr).infoMedal, Color(1.f));
    m_pMedal_Panel_Select->Set(1000148, m_pAfter_ItemInfoz_Medal, MedalTint(m_pAfter_ItemInfoz_Medal));
}
}
