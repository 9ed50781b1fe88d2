// The points at which units appear and between which they patrol. A template names them: below an object "PATH-7"
// stand "POS-0", "POS-1" ... and "MID-0" ...
#pragma once
#include "app/singleton.h"
#include "ref_map.h"

namespace KVR7 {

class InGamePathMgr : public Static_Singleton_GameObj<InGamePathMgr> {
public:
    static constexpr int32_t PATH_INDEX_TEAM1 = 1001, PATH_INDEX_TEAM2 = 1002; // "ALLIANCE" or "TEAM1"; "AXIS", "TEAM2"

    static void LoadPath(const std::string& szThePathName); // takes a frame for each path; then it is ready
    // Nothing before it is ready, or of a path that it does not know.
    static Transform* GetPath(int32_t nTheIdx, int32_t nTheNum); // the path's first, if it lacks this one
    static void GetPatrolPath(int32_t nTheIdx, std::vector<vec3>& lstThePatrol);

private:
    void Init() override { m_bIsReady = false; }
    void OnDestroy() override { GetWorld().routines.Stop(*this); }
    Routine Load(std::string szThePathName);
    void AddPath(int32_t nIdx, GameObject&);
    static std::pair<std::string, std::string> KindAndNumber(const Transform&); // of its name, in small letters
    using Points = RefMap<int32_t, Transform>;                                  // in the template's order
    std::map<int32_t, Points> m_dicPosz, m_dicMidz;
};
}
