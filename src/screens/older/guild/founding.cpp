// A new guild: its name, a few words, its sign, and who may come in.
#include "app/k7dazi_mgr.h"
#include "app/messages/older_guild.h"
#include "app/msg_mgr.h"
#include "core/result_codes.h"
#include "core/util.h"
#include "marks.h"
#include "records/older/guild_messages.h"
#include "social.h"
#include "state/util.h"
#include "tables/global_value.h"
#include "tables/guild.h"
#include "tables/items.h"
#include "texts/account.h"
#include "texts/common.h"
#include "texts/guild.h"
#include "texts/town.h"
#include "ui/common_popup.h"

namespace KVR7 {

class UI_Wing_Created_ListItem : public UI_BaseItem { // the chosen sign; a tap offers the others
    BOUND(UILabel, lbl_Wing_Created_Name);
    BOUND(UITexture, txr_Wing_Created_Insignia);
    BOUND(UIButton, btn_Frame);
    const ItemInfo* m_pItemInfo = nullptr;

    void InitSetting() override { SetButtonEvent(btn_Frame, UI_Wing_Mark_Change_Popup::LoadAndOpen); }
    void DoMsg(const BasePacket* pThePacket) override {
        if (auto* p = As<_Msgz4Client_UI_Wing_Create_Select_ListItem>(pThePacket)) {
            // The index is that of an item, not of a row in GuildInitMark. If no such item is
            // found, name and picture are emptied.
            m_pItemInfo = Infoz<ItemInfo>(p->nSelectedIdx);
            m_bNeedRefresh = true;
        }
    }
    void UpdateView_Main() override {
        SetLabelText(lbl_Wing_Created_Name, m_pItemInfo ? Lang(m_pItemInfo->nName_Idx) : "");
        SetTexture(txr_Wing_Created_Insignia, m_pItemInfo ? m_pItemInfo->szIconName : Text());
    }
};
WINDOW(UI_Wing_Created_ListItem)

class UI_Wing_Created : public UI_Base {
    BOUND(UISprite, spr_Wing_Name_Bar, spr_Wing_Notice_Bar);
    BOUND(UILabel, lbl_Wing_Name_Text, lbl_Wing_Notice_Text, lbl_Wing_Created_Name, lbl_Wing_Created_Notice);
    BOUND(UILabel, lbl_Wing_Created_Cost, lbl_Wing_Created_Cost_Context);
    SUB(UI_Wing_Created_ListItem, m_pWing_Created_ListItem);
    SUB(UI_WingJoinType, m_pWingJoinType);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeC);

    Ref<UIInput> m_pWing_Created_NameInputBar, m_pWing_Created_NoticeInputBar;
    // Follows the same message as the sign shown in m_pWing_Created_ListItem, so what is seen and
    // what is sent agree.
    int32_t m_nSelectMarkIdx = 0;
    bool m_bAwaitsAnswer = false; // and has hidden itself for that time

    void InitSetting() override {
        m_pWing_Created_NameInputBar = &PlainInput(spr_Wing_Name_Bar->GetGameObject(), lbl_Wing_Name_Text);
        m_pWing_Created_NameInputBar->characterLimit = GlobalValue::nMaxNickNameLen;
        m_pWing_Created_NoticeInputBar = &PlainInput(spr_Wing_Notice_Bar->GetGameObject(), lbl_Wing_Notice_Text);
        // Submitting the notice founds the guild just as the button does, with the same checks.
        SetInputSubmit(m_pWing_Created_NoticeInputBar, [this] { OnClick_Btn_Wing_Created(); });
        m_pFrameWork_Button_TypeC->Set(Say::FoundGuild, [this] { OnClick_Btn_Wing_Created(); });
    }

    void OnShow() override {
        // Taking the flag back here makes the next ordinary opening start afresh.
        if (std::exchange(m_bAwaitsAnswer, false)) return; // all stays as it was refused
        // A fresh opening proposes a sign by chance: with five marks the roll goes from 0 to 4. It
        // is posted rather than set, so that this window and the list item both learn of it. An
        // empty table posts nothing, which also keeps the upper bound from becoming -1.
        if (const Sheet<GuildInitMark> marks; marks.size())
            Post<_Msgz4Client_UI_Wing_Create_Select_ListItem>([&](auto& msg) {
                msg.nSelectedIdx = marks[size_t(Dice::Show().Roll(0, int32_t(marks.size()) - 1))]->nItemInfoIdx;
            });
        m_pWing_Created_NameInputBar->Set("");
    }

