/*
 * Brings a save of any age into the shape the service works with. ReadSave parses it, removes what
 * is null and then converts its times; the order counts, as MakeUniversal follows each slot and
 * its pcinfo unchecked. SetLogin and NumberOf work on a save that has been through this.
 */
#include "save_file.h"
#include "core/clock.h"
#include "core/record_forms.h"
#include "core/record_tables.h"

namespace Link {
RECORD_TABLES(_Receipt, _OpenedMail, _SaveFile);

// The server was at home, so its zone is ours. What came from it is universal already: the first day of a hero who has his
// number, and its mails.
void MakeUniversal(_SaveFile& save) {
    // The exchange tests and sets the flag in one step, so a second call adds nothing. On a device
    // nine hours ahead of UTC, a stored 0 becomes 32400.
    if (!std::exchange(save.bIsZoneUniversal, true)) save.nServerZone += Clock::ZoneSec(Clock::Utc().seconds);
    if (std::exchange(save.bIsUniversal, true)) return;
    // Zero means no time and stays zero. Nine hours ahead of UTC, 40000 becomes 7600.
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

Ptr<_SaveFile> ReadSave(ByteView json) {
    auto save = record::FromJson<_SaveFile>(json.text());
    if (save->saveSlotz.isNull()) save->saveSlotz.clear();
    record::DropNulls(record::InfoOf<_SaveFile>(), *save);
    // SetLogin too relies on every slot having its pcinfo.
    EraseIf(save->saveSlotz, [](auto& slot) { return !slot->pcinfo; });
    MakeUniversal(*save);
    return save;
}

void SetLogin(const _VDL_SaveFileData& save, const _PCInfo& login) {
    for (auto& slot : save.saveSlotz) {
        slot->pcinfo->szAppName = login.szAppName;
        slot->pcinfo->szChannelName = login.szChannelName;
        slot->pcinfo->szLoginKey = login.szLoginKey;
        slot->pcinfo->_id = login._id;
    }
}

// With an entry from 5 to 812, hero 5 is known as 812; without one he stays 5.
int64_t NumberOf(const _PCInfo& hero, const _SaveFile& save) {
    return save.nGivenNumberz.contains(hero.nPilotIdx) ? save.nGivenNumberz.get(hero.nPilotIdx) : hero.nPilotIdx;
}
}
