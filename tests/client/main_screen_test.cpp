// The lobby's screens, their recycled lists, and the safe area.
#include "app/messages/scenes.h"
#include "app/value_mgr.h"
#include "bench.h"
#include "screens/older/common/airplane_slots.h"
#include "screens/older/common/main_screen.h"
#include "ui/safe_area.h"

// Builds small screens out of bare widgets and checks how they open, close and scroll. Rows makes
// a clipped grid with its cells, List has the screen build a scroll view over them, and Scroll or
// a finger then moves it. Lobby notes which entries it is asked to fill, so a test can tell
// recycled rows from those left alone. Building and scrolling take frames, so the helpers wait
// before they return.
class MainScreens : public Bench {
protected:
    struct Lobby : UI_BaseMain {
        std::vector<int32_t> filled;
        void SetupListItem(UI_BaseItem&, int32_t i) override { filled.push_back(i); }
    };
    static GameObject& Box(const char* szName, Transform& parent, int nWidth, int nHeight) {
        auto& widget = Child(szName, parent).Add<UIWidget>();
        widget.width = nWidth;
        widget.height = nHeight;
        return widget.GetGameObject();
    }
    // The screens are all of one class here, so the object's name is what tells them apart. It is
    // set before the Wait, so that it is there when the first frame runs.
    Lobby& Screen(const char* szName) {
        auto& screen = Child("Screen", Top()).Add<Lobby>();
        screen.GetGameObject().name = szName;
        Wait();
        return screen;
    }
    // Rows of 100 by 100 in a list that is so high.
    std::vector<UI_BaseItem*> Rows(UI_Base& screen, int nRows, int nHeight, int nPerLine = 1) {
        auto& grid = Box("Grid", Box("Clip", screen.GetTransform(), 100 * nPerLine, nHeight).transform, 100, 100);
        // Puts the first cell into the upper left corner of the clip. With four in a line and a
        // height of 300 that is -150, 100: the clip begins at -200 and ends at 150 above, and a
        // cell reaches 50 each way.
        grid.transform.SetLocalPosition({50 - 50 * nPerLine, nHeight / 2 - 50, 0});
        std::vector<UI_BaseItem*> rows;
        while (nRows--)
            rows.push_back(&Child("Row", Box("Cell", grid.transform, 100, 100).transform).Add<UI_BaseItem>());
        Wait();
        return rows;
    }
    UI_ScrollViewInfo& List(Lobby& screen, UI_ScrollViewSetupInfo setup) {
        // The list is built by a routine over several steps, so the scroll view can be asked for
        // only after the Wait.
        screen.StartRoutine(screen.MakeScrollView(std::move(setup)));
        Wait();
        return *screen.m_ScrollView();
    }
    void Scroll(UI_ScrollViewInfo& list, float fUnits) {
        list.GetGameObject().Get<UIScrollView>()->MoveRelative({0, fUnits});
        Wait(1);
    }
};

TEST_F(MainScreens, MostEndWhenTheyCloseAndNoneLeavesTapsBlocked) {
    // Kept as Refs and not as plain pointers, since a screen may be destroyed by closing and the
    // test then asks whether it is still there.
    const Ref<Lobby> pShop = &Screen("UI_Shop"), pCommand = &Screen("UI_Command"), pOther = &Screen("UI_Other");
    pShop->Show();
    pCommand->Show(true);
    Wait();
    EXPECT_EQ(_UIMgr::m_pNowOpenUI(), pCommand.get());
    pShop->Hide();
    pCommand->Hide();
    // Closing twice must not block taps twice, or the one end of the animation would leave them
    // blocked for good.
    pCommand->Hide();
    EXPECT_TRUE(_gValueMgr::IsUIAnimationPlaying());
    Wait();
    EXPECT_TRUE(pShop && !pShop->m_bIsShow && !pCommand);
    EXPECT_TRUE(Last<_Msg4Client_RTT_SetActive>() && Last<_Msg4Client_Move_Lobby>());
    EXPECT_FALSE(_gValueMgr::IsUIAnimationPlaying());

    pOther->Hide();
    // Destroyed in the middle of closing, the screen never gets to the end of its animation, and
    // the block must be lifted all the same.
    client->engine.world.Destroy(&pOther->GetGameObject());
    client->engine.world.EndFrame();
    EXPECT_FALSE(_gValueMgr::IsUIAnimationPlaying());
}

