/*
 * Shows a campaign stage with its enemies and prize, and sends the player out to it. Callers go
 * through Open, which has the lobby load the popup and then posts the stage to it as a message;
 * the popup stores the pointer, shows itself and fills its view from it. Setting out uses the
 * mission id of the player's side, the same id by which a row finds out whether the stage before
 * it was cleared. The enemies view is shared by the popup and the row, and stages are pointers
 * into the sheet that nobody here owns.
 */
#include "mission_popup.h"
#include "scenes/older/lobby_scene.h"
#include "service/older_guides.h"
#include "sortie.h"
#include "state/older_user_data.h"
#include "state/user_data.h"
#include "tables/airplanes.h"
#include "tables/areas.h"
#include "tables/global_value.h"
#include "tables/items.h"
#include "tables/strings.h"
#include "texts/common.h"
#include "texts/quests.h"
#include "texts/town.h"
#include "ui/common_popup.h"
#include "ui/ui_mgr.h"

namespace KVR7 {
WINDOW(UI_Mission_Popup)
WINDOW(UI_Mission_ListItem)

Text StageName(const AreaInfoz_Origin* pStage) {
    // A null stage is looked up as row -1, so callers may pass one without checking first.
    return TextOfRow<MissionName>(pStage ? OfMySide(pStage->nNameIdx_Axis, pStage->nNameIdx_Alliance, -1) : -1);
}
// The id differs by side, so progress made on one side does not unlock rows on the other.
inline Text MissionIdOf(const AreaInfoz_Origin* pStage) {
    if (!pStage) return {};
    return OfMySide(pStage->szClassifiedMissionIdx_Axis, pStage->szClassifiedMissionIdx_Alliance, Text());
}

class UI_Mission_Enemies : public UI_Base { // the first three of a stage
    BOUND_LIST(UITexture, m_lstEnemyz, "txr_Mission_Enemy0..2");
    BOUND_LIST(UILabel, m_lstEnemyNamez, "lbl_Mission_EnemyName0..2");

public:
    void SetStage(const AreaInfoz_Origin& stage) {
        auto idxz = K7DAziMgr::ParseStringToIntList(
            K7DAziMgr::bIsAxis() ? stage.szEnemyIdxz_Axis : stage.szEnemyIdxz_Allience, ",");
        // Makes the list as long as the pictures: "12" becomes 12, -1, -1, and a list of five
        // loses its last two. The -1 entries find no airplane and clear what an earlier stage left
        // there.
        idxz.resize(m_lstEnemyz.size(), -1);
        for (size_t i = 0; i < idxz.size(); ++i) {
            auto* pEnemy = Sheet<AirplaneInfo>().Find(idxz[i]);
            // Four digits with leading zeros: airplane 37 takes Npc_thumb_0037.
            SetTexture(m_lstEnemyz[i], pEnemy ? Format("Npc_thumb_{0:D4}", idxz[i]) : "Npc_thumb_none");
            SetLabelText(m_lstEnemyNamez[i], pEnemy ? Lang(pEnemy->nAirplaneNameIdx) : "");
        }
    }
};
WINDOW(UI_Mission_Enemies)

// -- The popup

void UI_Mission_Popup::SetPopup(const AreaInfoz_Origin* pStage) {
    // Without a living popup there is nobody to receive the message, so nothing is posted.
    if (CheckInstance()) Post<_Msg4Client_UI_Mission_Popup>([&](auto& msg) { msg.pAreaInfoz_Origin = pStage; });
}
void UI_Mission_Popup::SetPopup(int32_t nTheAreaInfoIdx) {
    if (auto* pStage = Sheet<AreaInfoz_Origin>().Find(nTheAreaInfoIdx)) SetPopup(pStage);
}
void UI_Mission_Popup::Open(const AreaInfoz_Origin* pStage) {
    // The pointer is captured by value, as the function may run only after Open has returned.
    _UIMgr::LoadLobbyPopup(
        "UI_Mission_Popup", [pStage] { SetPopup(pStage); }, false); // not with the one before
}
void UI_Mission_Popup::OpenIfKnown(const AreaInfoz_Origin* pStage) {
    if (pStage)
        Open(pStage);
    else
        UI_Common_Popup::SetPopup(Say::AMessage, Say::NothingKnownThereYet);
}

void UI_Mission_Popup::FrameWorkInit() {
    SetButtonEvent(btn_Mission_Popup_CheckBox, [this] {
        m_bMultiPlay = !m_bMultiPlay;
        RefreshUI();
    });
    m_pFrameWork_Button_TypeD_Apply->Set(Say::SetOutOnMission, [this] { OnCallback_FrameWork_Button_TypeD_Apply(); });
    m_pFrameWork_Button_TypeD_Cancel->Set(Say::StayHere, [this] { Hide(); });
}
void UI_Mission_Popup::DoMsg(const BasePacket* pThePacket) {
    if (auto* p = As<_Msg4Client_UI_Mission_Popup>(pThePacket)) {
        m_pAreaInfo = p->pAreaInfoz_Origin;
        // The stage is stored first, so that the view which appears is already filled from the new
        // one.
        Show();
    }
    if (IsGuidedPress(pThePacket, 3000)) OnCallback_FrameWork_Button_TypeD_Apply();
    ComparePressedPrize(*this, pThePacket);
}
void UI_Mission_Popup::UpdateView_Main() {
    SetTitle(std::string(StageName(m_pAreaInfo)));
    // Without a stage the whole group is hidden and the rest skipped, since everything below reads
    // the row.
    SetActive(trn_Mission_Popup_Stage, m_pAreaInfo);
    if (!m_pAreaInfo) return;
    // The table keeps this index as a fraction, and the cast cuts it to a whole number: 41.0
    // becomes 41. An index without an item is logged, but the slot is still set.
    const auto nPrizeIdx = int32_t(m_pAreaInfo->fRewardItemInfoIdx);
    if (!Sheet<ItemInfo>().Find(nPrizeIdx))
        DebugEx::LogWarning("Log pTempItemInfo == null [{0}]", m_pAreaInfo->fRewardItemInfoIdx);
    ShowPrize(m_pFrameWork_IconSlot, nPrizeIdx);
    m_pMission_Enemies->SetStage(*m_pAreaInfo);
    SetActive(trn_Mission_Popup_CheckBox_Mark, m_bMultiPlay);
    SetTexts({{lbl_Mission_Popup_ItemReward, Say::SpecialReward}, {lbl_Mission_Popup_CheckBox, Say::GoWithOthers}});
    SetLabelText(lbl_Mission_Popup_Info,
                 Format("{0} : {1} & {2}", Lang(Say::YouCanFind), Lang(Say::FindGlimmer), Lang(Say::FindGear)));
}
void UI_Mission_Popup::OnCallback_FrameWork_Button_TypeD_Apply() {
    // A guided press can arrive before a stage was ever chosen, so the button's handler has to
    // check for itself.
    if (!m_pAreaInfo) return;
    K7DAziMgr::m_pUIGuideMgr()->OnViewChange(UIVIEW::MISSION_START);
    // The check mark means going with others and is passed inverted. Unmarked, the last argument
    // is true.
    SceneMgr_Lobby::StartMission(m_pAreaInfo->nIdx, MissionIdOf(m_pAreaInfo), !m_bMultiPlay);
    Hide();
}

// -- The row

void UI_Mission_ListItem::SetAreaInfo(const AreaInfoz_Origin* pStage) {
    m_pAreaInfoz = pStage;
    RefreshUI(true);
}
void UI_Mission_ListItem::InitSetting() {
    SetButtonEvent(btn_Frame, [this] { UI_Mission_Popup::OpenIfKnown(m_pAreaInfoz); }); // also while it is locked
}
// Needs a stage; UpdateView_Main checks for one before it calls this. A nBeforeClearIdx of 0 means
// open from the start, and -1 means locked whatever the player does. Any other value, say 5, keeps
// the row locked until the mission of row 5 has clear info.
bool UI_Mission_ListItem::IsLocked() const {
    const int32_t nBefore = m_pAreaInfoz->nBeforeClearIdx;
    if (nBefore == 0 || nBefore == -1) return nBefore == -1;
    return !K7DAziMgr::pUserData()->older->GetMissionClearInfo(MissionIdOf(Sheet<AreaInfoz_Origin>().Find(nBefore)));
}
void UI_Mission_ListItem::UpdateView_Main() {
    // SetAreaInfo forces a refresh even for null, and that is how a row without a stage
    // disappears.
    if (!m_pAreaInfoz) return Hide();
    auto& stage = *m_pAreaInfoz;
    SetActive(trn_Mission_Lock, IsLocked());
    SetLabelText(lbl_Mission_Title, StageName(&stage));
    SetLabelText(lbl_Mission_Cost, GlobalValue::nUseFuel_Mission);
    SetTexts({{lbl_Mission_RewardEXP, Say::MissionExperience}, {lbl_Mission_RewardGhem, Say::MissionGlimmer}});
    SetLabelText(lbl_Mission_RewardEXPValue, stage.nSuccessExp);
    SetLabelText(lbl_Mission_RewardGhemValue, stage.nSuccessGhem);
    SetTexture(txr_Mission_Thumb, K7DAziMgr::bIsAxis() ? stage.szMissionImg_Axis : stage.szMissionImg_Alliance);
    m_pMission_Enemies->SetStage(stage);
}
}
