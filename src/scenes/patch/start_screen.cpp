/*
 * Builds the first screen in code and shows state, sayings, progress and notices on it. LoadWords
 * has to run before Awake, because the notice and the first saying take their text from Words.
 * After that, callers only set texts and shares, and LateUpdate shows or hides the notice by
 * whether its label holds any text.
 */
#include "start_screen.h"
#include "app/device.h"
#include "app/option_value_mgr.h"
#include "engine/assets/assets.h"
#include "engine/drawing/font.h"
#include "engine/drawing/stage.h"
#include "engine/ui/panel.h"
#include "engine/ui/screen.h"
#include "tables/patch_texts.h"
#include "ui/ui_mgr.h"

namespace KVR7 {

std::string StartScreen::Words(int32_t nIdx) { return JsonInfozMgr::GetPatchViewStringInfoz(nIdx); }

// Sets the words only. The panel appears or goes at the next LateUpdate, and a call without data
// also clears the old data line.
void StartScreen::SetNotice(const std::string& szText, const std::string& szData) {
    m_lblNotice->text = szText;
    m_lblNoticeData->text = szData;
}
// Derived from the text in each frame, so whoever writes to the label makes the notice appear
// without a call to this class. The check runs on the screen's object, which stays active while
// the panel is off.
void StartScreen::LateUpdate() { m_pNotice->GetGameObject().SetActive(!m_lblNotice->text->empty()); }

void StartScreen::SetProgress(float fAll, float fFile) {
    constexpr auto step = [](float fShare) {
        // Rounds up to the tenth above, so a gauge shows something as soon as its share leaves 0:
        // 0.05 gives 0.1, 0.25 gives 0.3, 0.5 gives 0.6. The minimum keeps 1 from becoming 1.1.
        return fShare <= 0 ? 0 : std::min(std::floor(fShare * 10) + 1, 10.f) / 10;
    };
    // SetWaiting hides the gauges, so each report of progress brings them back.
    m_pGauges->GetGameObject().SetActive(true);
    m_pGaugeAll->fillAmount = step(fAll);
    m_pGaugeFile->fillAmount = step(fFile);
}
void StartScreen::SetWaiting() {
    m_pGauges->GetGameObject().SetActive(false);
    SetSaying(Words(6));
}

// -- Putting it together

void StartScreen::LoadWords() {
    auto pTexts = Bundle::BuiltIn().Load<TextAsset>("PatchViewStringInfoz");
    // Built-in texts are the one source of words here, so there is nothing to fall back on.
    if (!pTexts) throw std::runtime_error("A file of the game is missing or damaged: built_in.gab");
    JsonInfozMgr::ParsePatchViewStringInfoz(pTexts->text);
    // -1 stands for no choice stored yet; the language of the device is passed along as well.
    const int32_t nChosen = StoredSettings().GetInt(OptionValueMgr::OPTION_KEY_ETC_LANGUAGE, -1);
    const COUNTRY nLang = JsonInfozMgr::GetLang(nChosen, GetDevice().szLanguage);
    JsonInfozMgr::SetLang(nLang);
    SetTextLanguage(JsonInfozMgr::GetCode(nLang));
}

void StartScreen::Awake() {
    AddUIRoot(GetGameObject());
    GetGameObject().Add<UIPanel>().sortingOrder = 1000; // over the game's windows, should it have to come back
    MakeNotice();                                       // its text is the first label
    AddPicture("Txr_Init_Background", *this, {0, 0}, {1600, 900}, 0, "Local/Loading_Img_01").SetAnchor(&GetTransform());

    auto& foot = AddPicture("Foot", *this, {0, 0}, {1600, 190}, 1, "Local/Shade");
    foot.SetAnchor(&GetTransform());
    // The top edge hangs 190 above the bottom of the screen, so the strip keeps its height when
    // the screen's size changes.
    foot.topAnchor = Anchor{&GetTransform(), 0, 190};
    AddPicture("Txr_Logo", foot, {-681, 0}, {150, 150}, 2, "KVR7Logo_Icon_3");
    m_lblSaying = &AddLabel("Lbl_Loading_Ward", foot, {0, 46}, {1140, 76}, 2, 30);
    m_lblState = &AddLabel("Lbl_State_Text", foot, {0, -8}, {1140, 30}, 2, 21);
    m_pGauges = &Add<UIWidget>("Non_ProgressBar", foot, {0, -54}, {1140, 54}, 2);
    auto gauge = [this](const char* szName, float y, float fHeight) {
        auto& trough = AddPicture(szName, *m_pGauges, {0, y}, {1140, fHeight}, 2, "Local/Trough");
        // The bar is 6 smaller than its trough both ways, which leaves a rim of 3 on each side.
        auto& bar = AddPicture("ProgressBar", trough, {0, 0}, {1134, fHeight - 6}, 3, "Local/Gauge");
        bar.color = Color(0.94f, 0.66f, 0.28f, 1);
        return &bar;
    };
    // Around their middles the upper gauge reaches from -4 to 26 and the lower from -27 to -7.
    // Both fit the 54 of their parent, with a gap of 3 between them.
    m_pGaugeAll = gauge("Non_ProgressBar_All", 11, 30);
    m_pGaugeFile = gauge("Non_ProgressBar_Part", -17, 20);
    // Has to come after the gauges and the label of the saying, since it uses both.
    SetWaiting();
}

void StartScreen::MakeNotice() {
    // Depths from 10 up put the notice above the picture and the foot, which use 0 to 3.
    m_pNotice = &AddPicture("Trn_Basic_Popup_Panel", *this, {0, 80}, {900, 460}, 10, "Local/Panel");
    m_lblNotice = &AddLabel("Lbl_Basic_Popup_Contents_Text", *m_pNotice, {0, 44}, {800, 190}, 11, 28);
    m_lblNoticeData = &AddLabel("Lbl_Basic_Popup_Contents_Data", *m_pNotice, {0, -80}, {800, 54}, 11, 26);
    auto& title = AddLabel("Lbl_Basic_Popup_Head_Text", *m_pNotice, {0, 180}, {700, 54}, 11, 38);
    auto& button = AddPicture("Btn_Basic_Apply", *m_pNotice, {0, -158}, {240, 76}, 11, "Local/Button");
    auto& caption = AddLabel("Lbl_Basic_Apply_Text", button, {0, 2}, {212, 60}, 12, 28);
    title.text = Words(7);
    caption.text = Words(9);
    title.fontStyle = caption.fontStyle = FontStyle::Bold;
    title.color = m_lblNoticeData->color = Color(1, 0.82f, 0.44f, 1);
    // Starts hidden, as its label is still empty.
    m_pNotice->GetGameObject().SetActive(false);
}

// The place is relative to the parent, not to the screen. Each widget takes the layer of this
// object, so that the whole screen is drawn alike.
template <class W> W& StartScreen::Add(const char* szName, Component& parent, vec2 at, vec2 size, int32_t nDepth) {
    auto& object = GetWorld().Create(szName, &parent.GetTransform());
    object.layer = GetGameObject().layer;
    object.transform.SetLocalPosition(vec3(at, 0));
    auto& widget = object.Add<W>();
    widget.width = int(size.x);
    widget.height = int(size.y);
    widget.depth = nDepth;
    return widget;
}
UITexture& StartScreen::AddPicture(const char* szName, Component& parent, vec2 at, vec2 size, int32_t nDepth,
                                   const char* szPicture) {
    auto& picture = Add<UITexture>(szName, parent, at, size, nDepth);
    picture.mainTexture = Bundle::BuiltIn().Load<Texture>(szPicture);
    return picture;
}
UILabel& StartScreen::AddLabel(const char* szName, Component& parent, vec2 at, vec2 size, int32_t nDepth,
                               int32_t nFontSize) {
    auto& label = Add<UILabel>(szName, parent, at, size, nDepth);
    label.fontSize = nFontSize;
    label.supportEncoding = false; // it shows what servers and file systems say
    label.color = Color(0.96f, 0.91f, 0.8f, 1);
    label.effectStyle = TextEffect::Shadow;
    label.effectDistance = vec2(2);
    return label;
}
}
