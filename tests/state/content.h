// A hero with a few tables, a clock that stands still, and a service that writes down what it is asked for.
#pragma once
#include "core/clock.h"
#include "core/dice.h"
#include "core/result_codes.h"
#include "state/data.h"
#include "state/user_data.h"
#include "state/util.h"
#include "tables/global_value.h"
#include "tables/infoz_mgr.h"
#include "tables/items.h"
#include "tables/missions.h"
#include "tables/progress.h"
#include "tables/rewards.h"
#include "tables/strings.h"
#include <gmock/gmock.h>

using namespace Link;
using namespace InfozLib;
using testing::ElementsAre;

// Members are built in the order of their declaration, before the constructor's body: first the
// clock, then empty tables, then the data. my and pc refer into data, so tests change the hero
// directly.
class Content : public testing::Test {
protected:
    static constexpr int32_t nStone = 17002, nSword = 101;

    Content() {
        for (int32_t nIdx : {nStone, 17005, 17024}) {
            auto& stone = tables.Add<ItemInfo>(nIdx);
            stone.szItemType = "VD-09-99";
            stone.bIsCntCombine = true;
        }
        auto& sword = tables.Add<ItemInfo>(nSword);
        sword.szItemType = "VD-00-11";
        sword.nItemEquipType = -1;
        // The game's code reaches the service through this global pointer. The destructor clears
        // it, because the service goes away with the fixture.
        _::req = &service;
        pc.nCash = 1000;
        SetBag(10);
    }
    ~Content() override {
        _::req = nullptr;
        InfozMgr::SetInstance(nullptr);
    }
    static InfozMgr& Empty() {
        // Dropping the old instance makes the next call to Instance create an empty one, so no
        // rows are left from an earlier test.
        InfozMgr::SetInstance(nullptr);
        return InfozMgr::Instance();
    }
    // Changes a global value that outlives the test, which is why the constructor sets it each
    // time.
    void SetBag(int32_t nPlaces) { GlobalValue::nInventoryDefaultCnt = nPlaces; }
    void SetText(int32_t nIdx, const char* szText) { tables.Add<StringInfo>(nIdx).szString_KOR = szText; }
    void NextDay() { clock.Advance(86400); }

    struct Service : RequestBase {
        void SendToLogic(Ptr<BasePacket>) override {}
        void LocalSave() override { ++nSaves; }
        int nSaves = 0;
    };

    ManualClock clock{Global::ToUnixTime(Calendar(2026, 3, 2, 12))}; // a Monday
    InfozMgr& tables = Empty();
    Service service;
    Data data;
    UserData& my = *data._mydata;
    _PCInfo& pc = *my.pcinfo;
};
