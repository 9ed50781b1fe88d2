// Things and figures in windows: the icon slot, the model view and the portrait.
#include "app/messages/items.h"
#include "battle/models.h"
#include "bench.h"
#include "engine/drawing/stage.h"
#include "records/item_messages.h"
#include "records/pilot.h"
#include "records/rewards.h"
#include "tables/items.h"
#include "texts/common.h"
#include "texts/shop.h"
#include "ui/widgets/icon_slot.h"
#include "ui/widgets/model_view.h"

using IconSlot = Bench;
using ModelView = Bench;

TEST_F(IconSlot, TellsCountsAndLevels) {
    auto& slot = Put<UI_FrameWork_IconSlot>({0, 0}, {160, 160});
    auto count = [&] { return slot.lbl_Upgrade->Working() ? *slot.lbl_Upgrade->text : ""; };
    ItemInfo special, gear;
    special.bIsSpecial = true;
    // For index 14077 the count is read as minutes: 90 gives 1:30, 1440 one day, and 1441 already
    // two days, so a day that has begun counts in full. A count of 1 leaves the label empty in
    // either row, and so does an upgrade of 1; with 2 the gear shows +2.
    const struct {
        const ItemInfo* pRow;
        int32_t nInfoIdx, nCnt, nUpgrade;
        std::string szText;
    } cases[] = {{&special, 14077, 90, 0, Lang(Say::Hours, "1:30")},
                 {&special, 14077, 1440, 0, Lang(Say::Days, 1)},
                 {&special, 14077, 1441, 0, Lang(Say::Days, 2)},
                 {&special, 14077, 1, 0, ""},
                 {&special, 1, 5, 0, "[b]x[/b]5"},
                 {&special, 1, 12345, 0, "[b]x[/b]12,345"},
                 {&gear, 1, 1, 1, ""},
                 {&gear, 1, 1, 2, "[b]+[/b]2"}};
    // One slot serves all cases, so text left over from the case before would fail those that
    // expect an empty label.
    for (auto& c : cases) {
        auto pRecord = Make<_ItemInfo>();
        pRecord->nInfoIdx = c.nInfoIdx;
        pRecord->nCnt = c.nCnt;
        pRecord->nUpgrade = c.nUpgrade;
        slot.SetItemIcon(pRecord, c.pRow);
        EXPECT_EQ(count(), c.szText);
    }

    auto pRented = Make<_ItemInfo>();
    pRented->nExpireTimeEpoch = 1;
    // What remains at epoch 1 is 1 minus the present time. Taking that away moves the expiry to
    // now plus 90125 seconds, which is 1 day, 1 hour, 2 minutes and 5 seconds, whatever the clock
    // says.
    pRented->nExpireTimeEpoch += 86400 + 3725 - pRented->nRemainExpireSec();
    slot.SetItemIcon(pRented, &gear);
    EXPECT_EQ(TextOf("UI_FrameWork_IconSlot"), "1:1:2:5");
    slot.SetPassiveItemName("Mine");
    slot.RefreshUI();
    EXPECT_EQ(*slot.lbl_Name->text, "Mine");
    // A skill takes over the same slot, so both the rented item's time and the name given by hand
    // have to go.
    slot.SetSkillIcon(K7DAziMgr::GetSkillInfo_VDL(0, 0, 0));
    EXPECT_EQ(TextOf("UI_FrameWork_IconSlot"), Lang(Say::Level, 0));
    EXPECT_NE(*slot.lbl_Name->text, "Mine");
}

TEST_F(IconSlot, TakesTapsOnlyWhenToldTo) {
    auto& slot = Put<UI_FrameWork_IconSlot>({0, 0}, {96, 96});
    slot.SetItemIcon(Int(ITEMIDX::CASH));
    // Until the button is enabled there is nothing for the finger to hit, and the bench's Tap
    // throws.
    EXPECT_ANY_THROW(Tap("btn_IconItemSlot"));
    int nTaps = 0;
    slot.SetButtionEnable(true, [&] { ++nTaps; });
    Tap("btn_IconItemSlot");
    EXPECT_EQ(nTaps, 1);
    EXPECT_FALSE(Last<_Msg4Client_DragableItem_ButtonOnPress>()->bOnPress);
    // The slot reaches 48 to either side, so a way of 300 ends well outside it. The drop names the
    // slot as what was dragged and has no target, and the tap count below must stay at 1.
    Drag("btn_IconItemSlot", {300, 0});
    EXPECT_EQ(Last<_Msg4Client_DragDropItem>()->pDragItem.get(), &slot);
    EXPECT_FALSE(Last<_Msg4Client_DragDropItem>()->pDropItem);
    EXPECT_EQ(nTaps, 1);
}

