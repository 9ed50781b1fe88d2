// Trees of skills: the skill lab's and the wing's, which are made of the same pieces.
#include "app/messages/older_lobby.h"
#include "older_parts.h"
#include "records/item_messages.h"
#include "records/older/guild_messages.h"
#include "screens/older/guild/skills.h"
#include "tables/skills.h"
#include "texts/gear.h"

namespace {

// Puts a small made-up tree into the skill table and gives the player one of its skills. Pages are
// put up singly instead of through a whole screen, so tests also post the messages that their
// neighbours would send.
class SkillTrees : public OlderParts {
protected:
    static constexpr int32_t kOwn = 201, kOther = 202, kLast = 203;
    void AddTree(int32_t nTab) { // kOwn and kOther side by side, and far below the first kLast
        for (int32_t nStep = 0; nStep < 6; ++nStep) {
            // The row's key is made of tab and step, so tab 10 has the rows 100 to 105.
            auto& row = InfozMgr::Instance().Add<SkillUIInfo>(nTab * 10 + nStep);
            row.nTapTypeIdx = nTab;
            row.nStepIdx = nStep;
            // The number at the end of the field is the column and -1 leaves a cell empty. Cell0_1
            // is therefore step 0 with nSkillInfoIdx1, which is kOwn.
            row.nSkillInfoIdx0 = row.nSkillInfoIdx3 = row.nSkillInfoIdx4 = -1;
            row.nSkillInfoIdx1 = nStep == 0 ? kOwn : nStep == 5 ? kLast : -1;
            row.nSkillInfoIdx2 = nStep == 0 ? kOther : -1;
            row.szLine1 = nStep == 0 ? "3,6" : nStep == 5 ? "12,x,5" : "12,6";
            row.szLine2 = nStep == 0 ? "9" : "";
        }
        InfozMgr::Instance().Prepare();
        // He has kOwn at level 4 and nothing else, so kOther counts as not learnt.
        my().skilldic.clear();
        my().skilldic[kOwn] = Skill(kOwn, 4);
    }
    static Ptr<_SkillItemInfo> Skill(int32_t nIdx, int32_t nLevel) {
        auto p = Make<_SkillItemInfo>();
        p->Init();
        // Both numbers are the same, which lets tests compare either of them with kOwn or kOther.
        p->nDBIdx = p->nInfoIdx = nIdx;
        p->nUpgrade = nLevel;
        p->nState = ITEM_STATE::OK;
        return p;
    }
    template <class M> void TellWing(ERRCODE nCode, int32_t nLevel) { // of kOther; -1: without the wing's record
        Answer<M>([&](auto& msg) {
            msg.nErrCode = nCode;
            if (nLevel == -1) return;
            msg.fleetInfo = Make<_FleetInfo>();
            // The record is for the player's own wing, whichever number that has.
            msg.fleetInfo->fleetInfo().nFleetIdx = my().pcinfo->nFleetIdx;
            msg.fleetInfo->dicFleetSkillz[kOther] = Skill(kOther, nLevel);
        });
    }
    // Both positions are brought into the root's space first, as the drag takes its distance
    // there.
    void DragOnto(const std::string& szFrom, const std::string& szTo) {
        auto at = [&](auto& szPath) {
            return client->engine.screen.Root()->ToLocal(Find(szPath).transform.Position());
        };
        Drag(szFrom, vec2(at(szTo) - at(szFrom)));
    }
    // Returns the skill that a tap on the upgrade button asked for, or -1 if it asked for nothing.
    // Clearing first keeps an older request from being taken for a new one.
    int32_t AskedUpgrade() {
        sent.clear();
        TapAt("pref_FrameWork_Button_Upgrade");
        auto* p = Sent<CM_K7_Req_FleetSkillUpgrade>();
        return p ? p->nSkillInfoIdx : -1;
    }
    const std::string szOwn = "Cell0_1/btn_SkillTree_ListItem", szOther = "Cell0_2/btn_SkillTree_ListItem";
};

// Uses the tables as they are, without AddTree. The refusals carry no wing record, and the pages
// must neither fail on that nor start the effect of an upgrade.
TEST_F(SkillTrees, StandOnTheShippedTablesAndSurviveRefusals) {
    for (auto* szName : {"UI_Wing_Base_Skill", "UI_Wing_Skill_M", "UI_AirplaneStorage_SkillLab_SkillTree"}) {
        auto& page = Put(szName);
        TellWing<SM_K7_Req_FleetInfo>(ERRCODE::FAIL, -1);
        TellWing<SM_K7_Req_FleetSkillUpgrade>(ERRCODE::FLEET_SKILLUPGRADE_FAIL, -1);
        EXPECT_TRUE(Sees(szName));
        EXPECT_FALSE(Sees("trn_Upgrade_Effect"));
        page.Hide();
    }
}

TEST_F(SkillTrees, ASkillOfTheLabIsDraggedIntoASlotAndOutAgain) {
    AddTree(10);
    auto& tree = static_cast<UI_BaseTree&>(Put("UI_AirplaneStorage_SkillLab_SkillTree", {0, 0}, {880, 600}));
    Post<_Msgz4Client_UI_AirplaneStorage_SkillLab_TreeChange>([](auto& msg) { msg.nSelectedTapTypeIdx = 10; });
    auto& slot = static_cast<UI_AirplaneStorage_SkillLab_EquipSlot&>(
        Put("UI_AirplaneStorage_SkillLab_EquipSlot", {600, 200}, {112, 112}));
    Put("UI_AirplaneStorage_SkillLab_SelectSlot", {600, -100}, {132, 172});
    // Starts with nothing equipped, so that what the slot holds later comes from this test.
    my().pcinfo->dicEquipped->dicSkillSlot.clear();
    my().pcinfo->dicEquipped->dicEquippedSkill.clear();
    slot.SetEquipPos(ITEM_EQUIPPOS::SKILL1);
    Wait();
    EXPECT_THAT(TextOf(szOwn), HasSubstr("Lv4"));
    EXPECT_TRUE(Sees("Cell0_2/trn_Block"));
    EXPECT_TRUE(Sees("Cell5_1/spr_Line_Top"));

    using Equip = _Msg4Client_UI_SkillLab_Equip;
    // Dropping a skill only announces the wish to equip it. The test itself makes the request
    // further down, and until then the slot stays empty.
    DragOnto(szOwn, "btn_EquipSlot");
    ASSERT_TRUE(Last<Equip>());
    EXPECT_EQ(Last<Equip>()->nSkillDBIdx, kOwn);
    EXPECT_EQ(Last<Equip>()->nTargetEquipPos, ITEM_EQUIPPOS::SKILL1);
    EXPECT_TRUE(Sees(szOwn + "/UI_SlotItem_Skill")) << "its icon is back";
    heard.clear();
    const vec3 way = client->engine.screen.Root()->ToLocal(Find(szOwn).transform.Position());
    // A fifth farther than the slot, so the pointer crosses it but lets go beyond. What counts is
    // where the drag ends.
    Drag(szOwn, (vec2(600, 200) - vec2(way)) * 1.2f);
    EXPECT_FALSE(Last<Equip>()) << "it only passed over the slot";

    ASSERT_EQ(req().ReqSkillEquip(kOwn, ITEM_EQUIPPOS::SKILL1), ERRCODE::SUCCESS);
    Wait();
    EXPECT_EQ(slot.nSkillDataDBIdx(), kOwn);
    // Ends well outside the slot, which takes the skill out.
    Drag("btn_EquipSlot", {0, -150});
    Wait(0.3);
    ASSERT_TRUE(Last<Equip>());
    EXPECT_EQ(Last<Equip>()->nTargetEquipPos, ITEM_EQUIPPOS::NOT_EQUIPPED);

    heard.clear();
    // Choosing the skill in the tree first makes the tap on the slot a second tap on the chosen
    // one.
    Tap(szOwn);
    Tap("btn_EquipSlot");
    EXPECT_TRUE(Sees("trn_EquipSlot_Select"));
    ASSERT_TRUE(Last<Equip>());
    EXPECT_EQ(Last<Equip>()->nTargetEquipPos, ITEM_EQUIPPOS::NOT_EQUIPPED) << "a tap on the chosen one takes it out";
    Post<SM_K7_Req_SkillUpgrade>([](auto& msg) { msg.nErrCode = ERRCODE::SKILLUPGRADE_FAIL_PERCENT; });
    // The effect of a failed upgrade is visible by now and over a second later.
    Wait(0.6);
    EXPECT_TRUE(Sees("txr_Upgrade_Failed_Texture"));
    Picture("older_skill_lab");
    Wait(1);
    EXPECT_FALSE(Sees("txr_Upgrade_Failed_Texture"));

    Drag(szOther, {0, 120}); // one that is not his moves the tree
    EXPECT_GT(tree.m_vTarget.y, 0);
}

TEST_F(SkillTrees, TheLabsFirstSkillChoosesItselfOnce) {
    AddTree(10);
    // Row 100 is step 0 of tab 10, so skill 3 lands in its first cell, Cell0_0.
    InfozMgr::Instance().Edit<SkillUIInfo>(100)->nSkillInfoIdx0 = 3;
    InfozMgr::Instance().Add<SkillInfo>(3).nName_Idx = Say::Skill;
    Put("UI_AirplaneStorage_SkillLab_SkillTree", {0, 0}, {880, 600});
    EXPECT_FALSE(Sees("btn_SkillTree_ListItem")) << "it has no tab yet";
    auto turnTo = [&](int32_t nTab) {
        Post<_Msgz4Client_UI_AirplaneStorage_SkillLab_TreeChange>([&](auto& msg) { msg.nSelectedTapTypeIdx = nTab; });
        Wait();
    };
    turnTo(10);
    EXPECT_TRUE(Sees("Cell0_0/trn_SkillTree_ListItem_Select"));
    Tap(szOther);
    // Going to no tab and back must keep the player's choice. The first cell chooses itself on the
    // first visit but not again.
    turnTo(-1);
    turnTo(10);
    EXPECT_FALSE(Sees("Cell0_0/trn_SkillTree_ListItem_Select"));
    EXPECT_TRUE(Sees("Cell0_2/trn_SkillTree_ListItem_Select"));
}

TEST_F(SkillTrees, TheWingsSkillIsRaisedUpToItsNinthLevel) {
    AddTree(50);
    Put("UI_Wing_Base_Skill", {0, 0}, {1044, 378});
    Tap(szOther);
    EXPECT_EQ(AskedUpgrade(), -1) << "the wing does not have it";
    // Level 8 is the last from which the wing can still go up, so the button asks again.
    TellWing<SM_K7_Req_FleetInfo>(ERRCODE::SUCCESS, 8);
    EXPECT_THAT(TextOf(szOther), HasSubstr("Lv8"));
    EXPECT_EQ(AskedUpgrade(), kOther);

    // The refusal has no record with it. The level has to stay at 8, and taps are ignored until
    // the effect has ended.
    TellWing<SM_K7_Req_FleetSkillUpgrade>(ERRCODE::FLEET_SKILLUPGRADE_FAIL_PERCENT, -1);
    EXPECT_EQ(AskedUpgrade(), -1) << "not while the effect plays";
    Wait(0.5);
    EXPECT_TRUE(Sees("txr_Upgrade_Failed_Texture"));
    EXPECT_THAT(TextOf("UI_Wing_Base_Skill_SelectSlot"), HasSubstr("Lv8"));
    Wait(1);
    TellWing<SM_K7_Req_FleetSkillUpgrade>(ERRCODE::SUCCESS, 9);
    Wait(0.9);
    EXPECT_TRUE(Sees("txr_Upgrade_Success_Texture"));
    Picture("older_wing_skill_raised");
    Wait(1);
    // At level 9 there is nothing more to ask for, even after the effect is over.
    EXPECT_EQ(AskedUpgrade(), -1);
}

TEST_F(SkillTrees, AWingsSkillIsCarriedAndPutBack) {
    AddTree(50);
    Put("UI_Wing_Skill_M", {0, 0}, {1040, 540});
    TellWing<SM_K7_Req_FleetInfo>(ERRCODE::SUCCESS, 2);
    Tap("pref_FrameWork_Button_Equip");
    EXPECT_FALSE(Sent<CM_K7_Req_FleetSkillEquip>()) << "none is chosen";
    Tap(szOther);
    Tap("pref_FrameWork_Button_Equip");
    ASSERT_TRUE(Sent<CM_K7_Req_FleetSkillEquip>());
    EXPECT_EQ(Sent<CM_K7_Req_FleetSkillEquip>()->nFleetSkillInfoIdx, kOther);
    // The reply brings the skill now carried, and the slot takes its level from there.
    Answer<SM_K7_Req_FleetSkillEquip>([](auto& msg) {
        msg.nErrCode = ERRCODE::SUCCESS;
        msg.fleetSkillInfo = Skill(kOther, 2);
    });
    EXPECT_EQ(TextOf("btn_EquipSlot"), Lang(Say::SkillLevel, 2));

    // Moves the choice away from the carried skill, so that the tap on the slot has something to
    // change back.
    Tap(szOwn);
    Tap("btn_EquipSlot");
    EXPECT_TRUE(Sees("Cell0_2/trn_SkillTree_ListItem_Select")) << "the tree follows the slot";
    // The chosen skill is already carried, so the button for equipping is gone. Putting it back is
    // the same request with -1 as the skill.
    EXPECT_FALSE(Sees("UI_Wing_Skill_M/pref_FrameWork_Button_Equip/btn_FrameWork_Button"));
    Picture("older_wing_skills");
    Tap("pref_FrameWork_Button_UnEquip");
    EXPECT_EQ(Sent<CM_K7_Req_FleetSkillEquip>()->nFleetSkillInfoIdx, -1);

    // Let go where there is no slot: the dragged picture disappears and the icon returns to its
    // cell.
    Drag(szOwn, {200, -200});
    Wait();
    EXPECT_FALSE(Sees("trn_Wing_Skill_DragItem"));
    EXPECT_TRUE(Sees(szOwn + "/UI_SlotItem_Skill"));
}
}
