// Live events, the shop under their influence, chat, and the older lobby.
#include "content.h"
#include "core/older_enums.h"
#include "state/older_quests.h"
#include "state/shop_data.h"
#include "tables/events.h"
#include "tables/guild.h"
#include "tables/pvp.h"
#include "tables/quests.h"
#include "tables/realm_war.h"
#include "tables/settings.h"
#include "tables/shop.h"
#include "texts/contents.h"

// Checks how running events change boosts, prices and lists, then chat and the older lobby's data.
// Make builds an event with its schedule, Update or Replace hands it to the list, and views or
// totals are read back. That list sits in the shared data object, where the shop looks too, so a
// sale reaches an offer built earlier. The inherited clock decides what runs, so the order of
// clock.Advance calls matters.
class Events : public Content {
protected:
    // The event runs from 1 March 10:00 to 31 March 12:00. The leading :: reaches the global Make,
    // which this one hides inside the class. Views read idx, state and times through commonInfo
    // and eventSchedule, so both are filled here.
    template <class Event = _EventBoost>
    static Ptr<Event> Make(int64_t nIdx, EVENT_SCHEDULE_TYPE nType, int32_t nOrder = 0) {
        auto event = ::Make<Event>();
        auto& common = *(event->commonInfo = ::Make<_EventCommonInfo>());
        common.nEventIdx = nIdx;
        common.nEventType = nType;
        common.nEventState = EVENT_SCHEDULE_STATE::RUN;
        common.nOrder = nOrder;
        common.eventSchedule = ::Make<_EventSchedule>();
        common.eventSchedule->StartDT = Calendar(2026, 3, 1, 10);
        common.eventSchedule->EndDT = Calendar(2026, 3, 31, 12);
        return event;
    }
    std::vector<int64_t> Shown() const {
        std::vector<int64_t> idxz;
        for (auto& event : events.eventDataz()) idxz.push_back(event.nEventIdx());
        return idxz;
    }
    EventListData& events = data.eventlistdata;
};

TEST_F(Events, BoostsMultiply) {
    auto two = Make(1, EVENT_SCHEDULE_TYPE::BOOST), more = Make(2, EVENT_SCHEDULE_TYPE::BOOST);
    two->fExp = 2;
    // A factor below 1 takes nothing away: the total reads 1, and 100 ghem arrive as 100.
    two->fGhem = 0.5f;
    two->fUpgrade = 1.5f;
    // The index asked for counts from 1, so this entry answers to 1; index 0 gets the neutral
    // factor 1.
    two->fDungeonRewardz = {3};
    more->fExp = 1.5f;
    more->commonInfo->nEventState = EVENT_SCHEDULE_STATE::HIDDEN_RUN;
    events.Update({two, more});
    EXPECT_EQ(events.GetBoostEventValue().fExp, 3);
    EXPECT_EQ(events.GetBoostEventValue().fGhem, 1);
    EXPECT_EQ(events.GetDungeonRewardEventValue(1), 3);
    EXPECT_EQ(events.GetDungeonRewardEventValue(0), 1);
    EXPECT_THAT(Shown(), ElementsAre(1)); // the other one works unseen
    float fBoost;
    EXPECT_TRUE(data.IsUpgradeTimeNow(fBoost));
    EXPECT_EQ(fBoost, 1.5f);
    // The clock starts on 2 March at 12:00, and the event ends on 31 March at 12:00, 29 days
    // later.
    EXPECT_EQ(data.GetUpgradeEndTimeRemainSec(), 29 * 86400);
    my.AddGhem(100, true);
    EXPECT_EQ(pc.nGhem, 100);
}

TEST_F(Events, WeekdaysAndHours) {
    auto event = Make(1, EVENT_SCHEDULE_TYPE::PATCH_NOTE);
    // Monday is 1, and 2 March 2026 is a Monday. With this filter the hours of StartDT and EndDT
    // bound each day as well, 10:00 to 12:00 with both ends included, so 12:01 is out.
    event->commonInfo->eventSchedule->nWeekFilterz = {1, 3};
    EventBaseData notice(event);
    EXPECT_TRUE(notice.IsEventTime(Calendar(2026, 3, 2, 12)));
    EXPECT_FALSE(notice.IsEventTime(Calendar(2026, 3, 2, 12, 1)));
    EXPECT_FALSE(notice.IsEventTime(Calendar(2026, 3, 3, 11)));
    EXPECT_TRUE(notice.IsEventTime(Calendar(2026, 3, 4, 10)));
    EXPECT_FALSE(notice.IsEventTime(Calendar(2026, 4, 1, 11)));
}

