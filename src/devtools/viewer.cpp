/*
 * Shows the console over the game and passes typed lines to it. ConsoleViewer collects the log
 * from Awake on, loads the window when it is first wanted and handles the keys in Update.
 * UI_Console keeps no lines of its own: it reads them from the viewer's console whenever it draws,
 * so m_pViewer has to be set before that.
 */
#include "viewer.h"
#include "core/clock.h"
#include "ui/resource_mgr.h"
#include "ui/ui_base.h"
#include "ui/ui_mgr.h"

namespace KVR7 {

class UI_Console : public UI_Base {
    BOUND(Transform, trn_Entries, trn_Input);
    BOUND_LIST(UILabel, m_lstLinez, "lbl_Line01..20"); // from the bottom up
    BOUND(UILabel, lbl_Input);

public:
    Ref<QorvDevConsole::ConsoleViewer> m_pViewer;
    UIInput& Field() const { return *trn_Input->GetGameObject().Get<UIInput>(); }

    void Follow() { // a new entry brings the view back to the newest
        const int64_t nLines = m_pViewer->console.totalLines;
        if (std::exchange(m_nSeen, nLines) != nLines) {
            m_fScrolled = 0;
            RefreshUI();
        }
    }

private:
    static constexpr float kLineHeight = 30;
    struct Scroller : UITouch {
        Ref<UI_Console> pWindow;
        bool TakesDrags() const override { return true; }
        void OnDrag(vec2 units) override {
            // May run past either end here; UpdateView_Main brings it back into range, since it
            // knows how many lines there are.
            pWindow->m_fScrolled -= units.y;
            pWindow->RefreshUI();
        }
    };

    void InitSetting() override {
        auto& box = trn_Entries->GetGameObject();
        box.Add<Scroller>().pWindow = this;
        auto& bottom = box.Get<UIWidget>()->bottomAnchor;
        bottom = Anchor{bottom->target, 0.5f, 0};
        for (auto& pLabel : m_lstLinez) pLabel->overflowMethod = Overflow::Clamp; // cut, where others would shrink
        lbl_Input->supportEncoding = false;
        Field().SetLabel(lbl_Input);
        Field().onReturnKey = OnReturnKey::Submit;
        SetInputSubmit(&Field(), [this] {
            m_pViewer->EnterText();
            // A field left unselected after a line would look to Update as if the back key had
            // made it let go, and the window would hide.
            Field().SetSelected(true);
        });
    }
    void OnShow() override { Field().SetSelected(true); }
    void OnHide() override {
        Field().Set("");
        Field().SetSelected(false);
    }

    void UpdateView_Main() override {
        constexpr Color kRed{1, 0.35f, 0.3f, 1}, kYellow{1, 0.9f, 0.2f, 1}, kWhite{1};
        std::vector<std::pair<std::string, Color>> lines;
        for (auto& entry : m_pViewer->console.messages) {
            const Color color = entry.type == LogType::Log ? kWhite : entry.type == LogType::Warning ? kYellow : kRed;
            for (auto& szLine : Split(entry.message, '\n')) lines.emplace_back(szLine, color);
        }
        // The furthest scroll leaves the oldest line on the bottom label. The inner max keeps the
        // upper bound from going below 0 when there are no lines.
        m_fScrolled = std::clamp(m_fScrolled, 0.f, kLineHeight * std::max(int(lines.size()) - 1, 0));
        // With 50 lines and 95 units scrolled, three lines are skipped and n starts at 47. The
        // bottom label gets lines[46], the twentieth lines[27].
        int n = int(lines.size()) - int(m_fScrolled / kLineHeight);
        for (auto& pLabel : m_lstLinez) {
            SetPlainText(pLabel, --n >= 0 ? lines[n].first : "");
            if (n >= 0) pLabel->color = lines[n].second;
        }
    }

    int64_t m_nSeen = 0;
    float m_fScrolled = 0; // units, back from the newest line
};
WINDOW(UI_Console)
}

namespace QorvDevConsole {
using namespace KVR7;

void ConsoleViewer::Awake() {
    Log::SetListener([this](std::string_view text, std::string_view, LogType type) { console.Log(text, type); });
}
void ConsoleViewer::OnDestroy() {
    // The listener holds this object's pointer, so it has to go before the object does.
    Log::SetListener({});
    if (m_pWindow) GetWorld().Destroy(&m_pWindow->GetGameObject());
}

// Only loads the window and marks it as wanted. Update shows it once it is ready.
void ConsoleViewer::ShowConsole() {
    if (showConsole || !_UIMgr::CheckIsReady()) return;
    if (!m_pWindow) (m_pWindow = ResourceMgr::LoadWindow<UI_Console>(_UIMgr::GetTransform()))->m_pViewer = this;
    showConsole = true;
    SwitchPause(true);
}

void ConsoleViewer::EnterText() {
    constexpr double kRest = 0.7; // seconds between two lines
    if (!showConsole || m_pWindow->Field().Value().empty() || Clock::GameTime() - timePressed < kRest) return;
    // Set before the command runs, so a line that fails also starts the rest. After one at 10.0
    // seconds, another at 10.5 is ignored and stays in the field.
    timePressed = Clock::GameTime();
    const std::string szLine = m_pWindow->Field().Value();
    if (!Guard("console", [&] { console.RunCommand(szLine); })) return; // it stays in the field, to be put right
    history.AddHistory(szLine);
    m_pWindow->Field().Set("");
}

void ConsoleViewer::Update() {
    auto& input = *GetWorld().Service<Input>();
    if (input.key == Key::Console) ShowConsole();
    if (!showConsole || !m_pWindow->m_bIsReady) return;
    if (!m_pWindow->m_bIsShow) m_pWindow->Show();

    // The game must not hear the back key too. A field that takes text has used it up already, by letting go.
    auto& field = m_pWindow->Field();
    // The exchange stands first so that it runs in every frame that gets here, and a loss of focus
    // counts once. One that comes with input.down is no back key.
    const bool bLetGo = std::exchange(m_bWasTyping, field.IsSelected()) && !field.IsSelected() && !input.down;
    // The exchange has to come before bLetGo, or the key would stay set for the game whenever
    // bLetGo is true.
    if (std::exchange(input.back, false) || bLetGo) {
        // showConsole is still true here, which lets the game go on. After the next line the same
        // call would pause it.
        SwitchPause(showConsole);
        showConsole = false;
        return m_pWindow->Hide();
    }
    if (input.key == Key::Up) field.Set(history.GoForward());
    if (input.key == Key::Down) field.Set(history.GoBack());
    // Not reached while the window is hidden, so entries from that time bring the view to the
    // newest line on reopening.
    m_pWindow->Follow();
}
}