TEST_F(MainScreens, RowsThatScrollOutComeBackAtTheOtherEnd) {
    auto& screen = Screen("UI_Shop");
    screen.Show();
    const auto rows = Rows(screen, 11, 500);
    auto& list = List(screen, {rows, 20});
    // A height of 500 shows five lines, and a sixth comes into view while scrolling. Of the 11
    // rows that leaves 5 for the wings.
    EXPECT_EQ(list.nLinePerPage, 6);
    EXPECT_EQ(list.aProperWingLine, 5);
    // The first filling has to be over before the notes are cleared, or it would mix with what
    // scrolling fills.
    Wait(1);
    screen.filled.clear();
    Scroll(list, 700); // entry 9 is in the middle
    // The first row lies five entries before the middle one: 9 - 5 = 4. The rows now hold 4 to 14;
    // they held up to 7 before, so only 8 to 14 are filled anew.
    EXPECT_EQ(list.nCurFirstIdx, 4);
    EXPECT_THAT(screen.filled, ElementsAre(8, 9, 10, 11, 12, 13, 14));
    screen.filled.clear();
    Scroll(list, -700);
    // At the top entry 2 is in the middle, and 2 - 5 = -3. Seven rows move back, but those for -1
    // to -3 have no entry and are not filled.
    EXPECT_EQ(list.nCurFirstIdx, -3);
    EXPECT_THAT(screen.filled, ElementsAre(3, 2, 1, 0));

    Drag("Clip", {0, 200});
    EXPECT_GT(list.GetTransform().LocalPosition().y, 150);
    // A second setup takes over the same scroll view: it must go back to the top and leave only as
    // many cells active as there are entries.
    EXPECT_EQ(&List(screen, {rows, 3}), &list);
    EXPECT_NEAR(list.GetTransform().LocalPosition().y, 0, 0.01);
    EXPECT_EQ(FindAll("Cell").size(), 3u);
    EXPECT_EQ(List(screen, {rows, 0}).GetFirstActivatedBtnIndex(), -1);
}

TEST_F(MainScreens, WhatAListIsToldToFreeFollowsNothingOnceItIsBuilt) {
    auto& screen = Screen("UI_Shop");
    auto& box = Box("Frame", screen.GetTransform(), 100, 100);
    box.Get<UIWidget>()->SetAnchor(&screen.GetTransform());
    bool bHasEnded = false;
    screen.StartRoutine(screen.MakeScrollView(
        {.m_ListItemz = Rows(screen, 3, 300), .m_nInfoCount = 3, .m_onSetupFinished = [&] { bHasEnded = true; }},
        &box.transform));
    // Starting the routine does not yet free the box; its anchor is let go only by the time the
    // list is built.
    EXPECT_TRUE(box.Get<UIWidget>()->IsAnchored());
    Wait();
    EXPECT_TRUE(bHasEnded && !box.Get<UIWidget>()->IsAnchored());
}

TEST_F(MainScreens, AFewRowsInColumnsLeaveNoGaps) {
    auto& screen = Screen("UI_Shop");
    screen.StartRoutine(screen.MakeScrollView({}));
    EXPECT_THAT(TakeLog(), ElementsAre(HasSubstr("no rows")));

    // Thirteen rows make three full lines of four and one row over, and the three lines are just
    // what a height of 300 shows. A single row in the wrong place leaves a gap.
    auto& list = List(screen, {.m_ListItemz = Rows(screen, 13, 300, 4), .m_nInfoCount = 60, .m_nMaxItemPerLine = 4});
    EXPECT_EQ(list.GetItemLocalPos(9), vec3(100, -200, 0));
    for (int32_t nTop = 0; int32_t nLines : {1, 1, 1, -1, -1, -1}) {
        Scroll(list, 100.f * nLines);
        nTop += nLines;
        for (int32_t i = 4 * nTop; i < 4 * nTop + 12; ++i) EXPECT_TRUE(list.dicItemz.contains(i)) << i;
    }
}

