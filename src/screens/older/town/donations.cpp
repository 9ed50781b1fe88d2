// Giving ghem to the own side's balloon: from the roll of both sides' donors, or at the balloon itself.
#include "app/k7dazi_mgr.h"
#include "app/messages/older_town.h"
#include "app/msg_mgr.h"
#include "balloon_panels.h"
#include "records/older/profile_messages.h"
#include "screens/older/common/pilot.h"
#include "screens/older/common/text_field.h"
#include "tables/airplanes.h"
#include "texts/realm.h"
#include "texts/shop.h"
#include "texts/town.h"
#include "town.h"
#include "ui/common_popup.h"
#include "ui/ranking.h"

namespace KVR7 {

// -- What both have

// The purse, and a field for an amount that it can pay.
class UI_GloryBallon_Donation : public UI_Base {
    BOUND(Transform, trn_GloryBallon_Donate_Input);
    BOUND(UILabel, lbl_UserGhem_Text, lbl_UserGhem_Ghem, lbl_GloryBallon_Donate_Value);

public:
    // Text that cannot be read as a number counts as 0, which both popups treat as no gift.
    int64_t nInputDonation() const { return ParseNumber<int64_t>(Field().Value()).value_or(0); }
    void Clear() { Field().Set(""); }

private:
    // Looks the input up on its object at each call and uses it without a test, so the layout must
    // carry one there.
    UIInput& Field() const { return *trn_GloryBallon_Donate_Input->GetGameObject().Get<UIInput>(); }

    void InitSetting() override {
        NumberInput(trn_GloryBallon_Donate_Input->GetGameObject(), lbl_GloryBallon_Donate_Value, [this] {
            const int64_t nOwned = K7DAziMgr::GetMyGhem();
            // An amount above the purse is rewritten to the whole purse: with 500 owned, typing
            // 900 leaves 500 in the field.
            if (nInputDonation() > nOwned) Field().Set(std::to_string(nOwned), false);
            // The popup around it has to redraw too, since its donate button may depend on the
            // amount. This follows the cap, so the owner reads the corrected figure.
            if (m_pOwner) m_pOwner->RefreshUI(true);
        });
    }
    void DoMsg(const BasePacket* pThePacket) override {
        // A gift changes the purse, so its answer marks the figure for a redraw, which asks the
        // manager for the amount anew.
        if (As<SM_K7_Req_GloryBallonDonation>(pThePacket)) m_bNeedRefresh = true;
    }
    void UpdateView_Main() override {
        SetTexts({{lbl_UserGhem_Text, Say::Glimmer}});
        SetLabelText(lbl_UserGhem_Ghem, Amount(K7DAziMgr::GetMyGhem()));
        Field().SetDefaultText(Lang(Say::HowMuchToGive));
    }
};
WINDOW(UI_GloryBallon_Donation)

class UI_AirField_GloryBalloon_Popup_ListItem : public UI_BaseItem { // a donor
    BOUND(UILabel, lbl_Donor_NickName, lbl_Donor_Score);
    SUB(UI_PlaceMark, m_pPlaceMark);
    SUB(UI_FrameWork_FlagIcon, m_pFrameWork_FlagIcon);

public:
    using Donors = List<Ptr<_GloryBallonDonateRank>>;
    // The range is tested first and the entry for null second, before it is read. An answer that
    // holds one side gives an empty list for side 1, and a negative side gives one too.
    static Donors OfSide(const SM_K7_Req_GloryBallonData& answer, int32_t nSide) { // none for a side that it lacks
        const bool bHas = nSide >= 0 && nSide < std::ssize(answer.donateDataz) && answer.donateDataz[nSide];
        return bHas ? answer.donateDataz[nSide]->listDonateRankz : Donors();
    }
    // Just stores the donor; the row shows it at its next redraw, and null makes it hide.
    void SetRankPCInfo(const Ptr<_GloryBallonDonateRank>& pTheDonor) { m_pRankPCInfo = pTheDonor; }

protected:
    // The roll's rows override this to word the score their own way. It reads the donor untested,
    // relying on the null check in UpdateView_Main.
    virtual std::string ScoreText() const { return Amount(m_pRankPCInfo->nDonate); }
    Ptr<_GloryBallonDonateRank> m_pRankPCInfo;

private:
    void UpdateView_Main() override {
        // Has to stay first: everything below, ScoreText included, reads the record.
        if (!m_pRankPCInfo) return Hide();
        m_pPlaceMark->SetRank(m_pRankPCInfo->nRank);
        m_pFrameWork_FlagIcon->SetFlagInfo(m_pRankPCInfo->nNationCode);
        SetPlainText(lbl_Donor_NickName, m_pRankPCInfo->szNickName);
        SetLabelText(lbl_Donor_Score, ScoreText());
    }
};
WINDOW(UI_AirField_GloryBalloon_Popup_ListItem)

// -- At the balloon

class UI_AirField_GloryBalloon_Popup : public UI_BasePopup<UI_AirField_GloryBalloon_Popup> {
    BOUND(UILabel, lbl_GloryBallon_Ranking_Title, lbl_GloryBallon_Donate_Text, lbl_NoDonor);
    BOUND(UITexture, txr_GloryBallon_Render_Texture);
    SUB_LIST(UI_AirField_GloryBalloon_Popup_ListItem, m_lstListItemz, "pref_AirField_GloryBalloon_Popup_ListItem0..4");
    SUB(UI_AirField_GloryBalloon_Popup_ListItem, m_pMyRankItem);
    SUB(UI_GloryBallon_Donation, m_pGloryBallon_Donation);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeB_Donate);
    UI_AirField_GloryBalloon_Popup_ListItem::Donors m_lstGloryBallonDonateRank; // of the player's side
    // Null until the first answer to the data request, and the player's own row stays hidden for
    // that long.
    Ptr<_GloryBallonDonateRank> m_pMyRank;

