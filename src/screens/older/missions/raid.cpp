// The three raids, and the popup that introduces one.
#include "scenes/older/lobby_scene.h"
#include "screens/older/common/airplane_slots.h"
#include "sortie.h"
#include "tables/missions.h"
#include "tables/strings.h"
#include "texts/quests.h"
#include "texts/town.h"
#include "ui/ui_mgr.h"

namespace KVR7 {

// The picture part of the popup: a background, the boss and a text, chosen by the scene number.
class UI_Raid_Popup_Scene : public UI_Base {
    BOUND(UILabel, lbl_Raid_Popup_Context);
    BOUND(UITexture, txr_Raid_Popup_Scene_BG, txr_Raid_Popup_Scene_01);

public:
    void SetScene(int32_t nScene) { // 1 to 3; any other hides it
        static constexpr const char* kBacks[] = {"intro_ocean", "Raid_BG_01", "Raid_BG_02"};
        // The range check decides on visibility, and the line below uses the result to leave
        // early. That keeps the index into the backgrounds valid: scene 2 takes the second one,
        // "Raid_BG_01", with the boss picture "Raid_Boss_00_Img_02", while scene 0 or 4 stops
        // before the lookup.
        SetViewState(nScene >= 1 && nScene <= std::ssize(kBacks));
        if (!m_bIsShow) return;
        SetLabelText(lbl_Raid_Popup_Context, TextOfRow<RaidInfoStringInfo>(nScene));
        SetTexture(txr_Raid_Popup_Scene_BG, kBacks[nScene - 1]);
        SetTexture(txr_Raid_Popup_Scene_01, Format("Raid_Boss_00_Img_0{0}", nScene));
    }
};
WINDOW(UI_Raid_Popup_Scene)

class UI_Raid_Popup : public UI_BasePopup<UI_Raid_Popup> {
    BOUND(UILabel, lbl_Raid_Image_Text);
    SUB(UI_Raid_Popup_Scene, m_pRaid_Popup_Scene);
    SUB(UI_FrameWork_Item_AutoEquip, m_pFrameWork_Item_AutoEquip);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeD_Apply);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeD_Cancel);

public:
    // The raid is posted rather than set, and just when CheckInstance() agrees. A caller has to
    // see to it that the popup is loaded first, as Enter() does.
    static void SetPopup(const RaidInfo* pRaid) {
        if (CheckInstance()) Post<_Msg4Client_UI_Raid_Popup>([&](auto& msg) { msg.pRaidInfo = pRaid; });
    }

private:
    void FrameWorkInit() override {
        SetTitle(Say::Raid);
        m_pFrameWork_Button_TypeD_Cancel->Set(Say::StayHere, [this] { Hide(); });
        m_pFrameWork_Button_TypeD_Apply->Set(Say::SetOutOnMission, [this] {
            // The button can be wired before a raid has been named, so the pointer is checked at
            // the press.
            if (!m_pRaidInfo) return;
            SceneMgr_Lobby::StartRaid(m_pRaidInfo->szClassifiedMissionIdx);
            Hide();
        });
    }
    void DoMsg(const BasePacket* pThePacket) override {
        if (auto* p = As<_Msg4Client_UI_Raid_Popup>(pThePacket)) {
            // Stored before Show(), so that the popup is drawn with this raid and not with the
            // last one.
            m_pRaidInfo = p->pRaidInfo;
            Show();
        }
    }
    void UpdateView_Main() override {
        // With no raid the name is looked up under -1 and the scene below gets 0, which hides it.
        SetLabelText(lbl_Raid_Image_Text, TextOfRow<RaidNameStringInfo>(m_pRaidInfo ? m_pRaidInfo->nName_Idx : -1));
        m_pRaid_Popup_Scene->SetScene(m_pRaidInfo ? m_pRaidInfo->nPopupPrefab : 0);
    }
    const RaidInfo* m_pRaidInfo = nullptr;
};
WINDOW(UI_Raid_Popup)

