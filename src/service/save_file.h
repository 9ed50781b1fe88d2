// The save as the service writes it: the heroes, and what must never happen twice.
#pragma once
#include "core/enums.h"
#include "records/save.h"

namespace Link {
using namespace _Preset;

// A purchase that the store has taken money for, until the hero has what was bought.
RECORD(_Receipt) {
    STORE FIELD(nStore);
    Text FIELD(szReceipt, "szReceipt", record::Secret);
    int64_t FIELD(nPilotIdx); // the hero it is for: the first who could be named to the web; 0: nobody yet
};

// A mail of the web that was opened. The web goes on offering it until it expires.
RECORD(_OpenedMail) { int64_t FIELDS(nPilotIdx, nPostIdx, nExpireUnixTime); };

RECORD(_SaveFile, _VDL_SaveFileData) {
    List<Ptr<_Receipt>> FIELD(receiptz);
    List<Text> FIELD(szCreditedOrderz);
    List<Ptr<_OpenedMail>> FIELD(openedMailz);
    int64_t FIELD(nSaveEpoch);                   // when it was written
    Dict<Text, Text> FIELD(szCouponUsez);        // not yet answered: the use's number, by "<hero> <code>"
    bool FIELD(bIsUploadHeld);                   // the second copy may hold another game (second_copy.h)
    Dict<int64_t, int64_t> FIELD(nGivenNumberz); // to heroes in mid-battle, by the number they still fight under
    List<Text> FIELD(szFormerAccountz, "szFormerAccountz", record::Secret); // whose heroes the web has yet to move here
    bool FIELD(bIsUniversal);     // its times; older games wrote what the clock on the server's wall showed
    int64_t FIELD(nServerZone);   // in seconds ahead of UTC, so that days turn there until the server has answered
    Text FIELD(szUpload);         // of the copy that is on its way to the cloud
    bool FIELD(bIsZoneUniversal); // older games wrote by how much that zone was ahead of the device's
};
void MakeUniversal(_SaveFile&); // if it is not

Ptr<_SaveFile> ReadSave(ByteView json); // throws record::Error
// The heroes in a save don't know how the player signed in. They get the login that opened it.
void SetLogin(const _VDL_SaveFileData&, const _PCInfo& login);
int64_t NumberOf(const _PCInfo& hero, const _SaveFile&); // by which the web knows him
}
