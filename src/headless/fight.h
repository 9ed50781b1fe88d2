// The fight as the units of the screen would report it: who stands where, who strikes, how often and how far. All fight
// by themselves, and the battle room decides what a blow does. Places are those of the maps, seen from above.
#pragma once
#include "core/codes.h"
#include "core/message.h"
#include <complex>

namespace _Preset {
struct _HitInfo;
struct _MissionMakeObj;
struct _MissionObjKey;
}
namespace Link {
class Request;
class UserData;
}

namespace headless {
using namespace _Preset;

class Fight {
public:
    Fight(Link::Request& theReq, Link::UserData& theMy) : req(theReq), my(theMy) {}
    void Hear(const Ptr<BasePacket>&); // what the service tells; it counts from the next frame on
    void Frame(int64_t nNow);          // a tenth of a second; times are in milliseconds

private:
    using Place = std::complex<float>;
    struct Unit {
        Place at;
        int64_t nPauseEnd = 0, nNextAttack = 0;
    };
    struct Monster : Unit {
        Ptr<_MissionMakeObj> key;
    };
    struct Strike { // on its way
        int64_t nTime;
        Ptr<_MissionObjKey> from;
        ITEM_EQUIPPOS nWith;
        Place at; // everybody within reach of it is hit
        float fReach;
    };
    struct Gauge { // of a skill
        int32_t nSkillInfoIdx = 0;
        int64_t nFull = 0;
    };

    void Apply(const BasePacket&);
    int64_t After(int64_t nMilliSec) const;
    void PlaceMercenaries();
    void MoveHero();
    void MoveMercenary(Unit&, ITEM_EQUIPPOS, int32_t nTheInfoIdx);
    void MoveMonster(Monster&);
    bool MayAttack(Unit&, int64_t nCadence) const;
    void Attack(const Ptr<_MissionObjKey>& from, ITEM_EQUIPPOS nWith, int32_t nTheUnitIdx, const Place&, float fReach);
    void UseGuardian();
    bool UseSkill();
    void StartSkill(ITEM_EQUIPPOS, int32_t nTheSkillInfoIdx);
    void Land(const Strike&);
    const Monster* Nearest(const Place&, const Monster* last = nullptr) const; // `last` only if there is no one else

    Link::Request& req;
    Link::UserData& my;
    std::vector<Ptr<BasePacket>> m_heard;
    int64_t m_nNow = 0;
    Ptr<_MissionObjKey> m_me;
    Unit m_hero;
    const Monster* m_pTarget = nullptr; // the hero's, in this frame
    std::array<Unit, 3> m_mercenaries;
    std::vector<Monster> m_monsters;
    std::vector<Strike> m_strikes;
    std::array<Gauge, 4> m_gauges;
    int64_t m_nGuardianFull = 0;
    List<Ptr<_HitInfo>> m_hits; // of this frame
};
}
