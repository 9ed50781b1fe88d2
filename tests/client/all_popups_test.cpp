// Each popup has its own tests, with something to show. Opened with nothing it must hold together too.
#include "player.h"

namespace {

// Made on an object that is asleep, a window tells its class and does nothing else.
bool IsPopup(const WindowClass& window, World& world) {
    auto& object = world.Create("Specimen");
    object.SetActive(false);
    const bool bIsPopup = dynamic_cast<UI_BaseAnyPopup*>(&window.Add(object));
    world.Destroy(&object);
    return bIsPopup;
}

TEST_F(Hero, EveryPopupOpensEmpty) {
    int nPopups = 0;
    for (auto& window : AllWindows()) {
        if (!IsPopup(window, client->engine.world)) continue;
        const std::string szName(window.szName);
        SCOPED_TRACE(szName);
        ++nPopups;
        auto& popup = Load(szName);
        popup.Show();
        for (auto [szLanguage, nHeight] : {std::pair{"GER", 720}, {"ENG", 900}}) {
            Speak(szLanguage), Resize(1600, nHeight);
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
}
