/*
 * Keeps a plate with name, level, medal, stall and speech over a player's airplane on the screen.
 * SetTargetModel ties it to a player and a camera, and messages then bring chat lines and newer
 * records. After each frame's updates it ages the speech, projects the airplane's position and
 * shows, hides or moves the plate. The redraw takes its contents from the record held at that
 * time.
 */
#include "name_plate.h"
#include "battle/world_to_ui.h"
#include "engine/drawing/stage.h"
#include "records/chat.h"
#include "town_player.h"
#include "ui/widgets/older_mounts.h"

namespace KVR7 {
WINDOW(UI_AirField_PlayerName)

void UI_AirField_PlayerName::InitSetting() {
    SetButtonEvent(btn_AirField_UserShop, [this] { OnClick_Btn_AirField_UserShop(); });
}

void UI_AirField_PlayerName::SetTargetModel(UI_AirField_Player* pThePlayer, Camera* pTheCamera) {
    m_pAirField_Player = pThePlayer;
    m_pTownPCInfo = pThePlayer ? pThePlayer->m_pTownPCInfo : nullptr;
    // A null camera leaves the earlier one in place, so a plate can change its player without
    // being given the camera again.
    if (pTheCamera) m_pCamera = pTheCamera;
    RefreshUI(true);
}

void UI_AirField_PlayerName::DoMsg(const BasePacket* pThePacket) {
    if (!m_pAirField_Player) return;
    const int64_t nPilotIdx = m_pAirField_Player->GetPilotIdx();
    // Lines are filed under the current frame count, which is what SetChat subtracts to get their
    // age.
    if (auto* p = As<SM_K7_Req_Chat>(pThePacket); p && p->pcinfo && p->pcinfo->nPilotIdx == nPilotIdx)
        m_dicSpeechz[m_nFrame] = p->szChat;
    if (auto* p = As<SM_K7_Msg_TownUserChange>(pThePacket)) {
        for (auto* pList : {&p->listTownEnterPC, &p->listTownChangePC})
            if (auto pRecord = Town::Find(*pList, nPilotIdx)) {
                m_pTownPCInfo = pRecord;
                m_bNeedRefresh = true;
            }
        if (p->listTownExitPC.contains(nPilotIdx)) Hide();
    }
}

void UI_AirField_PlayerName::LateUpdate() {
    constexpr float kMargin = 0.05f; // of the screen, beyond its edges
    if (!m_bIsReady) return;
    // Comes before the camera and the view are tested, so lines go on ageing while the plate is
    // off the screen.
    SetChat();
    if (!m_pCamera || !m_pAirField_Player) return;
    const ScreenPoint point{m_pCamera->WorldToViewport(m_pAirField_Player->GetModelPosition()->Position())};
    const bool bIsSeen = point.InView(kMargin);
    // Acts just when the plate enters or leaves view, which spares a full redraw in every frame;
    // its position is still updated below.
    if (bIsSeen != m_bIsShow) {
        SetViewState(bIsSeen);
        RefreshUI(true);
    }
    if (bIsSeen) point.Place(*trn_Plate);
}

void UI_AirField_PlayerName::SetChat() {
    constexpr int64_t kOldestAge = 99; // frames
    constexpr size_t kMostLines = 5;
    auto& lines = m_dicSpeechz;
    // Drops from the oldest end. A sixth line pushes out the first at once; a line from frame 100
    // still stands at 199, where its age is 99, and goes at 200.
    while (!lines.empty() && (lines.size() > kMostLines || m_nFrame - lines.begin()->first > kOldestAge))
        lines.erase(lines.begin());
    // Counted after the clearing, so a line that arrives before the next call is filed under the
    // new number.
    ++m_nFrame;
    std::string szSpeech;
    for (auto& [nFrame, szLine] : lines) szSpeech += (szSpeech.empty() ? "" : "\n") + szLine;
    SetActive(trn_Speech, !szSpeech.empty());
    SetPlainText(lbl_AirField_Title, szSpeech);
}

std::string UI_AirField_PlayerName::GetEquipIconName(std::string_view szTheItemType) {
    auto* pMount = std::ranges::find(kMounts, szTheItemType, &Mount::szItemType);
    // A type that is not among the mounts falls back to blank picture 0.
    return BlankPicture(pMount == std::end(kMounts) ? 0 : pMount->nBlankPicture);
}

void UI_AirField_PlayerName::UpdateView_Main() {
    // Settled before the return below, so the button is also updated when the plate has no record.
    SetActive(btn_AirField_UserShop, Town::HasStall(m_pTownPCInfo));
    if (Town::HasStall(m_pTownPCInfo)) {
        SetTexture(txr_AirField_SalesIcon, GetEquipIconName(m_pTownPCInfo->szShopMarkItemType));
        SetTexture(txr_AirField_SalesBG, Format("item_bg_{0}_AirField", m_pTownPCInfo->nShopMarkItemGrade));
    }
    if (!m_pTownPCInfo || !m_pTownPCInfo->pcinfo) return;
    auto& pilot = *m_pTownPCInfo->pcinfo;
    SetPlainText(lbl_AirField_PlayerName, pilot.szNickName);
    SetLabelText(lbl_AirField_PlayerLevel, Format("Lv.{0}", pilot.nLevel));
    const Color side = ReadColor(pilot.nNationCode == Int(NATION::AXIS) ? "#BC4242" : "#62CEEA");
    lbl_AirField_PlayerName->color = side;
    lbl_AirField_PlayerLevel->color = side;

    auto* pMedal = Town::MedalOf(pilot);
    // Without a medal both title and picture are emptied, or a plate given to another player would
    // keep the former one's.
    SetLabelText(lbl_AirField_Medal_Title, pMedal ? Lang(pMedal->nName_Idx) : "");
    SetTexture(txr_AirField_Medal, pMedal ? pMedal->szIconName : Text());
}

void UI_AirField_PlayerName::OnClick_Btn_AirField_UserShop() {
    if (!m_pAirField_Player) return;
    const int64_t nPilotIdx = m_pAirField_Player->GetPilotIdx();
    // The player's own stall opens his sales popup; anyone else's is visited by pilot index.
    if (Town::IsMine(nPilotIdx))
        AskForPopup("UI_AirField_Sales_Popup");
    else
        Town::VisitStall(nPilotIdx);
}
}
