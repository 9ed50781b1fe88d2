/*
 * Writes warnings and time spans to the engine's log, hands reports to ReqExceptionSave, and shows
 * debug lines on the screen. The on-screen log is a component made at the first line and found
 * again in the world for later ones. Time marks stay in a shared map from TimeSet until TimeLog
 * takes them.
 */
#include "debug_ex.h"
#include "core/clock.h"
#include "engine/platform/log.h"
#include "engine/ui/label.h"
#include "engine/ui/panel.h"
#include "engine/ui/screen.h"
#include <deque>
#include <execinfo.h>
#include <memory>

namespace KVR7 {
namespace {

std::string StackTrace() {
    void* frames[64];
    int n = backtrace(frames, std::size(frames));
    // backtrace_symbols returns one allocated block with both the pointers and their texts, so a
    // single free releases it all. Null on failure leaves the trace empty.
    std::unique_ptr<char*, void (*)(void*)> names(backtrace_symbols(frames, n), std::free);
    std::string text;
    for (int i = 2; names && i < n; ++i) text += std::string(i > 2 ? "\n" : "") + names.get()[i]; // without our own
    return text;
}

class ScreenLog : public Component {
public:
    void Awake() override {
        GetGameObject().Add<UIPanel>().depth = 10'000;
        auto& corner = GetWorld().Create("Lines", &GetTransform());
        corner.layer = GetGameObject().layer;
        corner.Add<UIAnchor>().side = UIAnchor::Side::TopLeft;
        m_label = &corner.Add<UILabel>();
        m_label->pivot = Pivot::TopLeft;
        m_label->overflowMethod = Overflow::Free;
    }
    void Write(std::string_view szLine) {
        if (m_lines.size() == kLines) m_lines.pop_front();
        m_lines.emplace_back(szLine);
        std::string szText;
        for (auto& line : m_lines) szText += line + '\n';
        m_label->text = szText;
    }

private:
    static constexpr size_t kLines = 20;
    std::deque<std::string> m_lines;
    Ref<UILabel> m_label;
};
}

void DebugEx::LogWarning(std::string_view szTheLog, bool bTheUseStackTrace) {
    engine::Log::Warning(bTheUseStackTrace ? Format("{0}\n{1}", szTheLog, StackTrace()) : szTheLog);
}

void DebugEx::LogException(std::string_view szTheLog) {
    if (auto szStack = StackTrace(); !szStack.empty()) Log2Server(Format("{0} : {1}", szTheLog, szStack));
}
void DebugEx::Log2Server(std::string_view szTheLog) {
    // An empty std::function would throw when called, so a report without a receiver is dropped.
    if (ReqExceptionSave) ReqExceptionSave(std::string(szTheLog));
}

void DebugEx::Log4WidgetDebug(std::string_view szTheLog) {
    auto* pWorld = World::Current();
    if (!pWorld) return;
    auto* pLog = pWorld->Find<ScreenLog>();
    if (!pLog) {
        auto* pRoot = Screen::Of(*pWorld).Root();
        auto& object = pWorld->Create("WidgetDebug", pRoot);
        // Set before the component is added, since ScreenLog::Awake copies the layer to its child
        // object.
        if (pRoot) object.layer = pRoot->GetGameObject().layer;
        pLog = &object.Add<ScreenLog>();
    }
    pLog->Write(szTheLog);
}

void DebugEx::TimeSet(const std::string& szKey) { m_DicLogTime.emplace(szKey, Clock::RealTime()); }
void DebugEx::TimeLog(const std::string& szKey, float minimum) {
    // The mark goes even if the span is too short to log: 0.004 seconds against 0.01 writes
    // nothing, and the next TimeSet starts afresh.
    auto mark = m_DicLogTime.extract(szKey);
    if (!mark) return;
    double span = Clock::RealTime() - mark.mapped();
    if (span > minimum) engine::Log::Info(Format("{0} took {1}s", szKey, span));
}
}