// In Tokyo a day begins at 15:00 UTC.
TEST_F(Events, UniversalTimesAndThoseOfTheServer) {
    K7DAzi::Util::SetServerTime(Global::ToUnixTime(Calendar(2026, 3, 6, 14, 59)), 9 * 3600); // Friday
    // A trailing Z marks a time as UTC; without it the server's zone applies. The start copies the
    // form of the end.
    auto runs = [](const char* szEnd, const char* szWeekdayz) {
        auto event = Make(1, EVENT_SCHEDULE_TYPE::PATCH_NOTE);
        event->commonInfo->eventSchedule = _EventSchedule::Read(
            std::string(szEnd).ends_with('Z') ? "2026-01-01T00:00:00Z" : "2026-01-01T00:00:00", szEnd, szWeekdayz);
        return EventBaseData(event).isRun();
    };
    EXPECT_FALSE(runs("2026-12-31T23:59:59", "6"));
    EXPECT_TRUE(runs("2026-03-06T15:00:00Z", ""));
    // Now 15:00:01 UTC, Saturday 00:00:01 for the server. The local schedule starts on weekday 6,
    // the UTC one still sees Friday, 5, and the end at 15:00:00Z has passed by a second.
    clock.Advance(61);
    EXPECT_TRUE(runs("2026-12-31T23:59:59", "6"));
    EXPECT_TRUE(runs("2026-12-31T23:59:59Z", "5"));
    EXPECT_FALSE(runs("2026-03-06T15:00:00Z", ""));
}

TEST_F(Events, ListsInOrder) {
    EXPECT_THAT(Shown(), ElementsAre(1)); // the notice before the web has answered
    auto early = Make(8, EVENT_SCHEDULE_TYPE::SHOP, 5);
    early->commonInfo->eventSchedule->EndDT = Calendar(2026, 3, 9);
    events.Update({Make(7, EVENT_SCHEDULE_TYPE::ATTEND, 5), early, Make(9, EVENT_SCHEDULE_TYPE::SALE, 9)});
    // Larger nOrder comes first. 7 and 8 tie at 5, and 8, which ends on 9 March, goes before 7.
    EXPECT_THAT(Shown(), ElementsAre(9, 8, 7));
    // Replace swaps the event of the same idx and keeps the others; Update above set the whole
    // list and dropped 1.
    events.Replace({Make(8, EVENT_SCHEDULE_TYPE::CONNECT)}); // nothing shows these
    EXPECT_THAT(Shown(), ElementsAre(9, 7));
}

TEST_F(Events, FromTheTables) {
    auto add = [&](int32_t nIdx) -> gInfo_BoostEventInfo& {
        auto& row = tables.Add<gInfo_BoostEventInfo>(nIdx);
        row.szStartDT = "2026-01-01 00:00:00";
        row.szEndDT = "2026-12-31 00:00:00";
        row.szWeekFilterz = "-";
        row.nEvtState = 1;
        row.fExpBoost = 2;
        row.szDungeonRewardz = "x,1.5";
        return row;
    };
    // 22 is switched off, 23 is barred from the store in use and 24 has no readable start. Each
    // row doubles fExp, so a total of 2 proves that 21 counts alone.
    add(21);
    add(22).nEvtState = 0;
    add(23).szBlockStorez = "APPLE,ONESTORE";
    add(24).szStartDT = "soon";
    _::nStore = STORE::ONESTORE;
    events.Update({});
    _::nStore = {};
    EXPECT_THAT(Shown(), ElementsAre(21));
    EXPECT_EQ(events.GetBoostEventValue().fExp, 2);
    EXPECT_EQ(events.GetDungeonRewardEventValue(2), 1.5f);
}

TEST_F(Events, TextsAndImagesOfTheLanguage) {
    auto& language = tables.Add<LanguageInfo>(0);
    auto event = Make(1, EVENT_SCHEDULE_TYPE::PATCH_NOTE);
    auto& common = *event->commonInfo;
    // KOR has no entry here, so ENG serves. The language is looked up at each call: after the
    // change to GER the same view gives Event_Bild.
    common.szBannerImgURL = "ENG=Event_Thumb&GER=Event_Bild";
    common.szImgBaseUrl = "HTTP://x/";
    common.nTitleStringIdx = 77;
    EventBaseData notice(event);
    EXPECT_EQ(notice.GetBannerImgFileName(), "Event_Thumb_KOR");
    EXPECT_EQ(notice.GetBannerImgUrl(), "HTTP://x/Event_Thumb");
    language.nLangEnumIdx = Int(LANG::GER);
    EXPECT_EQ(notice.GetBannerImgUrl(), "HTTP://x/Event_Bild");
    EXPECT_FALSE(notice.IsUseAssetBundle());
    EXPECT_EQ(notice.szTitle(), "unknwon title idx : 77");
    EXPECT_TRUE(EventBaseData().IsUseAssetBundle());
}

