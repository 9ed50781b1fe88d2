/*
 * Posts the messages that a server or another window would send and checks which notice the player
 * then sees, in what words and for how long. The fixture adds a way to post scrolling news and one
 * to read a banner until it hides; the other steps come from Hero. Where a test loads a window
 * itself, it does so before it posts, since the window has to be there to hear the message.
 */
#include "app/messages/older_guild.h"
#include "app/messages/scenes.h"
#include "app/messages/windows.h"
#include "app/option_value_mgr.h"
#include "core/older_enums.h"
#include "player.h"
#include "records/battle_room.h"
#include "records/battle_room_messages.h"
#include "records/hero_messages.h"
#include "records/notices.h"
#include "records/older/friends.h"
#include "records/older/guild.h"
#include "records/older/realm_war.h"
#include "scenes/notices/system_notice.h"
#include "screens/older/flight/info_message.h"
#include "state/data.h"
#include "tables/missions.h"
#include "tables/progress.h"
#include "texts/hud.h"
#include "texts/realm.h"
#include "texts/shop.h"
#include "texts/town.h"

namespace {

class Notices : public Hero {
protected:
    void Scroll(const std::string& szText) {
        Post<SM_VD_Msg_ScrollNotice>([&](auto& msg) { msg.szNotice = szText; });
    }
    // Looks twice a second and notes a text only if it differs from the one before. Two equal
    // notices in a row therefore count as one, and a text that stays for less than half a second
    // can be missed. If the banner is not up after the first wait, the result is empty.
    std::vector<std::string> ReadAll(const std::string& szBanner) { // until it hides
        std::vector<std::string> texts;
        for (Wait(); Sees(szBanner); Wait(0.5))
            if (auto szText = TextOf(szBanner + "/lbl_Notice"); texts.empty() || texts.back() != szText)
                texts.push_back(szText);
        return texts;
    }
};

TEST_F(Notices, NewsScrollOneAfterTheOtherUnlessSwitchedOff) {
    Scroll("The ferry runs again.");
    Scroll("So does [b]Ferryman.");
    // ReadAll below still begins with the first line, so after these eight seconds it has not
    // finished. "War" is posted while it runs and has to queue behind both lines.
    Wait(8);
    EXPECT_FALSE(Sees("txr_Siren"));
    ExpectFlawless("UI_Common_Broadcast", "broadcast");
    Post<_Msg4Client_UI_Common_Broadcast>([](auto& msg) {
        msg.szNotice = "War";
        msg.bRVRStart = true;
    });
    EXPECT_THAT(ReadAll("UI_Common_Broadcast"), ElementsAre("The ferry runs again.", "So does [b]Ferryman.", "War"));

    OptionValueMgr::SetOptionValue(OptionValueMgr::OPTION_KEY_ETC_NOTI, 0);
    Scroll("Unheard");
    EXPECT_THAT(ReadAll("UI_Common_Broadcast"), IsEmpty());
}

TEST_F(Notices, TheFirstPlaceThatWaitsSoundsTheSiren) {
    auto& known = K7DAziMgr::pData()->rvrlistdata.rvrNodeDataDic;
    Post<SM_K7_Msg_RVRNoti>([&](auto& msg) {
        for (auto nState : {RVR_STATE::SAFE, RVR_STATE::WAIT, RVR_STATE::WAIT}) {
            auto pNode = Make<_RVRNode>();
            // The index is the length of the list before the node joins it: 0 is SAFE, 1 and 2
            // WAIT. Only place 1 may be announced, although 2 waits as well.
            pNode->nIdx = int32_t(msg.listRVRNodeInfo.size());
            pNode->nState = nState;
            known[pNode->nIdx].rvrNodeInfo = pNode;
            msg.listRVRNodeInfo.push_back(pNode);
        }
    });
    Wait();
    EXPECT_TRUE(Sees("txr_Siren"));
    EXPECT_THAT(ReadAll("UI_Common_Broadcast"), ElementsAre(Lang(Say::CallsForHelp, known[1].szName())));
}

TEST_F(Notices, AnInvitationHasAButtonAndALuckyDrawNone) {
    auto draw = [] {
        Post<SM_K7_Msg_UserGachaNoti>([](auto& msg) {
            msg.szNickName = "[b]o";
            msg.nInfoIdx = 14074;
        });
    };
    Post<SM_K7_Msg_InviteRecentPlayer>([](auto& msg) {
        msg.fromPCInfo = Make<_MicroPCInfo>();
        msg.fromPCInfo->szNickName = "Berrin";
        msg.szRoom_id = "Mission-01-00-00-0001_7";
    });
    // Comes while the invitation is up and must not push it aside: eight seconds later the
    // invitation is still what the banner says. After the tap the banner is gone, so the draw has
    // to be posted again to be seen.
    draw();
    Wait(8);
    EXPECT_THAT(TextOf("UI_Common_Broadcast_Item"), HasSubstr(Lang(Say::AsksYouAlong, "Berrin", "", 0, 0)));
    Picture("broadcast_invitation");
    Tap("UI_Common_Broadcast_Item/btn_FrameWork_Button");
    EXPECT_FALSE(Sees("UI_Common_Broadcast_Item"));
    draw();
    Wait();
    // Compared whole, unlike the invitation: the label of a button would be part of the text and
    // break the equality.
    EXPECT_EQ(TextOf("UI_Common_Broadcast_Item"), Lang(Say::DrewFromLuckyDip, "[b]o", "Amber"));
}

TEST_F(Notices, TheWarBannerFlashesAndFadesEachTime) {
    Load("UI_Common_Broadcast_RVR");
    for (auto nNation : {NATION::AXIS, NATION::ALLI}) {
        Post<SM_K7_Msg_RankerConnect>([&](auto& msg) {
            msg.pcinfo = Make<_MicroPCInfo>();
            msg.pcinfo->szNickName = "Berrin";
            msg.pcinfo->nNationCode = decltype(msg.pcinfo->nNationCode)(nNation);
            msg.nRank = 2;
        });
        Wait(1);
        Picture("broadcast_war");
        // Returns only once the banner has hidden, so the second nation also shows that it comes
        // up again after a fade.
        EXPECT_THAT(ReadAll("UI_Common_Broadcast_RVR"),
                    ElementsAre(Lang(nNation == NATION::AXIS ? Say::ShadowOfRankingIsHere : Say::LanternOfRankingIsHere,
                                     2, "Berrin")));
    }
}

TEST_F(Notices, AToastComesWithItsStageForTenSeconds) {
    auto& toast = static_cast<UI_System_Notice&>(Load("UI_System_Notice"));
    auto* pPlace = toast.GetTransform().Parent()->GetGameObject().Get<UIWidget>();
    // The anchor is taken off first, so that the size set by the next two lines is the one that
    // counts.
    pPlace->SetAnchor(nullptr);
    pPlace->width = 760;
    pPlace->height = 260;
    toast.GetGameObject().Add<UIPanel>().sortingOrder = 10; // in the game it lies on the HUD's
    auto reach = [this](int32_t nStage) {
        Post<SM_VD_Msg_SytemOpenNoti>([&](auto& msg) { msg.nBattleStage = nStage; });
        Wait();
    };
    for (auto* pRow : InfozLib::Sheet<SystemOpenRewardInfo>()) {
        toast.SetData(pRow->nIdx);
        toast.Show();
        // One stage too far must show nothing: the toast waits for exactly the stage of its row.
        // This also needs the toast of the row before to be gone, which is why each round ends
        // with a tap on it.
        reach(pRow->nStage + 1);
        EXPECT_FALSE(Sees("UI_System_Notice"));
        reach(pRow->nStage);
        EXPECT_EQ(Sees("trn_Notice_NPC_Left"), pRow->bIsNPCDirection_Left);
        ExpectFlawless("UI_System_Notice", pRow->nIdx == 1 ? "toast" : "");
        Tap("UI_System_Notice/btn_FrameWork_Button");
    }
    toast.SetData(1);
    reach(2);
    // Still up after nine seconds and gone after the tenth, this time without a tap.
    Wait(9);
    EXPECT_TRUE(Sees("UI_System_Notice"));
    Wait(1);
    EXPECT_FALSE(Sees("UI_System_Notice"));
}

TEST_F(Notices, TheGiftOfAStageCanBeTakenOnceItIsReached) {
    const char* szTake = "UI_System_Notice_Popup/btn_FrameWork_Button";
    Open("UI_System_Notice_Popup");
    EXPECT_EQ(TextOf("lbl_System_Notice_Item_Context"), Lang(Say::GiftForReachingStage, 2));
    Tap(szTake);
    EXPECT_FALSE(Sees("UI_System_Notice_Popup"));

    Grow(2);
    Open("UI_System_Notice_Popup");
    EXPECT_TRUE(Sees("UI_System_Notice_Popup/UI_Common_Notice"));
    EXPECT_EQ(FindAll("UI_System_Notice_Popup/UI_FrameWork_IconSlot").size(), 1u);
    ExpectFlawless("UI_System_Notice_Popup", "stage_gift");
    // The count may be negative for an item the hero does not have, so the sum below starts at 0
    // at least: from -1, ten more are expected to make 10, not 9.
    const int32_t nBefore = K7DAziMgr::FindItemData(17010).nCnt();
    Tap(szTake);
    EXPECT_EQ(K7DAziMgr::FindItemData(17010).nCnt(), std::max(nBefore, 0) + 10);
    EXPECT_EQ(TextOf("lbl_System_Notice_Item_Context"), Lang(Say::GiftForReachingStage, 2)); // under its sparks
    Wait(1.1);
    EXPECT_EQ(TextOf("lbl_System_Notice_Item_Context"), Lang(Say::GiftForReachingStage, 3));
    EXPECT_FALSE(Sees("UI_System_Notice_Popup/UI_Common_Notice"));

    // The loop takes one gift after another until the request no longer succeeds, and sets the
    // stage to 99 again after each.
    Grow(99);
    while (req().ReqVDLSystemOpenRewardRecv() == ERRCODE::SUCCESS) my().pcinfo->nBattleStage = 99;
    Restart();
    Open("UI_System_Notice_Popup"); // which has drawn nothing yet
    EXPECT_EQ(TextOf("lbl_System_Notice_Item_Context"), Lang(Say::RewardIsYoursAlready));
    ExpectFlawless("UI_System_Notice_Popup", "stage_gifts_taken");
}

TEST_F(Notices, LinesOfAMissionAreReadInTheirOrderAndAChoiceIsMadeOnce) {
    auto& radio = static_cast<UI_InfoMessage&>(Load("UI_InfoMessage"));
    auto pRoom = Make<_MissionRoomInfo>();
    pRoom->szClassifiedMissionIdx = "Mission-01-00-00-0001";
    K7DAziMgr::SetMissionRoomInfo(pRoom, 1);
    auto& groups = InfozMgr::Instance().Add<After_MissionStringInfoz>("Mission-01-00-00-0001")._data;
    InfozMgr::Instance().Add<MissionStringEffectInfo>(2).nPictureNum = 2;
    for (auto [szGroup, nIdx, szText] :
         {std::tuple{"1", 2, "Then this."}, {"1", 1, "Twenty letters/nfirst"}, {"2", 3, "At last."}}) {
        auto pLine = groups[szGroup][nIdx] = Make<MissionStringInfo>();
        pLine->nIdx = nIdx;
        pLine->szString_KOR = szText;
        pLine->nEffectIdx = nIdx == 2 ? 2 : -1;
    }
    // Group 9 has no lines; it must neither show anything nor hold up group 2.
    for (int32_t nGroup : {1, 9, 2})
        Post<SM_K7_Msg_MissionMessage>([&](auto& msg) { msg.nMissionMsgInfoIdx = nGroup; });
    // Longer lines stay longer. The first has 20 characters with its break and is still up after
    // 2.8 seconds; "Then this." has 10, cannot have begun before that and is gone by 4.8, so it
    // lasts two seconds at most.
    Wait(2.8);
    EXPECT_EQ(TextOf("lbl_Message"), "Twenty letters\nfirst");
    Wait(0.5);
    EXPECT_TRUE(TextOf("lbl_Message") == "Then this." && Sees("trn_Picture2") && !Sees("trn_Picture1"));
    Picture("radio");
    Wait(1.5);
    EXPECT_EQ(TextOf("lbl_Message"), "At last.");
    Wait(1.5);
    EXPECT_FALSE(Sees("trn_MessagePanel"));

    radio.SetMissionSelect("Left", 1, "Right", 2);
    // With wave -1 the choice is on the screen afterwards, with wave 3 further down it is not. In
    // between, a tap marks the choice as made at once, while the panel takes up to half a second
    // to go.
    Post<SM_K7_Msg_MissionRespawn>([](auto& msg) { msg.nWaveIdx = -1; });
    Wait();
    ExpectFlawless("UI_InfoMessage", "radio_choice");
    Tap("btn_SelectA");
    EXPECT_TRUE(radio.bSelect && Sees("trn_SelectPanel"));
    Wait(0.5);
    EXPECT_FALSE(Sees("trn_SelectPanel"));
    radio.SetMissionSelect("Left", 1, "Right", 2);
    Post<SM_K7_Msg_MissionRespawn>([](auto& msg) { msg.nWaveIdx = 3; });
    Wait();
    EXPECT_FALSE(Sees("trn_SelectPanel"));
}

TEST_F(Notices, AMemberOfTheGuildAndThePortraitComeUp) {
    Load("UI_Common_Member_Detail_Popup");
    // Only tells the loaded window whom to show; it is opened afterwards and then has to draw
    // Berrin and not the hero.
    Post<_Msgz4Client_UI_Wing_Member_Select_ListItem>([](auto& msg) {
        msg.pSelectedFleetMemberInfo = Make<_FleetMemberInfo>();
        auto& other = *(msg.pSelectedFleetMemberInfo->simplePCInfo = Make<_PCSimpleInfo>());
        other.szNickName = "Berrin";
        other.nLevel = 12;
        other.dicEquipped = my().pcinfo->dicEquipped;
    });
    Open("UI_Common_Member_Detail_Popup");
    EXPECT_EQ(TextOf("trn_Common_DetailPopup_ContextBar"), "Berrin | Level | 12");
    ExpectFlawless("UI_Common_Member_Detail_Popup", "member");
    // The member's details make room while the gift window is open and return when it closes.
    for (bool bIsOpen : {true, false}) {
        Post<_Msg4Client_Guild_Gift>([&](auto& msg) { msg.bIsOpen = bIsOpen; });
        Wait();
        EXPECT_EQ(Sees("trn_Common_DetailPopup_ContextBar"), !bIsOpen);
    }
    Load("UI_User_Portrait").Show();
    Wait();
    EXPECT_TRUE(Sees("txr_User_Portrait_Background"));
}

TEST_F(Notices, TheLobbyTellsOfGiftsToCome) {
    Load("UI_Lobby_ADReward_Popup");
    my().SetMovieAdView();
    Post<_Msg4Client_UI_Lobby_ADReward_Popup>([](auto& msg) { msg.szPopupName = "UI_Lobby_ADReward_Popup"; });
    Wait();
    EXPECT_FALSE(Sees("trn_Lobby_ADReward_CoolTime01"));
    EXPECT_EQ(TextOf("trn_Lobby_ADReward_CoolTime09"), "00:30:00");
    ExpectFlawless("UI_Lobby_ADReward_Popup", "ad_gifts");
    Back();

    Load("UI_Lobby_StayConnected").Show();
    Wait(5);
    int32_t nGroup = 0, nSeconds = 0;
    my().GetNextStayConnectReward(nGroup, nSeconds);
    // The clock may tick between the last drawing of the label and the question to the hero, hence
    // the one second of leeway.
    EXPECT_NEAR(std::stoi(TextOf("lbl_Lobby_StayConnected_Time")), nSeconds, 1);
}
}
