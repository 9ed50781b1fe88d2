/*
 * Carries out a line such as "::cash 500": the numbers are read from the words, the first word is
 * looked up in kWords, and the function of that row runs with them. The functions change the
 * player's own state, send made-up answers and messages so that their windows can be looked at, or
 * act on the battle that the player is in. Those for the battle are wrapped by InRoom, which finds
 * the room and the hero first. Once a function has run, Do calls RefreshMissionPCInfo and Report
 * for all of them, so no function has to do it itself.
 */
#include "developer_words.h"
#include "battle_rules/linker.h"
#include "core/codes.h"
#include "core/files.h"
#include "records/battle_room_messages.h"
#include "records/combat_messages.h"
#include "records/hero_messages.h"
#include "records/rewards.h"
#include "state/older_user_data.h"
#include "state/user_data.h"
#include "state/util.h"
#include "tables/enums.h"
#include "tables/infoz_mgr.h"
#include "tables/missions.h"
#include "tables/progress.h"
#include "tables/rewards.h"
#include "tables/shop.h"

namespace Link {
using namespace InfozLib;
using namespace K7DAzi::Util;

namespace {

using Numbers = std::vector<int32_t>;

// What is saved must have its row.
template <class Row> int32_t Within(int32_t Row::*column, int32_t n) {
    // The limits start crossed over, so a sheet without rows leaves nLeast above nMost and n comes
    // back unchanged. With rows from 1 to 100, 0 becomes 1 and 500 becomes 100.
    int32_t nLeast = INT32_MAX, nMost = INT32_MIN;
    for (auto* row : Sheet<Row>()) {
        nLeast = std::min(nLeast, row->*column);
        nMost = std::max(nMost, row->*column);
    }
    return nLeast > nMost ? n : std::clamp(n, nLeast, nMost);
}

void Give(UserData& my, int32_t nInfoIdx, int32_t nCnt) { my.AddItem(nInfoIdx, 1, 1, nCnt); }
// Uses up all that is there and then gives the new number, so the old count doesn't matter: with
// 30 in the bag and 5 asked for, 30 go and 5 come.
void SetCnt(UserData& my, int32_t nInfoIdx, int32_t nCnt) {
    my.UseItemCntByInfoIdx(nInfoIdx, my.GetItemCnt(nInfoIdx));
    Give(my, nInfoIdx, nCnt);
}

// -- Things that the player has

void Exp(DeveloperWord& d, const Numbers& n) {
    d.my.pcinfo->nExp = n[0];
    // A negative level means that the table has none for this experience. It is turned into the
    // largest number, which Within then brings down to the highest level there is.
    const int32_t nLevel = InfozMgr::Instance().MercenaryExp2Level(n[0]);
    d.my.pcinfo->nLevel = Within(&LevelInfo::nIdx, nLevel < 0 ? INT32_MAX : nLevel);
}
void Level(DeveloperWord& d, const Numbers& n) { d.my.pcinfo->nLevel = Within(&LevelInfo::nIdx, n[0]); }
void Cash(DeveloperWord& d, const Numbers& n) { d.my.pcinfo->nCash = n[0]; }
void Ghem(DeveloperWord& d, const Numbers& n) { d.my.pcinfo->nGhem = n[0]; }
void Vip(DeveloperWord& d, const Numbers& n) { d.my.pcinfo->nVIPGrade = Within(&VIPRewardInfo::nIdx, n[0]); }
void Promotion(DeveloperWord& d, const Numbers& n) {
    d.my.pcinfo->nPromotion = Within(&PromotionInfo::nPromotion, n[0]);
}
void Item(DeveloperWord& d, const Numbers& n) { Give(d.my, n[0], n[1]); }
void Material(DeveloperWord& d, const Numbers& n) { SetCnt(d.my, n[0], n[1]); }
// Sets the number of potions by way of SetCnt; it doesn't add to those already there.
void Potions(DeveloperWord& d, const Numbers& n) { SetCnt(d.my, Int(ITEMIDX::HP_POTION), n[0]); }
void Mercenary(DeveloperWord& d, const Numbers& n) { d.my.AddMercenary(n[0]); }
void Mercenaries(DeveloperWord& d, const Numbers&) { // six, and pieces of four more
    // They leave their places while the list still names them; after clear() nothing would tell
    // which ones to take off.
    for (auto& [nDBIdx, own] : Dict(d.my.mercenaryDic)) d.my.EquipMercenary(own->nInfoIdx, ITEM_EQUIPPOS::NOT_EQUIPPED);
    d.my.mercenaryDic.clear();
    static constexpr int32_t kPieces[] = {7, 18, 19, 20};
    size_t i = 0;
    // Goes by the order of the sheet: rows 1 to 6 are given whole, rows 7 to 10 as 7, 18, 19 and
    // 20 pieces. A shorter sheet just ends the loop sooner.
    for (auto* info : Sheet<MercenaryInfo>()) {
        if (i >= 6 + std::size(kPieces)) break;
        if (i < 6)
            d.my.AddMercenary(info->nIdx);
        else
            d.my.AddMercenaryPiece(info->nIdx, kPieces[i - 6]);
        ++i;
    }
}
void MercenariesFight(DeveloperWord& d, const Numbers&) {
    // Counted as a number so that it can run past MERCENARY3, after which the rest of the
    // mercenaries stay as they are. This needs the three places to follow each other in the enum.
    auto nPos = Int(ITEM_EQUIPPOS::MERCENARY1);
    for (auto& [nDBIdx, own] : Dict(d.my.mercenaryDic))
        if (nPos <= Int(ITEM_EQUIPPOS::MERCENARY3)) d.my.EquipMercenary(own->nInfoIdx, ITEM_EQUIPPOS(nPos++));
}
void Equipment(DeveloperWord& d, const Numbers&) {
    // Ten tries, not ten items: a draw that finds no item is passed over.
    for (int i = 0; i < 10; ++i)
        if (auto item = GetRandEquipItem(GetRandom(0, 500)))
            d.my.AddItem(item->nInfoIdx, item->nQuality, item->nGrade, 1);
}
void Guardians(DeveloperWord& d, const Numbers&) {
    static constexpr int32_t kMost = 3;
    auto all = GetVDLGuardianSkillDataz();
    // What is still free after the guardians already open. With one open two more are added; with
    // three or more the number is zero or less and none is.
    auto nLeft = kMost - std::ranges::count_if(all, &SkillData::bIsOpen);
    // The order of the two conditions matters: nLeft goes down only for a guardian that is closed,
    // so open ones don't use up a place a second time.
    for (auto& guardian : all)
        if (!guardian.bIsOpen() && nLeft-- > 0) d.my.AddGuardianItem(guardian.nInfoIdx());
}
// A product number without a row does nothing. Otherwise a receipt is made for the product's
// Google key and handed to the purchase request, so the goods arrive by way of that request and
// not by a shortcut.
void Buy(DeveloperWord& d, int32_t nProductIdx) {
    if (auto* product = Infoz<IAP4CashInfo>(nProductIdx))
        d.req.ReqIAP_Google(d.req.MakeReceipt(STORE::GOOGLE, product->szIAPKey_Google));
}
void Product(DeveloperWord& d, const Numbers& n) { Buy(d, n[0]); }
// The product is part of the type, so that a word without numbers still fits the signature that
// kWords asks for.
template <int32_t nProductIdx> void Product(DeveloperWord& d, const Numbers&) { Buy(d, nProductIdx); }

// What a thousand drops of a dungeon are together.
void DungeonDrops(DeveloperWord& d, const Numbers& n) {
    // Sums are kept in 64 bits, as a thousand 32-bit counts may not fit in 32. The map also sorts
    // the log by item number.
    std::map<int32_t, int64_t> totals;
    // A draw that gives nothing still counts as one of the thousand, so the totals show the real
    // yield per run.
    for (int i = 0; i < 1000; ++i)
        if (int32_t nItemInfoIdx, nCnt; TryGetVDLDungeonItemReward(n[0], nItemInfoIdx, nCnt))
            totals[nItemInfoIdx] += nCnt;
    d.host.OutputLog("dungeonrewardtest result start");
    for (auto& [nItemInfoIdx, nCnt] : totals) d.host.OutputLog("{0} : {1}", nItemInfoIdx, nCnt);
    d.host.OutputLog("dungeonrewardtest result end");
}

// A hundred opponents, for the arena of a web service that has none yet.
void Opponents(DeveloperWord& d, const Numbers&) {
    // Without a folder there is nowhere to write, so nothing is made.
    if (d.folder.empty()) return;
    record::Nodes opponentz;
    for (int32_t nRank = 1; nRank <= 100; ++nRank) {
        UserData player;
        // The numbers follow from the rank: the first gets 1001, 100 and 500, the last 1100, 1 and
        // 5. Each opponent starts from a fresh UserData, so nothing carries over from the one
        // before.
        player.MakeDummyCharacter(GetRandomNickName(), GetRandom(0, 2), 1000 + nRank, 101 - nRank, 5 * (101 - nRank));
        _PVPRankPCInfo opponent;
        opponent.nRank = nRank;
        opponent.pcinfo = Make<_PCSimpleInfo>(*player.pcinfo);
        opponentz.push_back(record::ToNode(record::InfoOf<_PVPRankPCInfo>(), opponent));
    }
    WriteFile(d.folder / "pvpdummy.json", record::ToJson(opponentz));
}

// -- What is shown once

void PopupStep(DeveloperWord& d, const Numbers& n) { d.my.notiFlagData->nRecommendIAPBuyStep = n[0]; }
// Prepares what OnNpcKill in linker.cpp checks before it offers the slot: not offered yet, none
// bought, no free time left. The registration is moved so that n[0] seconds of the three days
// remain: 60 puts it 259,140 seconds into the past.
void SlotOffer(DeveloperWord& d, const Numbers& n) {
    static constexpr int32_t kFreeSec = 3 * 86400;
    d.my.notiFlagData->bIsMercenarySlotBuy = false;
    d.my.pcinfo->nMercenarySlotBuyCnt = 0;
    d.my.pcinfo->nRegEpoch = NowEpoch() + n[0] - kFreeSec;
}
void Notice(DeveloperWord& d, const Numbers& n) {
    // A number that names no value of the enum is ignored, though the word itself still counts as
    // done.
    if (!EnumName(SIMPLENOTI(n[0])).empty()) d.req.SendLocalSimpleNoti(SIMPLENOTI(n[0]));
}
void Scroll(DeveloperWord& d, const Numbers&) { d.req.SendLocalScrollNotice({R"(["3010047","Lanternguard","1"])"}); }
void ContentOpen(DeveloperWord& d, const Numbers&) {
    // The missions are marked as cleared before the message below goes out, so whoever reacts to
    // it finds them so.
    for (int32_t nMissionIdx : {1, 16}) d.my.older->UpdateMissionClear(nMissionIdx, 0);
    auto end = Make<SM_K7_Msg_MissionEnd>();
    end->nWaveIdx = MISSION_WAVEIDX::SUCCESS;
    end->nRewardItemInfoIdx = -1;
    end->nBattleType = BATTLE_TYPE::MISSION;
    // The reference is to the record that the message holds, so the lines below fill in the
    // message.
    auto& rank = *(end->missionClearRankInfo = Make<_MissionClearRankInfo>());
    rank.bClearStar = rank.bKillStar = rank.bTimeStar = rank.bRemainHPStar = true;
    rank.nClearSec = 10;
    rank.nRemainHPPercent = 100;
    d.req.SendToLogic(end);
}

// -- Answers that are made up, to look at the windows that show them

Ptr<_EventRewardInfo> Reward(ITEMIDX item, int32_t nCnt) {
    return Make<_EventRewardInfo>(POST_TYPE::ITEM, Int(item), nCnt, 1, 1);
}
// One function for both kinds of dungeon; the kind is a template argument so that each instance
// fits into kWords.
template <bool bIsBoss> void DungeonResult(DeveloperWord& d, const Numbers&) {
    constexpr int32_t nDungeonIdx = 1, nKillCnt = 1239;
    d.req.Answer<SM_VD_Req_DungeonResult>(ERRCODE::SUCCESS, [](auto& msg) {
        msg.nDungeonIdx = nDungeonIdx;
        msg.bIsBossDungeon = bIsBoss;
        msg.nKillCnt = nKillCnt;
        msg.nTotalAttackDemage = 182'389;
        msg.rewardz.clear();
        msg.plusRewardz.clear();
        // A boss run leaves here with both lists empty; only the ordinary dungeon shows rewards.
        if (bIsBoss) return;
        msg.rewardz = {Reward(ITEMIDX::SLOT_UPGRADE, 140), Reward(ITEMIDX::SLOT_BUILDUP, 5)};
        msg.plusRewardz = {Reward(ITEMIDX::SLOT_UPGRADE, 10)};
    });
    d.req.UploadRunScore(bIsBoss ? "bossdungeon_1" : "dungeon_1", nKillCnt, nDungeonIdx); // nobody pays for the first
}
void LiveRanking(DeveloperWord& d, const Numbers&) {
    // Each row starts as the player's own hero and power, and then gets its rank, name and points.
    // The other heroes therefore look like the player's.
    auto rank = [&](int32_t nRanking, const Text& szNickName, int64_t nPoint) {
        auto row = Make<_RankPCInfo>(*d.my.pcinfo, d.my.GetVDLTotalPower());
        row->nRanking = nRanking;
        row->szNickName = szNickName;
        row->nPoint = nPoint;
        return row;
    };
    d.req.Answer<SM_VD_Msg_BossDungeonLiveInfo>(ERRCODE::SUCCESS, [&](auto& msg) {
        // Each rank takes its points from its own hundred, so they fall with the rank whatever is
        // drawn: the first loses 100 to 199 from 999,999, the second 200 to 299. The player comes
        // eighth with 555.
        for (int32_t i = 1; i <= 5; ++i)
            msg.liveRankz.push_back(rank(i, GetRandomNickName(), 999'999 - GetRandom(100 * i, 100 * i + 99)));
        msg.myRank = rank(8, d.my.pcinfo->szNickName, 555);
    });
}
void ArenaResult(DeveloperWord& d, const Numbers&) {
    d.req.Answer<SM_VD_Req_PVPResult>(ERRCODE::SUCCESS, [&](auto& msg) {
        msg.bIsWin = true;
        msg.nMyRank = 104;
        msg.nMyBeforeRank = 138;
        msg.rewardz = {Reward(ITEMIDX::SLOT_UPGRADE, 140), Reward(ITEMIDX::SLOT_BUILDUP, 5),
                       Reward(ITEMIDX::MERCENARY_EXPUP, 5)};
        msg.myMissionPCInfo = d.my.missionpcinfo;
        // The opponent is the player's hero built anew, so that the new name doesn't touch the
        // player's own record.
        msg.enemyMissionPCInfo = Make<_MissionPCInfo>(*d.my.pcinfo);
        msg.enemyMissionPCInfo->szNickName = GetRandomNickName();
        // Fills four tables, damage and healing of both sides, for the hero and the three
        // mercenaries: sixteen random numbers.
        for (auto* amountz : {&msg.nMyAttackDemagez, &msg.nMyHealz, &msg.nEnemyAttackDemagez, &msg.nEnemyHealz})
            for (auto pos : {ITEM_EQUIPPOS::CHARACTER, ITEM_EQUIPPOS::MERCENARY1, ITEM_EQUIPPOS::MERCENARY2,
                             ITEM_EQUIPPOS::MERCENARY3})
                (*amountz)[pos] = GetRandom(0, 999'999);
    });
}

// -- The battle

using Act = void (*)(DeveloperWord&, const Numbers&);
// Makes a row's function out of one that needs a battle. The inner function is a template argument
// and not a capture, because only a lambda without captures turns into the plain pointer Act. With
// no room, or no hero of the player in it, nothing happens.
template <void (*act)(_MissionLib::MissionRoom&, const _MissionLib::Pilot& me, const Numbers&)> constexpr Act InRoom() {
    return [](DeveloperWord& d, const Numbers& n) {
        auto room = d.host.GetMissionRoom();
        auto me = room ? room->GetPC(d.my.nPilotIdx()) : nullptr;
        if (me) act(*room, me, n);
    };
}
using Room = _MissionLib::MissionRoom;
using Pilot = _MissionLib::Pilot;

void Stage(DeveloperWord& d, const Numbers& n) {
    // The player's stage changes even when no battle is running; the room is only told if there is
    // one.
    d.my.OnBattleStageChange(Within(&BattleStageInfo::nIdx, n[0]));
    if (auto room = d.host.GetMissionRoom()) room->SetVDLStageBackTimer(1);
}
// The number is the place counted from 1, so 1 is MERCENARY1 and 3 is MERCENARY3. An empty place
// ends it before anything is changed.
void MercenaryDies(Room& room, const Pilot& me, const Numbers& n) {
    auto mercenary =
        me->dicEquipped->dicEquippedMercenary.get(ITEM_EQUIPPOS(Int(ITEM_EQUIPPOS::MERCENARY1) + n[0] - 1));
    if (!mercenary) return;
    // Set to zero before the room is told, so that OnMercenaryDie finds a mercenary who is already
    // dead.
    mercenary->nNowHP = mercenary->nNowDef = 0;
    room.OnMercenaryDie(me, mercenary);

    // Nobody struck, so the blow is made up: the hero is both ends of it, and the position says
    // which of his mercenaries it met.
    auto blow = Make<_DmgInfo>(); // that the game shows
    blow->fromKey = blow->toKey = Make<_MissionObjKey>(*me);
    blow->nDmg = 1;
    blow->bIsToMercenary = true;
    blow->nToMercenaryPos = mercenary->nEquipPos;
    blow->nWeaponEquipPos = ITEM_EQUIPPOS::WEAPON01;
    auto hit = Make<SM_K7_Req_Hit>();
    hit->nErrCode = ERRCODE::SUCCESS;
    hit->listDmgInfo = {blow};
    room.SendBroadcast(hit);
}
// The hero is given as his own killer, since there is no other.
void HeroDies(Room& room, const Pilot& me, const Numbers&) {
    me->nNowHP = me->nNowDef = 0;
    room.OnUserDie(me, me);
}
void BossWaits(Room& room, const Pilot&, const Numbers&) { room.m_bIsFieldBossFail = true; }
void BossClear(Room& room, const Pilot&, const Numbers&) { room.SendBroadcast_BattleStageBossClear(); }
// None of the words turns this off again; it stays for as long as the room keeps it.
void NoHit(Room& room, const Pilot&, const Numbers&) { room.m_bIsNoHit = true; }
void OneLife(Room&, const Pilot& me, const Numbers&) { me->nNowHP = 1; }
void Win(Room& room, const Pilot&, const Numbers&) { room.StartWave(MISSION_WAVEIDX::SUCCESS); }
void Lose(Room& room, const Pilot&, const Numbers&) { room.StartWave(MISSION_WAVEIDX::FAIL); }

// Each row has the word, the exact count of numbers and the function. The functions read n[0] and
// n[1] without checking, so the count must cover every index they use. Two words may share a
// function, as with Vip, and "::worldboss" does nothing but is still accepted.
constexpr struct {
    std::string_view szWord;
    size_t nNumbers;
    Act act;
} kWords[] = {
    {"::exp", 1, Exp},
    {"::level", 1, Level},
    {"::cash", 1, Cash},
    {"::ghem", 1, Ghem},
    {"::vip", 1, Vip},
    {"::vipup", 1, Vip},
    {"::promotion", 1, Promotion},
    {"::itemadd", 2, Item},
    {"::materialset", 2, Material},
    {"::potionadd", 1, Potions},
    {"::mercenaryadd", 1, Mercenary},
    {"::dummymercenarymake", 0, Mercenaries},
    {"::mercenaryequiptest", 0, MercenariesFight},
    {"::dummyitemmake", 0, Equipment},
    {"::guardianadd", 0, Guardians},
    {"::iapbuy", 1, Product},
    {"::onestore_cashiap", 0, Product<7>},
    {"::onestore_popupiap", 0, Product<8>},
    {"::onestore_popupiap2", 0, Product<9>},
    {"::dungeonrewardtest", 1, DungeonDrops},
    {"::regpvpdummy", 0, Opponents},
    {"::iappopupstep", 1, PopupStep},
    {"::mercenaryslotbuypop", 1, SlotOffer},
    {"::simplenoti", 1, Notice},
    {"::scrollnotice", 0, Scroll},
    {"::contentopen", 0, ContentOpen},
    {"::dungeonresult", 0, DungeonResult<false>},
    {"::bossdungeonresult", 0, DungeonResult<true>},
    {"::bossdungeonliverank", 0, LiveRanking},
    {"::pvpresult", 0, ArenaResult},
    {"::worldboss", 0, [](DeveloperWord&, const Numbers&) {}}, // every hero has its state from the start
    {"::stage", 1, Stage},
    {"::mcdie", 1, InRoom<MercenaryDies>()},
    {"::userdie", 0, InRoom<HeroDies>()},
    {"::bossready", 0, InRoom<BossWaits>()},
    {"::bossclearpacket", 0, InRoom<BossClear>()},
    {"::nohit", 0, InRoom<NoHit>()},
    {"::missionhp1", 0, InRoom<OneLife>()},
    {"::missionwin", 0, InRoom<Win>()},
    {"::missionlose", 0, InRoom<Lose>()},
};
}

// The line must have at least one word, as words[0] is read without a check.
bool DeveloperWord::Do() {
    Numbers numbers;
    // Words that aren't numbers are skipped, not refused: "::cash about 500" gives the one number
    // 500 and is obeyed.
    for (size_t i = 1; i < words.size(); ++i)
        if (auto n = ParseNumber<int32_t>(words[i])) numbers.push_back(*n);
    auto word = std::ranges::find(kWords, words[0], [](auto& w) { return w.szWord; });
    // Too many numbers are refused just like too few. Nothing has been changed up to here, so the
    // caller may treat the line as ordinary chat.
    if (word == std::end(kWords) || numbers.size() != word->nNumbers) return false;
    word->act(*this, numbers);
    my.RefreshMissionPCInfo();
    my.Report();
    return true;
}
}
