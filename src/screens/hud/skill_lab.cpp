// The hero's skills: four hooks, four skills to choose from for each, and practice for the chosen one.
#include "app/k7dazi_mgr.h"
#include "app/messages/battle.h"
#include "app/messages/windows.h"
#include "core/result_codes.h"
#include "records/account_messages.h"
#include "records/item_messages.h"
#include "screens/shop/refills.h"
#include "service/request.h"
#include "service/ui_noti.h"
#include "state/user_data.h"
#include "tables/global_value.h"
#include "tables/skills.h"
#include "texts/gear.h"
#include "texts/hud.h"
#include "texts/tips.h"
#include "ui/common_popup.h"
#include "ui/tip_popup.h"
#include "ui/widgets/skill_slot.h"

namespace KVR7 {

// The four skills of one hook.
class UI_SkillLab_Slot : public UI_Base {
    // The place in this list is also the skill's number within the group, counted from 0.
    SUB_LIST(UI_SlotItem_Skill, m_lstSlotItem_Skillz, "pref_SlotItem_Skill01..04");

public:
    void SetData(int32_t nTheSkillGroupIdx) {
        const int32_t nClass = Int(K7DAziMgr::pUserData()->GetCharacterClass());
        // Skills are found by class, group and place. In the second tab, group 1, the third item
        // gets skill 2 of that group for the hero's class.
        for (int32_t i = 0; auto& item : m_lstSlotItem_Skillz)
            item->SetSkillInfo(K7DAziMgr::GetSkillInfo_VDL(nClass, nTheSkillGroupIdx, i++));
    }
    // Taps the one that hangs there.
    void CheckEquipSkillSlot(ITEM_EQUIPPOS nThePos) {
        // A hook with nothing on it yields an empty skill and no tap, so the selection stays as it
        // was.
        const SkillData equipped = K7DAziMgr::GetEquippedSkill(nThePos);
        // Matches by table index against the skills SetData put in, so SetData must have run
        // first.
        for (auto& item : m_lstSlotItem_Skillz)
            if (equipped && item->m_SkillData().nInfoIdx() == equipped.nInfoIdx()) item->OnClick_Btn_SlotIem_Skill();
    }
};
WINDOW(UI_SkillLab_Slot)

class UI_InGame_SkillLab_Popup : public UI_BasePopup<UI_InGame_SkillLab_Popup> {
    // All the lists here run side by side: index i means the same hook in the tabs, marks, blocks,
    // icons, notices and slots.
    BOUND_LIST(UIButton, m_lstTabz, "btn_SkillLab_Bottom01..04");
    BOUND_LIST(Transform, m_lstTab_Markz, "trn_SkillLab_Bottom_01..04");
    BOUND_LIST(Transform, m_lstTab_Blockz, "trn_SkillLab_Bottom_Block01..04");
    BOUND_LIST(UILabel, m_lstTab_Block_Textz, "lbl_SkillLab_Bottom_Block01..04");
    BOUND_LIST(UITexture, m_lstSkill_Iconz, "txr_Skill_Icon01..04");
    BOUND_LIST(UILabel, m_lstSkill_Levelz, "lbl_Skill_Level01..04");
    SUB_LIST(UI_Common_Notice, m_lstTab_Noticez, "pref_Common_Notice_SkillSlot_01..04");
    SUB_LIST(UI_SkillLab_Slot, m_lstSkillLab_Slotz, "pref_SkillLab_Slot01..04");

    BOUND(UILabel, lbl_SkillLab_Info_Header_Title, lbl_SkillLab_Info_Text, lbl_SkillLab_Info_SkillLevel_Text,
          lbl_SkillLab_Info_SkillLevel_Text_After, lbl_SkillLab_Info_Skill_Value_Before01,
          lbl_SkillLab_Info_Skill_Value_After01, lbl_SkillLab_Info_SkillPoint_NeedPoint,
          lbl_SkillLab_Info_SkillPoint_NeedPointValue, lbl_SkillLab_Info_SkillPoint_NowPoint,
          lbl_SkillLab_Info_SkillPoint_NowPointValue, lbl_SkillLab_Upgrade_Text);
    BOUND(UIButton, btn_SkillLab_Upgrade, btn_SkillLab_Tip);
    BOUND(Transform, trn_SkillLab_Info_Gain, trn_Skill_Buy_Effect);
    SUB(UI_Common_Notice, m_pCommon_Notice_Upgrade);

    // Set by the select message alone, so a tap on a slot and the one made by CheckEquipSkillSlot
    // end up the same. It is empty until the first message, and each user has to allow for that.
    SkillData m_SelectedSkillData;

    // Tab 0 gives SKILL1 and tab 3 the position three further on. This holds only while the four
    // skill positions follow one another in the enum.
    static ITEM_EQUIPPOS PosOf(size_t nTab) { return ITEM_EQUIPPOS(Int(ITEM_EQUIPPOS::SKILL1) + int32_t(nTab)); }
    // Skill points are an ordinary item in the pack, the same one that the shop offer sells, so
    // the count and the refill can't drift apart.
    static int32_t nSkillPoints() { return K7DAziMgr::pUserData()->GetItemCnt(Offers::kSkillPoint.nItemInfoIdx); }

