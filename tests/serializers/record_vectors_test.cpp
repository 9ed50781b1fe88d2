// Every record of record_vectors.json, written, read, viewed and refused as the vectors say.
#include "core/envelope.h"
#include "core/message.h"
#include "core/record_forms.h"
#include "core/record_registry.h"
#include "core/record_view.h"
#include "records/account_messages.h"
#include "records/battle_participants.h"
#include "records/battle_results.h"
#include "records/battle_room.h"
#include "records/battle_room_messages.h"
#include "records/chat.h"
#include "records/combat_messages.h"
#include "records/equipment.h"
#include "records/events.h"
#include "records/friends.h"
#include "records/guild.h"
#include "records/guild_messages.h"
#include "records/hero_content.h"
#include "records/hero_messages.h"
#include "records/hits.h"
#include "records/item_messages.h"
#include "records/items.h"
#include "records/notices.h"
#include "records/pilot.h"
#include "records/post.h"
#include "records/profile_messages.h"
#include "records/quests.h"
#include "records/realm_war.h"
#include "records/save.h"
#include "records/shop_messages.h"
#include "records/town.h"
#include "tables/airplanes.h"
#include "tables/areas.h"
#include "tables/dungeons.h"
#include "tables/events.h"
#include "tables/guides.h"
#include "tables/guild.h"
#include "tables/items.h"
#include "tables/missions.h"
#include "tables/progress.h"
#include "tables/pvp.h"
#include "tables/quests.h"
#include "tables/realm_war.h"
#include "tables/rewards.h"
#include "tables/settings.h"
#include "tables/shop.h"
#include "tables/strings.h"
#include "tables/type_hint.h"
#include "ui_templates/templates.h"
#include <fstream>
#include <gtest/gtest.h>

