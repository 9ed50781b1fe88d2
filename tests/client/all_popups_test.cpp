// Each popup has its own tests, with something to show. Opened with nothing it must hold together too.
#include "window_classes.h"
// The tool comes first: it has a WindowClass of its own.
#include "player.h"
#include "records/hero_messages.h"

class Popups : public Hero {
protected:
    void ExpectTitleClearOfNews(const std::string& szPopup) { // they scroll over all windows
        if (!Sees("UI_Common_Broadcast/Band")) {
            Post<SM_VD_Msg_ScrollNotice>([](auto& msg) { msg.szNotice = "The ferry runs again."; });
            Wait();
        }
        auto& band = Find("UI_Common_Broadcast/Band");
        for (auto* szPart : {"lbl_FrameWork_PopupTitle_Header", "btn_Close"})
            for (auto* pPart : FindAll(Format("{0}/{1}", szPopup, szPart)))
                EXPECT_GT(std::abs(PixelOf(band).y - PixelOf(*pPart).y),
                          float(band.Get<UIWidget>()->height + pPart->Get<UIWidget>()->height) / 2)
                    << szPart;
    }
};

TEST_F(Popups, EveryPopupOpensEmpty) {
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
            ExpectTitleClearOfNews(szName);
            for (auto& szFlaw : Flaws(szName))
                EXPECT_FALSE(szFlaw.ends_with("does nothing") || szFlaw.ends_with("off the screen")) << szFlaw;
        }
        popup.Hide();
        Wait();
        EXPECT_THAT(TakeLog(), IsEmpty());
    }
    EXPECT_GE(nPopups, 4);
}
