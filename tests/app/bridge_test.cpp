/*
 * Drives the game's static calls of K7DAziMgr and _MsgMgr against a local service and checks what
 * comes back. Requests are sent, Step lets the app run, and a Recorder that was made beforehand
 * holds the messages heard meanwhile. Tests on Client begin without a bridge, tests on Bridge have
 * one from the start, and most that need a player call MakeHero first. What has to outlast the
 * game is checked by dropping the app and building world and bridge again over the same settings
 * and packs.
 */
#include "app/device.h"
#include "app/messages/scenes.h"
#include "app/msg_mgr.h"
#include "app/spare_scene_scripts.h"
#include "app/value_mgr.h"
#include "client.h"
#include "core/by_name.h"
#include "core/files.h"
#include "records/account_messages.h"
#include "records/battle_participants.h"
#include "records/battle_room_messages.h"
#include "records/combat_messages.h"
#include "records/older/friends.h"
#include "records/older/town.h"
#include "records/save.h"
#include "service/request.h"
#include "state/older_user_data.h"
#include "state/user_data.h"
#include "tables/items.h"
#include "tables/missions.h"
#include "tables/quests.h"
#include "tables/shop.h"
#include "tables/strings.h"
#include <csignal>
#include <sys/resource.h>
#include <sys/wait.h>

