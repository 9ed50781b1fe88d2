// A battle of one hero: a short mission in a few table rows, a clock that only moves when told, and a service that
// notes what it is told. The hero has 1000 life, 500 shield and strikes with 50; nobody avoids or strikes critically
// but by the hero's own 5 percent.
#pragma once
#include "battle_rules/linker.h"
#include "core/codes.h"
#include "core/dice.h"
#include "core/result_codes.h"
#include "core/util.h"
#include "records/battle_room_messages.h"
#include "records/chat.h"
#include "records/combat_messages.h"
#include "records/hero_messages.h"
#include "state/data.h"
#include "state/user_data.h"
#include "tables/dungeons.h"
#include "tables/global_value.h"
#include "tables/infoz_mgr.h"
#include "tables/items.h"
#include "tables/missions.h"
#include "tables/progress.h"
#include "tables/realm_war.h"
#include "tables/skills.h"
#include <gmock/gmock.h>

using namespace _MissionLib;
using namespace InfozLib;
using testing::ElementsAre;
using Pos = ITEM_EQUIPPOS;

// Messages go in through Request, and what the host and the service are told lands in one list,
// service.messages. Monsters and Hit read that list, so whoever clears it also decides what they
// can still find. Start must come before anything that uses room, which is null until then.
class Battle : public testing::Test {
protected:
    static constexpr const char* szMission = "Mission-01-00-00-0001";

    Battle() {
        Link::_::req = &service;
        Link::_::boxlinker = &host;
        // The same seed for each test, so rolls that a test does not answer itself come out alike
        // from run to run.
        Dice::SeedAll(1);
        GlobalValue::nFieldWaveCnt = 2;
        GlobalValue::fVDLAttackDivideValue = 10;
        GlobalValue::fWarriorHpWeight = GlobalValue::fWarriorDefWeight = GlobalValue::fWarriorAtkWeight = 1;
        GlobalValue::nInventoryDefaultCnt = 100;
        GlobalValue::nMercenaryRespawnSec = 10;
        GlobalValue::fPotionHealPercentSec = 0.02f;

        // Wear gives its items quality 1 and grade 1, the keys of the two rows that get a value
        // here.
        tables.Add<ItemQualityValueInfo>(0);
        tables.Add<ItemQualityValueInfo>(1).nBaseValue = 1000;
        tables.Add<ItemGradeInfo>(1).fGradeWeight = 1;
        AddKind(11, IDX_ITEMSUBOPT::VDLOPT_ATK, 1);
        AddKind(13, IDX_ITEMSUBOPT::VDLOPT_DEF, 1);
        AddKind(14, IDX_ITEMSUBOPT::VDLOPT_HP, 2);
        // Both stages get the same values, so life tells a boss (200) from a monster (100), but
        // not one stage from the other.
        for (int32_t nStage : {1, 2}) {
            auto& stage = tables.Add<BattleStageInfo>(nStage);
            stage.nMapStageIdx = 1;
            stage.nNPC_HP = 100;
            stage.nNPC_Def = 10;
            stage.nNPC_Atk = 60;
            stage.nNPCRewardExp = 7;
            stage.nNPCRewardGhem = 3;
            stage.nBossNPC_HP = 200;
            stage.nBossRewardExp = 50;
            stage.nBossRewardGhem = 100;
            stage.nNPCInfoIdx = 1001;
            stage.nBossNPCInfoIdx = 1002;
        }
        // For a clock the count is its seconds. AddStep sets both counts alike, so the total is
        // put back to 0 afterwards.
        auto& clockStep = AddStep(1000, 1, MISSION_OBJECT::TIMER, 1, 1001);
        clockStep.nTotalMakeCnt = 0;
        clockStep.szSubKeyOption = "HT,FBT";
        // Waves 1001 to 1006 lead one to the next and the sixth leads back to 1000, so the field
        // is a circle that never runs out of waves.
        for (int32_t nStep = 1; nStep <= 6; ++nStep)
            AddStep(1000 + nStep, 1, MISSION_OBJECT::PLANE, 3, nStep < 6 ? 1001 + nStep : 1000);
        // No step names 1099 as its next; a test enters it with StartWave, and it leads back to
        // 1000.
        AddStep(1099, 1, MISSION_OBJECT::PLANE, 1, 1000).szSubKeyOption = "FB";

        // Both records of the hero carry the number 7, by which tests ask for his reward, his
        // record and his potions.
        me->nPilotIdx = my.pcinfo->nPilotIdx = 7;
        me->dicEquipped = Make<_EquippedItem>();
        auto hero = Make<_PlaneItemInfo>();
        hero->Init();
        hero->nInfoIdx = 41;
        me->dicEquipped->Add(Pos::AIRPLANE, hero);
        Wear(*me, Pos::WEAPON01, 11);
        Wear(*me, Pos::HELMET, 13);
        Wear(*me, Pos::BODYARMOR, 14);
        // The host's packets join those sent through the service, in the order in which they come.
        host.m_fnOutputPacket = [this](const Pilot&, const Ptr<BasePacket>& msg) { service.messages.push_back(msg); };
        host.m_fnOnLog = [this](std::string_view line) { log.emplace_back(line); };
        host.NpcKillHandler = [this](const NpcKill& kill) { kills.push_back(kill); };
    }
    // This body runs before the members are destroyed, so the global pointers let go of service
    // and host while both still exist.
    ~Battle() override {
        Link::_::req = nullptr;
        Link::_::boxlinker = nullptr;
        InfozMgr::SetInstance(nullptr);
    }
    // Runs while the members are built: tables is bound to a manager without rows of an earlier
    // test, and mission adds its row to that one.
    static InfozMgr& Empty() {
        InfozMgr::SetInstance(nullptr);
        return InfozMgr::Instance();
    }