    void InitSetting() override {
        SetTitle(Say::Skills);
        // The tab number is copied into each handler; a reference to the loop's counter would be
        // dead by the time of a tap.
        for (size_t i = 0; i < m_lstTabz.size(); ++i)
            SetButtonEvent(m_lstTabz[i], [this, i] { OnClick_Btn_SkillLab_Bottom(i); });
        SetButtonEvent(btn_SkillLab_Upgrade, [this] { OnClick_Btn_SkillLab_Upgrade(); });
        SetButtonEvent(btn_SkillLab_Tip, [] { UI_Tip_Popup::SetPopup(Say::TipTitleSkills, Say::TipSkills); });
    }
    // Each showing starts again at the first hook, whichever tab was left open.
    void OnShow() override { OnClick_Btn_SkillLab_Bottom(0); }

    void DoMsg(const BasePacket* pThePacket) override {
        // The name asked for lacks the "_Popup" of this class and is that of the forerunner below.
        // This window is the one that answers to it, so the string must stay in step with whoever
        // posts the message.
        if (auto* p = As<_Msg4Client_UI_Lobby_OpenPopup>(pThePacket); p && p->szPopupName == "UI_InGame_SkillLab")
            Show();
        if (auto* p = As<_Msg4Client_VDL_SkillSlot_Select>(pThePacket)) {
            m_SelectedSkillData = p->m_SkillData;
            m_bNeedRefresh = true;
        }
        if (As<_Msg4Client_VDL_SkillBuy_FX>(pThePacket)) {
            DoFx(trn_Skill_Buy_Effect);
            m_bNeedRefresh = true;
        }
        // An equip answer or a renewed pilot can change the hooks, the points or the locks, so all
        // of it is redrawn.
        if (As<SM_K7_Msg_PilotRefresh>(pThePacket) || As<SM_K7_Req_SkillEquip>(pThePacket)) m_bNeedRefresh = true;
    }

    void OnClick_Btn_SkillLab_Bottom(size_t nTab) {
        for (size_t i = 0; i < m_lstTabz.size(); ++i) {
            m_lstSkillLab_Slotz[i]->SetViewState(i == nTab);
            SetActive(m_lstTab_Markz[i], i == nTab);
        }
        // The refresh comes before the check, because UpdateView_Main gives the slots their skills
        // and CheckEquipSkillSlot compares against those.
        RefreshUI();
        m_lstSkillLab_Slotz[nTab]->CheckEquipSkillSlot(PosOf(nTab));
    }

    void OnClick_Btn_SkillLab_Upgrade() {
        using enum ERRCODE;
        if (!m_SelectedSkillData) return UI_Common_Popup::Refuse(Say::ChooseASkillFirst);
        // Too few points lead to the offer instead of a request: with 12 in the pack and 30
        // needed, the shop's refill opens and nothing is sent.
        if (nSkillPoints() < m_SelectedSkillData.nNeedUpgradeItemCnt()) return Offers::kSkillPoint.Open();
        // Taken before the request and copied into the effect message, so the message names the
        // skill that was practised, whatever the selection is by then.
        const int64_t nDBIdx = m_SelectedSkillData.nDBIdx();
        SkillData upgraded;
        if (Succeeded(K7DAziMgr::pRequest()->ReqVDLSkillUpgrade(nDBIdx, upgraded),
                      {{FAIL, Say::SkillNotPractised},
                       {SKILLUPGRADE_FAIL, Say::SkillNotPractised},
                       {SKILLUPGRADE_FAIL_SKILLDBIDX, Say::SkillNotKnownYet},
                       {SKILLUPGRADE_FAIL_SKILLPOINT, Say::TooFewWornPages},
                       {SKILLUPGRADE_FAIL_OVERLEVEL, Say::SkillCantOutgrowYou}})) {
            Post<_Msg4Client_VDL_SkillUpgrade_FX>([=](auto& msg) { msg.nDBIdx = nDBIdx; });
            PlaySound("success_0", 0.9f);
        }
        // Runs after a refusal too, so the points and the level shown are those the user data
        // holds now.
        RefreshUI();
    }