    void DoMsg(const BasePacket* pThePacket) override {
        if (auto* p = As<_Msgz4Client_UI_Wing_Create_Select_ListItem>(pThePacket)) m_nSelectMarkIdx = p->nSelectedIdx;
        if (auto* p = As<SM_K7_Req_FleetMake>(pThePacket)) OnAnswer(p->nErrCode);
        if (As<SM_K7_Req_FleetLeave>(pThePacket)) Hide();
    }
    void OnAnswer(ERRCODE nCode) {
        if (nCode == ERRCODE::SUCCESS) {
            // Cleared before anything else is shown, or the next opening would be taken for a
            // return after a refusal and skip its new sign and empty name.
            m_bAwaitsAnswer = false;
            return Post<_Msgz4Client_UI_Wing_Refresh>();
        }
        if (nCode == ERRCODE::FLEETMAKE_FAIL_DUPLICATE_NAME)
            UI_Common_Popup::Tell(Say::GuildNameIsTaken);
        else
            DebugEx::LogError("Error - MSG_SM_K7_Req_FleetMake : {0}", EnumName(nCode));
        // The flag is left set on purpose of OnShow, which reads it to keep the typed words. If
        // the player has reopened the window meanwhile, OnShow has already cleared it and nothing
        // needs showing.
        if (m_bAwaitsAnswer) Show();
    }

    void UpdateView_Main() override {
        SetTexts({{lbl_Wing_Created_Name, Say::NameOfTheGuild}, {lbl_Wing_Created_Notice, Say::WordsForThoseAtDoor}});
        SetTexts({{lbl_Wing_Created_Cost, Say::PriceOfFounding}});
        SetLabelText(lbl_Wing_Created_Cost_Context, GlobalValue::nGuild_CreateCost);
        m_pWing_Created_NameInputBar->SetDefaultText(Lang(Say::NameOfTheGuild));
        m_pWing_Created_NoticeInputBar->SetDefaultText(Lang(Say::WordsForThoseAtDoor));
    }

    void OnClick_Btn_Wing_Created() {
        // An untouched field may hold its prompt as its value, so text equal to the prompt counts
        // as empty.
        auto typed = [](const UIInput& input) { return input.Value() == input.DefaultText() ? "" : input.Value(); };
        const std::string szName = typed(*m_pWing_Created_NameInputBar);
        const std::string szNotice = typed(*m_pWing_Created_NoticeInputBar);
        if (szName.empty()) return UI_Common_Popup::SetPopup(Say::AMessage, Say::GuildNeedsName);
        // All the checks run while the list is built, but only the first that fails is told, so
        // their order is the order of importance to the player. The bounds themselves pass: a
        // notice of exactly nMaxFleetInfoLength bytes, or a purse of exactly the price.
        const std::pair<bool, int32_t> refusals[] = {
            {szName.find(' ') != szName.npos, Say::NoBlanksInGuildName},
            {!K7DAzi::Util::CheckProhibitionName(szName), Say::GuildNameWontDo},
            {!K7DAzi::Util::CheckNickNameLength(szName), Say::GuildNameTooShortOrLong},
            {_Preset::Util::GetByteCount(szNotice) > GlobalValue::nMaxFleetInfoLength, Say::GuildWordsTooLong},
            {K7DAziMgr::GetMyGhem() < GlobalValue::nGuild_CreateCost, Say::NoGlimmerForGuild}};
        for (auto [bFails, nTextIdx] : refusals)
            if (bFails) return UI_Common_Popup::Tell(nTextIdx);
        _MsgMgr::ReqFleetMake(szName, szNotice, m_nSelectMarkIdx, m_pWingJoinType->m_bIsAutoJoin);
        // Tells OnAnswer to bring the window back if the request is refused, and OnShow to leave
        // the fields alone then.
        m_bAwaitsAnswer = true;
        Hide();
    }
};
WINDOW(UI_Wing_Created)
}
