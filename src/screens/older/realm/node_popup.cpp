// A place of the realm war before the player joins its battle, and the legend of the kinds of battle.
#include "app/messages/older_guild.h"
#include "app/messages/windows.h"
#include "app/msg_mgr.h"
#include "core/result_codes.h"
#include "fighters.h"
#include "scenes/older/lobby_scene.h"
#include "screens/older/common/airplane_slots.h"
#include "tables/realm_war.h"
#include "texts/common.h"
#include "texts/realm.h"
#include "ui/popup.h"
#include "war_types.h"

namespace KVR7 {

// The message that opens it brings the place, and the players are requested only then. Until their
// answer comes, both sides stand empty under the place's name.
class UI_RVR_Popup : public UI_BasePopup<UI_RVR_Popup> {
    BOUND(UILabel, lbl_RVR_Popup_Mode_Info);
    BOUND(UITexture, txr_RVR_Popup_Mode_Icon);
    SUB(UI_BattleSide, m_pAllies);
    SUB(UI_BattleSide, m_pAxis);
    SUB(UI_FrameWork_Item_AutoEquip, m_pFrameWork_Item_AutoEquip);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeD_Apply);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeD_Cancel);

    void FrameWorkInit() override {
        m_pFrameWork_Button_TypeD_Apply->Set(Say::OK, [this] {
            // Without a place the index handed on is -1.
            SceneMgr_Lobby::StartRVR(m_pRVRNodeData ? m_pRVRNodeData->nIdx() : -1);
            Hide();
        });
        m_pFrameWork_Button_TypeD_Cancel->Set(Say::Cancel, [this] { Hide(); });
    }

    void DoMsg(const BasePacket* pThePacket) override {
        if (auto* p = As<_Msg4Client_UI_Lobby_OpenPopup>(pThePacket); p && m_bIsShow)
            if (p->szPopupName == "UI_RVR_Ranking_Popup") Hide();
        // A place without its table row is ignored, and the popup keeps what it showed before.
        if (auto* p = As<_Msg4Client_UI_RVR_Popup_Open>(pThePacket); p && p->pRVRNodeData.rvrNodeInfo) {
            m_pRVRNodeData = p->pRVRNodeData;
            // Otherwise the players of the previous place would stand under the new name until the
            // answer arrives, or for good if the request fails.
            m_players.clear();
            _MsgMgr::ReqRVRNodeBattleInfo(m_pRVRNodeData->nIdx());
            m_bNeedRefresh = true;
        }
        // Answers carry their node, so a late one for a place opened earlier is dropped instead of
        // filling the lists of the present one.
        if (auto* p = As<SM_K7_Req_RVRNodeBattleInfo>(pThePacket); p && p->nErrCode == ERRCODE::SUCCESS)
            if (m_pRVRNodeData && p->nNodeIdx == m_pRVRNodeData->nIdx()) {
                m_players = UI_PVP_ListItem_PlayerInfo::Present(p->listMissionPCInfo);
                m_bNeedRefresh = true;
            }
    }

    void UpdateView_Main() override {
        SetTitle(m_pRVRNodeData ? std::string(m_pRVRNodeData->szName()) : "");
        ShowSide(*m_pAllies, NATION::ALLI, Say::Lanterns, "Icon_RVR_BluePiont(L)");
        ShowSide(*m_pAxis, NATION::AXIS, Say::Shadows, "Icon_RVR_RedPiont(L)");
        auto* pRow = m_pRVRNodeData ? m_pRVRNodeData->infoRVRNode() : nullptr;
        // Here a missing row asks for kind -1. A negative nNameIdx in the result means that there
        // is no name to show, and then text and picture are both emptied.
        const WarType type = WarTypeOf(pRow ? pRow->nWarType : -1);
        SetLabelText(lbl_RVR_Popup_Mode_Info, type.nNameIdx < 0 ? "" : Lang(type.nNameIdx));
        SetTexture(txr_RVR_Popup_Mode_Icon, type.nNameIdx < 0 ? "" : type.szPicture);
    }

    void ShowSide(UI_BattleSide& side, NATION nNation, int32_t nTitleIdx, const char* szIcon) {
        // Works on a copy: m_players holds all sides, and the call for the second side still needs
        // those that the first one removes.
        auto players = m_players;
        std::erase_if(players, [&](auto& pPlayer) { return pPlayer->nNationCode != nNation; });
        // The number is capped at the rows of a side, so it does not count players for whom there
        // is no row.
        side.SetSide(Lang(nTitleIdx), szIcon, Format("[{0}/5]", std::min(players.size(), side.kRows)), players);
    }

    // A copy of the place, which therefore outlives the message that brought it.
    std::optional<RVRNodeData> m_pRVRNodeData;
    UI_PVP_ListItem_PlayerInfo::Players m_players; // of all sides
};
WINDOW(UI_RVR_Popup)

class UI_RVR_Mode_Info : public UI_Base {
    BOUND(UILabel, lbl_RVR_ModeInfo_Title);
    BOUND_LIST(UILabel, m_lstNamez, "lbl_RVR_ModeInfo0..5");
    BOUND_LIST(UITexture, m_lstPicturez, "txr_RVR_ModeInfo0..5");

    void OnShow() override { RefreshUI(); }
    void UpdateView_Main() override {
        constexpr const char* kInSteps = kWarTypes[2].szPicture;
        // The order is that of the labels and pictures 0 to 5, so the legend must not grow beyond
        // those six. Two entries borrow the picture of kWarTypes[2] and bring their own text, as
        // they have no kind of their own here.
        constexpr WarType kLegend[] = {kWarTypes[0], kWarTypes[4],
                                       kWarTypes[2], {kInSteps, Say::WallByWallBothSides},
                                       kWarTypes[1], {kInSteps, Say::WallByWall}};
        SetTexts({{lbl_RVR_ModeInfo_Title, Say::KindsOfBattle}});
        for (size_t i = 0; i < std::size(kLegend); ++i) {
            SetTexts({{m_lstNamez[i], kLegend[i].nNameIdx}});
            SetTexture(m_lstPicturez[i], kLegend[i].szPicture);
        }
    }
};
WINDOW(UI_RVR_Mode_Info)
}
