// Each popup has its own tests, with something to show. Opened with nothing it must hold together too.
#include "window_classes.h"
// The tool comes first: it has a WindowClass of its own.
#include "player.h"

TEST_F(Hero, EveryPopupOpensEmpty) {
    int nPopups = 0;
    const auto declared = FindWindows(TEST_DATA "/../../src");
    for (auto& window : AllWindows()) {
        const std::string szName(window.szName);
        if (!declared.at(szName).Is("UI_BaseAnyPopup")) continue;
        SCOPED_TRACE(szName);
        ++nPopups;
        auto& popup = Load(szName);
        popup.Show();
        for (auto [szLanguage, nHeight] : {std::pair{"GER", 720}, {"ENG", 900}}) {
            Speak(szLanguage);
            Resize(1600, nHeight);
            if (!popup.m_bIsShow) break; // it has nothing to say, and knows it
            for (auto& szFlaw : Flaws(szName))
                EXPECT_FALSE(szFlaw.ends_with("does nothing") || szFlaw.ends_with("off the screen")) << szFlaw;
        }
        popup.Hide();
        Wait();
        EXPECT_THAT(TakeLog(), IsEmpty());
    }
    EXPECT_GE(nPopups, 4);
}
