// What somebody taps who looks at the game now and then: wears what is better, raises what can be paid, takes the
// gifts, plays the dungeons, calls the boss again. Only with requests and questions that screens have, too.
#pragma once
#include "core/enums.h"

namespace InfozLib {
struct ShopListInfo;
}
namespace Link {
class Data;
class Request;
class UserData;
}

namespace headless {
using namespace _Preset;

class Player {
public:
    Player(Link::Request&, Link::Data&);
    void Look(); // and do what there is to do

private:
    void TakeGifts();
    void Equip();
    void Raise();
    void ChooseSkills();
    void LeadMercenaries();
    bool IsWanted(const InfozLib::ShopListInfo&) const;
    void Shop();
    void GoOn();

    Link::Request& req;
    Link::Data& data;
    Link::UserData& my;
    int64_t m_nLastTry[2] = {}; // to beat a boss that had won; the second one: in full strength
};
}
