// What the version service says: which builds may run, whether it is open, and which data files there are.
#pragma once
#include "core/enumeration.h"
#include <functional>
#include <optional>
#include <set>

namespace PatchLib {

ENUM(SERVER_STATE, SERVICE, MAINTENANCE);

struct _Server {
    std::string url, installurl; // of the files; of a new build
    int32_t limit = 0, last = 0; // the lowest build that may run; the newest patch
    SERVER_STATE state{};
    std::string maintenancetime, gameserverurl;
    int32_t gameserverport = 0;
};
struct _FileInfo {
    int32_t version = 0; // of the patch that last changed it
    std::string filename;
    int32_t size = 0;
    std::string checksum; // MD5, in small letters
};
struct _PatchInfo {
    std::optional<_Server> server;
    std::vector<_FileInfo> fileinfoz;
};

class Patch {
public:
    _PatchInfo patchInfo;
    std::function<void(const std::exception&)> fnCallbackException;
    std::function<void(const std::string&)> fnCallbackError;
    void OnException(const std::exception&) const;
    void OnError(const std::string&) const;

    // False also for a reply that names a file which must not be written, or an address that is none of the web.
    bool LoadPatchData(std::string_view szReply);

    bool IsService() const { return patchInfo.server && Server().state == SERVER_STATE::SERVICE; }
    int32_t LimitVersion() const { return Server().limit; }
    int32_t LastestVersion() const { return Server().last; }
    std::string InstallUrl() const { return Server().installurl; }
    std::string GetMaintenanceTime() const { return Server().maintenancetime; }
    std::string GetServerUrl() const { return Server().gameserverurl; }
    int32_t GetServerPort() const { return Server().gameserverport; }

    std::string GetFullUrl(const _FileInfo&) const;
    std::vector<_FileInfo> GetPatchList(int32_t nOwnVersion) const; // that changed after it
    std::set<std::string> GetPatchFileNamez(int32_t nOwnVersion) const;

private:
    _Server Server() const { return patchInfo.server.value_or(_Server()); }
};

// For res/: no way out of it, nothing hidden, and neither the save, which lies there too, nor a copy of that.
bool IsPatchFileName(std::string_view);
}
