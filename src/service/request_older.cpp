// What only the older game asks, and the service still answers.
#include "core/by_name.h"
#include "core/result_codes.h"
#include "core/text.h"
#include "records/account_messages.h"
#include "records/older/town.h"
#include "request.h"
#include "state/older_user_data.h"
#include "state/user_data.h"

namespace Link {

void Request::Login(const Text& strTheAppName, const Text& strTheChannelName, const Text& strTheLoginKey,
                    const Bytes& image) try {
    Ptr<_VDL_SaveFileData> save;
    // Comes first because the account it sets up is used further down: my._id() becomes the hero's
    // id.
    ReqVDLSaveDataLoad(strTheAppName, strTheChannelName, strTheLoginKey, std::nullopt, save);
    // Without an image there is no hero to restore, so the game is told to make one, and the login
    // still succeeds.
    if (image.empty()) {
        evt.OnPilotMakeReq();
        return Answer<SM_K7_Login>(ERRCODE::SUCCESS, [&](auto& msg) { msg.PCInfo = my.pcinfo; });
    }
    auto hero = _Preset::Util::FromBinary<_VDL_SaveData>(m_cipher->Decipher(image));
    if (!hero || !hero->pcinfo) throw std::runtime_error("this save holds no hero");
    // The hero takes on the login at hand, whatever account its image names.
    hero->pcinfo->szAppName = strTheAppName;
    hero->pcinfo->szChannelName = strTheChannelName;
    hero->pcinfo->szLoginKey = strTheLoginKey;
    hero->pcinfo->_id = my._id();
    // Thrown rather than returned, so that a hero who can't be played ends like an unreadable
    // image: the image is handed to OnSaveRefused and the login fails.
    if (ReqVDLSelectCharacter(hero) != ERRCODE::SUCCESS) throw std::runtime_error("this save's hero can't be played");
} catch (const std::exception& e) {
    evt.OnException(e);
    Guard([&] { evt.OnSaveRefused(strTheLoginKey, image); }); // or the next save would replace it
    Answer<SM_K7_Login>(ERRCODE::FAIL);
}

static bool IsHostAndPort(const Text& szTheServer) {
    const auto parts = Split(szTheServer, ':');
    // Wants exactly one colon, something before it and a number after it: "host:7000" passes,
    // while "host", ":7000" and "a:b:7000" don't.
    return parts.size() == 2 && !parts[0].empty() && ParseNumber<int32_t>(parts[1]);
}
void Request::ReqTownChange(const _TownInfo& town) {
    const Text& szServer = town.szServerConnInfo;
    // An empty town server stands for the address the service itself talks to. A town that names
    // no server likewise means the present one, so only the town number then tells whether the
    // player is already there.
    const std::string& szHere = my.older->szTownServer.empty() ? web.Address() : my.older->szTownServer;
    const bool bIsThisServer = szServer.empty() || szServer == szHere;
    if (bIsThisServer && town.nTownNum == my.older->nTownNum)
        return Answer<SM_K7_Req_TownChange>(ERRCODE::TOWNCHANGE_FAIL_NOWTOWN);
    // Such a request is dropped without an answer.
    if (!bIsThisServer && !IsHostAndPort(szServer)) return;
    // Set before the message goes out. Empty means that the next town is on the same server;
    // szTownServer itself isn't changed here.
    my.older->szNextTownServer = bIsThisServer ? "" : szServer;
    Send<CM_K7_Req_TownChange>([&](auto& msg) {
        msg.nTownIdx = town.nTownNum;
        msg.szChannelName = my.pcinfo->szChannelName;
        msg.szAppName = my.pcinfo->szAppName;
        msg.szLoginKey = my.pcinfo->szLoginKey;
        msg.nFormationIdx = data.formationdata.nFormationIdx;
    });
}

// Refuses each purchase and takes no cash.
ERRCODE Request::ReqVDLExpPotionCashBuy(int32_t) { return ERRCODE::FAIL; }
}
