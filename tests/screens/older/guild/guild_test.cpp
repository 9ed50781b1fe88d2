/*
 * Plays the guild and friend screens through their widgets while standing in for the server: a
 * test taps or types at a widget path, looks up the latest request with Sent, posts a reply with
 * Answer and then reads labels, messages and buttons. Social makes the records that the replies
 * carry; Outsider and Member build on it and open the guild screen without a guild or as the head
 * of one. Tests and screens share the player's own record behind me(). Its nFleetIdx and
 * nFleetMemberType decide what is shown and allowed, so they are set before a screen opens or
 * before the reply that makes it turn.
 */
#include "app/messages/items.h"
#include "app/messages/older_guild.h"
#include "core/older_enums.h"
#include "lobby.h"
#include "records/account_messages.h"
#include "records/chat.h"
#include "records/equipment.h"
#include "records/older/friends.h"
#include "records/older/guild_messages.h"
#include "records/shop_messages.h"
#include "screens/older/common/friend_offer.h"
#include "screens/older/common/pilot.h"
#include "screens/older/guild/wing_shop.h"
#include "screens/older/hangar/lists.h"
#include "state/user_data.h"
#include "tables/global_value.h"
#include "tables/items.h"
#include "tables/shop.h"
#include "texts/account.h"
#include "texts/common.h"
#include "texts/gear.h"
#include "texts/guild.h"
#include "texts/town.h"

namespace {
using enum FLEET_MEMBERTYPE;
// kNo is the refusal without a particular reason; where a screen has its own words for a reason,
// the test answers with that specific code instead.
constexpr ERRCODE kYes = ERRCODE::SUCCESS, kNo = ERRCODE::FAIL;
// The other pilots are numbered from 2, so a record with kMe stands for the player himself.
constexpr int64_t kMe = 1, kOurs = 7;

class Social : public InLobby {
protected:
    void SetUp() override {
        Begin();
        me().nPilotIdx = kMe;
    }
    // A reference to the live record, not a copy: what a test writes here is what the screens read
    // next.
    static _PCInfo& me() { return *K7DAziMgr::pPCInfo(); }

