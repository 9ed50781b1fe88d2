/*
 * Creates the managers in Awake, then runs one routine that waits for patches, tables, resources
 * and windows in turn before it hands over to GameMgr. Each part goes through WaitFor, which
 * begins it, polls it once a frame and turns an exception into a message shown by Tell. After a
 * tap the same part is begun again, so a later part never starts before the earlier ones are
 * ready.
 */
#include "start_up.h"
#include "device.h"
#include "engine/platform/input.h"
#include "engine/ui/label.h"
#include "exception_catcher.h"
#include "game_mgr.h"
#include "k7dazi_mgr.h"
#include "msg_mgr.h"
#include "pre_options.h"
#include "spawn_pool_mgr.h"
#include "value_mgr.h"

namespace KVR7 {

void InitScript::Awake() {
    SpawnPoolMgr::CreateInstance(); // the others take their objects from it
    _gValueMgr::Instance()->Init();
    GameMgr::CreateInstance();
    WritePreOptions(StoredSettings());
}
void InitScript::Start() {
    GetWorld().Create("ExceptionCatcher", &GetTransform()).Add<ExceptionCatcher>();
    StartRoutine(WaitForPatch());
}

Routine InitScript::WaitForPatch() {
    _MsgMgr::CreateInstance();
    co_await WaitFor("patches", neighbours.patches);
    co_await WaitFor("tables", {K7DAziMgr::Load, K7DAziMgr::IsLoaded});
    co_await WaitFor("resources", neighbours.resources);
    // IsReady is replaced by a constant true, so only an exception from Begin can hold up the
    // start here.
    co_await WaitFor("windows", {neighbours.windows.Begin, [] { return true; }}); // the game waits for them
    GetGameObject().SetActive(false);
    GameMgr::Instance()->InitPassive(*this);
}

Routine InitScript::WaitFor(std::string szName, Neighbours::Part part, bool bBegin) {
    // With bBegin false the first round only waits; a round after a failure begins the part anew.
    for (;; bBegin = true) {
        std::string szProblem;
        try {
            if (!part.Begin || !part.IsReady) throw std::runtime_error("this game has none");
            if (bBegin) part.Begin();
            while (!part.IsReady()) co_await NextFrame();
            co_return;
        } catch (const std::exception& e) { szProblem = Format("{0}: {1}", szName, e.what()); }
        // Outside the handler, because C++ allows no co_await inside a catch block; szProblem
        // carries the text out.
        Log::Warning(szProblem);
        co_await Tell(szProblem);
    }
}

Routine InitScript::Tell(std::string szProblem) {
    // The start screen may be hidden already when a later WaitFor fails, so its state is kept and
    // put back after the tap.
    const bool bWasActive = GetGameObject().Active();
    GetGameObject().SetActive(true);
    m_szProblem = szProblem;
    auto labels = GetGameObject().GetInChildren<UILabel>(true);
    Ref<UILabel> label = labels.empty() ? nullptr : labels[0];
    std::string szBefore;
    if (label) {
        szBefore = label->text;
        label->text = szProblem + "\n\nTap to try again.";
    }
    co_await Until([this] {
        auto* pInput = GetWorld().Service<Input>();
        return pInput && pInput->down;
    });
    m_szProblem.clear();
    if (label) label->text = szBefore;
    GetGameObject().SetActive(bWasActive);
}
}
