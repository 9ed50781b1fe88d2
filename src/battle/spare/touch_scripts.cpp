/*
 * Two scripts that share nothing: one sprays particles where the pointer meets a plane in the
 * scene, the other is a notice whose button opens a web page. The first gathers its camera and
 * effects in Start and uses them in Update. The second wires its button in Awake, while SetPopup
 * supplies the page and the texts.
 */
#include "core/text.h"
#include "engine/drawing/particles.h"
#include "engine/platform/input.h"
#include "engine/platform/window.h"
#include "engine/ui/widgets.h"
#include "scenery.h"

namespace KVR7 {

void TouchParticle::Start() {
    auto cameras = GetGameObject().GetInChildren<Camera>(true);
    auto particles = GetGameObject().GetInChildren<ParticleSystem>(true);
    if (!cameras.empty()) m_Camera = cameras[0];
    if (!particles.empty()) m_Effect = particles[0];
    // Only the order in which they are found tells the two apart. The circle may be absent.
    if (particles.size() > 1) m_Circle = particles[1];
}

void TouchParticle::Update() {
    auto* pInput = GetWorld().Service<Input>();
    if (bStop || !pInput || !pInput->down || !m_Camera || !m_Effect) return;
    const auto point = Meet(m_Camera->ScreenToRay(pInput->pointer), kZero, kForward);
    if (!point) return;
    m_Effect->GetTransform().SetPosition(*point);
    m_Effect->Emit(m_nEffectCnt);
    if (m_Circle) m_Circle->Emit(m_nCircleCnt);
}

void UI_Basic_Popup::Awake() {
    // Flag and address are read at the click, so SetPopup may come after this.
    if (auto buttons = GetGameObject().GetInChildren<UIButton>(true); !buttons.empty())
        buttons[0]->onClick.Set([this] {
            if (m_bIsShow) OpenUrl(m_szUrl);
        });
    m_bIsReady = true;
}

void UI_Basic_Popup::SetPopup(int32_t nTheLang, std::string szTheUrl) {
    if (nTheLang == 0) { // all others read what the template says
        SetText("lbl_basic_popup_head_text", "알림");
        SetText("lbl_basic_popup_contents_text", "새로운 버전이 있습니다.\n다운로드 페이지로 이동합니다.");
        SetText("lbl_basic_close_text", "확인");
    }
    m_szUrl = std::move(szTheUrl);
    // Without a UIPanel on this object, the button does nothing.
    m_bIsShow = GetGameObject().Get<UIPanel>();
}

// szLabel must be in lower case, since only the object's name is lowered.
void UI_Basic_Popup::SetText(std::string_view szLabel, const std::string& szText) {
    for (auto* pLabel : GetGameObject().GetInChildren<UILabel>(true))
        if (ToLower(pLabel->GetGameObject().name) == szLabel) {
            pLabel->text = szText;
            pLabel->GetGameObject().SetActive(true);
        }
}
}
