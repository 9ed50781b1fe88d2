/*
 * Builds client messages directly, without a bus, and checks the answers they work out from their
 * fields: the type, the kind of a chosen slot, a list of chosen numbers and the keys of a unit.
 * Unit_Base is defined here with fixed answers, so that the last test can tell a living unit from
 * a lost one.
 */
#include "app/messages/battle.h"
#include "app/messages/contents.h"
#include "app/messages/items.h"
#include "app/messages/older_guild.h"
#include "app/messages/older_lobby.h"
#include "app/messages/older_town.h"
#include "app/messages/scenes.h"
#include "app/messages/spare_messages.h"
#include "app/messages/tests.h"
#include "app/messages/windows.h"
#include "engine/scene/scene.h"
#include "records/post.h"
#include <gtest/gtest.h>

using namespace KVR7;

// What messages ask of units; the real ones are declared further up in the house.
class KVR7::Unit_Base : public Component {
public:
    int64_t m_nPilotIdx() const { return 7; }
    int64_t nObjKey() const { return 10010002005; }
};

namespace {

TEST(ClientMessages, ASharedNumberIsToldApartByTheType) {
    Ptr<BasePacket> toggle = Make<_Msg4Client_PVP_Result_Popup_Toggle_Attack_Heal>();
    EXPECT_EQ(toggle->CMD(), _Msg4Client_Test_CoolTimeMgr::_CMD);
    EXPECT_FALSE(As<_Msg4Client_Test_CoolTimeMgr>(toggle.get()));
    EXPECT_TRUE(As<_Msg4Client_PVP_Result_Popup_Toggle_Attack_Heal>(toggle.get()));
}

TEST(ClientMessages, AChosenSlotTellsItsKindAndWhatIsInIt) {
    _Msg4Client_EquipSlot_Select slot;
    std::string szItems, szSkills;
    for (auto& [pos, szText] : {std::pair{14, ""},
                                {-1, ""},
                                {13, "i"},
                                {20, "i"},
                                {32, "i"},
                                {40, "s"},
                                {43, "s"},
                                {50, "i"},
                                {53, "i"},
                                {54, ""}}) {
        slot.nItemEquipPos = ITEM_EQUIPPOS(pos);
        // The letters are joined, so a slot claiming both kinds would give "is" and fail. The
        // table probes edges: 13 is still an item slot and 14 nothing, 53 an item slot and 54
        // nothing.
        EXPECT_EQ(std::string(slot.bIsItemSlot() ? "i" : "") + (slot.bIsSkillSlot() ? "s" : ""), szText) << pos;
    }
    EXPECT_EQ(slot.nDBIdx(), -1);
    slot.pSkillItemInfo = Make<_SkillItemInfo>();
    slot.pSkillItemInfo->nDBIdx = 5;
    EXPECT_EQ(slot.nDBIdx(), 5);
    slot.p_ItemInfo = Make<_ItemInfo>();
    EXPECT_EQ(slot.nDBIdx(), 0); // the thing goes before the skill
}

TEST(ClientMessages, AListOfChosenThings) {
    _Msg4Client_MyItemSlot_Select slot;
    slot.SelectListUpdate(List<int64_t>{3, 4, 5});
    // Neither -1 nor an empty post changes 3, 4, 5. After that a listed number is taken out and a
    // new one appended: 3 goes, 4 goes, 3 comes back behind 5.
    slot.SelectListUpdate(-1);
    slot.SelectListUpdate(Ptr<_PostBoxInfo>());
    slot.SelectListUpdate(3);
    slot.SelectListUpdate(4);
    slot.SelectListUpdate(3);
    EXPECT_EQ(slot.lstDBIdxz, (List<int64_t>{5, 3}));
    auto post = Make<_PostBoxInfo>();
    post->nDBIdxz = {8, 9};
    // A post replaces the list instead of toggling its numbers, so 5 and 3 are gone.
    slot.SelectListUpdate(post);
    EXPECT_EQ(slot.lstDBIdxz, post->nDBIdxz);
}

TEST(ClientMessages, OutliveTheUnitsTheyTellOf) {
    World world;
    auto& unit = world.Create("wolf").Add<Unit_Base>();
    _Msg4Client_InGame_UnitState state;
    EXPECT_EQ(state.nPilotIdx(), -1);
    state.pUnit = &unit;
    EXPECT_EQ(state.nPilotIdx(), 7);
    EXPECT_EQ(state.nObjKey(), 10010002005);
    world.Destroy(&unit.GetGameObject());
    // The message does not keep the unit alive; once the frame has ended it answers as if none had
    // been set.
    world.EndFrame();
    EXPECT_EQ(state.nObjKey(), -1);
}
}