TEST_F(Events, SalesChangeOffers) {
    auto& row = tables.Add<ShopListInfo>(5);
    row.nPrice = 100;
    row.bUse = true;
    row.nItemInfoIdx = nSword;
    tables.Edit<ItemInfo>(nSword)->nName_Idx = 10;
    SetText(10, "Sword");
    // Built before the sale exists and not rebuilt later: price and flags are looked up at each
    // call.
    ShopData offer(&row);
    EXPECT_EQ(offer.szName(), "Sword"); // it has no name of its own
    EXPECT_EQ(offer.nSalePrice(), 100);
    EXPECT_FALSE(offer.bSaleEvent());
    auto sale = Make<_EventSale>(1, EVENT_SCHEDULE_TYPE::SALE);
    auto& item = *(sale->saleItemz[5] = ::Make<_EventSaleItem>());
    item.nPrice = 80;
    item.nOnePlusOne = 1;
    events.Replace({sale});
    EXPECT_EQ(offer.nSalePrice(), 80);
    EXPECT_TRUE(offer.bSaleEvent());
    EXPECT_TRUE(offer.bOnePlusOne());
    EXPECT_FALSE(offer.bUse()); // the sale takes it off the shelf
}

TEST_F(Events, Chat) {
    SetText(Say::StruckLastBlowAt, "{0} hit {1}");
    auto convert = [](const char* szLine) { return ChattingData::ConvertSystemChat(CHAT_TYPE::SYSTEM, szLine); };
    EXPECT_EQ(convert("[3010047,\"Ann\",5]"), "Ann hit 5"); // no such boss
    // Wrong shapes, a text number nobody set and one beyond 32 bits give an empty line, not an
    // error.
    for (auto* szBroken : {"", "hello", "[", "[]", "{}", "[\"x\"]", "[4]", "[99999999999]"})
        EXPECT_EQ(convert(szBroken), "");
    EXPECT_EQ(ChattingData::ConvertSystemChat(CHAT_TYPE::NORMAL, "[1]"), "[1]");

    auto& chat = data.chattingData;
    for (auto nType : {CHAT_TYPE::FLEET, CHAT_TYPE::SYSTEM}) {
        auto line = ::Make<_Chatting_Info>();
        line->nChatType = nType;
        chat.AddChattingData(line);
    }
    EXPECT_EQ(chat.GetChattingData(CHAT_TYPE::ALL, true).size(), 2);
    EXPECT_EQ(chat.GetChattingData(CHAT_TYPE::ALL, false).size(), 1);
    EXPECT_EQ(chat.GetChattingData(CHAT_TYPE::FLEET, false).size(), 1);

    pc.nPilotIdx = 7;
    auto whisper = ::Make<_Whisper_Info>();
    whisper->nFromPilotIdx = 7;
    whisper->nToPilotIdx = 8;
    // Filed under the other side of the talk: the hero is 7 and writes to 8, so 7 has no thread.
    chat.AddWhisperData(::Make<_MicroPCInfo>(pc), whisper);
    EXPECT_EQ(chat.GetWhisperData(8)->size(), 1);
    EXPECT_FALSE(chat.GetWhisperData(7));
}

TEST_F(Events, OlderLobby) {
    for (int32_t nIdx : {1, 2}) {
        tables.Add<PVPRoomInfo>(nIdx);
        tables.Add<FleetWarNodeInfo>(nIdx);
    }
    EXPECT_EQ(PVPRoomListData().pvpRoomDic.size(), 2);
    FleetWarNodeListData nodes;
    EXPECT_EQ(nodes.dicFleetWarNodeData[1].nNodeState(), RVR_STATE::UNKNOWN); // nobody has told yet
    nodes.SetOwner({{2, ::Make<_FleetWarNodeInfo>()}, {9, nullptr}});
    EXPECT_TRUE(nodes.dicFleetWarNodeData[2].fleetWarNodeInfo);
    EXPECT_EQ(nodes.dicFleetWarNodeData.size(), 2);

    RVRNodeListData war;
    float fAlli, fAxis;
    war.GetNationPercent(fAlli, fAxis);
    // With no nodes both shares must be 0; a division by the empty count would give NaN and fail
    // here.
    EXPECT_EQ(fAlli + fAxis, 0);
    auto node = ::Make<_RVRNode>();
    node->nState = RVR_STATE::SAFE;
    node->nSafeEndTime = Global::NowUnixTime() + 5;
    war.rvrNodeDataDic[0] = {node};
    EXPECT_TRUE(war.OnTimer().empty());
    clock.Advance(6);
    // OnTimer hands back the node whose protection ended. 6 seconds exceed the 5 granted, and the
    // state changes in the shared node itself.
    EXPECT_EQ(war.OnTimer().size(), 1);
    EXPECT_EQ(node->nState, RVR_STATE::NORMAL);

    auto member = [](int64_t nPilotIdx) {
        auto one = ::Make<_PCSimpleInfo>();
        one->nPilotIdx = nPilotIdx;
        return one;
    };
    pc.nPilotIdx = 7;
    FormationData party;
    party.nFormationIdx = 2;
    // The hero, 7, comes last in the list but takes slot 0. The leader is the member whose pilot
    // idx equals nFormationIdx, here 2.
    party.SetMemberz({member(1), member(2), member(3), member(4), member(7)});
    EXPECT_EQ(party.memberSlotz[0]->nPilotIdx, 7);
    EXPECT_FALSE(party.GetMember(4));
    EXPECT_EQ(party.GetMaster()->nPilotIdx, 2);

    EXPECT_EQ(Data::ConvertServerKey2ServiceGroup("A:1:2:3001"), "A");
    EXPECT_EQ(Data::ConvertServerKey2Name("A:1:2"), "A:1:2");
    auto schedule = ::Make<RVRScheduleInfo>();
    schedule->nGMT = 9; // 21:00 there
    // Read as 20:00. It is 21:00:06 there, so the next start is tomorrow, 23 hours less 6 seconds
    // away.
    schedule->nStartTime = 2000;
    schedule->nEndTime = 2030;
    tables.Add<After_RVRScheduleInfoz>("A")._data["1"] = schedule;
    EXPECT_EQ(data.NextRVRSecond(), -1);
    data.strServiceGroup = "A";
    EXPECT_EQ(data.NextRVRSecond(), 23 * 3600 - 6);
}

