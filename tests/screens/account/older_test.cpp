// What no scene of today leads to.
#include "app/messages/scenes.h"
#include "app/msg_mgr.h"
#include "app/value_mgr.h"
#include "engine/motion/animation.h"
#include "records/account_messages.h"
#include "road.h"
#include "tables/guides.h"
#include "texts/account.h"

class OlderAccount : public Hero {};

// The posted message opens the login for a typed id before the automatic sign-in has its turn. An
// id that is accepted is kept as the user id, and the road goes on to the terms.
TEST_F(Road, ATypedIdOpensASaveOfItsOwn) {
    fFrame = 0.005; // faster than the sign-in that comes by itself
    Start();
    ASSERT_TRUE(Comes("UI_Account_Login"));
    Post<_Msg4Client_Show_UI_AccountLogin>();
    Wait(0.2);
    Type("spr_Login_Bar", "äöü");
    Tap("btn_Login");
    // The three letters take six bytes in UTF-8 and are still refused, while the four of "anna"
    // pass, so the length has to be counted in letters, not bytes.
    EXPECT_EQ(Message(), Lang(Say::ALittleLongerPlease));
    Type("spr_Login_Bar", "anna");
    // The field must not show the id in readable form while it is typed.
    EXPECT_THAT(TextOf("spr_Login_Bar"), Not(HasSubstr("anna")));
    Tap("btn_Login");
    Wait(1.5);
    EXPECT_EQ(_MsgMgr::Instance()->m_szUserID, "anna");
    EXPECT_TRUE(Sees("UI_Condition_Popup"));
}

TEST_F(OlderAccount, TheOlderLoginAsksANewPlayerForHisName) {
    Load("UI_Title_Frame");
    Wait(1.2);
    // Has to be set before the login reply is posted, since the reply is what leads on to the
    // question for a name.
    K7DAziMgr::bMakePilot(true);
    Post<SM_K7_Login>([](auto& msg) { msg.nErrCode = ERRCODE::SUCCESS; });
    Wait();
    Type("spr_Login_Bar", "Old Tom");
    Tap("btn_Login");
    EXPECT_EQ(Message(), Lang(Say::NoSpacesInName));
    Type("spr_Login_Bar", "Tom");
    Tap("btn_Login");
    // The name is kept as soon as the tap has passed the check for spaces, before the reply to the
    // name check is posted.
    EXPECT_EQ(_MsgMgr::Instance()->m_szNickName, "Tom");
    Post<SM_K7_Req_NickNameCheck>([](auto& msg) { msg.nErrCode = ERRCODE::SUCCESS; });
    Wait();
    EXPECT_FALSE(Sees("UI_Login"));
}

TEST_F(OlderAccount, AServerIsListedTwiceAndConnectsOnceInThreeSeconds) {
    auto pServer = Make<_ServerListInfo>();
    // The last part of the key, 1019003, is also the number of the text that names the server in
    // the list.
    pServer->szServerKey = "a:b:c:1019003";
    pServer->nPort = 1;
    pServer->nUserRatio = 40;
    _gValueMgr::Instance()->m_dicServerListInfoNormalz["one"] = pServer;
    Load("UI_ServerName");
    // One server gives two entries, the suggestion and its own row, both with the ratio 40 and the
    // same name.
    EXPECT_EQ(TextOf("UI_ServerName"), Format("{0} | 40 | {1} | 40 | {1}", Lang(Say::SuggestedServer), Lang(1019003)));
    Tap("pref_Server_Select_ListItem02");
    Tap("pref_Server_Select_ListItem02");
    // The matcher holds exactly one element, so a second connection from the second tap would fail
    // here.
    EXPECT_THAT(TakeLog(), ElementsAre(HasSubstr("ConnectGameServer")));
}

TEST_F(OlderAccount, TheOlderOpeningNarratesWelcomesAndGoesOn) {
    auto pRow = Make<IntroSettingInfo>();
    pRow->nNarrationStartTriggerIdx = 1;
    pRow->nNarrationFinishTriggerIdx = 2;
    pRow->nNarrationIdx = Say::ThereWereNineLanterns;
    pRow->nExitTriggerIdx = 3;
    pRow->nNextStep = 1;
    pRow->szFadeTexture = "Loading_Img_02";
    InfozMgr::Instance().Add<After_IntroSettingInfoz>("Intro_Scene11")._data.push_back(pRow);
    Load("UI_Intro_Frame");
    Post<_Msg4Client_Intro_State>([](auto& msg) { msg.nIntroStep = 200; });
    Wait();
    // Hands the trigger to the scene directly, so the test need not wait for the animation to get
    // there.
    auto reach = [&](int nTrigger) {
        Find("Intro_Scene11").Get<UI_Base>()->OnAnimationEvent({0, "CallTrigger", nTrigger});
        Wait();
    };
    reach(1);
    EXPECT_EQ(TextOf("trn_Intro_Narration_Bottom"), Lang(Say::ThereWereNineLanterns));
    reach(2);
    EXPECT_FALSE(Sees("trn_Intro_Narration_Bottom"));
    reach(3);
    Tap("Intro_Scene11_Wing/pref_FrameWork_Button_TypeD");
    Wait(2.2);
    EXPECT_TRUE(Find("Intro_Scene09").Get<UI_Base>()->m_bIsShow);
    EXPECT_FALSE(Find("Intro_Scene11").Get<UI_Base>()->m_bIsShow);
}
