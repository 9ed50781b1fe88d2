// The codes that tables, saves and messages carry as plain numbers and texts, and what can be told from them.
#pragma once
#include "enums.h"

namespace _Preset {

// The ranges of a room's wave index tell what is being played, and how far it has come:
//     100 to 199        won; 101 and 102 name the side, in PVP 100 + team
//     900 to 999        lost
//     1000 to 9999      field battle; the last two digits are the step (1 to 6) or 99 for the boss
//     100000 to 199999  dungeon, 1000 waves each
//     200000 to 299999  boss dungeon, 1000 waves each
//     301000 to 301999  PVP
namespace MISSION_WAVEIDX {
// The last two digits of a field boss's index, as in 1099, not a whole index.
constexpr int32_t BOSS = 99;
constexpr int32_t SUCCESS = 100, SUCCESS_START = 100, SUCCESS_END = 199;
// FAIL is the last number of the lost range, whereas SUCCESS is the first of the won range.
constexpr int32_t FAIL = 999, FAIL_START = 900, FAIL_END = 999;
constexpr int32_t RVR_AXIS_WIN = 101, RVR_ALLI_WIN = 102;
// Both waiting values lie inside the ranges of play: IsFieldBattleWave(9999) and IsPVP(301000) are
// true. Whoever must tell waiting from fighting has to ask Util::IsMissionWaiting or
// Util::IsPVPWaiting as well.
constexpr int32_t MISSION_WAITING = 9999, PVP_WAITING = 301000;

constexpr bool IsFieldBattleWave(int32_t n) { return n >= 1000 && n <= 9999; }
// Looks at the last two digits only, so 999, a lost battle, passes too. Ask IsFieldBattleWave
// first where the index can be of another kind.
constexpr bool IsFieldBossWave(int32_t n) { return n % 100 == 99; } // waiting (9999) counts too
constexpr int32_t GetFieldBattleStep(int32_t n) { return n % 100; }
// Step 6 is the last before the steps begin again at 1. Like the boss test it ignores the range,
// so 100006 in a dungeon would pass.
constexpr bool IsLastBattleStep(int32_t n) { return n % 100 == 6; }
// Keeps the hundreds and replaces the step: 1203 becomes 1299. A boss index stays as it is.
constexpr int32_t GetBossWaveIdx(int32_t n) { return n - n % 100 + 99; }
// One step back within the same hundred, from the first round to the last: 1204 gives 1203, and
// 1201 gives 1206. Step 0 also goes to 6. The index should hold an ordinary step, not the boss.
constexpr int32_t GetFieldBeforeWaveIdx(int32_t n) { return n / 100 * 100 + (n % 100 < 2 ? 6 : n % 100 - 1); }
// One step on within the same hundred: 1203 gives 1204, and 1206 gives 1201, because 6 % 6 + 1 is
// 1. It never leads to the boss; GetBossWaveIdx does that.
constexpr int32_t GetFieldNextWaveIdx(int32_t n) { return n / 100 * 100 + n % 100 % 6 + 1; }

constexpr bool IsDungeonWave(int32_t n) { return n >= 100000 && n <= 199999; }
// Drops the leading digit and then the wave: 103025 becomes 3025 and then 3. The range is not
// checked, and 203025 gives 3 as well, so ask IsDungeonWave first.
constexpr int32_t GetDungeonIdx(int32_t n) { return n % 100000 / 1000; }
// The reverse of GetDungeonIdx for dungeons 0 to 99: 3 gives 103000. Number 100 would give 200000,
// which already belongs to the boss dungeons.
constexpr int32_t GetDungeonStartWaveIdx(int32_t nDungeon) { return 100000 + 1000 * nDungeon; }

constexpr bool IsBossDungeonWave(int32_t n) { return n >= 200000 && n <= 299999; }
// The same arithmetic as for dungeons: 204010 gives 4. Only the range check tells the two kinds
// apart.
constexpr int32_t GetBossDungeonIdx(int32_t n) { return n % 100000 / 1000; }
constexpr int32_t GetBossDungeonStartWaveIdx(int32_t nBossDungeon) { return 200000 + 1000 * nBossDungeon; }
// The range is tested along with the number, since an ordinary dungeon wave such as 102000 also
// yields 2. This one covers 202000 to 202999, and the next two the thousands that follow.
constexpr bool IsTimeBossDungeon(int32_t n) { return IsBossDungeonWave(n) && GetBossDungeonIdx(n) == 2; }
constexpr bool IsWorldBossDungeon(int32_t n) { return IsBossDungeonWave(n) && GetBossDungeonIdx(n) == 3; }
constexpr bool IsDragonRaid(int32_t n) { return IsBossDungeonWave(n) && GetBossDungeonIdx(n) == 4; }

constexpr bool IsPVP(int32_t n) { return n >= 301000 && n <= 301999; }
}

namespace MAX {
constexpr int32_t ITEM_SUBOPT_CNT = 4;
constexpr int32_t FORMATION_MEMBER = 4;
constexpr int32_t TOWNUSER = 50;
constexpr int32_t RVR_TEAM_USER = 5;
constexpr int32_t PVP_TEAM_USER = 5;
constexpr int32_t MERCENARY_SKILL_CNT = 3;
constexpr int32_t MERCENARY_SLOT_CNT = 3;
}

// Type codes of the airplane items.
namespace ITEM_TYPE {
// Codes are compared as whole texts. A shared beginning proves little: decals, medals and
// tacticians all start with "01-00".
constexpr std::string_view GUN = "00-00-00";
constexpr std::string_view CANNON = "00-00-01";
constexpr std::string_view HEAVYCANNON = "00-00-02";
constexpr std::string_view HEAVYCANNONBULLET = "00-00-03";
constexpr std::string_view ROCKET = "00-00-04";
constexpr std::string_view MISSILE = "00-00-05";
constexpr std::string_view AIRMINE = "00-00-06";
constexpr std::string_view BOMB = "00-00-07";
constexpr std::string_view TORPEDO = "00-00-08";
constexpr std::string_view ARMOR = "00-01-00";
constexpr std::string_view PROPELLER = "00-01-01";
constexpr std::string_view ENGINE = "00-01-02";
constexpr std::string_view DECAL = "01-00-00";
constexpr std::string_view DECAL_NATION = "01-00-05";
constexpr std::string_view DECAL_NOSE = "01-00-06";
// From here on the codes have no row in Util::GetEquipPos, which answers UNKNOWN for them.
constexpr std::string_view TACTICIAN = "01-00-04";
constexpr std::string_view SPECIAL = "01-00-03";
constexpr std::string_view MEDAL = "01-00-02";
constexpr std::string_view COLLISION = "99-99-99";
}

// Type codes of the hero's items.
namespace VDL_ITEM_TYPE {
constexpr std::string_view WEAPON01 = "VD-00-11";
constexpr std::string_view WEAPON02 = "VD-00-12";
constexpr std::string_view HELMET = "VD-01-13";
constexpr std::string_view BODYARMOR = "VD-01-14";
constexpr std::string_view GLOVES = "VD-01-15";
constexpr std::string_view BOOTS = "VD-01-16";
constexpr std::string_view NECKLESS = "VD-02-17";
constexpr std::string_view RING = "VD-02-18";
// Numbered among the armor codes "VD-01", though it stands after the ring.
constexpr std::string_view BELT = "VD-01-19";
constexpr std::string_view HEALSTONE = "VD-02-20"; // worn by nobody
constexpr std::string_view MERCENARY = "VD-03-21";
constexpr std::string_view MATERIAL = "VD-09-99";

// What a hero can wear, and where. Upgrading everything goes in this order.
struct Position {
    std::string_view code;
    VDL_ITEM_BIT bit;
    ITEM_EQUIPPOS pos;
};
// Both lookups take the first row with the code, so a code should stand here once. A new wearable
// type needs a row, or IsEquipItem denies it; a changed order changes the order of upgrades.
constexpr Position posz[] = {
    {WEAPON01, VDL_ITEM_BIT::WEAPON01, ITEM_EQUIPPOS::WEAPON01},
    {NECKLESS, VDL_ITEM_BIT::NECKLESS, ITEM_EQUIPPOS::NECKLESS},
    {RING, VDL_ITEM_BIT::RING, ITEM_EQUIPPOS::RING},
    {WEAPON02, VDL_ITEM_BIT::WEAPON02, ITEM_EQUIPPOS::WEAPON02},
    {HELMET, VDL_ITEM_BIT::HELMET, ITEM_EQUIPPOS::HELMET},
    {BODYARMOR, VDL_ITEM_BIT::BODYARMOR, ITEM_EQUIPPOS::BODYARMOR},
    {GLOVES, VDL_ITEM_BIT::GLOVES, ITEM_EQUIPPOS::GLOVES},
    {BOOTS, VDL_ITEM_BIT::BOOTS, ITEM_EQUIPPOS::BOOTS},
    {BELT, VDL_ITEM_BIT::BELT, ITEM_EQUIPPOS::BELT},
};

VDL_ITEM_BIT ToBit(std::string_view code);       // NONE for what can't be worn
ITEM_EQUIPPOS ToEquipPos(std::string_view code); // NOT_EQUIPPED for what can't be worn
// Being wearable means having a row in posz with a bit other than NONE. Heal stones, mercenaries
// and materials have no row.
inline bool IsEquipItem(std::string_view code) { return ToBit(code) != VDL_ITEM_BIT::NONE; }
inline bool IsWeaponItem(std::string_view code) { return code == WEAPON01 || code == WEAPON02; }
// Whatever can be worn and is no weapon, so the necklace and the ring count as armor here, along
// with helmet and belt.
inline bool IsArmorItem(std::string_view code) { return IsEquipItem(code) && !IsWeaponItem(code); }
inline bool IsMaterialItem(std::string_view code) { return code == MATERIAL; }
// There is no hero code for this kind; the airplane items' code serves both.
inline bool IsSpecialItem(std::string_view code) { return code == ITEM_TYPE::SPECIAL; }
}

// Quests of the older game.
namespace QUEST_TYPE {
constexpr int32_t PLAY = 1, KILL = 2, ITEM_COLLECT = 10, ITEM_BUY = 11, ITEM_UPGRADE = 12, PLANE_TREE = 20,
                  BALLON_DONATION = 30;
}

namespace GACHAITEM_TYPE {
// The numbers have gaps and are carried in data, so a new kind needs a free number and the old
// ones must stay.
constexpr int32_t ITEM = 0, AIRPLANE = 1, GHEM = 2, CASH = 3, MERCENARY = 21, GUARDIAN = 32;

constexpr bool IsItem(int32_t n) { return n == ITEM; }
constexpr bool IsAirplane(int32_t n) { return n == AIRPLANE; }
constexpr bool IsMercenary(int32_t n) { return n == MERCENARY; }
constexpr bool IsGuardian(int32_t n) { return n == GUARDIAN; }
}

// Bits of an airplane's class.
namespace PLANE_CLASS {
// Each kind has a bit of its own, and the group names are masks: SHIPS is 1024 + 512 + 256 = 1792,
// FIGHTER 192, BOMBER 56 and AWACS 6.
constexpr int32_t BUILDING = 8192, ANTI_AIRCRAFT_GUN = 4096, TANK = 2048;
constexpr int32_t SHIP_SUBMARINE = 1024, SHIP_TRANSPORT = 512, SHIP_BATTLESHIP = 256;
constexpr int32_t SHIPS = SHIP_SUBMARINE | SHIP_TRANSPORT | SHIP_BATTLESHIP;
constexpr int32_t FIGHTER_SPEED = 128, FIGHTER_ATTACK = 64, FIGHTER = FIGHTER_SPEED | FIGHTER_ATTACK;
constexpr int32_t BOMBER_HEAVY = 32, BOMBER_DIVE = 16, BOMBER_TORPEDO = 8;
constexpr int32_t BOMBER = BOMBER_HEAVY | BOMBER_DIVE | BOMBER_TORPEDO;
constexpr int32_t AWACS_HEAL = 4, AWACS_ATTACK = 2, AWACS = AWACS_HEAL | AWACS_ATTACK;

// One common bit is enough. A class of 144, which is 128 + 16, is both fighter and bomber, and 0
// is nothing at all. Compare with the single bit where the exact kind matters.
constexpr bool isFighter(int32_t n) { return n & FIGHTER; }
constexpr bool isBomber(int32_t n) { return n & BOMBER; }
constexpr bool isAWACS(int32_t n) { return n & AWACS; }
constexpr bool isShip(int32_t n) { return n & SHIPS; }
constexpr bool isVehicle(int32_t n) { return n & TANK; }
// Anti-aircraft guns count as buildings, not as vehicles.
constexpr bool isBuilding(int32_t n) { return n & (BUILDING | ANTI_AIRCRAFT_GUN); }
}

// The names under which the lobby's red dots are kept.
namespace UINOTI {
constexpr std::string_view QUEST = "quest";
constexpr std::string_view QUEST_PUB = "quest_pub";
constexpr std::string_view QUEST_HEADQUARTERS = "quest_headquarters";
constexpr std::string_view QUEST_PUBMASTER = "quest_pubmaster";
constexpr std::string_view QUEST_PUBSINGER = "quest_pubsinger";
constexpr std::string_view QUEST_PUBOFFICER = "quest_pubofficer";
constexpr std::string_view QUEST_COMMANDER = "quest_commander";
constexpr std::string_view QUEST_OFFICER = "quest_officer";
constexpr std::string_view RVR = "rvr";
constexpr std::string_view FLEET = "fleet";
constexpr std::string_view FLEET_SUPPLY = "fleet_supply";
constexpr std::string_view FLEET_SUPPLY_VIP = "fleet_supply_vip";
constexpr std::string_view POSTBOX = "postbox";
constexpr std::string_view EVENT = "event";
}

// Why an item came or went, as the item log tells it.
namespace ITEM_LOG_TYPE {
// clang-format off
#define TEXT_(name) constexpr std::string_view name = #name;
// The macro makes the text from the name, so renaming a constant changes what the log holds.
// Constants whose text differs from their name are written out after the macro is gone.
TEXT_(PELKO_MAIL_GET) TEXT_(DEFAULT_PLANE) TEXT_(DEFAULT_SKILL) TEXT_(DEFAULT_ITEM) TEXT_(FUEL_ADD)
TEXT_(MEMBERSHIP_REWARD) TEXT_(DAILY_FUEL_SUPPLY) TEXT_(ITEM_OPEN) TEXT_(ITEM_UPGRADE) TEXT_(ITEM_COMBINE)
TEXT_(UPGRADE_SUCCESS) TEXT_(UPGRADE_FAIL) TEXT_(BUILDUP_SUCCESS) TEXT_(BUILDUP_FAIL) TEXT_(ITEM_USE)
TEXT_(PLANEREMODEL) TEXT_(PLANEREMODEL_SUCCESS) TEXT_(PLANEREMODEL_FAIL) TEXT_(PLANE_TREE_MAKE) TEXT_(PLANE_ITEM_ADD)
TEXT_(TACTICAIN_ADD) TEXT_(TACTICAIN_OPEN) TEXT_(TACTICAIN_UPGRADE) TEXT_(ITEM_ADD) TEXT_(MEDAL_ADD) TEXT_(MEDAL_RECV)
TEXT_(CASH_USE) TEXT_(CASH_ADD) TEXT_(SKILLPOINT_USE) TEXT_(SKILLPOINT_ADD) TEXT_(TECHPOINT_USE) TEXT_(TECHPOINT_ADD)
TEXT_(MEMBERSHIP_ADD) TEXT_(SKILL_ADD) TEXT_(SKILL_UPGRADE_SUCCESS) TEXT_(SKILL_UPGRADE_FAIL)
TEXT_(PLANEREMODEL_RESET) TEXT_(PLANEREMODEL_RESET_SUCCESS) TEXT_(PLANEREMODEL_RESET_FAIL) TEXT_(GACHA_BUY)
TEXT_(SHOP_BUY) TEXT_(SHOP_BUY_ITEM) TEXT_(SHOP_BUY_PACKAGE) TEXT_(SHOP_BUY_GACHA) TEXT_(SHOP_BUY_BLACKMARKET)
TEXT_(CHEAT) TEXT_(IAP_GHEM_BUY) TEXT_(IAP_BUY) TEXT_(IAP_BUY_ERROR) TEXT_(HEADQUARTERS_UPGRADE)
TEXT_(HEADQUARTERS_REWARD) TEXT_(QUEST_REWARD) TEXT_(QUEST_SLOT_EXTEND) TEXT_(NICKNAME_CHANGE) TEXT_(SKILL_INIT)
TEXT_(SKILLPOINT_REFUND) TEXT_(PLANE_TREE_INIT) TEXT_(TECHPOINT_REFUND) TEXT_(ITEM_SELL) TEXT_(GHEM_REFUND)
TEXT_(GHEM_ADD) TEXT_(GHEM_USE) TEXT_(EXP_ADD) TEXT_(INVENTORY_ADD) TEXT_(PREMIUMAUTO_ADD) TEXT_(DROP_ITEM)
TEXT_(REWARD_ITEM) TEXT_(POSTBOX_RECV) TEXT_(POSTBOX_OPEN) TEXT_(POSTBOX_OPEN_ALL) TEXT_(GIFT_SEND) TEXT_(GIFT_RECV)
TEXT_(ITEM_SUBOPT_RENEW_ALL) TEXT_(ITEM_SUBOPT_RENEW_SLOT) TEXT_(ITEM_SUBOPT_UPGRADE) TEXT_(GLORYBALLON_DONATION)
TEXT_(GLORYBALLONDONATION_GHEM) TEXT_(ATTEND_EVENT_REWARD) TEXT_(ATTEND_EVENT_ENDREWARD) TEXT_(EXCHANGE_EVENT_REWARD)
TEXT_(FLEET_MONTHLY_FEE) TEXT_(FLEET_SUPPLY_RECV) TEXT_(FLEET_MAKE) TEXT_(COUNTRY_CODE_CHANGE) TEXT_(LEVEL_UP)
TEXT_(BATTLE_REWARD) TEXT_(PILOT_MAKE) TEXT_(USERSHOP_BUY) TEXT_(USERSHOP_SELL) TEXT_(ITEM_TRADE_RECV)
TEXT_(ITEM_TRADE_SEND) TEXT_(COUPON_USE) TEXT_(PELKO_COUPON_USE) TEXT_(STAYCONNECT_REWARD) TEXT_(IDLE_REWARD)
TEXT_(HOTTIME_REWARD) TEXT_(MOVIEAD_REWARD) TEXT_(LNKSHARE_REWARD) TEXT_(ACCOUNT_LINK) TEXT_(FUEL_TIME_CHARGE)
#undef TEXT_
constexpr std::string_view DEFAULT_TACTICAIN = "DEFAULT_TACTICIAN";
constexpr std::string_view SKILL_UPGRADE = "SKILL_UPGRADRE";
// clang-format on
}

namespace Util {
constexpr bool IsMissionWaiting(int32_t nWaveIdx) { return nWaveIdx == MISSION_WAVEIDX::MISSION_WAITING; }
constexpr bool IsPVPWaiting(int32_t nWaveIdx) { return nWaveIdx == MISSION_WAVEIDX::PVP_WAITING; }
constexpr bool IsBossWaveIdx(int32_t nWaveIdx) { return nWaveIdx == MISSION_WAVEIDX::BOSS; }
// Covers the victories of a side or a team too: 101 and 102 lie within 100 to 199.
constexpr bool IsSuccessWaveIdx(int32_t nWaveIdx) {
    return nWaveIdx >= MISSION_WAVEIDX::SUCCESS_START && nWaveIdx <= MISSION_WAVEIDX::SUCCESS_END;
}
constexpr bool IsFailWaveIdx(int32_t nWaveIdx) {
    return nWaveIdx >= MISSION_WAVEIDX::FAIL_START && nWaveIdx <= MISSION_WAVEIDX::FAIL_END;
}
// True for 100 to 199 and 900 to 999. The numbers between, 200 to 899, count as neither won nor
// lost.
constexpr bool IsEndWaveIdx(int32_t nWaveIdx) { return IsSuccessWaveIdx(nWaveIdx) || IsFailWaveIdx(nWaveIdx); }
constexpr bool IsAxisWinWaveIdx(int32_t nWaveIdx) { return nWaveIdx == MISSION_WAVEIDX::RVR_AXIS_WIN; }
constexpr bool IsAlliWinWaveIdx(int32_t nWaveIdx) { return nWaveIdx == MISSION_WAVEIDX::RVR_ALLI_WIN; }
// Team 1 wins with 101, the same number as RVR_AXIS_WIN. The index alone doesn't tell the two
// modes apart, so the caller must know which one was played.
constexpr bool IsPVPWinWaveIdx(int32_t nTeam, int32_t nWaveIdx) { return nWaveIdx == nTeam + 100; }

// Hero codes such as "VD-01-13" are not in its table; VDL_ITEM_TYPE::ToEquipPos is for those.
ITEM_EQUIPPOS GetEquipPos(std::string_view code); // of an airplane item's type code; otherwise UNKNOWN
// Wearable is asked first because ToEquipPos gives NOT_EQUIPPED for other items; without that, a
// heal stone would seem to fit the place NOT_EQUIPPED.
inline bool IsCheckEquipTypeEquipPos(std::string_view code, ITEM_EQUIPPOS pos) {
    return VDL_ITEM_TYPE::IsEquipItem(code) && VDL_ITEM_TYPE::ToEquipPos(code) == pos;
}
VDL_CHARACTER_CLASS GetCharacterInfoIdx2Class(int32_t nTheInfoIdx); // of a hero's row: 41, 42 or 43
int32_t ItemStart2Grade(std::string_view stars);                    // 4, "5s" and 6 stars are grades 4, 6 and 7
}
}