    // Starts from the player's own simple info, so fields not set below have plausible values. The
    // name begins with what looks like markup, and tests compare labels with it unchanged, so a
    // screen that strips or interprets it in the label's text fails. Level and name follow from n:
    // Pilot(3) is "[b]Pilot3" at level 13.
    static Ptr<_FriendInfo> Pilot(int64_t n) {
        auto p = Make<_FriendInfo>(_PCSimpleInfo(me()));
        p->nPilotIdx = n;
        p->szNickName = Format("[b]Pilot{0}", n);
        p->nLevel = int32_t(10 + n);
        // Two hours ago, in seconds.
        p->nLastUpdateUnixEpoch = _Preset::Util::NowUnixTime() - 7200;
        p->dicEquipped = Make<_EquippedItem>();
        p->dicEquipped->planeItem = me().dicEquipped->planeItem;
        auto pGun = Make<_ItemInfo>();
        pGun->nInfoIdx = 1101;
        // This 4 is the grade that the members' page has to show for the chosen pilot.
        pGun->nUpgrade = 4;
        pGun->nCnt = 1;
        p->dicEquipped->dicEquippedItem[ITEM_EQUIPPOS::WEAPON_GUN] = pGun;
        return p;
    }
    // With the defaults the guild is at level 1 with 4000 points, which is short of the 10000 it
    // needs to grow. Tests of growth pass their own points and level.
    static Ptr<_FleetInfo> Wing(int64_t n, int64_t nPoints = 4000, int32_t nLevel = 1) {
        auto p = Make<_FleetInfo>();
        auto& wing = p->fleetInfo();
        wing.nFleetIdx = n;
        wing.szName = Format("[i]Moths{0}", n);
        wing.szGreeting = "Wipe your feet.";
        wing.nLevel = nLevel;
        wing.nNowMemberCnt = 12;
        wing.nMarkIdx = 17009;
        wing.nIsAutoJoin = 0;
        p->szNotice = "Supper is at eight.";
        p->fleetPointInfo().nFleetPoint = nPoints;
        p->fleetPointInfo().nRank_FleetPoint = int32_t(n);
        return p;
    }
    // Sets the code and nothing else. A success sent this way brings no new data, so a test that
    // expects the screen to turn must change me() beforehand.
    template <class M> void AnswerWith(ERRCODE nCode) {
        Answer<M>([&](auto& msg) { msg.nErrCode = nCode; });
    }
    // Growth is answered with the same kind of record as a request for the guild's info, hence the
    // choice of message type.
    template <class M = SM_K7_Req_FleetInfo> void AnswerWing(const Ptr<_FleetInfo>& pWing) {
        Answer<M>([&](auto& msg) {
            msg.nErrCode = kYes;
            msg.fleetInfo = pWing;
        });
    }
    void Confirm() { Tap("UI_Common_Popup/pref_FrameWork_Button_TypeD_Apply"); }
    // Keeps the order in which FindAll returns the widgets, which lets tests check the order of
    // rows. The path must match labels alone, as the result of Get is used without a check.
    std::vector<std::string> TextsOf(std::string_view path) {
        std::vector<std::string> texts;
        for (auto* pLabel : FindAll(path)) texts.push_back(pLabel->Get<UILabel>()->text);
        return texts;
    }
    // As ExpectFlawless, but rows may lie beyond the edge of their list.
    void ExpectNeat(std::string_view path, const std::string& szPicture) {
        // Each language comes with its own height, so two rounds cover both. The last round stays
        // in force: the picture, and whatever the test does afterwards, is in English at 1600 by
        // 720.
        for (auto [szLanguage, nHeight] : {std::pair{"GER", 900}, {"ENG", 720}}) {
            Speak(szLanguage);
            Resize(1600, nHeight);
            auto flaws = Flaws(path);
            // Forgives three kinds of flaw, and those just for widgets below a "Rows" node, where
            // scrolling makes them normal. Any other flaw inside a row, and the same three outside
            // of rows, still fail.
            std::erase_if(flaws, [](auto& s) {
                return s.find("/Rows/") != s.npos
                       && (s.ends_with("off the screen") || s.find("covered by") != s.npos
                           || s.find("lies on") != s.npos);
            });
            EXPECT_THAT(flaws, IsEmpty()) << szPicture;
        }
        Picture(szPicture);
    }
};

// -- Without a guild

class Outsider : public Social {
protected:
    void SetUp() override {
        Social::SetUp();
        // Set before the screen opens, since -1 is what brings up the pages for joining and
        // founding.
        me().nFleetIdx = -1;
        Enter();
        OpenScreen("UI_Wing_M");
    }
    // Each call is one page of the list. The wait gives the rows time to appear before a test
    // looks for them.
    void AnswerWings(std::vector<int64_t> numbers) {
        Answer<SM_K7_Req_FleetList>([&](auto& msg) {
            msg.nErrCode = kYes;
            for (int64_t n : numbers) msg.listFleetInfo.push_back(Wing(n));
        });
        Wait();
    }
};

TEST_F(Outsider, BrowsesSearchesAndJoins) {
    // Opening the screen has already asked for the first page.
    EXPECT_EQ(Sent<CM_K7_Req_FleetList>()->nPage, 1);
    AnswerWings({1, 2, 3});
    // Guild 3 comes in both pages, as can happen when the list shifts between two requests. It
    // must be listed once, which leaves five rows out of six records.
    AnswerWings({3, 4, 5});
    EXPECT_THAT(TextsOf("UI_Wing_Join/lbl_Wing_Title_Name"),
                ElementsAre("[i]Moths1", "[i]Moths2", "[i]Moths3", "[i]Moths4", "[i]Moths5"));
    EXPECT_GT(Sent<CM_K7_Req_FleetList>()->nPage, 1);
    ExpectNeat("UI_Wing_M", "guild_join");

    // Rows count from 0, so ListItem1 is guild 2. The second tap falls while the first request is
    // still unanswered and must send nothing, or the latest request would name guild 3.
    Tap("pref_Wing_Join_ListItem1/btn_WingJoin");
    Tap("pref_Wing_Join_ListItem2/btn_WingJoin"); // too soon
    EXPECT_EQ(Sent<CM_K7_Req_FleetJoin>()->nFleetIdx, 2);
    AnswerWith<SM_K7_Req_FleetJoin>(ERRCODE::FLEETJOIN_FAIL_FULL);
    EXPECT_EQ(Message(), Lang(Say::GuildIsFull));

    Type("trn_FrameWork_Search", "Moths9");
    Tap("btn_FrameWork_Search");
    EXPECT_EQ(Sent<CM_K7_Req_FleetList>()->szKeyword, "Moths9");
    // The results of a search replace the rows gathered so far instead of joining them.
    AnswerWings({9});
    EXPECT_THAT(TextsOf("UI_Wing_Join/lbl_Wing_Title_Name"), ElementsAre("[i]Moths9"));

    // The reply below holds just a code, so the record has to name the new guild first. The screen
    // then turns from the joining pages to the guild's own and asks for the info of guild 9.
    me().nFleetIdx = 9;
    AnswerWith<SM_K7_Req_FleetJoin>(kYes);
    Wait(1);
    EXPECT_FALSE(Sees("btn_WingJoin"));
    EXPECT_TRUE(Sees("btn_NormalReceive"));
    EXPECT_EQ(Sent<CM_K7_Req_FleetInfo>()->nFleetIdx, 9);

    Tap("UI_Wing_Base_M/btn_Tab2"); // the members' page, which also has lists laid out, is not loaded yet
    Tap("pref_FrameWork_Button_TypeC_MemberJoin");
    // One row with a confirm button for somebody who waits to be let in, none for a full member.
    // The second reply also shows that a new list takes the place of the old one.
    for (auto [nType, nRows] : {std::pair{WAIT_GRANT, 1u}, {MEMBER, 0u}}) {
        auto pMember = Make<_FleetMemberInfo>();
        pMember->simplePCInfo = Pilot(2);
        pMember->nMemberType = nType;
        Answer<SM_K7_Req_FleetMemberList>([&](auto& msg) { msg.listFleetMember = {pMember}; });
        Wait();
        EXPECT_EQ(FindAll("btn_Wing_Member_Confirm").size(), nRows);
    }
}

// The complaints come in a fixed order, and the test climbs through them with money one short all
// the while: missing name, bad name, overlong words, and the price last. The money complaint can
// therefore appear only once everything before it is in order.
TEST_F(Outsider, FoundsAGuildOnceAllIsInOrder) {
    Tap("UI_Wing_M/btn_Tab1");
    // Returns the message that the tap brought up, or an empty string if there was none.
    auto create = [&] {
        Tap("UI_Wing_Created/pref_FrameWork_Button_TypeC");
        return Message();
    };
    me().nGhem = GlobalValue::nGuild_CreateCost - 1;
    EXPECT_EQ(create(), Lang(Say::GuildNeedsName));
    // Each name breaks one rule, except for the last: "Moths" passes them all, and so gets as far
    // as the missing money.
    for (auto [szName, nText] : {std::pair{"The Moths", Say::NoBlanksInGuildName},
                                 {"admin", Say::GuildNameWontDo},
                                 {"M", Say::GuildNameTooShortOrLong},
                                 {"Moths", Say::NoGlimmerForGuild}}) {
        Type("spr_Wing_Name_Bar", szName);
        EXPECT_EQ(create(), Lang(nText)) << szName;
    }
    // One character over the limit, put straight into the field. The money is still short here, so
    // this complaint has to be checked before the price.
    Find("spr_Wing_Notice_Bar").Get<UIInput>()->Set(std::string(GlobalValue::nMaxFleetInfoLength + 1, 'x'));
    EXPECT_EQ(create(), Lang(Say::GuildWordsTooLong));
    // Emptied again so that the overlong words do not stop the attempts below. An empty greeting
    // is allowed, as the request with "" shows.
    Find("spr_Wing_Notice_Bar").Get<UIInput>()->Set("");
    EXPECT_FALSE(Sent<CM_K7_Req_FleetMake>());

    Tap("UI_Wing_Created_ListItem/btn_Frame");
    // The popup with the marks needs a frame before its rows can be tapped.
    WaitForFrame();
    Tap("pref_WingMark_ListItem02/btn_WingMark_Fame");
    ExpectNeat("UI_Wing_Mark_Change_Popup", "guild_marks");
    Tap("pref_FrameWork_Button_TypeE_Confirm");
    Tap("btn_Created_JoinCheck01");
    ExpectNeat("UI_Wing_M", "guild_founding");

    // Now the player has exactly the price, which is enough.
    ++me().nGhem;
    EXPECT_EQ(create(), "");
    auto* pSent = Sent<CM_K7_Req_FleetMake>();
    // Stops the test here if nothing was sent, because the next lines read through the pointer.
    ASSERT_TRUE(pSent);
    EXPECT_EQ(std::tuple(pSent->szName, pSent->szInfo, pSent->nMarkIdx, pSent->nIsAutoJoin),
              std::tuple("Moths", "", 1701, 0));
    // A name that is taken must not cost the player what he typed; he can alter it and try again.
    AnswerWith<SM_K7_Req_FleetMake>(ERRCODE::FLEETMAKE_FAIL_DUPLICATE_NAME);
    EXPECT_EQ(Message(), Lang(Say::GuildNameIsTaken));
    EXPECT_EQ(TextOf("lbl_Wing_Name_Text"), "Moths");

    // After the refusal the button has to work once more. The message is of no interest this time,
    // so the result is dropped.
    create();
    me().nFleetIdx = kOurs;
    AnswerWith<SM_K7_Req_FleetMake>(kYes);
    Wait(1);
    EXPECT_FALSE(Sees("spr_Wing_Name_Bar"));
    EXPECT_TRUE(Sees("btn_NormalReceive"));
}

// -- In one

class Member : public Social {
protected:
    // Guild and rank are in place before the screen opens, so it starts on the guild's own pages.
    // Tests that need another rank change it later, and the screens take it up without being
    // reopened.
    void SetUp() override {
        Social::SetUp();
        me().nFleetIdx = kOurs;
        me().nFleetMemberType = MASTER;
        Enter();
        OpenScreen("UI_Wing_M");
    }
    // There are two rows of tabs with the same names, told apart by their parents. The hub's row
    // switches whole pages, such as 1 for the members and 2 for the shop. The hall's row belongs
    // to the hub's first page, with growth at 1 and the management at 2, and can be tapped while
    // that page is shown.
    void HubTab(int n) { Tap(Format("UI_Wing_M/Bar/btn_Tab{0}", n)); }
    void HallTab(int n) { Tap(Format("UI_Wing_Base_M/btn_Tab{0}", n)); }

