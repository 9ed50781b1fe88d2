/*
 * Lists the tacticians, lets one be appointed, dismissed or promoted, and plays a tactician's bow.
 * The page works in two ways: by itself it shows the equipped tactician, and in the storage it
 * shows the one in m_nSelectedIdx. Buttons send requests, the replies reach DoMsg, and that marks
 * the page for a refresh, in which UpdateView_Main reads the user's data afresh. The bow is a
 * popup and a model view that share one message with a phase: WANTED opens the popup, and OVER
 * stops the routine and hides it.
 */
#include "tacticians.h"
#include "app/k7dazi_mgr.h"
#include "app/messages/older_lobby.h"
#include "app/msg_mgr.h"
#include "core/result_codes.h"
#include "engine/motion/animation.h"
#include "records/item_messages.h"
#include "scenes/older/npc_standing.h"
#include "state/older_user_data.h"
#include "state/user_data.h"
#include "tables/items.h"
#include "tables/progress.h"
#include "texts/common.h"
#include "texts/town.h"
#include "ui/common_popup.h"

namespace KVR7 {
WINDOW(UI_Tactician_Effects)
WINDOW(UI_Command_EmployList_ListItem)
WINDOW(UI_Command_Tactician)

void UI_Tactician_Effects::SetEffects(const TacticianUpgrade* pTheNow, const TacticianUpgrade* pTheNext) {
    using Row = TacticianUpgrade;
    // The order here decides which caption and which gauge an effect gets, so all three lists have
    // to be changed together.
    static constexpr float Row::*kEffects[] = {&Row::fEffect_Attack, &Row::fEffect_Deffence,
                                               &Row::fEffect_HP,     &Row::fEffect_EXP,
                                               &Row::fEffect_Ghem,   &Row::fEffect_DropProbability};
    // The captions must follow one another in Say in the order of the table: fEffect_HP, at 2,
    // takes AdviserAttack + 2.
    constexpr int32_t kFirstCaption = Say::AdviserAttack;
    for (size_t i = 0; i < std::size(kEffects); ++i) {
        auto fill = [&](const Row* p) { // empty at 0.9 and full at 1.3; rounded, since the gauge writes it out
            // An effect of 1.1 gives 0.2 * 2500 = 500, and so a gauge of 0.5. A missing row gives
            // 0. Nothing is clamped here, so a value under 0.9 comes out negative.
            return p ? std::round((p->*kEffects[i] - 0.9f) * 2500) / 1000 : 0.f;
        };
        SetLabelText(m_lstCaptionz[i], Lang(kFirstCaption + int32_t(i)));
        m_lstGaugez[i]->SetGaugeValue(fill(pTheNow), fill(pTheNext));
    }
}

// -- A row

void UI_Command_EmployList_ListItem::SetTacticianData(const TacticianData& tactician, bool bTheSelected) {
    m_pTacticianData = tactician;
    SetItemSelected(bTheSelected);
}
void UI_Command_EmployList_ListItem::FrameWorkInit() {
    m_pFrameWork_Button_Mandate->Set(Say::Appoint, [this] {
        if (!m_pTacticianData) return;
        // In the storage this moves the selection to the row at once, without waiting for the
        // reply. When the reply comes, the page goes back to whoever is really equipped, whatever
        // the result was.
        if (m_onMandate) m_onMandate(m_pTacticianData.nDBIdx());
        _MsgMgr::ReqTicticianEquip(m_pTacticianData.nDBIdx(), ITEM_EQUIPPOS::TACTICIAN);
    });
    m_pFrameWork_Button_UnMandate->Set(Say::Dismiss, [this] {
        // Dismissal is the same request, with the position for not being equipped.
        if (m_pTacticianData) _MsgMgr::ReqTicticianEquip(m_pTacticianData.nDBIdx(), ITEM_EQUIPPOS::NOT_EQUIPPED);
    });
}
void UI_Command_EmployList_ListItem::UpdateView_Main() {
    auto& tactician = m_pTacticianData;
    if (!tactician) return Hide();
    SetActive(trn_SelectList, m_bSelected);
    // One of the two buttons is open at a time: the selected row can be dismissed, the others
    // appointed.
    m_pFrameWork_Button_Mandate->SetEnabled(!m_bSelected);
    m_pFrameWork_Button_UnMandate->SetEnabled(m_bSelected);
    m_pFrameWork_IconSlot->SetItemIcon(tactician.infoTactician, false);
    SetLabelText(lbl_TacticianInfor_Name, tactician.szName());
    SetLabelText(lbl_TacticianInfor_Level, Format("Lv{0}", tactician.tacticianInfo->nUpgrade));
    m_pTactician_Effects->SetEffects(tactician.infoTacticianUpgrade);
}

// -- The page

int64_t UI_Command_Tactician::EquippedDBIdx() {
    auto pEquipped = K7DAziMgr::pPCInfo() ? K7DAziMgr::pPCInfo()->equippedTactician() : nullptr;
    // With no player info or nobody equipped the answer is -1, and PostSelect may carry that too.
    return pEquipped ? pEquipped->nDBIdx : -1;
}
void UI_Command_Tactician::PostSelect(int64_t nTheDBIdx) {
    Post<_Msg4Client_Tactician_Select>([&](auto& msg) { msg.nDBIdx = nTheDBIdx; });
}
TacticianData UI_Command_Tactician::Current() const {
    auto* pMy = K7DAziMgr::pUserData();
    // Looked up anew on each call, so it follows an upgrade or a change of tactician. Without user
    // data the result is empty, and callers have to test it.
    return TacticianData(pMy ? pMy->older->tacticianDic.get(m_bInStorage ? m_nSelectedIdx : EquippedDBIdx()) : nullptr);
}

void UI_Command_Tactician::FrameWorkInit() {
    m_pFrameWork_Button_Promote->Set(Say::PromoteAdviser, [this] {
        // While the effect of the last promotion still plays, another press sends nothing.
        if (Current() && !m_pCommand_Upgrade_Effect->m_bShowEffect) _MsgMgr::ReqTacticianUpgrade(Current().nDBIdx());
    });
}
// Turns the page into its storage form: selection now comes from m_nSelectedIdx, rows report an
// appointment through PostSelect, and the equipped tactician is selected to begin with.
void UI_Command_Tactician::ServeStorage() {
    m_bInStorage = true;
    for (auto& pRow : m_lstListItemz) pRow->m_onMandate = PostSelect;
    PostSelect(EquippedDBIdx());
}

// Messages of the four kinds named here end in a refresh, a failed reply too; others return before
// the flag is set. The bow's phases change nothing else on the page.
void UI_Command_Tactician::DoMsg(const BasePacket* pThePacket) {
    if (auto* p = As<SM_K7_Req_TacticianUpgrade>(pThePacket)) {
        if (p->nErrCode == ERRCODE::SUCCESS && m_bIsShow) m_pCommand_Upgrade_Effect->Play();
        // Only the storage tells of this failure; the page by itself just refreshes.
        if (p->nErrCode == ERRCODE::TACTICIAN_UPGRADE_FAIL_PERCENT && m_bInStorage)
            UI_Common_Popup::Tell(Say::AdviserNeedsMoreTime);
    } else if (auto* p = As<_Msg4Client_Tactician_Select>(pThePacket)) {
        m_nSelectedIdx = p->nDBIdx;
    } else if (As<SM_K7_Req_TacticianEquip>(pThePacket)) {
        m_nSelectedIdx = EquippedDBIdx();
    } else if (!As<_Msgz4Client_UI_Command_Tactician_RTT>(pThePacket)) {
        return;
    }
    m_bNeedRefresh = true;
}

std::string UI_Command_Tactician::PortraitOf(const TacticianData& tactician) const {
    if (tactician.infoTactician) {
        const std::string szPath = tactician.infoTactician->szIconName;
        // Keeps what follows the last slash: a/b/face becomes face. Without a slash rfind gives
        // npos, which plus 1 wraps to 0, so the whole name is kept.
        return szPath.substr(szPath.rfind('/') + 1);
    }
    if (K7DAziMgr::bIsAxis()) return "icon_special_tactician_axis";
    // With no tactician the portrait depends on the side. Outside the storage a player of neither
    // side gets the allied one; in the storage he gets none.
    return K7DAziMgr::bIsAlli() || !m_bInStorage ? "icon_special_tactician_allies" : "";
}

void UI_Command_Tactician::UpdateView_Main() {
    const TacticianData current = Current();
    const auto all = K7DAziMgr::GetMyTacticianList();
    m_pFrameWork_PageButton->Fill(m_lstListItemz, all, [&](auto& row, auto& one) {
        // The storage marks the one tactician with the same nDBIdx. The page by itself compares
        // nInfoIdx, so every tactician of the same kind is marked.
        row.SetTacticianData(one,
                             m_bInStorage ? one.nDBIdx() == current.nDBIdx() : one.nInfoIdx() == current.nInfoIdx());
    });
    SetLabelText(lbl_Empty, all.empty() ? Lang(Say::NoAdviserYet) : "");

    SetTexts({{lbl_Tactician_Portrait_Title, Say::Advisers},
              {lbl_Tactician_Ability, Say::NowAndNext},
              {lbl_Tactician_Now_Now, Say::LevelNow},
              {lbl_Tactician_Next_Next, Say::LevelNext}});
    SetLabelText(lbl_Tactician_Portrait_Name, current.infoTactician ? std::string(current.szName())
                                              : m_bInStorage        ? "-"
                                                                    : "");
    SetTexture(txr_Tactician_Portrait_Texture, PortraitOf(current));

    // Reads infoTactician without a check. The calls below keep to that: pNow is looked up only
    // when it is there, and pNext only when pNow was found.
    auto rowAt = [&](int32_t nBuildUp) {
        return Infoz<After_TacticianUpgradez>(current.infoTactician->nItemUpgradeInfoIdx, nBuildUp);
    };
    auto* pOwn = current.infoTacticianUpgrade;
    // Without an upgrade row of its own a tactician counts as build-up 0, and the next is 1; one
    // at 2 is set beside 3.
    auto* pNow = current.infoTactician ? rowAt(pOwn ? pOwn->nBuildUp : 0) : nullptr;
    auto* pNext = pNow ? rowAt(pNow->nBuildUp + 1) : nullptr;
    if (current && !pNext) DebugEx::LogError("No next TacticianUpgrade for item {0}", current.nInfoIdx());
    SetLabelText(lbl_Tactician_Now_LV, Format("Lv{0}", pNow ? pNow->nBuildUp : 0));
    // With no next row the page shows level 0, and the price below is 0 as well.
    SetLabelText(lbl_Tactician_Next_LV, Format("Lv{0}", pNext ? pNext->nBuildUp : 0));
    m_pTactician_Effects_Now->SetEffects(pNow);
    m_pTactician_Effects_Next->SetEffects(pNow, pNext);
    m_pFrameWork_Button_Promote->SetPrice("MainFrame_Icon3", pNext ? pNext->nUpgradeGhem : 0, K7DAziMgr::GetMyGhem());
    m_pFrameWork_Button_Promote->SetEnabled(bool(current));
}

// The same page as a tab of the storage.
class UI_AirplaneStorage_Tactician : public UI_Base {
    SUB(UI_FrameWork_NpcStanding, m_pFrameWork_NpcStanding);
    SUB(UI_FrameWork_MyResource, m_pFrameWork_MyResource_Ghem);
    SUB(UI_Command_Tactician, m_pCommand_Tactician);

