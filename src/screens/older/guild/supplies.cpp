// What the guild hands out: to everyone, and to those who have paid their dues.
#include "app/k7dazi_mgr.h"
#include "app/messages/older_guild.h"
#include "app/messages/older_lobby.h"
#include "app/msg_mgr.h"
#include "core/older_enums.h"
#include "core/result_codes.h"
#include "marks.h"
#include "records/older/guild_messages.h"
#include "records/pilot.h"
#include "screens/older/common/wing_header.h"
#include "social.h"
#include "tables/items.h"
#include "texts/common.h"
#include "texts/guild.h"
#include "texts/town.h"
#include "ui/common_popup.h"

namespace KVR7 {

// The player's guild with its notice, and the way to another sign.
class UI_Wing_Base_Infor_M : public UI_Base {
    BOUND(UILabel, lbl_Wing_Inisgnia_Mark_Change, lbl_Wing_Detail_Notice);
    BOUND(UIButton, btn_Wing_Inisgnia_Mark);
    SUB(UI_WingHeader, m_pWingHeader);
    SUB(UI_Flash, m_pWing_Upgrade_Effect);
    // Null until the first good answer. After that it holds the last good record, since a refusal
    // does not clear it.
    Ptr<_FleetInfo> m_pFleetInfo;

    void InitSetting() override {
        AskForOwnWing();
        SetButtonEvent(btn_Wing_Inisgnia_Mark, UI_Wing_Mark_Change_Popup::LoadAndOpen);
    }
    void DoMsg(const BasePacket* pThePacket) override {
        // Founding a guild must have succeeded, while any answer to joining or editing asks for
        // the record again. AskForOwnWing sends nothing if the player is in no guild.
        auto* pMade = As<SM_K7_Req_FleetMake>(pThePacket);
        if ((pMade && pMade->nErrCode == ERRCODE::SUCCESS) || As<SM_K7_Req_FleetJoin>(pThePacket)
            || As<SM_K7_Req_FleetInfoEdit>(pThePacket))
            AskForOwnWing();
        // TakeWing accepts both the plain record and the answer to a level-up, so the window shows
        // the new level without asking again.
        if (TakeWing(pThePacket, m_pFleetInfo)) {
            m_bNeedRefresh = true;
            // Only growth plays the effect, and only once the window is ready, because the effect
            // is one of its sub-windows. The record itself is kept even before that.
            if (m_bIsReady && As<SM_K7_Req_FleetLevelUp>(pThePacket)) m_pWing_Upgrade_Effect->Play();
        }
        if (auto* p = As<_Msg4Client_Wing_MarkChange>(pThePacket); p && p->pItemInfo && m_pFleetInfo) {
            auto& wing = m_pFleetInfo->fleetInfo();
            // The edit request carries all the settings at once. Greeting, notice and join type
            // are sent back as last known, so that only the sign changes; hence nothing is sent
            // while no record is there. The answer then makes the code above fetch the record
            // again.
            _MsgMgr::ReqFleetInfoEdit(wing.szGreeting, m_pFleetInfo->szNotice, p->pItemInfo->nIdx, wing.nIsAutoJoin);
        }
    }
    void UpdateView_Main() override {
        m_pWingHeader->SetWing(m_pFleetInfo);
        // Plain text, because this wording comes from the guild's record and not from the game's
        // own texts.
        SetPlainText(lbl_Wing_Detail_Notice, m_pFleetInfo ? m_pFleetInfo->szNotice : Text());
        SetTexts({{lbl_Wing_Inisgnia_Mark_Change, Say::SignOfTheGuild}});
    }
};
WINDOW(UI_Wing_Base_Infor_M)

class UI_Wing_Base_Supply_ListItem : public UI_BaseItem {
    BOUND(Transform, trn_Wing_Base_Supply_Back_Normal, trn_Wing_Base_Supply_Back_VIP);
    BOUND(UILabel, lbl_Wing_Base_Supply_ItemName, lbl_Wing_Base_Supply_ItemCount);
    BOUND(UITexture, txr_Wing_Base_Supply_ItemIcon);
    Ptr<_FleetSupply> m_FleetSupply;

public:
    // Set by the window that holds the card; it only picks the background and has no effect on the
    // supply.
    bool m_bIsVIP = false;
    void SetSupply(const Ptr<_FleetSupply>& pTheSupply) { // null: empty
        m_FleetSupply = pTheSupply;
        RefreshUI();
    }

private:
    void UpdateView_Main() override {
        // Null for an empty card as well as for an item that the table does not know. In both
        // cases icon, name and count are blanked, so nothing of an earlier supply remains.
        auto* pItem = m_FleetSupply ? Infoz<ItemInfo>(m_FleetSupply->nInfoIdx) : nullptr;
        SetActive(trn_Wing_Base_Supply_Back_Normal, !m_bIsVIP);
        SetActive(trn_Wing_Base_Supply_Back_VIP, m_bIsVIP);
        SetTexture(txr_Wing_Base_Supply_ItemIcon, pItem ? pItem->szIconName : Text());
        SetLabelText(lbl_Wing_Base_Supply_ItemName, pItem ? Lang(pItem->nName_Idx) : "");
        // A found item implies that m_FleetSupply is set, which is why it is read here without a
        // test of its own.
        SetLabelText(lbl_Wing_Base_Supply_ItemCount, pItem ? Format("x{0}", m_FleetSupply->nCnt) : "");
    }
};
WINDOW(UI_Wing_Base_Supply_ListItem)

// Two rows of five cards, each with its button.
class UI_BaseWingSupply : public UI_Base {
protected:
    BOUND(UILabel, lbl_NormalTitle, lbl_VIPTitle, lbl_NormalReceive, lbl_VIPReceive);
    BOUND(UIButton, btn_NormalReceive, btn_VIPReceive);
    SUB_LIST(UI_Wing_Base_Supply_ListItem, m_lstNormalSupplyz, "pref_Wing_Base_Supply_ListItem0..4");
    SUB_LIST(UI_Wing_Base_Supply_ListItem, m_lstVIPSupplyz, "pref_Wing_Base_Supply_ListItem5..9");