TEST_F(Events, OlderQuestTexts) {
    tables.Add<QuestMsgStringInfo>(5).szString_KOR = "Win <_docnt> times in <_playmin> minutes";
    EXPECT_EQ(BaseQuestData(5).szMsg(), "Win <_docnt> times in <_playmin> minutes"); // without a set-up
    EXPECT_EQ(BaseQuestData(5).szGoalMsg(), "");
    auto& setup = tables.Add<QuestSetupInfo>(5);
    setup.nDoCnt = 3;
    setup.nPlaySec = 150;
    setup.szPlayClassfiedIdxPrefix = "Mission";
    setup.szKillObjectIdxz = "5001,abc";
    EXPECT_EQ(BaseQuestData(5).szMsg(), "Win 3 times in 2 minutes");
    for (int32_t nIdx : {1, 2, 3}) {
        auto& pattern = tables.Add<QuestGoalMsgPatternInfo>(nIdx);
        pattern.nPlayResultType = pattern.nUserCnt = -1;
        // A dash fits everything, MISS begins Mission whatever the case, and Missions is longer
        // than the word it is held against. Patterns 1 and 2 fit, so 2 is taken.
        pattern.szBattleMode = nIdx == 2 ? "MISS" : nIdx == 3 ? "Missions" : "-";
        pattern.nMsgStringIdx = nIdx;
        tables.Add<QuestGoalMsgPatternStringInfo>(nIdx).szString_KOR = "<_killtarget> " + std::to_string(nIdx);
    }
    EXPECT_EQ(BaseQuestData(5).szGoalMsg(), "5001, abc 2"); // the last pattern that fits
}

TEST_F(Events, AViewOfAnotherKindHasNothingToOffer) {
    auto attend = Make<_EventAttend>(1, EVENT_SCHEDULE_TYPE::ATTEND);
    attend->attendRewardz = {::Make<_EventAttendReward>(), ::Make<_EventAttendReward>()};
    attend->attendStep = ::Make<_EventAttendStep>();
    attend->attendStep->nStep = 2;
    EventBaseData daily(attend), boost(Make(2, EVENT_SCHEDULE_TYPE::BOOST));
    EXPECT_EQ(EventAttendData(daily).GetAttendReward(1), attend->attendRewardz[1]);
    // Steps count from 0, so two rewards end at 1; -1 and 2 give null.
    for (auto nStep : {-1, 2}) EXPECT_FALSE(EventAttendData(daily).GetAttendReward(nStep));
    int32_t nStep, nDay;
    EventAttendData(daily).GetMyStep(nStep, nDay);
    EXPECT_EQ(nStep, 2);
    // A view of the wrong kind still writes its results: nStep held 2 and becomes 0.
    EventAttendData(boost).GetMyStep(nStep, nDay);
    EXPECT_EQ(nStep, 0);
    EXPECT_EQ(EventBoostData(daily).fExp(), 1);
    EXPECT_EQ(EventExchangeData(daily).GetEventItemInfoIdx(), -1);

    events.Replace({attend});
    EXPECT_FALSE(events.GetBoostEventValue().bIsRun);
    events.Replace({boost.eventDataBase});
    EXPECT_TRUE(events.GetBoostEventValue().bIsRun);
}
