/*
 * Each test puts one of the war windows on screen, feeds it answers by hand and checks which
 * requests it sends and which texts it shows. The fixture fills three table rows and the player's
 * guild and rank, while AnswerOwners delivers the owners under either message that carries them.
 * The windows read the nodes from the shared game data, so a test that needs owners must deliver
 * them before it expects a name or a head count. A war is entered in steps: a confirmed challenge,
 * a successful answer, then the request to enter, and from the popup the join of the battle as
 * well.
 */
#include "app/messages/older_guild.h"
#include "bench.h"
#include "core/older_enums.h"
#include "older.h"
#include "records/older/guild_messages.h"
#include "screens/older/guild/war.h"
#include "state/data.h"
#include "tables/guild.h"
#include "texts/guild.h"
#include "texts/realm.h"

// Three places: the first is ours, the second another guild's, and the third is fought over.
class WingWar : public WithBench<Older> {
protected:
    void SetUp() override {
        Older::SetUp();
        // The level caps come out as 20, 40 and 60. The tab test relies on the first of them for
        // its text "LV 0~20".
        for (int32_t n : {0, 1, 2}) {
            auto& row = InfozMgr::Instance().Add<FleetWarNodeInfo>(n);
            row.nRoomNameIdx = Say::RealmNorth + n;
            row.nMaxLevel = 20 * (n + 1);
            row.szWarThumbImg = "Scene_Arena";
        }
        // The data is reached through a static accessor and is not rebuilt with the fixture, so
        // owners from an earlier test would otherwise still be there.
        K7DAziMgr::pData()->fleetwarlistdata = {};
        // AnswerOwners gives place n to guild 50 + n, so this number makes place 0 the player's
        // own and leaves 1 and 2 to guilds 51 and 52.
        me().nFleetIdx = 50;
        me().nFleetMemberType = FLEET_MEMBERTYPE::MASTER;
    }
    static _PCInfo& me() { return *K7DAziMgr::pPCInfo(); }
    static FleetWarNodeData& Node(int32_t n) { return K7DAziMgr::pData()->fleetwarlistdata.dicFleetWarNodeData.at(n); }

    // The message type is a parameter because the list of owners comes back both when the window
    // asks for it and when a challenge is answered.
    template <class M> void AnswerOwners() {
        auto wing = [](int64_t nFleetIdx) {
            auto pWing = Make<_FleetBaseInfo>();
            pWing->nFleetIdx = nFleetIdx;
            pWing->szName = Format("[b]Moths {0}", nFleetIdx);
            return pWing;
        };
        Answer<M>([&](auto& msg) {
            msg.nErrCode = ERRCODE::SUCCESS;
            for (int32_t n : {0, 1, 2}) {
                // The record in the dictionary and pNode are the same object, so the lines below
                // fill in what is already part of the answer.
                auto pNode = msg.dicOwnerFleetInfoz[n] = Make<_FleetWarNodeInfo>();
                pNode->nNodeIdx = n;
                pNode->ownerFleetInfo = wing(50 + n);
                for (int i = 0; i < 3; ++i) pNode->ownerFleetMemberz.push_back(Make<_MicroPCInfo>(me()));
                // Only place 2 has a challenger, which is what makes it the one fought over.
                if (n == 2) pNode->challengerFleetInfo = wing(60);
            }
        });
    }
};

TEST_F(WingWar, OnlyAConfirmedChallengeEntersTheWar) {
    auto& screen = Put<UI_Base>({0, 0}, {1400, 590}, "UI_Wing_Base_War_M");
    EXPECT_TRUE(Sent<CM_K7_Req_FleetWarNodeOwner>()->bIsOpen);
    EXPECT_EQ(Sent<CM_K7_Req_FleetMemberList>()->nFleetIdx, 50);
    AnswerOwners<SM_K7_Req_FleetWarNodeOwner>();
    Answer<SM_K7_Req_FleetMemberList>([](auto& msg) {
        for (auto nRank : {FLEET_MEMBERTYPE::MASTER, FLEET_MEMBERTYPE::MEMBER, FLEET_MEMBERTYPE::REFUSAL}) {
            auto pMember = Make<_FleetMemberInfo>();
            pMember->simplePCInfo = Make<_PCSimpleInfo>(me());
            pMember->nMemberType = nRank;
            msg.listFleetMember.push_back(pMember);
        }
    });
    // An answer with no members in it must not empty the list: the three rows from the answer
    // before are still counted below.
    Answer<SM_K7_Req_FleetMemberList>([](auto&) {});
    EXPECT_EQ(FindAll("lbl_Wing_Member_Name").size(), 3);
    ExpectFlawless("UI_Wing_Base_War_M", "older_wing_war");

    Answer<SM_K7_Req_FleetWarRequest>([](auto&) {}); // a refusal leaves the owners as they are
    Tap("pref_Node00");
    EXPECT_EQ(Message(), Lang(Say::PlaceIsYoursAlready));
    Tap("pref_Node01");
    EXPECT_EQ(Message(), Lang(Say::ChallengeForThisPlace, "[b]Moths 51")); // and cancels
    // The challenge was cancelled, so even a successful answer must not lead into the war.
    AnswerOwners<SM_K7_Req_FleetWarRequest>();
    EXPECT_FALSE(Sent<CM_K7_Req_FleetWarEnter>());

    Tap("pref_Node01");
    Tap("UI_Common_Popup/pref_FrameWork_Button_TypeD_Apply");
    EXPECT_EQ(Sent<CM_K7_Req_FleetWarRequest>()->nFleetWarNodeIdx, 1);
    AnswerOwners<SM_K7_Req_FleetWarRequest>();
    ASSERT_TRUE(Sent<CM_K7_Req_FleetWarEnter>());
    EXPECT_EQ(K7DAziMgr::nGuildWarIdx(), 1);

    // Rank is looked at when the place is tapped, so lowering it in mid-test is enough to turn the
    // same tap into a refusal.
    me().nFleetMemberType = FLEET_MEMBERTYPE::MEMBER;
    Tap("pref_Node01");
    EXPECT_EQ(Message(), Lang(Say::OnlyHeadDeclaresWar));
    // Destroying the window has to tell the server that it closed. The wait lets the destruction
    // take place before the message is looked for.
    screen.GetWorld().Destroy(&screen.GetGameObject());
    Wait();
    EXPECT_FALSE(Sent<CM_K7_Req_FleetWarNodeOwner>()->bIsOpen);
}