    void FrameWorkInit() override {
        SetTitle(Say::GreatLamp);
        SetTexture(txr_GloryBallon_Render_Texture, TexturePtr());
        m_pFrameWork_Button_TypeB_Donate->Set(Say::GiveToGreatLamp, [this] {
            // Read at the click, after the field has capped it to the purse; a zero or unreadable
            // amount sends nothing.
            if (const int64_t n = m_pGloryBallon_Donation->nInputDonation(); n > 0)
                _MsgMgr::ReqGloryBallonDonation(n, false);
        });
    }

    void DoMsg(const BasePacket* pThePacket) override {
        // A touch on the balloon brings the picture and opens the popup. The roll is asked for at
        // the same time and comes later, through the branch below.
        if (auto* p = As<_Msg4Client_UI_AirField_GloryBallon_Touch>(pThePacket)) {
            SetTexture(txr_GloryBallon_Render_Texture, p->pRenderTexture);
            _MsgMgr::ReqGloryBallonData();
            Show();
        }
        if (auto* p = As<SM_K7_Req_GloryBallonData>(pThePacket)) {
            const auto& me = *K7DAziMgr::pPCInfo();
            m_lstGloryBallonDonateRank = UI_AirField_GloryBalloon_Popup_ListItem::OfSide(*p, me.nNationCode);
            // The answer has just a rank and a sum for the player, so a donor record is put
            // together for the row from these and his own profile. Its nPilotIdx is not filled in,
            // and this kind of row does not read it.
            m_pMyRank = Make<_GloryBallonDonateRank>();
            m_pMyRank->szNickName = me.szNickName;
            m_pMyRank->nNationCode = me.nNationCode;
            m_pMyRank->nRank = int32_t(p->nMyRank);
            m_pMyRank->nDonate = p->nMyDonation;
            m_bNeedRefresh = true;
        }
    }

    void UpdateView_Main() override {
        SetTexts({{lbl_GloryBallon_Ranking_Title, Say::GiversRanking}, {lbl_GloryBallon_Donate_Text, Say::Glimmer}});
        SetLabelText(lbl_NoDonor, m_lstGloryBallonDonateRank.empty() ? Lang(Say::NobodyHasGivenYet) : "");
        m_lstListItemz.Fill(m_lstGloryBallonDonateRank, [](auto& row, auto& pDonor) { row.SetRankPCInfo(pDonor); });
        m_pMyRankItem->SetRankPCInfo(m_pMyRank);
        // The row hides itself while it has no record, so it has to be shown again before the
        // redraw. If the record is still null, that redraw hides it once more.
        m_pMyRankItem->Show();
        m_pMyRankItem->RefreshUI();
        // The field redraws its owner when the amount changes, which keeps this state in step with
        // the typing.
        m_pFrameWork_Button_TypeB_Donate->SetEnabled(m_pGloryBallon_Donation->nInputDonation() > 0);
    }
};
WINDOW(UI_AirField_GloryBalloon_Popup)

// -- The roll