namespace {

// Sets up the bridge first and the message manager after it. MakeHero goes on from there: it loads
// the save for "u1", which has to yield an object even where nothing was stored yet, and then
// makes the character. A failed ASSERT in MakeHero leaves that method alone; the test that called
// it runs on.
struct Bridge : Client {
    void SetUp() override {
        MakeBridge();
        _MsgMgr::CreateInstance();
    }
    void MakeHero() {
        Ptr<_VDL_SaveFileData> save;
        _MsgMgr::ReqVDLSaveDataLoad("u1", packs->GetSaveData(), save);
        ASSERT_TRUE(save);
        ASSERT_EQ(K7DAziMgr::pRequest()->ReqVDLMakeCharacter("Anna", 0), ERRCODE::SUCCESS);
    }
};

// Built on Client, so the managers are made by hand and MakeBridge is left out. Getters must then
// give neutral values such as -1, 1 or an empty list, and the calls without an EXPECT pass by
// simply coming back.
TEST_F(Client, WithoutABridgeEverythingHasAnAnswer) {
    app->world.Provide(settings);
    SpawnPoolMgr::CreateInstance();
    _MsgMgr::CreateInstance();
    EXPECT_FALSE(K7DAziMgr::pRequest() || K7DAziMgr::pPCInfo() || K7DAziMgr::bIsSoloPlay() || K7DAziMgr::bIsMission());
    EXPECT_EQ(K7DAziMgr::m_nCurrentMissionIdx(), 1);
    EXPECT_EQ(K7DAziMgr::nPVPIdx(), -1);
    EXPECT_EQ(K7DAziMgr::GetMyPilotIdx(), -1);
    EXPECT_EQ(K7DAziMgr::GetNationCode(), NATION::MIDDLE);
    EXPECT_EQ(K7DAziMgr::GetItemStatValue(ItemData()), 0);
    EXPECT_THAT(K7DAziMgr::GetShopList(SHOP_TYPE::NORMAL), IsEmpty());
    K7DAziMgr::SetMissionRoomInfo(nullptr, 7);
    K7DAziMgr::AddBasePacket(Make<_PacketBox>());

    _MsgMgr::ReqHit({});
    _MsgMgr::ReqFleetInfo(1);
    // Starts as an object on purpose: the failing load has to set it to null, which an empty
    // pointer could not show.
    auto save = Make<_VDL_SaveFileData>();
    EXPECT_EQ(K7DAziMgr::ReqVDLSaveDataLoad("", "", "", {}, save), ERRCODE::FAIL);
    EXPECT_FALSE(save);
    _MsgMgr::ReqVDLSaveDataLoad("u1", {}, save);
    // A login that reached nobody must not leave its user ID in the settings.
    EXPECT_FALSE(settings.Has(_MsgMgr::LOGIN_KEY_USERID));
}

TEST_F(Client, AnAddressWaitsForTheBridge) {
    SpawnPoolMgr::CreateInstance();
    _MsgMgr::CreateInstance();
    _gValueMgr::Instance()->m_szServerIP = "http://127.0.0.1";
    _gValueMgr::Instance()->m_nServerPort = 9;
    _MsgMgr::Connect();
    Step();
    MakeBridge();

    // Asks to move to a town and takes the refusal "you are there already" as a yes. Town number
    // and address must both match: town 1 at the right address and town 0 at port 10 are other
    // places.
    auto isHere = [this](int32_t nTown, const char* szServer) { // the answer tells which server the service means
        _TownInfo town;
        town.nTownNum = nTown;
        town.szServerConnInfo = szServer;
        Recorder bus;
        _MsgMgr::ReqTownChange(town);
        Step();
        auto* answer = bus.Last<SM_K7_Req_TownChange>();
        return answer && answer->nErrCode == ERRCODE::TOWNCHANGE_FAIL_NOWTOWN;
    };
    EXPECT_TRUE(isHere(0, "http://127.0.0.1:9"));
    EXPECT_FALSE(isHere(1, "http://127.0.0.1:9"));
    EXPECT_FALSE(isHere(0, "http://127.0.0.1:10"));
}

// Logs in with three images: none, one enciphered for another user, and the right one. The image
// is a single save slot, not the whole save file, which is why slot 0 is turned into bytes by
// itself.
TEST_F(Bridge, TheOlderLoginTakesOneHero) {
    auto login = [this](const Bytes& image) {
        Recorder bus;
        _MsgMgr::Login("u1", image);
        Step();
        return bus.Last<SM_K7_Login>()->nErrCode;
    };
    EXPECT_EQ(login({}), ERRCODE::SUCCESS);
    EXPECT_TRUE(K7DAziMgr::bMakePilot());
    EXPECT_EQ(settings.GetString(_MsgMgr::LOGIN_KEY_USERID), "u1");
    MakeHero();
    auto hero = _Preset::Util::ToBinary(K7DAziMgr::pUserData()->_saveFileData->saveSlotz[0]);

    // The same hero under the cipher of "u2" must be refused to "u1", and the save that was there
    // is put aside as ".refused1". With the cipher of "u1" the very same bytes are accepted.
    EXPECT_EQ(login(SaveCipher({}, "u2").Encipher(hero)), ERRCODE::FAIL);
    EXPECT_TRUE(ReadFile(packs->GetSaveDataPath() += ".refused1"));
    EXPECT_EQ(login(SaveCipher({}, "u1").Encipher(hero)), ERRCODE::SUCCESS);
    EXPECT_EQ(K7DAziMgr::pPCInfo()->szNickName, "Anna");
}

TEST_F(Bridge, LoadsWaitInTheirOrder) {
    auto& loads = *_LoadMgr::CreateInstance();
    loads.AddQ("first");
    loads.AddQ("second");
    EXPECT_EQ(loads.PopQ(), "first");
    EXPECT_EQ(loads.PopQ(), "second");
    // Both names are taken by now; an empty queue throws rather than handing out an empty name.
    EXPECT_THROW(loads.PopQ(), std::out_of_range);
}

// -- What the service says

TEST_F(Bridge, KnownAnswersBecomeMessages) {
    // Sends one packet through the bridge as if the service had answered and returns whatever was
    // heard in that step. The Recorder is new on each call, so earlier answers don't mix in.
    auto say = [this](int32_t nCmd, Ptr<BasePacket> pThePacket) {
        auto box = Make<_PacketBox>();
        box->nCmd = nCmd;
        box->packet = std::move(pThePacket);
        Recorder bus;
        K7DAziMgr::AddBasePacket(box);
        Step();
        return bus.heard;
    };
    using Heard = std::vector<Ptr<BasePacket>>;
    // A list with one null in it, not an empty list: the bus was woken, but without a message.
    // Numbers without a matching message, a missing packet and packets of the wrong kind end like
    // this.
    const Heard kTick{nullptr};
    auto hit = Make<SM_K7_Req_Hit>();
    EXPECT_EQ(say(415121, hit), Heard{hit}); // the same object
    EXPECT_EQ(say(415001, Make<SM_K7_Req_MissionJoin>()), kTick);
    EXPECT_EQ(say(415121, nullptr), kTick);
    EXPECT_EQ(say(415120, Make<CM_K7_Req_Hit>()), kTick); // nobody's answer
    EXPECT_EQ(say(999100, Make<_Msg4Client_SceneChange>()), kTick);

    // A relay is only a wrapping. Listeners must hear the packet inside it, with its own class and
    // contents, and not the relay.
    auto move = Make<CM_K7_Msg_MovingInfo>();
    move->_id = "room";
    auto relay = Make<CM_K7_Msg_Relay>();
    relay->SetData(move);
    auto heard = say(415999, relay);
    ASSERT_EQ(heard.size(), 1u);
    ASSERT_TRUE(As<CM_K7_Msg_MovingInfo>(heard[0].get()));
    EXPECT_EQ(As<CM_K7_Msg_MovingInfo>(heard[0].get())->_id, "room");

    settings.SetString(PRE_OPTION_KEY_LOG, "ENFORCE"); // then only messages count
    // The app is built anew after the setting is written, so that it starts with it. The same join
    // answer that gave a lone null before now gives nothing, while the hit still comes through.
    app.reset();
    MakeWorld();
    MakeBridge();
    EXPECT_EQ(say(415001, Make<SM_K7_Req_MissionJoin>()), Heard());
    EXPECT_EQ(say(415121, hit), Heard{hit});
}

// Walks through a mission in the order the service needs: start, take over the room, join, ready,
// wait for the respawn, strike. Each step uses what the one before it brought.
TEST_F(Bridge, AHeroFightsThroughIt) {
    MakeHero();
    EXPECT_TRUE(K7DAziMgr::bLogin());
    EXPECT_FALSE(K7DAziMgr::bMakePilot());
    EXPECT_EQ(settings.GetString(_MsgMgr::LOGIN_KEY_USERID), "u1");

    Recorder bus;
    _MsgMgr::Send_CM_K7_Req_MissionStart("Mission-01-00-00-0001", true);
    Step();
    auto* begun = bus.Last<SM_K7_Req_MissionStart>();
    ASSERT_TRUE(begun);
    // The room has to be set before joining, for GetMissionRoomID reads the ID from it and is
    // empty without one.
    K7DAziMgr::SetMissionRoomInfo(begun->MissionRoomInfo, 1);
    _MsgMgr::Send_CM_K7_Req_MissionJoin(K7DAziMgr::GetMissionRoomID());
    _MsgMgr::Send_CM_K7_Req_MissionReady(K7DAziMgr::GetMissionRoomID());
    Step(0.5, 10);
    auto* came = bus.Last<SM_K7_Msg_MissionRespawn>();
    ASSERT_TRUE(came && came->NPCInfoz.size());

    auto strike = Make<_HitInfo>();
    strike->fromKey = Make<_MissionObjKey>(*K7DAziMgr::pUserData()->missionpcinfo);
    strike->toKey = came->NPCInfoz[0];
    strike->nWeaponEquipPos = ITEM_EQUIPPOS::WEAPON01;
    // Drops the messages heard so far, so that the answer checked below belongs to this strike.
    // The pointers begun and came lead into those messages and must not be used from here on;
    // strike keeps its target itself.
    bus.heard.clear();
    _MsgMgr::ReqHit({strike});
    Step();
    EXPECT_TRUE(bus.Last<SM_K7_Req_Hit>());
    // The same strike once more with the room taken away: no answer may come, so the hit depends
    // on the room and not on its own contents.
    K7DAziMgr::SetMissionRoomInfo(nullptr, 1);
    bus.heard.clear();
    _MsgMgr::ReqHit({strike}); // in no room
    Step();
    EXPECT_FALSE(bus.Last<SM_K7_Req_Hit>());
}

// -- The save

TEST_F(Bridge, ASaveIsWholeWheneverTheGameIsKilled) {
    K7DAziEvt evt;
    // The two images differ in length and in every byte, so a file cut short or mixed from both
    // equals neither of them. The first is stored before the loop, so even the earliest kill finds
    // a whole save.
    const Bytes images[] = {Bytes(300'000, 1), Bytes(200'000, 2)};
    evt.OnLocalSave("", images[0]);
    EXPECT_EQ(packs->GetSaveData(), images[0]);
    EXPECT_TRUE(std::filesystem::exists(folder / "res/qorv.infoz"));
    for (int i = 0; i < 40; ++i) {
        auto child = fork();
        // The child saves the two images in turn without end and can leave only by being killed,
        // so it never gets to the rest of the test or its clean-up.
        if (!child)
            for (int n = 0;; ++n) evt.OnLocalSave("", images[n % 2]);
        // Shifts the moment of the kill from 500 microseconds in the first round to 500 + 39 * 170
        // = 7130 in the last, to hit different stages of writing.
        usleep(static_cast<useconds_t>(500 + i * 170));
        kill(child, SIGKILL);
        // Waits until the child is really gone; otherwise it could still be writing while the save
        // is read.
        waitpid(child, nullptr, 0);
        auto save = packs->GetSaveData();
        ASSERT_TRUE(save == images[0] || save == images[1]) << i;
    }
}

TEST_F(Bridge, ARefusedSaveStaysUnderAnotherName) {
    MakeHero();
    auto mine = packs->GetSaveData();
    ASSERT_TRUE(mine);
    Ptr<_VDL_SaveFileData> save;
    // Offers the same save twice under the wrong user. It fails both times and leaves an empty
    // save object, but the bytes are put aside once: a second copy of what is already kept would
    // bring nothing.
    for (int i = 0; i < 2; ++i) EXPECT_EQ(_MsgMgr::ReqVDLSaveDataLoad("somebody else", *mine, save), ERRCODE::FAIL);
    EXPECT_TRUE(save && save->saveSlotz.empty());
    EXPECT_EQ(ReadFile(folder / "res/qorv.infoz.refused1"), mine);
    EXPECT_FALSE(std::filesystem::exists(folder / "res/qorv.infoz.refused2")); // once is enough
}

TEST_F(Bridge, ARefusedSaveIsKeptThoughTheDiskIsFull) {
    K7DAziEvt evt;
    const Bytes save(10'000, 1);
    evt.OnLocalSave("", save);
    rlimit usual;
    getrlimit(RLIMIT_FSIZE, &usual);
    // Going over the file size limit raises SIGXFSZ, which would end the process. Ignored, it lets
    // the write fail with an error instead, and that is what OnLocalSave turns into an exception.
    signal(SIGXFSZ, SIG_IGN);
    // Files may now grow to 100 bytes, far less than the save of 10,000. Putting the refused save
    // aside therefore can't depend on writing a second copy of it.
    const rlimit full{100, usual.rlim_max};
    setrlimit(RLIMIT_FSIZE, &full);
    EXPECT_THROW(evt.OnLocalSave("", save), std::system_error);
    EXPECT_NO_THROW(evt.OnSaveRefused("", save));
    // The limit holds for the whole process, so it is lifted before anything else is written. The
    // next save then takes the usual name, and the refused one must still be there in full.
    setrlimit(RLIMIT_FSIZE, &usual);
    evt.OnLocalSave("", Bytes(5, 2));
    EXPECT_EQ(ReadFile(folder / "res/qorv.infoz.refused1"), save);
}

TEST_F(Bridge, TheEndOfTheGameSaves) {
    MakeHero();
    // Changed in memory with no call to save. The new value can reach the file only because taking
    // the app down stores it.
    K7DAziMgr::pPCInfo()->nGhem = 4711;
    app.reset();
    MakeWorld();
    MakeBridge();
    _MsgMgr::CreateInstance();
    Ptr<_VDL_SaveFileData> save;
    _MsgMgr::ReqVDLSaveDataLoad("u1", packs->GetSaveData(), save);
    ASSERT_EQ(save->saveSlotz.size(), 1u);
    EXPECT_EQ(save->saveSlotz[0]->pcinfo->nGhem, 4711);
}

TEST_F(Bridge, AChosenLanguageStays) {
    Recorder bus;
    // Sends a language choice through the bridge. The callback refers to nLanguage, so it has to
    // run before choose returns; the steps are therefore taken in here.
    auto choose = [this](int32_t nLanguage) {
        K7DAziMgr::AddPacketReceive<_Msg4Client_Load_LanInfoz>([&](auto& msg) { msg.nLang = nLanguage; });
        Step(0.02, 2);
    };
    choose(3);
    EXPECT_EQ(K7DAziMgr::GetNowLang(), "GER");
    ASSERT_TRUE(bus.Last<_Msg4Client_Change_Lan>());
    EXPECT_EQ(bus.Last<_Msg4Client_Change_Lan>()->nLang, LANG::GER);
    choose(2); // there is none
    EXPECT_EQ(K7DAziMgr::GetNowLang(), "GER");
    // After a restart the choice must still be German, which shows that it was stored and that the
    // failed choice of 2 didn't overwrite it. Choosing 0 then leads back to English.
    app.reset();
    MakeWorld();
    MakeBridge();
    EXPECT_EQ(K7DAziMgr::GetNowLang(), "GER");
    choose(0);
    EXPECT_EQ(K7DAziMgr::GetNowLang(), "ENG");
}

// -- The battle

TEST_F(Bridge, TheRoomOfTheBattle) {
    // Before a room is set the battle type already reads MISSION, yet bIsMission is false: that
    // one asks for a room, not for the type.
    EXPECT_EQ(K7DAziMgr::nBattleType(), BATTLE_TYPE::MISSION);
    EXPECT_FALSE(K7DAziMgr::bIsMission());
    EXPECT_TRUE(K7DAziMgr::bIsSoloPlay());
    EXPECT_EQ(K7DAziMgr::nRVROwnerNation(), NATION::MIDDLE);
    EXPECT_EQ(K7DAziMgr::GetMyTeam(), -1);
    EXPECT_EQ(K7DAziMgr::GetMissionRoomID(), "");

    MakeHero();
    auto fighter = [](int64_t nPilotIdx, int32_t nTeam) {
        auto pc = Make<_MissionPCInfo>();
        pc->nPilotIdx = nPilotIdx;
        pc->nTeam = nTeam;
        return pc;
    };
    const auto nMe = K7DAziMgr::GetMyPilotIdx();
    auto room = Make<_MissionRoomInfo>();
    room->_id = "r1";
    room->szClassifiedMissionIdx = "Mission-01-00-00-0001";
    // Three entries, but the one under 77 is null. GetMissionPlayUserCnt must skip it and say 2.
    room->MissionPCInfoz = {{nMe, fighter(nMe, 2)}, {77, nullptr}, {78, fighter(78, 1)}};
    K7DAziMgr::SetMissionRoomInfo(room, 3);
    EXPECT_TRUE(K7DAziMgr::bIsMission());
    EXPECT_EQ(K7DAziMgr::GetMyTeam(), 2);
    EXPECT_EQ(K7DAziMgr::GetMissionPlayUserCnt(), 2);
    auto* map = K7DAziMgr::m_pBaseMapInfo();
    ASSERT_TRUE(map);
    EXPECT_TRUE(K7DAziMgr::pAfter_BaseBattleSetupInfoz());

    K7DAziMgr::AddMissionPCInfo(fighter(78, 9)); // the first stays
    EXPECT_EQ(K7DAziMgr::GetMissionPCInfoz(78)->nTeam, 1);
    // Add leaves a known pilot as he is, while Set replaces him. Replacing pilot 78 must not touch
    // the team of the player, which changes from 2 to 5 only when his own record is replaced.
    K7DAziMgr::SetMissionPCInfo(fighter(78, 5));
    EXPECT_EQ(K7DAziMgr::GetMyTeam(), 2);
    K7DAziMgr::SetMissionPCInfo(fighter(nMe, 5));
    EXPECT_EQ(K7DAziMgr::GetMyTeam(), 5);

    // Leaving the room takes the fighters and the team with it, and the mission number becomes 7.
    // The map stays, since it is still needed when there is no room any more.
    K7DAziMgr::SetMissionRoomInfo(nullptr, 7);
    EXPECT_EQ(K7DAziMgr::m_nCurrentMissionIdx(), 7);
    EXPECT_EQ(K7DAziMgr::GetMissionPlayUserCnt(), 0);
    EXPECT_EQ(K7DAziMgr::GetMyTeam(), -1);
    EXPECT_EQ(K7DAziMgr::m_pBaseMapInfo(), map);
    // The room still names its mission, but as a PVP room it must not find its map by that name,
    // and the map kept from before has to go.
    room->nBattleType = BATTLE_TYPE::PVP; // nothing was chosen
    K7DAziMgr::SetMissionRoomInfo(room, 1);
    EXPECT_FALSE(K7DAziMgr::m_pBaseMapInfo());
}

// -- Words and lists

TEST_F(Bridge, WordsForThings) {
    auto& infoz = InfozMgr::Instance();
    auto& engine = infoz.Add<ItemInfo>(900001);
    engine.szItemType = "01-00-03";
    engine.nItemUpgradeInfoIdx = 900;
    EXPECT_EQ(K7DAziMgr::GetItemTypeString(&engine), "");
    auto& group = infoz.Add<After_ItemUpgradeInfoz>("900");
    // Rows for the levels 1 and 15 only, with the values 10 and 150. Level 0 is raised to 1 and
    // gives 10, level 20 is lowered to 15 and gives 150; level 7 lies between them without a row
    // and gives 0, as nothing is interpolated.
    for (int n : {1, 15}) (group._data[n] = Make<ItemUpgrade>())->nValue = n * 10;
    EXPECT_EQ(K7DAziMgr::GetItemStatValue(&engine, 0), 10);
    EXPECT_EQ(K7DAziMgr::GetItemStatValue(&engine, 20), 150);
    EXPECT_EQ(K7DAziMgr::GetItemStatValue(&engine, 7), 0);
    EXPECT_EQ(K7DAziMgr::GetItemColoredString("A", 1), "[A0FF4B]A[-]");
    EXPECT_EQ(K7DAziMgr::GetItemColoredString("A", 16), "A");
    EXPECT_EQ(K7DAziMgr::GetItemColoredString("A", -1), "A");
    // Parts that are no number are left out rather than read as 0, and each character of the
    // second argument separates by itself.
    EXPECT_THAT(K7DAziMgr::ParseStringToIntList("1,x,,3", ","), ElementsAre(1, 3));
    EXPECT_THAT(K7DAziMgr::ParseStringToIntList("1:2,-3", ",:"), ElementsAre(1, 2, -3));
    EXPECT_THAT(K7DAziMgr::ParseStringToIntList(" 4 5", ""), ElementsAre(4, 5));
    EXPECT_EQ(K7DAziMgr::GetNowLang(), "ENG");
}

TEST_F(Bridge, QuestsStandInTheOrderThatMatters) {
    MakeHero();
    auto& my = *K7DAziMgr::pUserData();
    // Number, nation and lowest level of four quests. Nation 2 is offered to the hero whatever his
    // own is; quest 8 goes to the nation that isn't his and must not turn up in any of the lists.
    for (auto& [nIdx, nNation, nMinLevel] :
         {std::tuple{5, 2, 0}, {3, 2, 0}, {8, 1 - my.pcinfo->nNationCode, 0}, {9, my.pcinfo->nNationCode, 25}}) {
        auto& quest = InfozMgr::Instance().Add<QuestSetupInfo>(nIdx);
        quest.nRecvPos = 990;
        quest.nIsOnOff = 1;
        quest.nNationCode = nNation;
        quest.nMinLevel = nMinLevel;
    }
    auto list = [] {
        std::vector<int32_t> numbers;
        for (auto* quest : K7DAziMgr::GetQuestList(990)) numbers.push_back(quest->nIdx);
        return numbers;
    };
    // A quest shows up ten levels early: quest 9 asks for level 25, so it is missing at 14 and
    // there at 15.
    my.pcinfo->nLevel = 14;
    EXPECT_THAT(list(), ElementsAre(3, 5));
    my.pcinfo->nLevel = 15;
    EXPECT_THAT(list(), ElementsAre(3, 5, 9));
    // The order goes by state first: cleared quests, then those being done, then the untouched,
    // and completed ones last. Within one state the lower number leads, as with 3 and 5 above.
    my.older->questdodic[9] = Make<_QuestDoInfo>();
    EXPECT_THAT(list(), ElementsAre(9, 3, 5));
    my.older->questcleardic[5] = Make<_QuestClearInfo>();
    EXPECT_THAT(list(), ElementsAre(5, 9, 3));
    my.older->questcleardic.clear();
    my.older->questcompletedic[3] = Make<_QuestClearInfo>();
    EXPECT_THAT(list(), ElementsAre(9, 5, 3));
}

TEST_F(Bridge, ShopListsGoByWhatIsForSale) {
    using Entry = std::tuple<bool, int32_t, int32_t>; // for sale, SHOP_TYPE, SHOPLIST_TYPE
    auto add = [](const char* szKey, std::initializer_list<Entry> entries) {
        auto& group = InfozMgr::Instance().Add<After_ShopListInfoz>(szKey);
        for (auto& [bUse, nShopType, nListType] : entries) {
            auto entry = Make<ShopListInfo>();
            entry->bUse = bUse;
            entry->nShopType = nShopType;
            entry->nListType = nListType;
            // The size is read before the entry is inserted, so the keys run 0, 1, 2 in the order
            // given.
            group._data[static_cast<int32_t>(group._data.size())] = entry;
        }
        return &group;
    };
    // The entry of type 77 isn't for sale, so the group must be missing from that list. Two
    // entries of type 78 still bring the group in just once.
    auto* later = add("9001", {{false, 77, 10}, {true, 11, 10}, {true, 78, 10}, {true, 78, 10}});
    auto* noGacha = add("9002", {{true, 20, 31}, {true, 20, 30}});
    auto contains = [](const auto& list, auto* group) { return std::ranges::count(list, group); };
    EXPECT_EQ(contains(K7DAziMgr::GetRecommandShopList(), later), 1);
    EXPECT_EQ(contains(K7DAziMgr::GetGachaShopList(), noGacha), 0);
    EXPECT_EQ(contains(K7DAziMgr::GetShopList(SHOP_TYPE(77)), later), 0);
    EXPECT_THAT(K7DAziMgr::GetShopList(SHOP_TYPE(78)), ElementsAre(later));

    auto& products = InfozMgr::Instance();
    // The tables may hold products already, so the new ones are looked for behind those. Product
    // 902 points to a package that doesn't exist and keeps its place as null, which callers have
    // to expect.
    const auto nBefore = K7DAziMgr::GetIAPShopList(1).size();
    products.Add<IAP4GhemInfo>(901).nPackageIdx = 9002;
    products.Add<IAP4GhemInfo>(902).nPackageIdx = 9999;
    auto list = K7DAziMgr::GetIAPShopList(1);
    ASSERT_EQ(list.size(), nBefore + 2);
    EXPECT_EQ(list[nBefore], noGacha);
    EXPECT_EQ(list[nBefore + 1], nullptr); // a place for each product
    EXPECT_THAT(K7DAziMgr::GetIAPShopList(2), IsEmpty());
}

// -- Other players

TEST_F(Bridge, FriendsAndTheirShops) {
    MakeHero();
    auto friendOf = [](int64_t nPilotIdx) {
        auto p = Make<_FriendInfo>();
        p->nPilotIdx = nPilotIdx;
        return p;
    };
    auto first = friendOf(5);
    // Of five entries two remain: the player himself, the null and the second 5 are dropped. The
    // first object for 5 is the one that stays, and the sending time below is written into it.
    K7DAziMgr::SetFollowList({first, friendOf(K7DAziMgr::GetMyPilotIdx()), nullptr, friendOf(5), friendOf(6)});
    ASSERT_EQ(K7DAziMgr::GetFollowList().size(), 2u);
    EXPECT_EQ(K7DAziMgr::GetFollowList()[0], first);
    K7DAziMgr::SetFollowList({}); // says nothing
    EXPECT_TRUE(K7DAziMgr::CheckFollow(friendOf(6)));
    // Friends are compared by pilot number, as friendOf makes a new object each time. Following
    // somebody doesn't make him a follower, and null is simply nobody.
    EXPECT_FALSE(K7DAziMgr::CheckFollower(friendOf(6)) || K7DAziMgr::CheckFollow(nullptr));
    K7DAziMgr::SetFriendFuelSendTime(5);
    // Nobody with this number is followed; the call must pass without effect. The time on the
    // friend that is followed counts in seconds since 1970, hence the size of the number below.
    K7DAziMgr::SetFriendFuelSendTime(99);
    EXPECT_GE(first->nLastFuelSendEpoch, 1'700'000'000);
    K7DAziMgr::RemoveFollow(6);
    EXPECT_FALSE(K7DAziMgr::CheckFollow(friendOf(6)));

    EXPECT_FALSE(K7DAziMgr::CheckUserShopOpen());
    auto shop = Make<_UserShopInfo>();
    (shop->sellItemz[41] = Make<_UserShopItem>())->nSlotIdx = 2;
    (shop->sellItemz[42] = Make<_UserShopItem>())->nSlotIdx = 3;
    (shop->sellItemz[42]->itemInfo = Make<_ItemInfo>())->nDBIdx = 42;
    K7DAziMgr::SetUserShopList(shop);
    EXPECT_TRUE(K7DAziMgr::GetUserShopItem(2) && K7DAziMgr::CheckUserShopRegistered(42));
    // Item 41 lies in the shop but has no itemInfo. Registration goes by the nDBIdx in there and
    // not by the key of the entry, so 41 doesn't count.
    EXPECT_FALSE(K7DAziMgr::GetUserShopItem(0) || K7DAziMgr::CheckUserShopRegistered(41));
    K7DAziMgr::SetUserShopList(nullptr);
    EXPECT_FALSE(K7DAziMgr::CheckUserShopOpen());
}

// -- Reports

TEST_F(Bridge, AReportLeavesOutWhatNobodyKnows) {
    Device device;
    // The level is written with a point before its last digit: 45 becomes "4.5".
    device.nShaderLevel = 45;
    device.nGraphicsMemory = 512;
    device.nMemory = 2048;
    device.fDPI = 96;
    app->world.Provide(device);
    settings.SetInt("002VDL.PATCH", 7);
    auto report = _MsgMgr::MakeReport("it broke");
    EXPECT_THAT(report, testing::StartsWith("it broke\n\nOS: "));
    for (auto* szPart : {"GPU: SM: 4.5, VRAM: 512 MB\n", "\nRAM: 2048 MB\n", ", DPI: 96]\n", "APK : 0 [Patch : 7]\n"})
        EXPECT_THAT(report, HasSubstr(szPart));
    for (int nLevel : {9, 100}) {
        // Sets the fields not named here back to their defaults, and the report follows because
        // the world refers to this very device. Levels 9 and 100 are out of range and give "N/A",
        // as does unknown video memory; the DPI and the whole RAM line disappear, so "APK" follows
        // directly on the screen size.
        device = {.nShaderLevel = nLevel};
        EXPECT_THAT(_MsgMgr::MakeReport(""),
                    testing::AllOf(HasSubstr("GPU: SM: N/A, VRAM: N/A\nSCR: "), HasSubstr("x900]\nAPK")));
    }
}
}