    // -- The world
    void AddKind(int32_t nKind, IDX_ITEMSUBOPT option, float fWeight) {
        // Three rows make a kind: the item, the weight under the same number, and the option to
        // which nMainOptIdx leads.
        auto& item = tables.Add<ItemInfo>(nKind);
        item.szItemType = Format("VD-00-{0}", nKind);
        item.nItemEquipType = -1;
        // Factors of 1 change nothing, until a test edits one, as the end tests do with
        // experience.
        item.fEffect_Attack = item.fEffect_Deffence = item.fEffect_HP = item.fEffect_EXP = item.fEffect_Ghem = 1;
        auto& kind = tables.Add<ItemTypeWeightInfo>(nKind);
        kind.nMainOptIdx = Int(option);
        kind.fMainOptWeight = fWeight;
        tables.Add<ItemSubOptInfo>(Int(option));
    }
    // Puts the step under its wave and number, in place of one that is already there, and returns
    // it so that a test can set the rarer fields. Wave 1099, step 1 lies under "nWaveIdx1099" and
    // "nIdx1".
    BaseBattleSetupInfo& AddStep(int32_t nWave, int32_t nStep, MISSION_OBJECT object, int32_t nCnt, int32_t nNext) {
        auto& waves = mission._data[Format("nWaveIdx{0}", nWave)];
        auto& step = waves[Format("nIdx{0}", nStep)] = Make<BaseBattleSetupInfo>();
        step->nWaveIdx = nWave;
        step->nMissionStepIdx = nStep;
        step->nObjectType = Int(object);
        step->nMakeCnt = step->nTotalMakeCnt = nCnt;
        step->nIsNextWaveKey = nNext;
        step->nTeam = 2;
        step->szClassifiedObjectIdx = Format("{0}-{1}-{2}", szMission, nWave, nStep);
        return *step;
    }
    static void Wear(_MissionPCInfo& pilot, Pos pos, int32_t nInfoIdx) {
        auto item = Make<_ItemInfo>();
        item->Init();
        item->nInfoIdx = nInfoIdx;
        item->nCnt = item->nQuality = item->nGrade = 1;
        pilot.dicEquipped->Add(pos, item);
        pilot.GetEquipSlot(pos)->nUpgrade = 0;
    }

    // A companion, who is row 100163. Of what he can add, the test says what he does.
    Ptr<_MercenaryItemInfo> Hire(MercenaryInfo& info) {
        info.fAtkWeight = 0.02f;
        info.fHPWeight = 0.1f;
        auto mercenary = Make<_MercenaryItemInfo>();
        mercenary->Init();
        mercenary->nInfoIdx = 100163;
        mercenary->nLevel = 1;
        me->dicEquipped->Add(Pos::MERCENARY2, mercenary);
        // The companion was only written into the hero's equipment so far; this message tells the
        // host. Fields of info that matter should be set before Hire is called.
        Request<SM_K7_Msg_MissionUserRefresh>([&](auto& msg) { msg.missionPCInfo = me; });
        return mercenary;
    }

    // -- Playing
    template <class M> Ptr<M> Request(auto fill) {
        auto msg = Make<M>();
        fill(*msg);
        host.Input(me, msg);
        return msg;
    }
    template <class M> Ptr<M> Request() {
        return Request<M>([](M&) {});
    }
    // Takes a player's way: start, join, ready. The list is cleared before ready, so the first
    // wave's monsters are still on it afterwards, and Elapsed counts from the end of all three.
    void Start(bool bForward = true) {
        clock.Advance(1); // a room's id tells when it was made
        Dice::Battle().Answer({bForward ? 1.0 : 0.0});
        Request<CM_K7_Req_MissionStart>([](auto& msg) {
            msg.szClassifiedMissionIdx = szMission;
            msg.bIsSoloPlay = true;
        });
        // The host makes the room's id, so it has to be read from the answer before the hero can
        // join.
        auto id = service.Last<SM_K7_Req_MissionStart>()->MissionRoomInfo->_id;
        Request<CM_K7_Req_MissionJoin>([&](auto& msg) { msg._id = id; });
        service.messages.clear();
        Request<CM_K7_Req_MissionReady>([&](auto& msg) { msg._id = id; });
        room = host.GetMissionRoom();
        nStart = Global::GetTickCount();
    }
    // The clock moves first, then the timer runs once. Two ticks are a little more than a second:
    // Tick(11) is 5.511 seconds, Tick(16) is 8.016. The odd millisecond carries a limit of whole
    // or half seconds past its edge and not just onto it.
    void Tick(int32_t nCnt = 1) {
        for (; nCnt > 0; --nCnt) {
            clock.Advance(0.501);
            host.OnTimer();
        }
    }
    int64_t Elapsed() const { return Global::GetTickCount() - nStart; }

