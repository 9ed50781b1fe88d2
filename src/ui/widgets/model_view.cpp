/*
 * Shows a figure as a picture in a window by way of a camera that draws into a texture. Each view
 * creates a Studio below its picture, and SetModel hands it a new template only when the name
 * differs. The Studio works in LateUpdate: it takes its spot, lets the view fit the texture,
 * measures a figure that is new, and then aims the camera by that measure. View and Studio hold
 * each other, and the figure itself belongs to the Studio.
 */
#include "model_view.h"
#include "engine/drawing/stage.h"
#include "engine/motion/animation.h"
#include "ui/resource_mgr.h"

namespace KVR7 {
WINDOW(UI_ModelView)

// A figure and its camera. It hangs below the picture that shows it, to come and go with that, but stands in the
// world far under every map, each in a spot of its own.
class Studio : public Listed<Studio> {
public:
    Ref<UI_ModelView> m_pView;
    Ref<GameObject> m_pModel;

    void Awake() override {
        Listed::Awake();
        // The camera draws this layer alone. Studios share it, so it is their distance that keeps
        // one figure out of another's picture.
        GetGameObject().layer = GetWorld().Layer("Studio");
        m_pCamera = &GetWorld().Create("Camera", &GetTransform()).Add<Camera>();
        m_pCamera->cullingMask = 1u << GetGameObject().layer;
        m_pCamera->clear = Clear::Color;
        m_pCamera->background = Color(0); // so neither fog nor night reach it
        m_pCamera->enabled = false;       // until it has its texture
    }

    void Put(const std::string& szTheTemplate) {
        if (m_pModel) {
            m_pModel->SetActive(false);
            GetWorld().Destroy(m_pModel);
        }
        m_pModel = ResourceMgr::LoadPrefab(&GetTransform(), szTheTemplate);
        // No size makes the next LateUpdate measure the new figure. If loading fails it stays
        // zero, and the camera falls back on its least size.
        m_size = kZero;
        if (!m_pModel) return;
        // SetModel compares this name to see whether the figure already stands here.
        m_pModel->name = szTheTemplate;
        m_pModel->SetLayer(GetGameObject().layer, true);
        if (auto* pMarker = m_pModel->transform.Find("Trn_InGame_Pointer")) pMarker->GetGameObject().SetActive(false);
    }

    void LateUpdate() override {
        constexpr float kApart = 100, kDepth = -2000, kShare = 0.84f; // the rest is room for what it swings
        auto& all = GetWorld().All<Studio>();
        auto& stage = GetTransform();
        // Cancels the scale of the picture above, so that sizes here are those of the world. The
        // lower bound avoids a division by zero.
        stage.SetLocalScale(kOne / glm::max(stage.Parent()->Scale(), 1e-6f));
        stage.SetRotation(kNoRotation);
        // The place in the list gives the spot: the third studio stands at x = 200. It is worked
        // out again each time, as the list can change.
        stage.SetPosition({kApart * float(std::ranges::find(all, this) - all.begin()), kDepth, 0});
        m_pView->FitTexture();
        m_pCamera->enabled = true;

        const quat look = Euler({10, 158, 0});
        if (m_pModel && m_size == kZero) Measure(look);
        if (m_pModel) m_pModel->transform.SetLocalRotation(kNoRotation);
        // A figure of 2 x 2 x 1 has a diagonal of 3, so the camera stands 4 from its middle and
        // sees up to 8. The depth of the figure, from 3.5 to 4.5, lies well within.
        const float fDistance = glm::length(m_size) + 1;
        m_pCamera->GetTransform().SetLocalRotation(look);
        m_pCamera->GetTransform().SetLocalPosition(look * (m_middle - kForward * fDistance));
        m_pCamera->farClip = 2 * fDistance;
        // Half the height of the view. A figure 1.68 high gives 1.68 / 2 / 0.84 = 1, so it fills
        // 84% of a view 2 high. A wide one counts by its width divided by the aspect.
        m_pCamera->orthographicSize = std::max({m_size.y, m_size.x / m_pCamera->Aspect(), 0.1f}) / 2 / kShare;
    }

private:
    // Collects the meshes in a frame of its own and turns each solid vertex into the camera's
    // axes, so that the box fits what is seen and not the axes of the world.
    void Measure(quat look) { // without its shadow and glow
        Frame frame;
        for (auto* pRenderer : m_pModel->GetInChildren<MeshRenderer>()) pRenderer->Show(frame);
        vec3 low(1e9f), high(-1e9f);
        for (auto& part : frame.models) {
            if (part.material->blend != Material::Solid) continue;
            for (auto& vertex : part.mesh->vertices) {
                const vec3 at = vec3(part.transform * vec4(vertex.at, 1)) - GetTransform().Position();
                const vec3 seen = glm::conjugate(look) * at;
                low = glm::min(low, seen);
                high = glm::max(high, seen);
            }
        }
        // Without a solid vertex the bounds are still crossed. A cube of 2 stands in, and since it
        // has a size, the measuring isn't repeated.
        if (low.x > high.x) {
            low = -kOne;
            high = kOne;
        }
        m_middle = (low + high) / 2.f;
        m_size = high - low;
    }

    Ref<Camera> m_pCamera;
    vec3 m_middle = kZero, m_size = kZero; // of the figure, as the camera sees it; no size: not measured yet
};

void UI_ModelView::Awake() {
    UI_BaseRenderModel::Awake();
    m_pStudio = &GetWorld().Create("Studio", &txr_Model->GetTransform()).Add<Studio>();
    // Set only after Add, so Studio::Awake must not use it.
    m_pStudio->m_pView = this;
    SetActive(txr_Model, false);
}

void UI_ModelView::SetModel(const std::string& szTheTemplate) {
    if (!Model() || Model()->name != szTheTemplate) m_pStudio->Put(szTheTemplate);
    SetActive(txr_Model, Model());
}
GameObject* UI_ModelView::Model() const { return m_pStudio->m_pModel; }
void UI_ModelView::SetTrigger(std::string_view szTheState) {
    if (!Model()) return;
    for (auto* pAnimator : Model()->GetInChildren<Animator>()) pAnimator->SetTrigger(szTheState);
}

// From units of the interface to pixels: on a screen 1920 wide with an area of 1280, 300 units
// become 450. The limits keep a texture from being empty or huge.
int32_t UI_ModelView::Pixels(int32_t nTheUnits) const {
    const float fPerUnit = GetWorld().screen.x / Screen::Of(GetWorld()).Area().width;
    return std::clamp(int32_t(float(nTheUnits) * fPerUnit), 1, 2048);
}
void UI_ModelView::FitTexture() {
    // Brings width and height up to date before they are compared. While they stay the same, the
    // texture is kept.
    txr_Model->UpdateAnchors();
    auto& pTexture = m_pRenderTexture;
    if (pTexture && pTexture->width == m_nTextureWidth() && pTexture->height == m_nTextureHeight()) return;
    SettingRenderTexture();
    txr_Model->mainTexture = m_pRenderTexture;
}
}
