// Good news that shows for two seconds over the game, and takes no taps.
#include "battle/windows/frame.h"
#include "core/result_codes.h"
#include "records/account_messages.h"
#include "records/hero_messages.h"
#include "records/items.h"
#include "tables/infoz_mgr.h"
#include "tables/items.h"
#include "ui/ui_base.h"
#include "ui/ui_mgr.h"

namespace KVR7 {

class UI_BaseTimedPanel : public UI_Base {
protected:
    // Shows the panel for two seconds. With a callback the panel is not hidden here, so the
    // callback has to hide it or flash it again.
    void Flash(Dele_VoidCallback then = {}) {
        Show();
        RefreshUI();
        DoFx(trn_UIObj);
        After(2, [this, then] {
            if (then)
                then();
            else
                Hide();
        });
    }
};

class UI_Common_LevelUp : public UI_BaseTimedPanel {
    BOUND(UILabel, lbl_Common_LevelUP);
    int32_t m_nNewLevel = -1;

    void DoMsg(const BasePacket* pThePacket) override {
        auto* p = As<SM_VD_Msg_LevelUp>(pThePacket);
        if (!p || p->nErrCode != ERRCODE::SUCCESS) return;
        m_nNewLevel = p->nLevel;
        m_bNeedRefresh = true;
        // While the panel shows, another level only changes the number, without more time or a
        // second sound. One gained while Announce still waits starts that wait anew, and the
        // latest level is shown.
        if (!m_bIsShow) Restart("Announce", Announce());
    }
    Routine Announce() { // the banner of the first stage is still there when its first monster falls
        // Outside a battle there is no frame, and the wait is over at once.
        co_await Until([] { return !UI_InGame_Frame::Instance() || !UI_InGame_Frame::Instance()->IsNamingTheFight(); });
        PlaySound("LevelUP");
        Flash();
    }
    void UpdateView_Main() override { SetLabelText(lbl_Common_LevelUP, Format("LV {0}", m_nNewLevel)); }
};
WINDOW(UI_Common_LevelUp)

// The older game's medals, one after the other.
class UI_Common_GetMedal : public UI_BaseTimedPanel {
    BOUND(UILabel, lbl_Common_GetMedal_MedalName);
    BOUND(UITexture, txr_Common_GetMedal_MedalIcon);
    // The first entry is the medal on show. It stays until its time is up, so a queue with
    // anything in it means the display is already running.
    std::vector<int32_t> m_getMedalQueue;

    void DoMsg(const BasePacket* pThePacket) override {
        auto* p = As<SM_K7_Req_MedalRecv>(pThePacket);
        if (!p) return;
        // Must be read before the new medals go in; afterwards the queue would look busy and
        // nothing would start the display.
        const bool bWasIdle = m_getMedalQueue.empty();
        for (auto& pMedal : p->medalItemInfoz) m_getMedalQueue.push_back(pMedal->nInfoIdx);
        if (bWasIdle) Restart("ShowGetMedal", ShowGetMedal());
    }
    Routine ShowGetMedal() {
        // Gives way to the level-up panel for about ten seconds at most, then shows the medals
        // regardless.
        for (double fLimit = 10; _UIMgr::IsShowingLevelUp() && fLimit >= 0; fLimit -= WAITING_TIME_1)
            co_await Seconds(WAITING_TIME_1);
        ShowNext();
    }
    void ShowNext() {
        if (m_getMedalQueue.empty()) return Hide();
        // The medal leaves the queue only after its two seconds, and the next call shows the one
        // behind it or hides the panel. Three medals thus take about six seconds.
        Flash([this] {
            m_getMedalQueue.erase(m_getMedalQueue.begin());
            ShowNext();
        });
    }
    void UpdateView_Main() override {
        auto* pItem = m_getMedalQueue.empty() ? nullptr : Infoz<ItemInfo>(m_getMedalQueue[0]);
        if (!pItem) return;
        SetTexture(txr_Common_GetMedal_MedalIcon, pItem->szIconName);
        SetTexts({{lbl_Common_GetMedal_MedalName, pItem->nName_Idx}});
    }
};
WINDOW(UI_Common_GetMedal)
}
