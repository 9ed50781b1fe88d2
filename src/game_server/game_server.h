// The game's web services, small enough for one player at home and for tests: saves in the cloud, rankings, the arena,
// bosses, mails, coupons, events, purchases and patches. Everything it keeps is in one SQLite file.
#pragma once
#include "core/record.h"
#include <filesystem>
#include <memory>

RECORD(ServerSettings) {
    Text FIELD(webKey, "webKey", record::Secret);     // the game's requests are signed with it
    Text FIELD(storeKey, "storeKey", record::Secret); // the stores' receipts are signed with it; without it none counts
    Text FIELD(gameId);                               // "vdl"; stands in the paths
    Text FIELD(address);                              // where it listens: "127.0.0.1"
    int32_t FIELD(port);                              // 0: any free one
    Text FIELD(content);                              // folder of its events, coupons and opponents; null: none
    Text FIELD(patches);                              // folder of patch files: VERSION/NAME; null: none
    int32_t FIELD(lowestBuild);                       // the patch service refuses older games
    Text FIELD(installAddress);                       // where they get a new one
    Text FIELD(maintenance);                          // not empty: closed, and players are told this
    ServerSettings();
};

class GameServer {
public:
    explicit GameServer(const std::filesystem::path& database,
                        const ServerSettings& = {}); // throws what names the fault
    ~GameServer();                                   // stops
    int32_t Start();                                 // answers the port, ready for requests
    void Stop();
    void Wait(); // until somebody stops it

    // For tests: what goes wrong from now on.
    enum class Fault {
        None,
        BadDigest,   // patch files have other bytes than announced
        Short,       // half of each body, then the connection ends
        NotFound,    // 404 for everything
        Broken,      // bodies that are not JSON
        Huge,        // bodies that don't end
        Late,        // no reply before the fault changes
        Maintenance, // as in the settings
    };
    void SetFault(Fault);

private:
    struct Inside;
    std::unique_ptr<Inside> m_inside;
};

// The signature that makes a purchase of the built-in store count: "purchaseToken" of its receipt.
std::string SignPurchase(std::string_view storeKey, std::string_view orderId, std::string_view productId);