    Key MyKey() const { return Make<_MissionObjKey>(*me); }
    // Goes through the respawn messages still on the list, oldest first. They point to the living
    // objects, so life is that of this moment; a monster told of twice is found twice.
    std::vector<Monster> Monsters() const { // those that the game has on its screen
        std::vector<Monster> monsters;
        for (auto& msg : service.All<SM_K7_Msg_MissionRespawn>())
            for (auto& monster : msg->NPCInfoz)
                if (monster->IsAlive() && monster->nWaveIdx() == room->nWaveIdx()) monsters.push_back(monster);
        return monsters;
    }
    // The first damage of a blow; null: there was none.
    Ptr<_DmgInfo> Hit(Key from, Key to, Pos weapon = Pos::WEAPON01, Pos toMercenary = Pos::UNKNOWN) {
        auto hit = Make<_HitInfo>();
        hit->fromKey = from;
        hit->toKey = to;
        hit->nWeaponEquipPos = weapon;
        hit->nToMercenaryPos = toMercenary;
        // UNKNOWN means that the blow is for the target itself and not for one of its mercenaries.
        hit->bIsToMercenary = toMercenary != Pos::UNKNOWN;
        // Without this, Last could find the answer to an earlier blow. It also takes the respawn
        // messages away, so fetch monsters before the first Hit.
        service.messages.clear();
        Request<CM_K7_Req_Hit>([&](auto& msg) {
            msg._id = room->_id();
            msg.listHitInfo = {hit};
        });
        auto answer = service.Last<SM_K7_Req_Hit>();
        return answer ? answer->listDmgInfo[0] : nullptr;
    }
    // With 1 life and no shield one blow that lands is enough. The loop ends only with the
    // monster's death, so the hero must be able to strike it.
    void Kill(const Monster& monster) {
        monster->nNowHP = 1;
        monster->nNowDef = 0;
        while (monster->IsAlive()) Hit(MyKey(), monster);
    }
    void KillAll() {
        // Monsters returns a list of its own, which is complete before the first Hit empties the
        // messages.
        for (auto& monster : Monsters()) Kill(monster);
    }

    struct Service : Link::RequestBase {
        void SendToLogic(Ptr<BasePacket> msg) override { messages.push_back(msg); }
        void LocalSave() override {}
        void ReqVDLPotionUse() override { ++nPotions; }
        void ReqBossDungeonAttack(int32_t nBoss, int64_t nDmg,
                                  std::function<void(const Link::BossFight&)> answer) override {
            reports.emplace_back(nBoss, nDmg);
            // Nothing is answered here. The latest callback is kept, and the test calls it when,
            // and as often, as it likes.
            onBossFight = answer;
        }
        void SendVDLPVPResult(bool) override { ++nLost; }
        void ReqVDLPVPApplyWinResult(int64_t) override { ++nWon; }

        // The pointers are borrowed from messages; after a clear, and so after a Hit, they must
        // not be used.
        template <class M> std::vector<const M*> All() const {
            std::vector<const M*> all;
            for (auto& msg : messages)
                if (auto* m = As<M>(msg.get())) all.push_back(m);
            return all;
        }
        template <class M> const M* Last() const {
            auto all = All<M>();
            return all.empty() ? nullptr : all.back();
        }
        std::vector<int32_t> Commands() const {
            std::vector<int32_t> commands;
            for (auto& msg : messages) commands.push_back(msg->CMD());
            return commands;
        }
        std::vector<Ptr<BasePacket>> messages;
        std::vector<std::pair<int32_t, int64_t>> reports;
        std::function<void(const Link::BossFight&)> onBossFight;
        int nPotions = 0, nWon = 0, nLost = 0;
    };

    ManualClock clock{Global::ToUnixTime(Calendar(2026, 3, 2, 12))};
    // The order of these members matters: mission needs tables, my needs data, and me needs my.
    InfozMgr& tables = Empty();
    After_MissionSetupInfoz& mission = tables.Add<After_MissionSetupInfoz>(szMission);
    Service service;
    Link::Data data;
    Link::UserData& my = *data._mydata;
    // A reference to the pointer in the user data, so it follows if another pilot is put there.
    const Ptr<_MissionPCInfo>& me = my.missionpcinfo;
    Linker host;
    // Shares the room, so a test can still ask it after the host has let go of it.
    std::shared_ptr<MissionRoom> room;
    std::vector<NpcKill> kills;
    std::vector<std::string> log;
    int64_t nStart = 0;
};
