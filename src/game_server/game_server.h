// The game's web services, small enough for one player at home and for tests: saves in the cloud, rankings, the arena,
// bosses, mails, coupons, events, purchases and patches. Everything it keeps is in one SQLite file.
// docs/web_services.md tells what is asked and answered.
#pragma once
#include "core/record.h"
#include <filesystem>
#include <memory>

RECORD(ServerSettings) {
    Text FIELD(webKey, "webKey", record::Secret);     // the game's requests are signed with it; needed
    Text FIELD(storeKey, "storeKey", record::Secret); // the stores' receipts are signed with it; without it none counts
    Text FIELD(gameId);                               // "vdl"; stands in the paths
    Text FIELD(address);                              // where it listens: "127.0.0.1"
    int32_t FIELD(port);                              // 0: any free one
    Text FIELD(content);                              // file of its events, coupons, bosses and opponents; null: none
    Text FIELD(patches);                              // folder of patch files, VERSION/NAME; null: none
    int32_t FIELD(lowestBuild);                       // older games are told to update
    int32_t FIELD(lowestVersion);                     // so are running games whose newest patch is older
    Text FIELD(installAddress);                       // where they get a new one
    Text FIELD(maintenance);                          // not empty: closed, and players are told this
    ServerSettings();
};

class GameServer {
public:
    GameServer(const std::filesystem::path& database, const ServerSettings&); // std::runtime_error names what is wrong
    ~GameServer();                                                            // stops

    int32_t Start(); // answers the port, ready for requests
    void Stop();

    // For tests: what goes wrong from now on.
    enum class Fault {
        None,
        BadDigest, // patch files have other bytes than announced
        Short,     // replies break off in the middle
        NotFound,
        Broken, // replies are no JSON
        Huge,   // replies don't end
        Late,   // replies wait until the fault changes
    };
    void SetFault(Fault);
    void SetMaintenance(Text message); // as in the settings

private:
    struct Inside;
    std::unique_ptr<Inside> m_inside;
};

// The signature that makes a purchase of the built-in store count: "purchaseToken" of its receipt.
std::string SignPurchase(std::string_view storeKey, std::string_view orderId, std::string_view productId);
