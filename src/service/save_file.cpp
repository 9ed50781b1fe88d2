#include "save_file.h"
#include "core/clock.h"
#include "core/record_tables.h"

namespace Link {
RECORD_TABLES(_Receipt, _OpenedMail, _SaveFile);

// The server was at home, so its zone is ours. What came from it is universal already: the first day of a hero who has his
// number, and its mails.
void MakeUniversal(_SaveFile& save) {
    if (!std::exchange(save.bIsZoneUniversal, true)) save.nServerZone += Clock::ZoneSec(Clock::Utc().seconds);
    if (std::exchange(save.bIsUniversal, true)) return;
    auto shift = [](auto&... times) { ((times -= times ? Clock::ZoneSec(times) : 0), ...); };
    shift(save.nSaveEpoch);
    for (auto& slot : save.saveSlotz) {
        auto& pc = *slot->pcinfo;
        shift(pc.nMembershipExpireEpoch, pc.nLastMembershipSupplyEpoch, pc.nForgingChargeStartEpoch,
              pc.nSpecialSkillAutoEndEpoch);
        if (pc.nPilotIdx < 1) shift(pc.nRegEpoch);
        for (auto* dungeonz : {&slot->dungeonPlayData, &slot->bossDungeonPlayDataz})
            for (auto& [nIdx, dungeon] : *dungeonz)
                shift(dungeon->nLastChargeEpoch, dungeon->nLastPlayEpoch, dungeon->nLastBuyTicketEpoch);
        if (auto& p = slot->timeRewardData) shift(p->nLastRecvEpoch);
        if (auto& p = slot->pvpSaveData) shift(p->nFreeTicketLastChargeEpoch);
        if (auto& p = slot->movieAdRewardStep) shift(p->nLastRecvEpoch);
        if (auto& p = slot->potionSaveData) shift(p->nExpPotionEndEpoch, p->nAtkBuffPotionEndEpoch);
        if (auto& p = slot->postSaveData)
            for (auto& post : p->postDataz)
                if (!post->isFromServer()) shift(post->nRecvUnixTime, post->nExpireUnixTime);
    }
}
}
