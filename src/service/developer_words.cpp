#include "developer_words.h"
#include "core/codes.h"
#include "records/battle_room_messages.h"
#include "records/hero_messages.h"
#include "records/rewards.h"
#include "state/util.h"
#include "tables/enums.h"
#include "tables/infoz_mgr.h"
#include "tables/shop.h"

namespace Link {
using namespace InfozLib;
using namespace K7DAzi::Util;

namespace {

using Numbers = std::vector<int32_t>;

void Give(UserData& my, int32_t nInfoIdx, int32_t nCnt) { my.AddItem(nInfoIdx, 1, 1, nCnt); }
void SetCnt(UserData& my, int32_t nInfoIdx, int32_t nCnt) {
    my.UseItemCntByInfoIdx(nInfoIdx, my.GetItemCnt(nInfoIdx));
    Give(my, nInfoIdx, nCnt);
}

// -- Things that the player has

void Exp(DeveloperWord& d, const Numbers& n) {
    d.my.pcinfo->nExp = n[0];
    d.my.pcinfo->nLevel = InfozMgr::Instance().MercenaryExp2Level(n[0]);
}
void Level(DeveloperWord& d, const Numbers& n) { d.my.pcinfo->nLevel = n[0]; }
void Cash(DeveloperWord& d, const Numbers& n) { d.my.pcinfo->nCash = n[0]; }
void Ghem(DeveloperWord& d, const Numbers& n) { d.my.pcinfo->nGhem = n[0]; }
void Vip(DeveloperWord& d, const Numbers& n) { d.my.pcinfo->nVIPGrade = n[0]; }
void Promotion(DeveloperWord& d, const Numbers& n) { d.my.pcinfo->nPromotion = n[0]; }
void Item(DeveloperWord& d, const Numbers& n) { Give(d.my, n[0], n[1]); }
void Material(DeveloperWord& d, const Numbers& n) { SetCnt(d.my, n[0], n[1]); }
void Potions(DeveloperWord& d, const Numbers& n) { SetCnt(d.my, Int(ITEMIDX::HP_POTION), n[0]); }
void Mercenary(DeveloperWord& d, const Numbers& n) { d.my.AddMercenary(n[0]); }
void Equipment(DeveloperWord& d, const Numbers&) {
    for (int i = 0; i < 10; ++i)
        if (auto item = GetRandEquipItem(GetRandom(0, 500)))
            d.my.AddItem(item->nInfoIdx, item->nQuality, item->nGrade, 1);
}
void Guardians(DeveloperWord& d, const Numbers&) {
    static constexpr int32_t kMost = 3;
    auto all = GetVDLGuardianSkillDataz();
    auto nLeft = kMost - std::ranges::count_if(all, &SkillData::bIsOpen);
    for (auto& guardian : all)
        if (!guardian.bIsOpen() && nLeft-- > 0) d.my.AddGuardianItem(guardian.nInfoIdx());
}
void Product(DeveloperWord& d, const Numbers& n) {
    if (auto* product = Infoz<IAP4CashInfo>(n[0])) d.req.AddBuyIAPItem(*product);
}

// -- What is shown once

void PopupStep(DeveloperWord& d, const Numbers& n) { d.my.notiFlagData->nRecommendIAPBuyStep = n[0]; }
void SlotOffer(DeveloperWord& d, const Numbers& n) {
    static constexpr int32_t kFreeSec = 3 * 86400;
    d.my.notiFlagData->bIsMercenarySlotBuy = false;
    d.my.pcinfo->nMercenarySlotBuyCnt = 0;
    d.my.pcinfo->nRegEpoch = NowEpoch() + n[0] - kFreeSec;
}
void Notice(DeveloperWord& d, const Numbers& n) { d.req.SendLocalSimpleNoti(SIMPLENOTI(n[0])); }
void Scroll(DeveloperWord& d, const Numbers&) { d.req.SendLocalScrollNotice({R"(["3010047","Lanternguard","1"])"}); }
void DungeonResult(DeveloperWord& d, const Numbers&) {
    auto result = Make<SM_VD_Req_DungeonResult>();
    result->nErrCode = ERRCODE::SUCCESS;
    result->nDungeonIdx = 1;
    result->nKillCnt = 1239;
    result->nTotalAttackDemage = 182'389;
    result->rewardz = {Make<_EventRewardInfo>(POST_TYPE::ITEM, Int(ITEMIDX::SLOT_UPGRADE), 140, 1, 1),
                       Make<_EventRewardInfo>(POST_TYPE::ITEM, Int(ITEMIDX::SLOT_BUILDUP), 5, 1, 1)};
    d.req.SendToLogic(result);
}
void ArenaResult(DeveloperWord& d, const Numbers&) { d.req.SendVDLPVPResult(true); }

// -- The battle

using Act = void (*)(DeveloperWord&, const Numbers&);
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
    d.my.OnBattleStageChange(n[0]);
    if (auto room = d.host.GetMissionRoom()) room->SetVDLStageBackTimer(1);
}
void MercenaryDies(Room& room, const Pilot& me, const Numbers& n) {
    auto mercenary =
        me->dicEquipped->dicEquippedMercenary.get(ITEM_EQUIPPOS(Int(ITEM_EQUIPPOS::MERCENARY1) + n[0] - 1));
    if (!mercenary) return;
    mercenary->nNowHP = mercenary->nNowDef = 0;
    room.OnMercenaryDie(me, mercenary);
}
void HeroDies(Room& room, const Pilot& me, const Numbers&) {
    me->nNowHP = me->nNowDef = 0;
    room.OnUserDie(me, me);
}
void BossWaits(Room& room, const Pilot&, const Numbers&) { room.m_bIsFieldBossFail = true; }
void NoHit(Room& room, const Pilot&, const Numbers&) { room.m_bIsNoHit = true; }
void OneLife(Room&, const Pilot& me, const Numbers&) { me->nNowHP = 1; }
void Win(Room& room, const Pilot&, const Numbers&) { room.StartWave(MISSION_WAVEIDX::SUCCESS); }
void Lose(Room& room, const Pilot&, const Numbers&) { room.StartWave(MISSION_WAVEIDX::FAIL); }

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
    {"::promotion", 1, Promotion},
    {"::itemadd", 2, Item},
    {"::materialset", 2, Material},
    {"::potionadd", 1, Potions},
    {"::mercenaryadd", 1, Mercenary},
    {"::dummyitemmake", 0, Equipment},
    {"::guardianadd", 0, Guardians},
    {"::iapbuy", 1, Product},
    {"::iappopupstep", 1, PopupStep},
    {"::mercenaryslotbuypop", 1, SlotOffer},
    {"::simplenoti", 1, Notice},
    {"::scrollnotice", 0, Scroll},
    {"::dungeonresult", 0, DungeonResult},
    {"::pvpresult", 0, ArenaResult},
    {"::stage", 1, Stage},
    {"::mcdie", 1, InRoom<MercenaryDies>()},
    {"::userdie", 0, InRoom<HeroDies>()},
    {"::bossready", 0, InRoom<BossWaits>()},
    {"::nohit", 0, InRoom<NoHit>()},
    {"::missionhp1", 0, InRoom<OneLife>()},
    {"::missionwin", 0, InRoom<Win>()},
    {"::missionlose", 0, InRoom<Lose>()},
};
}

bool DeveloperWord::Do() {
    Numbers numbers;
    for (size_t i = 1; i < words.size(); ++i)
        if (auto n = ParseNumber<int32_t>(words[i])) numbers.push_back(*n);
    auto word = std::ranges::find(kWords, words[0], [](auto& w) { return w.szWord; });
    if (word == std::end(kWords) || numbers.size() != word->nNumbers) return false;
    word->act(*this, numbers);
    my.RefreshMissionPCInfo();
    my.Report();
    return true;
}
}