    void InitSetting() override {
        // A card cannot tell which row it is in, so the second five are marked here.
        for (auto& pCard : m_lstVIPSupplyz) pCard->m_bIsVIP = true;
        SetButtonEvent(btn_NormalReceive, [] { _MsgMgr::ReqFleetSupplyRecv(false); });
        SetButtonEvent(btn_VIPReceive, [] {
            // Dues are checked before anything is sent: a player who has not paid gets the message
            // and no request goes out.
            if (K7DAziMgr::pPCInfo()->isFleetVIP())
                _MsgMgr::ReqFleetSupplyRecv(true);
            else
                UI_Common_Popup::Tell(Say::SuppliesForPayingMembers);
        });
    }
    void FrameWorkSetting() override {
        SetTexts({{lbl_NormalTitle, Say::ForEveryone}, {lbl_NormalReceive, Say::TakeGuildSupplies}});
        SetTexts({{lbl_VIPTitle, Say::ForThosePayingDues}, {lbl_VIPReceive, Say::TakeExtraSupplies}});
    }
};

class UI_Wing_Base_Supply_M : public UI_BaseWingSupply {
    SUB(UI_Wing_Base_Infor_M, m_pWing_Base_Infor_M);
    SUB(UI_Common_Notice, m_pCommon_Notice_Supply);
    SUB(UI_Common_Notice, m_pCommon_Notice_VIPSupply);
    // Kept between answers, so the cards can be filled again at any refresh.
    List<Ptr<_FleetSupply>> m_NormalRewardz, m_VipRewardz;

    void FrameWorkInit() override {
        m_pCommon_Notice_Supply->SetUINotiType(2);
        m_pCommon_Notice_VIPSupply->SetUINotiType(3);
        Post<_Msg4Client_CheckNotice>();
        // The guild record and the supplies are asked for separately, and each answer redraws its
        // own part in whatever order they come.
        AskForOwnWing();
        _MsgMgr::ReqFleetSupplyList();
    }
    void DoMsg(const BasePacket* pThePacket) override {
        if (auto* p = As<SM_K7_Req_FleetSupplyList>(pThePacket)) {
            // A null list means that the answer did not bring this one, and the earlier supplies
            // stay. An empty list is not null and does clear the cards.
            if (!p->normalRewardz.isNull()) m_NormalRewardz = p->normalRewardz;
            if (!p->vipRewardz.isNull()) m_VipRewardz = p->vipRewardz;
            m_bNeedRefresh = true;
        }
        // Only a visible page reacts, so no message box comes up for a page that is hidden behind
        // another tab.
        if (auto* p = As<SM_K7_Req_FleetSupplyRecv>(pThePacket); p && m_bIsShow) {
            K7DAziMgr::OnViewChangeMain(UIVIEW::LOBBY, false);
            // Posted after every answer, refusals included, so that the notices are checked again.
            Post<_Msg4Client_CheckNotice>();
            TellByCode(p->nErrCode,
                       {{ERRCODE::SUCCESS, Say::SuppliesTaken}, {ERRCODE::FAIL_INVENTORYFULL, Say::PackFull}},
                       Say::NoSuppliesForYou);
        }
    }
    void UpdateView_Main() override {
        auto fill = [](auto& cards, auto& supplies) {
            // The number of cards sets the loop, not the number of supplies. With three supplies,
            // cards 0 to 2 are filled and 3 and 4 are emptied; a sixth supply would not be shown.
            for (size_t i = 0; i < cards.size(); ++i) cards[i]->SetSupply(i < supplies.size() ? supplies[i] : nullptr);
        };
        fill(m_lstNormalSupplyz, m_NormalRewardz);
        fill(m_lstVIPSupplyz, m_VipRewardz);
    }
};
WINDOW(UI_Wing_Base_Supply_M)

// The older hub's. It never asks what there is, so its cards stay empty.
class UI_Wing_Base_Supply : public UI_BaseWingSupply {
    void DoMsg(const BasePacket* pThePacket) override {
        // Any code but success gets the same text here, unlike in UI_Wing_Base_Supply_M, which
        // names a full pack separately.
        if (auto* p = As<SM_K7_Req_FleetSupplyRecv>(pThePacket); p && m_bIsShow)
            TellByCode(p->nErrCode, {{ERRCODE::SUCCESS, Say::SuppliesTaken}}, Say::NoSuppliesForYou);
        if (auto* p = As<SM_K7_Req_FleetInfo>(pThePacket); p && p->nErrCode == ERRCODE::FAIL_INVENTORYFULL)
            UI_Common_Popup::Tell(Say::PackFull);
    }
};
WINDOW(UI_Wing_Base_Supply)
}
