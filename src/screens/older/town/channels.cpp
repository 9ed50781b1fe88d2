// The town's channels, each with how full it is, and the way from one to another.
#include "app/k7dazi_mgr.h"
#include "app/messages/older_town.h"
#include "app/msg_mgr.h"
#include "app/value_mgr.h"
#include "scenes/older/lobby_scene.h"
#include "screens/older/common/main_screen.h"
#include "state/older_user_data.h"
#include "state/user_data.h"
#include "texts/common.h"
#include "texts/town.h"
#include "town.h"
#include "ui/common_popup.h"

namespace KVR7 {

// One row of the channel list. The scroll view reuses rows, so what a row shows depends wholly on
// the record it holds at its next redraw.
class UI_AirField_Select_ListItem : public UI_BaseItem {
    BOUND(Transform, trn_AirField_Select_MyChannel);
    BOUND(UILabel, lbl_AirField_Select_Town);
    BOUND(UISprite, spr_AirField_Select_Gauge);
    SUB(UI_FrameWork_Button, m_pFramework_Button_TypeC);

public:
    // Assigned by SetupListItem; null for an index past the end of the list, and the row then
    // hides itself.
    Ptr<_TownInfo> m_TownInfo;

private:
    // Reads through m_TownInfo without a test, so a caller has to rule out null first, as both
    // callers below do.
    bool IsHere() const { return m_TownInfo->nTownNum == K7DAziMgr::pUserData()->older->nTownNum; }

    void FrameWorkInit() override {
        m_pFramework_Button_TypeC->Set(Say::GoToSquare, [this] {
            // The handler is set once but reads the record at the click, so it follows the row
            // when the list gives it another channel.
            if (!m_TownInfo) return;
            if (IsHere()) return UI_Common_Popup::Tell(Say::OnThatSquareAlready);
            // Both refusals above return before this, so the spinner is not started for a move
            // that is not asked for.
            SceneMgr_Lobby::SetEnableSpinner(true);
            Post<_Msg4Client_TownChange_Clear>();
            _MsgMgr::ReqTownChange(*m_TownInfo);
            Post<_Msg4Client_UI_AirField_Channel_Select_popup_Close>();
        });
    }
    void UpdateView_Main() override {
        if (!m_TownInfo) return Hide();
        SetActive(trn_AirField_Select_MyChannel, IsHere());
        SetLabelText(lbl_AirField_Select_Town, Town::ChannelName(m_TownInfo->nTownNum));
        SetGauge(spr_AirField_Select_Gauge, m_TownInfo->fFullRatio(), 1);
    }
};
WINDOW(UI_AirField_Select_ListItem)

// The recycled list, on the popup's own object.
class UI_AirField_Select_ListItem_ScrollView : public UI_BaseMain {
public:
    // Has to be filled before the popup is first shown, since these are the rows handed to
    // MakeScrollView.
    std::vector<UI_BaseItem*> m_rows;
    // While false, the message to build the list is ignored; the popup switches it on when shown
    // and off when hidden.
    bool m_bListenMsg = true;

private:
    // A reference to the manager's own list, so its size and entries can differ from one call to
    // the next.
    static const List<Ptr<_TownInfo>>& Channelz() { return _gValueMgr::Instance()->m_lstTownInfoz; }

    Routine Initialize() override {
        m_bIsReady = true;
        co_return;
    }
    void DoMsg(const BasePacket* pThePacket) override {
        auto* p = As<_Msg4Client_Make_ScrollView_UI_AirField_Channel_Select_popup>(pThePacket);
        if (!p || !m_bListenMsg) return;
        // The row count is taken here, while SetupListItem reads the list again later, which is
        // why that method checks its index.
        Restart("MakeScrollView", MakeScrollView({m_rows, int32_t(Channelz().size()), p->onFinished}));
    }
    void SetupListItem(UI_BaseItem& row, int32_t i) override {
        // With three channels, rows 0 to 2 get a record and an index of 3 gets null.
        static_cast<UI_AirField_Select_ListItem&>(row).m_TownInfo =
            i < std::ssize(Channelz()) ? Channelz()[i] : nullptr;
    }
};

class UI_AirField_Channel_Select_popup : public UI_BasePopup<UI_AirField_Channel_Select_popup> {
    BOUND(UILabel, lbl_NoChannel);
    SUB_LIST(UI_AirField_Select_ListItem, m_lstChannelz, "pref_AirField_Select_ListItem00..09");
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeC);
    Ref<UI_AirField_Select_ListItem_ScrollView> m_ScrollViewMain;

    void FrameWorkInit() override {
        SetTitle(Say::SquareNumber);
        m_pFrameWork_Button_TypeC->Set(Say::AllRight, [this] { Hide(); });
        // The list is added here, before OnShow and OnHide, which use it without a test.
        m_ScrollViewMain = &GetGameObject().Add<UI_AirField_Select_ListItem_ScrollView>();
        m_ScrollViewMain->m_rows = {m_lstChannelz.begin(), m_lstChannelz.end()};
    }
    void OnShow() override {
        // Listening comes before the post, because the list would drop the message otherwise.
        m_ScrollViewMain->m_bListenMsg = true;
        Post<_Msg4Client_Make_ScrollView_UI_AirField_Channel_Select_popup>();
    }
    void OnHide() override { m_ScrollViewMain->m_bListenMsg = false; }
    void DoMsg(const BasePacket* pThePacket) override {
        if (As<_Msg4Client_UI_AirField_Channel_Select_popup_Close>(pThePacket)) Hide();
    }
    void UpdateView_Main() override {
        SetLabelText(lbl_NoChannel,
                     _gValueMgr::Instance()->m_lstTownInfoz.empty() ? Lang(Say::NoOtherSquareKnown) : "");
    }
};
WINDOW(UI_AirField_Channel_Select_popup)
}