TEST_F(IconSlot, IsLegibleAtAnySize) {
    const int32_t nGear = Gear().nIdx;
    const _EventRewardInfo rewards[] = {{POST_TYPE::GHEM, -1, 1'234'567}, {POST_TYPE::GHEM, -1, 888'888},
                                        {POST_TYPE::CASH, -1, 8800},      {POST_TYPE::ITEM, 17001, 25},
                                        {POST_TYPE::ITEM, nGear, 1, 3},   {POST_TYPE::ITEM, nGear, 1, 5}};
    // The first row stands at 280, and each next one lies lower by the size just placed plus 50:
    // 166, 32 and -128. Within a row the slots are 180 apart, which leaves 20 between the widest.
    for (float y = 280; float fSize : {64, 84, 110, 160}) {
        for (float x = -450; auto& reward : rewards)
            Put<UI_FrameWork_IconSlot>({std::exchange(x, x + 180), y}, vec2(fSize)).SetItemIcon(reward);
        y -= fSize + 50;
    }
    Wait();
    ExpectFlawless("Bench", "icon_slots");
    // Figures are cut, not rounded: 888,888 reads 888K, though 889K would be nearer, while 8800 is
    // still written out.
    EXPECT_THAT(TextOf("Bench"), testing::StartsWith("x1.2M | x888K | x8800 | x25"));
}

TEST_F(ModelView, ShowsFiguresAndRestsWhileHidden) {
    auto& world = client->engine.world;
    // Red fog on the world's stage would tint any figure that took it on, and the picture would
    // show it.
    Stage::Of(world).fog = {true, Color(1, 0, 0, 1), 0, 0.1f};
    // The engine may have views of its own, so the test counts from here: four more while the
    // figures show, none more after.
    const size_t nViews = client->engine.Look().views.size();
    std::vector<UI_ModelView*> views;
    for (float x = -560; auto* szModel : {"Hero_Warrior", "Hero_Wizard", "Adviser_Smith", "Boss_Hoard"}) {
        views.push_back(&Put<UI_ModelView>({std::exchange(x, x + 370), 0}, {360, 460}));
        views.back()->SetModel(szModel);
    }
    views[1]->SetTrigger("Attack_01");
    Wait(0.2);
    ExpectFlawless("Bench", "model_views");
    EXPECT_EQ(client->engine.Look().views.size(), nViews + 4);
    EXPECT_EQ(views[0]->GetRenderTexture()->height, 460);

    // Held weakly, or the test itself would keep the texture alive and the last check could not
    // succeed.
    const std::weak_ptr<Texture> pTexture = views[3]->GetRenderTexture();
    // Four ways for a figure to go: its view is hidden, its model name emptied, its parent
    // switched off, its object destroyed. Each must give back its view and its model.
    views[0]->Hide();
    views[1]->SetModel("");
    views[2]->GetTransform().Parent()->GetGameObject().SetActive(false);
    world.Destroy(&views[3]->GetGameObject());
    Wait();
    EXPECT_EQ(client->engine.Look().views.size(), nViews);
    EXPECT_THAT(client->engine.Look().models, IsEmpty());
    EXPECT_TRUE(pTexture.expired());
}

TEST_F(ModelView, ThePortraitShowsWhomHePlays) {
    Put<UI_Base>({0, 0}, {480, 480}, "UI_User_Portrait");
    for (auto [nAirplane, szFigure] : {std::pair(41, "Hero_Warrior"), {43, "Hero_Wizard"}}) {
        // The record is changed directly and the message posted after it, so the portrait already
        // finds the new airplane when it hears of the change.
        K7DAziMgr::pPCInfo()->equippedPlaneItem()->nInfoIdx = nAirplane;
        Post<SM_K7_Req_PlaneEquip>();
        Wait();
        // Looked up anew in each round, so the test does not depend on the holder outliving a
        // change of airplane.
        auto& holder = *Find("Trn_Airplane_Flying").GetInChildren<Model_Airplane_Flying>().at(0);
        EXPECT_EQ(holder.m_szModelFileName, szFigure);
        EXPECT_TRUE(holder.m_goMainObject->ActiveInHierarchy());
    }
    Picture("portrait"); // a wizard's hat is the tallest thing that has to fit
}
