/*
 * Runs a whole game in steps of a tenth of a second of its own clock. The constructor seeds
 * chance, starts the service, signs a hero in, then builds the fight and the player on the
 * service's data and sends the hero into battle. Each frame moves the clock, the fight and the
 * service in this order, and now and then lets the player look. What the service tells comes back
 * through the handlers, which only keep it for Frame to use.
 */
#include "game.h"
#include "core/dice.h"
#include "core/files.h"
#include "core/record_tables.h"
#include "core/util.h"
#include "records/battle_room_messages.h"
#include "records/hero_messages.h"
#include "state/user_data.h"
#include "tables/infoz_mgr.h"
#include "tables/missions.h"

namespace headless {

RECORD_TABLES(Report);

// kLook has to be a multiple of kFrame, or the remainder in Frame would seldom be 0. Here a look
// comes with every 200th frame.
static constexpr int64_t kFrame = 100, kLook = 20'000; // milliseconds; from one look of the player to the next
static constexpr int64_t kFirstDay = 1'704'110'400;    // new games begin on the first of January 2024, at noon
static constexpr const char *kLogin = "headless", *kHeroName = "Wick";

Game::Game(const Settings& settings) : clock(kFirstDay), m_save(settings.save) {
    // Chance is seeded before the service exists, so that whatever it draws while it starts
    // follows the seed too.
    Dice::SeedAll(settings.nSeed);
    Link::ServiceSettings serviceSettings;
    serviceSettings.saveSeconds = settings.saveSeconds;
    service.emplace(*this, serviceSettings);
    SignIn(settings);
    fight.emplace(service->req, my());
    player.emplace(service->req, service->data);
    StartBattle();
}

void Game::SignIn(const Settings& settings) {
    auto image = m_save.empty() ? std::nullopt : ReadFile(m_save);
    Ptr<_VDL_SaveFileData> save;
    try {
        service->req.ReqVDLSaveDataLoad("", "", kLogin, image, save);
    } catch (const std::exception& e) { throw std::runtime_error(m_save.string() + ": " + e.what()); }
    // The clock only goes forward: a save made an hour after kFirstDay moves it by 3600 seconds,
    // an older one by 0.
    clock.Advance(static_cast<double>(std::max<int64_t>(Cast<Link::_SaveFile>(save)->nSaveEpoch - kFirstDay, 0)));

    // The first slot that fits both wishes is taken. With no name and no class asked, that is
    // simply the first one.
    for (auto& slot : save->saveSlotz)
        if ((settings.szName.empty() || slot->pcinfo->szNickName == settings.szName)
            && (!settings.nClass || Make<_MissionPCInfo>(*slot->pcinfo)->GetCharacterClass() == *settings.nClass)) {
            service->req.ReqVDLSelectCharacter(slot);
            return;
        }
    auto result = service->req.ReqVDLMakeCharacter(settings.szName.empty() ? kHeroName : settings.szName,
                                                   Int(settings.nClass.value_or(VDL_CHARACTER_CLASS::WARRIOR)));
    if (result != ERRCODE::SUCCESS) throw std::runtime_error("no hero can be made: " + std::string(EnumName(result)));
}

void Game::StartBattle() {
    auto& req = service->req;
    req.Send<CM_K7_Req_MissionStart>([](auto& msg) {
        msg.szClassifiedMissionIdx = "Mission-01-00-00-0001";
        msg.bIsSoloPlay = true;
    });
    // The id is read from the user data when the message is made, so the start has to be sent
    // before.
    req.Send<CM_K7_Req_MissionJoin>([&](auto& msg) { msg._id = my().lastest_mission_id; });
    req.Send<CM_K7_Req_MissionReady>([&](auto& msg) { msg._id = my().lastest_mission_id; });
}

void Game::Frame() {
    clock.Advance(kFrame / 1000.0);
    m_nTime += kFrame;
    fight->Frame(m_nTime);
    service->OnTimer();
    if (m_nTime % kLook == 0) player->Look();

    bool bIsDead = my().missionpcinfo->isDie();
    // Counts the change from alive to dead, so a hero who lies there for 30 frames has died once.
    m_nDeaths += bIsDead && !m_bWasDead;
    m_bWasDead = bIsDead;
    // The clear of the boss only notes the stage; the report waits for the change of stage. A
    // change without a clear before it is forgotten here and reports nothing.
    if (!std::exchange(m_bIsNextStage, false) || !m_nPassed) return;
    if (OnStage) OnStage(MakeReport(m_nPassed));
    m_nPassed = m_nDeaths = 0;
}

Report Game::MakeReport(int32_t nTheStage) {
    Report report;
    report.stage = nTheStage;
    report.time = nPlayedSec();
    report.level = my().nLevel();
    report.power = my().GetVDLTotalPower();
    report.exp = my().pcinfo->nExp;
    report.ghem = my().nGhem();
    report.items = my().nInventoryUseCnt();
    report.deaths = m_nDeaths;
    return report;
}

// -- What the service tells

void Game::OnRecvUnhandledMsg(const Ptr<_PacketBox>& box) {
    if (auto* clear = As<SM_VD_Msg_BattleStageBossClear>(box->packet.get())) m_nPassed = clear->nClearBattleStage;
    if (As<SM_VD_Msg_BattleStageChange>(box->packet.get())) m_bIsNextStage = true;
    // The service can already tell something during the sign-in, when there is no fight yet.
    if (fight) fight->Hear(box->packet);
}

void Game::OnLocalSave(const Text&, const Bytes& image) {
    if (!m_save.empty()) WriteFile(m_save, image);
}

// Nobody is there to play on after a fault, and what the disk has stays as it is.
void Game::OnException(const std::exception& e) { throw std::runtime_error(e.what()); }
}