    void UpdateView_Main() override {
        // In the order of the tabs, since the loop picks the stage by the tab's index.
        const int32_t nOpenStagez[] = {GlobalValue::nSkillSlotOpenBattleStage0, GlobalValue::nSkillSlotOpenBattleStage1,
                                       GlobalValue::nSkillSlotOpenBattleStage2,
                                       GlobalValue::nSkillSlotOpenBattleStage3};
        for (size_t i = 0; i < m_lstTabz.size(); ++i) {
            const auto n = int32_t(i);
            const SkillData skill = K7DAziMgr::GetEquippedSkill(PosOf(i));
            // The opening stage itself is already open: with 50 in the table, stage 49 is locked
            // and stage 50 is not.
            const bool bIsLocked = K7DAziMgr::pUserData()->nBattleStage() < nOpenStagez[i];
            m_lstSkillLab_Slotz[i]->SetData(n);
            SetTexture(m_lstSkill_Iconz[i], skill ? std::string_view(skill.szIconName()) : "Skill_Slot_Empty");
            // A hanging skill comes first, even on a locked hook. An empty locked hook stays
            // blank, as the block's own text speaks for it, and an empty open one gets its own
            // words.
            SetLabelText(m_lstSkill_Levelz[i],
                         skill       ? Format("{0}\n{1}", skill.szName(), Lang(Say::SkillLevel, skill.nUpgrade()))
                         : bIsLocked ? ""
                                     : Lang(Say::EmptyHook + n));
            SetActive(m_lstTab_Blockz[i], bIsLocked);
            // Adding the tab number to a text index needs the four texts to stand in a row in the
            // table, as do those from EmptyHook. The notice positions below are counted on from
            // SKILLLAB_SLOT_1 in the same way.
            SetLabelText(m_lstTab_Block_Textz[i], Lang(Say::FirstHookOpensAtStage + n));
            m_lstTab_Noticez[i]->SetDot(
                K7DAzi::Util::IsVDLUINoti(VDL_UINOTI_POS(Int(VDL_UINOTI_POS::SKILLLAB_SLOT_1) + n)));
        }
        UpdateView_Selected();
    }

    void UpdateView_Selected() {
        const SkillData& skill = m_SelectedSkillData;
        // WaitForLevel gives the reason why the skill can't rise yet, or an empty text when
        // nothing holds it back. Without a selection it isn't asked.
        const std::string szObstacle = skill ? WaitForLevel(skill.nUpgrade()) : "";
        const bool bMayRise = skill && szObstacle.empty();
        SetTexts({{lbl_SkillLab_Info_SkillPoint_NeedPoint, Say::PagesNeeded},
                  {lbl_SkillLab_Info_SkillPoint_NowPoint, Say::PagesYouHave}});
        // With nothing chosen there is no obstacle either, so the button reads as usual; bMayRise
        // is what switches it off and fades it.
        SetLabelText(lbl_SkillLab_Upgrade_Text, szObstacle.empty() ? Lang(Say::Practise) : szObstacle);
        SetButtonEnable(btn_SkillLab_Upgrade, bMayRise);
        lbl_SkillLab_Upgrade_Text->SetAlpha(bMayRise ? 1 : 0.55f);
        // The dot wants enough points, while the button doesn't. With 15 of 20 points the button
        // works without a dot, and the tap opens the offer for more.
        m_pCommon_Notice_Upgrade->SetDot(bMayRise && nSkillPoints() >= skill.nNeedUpgradeItemCnt());
        SetLabelText(lbl_SkillLab_Info_Header_Title, skill ? std::string(skill.szName()) : Lang(Say::Skill));
        SetLabelText(lbl_SkillLab_Info_Text, skill ? std::string(skill.szDesc()) : Lang(Say::FirstSkillComesLater));
        SetLabelText(lbl_SkillLab_Info_SkillPoint_NowPointValue, Amount(nSkillPoints()));
        SetLabelText(lbl_SkillLab_Info_SkillPoint_NeedPointValue,
                     Price(skill ? skill.nNeedUpgradeItemCnt() : 0, nSkillPoints()));
        // Hidden when nothing is chosen, since the return below leaves the level and power labels
        // with their former words.
        SetActive(trn_SkillLab_Info_Gain, bool(skill));
        if (!skill) return;
        // A skill grows in power only if the sheet has a row under its upgrade index, written as a
        // decimal string. The pointer is tested before the index is read. Without a row both power
        // labels are emptied, while the levels are still shown.
        const bool bGrows =
            skill.infoSkill && Sheet<After_SkillUpgradez>().Find(std::to_string(skill.infoSkill->nSkillUpgradeInfoIdx));
        SetLabelText(lbl_SkillLab_Info_SkillLevel_Text, Lang(Say::SkillLevel, skill.nUpgrade()));
        // The pair shows the step that one practice makes: level 7 on the left, 8 on the right,
        // with the power of each below.
        SetLabelText(lbl_SkillLab_Info_SkillLevel_Text_After, Lang(Say::SkillLevel, skill.nUpgrade() + 1));
        SetLabelText(lbl_SkillLab_Info_Skill_Value_Before01,
                     bGrows ? Lang(Say::SkillPower, Amount(skill.GetPower())) : "");
        SetLabelText(lbl_SkillLab_Info_Skill_Value_After01,
                     bGrows ? Lang(Say::SkillPower, Amount(skill.GetNextUpgradePower())) : "");
    }
};
WINDOW(UI_InGame_SkillLab_Popup)

// Its forerunner, which no frame loads: four places for skills, and no more.
class UI_InGame_SkillLab : public UI_BasePopup<UI_InGame_SkillLab> {
    SUB_LIST(UI_SlotItem_Skill, m_lstSlotItem_Skillz, "pref_SlotItem_Skill01..04");
};
WINDOW(UI_InGame_SkillLab)
}