namespace {
using namespace _Preset;
using namespace InfozLib;
using namespace UITemplate;
using record::Bytes, record::Fields, record::Info, record::Kind, record::Node, record::Nodes, record::Type;

// clang-format off
const record::Registry& Records() {
    // Built at the first call and kept until the program ends, so an Info's address stays the
    // same; the union test compares such addresses. A record that the vectors name must be in this
    // list, or InfoNamed throws.
    static const auto records = record::Registry::Of<
    _MSGHeader, BasePacket, CM_K7_CreateUserInfo, CM_K7_Local_Load, CM_K7_Msg_StoreAchievementCheck, CM_K7_PING_PONG,
    CM_K7_Req_AliveCheck, CM_K7_Req_CouponUse, CM_K7_Req_EmailRegistConfirmCode, CM_K7_Req_NickNameChange,
    SM_K7_Local_Load, SM_K7_Local_LoadList, SM_K7_Local_Save, SM_K7_Login, SM_K7_Msg_ConnectError,
    SM_K7_Msg_PilotRefresh, SM_K7_Msg_RecordRefresh, SM_K7_Req_CouponUse, _CouponRewrd, _AggroData, _MissionPCInfo,
    _MovingInfo, _NpcState, _BattleEndSync, _ChallengePlay, _MissionBoardInfo, _MissionDmgInfo, _MissionKillRecord,
    _MissionRecord, _RaidClearInfo, _MissionWavePlayInfo, CM_K7_Req_BattleServerAuth, CM_K7_Req_SelectMissionBranch,
    SM_K7_Msg_FlagUser, SM_K7_Msg_MissionTimer, SM_K7_Msg_PVPRoomRefresh, SM_K7_Req_MissionStart,
    SM_K7_Req_PVPRoomList, SM_K7_Req_RaidStart, _PVPRoomInfo, CM_K7_Req_Whisper, CM_K7_Req_WhisperList,
    SM_K7_Req_BattleChat, SM_K7_Req_Chat, SM_K7_Req_Whisper, _Chatting_Info, _Whisper_Info, CM_K7_Req_EquipDropItem,
    CM_VD_Msg_MercenaryRespawn, SM_K7_Msg_EquipDropItem, SM_K7_Msg_ItemDropInfo, SM_K7_Req_Hit, SM_K7_Req_SkillUse,
    SM_VD_Msg_MercenaryRespawn, SM_VD_Msg_RecommendEquipItem, _VDLSkillSlot, _EventAttendStep, _EventCommonInfo,
    _EventExtraClearReward, _EventInfoBase, _EventSchedule, _EventUnknown, CM_K7_Req_FormationLeave,
    CM_K7_Req_FriendFollow, CM_K7_Req_FriendFollowEnd, CM_K7_Req_FriendFuelSend, CM_K7_Req_RecommendFriend,
    SM_K7_Msg_FormationInviteAccept, SM_K7_Msg_FormationPilotRefresh, SM_K7_Req_FormationLeave, SM_K7_Req_GiftSend,
    SM_K7_S2S_FormationPilotRefresh, _FriendInfo, _FleetBaseInfo, _FleetPointInfo, _FleetSupply, _FleetWarRequest,
    CM_K7_Msg_FleetWarNodeRefresh, CM_K7_Req_FleetLeave, CM_K7_Req_FleetMemberTypeSet, CM_K7_Req_FleetWarAccept,
    CM_K7_Req_FleetWarEnter, CM_K7_Req_FleetWarRequest, SM_K7_Msg_FleetWarNodeRefresh, SM_K7_Req_FleetMonthlyFee,
    SM_K7_Req_FleetWarNodeOwner, SM_K7_Req_FleetWarRequest, SM_K7_S2S_FleetMemberTypeSet, _MovieADRewardStep,
    _VDL_ConfigSaveData, _VDL_DungeonPCInfo, CM_VD_Msg_BossDungeonLiveInfo, CM_VD_Req_DungeonTopRank,
    CM_VD_Req_LocalBattleStageChange, CM_VD_Req_StartDungeon, SM_VD_Msg_BattleStageChange, SM_VD_Msg_LevelUp,
    SM_VD_Msg_MercenaryOpen, SM_VD_Msg_PlayerPositionChange, SM_VD_Msg_ReadyBossWave, SM_VD_Msg_RegularHourAlarm,
    SM_VD_Req_PVPResult, SM_VD_Req_SaveUserDataToServer, SM_VD_Req_StartPVP, _SkillEffect, CM_K7_Req_ItemEquip,
    CM_K7_Req_ItemList, CM_K7_Req_ItemSell, CM_K7_Req_UserMedalList, SM_K7_Msg_ItemRefresh, SM_K7_Req_ItemEquip,
    SM_K7_Req_SkillEquip, _PlaneRemodelSlot, CM_K7_Req_TotalRanking, SM_K7_Msg_UIGuide, SM_K7_Req_NotiCheck, _PCInfo,
    _PVPRankPCInfo, _TotalRankPCInfo, CM_K7_Req_PostBoxAllOpen, CM_K7_Req_PostBoxDrop, CM_K7_Req_PostBoxOpen,
    SM_K7_Req_PostBoxDrop, CM_K7_Req_UserSimpleInfo, CM_K7_Req_UserWarRecord, _HeadquartersReward,
    CM_K7_Req_ChallengeStart, CM_K7_Req_QuestSlotExtend, _BaseQuestInfo, _QuestClearInfo, _QuestDoInfo,
    SM_K7_Req_RVRNodeList, _RVRBonusStat, _RVRScore, _VDL_SaveData, _VDL_SaveFileData, CM_K7_Req_IAPGhem,
    CM_K7_Req_ShopBuy, CM_K7_Req_SteamPurchase, SM_K7_Req_IAP, SM_K7_Req_IAPGhem, SM_K7_Req_ShopBuy,
    SM_K7_Req_SteamPurchase, CM_K7_Req_GloryBallonDonation, CM_K7_Req_TownChange, CM_K7_Req_TownEnter,
    CM_K7_Req_UserShopBuy, CM_K7_Req_UserShopView, CM_K7_Req_UserShopViewClose, SM_K7_Req_GloryBallonData,
    _TownPCInfo, _TownPos, _TownPosWithPilotIdx, _UserShopInfo, _UserShopItemRegist,
    After_AirplaneRemodelTechPointInfoz, After_AirplaneTreeInfoz, AirplaneAbility_S01, AirplaneRemodelInfo,
    AirplaneRemodelSuccessPercent, AirplaneRemodelTechPointInfo, AirplaneTreeInfo, AirplaneTreeInfoz_S01,
    After_AreaInfoz_Origin, After_AreaInfoz_S01, After_AreaMissionButtonPosInfoz, AreaInfoz_Origin, AreaInfoz_S01,
    AreaMissionButtonPosInfo, BossDungeonInfo, DragonRaidRewardInfo, DungeonInfo, LootBossDungeonNpcInfo,
    NpcGradeInfo, TimeBossNpcInfo, TimeBossRankRewardInfo, WorldBossNpcInfo, gInfo_AttendEventInfo,
    gInfo_AttendEventRewardInfo, gInfo_BoostEventInfo, gInfo_ChallengeInfo, gInfo_EventBaseInfo, gInfo_GachaInfo,
    gInfo_LoginFristCome, gInfo_PatchNoteEventInfo, gInfo_ShopInfo, gInfo_TriggerPopUp, gInfo_WeeklyAchievementInfo,
    GuideChat, GuidePopupInfo, FleetSupplyScheduleInfo, FleetWarNodeInfo, FleetWarSetupInfo, GuildInitMark,
    GuildUpgrade, After_ItemAirplaneWeightInfoz, After_ItemUpgradeInfoz, After_SetItemInfoz, BoxItemInfo,
    DropItemPercentInfo, EquipSlotMinUpgradeSubOptInfo, EquipSlotUpgradePriceInfo, ItemBuildupAttributeInfo,
    ItemGradeInfo, ItemInfo, ItemSubOptUpgradeInfo, ItemUpgrade, SetItemInfo, After_BaseBattleSetupInfoz,
    After_FleetWarSetupInfoz, After_MissionDataInfoz, After_MissionSetupInfoz, After_MissionSetupInfoz_S01,
    After_RaidSetupInfoz, BaseBattleSetupInfo, BattleStageInfo, MissionSetupInfo, MissionStringEffectInfo,
    MissionStringInfo, RVRSetupInfo, RaidSetupInfo, StageInfo, After_TacticianUpgradez, ContentOpenInfo, LevelInfo,
    MercenaryInfo, MercenaryLevelInfo, MercenarySkillLevelUpInfo, MercenaryUpgradeInfo, PromotionInfo,
    PromotionMissionInfo, SystemOpenRewardInfo, TacticianUpgrade, TacticianUpgradePercentInfo, VDLInventoryExtendInfo,
    VDLMercenarySkillSlotInfo, VDLMercenarySlotInfo, PVPMissionInfo, PVPRoomInfo, PVPSetupInfo, VDLPVPDailyRewardInfo,
    VDLPVPTimeRewardInfo, After_MedalAchievementInfoz_ClearType, After_QuestSetupInfoz, QuestSetupInfo,
    VDLDailyQuestAchieveRewardInfo, VDLDailyQuestInfo, VDLQuestInfo, VDLQuestTypeInfo, RVRNodeBonusInfo, RVRNodeInfo,
    IdleRewardInfo, MembershipDailyRewardInfo, RewardProbabilityInfo, VIPRewardInfo, After_AssetBundleList,
    After_GlobalInfo, After_ReturnValueInfoz, After_ServerInfoz, AssetBundleInfo, EffectInfo, GlobalInfo,
    NationalFlagInfo, ReturnValueInfo, ServerInfo, SoundInfo, After_ShopListInfoz, BannerInfo, IAP4CashInfo,
    IAP4GhemInfo, ShopListInfo, gInfo_CouponInfo_OneStore, BaseStringInfo, ChallengeInfoStringInfo,
    ChallengeNameStringInfo, GachaInfoStringInfo, GachaNameStringInfo, LanguageInfo, LastNameStringInfo,
    MissionInfoStringInfo, MissionName, NickNameStringInfo, PatchViewStringInfo, ProhibitionChat, ProhibitionName,
    QuestFinishMsgStringInfo, QuestGoalMsgPatternStringInfo, QuestMsgStringInfo, QuestNameStringInfo,
    RVRNodeNameStringInfo, RaidInfoStringInfo, RaidNameStringInfo, ShopListInfoStringInfo, ShopListNameStringInfo,
    StringInfo, UIStringInfo, TypeHint, _InfozBinaryHeader, UI2DSprite, UI2DSpriteAnimation, UIAtlas, UIBasicSprite,
    UIButton, UIDataSprite, UILabel, UISprite, UISpriteData, UITexture, UIWidget>();
    return records;
}
// clang-format on

const Nodes& Vectors(std::string_view section) {
    // Parsed once, at the first call, and shared by the tests. The references handed out point
    // into this tree, so they stay valid as long as nobody changes it.
    static const Node all = [] {
        std::ifstream in(TEST_DATA "/record_vectors.json");
        return record::ParseJson(std::string(std::istreambuf_iterator<char>(in), {}));
    }();
    // The section has to exist in the file, as Find gives null for a key that is missing. A
    // section that is no list makes std::get throw.
    return std::get<Nodes>(*all.Find(section));
}

// The key must be present. A value of another type makes std::get throw, so a badly written vector
// fails its test and does not slip through.
const std::string& TextAt(const Node& n, std::string_view key) { return std::get<std::string>(*n.Find(key)); }
const Fields& FieldsAt(const Node& n, std::string_view key) { return std::get<Fields>(*n.Find(key)); }
const Info& InfoNamed(std::string_view name) {
    // Cuts off a namespace: "_Preset::LevelInfo" becomes "LevelInfo". Without a colon rfind gives
    // npos, and npos + 1 wraps to 0, so the whole name is kept.
    auto* info = Records().Find(name.substr(name.rfind(':') + 1));
    if (!info) throw std::runtime_error("no record " + std::string(name));
    return *info;
}

// Takes two digits for a byte, so "0aff" gives 10 and 255 and an empty text gives no bytes. The
// number of digits must be even, because remove_prefix(2) may not go past the end. Letters that
// are no hex digits make std::stoi throw.
Bytes FromHex(std::string_view s) {
    Bytes b;
    for (; !s.empty(); s.remove_prefix(2)) b.push_back(uint8_t(std::stoi(std::string(s.substr(0, 2)), nullptr, 16)));
    return b;
}
// Writes small letters, and results are compared as text, so the hex in the vectors has to be in
// small letters too. The byte 175 gives 'a' from its upper four bits (10) and 'f' from its lower
// four (15).
std::string ToHex(std::span<const uint8_t> bytes) {
    std::string s;
    for (auto b : bytes) s += "0123456789abcdef"[b >> 4], s += "0123456789abcdef"[b & 15];
    return s;
}

// Declared ahead because the two Sets call each other: a record sets its members by type, and a
// member that is itself a record comes back here.
void Set(const Info&, Record&, const Fields&);

// The vectors write a dictionary as its pairs, a time as its two numbers and a decimal as its four.
void Set(const Type& t, void* to, const Node& n) {
    auto* nodes = n.as<Nodes>();
    // The parser keeps whole numbers as int64_t and others as double, so a float written as 1
    // arrives as an integer. The integer kinds below do not use this and throw on a fraction.
    auto number = [](const Node& x) { return x.as<double>() ? *x.as<double>() : double(std::get<int64_t>(x)); };
    // Comes before the null check, so that null clears what was there. Null and an empty list part
    // ways here: null stays as Reset leaves it, while [] goes on to a resize to 0.
    record::Reset(t, to);
    if (n.as<std::nullptr_t>()) return;
    switch (t.kind) {
    case Kind::Bool: *static_cast<bool*>(to) = std::get<bool>(n); break;
    case Kind::Byte: *static_cast<uint8_t*>(to) = uint8_t(std::get<int64_t>(n)); break;
    case Kind::Int16: *static_cast<int16_t*>(to) = int16_t(std::get<int64_t>(n)); break;
    case Kind::Int32: *static_cast<int32_t*>(to) = int32_t(std::get<int64_t>(n)); break;
    case Kind::Int64: *static_cast<int64_t*>(to) = std::get<int64_t>(n); break;
    case Kind::Float: *static_cast<float*>(to) = float(number(n)); break;
    case Kind::Text: *static_cast<Text*>(to) = std::get<std::string>(n); break;
    // Both numbers pass through double, which is exact for whole numbers up to 2^53.
    case Kind::DateTime:
        *static_cast<DateTime*>(to) = {int64_t(number((*nodes)[0])), int32_t(number((*nodes)[1]))};
        break;
    case Kind::Decimal:
        // The four numbers are laid down one after the other as 32-bit words, in the order in
        // which the vector has them.
        for (size_t i = 0; i < 4; ++i) static_cast<uint32_t*>(to)[i] = uint32_t(std::get<int64_t>((*nodes)[i]));
        break;
    case Kind::Record:
    case Kind::Union: {
        // "$record" names the type to create where the declared one is not enough, as for a member
        // of a union; without it the declared type is used.
        auto* type = n.Find("$record");
        auto& info = type ? InfoNamed(std::get<std::string>(*type)) : t.info();
        // The new record is filled before it is put in its place. If a name or a value in it is
        // wrong, Set throws and the member stays reset, not half filled.
        PtrBase r(info.create());
        Set(info, *r.record(), std::get<Fields>(n));
        *static_cast<PtrBase*>(to) = r;
        break;
    }
    case Kind::Pair:
        // The key lies at the start of the pair and the value valueAt bytes further on.
        // Dictionaries come through here once for each entry.
        Set(*t.key, to, (*nodes)[0]);
        Set(*t.item, static_cast<char*>(to) + t.valueAt, (*nodes)[1]);
        break;
    default: {
        // Lists and dictionaries share this branch, since both are a ListBase. The type is known
        // only at run time, so elements are found by hand: number 3 of a 16-byte item lies 48
        // bytes from the start.
        auto& list = *static_cast<ListBase*>(to);
        // The elements must exist before the loop, because Set writes into memory that is already
        // there.
        list.resize(*t.item, nodes->size());
        for (size_t i = 0; i < nodes->size(); ++i) {
            Set(*t.item, static_cast<char*>(list.data()) + i * t.item->size, (*nodes)[i]);
            // Linked after the pair is filled, so that the key is in place by then. A plain list
            // has nothing to link.
            if (t.kind == Kind::Dict) list.link(i);
        }
    }
    }
}
void Set(const Info& info, Record& r, const Fields& values) {
    // Members that the vector does not name keep what create() gave them. An unknown name throws,
    // so a misspelt member cannot pass for one that was left at its default.
    for (auto& [name, value] : values) {
        if (name == "$record") continue;
        auto* m = info.Find(name);
        if (!m) throw std::runtime_error(std::string(info.name) + " has no " + name);
        Set(*m->type, record::At(r, *m), value);
    }
}

PtrBase NewRecord(const Info& info, const Fields& values) {
    PtrBase r(info.create());
    Set(info, *r.record(), values);
    return r;
}
// Records are compared by their written bytes throughout these tests. The form below does the same
// for a view, so both can be held against the same hex.
std::string Written(const Info& info, const Record& r) {
    Bytes b;
    record::Write(b, info, r);
    return ToHex(b);
}
std::string Written(const record::View& v) { return ToHex(record::ToBytes(v)); }

// A view takes a value by its address and in the member's own form in memory. So a record is made
// for each value with just that member set, and the view is given the member's address in it.
void SetOnView(record::View& view, const Info& info, const Fields& values) {
    for (auto& [name, value] : values) {
        auto& m = *info.Find(name);
        // Has to live until the view has taken the value, as v points into it.
        auto holder = NewRecord(info, {{name, value}});
        auto* v = record::At(*holder.record(), m);
        // Stored kinds are written straight into the bytes under the view; the others are
        // assigned, and ToBytes then writes them anew. NumbersSetInPlace checks that the first way
        // leaves the view unchanged.
        m.type->stored ? view.set(view.slot(m.offset), v) : view.assign(view.slot(m.offset), v);
    }
}

TEST(RecordVectors, WriteAndReadBack) {
    for (auto& v : Vectors("encode")) {
        auto& info = InfoNamed(TextAt(v, "record"));
        SCOPED_TRACE(info.name);
        auto& hex = TextAt(v, "hex");
        auto r = NewRecord(info, FieldsAt(v, "values"));
        EXPECT_EQ(Written(info, *r.record()), hex);

        // Reads the vector's hex and not the bytes written above, so a fault in the writer cannot
        // be hidden by a reader that shares it.
        PtrBase back(info.create());
        record::Read(FromHex(hex), info, *back.record());
        EXPECT_EQ(Written(info, *back.record()), hex);

        // A view that is made to write itself anew writes the same.
        auto bytes = FromHex(hex);
        // The view works on these bytes and does not outlive them, which is why they are kept in a
        // variable and not passed as a temporary.
        auto view = record::View::Open(info, bytes);
        EXPECT_EQ(Written(*view), hex);
        // Assigning a member its own decoded value changes nothing in it but makes the view write
        // it again. Stored kinds are left out, as they are set in place, and so are members that
        // are records.
        for (auto& m : info.members)
            if (!m.type->stored && m.type->kind != Kind::Record)
                view->assign(view->slot(m.offset), view->decoded(view->slot(m.offset)));
        EXPECT_EQ(Written(*view), hex);

        // JSON holds every member that has a key.
        bool whole = true;
        // A member without a key would be lost on the way through JSON and the bytes could not
        // match, so a record with even one such member skips this last part.
        for (auto& m : info.members) whole &= m.key != nullptr;
        if (!whole) continue;
        PtrBase fromJson(info.create());
        // Goes through the text and not just the nodes, so that the printing and parsing of
        // numbers and strings are tested along with the members.
        record::FromNode(info, *fromJson.record(),
                         record::ParseJson(record::ToJson(record::ToNode(info, *r.record()))));
        EXPECT_EQ(Written(info, *fromJson.record()), hex);
    }
}

TEST(RecordVectors, BytesOfOlderWriters) {
    for (auto& v : Vectors("upgrade")) {
        auto& info = InfoNamed(TextAt(v, "record"));
        SCOPED_TRACE(info.name);
        auto stored = FromHex(TextAt(v, "stored"));
        PtrBase r(info.create());
        record::Read(stored, info, *r.record());
        // Both sides are written by today's writer. The old bytes are thus compared by what they
        // mean, not by how they were laid out.
        EXPECT_EQ(Written(info, *r.record()), Written(info, *NewRecord(info, FieldsAt(v, "values")).record()));

        // This way does not pass through r: the members are set on a view of the old bytes
        // themselves, and what it writes must be the vector's "written".
        auto view = record::View::Open(info, stored);
        SetOnView(*view, info, FieldsAt(v, "set"));
        EXPECT_EQ(Written(*view), TextAt(v, "written"));
    }
}

TEST(RecordVectors, BytesOfNewerWriters) {
    for (auto& v : Vectors("newer")) {
        auto& info = InfoNamed(TextAt(v, "record"));
        SCOPED_TRACE(info.name);
        auto stored = FromHex(TextAt(v, "stored"));
        auto view = record::View::Open(info, stored);
        // Has to come before SetOnView, as it checks what an untouched view gives back for bytes
        // of a newer writer. The same view is then changed and written again.
        EXPECT_EQ(Written(*view), TextAt(v, "writtenClean"));
        SetOnView(*view, info, FieldsAt(v, "set"));
        EXPECT_EQ(Written(*view), TextAt(v, "writtenChanged"));
    }
}

TEST(RecordVectors, NumbersSetInPlace) {
    for (auto& v : Vectors("viewSet")) {
        auto& info = InfoNamed(TextAt(v, "record"));
        SCOPED_TRACE(info.name);
        // The copy is needed because the view sets its numbers in this very buffer; without it
        // there would be nothing to compare with.
        auto stored = FromHex(TextAt(v, "stored")), before = stored;
        auto view = record::View::Open(info, stored);
        SetOnView(*view, info, FieldsAt(v, "set"));
        Nodes changed;
        // Lists the positions whose value differs, not all that were written: if a number of four
        // bytes at 8 changes in its first byte alone, the list is [8]. Both lists are compared as
        // JSON, so a failure prints them whole.
        for (size_t i = 0; i < stored.size(); ++i)
            if (stored[i] != before[i]) changed.emplace_back(int64_t(i));
        EXPECT_EQ(record::ToJson(changed), record::ToJson(*v.Find("changedBytes")));
        // A number set in place leaves nothing to be written anew, so the view must not count as
        // changed, though its bytes are different.
        EXPECT_FALSE(view->changed());
        EXPECT_EQ(Written(*view), TextAt(v, "written"));
    }
}

TEST(RecordVectors, Unions) {
    for (auto& v : Vectors("union")) {
        // The type is a pointer to the base, so the bytes themselves must tell which record
        // follows. A name other than UIScript means the events.
        auto& type =
            TextAt(v, "union") == "UIScript" ? record::TypeOf<Ptr<UIScript>>() : record::TypeOf<Ptr<_EventInfoBase>>();
        PtrBase r;
        Set(type, &r, *v.Find("value"));
        Bytes bytes;
        record::Write(bytes, type, &r);
        EXPECT_EQ(ToHex(bytes), TextAt(v, "hex"));
        // Reads into the r that still holds the record just written, so reading has to replace it,
        // or clear it where the vector expects null.
        record::Read(bytes, type, &r);
        auto* back = v.Find("readsBackAs")->as<std::string>();
        // Ends the test at a mismatch, because the next line uses the record whenever a name is
        // expected.
        ASSERT_EQ(r.record() != nullptr, back != nullptr);
        // The name goes up to the first space, and without a space it is the whole text. Both
        // lookups end in the same registry, so equal addresses mean the same type.
        if (back) { EXPECT_EQ(Records().Find(*r.record()), &InfoNamed(back->substr(0, back->find(' ')))); }
    }
}

TEST(RecordVectors, BrokenBytesAreRefused) {
    for (auto& v : Vectors("refuse")) {
        auto& info = InfoNamed(TextAt(v, "record"));
        PtrBase r(info.create());
        // Another kind of exception fails as well: broken bytes have to end in record::Error,
        // which is what callers can catch. The vector's "why" is printed with a failure.
        EXPECT_THROW(record::Read(FromHex(TextAt(v, "hex")), info, *r.record()), record::Error) << TextAt(v, "why");
    }
}

TEST(RecordVectors, RecordsOfOneLayout) {
    for (auto& v : Vectors("sameBytes")) {
        auto& names = std::get<Nodes>(*v.Find("records"));
        auto& first = InfoNamed(std::get<std::string>(names[0]));
        for (auto& n : names) {
            auto& info = InfoNamed(std::get<std::string>(n));
            SCOPED_TRACE(info.name);
            // The loop reads first.members by the same i, so the sizes must be equal before it
            // starts. A mismatch ends the whole test, later groups included.
            ASSERT_EQ(info.members.size(), first.members.size());
            for (size_t i = 0; i < info.members.size(); ++i) {
                EXPECT_EQ(info.members[i].type->kind, first.members[i].type->kind);
                EXPECT_EQ(info.members[i].index, first.members[i].index);
                // Some groups share their layout but not their names, so the vector says whether
                // the names have to agree too.
                if (std::get<bool>(*v.Find("sameMemberNames"))) {
                    EXPECT_STREQ(info.members[i].name, first.members[i].name);
                }
            }
        }
    }
}
}