class UI_AirField_Ranking_ListItem : public UI_AirField_GloryBalloon_Popup_ListItem {
    BOUND(UIButton, btn_AirField_Ranking_InfoView, btn_AirField_Ranking_Friend);
    bool UserListCheck = false; // it has asked for its donor's summary

public:
    // The number is not used; the donor comes through SetRankPCInfo, and this just asks for a
    // redraw.
    void SetData(int32_t) { m_bNeedRefresh = true; }

private:
    // Gives the label and the bare number, such as a label followed by ": 1500", where the base
    // row formats the sum with Amount.
    std::string ScoreText() const override { return Format("{0}: {1}", Lang(Say::OwnScore), m_pRankPCInfo->nDonate); }

    void InitSetting() override {
        SetButtonEvent(btn_AirField_Ranking_InfoView, [this] {
            // Marks this row as the one that asked. Other rows receive the same answer and have to
            // let it pass.
            UserListCheck = true;
            _MsgMgr::ReqUserSimplePCInfo(m_pRankPCInfo->nPilotIdx);
        });
        SetButtonEvent(btn_AirField_Ranking_Friend, [this] { _MsgMgr::ReqFriendFollow(m_pRankPCInfo->nPilotIdx); });
    }
    void DoMsg(const BasePacket* pThePacket) override {
        // The flag is read and cleared in one go, so one answer opens one profile. The test of p
        // comes first; without it, an unrelated message would clear the flag before the answer
        // came.
        if (auto* p = As<SM_K7_Req_UserSimpleInfo>(pThePacket); p && std::exchange(UserListCheck, false))
            OpenProfile(p->simplePCInfo);
    }
};
WINDOW(UI_AirField_Ranking_ListItem)