TEST_F(MainScreens, AFingerReachesBothEndsOfAListWithFewRows) {
    auto& screen = Screen("UI_Shop");
    screen.Show();
    // Forty entries in fours make ten lines, 1000 high, of which 200 are seen. The way from end to
    // end is therefore 800.
    auto& list = List(screen, {.m_ListItemz = Rows(screen, 12, 200, 4), .m_nInfoCount = 40, .m_nMaxItemPerLine = 4});
    const vec2 middle = PixelOf(Find("Clip"));
    for (float fWay : {180.f, -180.f}) {
        for (int i = 0; i < 8; ++i) {
            Touch(middle, middle + vec2(0, fWay));
            Wait(1.5);
            const float fTop = -list.GetGameObject().Get<UIPanel>()->clipOffset->y / 100;
            // Lines seen only in part count too: at 3.5 they are 3, 4 and 5, which takes all 12
            // rows. The hundredth at either end keeps a tiny error in the position from asking for
            // a line that is not in sight.
            for (auto nLine = int32_t(fTop + 0.01f); float(nLine) < fTop + 1.99f; ++nLine)
                for (int32_t n = 0; n < 4; ++n) EXPECT_TRUE(list.dicItemz.contains(4 * nLine + n)) << fTop;
        }
        EXPECT_NEAR(list.GetGameObject().Get<UIPanel>()->clipOffset->y, fWay > 0 ? -800 : 0, 1);
    }
}

TEST_F(MainScreens, APopupsListIsBuiltOnlyByItsOwnMessage) {
    struct Popup : UI_Base {
        SubList<UI_SlotItem> rows{*this, "UI_SlotItem", "pref_Row0..4"};
    };
    auto& object = Child("Popup", Top());
    auto& grid = Box("Grid", Box("Clip", object.transform, 100, 200).transform, 100, 100);
    // The places have to stand before the popup is added, as its list of rows looks for them by
    // these names.
    for (auto& szPlace : NumberedNames("pref_Row0..4"))
        Box(szPlace.c_str(), grid.transform, 100, 100).tag = "UI_SlotItem";
    auto& popup = object.Add<Popup>();
    ASSERT_TRUE(WaitUntil([&] { return popup.m_bIsReady; }, 2));
    const std::vector<int32_t> entries{1, 2, 3};
    auto& list = UI_PopupScrollViewMain::Serve(popup, PopupType::CASH, popup.rows, entries,
                                               [](UI_SlotItem& row, int32_t n) { row.SetEmptySlot(n); });
    int nBuilt = 0;
    // Gives the total built so far and not whether this message built something, so an ignored
    // message repeats the last figure.
    auto ask = [&](PopupType nType) {
        Post<_Msg4Client_Make_ScrollView_Popup>([&](auto& msg) {
            msg.pType = nType;
            msg.onFinished = [&] { ++nBuilt; };
        });
        Wait(0.2);
        return nBuilt;
    };
    EXPECT_EQ(ask(PopupType::GHEM), 0);
    EXPECT_EQ(ask(PopupType::CASH), 1);
    EXPECT_EQ(FindAll("txr_Thumbnail_BlankSlot").size(), 3u);
    // Once built, the list no longer listens, and the same message does nothing until m_bListenMsg
    // is set again.
    EXPECT_EQ(ask(PopupType::CASH), 1);
    list.m_bListenMsg = true;
    EXPECT_EQ(ask(PopupType::CASH), 2);
}

TEST_F(MainScreens, TurningTheScreenIsToldOnce) {
    Child("Safe", Top()).Add<UtilSafeArea>();
    Wait();
    // Drops what the start has logged and sent, so that only the two changes of size are heard.
    TakeLog();
    heard.clear();
    // A new size that stays wider than high moves the safe area but is no turn, so nothing is
    // sent. Only the upright one after it is told.
    Resize(1920, 1080);
    EXPECT_EQ(SafeEdge::GetSafeArea(), (Rect{20, 0, 1900, 1080}));
    EXPECT_FALSE(Last<_Msg4Client_Refresh_FitAnchor>());
    Resize(900, 1600);
    EXPECT_TRUE(Last<_Msg4Client_Refresh_FitAnchor>());
}