class UI_Raid_ListItem : public UI_BaseItem {
    BOUND(Transform, trn_Raid_Button_Enable);
    BOUND(UILabel, lbl_Raid_Header_Title, lbl_Raid_Middle_AddGoal, lbl_Raid_Middle_Exp, lbl_Raid_Middle_ExpValue);
    BOUND(UILabel, lbl_Raid_Middle_Ghem, lbl_Raid_Middle_GhemValue, lbl_Raid_Middle_RewardItem);
    BOUND(UILabel, lbl_Raid_Middle_LimitLevel, lbl_EnterRaid_Text, lbl_Raid_Special_Reward_Context);
    BOUND(UIButton, btn_EnterRaid, btn_EnterRaid01);
    BOUND(UITexture, txr_Raid_Middle_Texture, txr_Raid_ListItem_Texture, txr_Raid_Middle_Item_Grade);
    SUB(UI_FrameWork_IconSlot, m_pFrameWork_IconSlot);

public:
    void SetRaidInfo(int32_t nTheRaidIdx) { SetRaidInfo(Sheet<RaidInfo>().Find(nTheRaidIdx)); }
    void SetRaidInfo(const RaidInfo* pRaid) {
        m_pRaidInfo = pRaid;
        RefreshUI();
    }

private:
    void InitSetting() override {
        SetButtonEvent(btn_EnterRaid, [this] { Enter(); });
        SetButtonEvent(btn_EnterRaid01, [this] { Enter(); }); // the whole card: it tells why the button is disabled
    }
    // Both buttons end here, so the level is checked again although the small one may be disabled.
    // Admits() tells the player itself when the level is too low, and nothing more is needed on
    // that path.
    void Enter() {
        if (!m_pRaidInfo || !Admits(m_pRaidInfo->nMinLV)) return;
        // The raid is copied into the callback as a pointer, so what opens is the raid that was
        // pressed, even if the card is given another one while the popup loads.
        const auto open = [pRaid = m_pRaidInfo] { UI_Raid_Popup::SetPopup(pRaid); };
        _UIMgr::LoadLobbyPopup("UI_Raid_Popup", open, false); // shown sooner, it would show the one before
    }
    // The grade counts from 1 and is not the number in the picture's name: 5 gives
    // "item_icon_star5", 6 gives "item_icon_star5S" and 7 gives "item_icon_star6". A value outside
    // 1 to 7 is logged and drawn as one star.
    static std::string GradePicture(int32_t nStar4Mission) {
        static constexpr const char* kStars[] = {"1", "2", "3", "4", "5", "5S", "6"};
        const bool bKnown = nStar4Mission >= 1 && nStar4Mission <= std::ssize(kStars);
        if (!bKnown) DebugEx::LogWarning("ERR~~!! m_pRaidInfo.nStar4Mission 이상해 : {0}", nStar4Mission);
        return Format("item_icon_star{0}", kStars[bKnown ? nStar4Mission - 1 : 0]);
    }
    void UpdateView_Main() override {
        if (!m_pRaidInfo) return Hide();
        auto& raid = *m_pRaidInfo;
        // Uses the same limit as Admits(): a player exactly at the minimum level may enter.
        SetButtonEnable(btn_EnterRaid, trn_Raid_Button_Enable, MyLevel() >= raid.nMinLV);
        SetLabelText(lbl_Raid_Header_Title, TextOfRow<RaidNameStringInfo>(raid.nName_Idx));
        SetTexture(txr_Raid_ListItem_Texture, raid.szBGTexture);
        SetTexture(txr_Raid_Middle_Texture, raid.szMainTexture);
        SetTexture(txr_Raid_Middle_Item_Grade, GradePicture(raid.nStar4Mission));
        SetTexts({{lbl_Raid_Middle_AddGoal, Say::ToBeWon},
                  {lbl_Raid_Middle_Exp, Say::ExperienceToWin},
                  {lbl_Raid_Middle_Ghem, Say::GlimmerToWin},
                  {lbl_Raid_Middle_RewardItem, Say::GearToWin},
                  {lbl_EnterRaid_Text, Say::EnterChallenge},
                  {lbl_Raid_Special_Reward_Context, Say::SpecialReward}});
        SetLabelText(lbl_Raid_Middle_ExpValue, Amount(raid.nRewardExp));
        SetLabelText(lbl_Raid_Middle_GhemValue, Amount(raid.nRewardGhem));
        SetLabelText(lbl_Raid_Middle_LimitLevel, Lang(Say::EntryFromLevel, raid.nMinLV));
        // Fills the slot with the raid's fixed reward. The same call makes the slot ready for the
        // press that the screen answers in DoMsg().
        ShowPrize(m_pFrameWork_IconSlot, InfozMgr::Instance().GetRaidFixReward(raid.nIdx));
    }
    const RaidInfo* m_pRaidInfo = nullptr;
};
WINDOW(UI_Raid_ListItem)

class UI_Raid : public UI_BaseSortieScreen {
    BOUND(UILabel, lbl_Raid_None);
    SUB_LIST(UI_Raid_ListItem, m_lstListItemz, "pref_Raid_ListItem00..02");

    void FrameWorkInit() override {
        // The cards take raids 1, 2 and 3 in order. An index missing from the table gives its card
        // a null raid, and the card hides.
        for (int32_t nIdx = 1; auto& pCard : m_lstListItemz) pCard->SetRaidInfo(nIdx++);
        m_pFrameWork_Tip->Set(Say::Raid, Say::AboutRaids);
        m_pFrameWork_NpcStanding->SetViewInfo(9);
        // Asked for already at setup, without a callback; Enter() asks again and then names the
        // raid.
        _UIMgr::LoadLobbyPopup("UI_Raid_Popup");
    }
    // A slot's press arrives as a message and not as a call, so the screen passes its messages on
    // for the comparison popup to open and close.
    void DoMsg(const BasePacket* pThePacket) override { ComparePressedPrize(*this, pThePacket); }
    void UpdateView_Main() override {
        m_pFrameWork_Title->SetTitleText(Say::Raid);
        SetLabelText(lbl_Raid_None, Sheet<RaidInfo>().empty() ? Lang(Say::NoRaidIsPlanned) : "");
    }
};
WINDOW(UI_Raid)
}