    static Ptr<_FleetMemberInfo> Fellow(int64_t n, FLEET_MEMBERTYPE nType, int64_t nPoints = 0) {
        auto p = Make<_FleetMemberInfo>();
        p->simplePCInfo = Pilot(n);
        p->nMemberType = nType;
        p->nFleetPoint = nPoints;
        // Among the made-up members, pilot 2 is the one marked as VIP.
        p->isFleetVIP = n == 2;
        return p;
    }
    void AnswerMembers(const List<Ptr<_FleetMemberInfo>>& members) {
        Answer<SM_K7_Req_FleetMemberList>([&](auto& msg) {
            msg.nErrCode = kYes;
            msg.listFleetMember = members;
        });
        Wait();
    }
    // Leaves the popup about pilot 2 open. He is the sole member in the reply, so the path of the
    // row matches a single widget.
    void LookAt(FLEET_MEMBERTYPE nType) {
        HubTab(1);
        AnswerMembers({Fellow(2, nType)});
        Tap("btn_Wing_Member_ListView_ListItem");
        WaitForFrame();
    }
};

TEST_F(Member, TakesSuppliesAndChangesTheSign) {
    // Goes through the popup of signs once and returns the latest edit request, which is null as
    // long as none was ever sent.
    auto changeSign = [&](bool bChoose) {
        Tap("btn_Wing_Inisgnia_Mark");
        WaitForFrame();
        if (bChoose) Tap("pref_WingMark_ListItem00/btn_WingMark_Fame");
        Tap("pref_FrameWork_Button_TypeE_Confirm");
        return Sent<CM_K7_Req_FleetInfoEdit>();
    };
    AnswerWing(Wing(kOurs));
    // A refusal after a good reply must leave the guild's data alone: the edit further down still
    // has to carry its notice.
    AnswerWith<SM_K7_Req_FleetInfo>(kNo);
    Post<_Msg4Client_MyItemSlot_Select>([](auto& msg) { msg.pItemInfo = Infoz<ItemInfo>(1101); }); // another screen's
    LoadPopup("UI_Wing_Mark_Change_Popup");
    // Confirming without a choice sends nothing. The item selected elsewhere must not pass for a
    // chosen sign.
    EXPECT_FALSE(changeSign(false));
    auto* pEdit = changeSign(true);
    ASSERT_TRUE(pEdit);
    // The edit carries the guild's whole set of words, so a new sign has to travel with the old
    // notice.
    EXPECT_EQ(std::tuple(pEdit->nMarkIdx, pEdit->szNotice), std::tuple(17001, "Supper is at eight."));

    // Two replies in a row, first with seven kinds for both lists, then with two for the normal
    // list alone. The cards must shrink to the second reply: i is 0 and 1, so the counts are 12
    // and 13.
    for (int32_t nKinds : {7, 2})
        Answer<SM_K7_Req_FleetSupplyList>([&](auto& msg) {
            for (int32_t i = 0; i < nKinds; ++i) {
                auto p = Make<_FleetSupply>();
                p->nInfoIdx = 17001 + i % 2;
                p->nCnt = 12 + i;
                msg.normalRewardz.push_back(p);
                if (nKinds > 5) msg.vipRewardz.push_back(p);
            }
        });
    EXPECT_THAT(TextsOf("NormalCards/lbl_Wing_Base_Supply_ItemCount"), ElementsAre("x12", "x13"));
    ExpectNeat("UI_Wing_M", "guild_supplies");
    // The player is not a paying member. He gets the message at once, without a request to the
    // server.
    Tap("btn_VIPReceive");
    EXPECT_EQ(Message(), Lang(Say::SuppliesForPayingMembers));
    EXPECT_FALSE(Sent<CM_K7_Req_FleetSupplyRecv>());
    Tap("btn_NormalReceive");
    EXPECT_FALSE(Sent<CM_K7_Req_FleetSupplyRecv>()->bIsVipSupply);
    // The code for a full pack has its own words, unlike a plain refusal.
    AnswerWith<SM_K7_Req_FleetSupplyRecv>(ERRCODE::FAIL_INVENTORYFULL);
    EXPECT_EQ(Message(), Lang(Say::PackFull));
}

TEST_F(Member, GrowsAtTheNeededPointsAndPaysHisDues) {
    HallTab(1);
    // Gives the guild these points and this level, taps the growth button and tells whether the
    // tap sent a request. Earlier requests are cleared first, since they would count as a yes.
    auto growsWith = [&](int64_t nPoints, int32_t nLevel = 1) {
        AnswerWing(Wing(kOurs, nPoints, nLevel));
        sent.clear();
        Wait(2.1);
        Tap("btn_Wing_Detail_Growth");
        return bool(Sent<CM_K7_Req_FleetLevelUp>());
    };
    // Level 3 is the highest, so even 90000 points do not help.
    EXPECT_FALSE(growsWith(90000, 3));
    EXPECT_EQ(Message(), Lang(Say::PieceAtItsHighest));
    // One point short of the 10000 that level 1 needs.
    EXPECT_FALSE(growsWith(9999));
    // Enough points, but too low a rank; a deputy may do what a plain member may not.
    me().nFleetMemberType = MEMBER;
    EXPECT_FALSE(growsWith(10000));
    me().nFleetMemberType = SUBMASTER;
    EXPECT_TRUE(growsWith(10000));
    // A refused growth leaves the level as it was.
    AnswerWith<SM_K7_Req_FleetLevelUp>(ERRCODE::FLEET_LEVELUP_FAIL_PONIT);
    EXPECT_EQ(Message(), Lang(Say::GuildNeedsMorePoints));
    EXPECT_EQ(TextOf("lbl_Wing_Now"), Lang(Say::GuildLevelNumber, 1));
    // The reply itself brings the new level and points, without another request for the info. The
    // popup for the dues below must show these 12345 points too.
    AnswerWing<SM_K7_Req_FleetLevelUp>(Wing(kOurs, 12345, 2));
    EXPECT_EQ(TextOf("lbl_Wing_Now"), Lang(Say::GuildLevelNumber, 2));
    EXPECT_TRUE(Sees("pref_Wing_Growth_Effect/trn_Effect"));
    Wait(1.1);
    EXPECT_FALSE(Sees("pref_Wing_Growth_Effect/trn_Effect"));
    ExpectNeat("UI_Wing_M", "guild_growth");

    Tap("btn_Wing_Detail_Dues");
    WaitForFrame();
    EXPECT_EQ(TextOf("UI_Wing_Donate_Popup/lbl_Wing_Level_Point"), "12345 Point");
    ExpectNeat("UI_Wing_Donate_Popup", "guild_dues");
    Tap("UI_Wing_Donate_Popup/pref_FrameWork_Button_TypeC_Confirm");
    EXPECT_TRUE(Sent<CM_K7_Req_FleetMonthlyFee>());
    AnswerWith<SM_K7_Req_FleetMonthlyFee>(kNo);
    EXPECT_EQ(Message(), Lang(Say::DuesNotPaid));
    // The popup closes although the dues were refused.
    EXPECT_FALSE(IsPopupShown("UI_Wing_Donate_Popup"));
}

TEST_F(Member, ManagesTheNoticeAndTheApplicants) {
    HallTab(2);
    const char* szSave = "UI_Wing_Management/pref_FrameWork_Button_TypeC_Confirm";
    // The guild's info has not arrived yet. Saving now would send empty words and overwrite the
    // real ones, so nothing may be sent.
    Tap(szSave);
    EXPECT_FALSE(Sent<CM_K7_Req_FleetInfoEdit>());
    AnswerWing(Wing(kOurs));
    Type("spr_Wing_Management_Announcement", "Come in");
    // A second reply arrives while the player is writing. His "Come in" must outlast it, and the
    // fields he left alone go out with the guild's own values.
    AnswerWing(Wing(kOurs));
    Tap(szSave);
    auto* pEdit = Sent<CM_K7_Req_FleetInfoEdit>();
    ASSERT_TRUE(pEdit);
    EXPECT_EQ(std::tuple(pEdit->szNotice, pEdit->szGreeting, pEdit->nMarkIdx, pEdit->nIsAutoJoin),
              std::tuple("Supper is at eight.", "Come in", 17009, 0));
    ExpectNeat("UI_Wing_M", "guild_settings");

    // The player himself is in the reply as well, but the page for applicants lists just those
    // with WAIT_GRANT.
    AnswerMembers({Fellow(kMe, MASTER), Fellow(2, WAIT_GRANT), Fellow(3, WAIT_GRANT)});
    Tap("pref_FrameWork_Button_TypeC_MemberJoin");
    EXPECT_THAT(TextsOf("lbl_Pilot_Name"), ElementsAre("[b]Pilot2", "[b]Pilot3"));
    ExpectNeat("UI_Wing_M", "guild_applicants");
    // Row 1 is pilot 3. Turning down an applicant is sent as the rank NONE.
    Tap("pref_Wing_Management_MemberListItem1/btn_Wing_Member_exile");
    auto* pSet = Sent<CM_K7_Req_FleetMemberTypeSet>();
    EXPECT_EQ(std::tuple(pSet->nPilotIdx, pSet->nMemberType), std::tuple(3, NONE));
    me().nFleetMemberType = SUBMASTER;
    Tap("pref_Wing_Management_MemberListItem0/btn_Wing_Member_Confirm");
    EXPECT_EQ(Message(), Lang(Say::OnlyHeadDecides));
    // The same pointer as before means that no newer request was sent: a deputy sees the
    // applicants but cannot decide about them.
    EXPECT_EQ(Sent<CM_K7_Req_FleetMemberTypeSet>(), pSet);
}

TEST_F(Member, SeesTheOthersByPointsAndLeaves) {
    HubTab(1);
    // Sorted by points from high to low: 12000, 50, 50, 0. Of the two with 50, pilot 1 comes
    // before pilot 3.
    AnswerMembers({Fellow(kMe, MASTER, 50), Fellow(2, SUBMASTER, 12000), Fellow(3, MEMBER, 50), Fellow(4, MEMBER)});
    const char* szNames = "UI_Wing_Member_ListView/lbl_Pilot_Name";
    EXPECT_THAT(TextsOf(szNames), ElementsAre("[b]Pilot2", "[b]Pilot1", "[b]Pilot3", "[b]Pilot4"));
    // At first the player's own row is the chosen one. With pilot 2 ahead of him, that is row 1.
    EXPECT_TRUE(Sees("pref_Wing_Member_ListView_ListItem01/trn_Wing_Member_Select"));
    EXPECT_THAT(TextsOf("Chosen/lbl_Pilot_Name"), ElementsAre("[b]Pilot1"));
    EXPECT_THAT(TextsOf("Chosen/lbl_SlotItem_ItemGrade"), ElementsAre("4"));
    Answer<SM_K7_Req_FleetInfo>([](auto& msg) {
        msg.nErrCode = kYes;
        msg.fleetInfo = Wing(kOurs);
        // These are all entries of type 2, where nData1 holds the new rank and decides the
        // wording; NONE reads as having left. The log shows the last entry of the reply at the
        // top, so the expected lines run backwards.
        for (auto nType : {MEMBER, NONE, SUBMASTER}) {
            auto p = Make<_FleetHistory>();
            p->nHistoryType = 2;
            p->szData0 = "Ada";
            p->nData1 = Int(nType);
            msg.listFleetHistory.push_back(p);
        }
    });
    EXPECT_THAT(TextsOf("lbl_Wing_LogList_Log"),
                ElementsAre(Lang(Say::HasNewRank, "Ada", "SUBMASTER"), Lang(Say::LeftGuild, "Ada"),
                            Lang(Say::IsMemberNow, "Ada")));
    ExpectNeat("UI_Wing_M", "guild_members");

    AnswerMembers({Fellow(3, MEMBER)});
    // A refused request keeps the members of the last good reply.
    AnswerWith<SM_K7_Req_FleetMemberList>(kNo);
    EXPECT_THAT(TextsOf(szNames), ElementsAre("[b]Pilot3"));

    Tap("btn_Wing_Secession");
    Confirm();
    EXPECT_TRUE(Sent<CM_K7_Req_FleetLeave>());
    // As with joining, the record changes before the reply, and the screen turns back to the pages
    // for those without a guild.
    me().nFleetIdx = -1;
    AnswerWith<SM_K7_Req_FleetLeave>(kYes);
    Wait(1);
    EXPECT_TRUE(Sees("btn_FrameWork_Search"));
    EXPECT_FALSE(Sees("btn_Wing_Secession"));
}

TEST_F(Member, ScrollsToTheLastOfManyMembers) {
    HubTab(1);
    List<Ptr<_FleetMemberInfo>> members;
    // These are 25 members, more than the list shows at once. Pilot 26 has no text in it until it
    // is scrolled there.
    for (int n = 2; n <= 26; ++n) members.push_back(Fellow(n, MEMBER));
    AnswerMembers(members);
    EXPECT_THAT(TextOf("UI_Wing_Member_ListView"), Not(HasSubstr("Pilot26")));
    for (int i = 0; i < 6; ++i) {
        Drag("UI_Wing_Member_ListView/Back", {0, 300});
        // Lets the list settle between two drags.
        Wait(1);
    }
    EXPECT_THAT(TextOf("UI_Wing_Member_ListView"), HasSubstr("Pilot26"));
    // The list is still scrolled to its end. A much shorter reply has to bring it back, or the
    // single row would lie out of sight.
    AnswerMembers({Fellow(3, MEMBER)});
    EXPECT_THAT(TextsOf("UI_Wing_Member_ListView/lbl_Pilot_Name"), ElementsAre("[b]Pilot3"));
}

TEST_F(Member, MayDoWhatHisRankAllows) {
    // The player's rank, the other's rank and the number of buttons the popup then offers. The
    // last entry matters beyond the loop: its popup stays open, and the rest of the test acts as
    // the head looking at a deputy.
    for (auto [nMine, nTheirs, nButtons] : {std::tuple{MASTER, MASTER, 0u},
                                            {SUBMASTER, SUBMASTER, 2u},
                                            {SUBMASTER, MEMBER, 3u},
                                            {WAIT_GRANT, MASTER, 0u},
                                            {MASTER, SUBMASTER, 5u}}) {
        // The popup of the round before covers the list and has to go before the next row can be
        // tapped.
        if (IsPopupShown("UI_Common_Member_Detail_Popup")) Back();
        me().nFleetMemberType = nMine;
        LookAt(nTheirs);
        EXPECT_EQ(FindAll("trn_Parts/btn_FrameWork_Button").size(), nButtons);
    }
    ExpectNeat("UI_Common_Member_Detail_Popup", "guild_member_actions");
    Tap("pref_FrameWork_Button_TypeC_Ban");
    EXPECT_EQ(Message(), Lang(Say::SendThisMemberAway)); // cancels
    EXPECT_FALSE(Sent<CM_K7_Req_FleetMemberTypeSet>());

    const char* szAppoint = "pref_FrameWork_Button_TypeC_appointment";
    EXPECT_EQ(TextOf(szAppoint), Lang(Say::MakeMember));
    Tap(szAppoint);
    EXPECT_EQ(Sent<CM_K7_Req_FleetMemberTypeSet>()->nMemberType, MEMBER);
    // The button offers the step that the present rank allows: a deputy can be made a member, and
    // once the reply says he is one, a deputy again.
    Answer<SM_K7_Req_FleetMemberTypeSet>([](auto& msg) { msg.fleetMemberInfo = Fellow(2, MEMBER); });
    EXPECT_EQ(TextOf(szAppoint), Lang(Say::MakeDeputy));
    Tap("pref_FrameWork_Button_TypeC_Ban");
    Confirm();
    auto* pSet = Sent<CM_K7_Req_FleetMemberTypeSet>();
    // Sending away a member is sent as REFUSAL, whereas turning down an applicant is sent as NONE.
    EXPECT_EQ(std::tuple(pSet->nPilotIdx, pSet->nMemberType), std::tuple(2, REFUSAL));
}

TEST_F(Member, SendsAGiftAndWhispers) {
    LookAt(MEMBER);
    Tap("pref_FrameWork_Button_TypeC_Gift_Wing");
    // With no item chosen, the send button does nothing.
    Tap("pref_FrameWork_Button_TypeC_Gift_Send");
    EXPECT_FALSE(Sent<CM_K7_Req_GiftSend>());
    Tap("btn_SubTab0");
    EXPECT_TRUE(Sees("UI_Airplanestorage_Hangar_WeaponList/btn_MyItemSlot"));
    Tap("btn_SubTab1");
    Wait();
    Tap("trn_Lists/pref_FrameWork_MyItemSlot00/btn_MyItemSlot");
    // The slot announces its item when tapped. Keeping that item lets the test check that the very
    // same one goes into the gift.
    const auto pItem = Last<_Msg4Client_MyItemSlot_Select>()->p_ItemInfo;
    ExpectNeat("UI_Common_Member_Detail_Popup", "guild_gift");
    Tap("pref_FrameWork_Button_TypeC_Gift_Send");
    auto* pGift = Sent<CM_K7_Req_GiftSend>();
    ASSERT_TRUE(pGift);
    EXPECT_EQ(std::tuple(pGift->nToPilotIdx, pGift->szMessage, pGift->nItemDBIdx, pGift->nCnt),
              std::tuple(2, "Gift for you", pItem->nDBIdx, 1));
    AnswerWith<SM_K7_Req_GiftSend>(kNo);
    EXPECT_EQ(Message(), Lang(Say::GiftNotSent));
    Tap("pref_FrameWork_Button_TypeC_Gift_Cancel");

    Tap("pref_FrameWork_Button_TypeC_Message_Wing");
    // The line break at the end is what sends the whisper.
    Type("trn_Parts/trn_Chatting_Input", "psst\n");
    ASSERT_TRUE(Sent<CM_K7_Req_Whisper>());
    EXPECT_EQ(Sent<CM_K7_Req_Whisper>()->nToPilotIdx, 2);
    // Eleven lines arrive, but ten are kept, newest first, so "1" is the one that drops out.
    for (int n = 1; n <= 11; ++n)
        Answer<SM_K7_Req_Whisper>([&](auto& msg) {
            msg.nErrCode = kYes;
            msg.fromPCInfo = Make<_MicroPCInfo>(*Pilot(2));
            msg.whisperInfo = Make<_Whisper_Info>();
            msg.whisperInfo->szChat = std::to_string(n);
        });
    EXPECT_THAT(TextsOf("trn_Parts/lbl_Chatting_Message"),
                ElementsAre("11", "10", "9", "8", "7", "6", "5", "4", "3", "2"));
    ExpectNeat("UI_Common_Member_Detail_Popup", "guild_whisper");
}

TEST_F(Member, ChoosesAGiftFromAnyPageOfHisGear) {
    // Twenty-two more pieces fill the first page of 20 and reach into a second.
    for (int i = 0; i < 22; ++i) K7DAziMgr::pUserData()->AddItem(1101, 5, 2, 1);
    const auto gear = MyItemsOf(ItemKind::EQUIPMENT);
    LookAt(MEMBER);
    Tap("pref_FrameWork_Button_TypeC_Gift_Wing");
    // No kind of gear is chosen yet, so there is nothing to page through.
    EXPECT_FALSE(Sees("UI_Member_Detail_Gift_Frame/btn_PageDown"));
    Tap("btn_SubTab0");
    EXPECT_EQ(FindAll("trn_Lists/btn_MyItemSlot").size(), 20u);
    ExpectNeat("UI_Common_Member_Detail_Popup", "guild_gift_gear");
    Tap("UI_Member_Detail_Gift_Frame/btn_PageDown");
    EXPECT_EQ(FindAll("trn_Lists/btn_MyItemSlot").size(), gear.size() - 20);
    Tap("trn_Lists/pref_FrameWork_MyItemSlot01/btn_MyItemSlot");
    Tap("pref_FrameWork_Button_TypeC_Gift_Send");
    ASSERT_TRUE(Sent<CM_K7_Req_GiftSend>());
    // Slot 01 on the second page stands for entry 20 + 1 of the gear, counted from 0. Forgetting
    // the page would give away entry 1 instead.
    EXPECT_EQ(Sent<CM_K7_Req_GiftSend>()->nItemDBIdx, gear.at(21).nDBIdx());
}

// Notice, greeting, names and log lines come from other players and may contain what looks like
// markup. Every label checked here must hold the text as written.
TEST_F(Member, WhatOthersWroteIsShownAsItStands) {
    auto pWing = Wing(kOurs);
    pWing->szNotice = "[ff0000]Run[-]";
    pWing->fleetInfo().szGreeting = "[b]Hi";
    Answer<SM_K7_Req_FleetInfo>([&](auto& msg) {
        auto pLine = Make<_FleetHistory>();
        pLine->nHistoryType = 1;
        pLine->szData0 = "[b]Ada";
        msg.nErrCode = kYes;
        msg.fleetInfo = pWing;
        msg.listFleetHistory = {pLine};
    });
    EXPECT_EQ(TextOf("lbl_Wing_Detail_Notice"), "[ff0000]Run[-]");
    HallTab(2);
    EXPECT_EQ(TextOf("lbl_Wing_Management_Text"), "[ff0000]Run[-]");
    EXPECT_EQ(TextOf("lbl_Wing_Management_Announce_Text"), "[b]Hi");
    LookAt(MEMBER);
    EXPECT_EQ(TextOf("lbl_Wing_LogList_Log"), Lang(Say::JoinedGuild, "[b]Ada"));
    EXPECT_EQ(TextOf("UI_Wing_Member_ListView/lbl_Pilot_Name"), "[b]Pilot2");
    EXPECT_EQ(TextOf("lbl_Common_DetailPopup_PlayerName"), "[b]Pilot2");
}

TEST_F(Member, TheShopShowsWhatItIsGivenAndTellsOfARefusal) {
    HubTab(2);
    EXPECT_FALSE(Sees("lbl_ListItem_Title"));
    HubTab(0);
    // Puts seven entries into the shop while another page is shown. The rows must be made when its
    // tab is opened again.
    auto& shop = *_UIMgr::GetTransform()->GetGameObject().GetInChildren<UI_Wing_Base_Shop_M>(true).at(0);
    shop.m_lstShopListInfoz.assign(7, InfozLib::Sheet<After_ShopListInfoz>()[0]);
    HubTab(2);
    Wait();
    EXPECT_EQ(FindAll("lbl_ListItem_Title").size(), 7u);
    Picture("guild_shop");
    AnswerWith<SM_K7_Req_ShopBuy>(kNo);
    EXPECT_EQ(Message(), Lang(Say::PurchaseFailed));
}

// The older hub has pages of its own for the same messages. The refusals at the start arrive with
// no guild record and must not disturb the one just received.
TEST_F(Social, TheOlderHubShowsItsPagesAndAsksForGrowth) {
    me().nFleetIdx = kOurs;
    me().nFleetMemberType = MASTER;
    Load("UI_Wing");
    AnswerWing(Wing(kOurs, 10000));
    AnswerWith<SM_K7_Req_FleetInfo>(kNo);
    AnswerWith<SM_K7_Req_FleetLevelUp>(kNo);
    auto& shop = *_UIMgr::GetTransform()->GetGameObject().GetInChildren<UI_Wing_Base_Shop>(true).at(0);
    // A page of this shop holds three entries, so four make one full page and one with a single
    // row.
    shop.m_lstShopListInfoz.assign(4, InfozLib::Sheet<After_ShopListInfoz>()[0]);
    Tap("UI_Wing_Base/btn_Tab0");
    EXPECT_EQ(FindAll("lbl_ListItem_Title").size(), 3u);
    Tap("UI_Wing_Base_Shop/btn_PageDown");
    EXPECT_EQ(FindAll("lbl_ListItem_Title").size(), 1u);
    // Page 1 comes last because the button for growth, needed next, is on it.
    for (int nTab : {2, 3, 4, 0, 1}) {
        Tap(Format("UI_Wing_Base/btn_Tab{0}", nTab));
        ExpectNeat("UI_Wing", Format("guild_older_{0}", nTab));
    }
    EXPECT_FALSE(Find("btn_WingGrowth").Get<UIButton>()->IsEnabled()); // this one wants a point to spare
    AnswerWing(Wing(kOurs, 10001));
    Tap("btn_WingGrowth");
    EXPECT_TRUE(Sent<CM_K7_Req_FleetLevelUp>());

    AnswerWing<SM_K7_Req_FleetLevelUp>(Wing(kOurs, 30001, 2));
    // The request from the earlier tap would otherwise still be found below.
    sent.clear();
    Tap("btn_WingGrowth"); // during the flash
    EXPECT_FALSE(Sent<CM_K7_Req_FleetLevelUp>());
    // The page shows the present level and the one after it.
    EXPECT_THAT(TextsOf("lbl_LevelValue"), ElementsAre(Lang(Say::GuildLevelNumber, 2), Lang(Say::GuildLevelNumber, 3)));
}

// The change must also work from the page for founding, not just from the list of guilds that the
// hub starts with.
TEST_F(Social, TheOlderHubChangesItsFaceOnJoining) {
    me().nFleetIdx = -1;
    Load("UI_Wing");
    EXPECT_TRUE(Sees("btn_FrameWork_Search"));
    Tap("UI_Wing/Bar/btn_Tab1");
    EXPECT_TRUE(Sees("spr_Wing_Name_Bar"));
    me().nFleetIdx = kOurs;
    AnswerWith<SM_K7_Req_FleetJoin>(kYes);
    Wait(1);
    EXPECT_FALSE(Sees("spr_Wing_Name_Bar"));
    EXPECT_TRUE(Sees("UI_Wing_Base_War"));
    EXPECT_EQ(Sent<CM_K7_Req_FleetInfo>()->nFleetIdx, kOurs);
}

// -- Friends

TEST_F(Social, FollowsSendsFuelAndLetsGo) {
    Enter();
    OpenScreen("UI_Friend");
    ASSERT_TRUE(Sent<CM_K7_Req_FriendList>() && Sent<CM_K7_Req_RecommendFriend>());
    Answer<SM_K7_Req_FriendList>([](auto& msg) {
        // Pilot 3 follows back, pilot 2 does not, and pilot 4 follows without being followed.
        msg.listFollow = {Pilot(2), Pilot(3)};
        msg.listFollower = {Pilot(3), Pilot(4)};
    });
    // Pilot 2 is already followed, so of the two recommendations just pilot 5 is offered.
    Answer<SM_K7_Req_RecommendFriend>([](auto& msg) { msg.recommendFriendz = {Pilot(2), Pilot(5)}; });
    EXPECT_THAT(TextsOf("lbl_Pilot_Name"), ElementsAre("[b]Pilot5"));
    Tap("btn_Friend_Follow");
    EXPECT_EQ(Sent<CM_K7_Req_FriendFollow>()->nFollowPilotIdx, 5);
    AnswerWith<SM_K7_Req_FriendFollow>(kNo);
    // Adds pilot 5 to those followed without a new list from the server, after the refusal before
    // it changed nothing.
    Answer<SM_K7_Req_FriendFollow>([](auto& msg) { msg.friendInfo = Pilot(5); });

    AnswerWith<SM_K7_Req_FriendList>(kNo);
    Tap("UI_Friend/btn_Tab1");
    // The rows are pilots 2, 3 and 5. Only 3 is on both sides, which makes the two friends.
    EXPECT_THAT(TextsOf("lbl_Friend_Relation"),
                ElementsAre(Lang(Say::FollowTab), Lang(Say::Friends), Lang(Say::FollowTab)));
    const std::string szFirst = "pref_Friend_ListView_ListItem00/";
    Tap(szFirst + "btn_FrameWork_Button");
    // The message appears with the tap, before the reply. The reply then decides which rows show
    // the time and lose their button.
    EXPECT_EQ(Message(), Lang(Say::FuelSent));
    EXPECT_EQ(Sent<CM_K7_Req_FriendFuelSend>()->nToPilotIdx, 2);
    Answer<SM_K7_Req_FriendFuelSend>([](auto& msg) {
        msg.nErrCode = kYes;
        msg.nSuccessPilotIdxz = {2};
    });
    EXPECT_EQ(FindAll("lbl_Friend_ListItem_Sendoil_Time").size(), 1u);
    EXPECT_FALSE(Find(szFirst + "btn_FrameWork_Button").Get<UIButton>()->IsEnabled());
    Wait(1.1);
    ExpectNeat("UI_Friend", "friends");

    for (auto [szScreen, nAbout] : {std::pair("UI_Friend", Say::AboutFriends), {"UI_Wing_M", Say::AboutGuild}}) {
        OpenScreen(szScreen);
        Tap(Format("{0}/pref_FrameWork_Tip", szScreen));
        WaitForFrame();
        EXPECT_THAT(TextOf("UI_Tip_Popup"), HasSubstr(Lang(nAbout)));
        Picture(Format("tip_{0}", szScreen));
        Back();
    }
    // The loop ended on the guild screen, which still lies on top of the friends.
    Back();

    Tap("pref_Friend_ListView_ListItem01/btn_Friend_ListItem_Detail");
    WaitForFrame();
    EXPECT_THAT(TextsOf("lbl_Common_DetailPopup_PlayerName"), ElementsAre("[b]Pilot3"));
    // The same popup as for guild members, but opened from the friends it offers no way to send
    // somebody away.
    EXPECT_FALSE(Sees("pref_FrameWork_Button_TypeC_Ban"));
    Back();

    Tap(szFirst + "btn_Friend_Release");
    Confirm();
    // Both answers belong to the one request sent above. A refusal keeps all three rows, a success
    // removes pilot 2.
    for (auto [nCode, nLeft] : {std::pair{kNo, 3u}, {kYes, 2u}}) {
        const auto nPilotIdx = Sent<CM_K7_Req_FriendFollowEnd>()->nFollowEndPilotIdx;
        const ERRCODE nAnswer = nCode;
        Answer<SM_K7_Req_FriendFollowEnd>([&](auto& m) {
            m.nErrCode = nAnswer;
            m.nFollowEndPilotIdx = nPilotIdx;
        });
        EXPECT_EQ(FindAll("lbl_Pilot_Name").size(), nLeft);
    }
}

TEST_F(Social, SearchesForOthersByName) {
    me().szNickName = "Myself";
    Enter();
    OpenScreen("UI_Friend");
    Tap("UI_Friend/btn_Tab3");
    // A single letter is too short for a search, so the button stays disabled.
    Type("trn_Friend_Search_Bar", "A");
    EXPECT_FALSE(Find("btn_Friend_Search").Get<UIButton>()->IsEnabled());
    Type("trn_Friend_Search_Bar", "Myself");
    Tap("btn_Friend_Search");
    // His own name is caught on the spot and never reaches the server.
    EXPECT_EQ(Message(), Lang(Say::ThatIsYou));
    EXPECT_FALSE(Sent<CM_K7_Req_FriendSearch>());
    Type("trn_Friend_Search_Bar", "Ada");
    Tap("btn_Friend_Search");
    EXPECT_EQ(Sent<CM_K7_Req_FriendSearch>()->szSearchNickName, "Ada");
    Answer<SM_K7_Req_FriendSearch>([](auto& msg) { msg.listSearchList = {Pilot(6)}; });
    // The earlier results stay when a search is refused.
    AnswerWith<SM_K7_Req_FriendSearch>(kNo);
    EXPECT_THAT(TextsOf("lbl_Pilot_Name"), ElementsAre("[b]Pilot6"));
    ExpectNeat("UI_Friend", "friends_search");
}

TEST_F(Social, RecommendationsOfferThoseNotFollowed) {
    auto& block = Load("UI_Friend_Recommand");
    block.GetGameObject().Add<UIPanel>().sortingOrder = 20; // which a host would have
    K7DAziMgr::AddFollow(Pilot(2));
    Answer<SM_K7_Req_RecommendFriend>([](auto& msg) {
        for (int n = 2; n < 5; ++n) msg.recommendFriendz.push_back(Pilot(n));
    });
    EXPECT_THAT(TextsOf("lbl_Pilot_Name"), ElementsAre("[b]Pilot3", "[b]Pilot4"));
    Picture("friends_recommended");
    block.Hide();

    // Players met in a mission come as another type of record, which the row must accept just as
    // well.
    auto pMet = Make<_MissionPCInfo>();
    pMet->nPilotIdx = 9;
    pMet->szNickName = "Ada";
    pMet->nAirplaneInfoIdx = me().equippedPlaneItem()->nInfoIdx;
    auto& row = Load<UI_Friend_Recommand_ListItem>();
    row.GetGameObject().Add<UIPanel>().sortingOrder = 20;
    row.SetRecommand_ListItem(pMet);
    Wait();
    Tap("btn_Friend_Recommand_Add");
    EXPECT_EQ(Sent<CM_K7_Req_FriendFollow>()->nFollowPilotIdx, 9);
    // A reply about pilot 8 is not this row's business. Its button goes when pilot 9 is the one
    // now followed.
    for (int n : {8, 9}) {
        Answer<SM_K7_Req_FriendFollow>([&](auto& msg) { msg.friendInfo = Pilot(n); });
        EXPECT_EQ(Sees("btn_Friend_Recommand_Add"), n != 9);
    }
}

// Each unit is rounded down and changes at its limit: 3599 seconds are 59 minutes, 86399 are 23
// hours, and 86400 are the first full day.
TEST_F(Social, TheLastLoginChangesItsUnit) {
    const int64_t nNow = _Preset::Util::NowUnixTime();
    EXPECT_EQ(LastLoginText(nNow - 3599), Lang(Say::MinutesAgo, 59));
    EXPECT_EQ(LastLoginText(nNow - 86399), Lang(Say::HoursAgo, 23));
    EXPECT_EQ(LastLoginText(nNow - 86400), Lang(Say::DaysAgo, 1));
}
}
