/*
 * Fills a row of icon slots from the equipment of one fighter, anew whenever a player is set or
 * the in-game icon message arrives.
 */
#include "sub_options.h"
#include "app/debug_ex.h"
#include "app/messages/items.h"
#include "formulas/item_calc_origin.h"
#include "tables/infoz_mgr.h"
#include "tables/items.h"

namespace KVR7 {
WINDOW(UI_UserInfo_SubOpt_PVE)
WINDOW(UI_UserInfo_SubOpt_PVP)

UI_BaseSubOptRow::UI_BaseSubOptRow() = default;
UI_BaseSubOptRow::~UI_BaseSubOptRow() = default;
void UI_BaseSubOptRow::SetPlayer(const Ptr<_MissionPCInfo>& pThePlayer) {
    m_pPlayer = pThePlayer;
    SetViewState(bool(m_pPlayer));
    SetSubOptIconz();
}
void UI_BaseSubOptRow::DoMsg(const BasePacket* pThePacket) {
    if (As<_Msg4Client_InGameSubOptIcon>(pThePacket)) SetSubOptIconz();
}
void UI_BaseSubOptRow::SetSubOptIconz() {
    if (!m_pPlayer) return;
    auto icon = m_lstIconz.begin();
    // An option without a table entry is logged and takes no slot, so the icons stay side by side.
    // Options beyond the last slot are dropped, and slots left over are emptied below.
    for (int32_t nIdx : _MissionLib::ItemCalc_Origin::GetItemSubOptDistinctList(m_pPlayer->dicEquipped)) {
        auto* pOption = Sheet<ItemSubOptInfo>().Find(nIdx);
        if (!pOption) DebugEx::LogWarning("Log TempItemSubOptInfo == null [{0}]", nIdx);
        if (pOption && icon != m_lstIconz.end()) SetTexture(*icon++, pOption->szIconName);
    }
    while (icon != m_lstIconz.end()) SetTexture(*icon++, "");
}
}
