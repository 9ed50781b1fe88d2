/*
 * Gives an object its template's widgets, binds the script's fields to them, and starts Initialize
 * a frame later. The routines belong to the script, so OnDestroy can stop them together.
 */
#include "script_matching.h"
#include "resource_mgr.h"

namespace KVR7 {

void ScriptMatching::Awake() {
    auto& object = GetGameObject();
    if (object.Get<ScriptMatching>() == this) // a second script finds the widgets there
        Guard(object.name, [&] { ResourceMgr::ApplyUIInfoz(object); });
    // Has to follow the widgets, as fields may refer to them.
    BindFields(object);
    StartRoutine(DoInit(), "Initialize_" + object.name);
}
Routine ScriptMatching::DoInit() {
    co_await NextFrame();
    co_await Initialize();
}
void ScriptMatching::OnDestroy() { GetWorld().routines.Stop(*this); }

void ScriptMatching::Restart(const std::string& szTag, Routine routine) {
    StopRoutine(szTag);
    StartRoutine(std::move(routine), szTag);
}
void ScriptMatching::StopRoutine(std::string_view szTag) { GetWorld().routines.Stop(*this, szTag); }
}
