/*
 * Fills a row with one letter and sends the requests of its two buttons. The server's answers
 * reach every row, so a row compares the letter's index with its own before it reacts. A letter
 * that was taken or thrown away leaves the row with its result as a caption and both buttons off,
 * until SetupItem gives it a letter again. GetCloseTime is static and needs no row.
 */
#include "gift_row.h"
#include "app/msg_mgr.h"
#include "core/clock.h"
#include "core/result_codes.h"
#include "texts/common.h"
#include "texts/shop.h"
#include "ui/common_popup.h"

namespace KVR7 {
WINDOW(UI_Gift_ListItem)

void UI_Gift_ListItem::SetupItem(const Ptr<_PostBoxInfo>& pPost) {
    m_PostBoxInfo = pPost;
    if (!pPost) return;
    // Only these two kinds carry a table index worth adding to the label.
    const bool bHasItems = pPost->nPostType == POST_TYPE::ITEM || pPost->nPostType == POST_TYPE::TATICIAN;
    // A negative title index means that the title came as text with the letter; from 0 on it is
    // looked up among the translations.
    SetLabelText(lbl_Gift_SenderName, pPost->nTitleIdx < 0 ? pPost->szTitleMsg : Text(Lang(pPost->nTitleIdx)));
    SetLabelText(lbl_Gift_SenderLV, pPost->nPostIdx);
    SetLabelText(lbl_Gift_SenderClass, Format("state: {0}", Int(pPost->nState)));
    SetLabelText(lbl_Gift_GiftName, Format("{0}{1} x{2}", pPost->nPostType,
                                           bHasItems ? "_" + pPost->GetDBIdxString() : "", pPost->nValue));
    SetTexts({{lbl_Receive_Text, Say::TakeGift}, {lbl_Discard_Text, Say::ThrowAway}});
    // The handlers hold the letter, not the row, so they ask for the very letter they were set up
    // with.
    SetButtonEvent(btn_Receive, [pPost] { _MsgMgr::ReqPostBoxOpen(pPost->nPostIdx); });
    SetButtonEvent(btn_Discard, [pPost] { _MsgMgr::ReqPostBoxDrop(pPost->nPostIdx); });
    SetButtonEnable(btn_Receive, true);
    SetButtonEnable(btn_Discard, true);
    Show();
}

void UI_Gift_ListItem::DoMsg(const BasePacket* pThePacket) {
    if (!m_PostBoxInfo) return;
    if (auto* p = As<SM_K7_Req_PostBoxOpen>(pThePacket);
        p && p->postBox && p->postBox->nPostIdx == m_PostBoxInfo->nPostIdx) {
        // With a full pack the letter is still there, so the buttons stay on for another try.
        if (p->nErrCode == ERRCODE::FAIL_INVENTORYFULL)
            UI_Common_Popup::Refuse(Say::PackFull);
        else
            Settle(lbl_Receive_Text, Say::GiftTaken);
    }
    if (auto* p = As<SM_K7_Req_PostBoxDrop>(pThePacket); p && p->nPostIdx == m_PostBoxInfo->nPostIdx)
        Settle(lbl_Discard_Text, Say::GiftThrownAway);
}
void UI_Gift_ListItem::Settle(UILabel* pLabel, int32_t nTextIdx) {
    SetTexts({{pLabel, nTextIdx}});
    SetButtonEnable(btn_Receive, false);
    SetButtonEnable(btn_Discard, false);
}

std::string UI_Gift_ListItem::GetCloseTime(int64_t nTheUnixTime) {
    const int64_t nLeft = nTheUnixTime - _Preset::Global::NowUnixTime();
    // Whole units, rounded down: 90000 seconds left are 1 day, 7199 are 1 hour, 59 are 0 minutes.
    return nLeft >= 86400  ? Lang(Say::DaysLeft, nLeft / 86400)
           : nLeft >= 3600 ? Lang(Say::HoursLeft, nLeft / 3600)
                           : Lang(Say::MinutesLeft, nLeft / 60);
}
}
