// What the service must know of the world around it: addresses, keys, habits. Nothing secret is built in.
#pragma once
#include "core/record.h"
#include <filesystem>

namespace Link {

RECORD(ServiceSettings) {
    Text FIELD(webAddress); // of the game's web services, "https://host:port"
    // Without an address the game runs them itself, if it has a folder for what they keep. What they give out is in a
    // file, which lies beside the game's packs as server.json.
    Text FIELDS(homeFolder, homeContent);
    Text FIELD(webKey, "webKey", record::Secret); // requests are signed with it
    // The store at home signs its receipts with it.
    Text FIELD(storeKey, "storeKey", record::Secret);
    Text FIELD(gameId);                                       // "vdl"; stands in the paths of the web services
    float FIELD(webSeconds);                                  // how long a web call may take: 10
    Text FIELD(saveKeyStart, "saveKeyStart", record::Secret); // the save's password is the login key between these two
    Text FIELD(saveKeyEnd, "saveKeyEnd", record::Secret);
    int32_t FIELD(saveSeconds); // between two saves: 10
    Text FIELD(logAddress);     // takes crash reports, "https://host/path"; null: none
    bool FIELD(bSendLogs);      // the player agrees to send them
    bool FIELD(bDeveloper);     // the developers' words in the chat act
    Text FIELD(patchAddress);   // of the version script; null: the game plays with the packs that it brings
    // Pages that windows link to. A link without an address is not shown.
    Text FIELDS(policyAddress, moreGamesAddress, shareAddress, supportAddress);
    bool bHasNewHome = false; // the services at home have just begun anew, as what they kept was damaged
    // They can't start, as the game may not write in their folder. A receipt from then might never count.
    bool bIsHomeClosed = false;
    ServiceSettings();
};

// From a JSON file; what it leaves out stays as above. Without the file all of it does. A broken one is an error.
ServiceSettings ReadSettings(const std::filesystem::path&);
}