class UI_AirField_Ranking_Popup : public UI_BasePopup<UI_AirField_Ranking_Popup> {
    BOUND_LIST(UIButton, m_lstTabz, "btn_AirField_Ranking_Axis btn_AirField_Ranking_Allies"); // by NATION
    BOUND_LIST(Transform, m_lstSelectz, "trn_AirField_Ranking_Select_Axis trn_AirField_Ranking_Select_Allies");
    BOUND(UILabel, lbl_AirField_Ranking_Axis, lbl_AirField_ACE_Allies, lbl_NoDonor, lbl_GloryBallon_Title,
          lbl_Airplane_Class, lbl_Airplane_Name, lbl_AirField_Player_Ranking_Name, lbl_AirField_Player_Ranking,
          lbl_AirField_Player_Ranking_Score_Name, lbl_AirField_Player_Ranking_Score);
    SUB_LIST(UI_AirField_Ranking_ListItem, m_lstUserList, "pref_AirField_Ranking_ListItem00..09");
    SUB(UI_PilotLine, m_pPilotLine);
    SUB(UI_GloryBallon_Donation, m_pGloryBallon_Donation);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeC_Donate);
    SUB(UI_FrameWork_Button, m_pFrameWork_Button_TypeC);
    SUB(UI_AirField_GloryBallon_Reward, m_pAirField_GloryBallon_Reward);
    SUB(UI_AirField_GloryBallon_M, m_pAirField_GloryBallon_M);
    // Serves as an index into the tabs, their marks and the answer's sides, so all three must keep
    // the same order. OnShow sets it to the player's side.
    int32_t m_nSelectedIdx = Int(NATION::ALLI);
    Ptr<SM_K7_Req_GloryBallonData> m_pData; // the last answer that had any

    void FrameWorkInit() override {
        SetTitle(Say::GiversRanking);
        // nSide is captured by value, so each tab keeps its own index after the loop has ended.
        for (int32_t nSide = 0; nSide < std::ssize(m_lstTabz); ++nSide)
            SetButtonEvent(m_lstTabz[nSide], [this, nSide] {
                m_nSelectedIdx = nSide;
                RefreshUI();
            });
        m_pFrameWork_Button_TypeC->Set(Say::CloseGreatLamp, [this] { Hide(); });
        m_pFrameWork_Button_TypeC_Donate->Set(Say::GiveToGreatLamp, [this] { Donate(); });
        m_pPilotLine->m_szLevelFormat = "LV.{0}";
        m_pPilotLine->m_bShowLastLogin = false;
    }

    void MSG_Msg4Client_UI_Lobby_OpenPopup(const _Msg4Client_UI_Lobby_OpenPopup& msg) override {
        // Done before the base class handles the opening, so an amount left from last time is gone
        // when the popup comes up.
        m_pGloryBallon_Donation->Clear();
        UI_BaseAnyPopup::MSG_Msg4Client_UI_Lobby_OpenPopup(msg);
    }
    // Asks afresh at each showing. Until the answer comes, m_pData still holds the last one, and
    // the roll is drawn from that.
    void OnShow() override {
        _MsgMgr::ReqGloryBallonData();
        m_nSelectedIdx = Int(K7DAziMgr::bIsAxis() ? NATION::AXIS : NATION::ALLI);
    }

    void DoMsg(const BasePacket* pThePacket) override {
        // An answer without sides is passed over, so it cannot wipe standings that are already on
        // view.
        if (auto* p = As<SM_K7_Req_GloryBallonData>(pThePacket); p && !p->donateDataz.empty()) {
            m_pData = Keep(*p);
            m_bNeedRefresh = true;
        }
        // A gift can alter the ranks and sums, so the roll is requested again instead of being
        // worked out here.
        if (As<SM_K7_Req_GloryBallonDonation>(pThePacket)) {
            _MsgMgr::ReqGloryBallonData();
            m_bNeedRefresh = true;
        }
        if (As<_Msg4Client_UI_AirField_OpenUserInfoPopup>(pThePacket)) Hide();
    }

    // Both tabs share one amount field, but a gift goes through just while the player's own side
    // is selected. The side is checked before the amount, so on the other tab an empty field still
    // brings the message about the side.
    void Donate() {
        const int64_t nAmount = m_pGloryBallon_Donation->nInputDonation();
        if (m_nSelectedIdx != Int(K7DAziMgr::GetNationCode())) return UI_Common_Popup::Tell(Say::LampOfOtherSide);
        if (nAmount <= 0) return UI_Common_Popup::Tell(Say::SayHowMuchYouGive);
        _MsgMgr::ReqGloryBallonDonation(nAmount, false);
        // Emptied after the request has its amount, so a second click finds 0 and is told to enter
        // one instead of giving the same sum twice.
        m_pGloryBallon_Donation->Clear();
    }

    // Finds the class name's place in the table and adds it to the first class text. The table's
    // order must therefore match that of the texts: the third name gives ClassScout + 2. No
    // airplane or an unlisted name gives an empty label.
    static std::string ClassText(const AirplaneInfo* pAirplane) {
        static constexpr std::string_view kClasses[] = {
            "전투기-속도형", "전투기-공격형", "폭격기-중폭", "폭격기-급폭",
            "폭격기-뇌격",   "관제기-치유",   "관제기-공격"}; // as their texts
        if (!pAirplane) return "";
        // Compared as the exact Korean strings of the airplane table, so these entries are keys
        // and not text to translate.
        auto* pClass = std::ranges::find(kClasses, std::string_view(pAirplane->szClassName));
        return pClass == std::end(kClasses) ? "" : Lang(Say::ClassScout + int32_t(pClass - kClasses));
    }

    void UpdateView_Main() override {
        SetTexts({{lbl_AirField_Player_Ranking_Name, Say::GiversRanking},
                  {lbl_AirField_Player_Ranking_Score_Name, Say::Given},
                  {lbl_AirField_ACE_Allies, Say::BestOfTheLanterns},
                  {lbl_AirField_Ranking_Axis, Say::BestOfTheShadows},
                  {lbl_GloryBallon_Title, Say::GreatLampBurns}});
        const PlaneData plane = K7DAziMgr::GetMyPlane(-1);
        // The pilot line gets its own record, built anew from the player's profile at each redraw.
        m_pPilotLine->SetPilot(Make<_PCSimpleInfo>(*K7DAziMgr::pPCInfo()));
        SetLabelText(lbl_Airplane_Class, ClassText(plane.infoAirplane));
        SetLabelText(lbl_Airplane_Name, plane.szName());
        // A dash stands for rank and sum until the first answer has come.
        SetLabelText(lbl_AirField_Player_Ranking, m_pData ? std::to_string(m_pData->nMyRank) : "-");
        SetLabelText(lbl_AirField_Player_Ranking_Score, m_pData ? std::to_string(m_pData->nMyDonation) : "-");

        using Row = UI_AirField_Ranking_ListItem;
        // Without an answer the list is empty as well, so the label below then shows the same text
        // as for a side without donors.
        const auto donors = m_pData ? Row::OfSide(*m_pData, m_nSelectedIdx) : Row::Donors();
        // nSide counts along with the marks, so just the one at the selected index is lit.
        for (int32_t nSide = 0; auto& pMark : m_lstSelectz) SetActive(pMark, nSide++ == m_nSelectedIdx);
        SetLabelText(lbl_NoDonor, donors.empty() ? Lang(Say::NobodyHasGivenYet) : "");
        m_lstUserList.Fill(donors, [](Row& row, auto& pDonor) { row.SetRankPCInfo(pDonor); });
    }
};
WINDOW(UI_AirField_Ranking_Popup)
}