TEST_F(WingWar, ThePopupEntersAndJoinsTheBattle) {
    AnswerOwners<SM_K7_Req_FleetWarNodeOwner>();
    Open("UI_Wing_Base_War_Popup");
    // No node has been posted to the popup yet, so its button has no place to name and must send
    // nothing.
    Tap("pref_FrameWork_Button_TypeD_Apply");
    EXPECT_FALSE(Sent<CM_K7_Req_FleetWarEnter>());

    Post<_Msg4Client_Wing_War_Popup>([](auto& msg) { msg.m_pFleetWarNodeData = Node(2); });
    Wait();
    // Three owners came with the answer, hence 3/6. The challenger, guild 60, came without members
    // and shows 0/6.
    EXPECT_EQ(TextOf("pref_BlueTeam/lbl_Side_UserCount"), "3/6");
    EXPECT_EQ(TextOf("pref_RedTeam"), "[b]Moths 60 | 0/6");
    ExpectFlawless("UI_Wing_Base_War_Popup", "older_wing_war_node");
    Tap("pref_FrameWork_Button_TypeD_Apply");
    EXPECT_EQ(Sent<CM_K7_Req_FleetWarEnter>()->nFleetWarNodeIdx, 2);
    Answer<SM_K7_Req_FleetWarEnter>([](auto&) {});
    EXPECT_FALSE(Sent<CM_K7_Req_MissionJoin>());
    // Only a successful answer leads on to the battle, and the room it names must be carried
    // unchanged into the join.
    Answer<SM_K7_Req_FleetWarEnter>([](auto& msg) {
        msg.nErrCode = ERRCODE::SUCCESS;
        msg._id = "room";
    });
    ASSERT_TRUE(Sent<CM_K7_Req_MissionJoin>());
    EXPECT_EQ(Sent<CM_K7_Req_MissionJoin>()->_id, "room");
}

TEST_F(WingWar, ARowDeclaresWarOrEntersIt) {
    auto& row = Put<UI_Wing_Base_War_ListItem_M>({0, 0}, {1140, 472});
    row.SetFleetWarNodeInfo(Node(2).infoFleetWarNode);
    row.SetFleetWarNodeData(&Node(2));
    Wait();
    // The same button does two things. Before the answer it declares war on place 2, and once the
    // answer has been taken in it asks to enter.
    Tap("btn_EnterWar");
    EXPECT_EQ(Sent<CM_K7_Req_FleetWarRequest>()->nFleetWarNodeIdx, 2);
    AnswerOwners<SM_K7_Req_FleetWarRequest>();
    EXPECT_EQ(TextOf("lbl_Wing_Base_War_Header_Title"), "[b]Moths 52");
    ExpectFlawless("UI_Wing_Base_War_ListItem_M", "older_wing_war_row");
    Tap("btn_EnterWar");
    EXPECT_EQ(Sent<CM_K7_Req_FleetWarEnter>()->nFleetWarNodeIdx, 2);
    row.Hide();

    auto& tab = Put<UI_Wing_Base_War>({0, 0}, {940, 340});
    tab.m_pListItemz[0]->SetFleetWarNodeInfo(Node(0).infoFleetWarNode);
    tab.Show();
    Bus().PostRefresh();
    Wait();
    EXPECT_EQ(TextOf("lbl_Wing_WarLimit_Text"), "LV 0~20");
    ExpectFlawless("UI_Wing_Base_War", "older_wing_war_tab");
}
