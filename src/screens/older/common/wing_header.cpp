/*
 * Draws either of two guild records as the same header. Both SetWing calls keep the basic record
 * and redraw at once; the fuller one also brings the guild's points, and without those the graph
 * is hidden. A null guild shows level 0 and 0/0 members.
 */
#include "wing_header.h"
#include "tables/guild.h"
#include "tables/infoz_mgr.h"
#include "tables/items.h"
#include "texts/guild.h"

namespace KVR7 {
WINDOW(UI_WingHeader)

std::string WingMarkIcon(int32_t nTheMarkIdx) {
    auto* pMark = Sheet<ItemInfo>().Find(nTheMarkIdx);
    return pMark ? std::string(pMark->szIconName) : "";
}

void UI_WingHeader::SetWing(const Ptr<_FleetInfo>& pTheWing) {
    m_pWing = pTheWing ? pTheWing->_fleetInfo : nullptr;
    m_nFleetPoint = pTheWing ? pTheWing->fleetPointInfo().nFleetPoint : 0;
    UpdateView_Main();
}
void UI_WingHeader::SetWing(const Ptr<_FleetBaseInfo>& pTheWing) {
    m_pWing = pTheWing;
    // Unknown is not zero: no value hides the graph, while 0 shows it with the gauge empty.
    m_nFleetPoint.reset();
    UpdateView_Main();
}

void UI_WingHeader::UpdateView_Main() {
    const _FleetBaseInfo* p = m_pWing.get();
    const int32_t nLevel = p ? p->nLevel : 0;
    // The member limit and the points needed both come from the row of the present level; without
    // a row both count as 0.
    auto* pLevel = p ? Sheet<GuildUpgrade>().Find(nLevel) : nullptr;
    SetTexture(txr_Wing_Insignia_Texture, p ? WingMarkIcon(p->nMarkIdx) : "");
    SetPlainText(lbl_Wing_Title_Name, p ? p->szName : Text());
    SetLabelText(lbl_Wing_Level_Text,
                 m_szLevelFormat ? Format(m_szLevelFormat, nLevel) : Lang(Say::GuildLevelNumber, nLevel));
    SetLabelText(lbl_Wing_Title_Population,
                 Format("{0}/{1}", p ? p->nNowMemberCnt : 0, pLevel ? pLevel->nMemberMaxCnt : 0));
    SetActive(trn_Wing_Graph, m_nFleetPoint.has_value());
    if (!m_nFleetPoint) return;
    SetLabelText(lbl_Wing_Level_Point, Format("{0} {1}", Amount(*m_nFleetPoint), Lang(Say::GuildPoints)));
    SetGauge(spr_Wing_Graph_GraphBar, double(*m_nFleetPoint), pLevel ? pLevel->nNeedGuildPoint : 0);
}
}