    void FrameWorkInit() override {
        m_pFrameWork_NpcStanding->SetViewInfo(7);
        m_pFrameWork_MyResource_Ghem->SetResourceType(UI_FrameWork_MyResource::GHEM);
        // The page does not know by itself that it sits in the storage; without this call it would
        // go on showing the equipped tactician.
        m_pCommand_Tactician->ServeStorage();
    }
    void OnShow() override { Post<_Msg4Client_Make_ScrollView>(); }
};
WINDOW(UI_AirplaneStorage_Tactician)

// -- A tactician's bow: it plays once, or is skipped

class UI_Command_Tactician_RTT : public UI_ModelView {
public:
    // WANTED asks the popup to open, BEGUN is posted once it is shown, and OVER ends the bow,
    // whether it has played out or was skipped.
    enum Phase : int32_t { OVER = -1, BEGUN, WANTED };
    static void PostPhase(Phase nThePhase) {
        Post<_Msgz4Client_UI_Command_Tactician_RTT>([&](auto& msg) { msg.nRTTAnimationPhase = nThePhase; });
    }

private:
    int32_t m_nTextureWidth() const override { return 1980; }
    int32_t m_nTextureHeight() const override { return 1134; }
    void InitSetting() override { SetModel("Adviser_Herald"); }
    void OnShow() override { Restart("FindTactician", FindTactician()); }
    void OnHide() override { StopRoutine("FindTactician"); }
    void DoMsg(const BasePacket* pThePacket) override {
        auto* p = As<_Msgz4Client_UI_Command_Tactician_RTT>(pThePacket);
        // OVER comes from Skip or from the end of FindTactician itself, where nothing is left to
        // stop.
        if (p && p->nRTTAnimationPhase == OVER) StopRoutine("FindTactician");
    }
    Routine FindTactician() {
        co_await NextFrame(); // a figure that has just appeared begins anew
        SetTrigger("Victory");
        // The popup stays for as long as the clip lasts. Without such a clip the wait is zero
        // seconds, and OVER follows.
        co_await Seconds(LengthOf("_Victory"));
        PostPhase(OVER);
    }
    // Takes the first clip whose name ends this way, so whatever stands before the suffix may
    // differ from model to model.
    float LengthOf(std::string_view szClip) const { // 0: there is none
        for (auto* pAnimator : GetGameObject().GetInChildren<Animator>())
            for (auto& pClip : pAnimator->Clips())
                if (pClip->name.ends_with(szClip)) return pClip->Length();
        return 0;
    }
};
WINDOW(UI_Command_Tactician_RTT)

class UI_Command_Tactician_Popup : public UI_BasePopup<UI_Command_Tactician_Popup> {
    BOUND(UILabel, lbl_Skip);
    BOUND(UIButton, btn_Skip);
    SUB(UI_Command_Tactician_RTT, m_pCommand_Tactician_RTT);
    using View = UI_Command_Tactician_RTT;

    void InitSetting() override {
        // Posts OVER and does not hide directly, so that the same message stops the model's
        // routine and closes the popup.
        SetButtonEvent(btn_Skip, [] { View::PostPhase(View::OVER); });
    }
    // The popup's own DoMsg passes over BEGUN, so being shown does not call Show again.
    void OnShow() override { View::PostPhase(View::BEGUN); }
    void UpdateView_Main() override { SetTexts({{lbl_Skip, Say::Skip}}); }
    void DoMsg(const BasePacket* pThePacket) override {
        auto* p = As<_Msgz4Client_UI_Command_Tactician_RTT>(pThePacket);
        if (p && p->nRTTAnimationPhase == View::OVER) Hide();
        if (p && p->nRTTAnimationPhase == View::WANTED) Show();
    }
};
WINDOW(UI_Command_Tactician_Popup)
}
