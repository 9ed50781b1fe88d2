/*
 * Checks that a save written as JSON and read back is still the same save, and that the keys in
 * that JSON stay as they are. The first test fills one slot by hand, writes it, reads it and
 * writes it again, then compares single fields with what was put in. The second pins the literal
 * text of empty records and reads a short text written by hand.
 */
#include "core/record_forms.h"
#include "records/rewards.h"
#include "records/save.h"
#include <gtest/gtest.h>

using namespace _Preset;

TEST(Save, KeepsEverythingOfAHero) {
    auto slot = Make<_VDL_SaveData>();
    slot->pcinfo = Make<_PCInfo>();
    slot->pcinfo->szNickName = "Ada";
    slot->pcinfo->dicEquipped = Make<_EquippedItem>();
    slot->pcinfo->dicEquipped->GetEquipSlot(ITEM_EQUIPPOS::WEAPON01)->nUpgrade = 7;

    // kItem is above 4'294'967'295, so it would not fit a field of 32 bits either.
    constexpr int64_t kItem = 5'000'000'000, kMail = 100'000'000'000'000'001; // a double would lose the last digit
    auto item = slot->itemz[kItem] = Make<_ItemInfo>();
    item->nDBIdx = kItem;
    item->AddSubOpt(3, 20);
    auto mail = Make<_PostBoxInfo>();
    mail->nPostIdx = kMail;
    mail->rewardItemz.push_back(Make<_EventRewardInfo>(POST_TYPE::GHEM, 0, 50));
    slot->postSaveData = Make<_VDL_PostBoxSaveData>();
    slot->postSaveData->postDataz.push_back(mail);
    // Entered as 3, 2, 4, so that the last check tells kept order from sorted order: sorted, the
    // first key read back would be 2.
    for (int32_t boss : {3, 2, 4}) slot->bossDungeonPlayDataz[boss] = Make<_VDL_DungeonPlayData>();
    _VDL_SaveFileData file;
    file.saveSlotz.push_back(slot);

    auto text = record::ToJson(file);
    auto read = record::FromJson<_VDL_SaveFileData>(text);
    // Equal texts alone would miss a field that is left out both times, hence the single checks
    // below.
    EXPECT_EQ(record::ToJson(*read), text);
    auto& hero = *read->saveSlotz[0];
    EXPECT_EQ(hero.pcinfo->szNickName, "Ada");
    EXPECT_EQ(hero.pcinfo->slotWeapon1()->nUpgrade, 7);
    EXPECT_EQ(hero.itemz.get(kItem)->nDBIdx, kItem);
    EXPECT_EQ(hero.itemz.get(kItem)->SubOptz[0]->nOptVal, 20);
    EXPECT_EQ(hero.postSaveData->postDataz[0]->nPostIdx, kMail);
    EXPECT_EQ(hero.postSaveData->postDataz[0]->rewardItemz[0]->nRewardType, POST_TYPE::GHEM);
    EXPECT_EQ(hero.bossDungeonPlayDataz.begin()->key, 3);
}

// A save written by one version of the game is read by all others.
TEST(Save, HasFixedKeys) {
    EXPECT_EQ(record::ToJson(_VDL_SaveFileData()), R"({"saveSlotz":null,"nLastUpdateServerEpoch":0})");
    EXPECT_EQ(record::ToJson(_VDL_SaveData()),
              R"({"pc":null,"me":null,"it":null,"sk":null,"pl":null,"dpd":null,"recp":null,"recb":null,"fg":null,)"
              R"("dq":null,"sdc":null,"trd":null,"bsrd":null,"pvpsd":null,"fcsd":null,"mrs":null,"nfd":null,)"
              R"("ptsd":null,"postsd":null,"bdpd":null,"cfg":null})");
    // Keys that are absent leave their pointers null, and the text "12" has to become the number
    // 12.
    auto read = record::FromJson<_VDL_SaveData>(R"({"mrs":{"nLastRecvStep":3,"new":[1]},"it":{"12":{"cn":2}}})");
    EXPECT_EQ(read->movieAdRewardStep->nLastRecvStep, 3);
    EXPECT_EQ(read->itemz.get(12)->nCnt, 2);
    EXPECT_FALSE(read->configSaveData);
}
