// Assets by their names, and windows on top of each other.
#include "engine/drawing/draw.h"
#include "player.h"
#include "ui/resource_mgr.h"
#include "ui/ui_mgr.h"
#include <nlohmann/json.hpp>

using Resources = Hero;

TEST_F(Resources, WhatIsMissingIsToldOnceAndADashNever) {
    EXPECT_TRUE(ResourceMgr::GetResource("Icon_Cash"));
    // Capitals make no difference in a name: both spellings must give the same asset.
    EXPECT_EQ(ResourceMgr::GetResource("icon_cash"), ResourceMgr::GetResource("Icon_Cash"));
    EXPECT_FALSE(ResourceMgr::GetResource<TextAsset>("Icon_Cash"));
    for (auto* szName : {"", "-", "Nothing", "Nothing"}) EXPECT_FALSE(ResourceMgr::GetResource(szName));
    // One entry is left of the five misses above. The wrong type, the empty name and the dash are
    // silent, and the second "Nothing" adds no entry to the first.
    EXPECT_THAT(TakeLog(), ElementsAre(HasSubstr("Nothing")));
}

TEST_F(Resources, AMissingRowIsToldToo) {
    Lang(987654);
    EXPECT_THAT(TakeLog(), ElementsAre(HasSubstr("StringInfo[nIdx987654]")));
}

TEST_F(Resources, LoadsThatTakeFramesEndAlsoWithNothing) {
    for (auto [szName, bIsThere] : {std::pair{"Icon_Cash", true}, {"-", false}}) {
        auto pHolder = std::make_shared<QorvRef<TexturePtr>>();
        World::Current()->routines.Start(nullptr, ResourceMgr::GetResourceAsync<Texture>(pHolder, szName));
        Wait();
        EXPECT_TRUE(pHolder->m_IsFinish);
        // The holder finishes in both rounds, so m_IsFinish tells that the wait is over, not that
        // something was found. That has to be read from value.
        EXPECT_EQ(bool(pHolder->value), bIsThere);
    }
}

TEST_F(Resources, ABundleLetsGoOfWhatNobodyKeeps) {
    EXPECT_FALSE(ResourceMgr::LoadAssetBundle("Nothing"));
    const char* szName = "Atlas_UI_TextAsset"; // no window shows it
    const auto pBundle = ResourceMgr::LoadAssetBundle(szName);
    ASSERT_TRUE(pBundle && pBundle->Holds(szName));
    World::Current()->routines.Start(nullptr, ResourceMgr::AsyncLoad(szName));
    Wait();
    // A weak pointer, so that the test itself does not keep the text alive and hide whether the
    // unloading lets go of it.
    const std::weak_ptr<Asset> pText = pBundle->Load(szName);
    EXPECT_FALSE(pText.expired());
    ResourceMgr::UnloadAssetBundle(*pBundle);
    EXPECT_TRUE(pText.expired());
}

TEST_F(Resources, ADescriptionIsReadOnceUntilItIsCleared) {
    const auto pInfo = ResourceMgr::GetPrefabInfo("Atlas_UI");
    ASSERT_TRUE(pInfo && pInfo->contains("Atlas_UI"));
    // The results themselves are compared, not their contents: a second reading would fail here,
    // and after the clearing it is demanded.
    EXPECT_EQ(ResourceMgr::GetPrefabInfo("Atlas_UI"), pInfo);
    ResourceMgr::ClearPrefabInfo();
    EXPECT_NE(ResourceMgr::GetPrefabInfo("Atlas_UI"), pInfo);
}

TEST_F(Hero, PopupsLieInTheOrderOfTheirOpeningAndGoBackOneByOne) {
    // Both orders are run, since a depth fixed for each window would pass one of them.
    for (auto [szUnder, szOver] : {std::pair{"UI_Gift", "UI_Cash_Popup"}, {"UI_Cash_Popup", "UI_Gift"}}) {
        Open(szUnder);
        Open(szOver);
        EXPECT_ANY_THROW(Tap(std::string(szUnder) + "/btn_Close")) << "the blind takes the tap";
        EXPECT_THAT(Flaws(szOver), IsEmpty());
        Back();
        EXPECT_FALSE(IsPopupShown(szOver));
        Tap(std::string(szUnder) + "/btn_Close");
        EXPECT_FALSE(_UIMgr::m_pNowOpenUI());
    }
}
