/*
 * Runs a whole client inside a test and acts on it as a player would. Frame advances the manual
 * clock and steps the engine by the same time, and the waiting, tapping and typing helpers all
 * move the game on through it. FindAll resolves a path against what is shown, PixelOf turns the
 * object into a pixel, and Touch feeds pixels to the engine's input. Packets from the bus gather
 * in heard, where Last looks for them. Launch has to come before whatever uses client; Hero::Begin
 * does that and then picks or makes a hero.
 */
#include "player.h"
#include "../engine/picture.h"
#include "app/messages/scenes.h"
#include "app/msg_mgr.h"
#include "app/neighbours.h"
#include "app/value_mgr.h"
#include "core/dice.h"
#include "records/save.h"
#include "state/util.h"
#include "tables/strings.h"
#include "ui/fade_screen.h"
#include "ui/popup.h"
#include "ui/resource_mgr.h"
#include "ui/ui_mgr.h"
#include <thread>
#include <unistd.h>

// The process id keeps test programs that run side by side out of each other's folder, and a
// leftover under the same id is removed first. The fixed seed makes the dice fall alike in each
// test.
Player::Player() : folder(std::filesystem::temp_directory_path() / Format("lanternguard.{0}", getpid())) {
    std::filesystem::remove_all(folder);
    Dice::SeedAll(1);
    m_nListener = Log::Listen([this](std::string_view text, std::string_view, LogType type) {
        // Rows are missed in the tables that there are. The older game also asks for its own, which the world lacks.
        if (type != LogType::Log && !text.starts_with("GetInfozData() Sheet Null")) m_log.emplace_back(text);
    });
}
// Quit comes first, so that what the client logs while closing still counts. The listener holds
// this object and has to go before m_log does.
Player::~Player() {
    Quit();
    Log::Unlisten(m_nListener);
    EXPECT_THAT(m_log, IsEmpty()) << "in the log";
    std::filesystem::remove_all(folder);
}

// -- The game

void Player::Launch(const std::function<void(Client&)>& before) {
    // The hook runs between building and starting the client, the one moment to change its
    // services before they are used. Clearing heard matters after a Quit: a scene change from the
    // earlier run would end the wait below at once. Hear joins the bus before Start, so that it
    // misses nothing of the start.
    client = std::make_unique<Client>(ClientFolders{CONTENT, folder});
    client->service.bDeveloper = true;
    if (!bOnline) client->service.homeFolder = nullptr;
    if (before) before(*client);
    heard.clear();
    Bus().Add(DoMsg_Delegate::Of<&Player::Hear>(*this));
    client->Start();
    WaitUntil([this] { return Last<_Msg4Client_SceneChange>(); }, 5);
}
void Player::Quit() {
    client.reset();
    Bus().Remove(DoMsg_Delegate::Of<&Player::Hear>(*this));
}
void Player::Hear(const BasePacket* pThePacket) {
    // At 4001 packets the oldest 2000 go. A pointer from Last is kept alive by this list only
    // until then, so use it before running many more frames.
    if (heard.size() > 4000) heard.erase(heard.begin(), heard.begin() + 2000);
    if (pThePacket) heard.push_back(Keep(*pThePacket));
}

void Player::WaitForTheWeb() {
    // Sleeps in real time while the game's clock stands still, so a slow reply costs the test no
    // game time. There is no limit to the wait.
    while (K7DAziMgr::pRequest() && req().IsWaitingForWeb())
        std::this_thread::sleep_for(std::chrono::microseconds(100));
}
void Player::Frame() {
    // Replies have to be in before the step, and the clock moves before it too, so that code in
    // this frame already reads the new time.
    WaitForTheWeb();
    clock.Advance(fFrame);
    client->engine.app.Step(fFrame);
}
void Player::Wait(double seconds) {
    // Counts game time: at 30 frames a second Wait(0.5) runs about 15 frames, while Wait(0) still
    // runs 4.
    for (int i = 0; i < 4 || i * fFrame < seconds; ++i) Frame();
}
bool Player::WaitUntil(const std::function<bool()>& done, double seconds) {
    // The condition is asked before the first frame, so one that holds already costs no time, and
    // once more after the last.
    for (int i = 0; !done(); ++i) {
        if (i * fFrame > seconds) return false;
        Frame();
    }
    return true;
}
bool Player::WaitForNotice(const std::string& szPopup) {
    // The condition also acts: asked before each frame, it hides whatever other window is open,
    // which makes room for the next one.
    auto isThere = [&] {
        const bool bIsThere = IsPopupShown(szPopup);
        if (auto* pOther = _UIMgr::m_pNowOpenUI(); pOther && !bIsThere) pOther->Hide();
        return bIsThere;
    };
    return WaitUntil(isThere, 200); // a minute lies between two
}
void Player::Skip(double seconds) {
    // The engine gets no step for this time. What compares clock times notices the jump in the
    // second of ordinary frames that follows.
    clock.Advance(seconds);
    Wait(1);
}
void Player::Resize(int width, int height) {
    client->engine.world.screen = {width, height};
    Wait();
}
void Player::Speak(std::string_view szLanguage) {
    // The message wants the row's index, not the enum value that the name belongs to. A name that
    // no row has posts nothing, which the check below reports unless that language was on already.
    for (auto* pRow : InfozLib::Sheet<LanguageInfo>())
        if (EnumName(LANG(pRow->nLangEnumIdx)) == szLanguage)
            Post<_Msg4Client_Load_LanInfoz>([&](auto& msg) { msg.nLang = pRow->nIdx; });
    Wait();
    EXPECT_EQ(K7DAziMgr::GetNowLang(), szLanguage);
}

// -- The eye

namespace {

// Around these corners, in units from the middle of the screen.
Rect OnScreen(const Transform& t, const Rect& own) {
    auto& root = *Screen::Of(t.GetWorld()).Root();
    Bounds all;
    // All four corners are converted, so that a turned or mirrored widget still gets an upright
    // box around it.
    for (float x : {own.x, own.x + own.width})
        for (float y : {own.y, own.y + own.height}) all.Add(vec2(root.ToLocal(t.ToWorld({x, y, 0}))));
    return all.Area();
}
// They have to share more than the grace in both directions: with 4, ranges 0 to 100 and 95 to 120
// overlap, with 8 they do not.
bool Overlap(const Rect& a, const Rect& b, float grace) {
    return a.x + grace < b.x + b.width && b.x + grace < a.x + a.width && a.y + grace < b.y + b.height
           && b.y + grace < a.y + a.height;
}
constexpr float kGrace = 4; // units
bool LiesWithin(const Rect& inner, const Rect& outer) {
    return inner.x >= outer.x - kGrace && inner.x + inner.width <= outer.x + outer.width + kGrace
           && inner.y >= outer.y - kGrace && inner.y + inner.height <= outer.y + outer.height + kGrace;
}
// The frame over whose edge it hangs, of all the windows around it. A menu that unfolds lies beside its own, and a list cuts
// off what leaves it.
const GameObject* OverTheEdgeOf(const Transform& own, const Rect& r) {
    for (auto* t = own.Parent(); t; t = t->Parent()) {
        auto& around = t->GetGameObject();
        if (auto* pList = around.Get<UIPanel>(); pList && *pList->clipping != Clipping::None) break;
        if (around.name != "Frame" || !around.Get<UIWidget>()) continue;
        const Rect frame = OnScreen(*t, around.Get<UIWidget>()->Area());
        // With a frame that ends at 100, something from 97 to 150 counts as lying beside it, and
        // something from 70 to 126 as hanging over.
        if (Overlap(r, frame, kGrace) && !LiesWithin(r, frame)) return &around;
    }
    return nullptr;
}
bool IsSeen(const UIWidget& w) { // not faded out, and not scrolled away
    if (!w.InSight() || !w.Panel() || w.Alpha() * w.AlphaAbove(nullptr) < 0.05f) return false;
    const auto cut = w.Panel()->Cut();
    // An empty rectangle is taken as no cut at all, a missing one as nothing to see. Only the
    // widget's own position is tested, so a row that is partly scrolled out still counts while
    // that point is inside.
    return cut
           && (*cut == Rect() || cut->Contains(vec2(w.Panel()->GetTransform().ToLocal(w.GetTransform().Position()))));
}
}

std::string Player::PathOf(const GameObject& o) {
    auto* pParent = o.transform.Parent();
    // Names without an underscore are left out as mere scaffolding: btn_Close in Panel in
    // UI_Dungeon gives "/UI_Dungeon/btn_Close". An object with such a name therefore shows the
    // path of its nearest telling parent.
    const bool bTells = o.name.find('_') != o.name.npos && o.name != "trn_UIObj" && o.name != "_UIMgr";
    return (pParent ? PathOf(pParent->GetGameObject()) : "") + (bTells ? "/" + o.name : "");
}
vec2 Player::PixelOf(GameObject& o) {
    auto* pRect = o.Get<UIWidget>();
    const Rect r = OnScreen(o.transform, pRect ? pRect->Area() : Rect());
    // OnScreen measures from the middle, hence the added half. With 1600 units across 1600 by 900
    // pixels, the point (100, -50) becomes pixel (900, 400). Without a widget the object's origin
    // is used.
    return vec2(r.x + r.width / 2, r.y + r.height / 2) * (o.world.screen.x / Screen::Of(o.world).Area().width)
           + o.world.screen / 2.f;
}

std::vector<GameObject*> Player::FindAll(std::string_view path) {
    const auto steps = Split(path, '/');
    std::vector<GameObject*> found;
    // Here step is the number of path steps already met on the way down. A parent that fits moves
    // its children on to the next step; one that does not is passed through, which is why steps
    // may be left out. The search goes on below a hit, so nested objects of the same name are
    // found as well.
    auto search = [&](auto& self, const std::vector<Transform*>& all, size_t step) -> void {
        for (auto* t : all) {
            auto& o = t->GetGameObject();
            auto* pWindow = o.name.starts_with("UI_") ? o.Get<UI_Base>() : nullptr;
            // A hidden window or inactive object takes everything below it out of the search.
            if (!o.Active() || (pWindow && !pWindow->m_bIsShow)) continue;
            const bool bFits = o.name == steps[step], bLast = step + 1 == steps.size();
            if (bFits && bLast) found.push_back(&o);
            self(self, t->Children(), step + (bFits && !bLast));
        }
    };
    search(search, client->engine.world.Roots(), 0);
    return found;
}
GameObject& Player::Find(std::string_view path) {
    auto found = FindAll(path);
    if (found.size() == 1) return *found[0];
    std::string szAll;
    for (auto* o : found) szAll += "\n" + PathOf(*o);
    throw std::runtime_error(Format("{0} shown of {1}{2}", found.size(), path, szAll));
}

std::string Player::TextOf(std::string_view path) {
    std::string szAll;
    for (auto* pLabel : Find(path).GetInChildren<UILabel>())
        if (!pLabel->text->empty())
            szAll +=
                (szAll.empty() ? "" : " | ") + (pLabel->supportEncoding ? WithoutMarkup(*pLabel->text) : *pLabel->text);
    return szAll;
}
std::string Player::Message() {
    if (!Sees("UI_Common_Popup")) return "";
    // Read before the tap, which closes the box. A box without a confirm button is closed with
    // cancel.
    std::string szText = TextOf("UI_Common_Popup/lbl_ContextBar_Text");
    const char* szConfirm = "UI_Common_Popup/pref_FrameWork_Button_TypeD_Confirm/btn_FrameWork_Button";
    Tap(Sees(szConfirm) ? szConfirm : "UI_Common_Popup/pref_FrameWork_Button_TypeD_Cancel");
    return szText;
}

void Player::Picture(const std::string& name) {
    Wait();
    PictureTaker(client->engine.world.screen).Take(name, client->engine.Look());
}

// Judges each visible widget below the window and returns a line for each flaw. Sizes are in
// units, not pixels, so the limits hold at any resolution.
std::vector<std::string> Player::Flaws(std::string_view path) {
    constexpr float kSmallestLetter = 16, kSmallestButton = 56;
    std::vector<std::string> flaws;
    auto& window = Find(path);
    auto& screen = client->engine.screen;
    const Rect whole = screen.Area();
    std::vector<std::pair<GameObject*, Rect>> texts;
    for (auto* pWidget : window.GetInChildren<UIWidget>()) {
        if (!IsSeen(*pWidget)) continue;
        auto& o = pWidget->GetGameObject();
        auto flaw = [&](bool bIs, const std::string& szWhat) {
            // The message is put together even when there is no flaw, so its parts have to be
            // valid in either case, as with the null check on pTop below.
            if (bIs) flaws.push_back(PathOf(o) + ": " + szWhat);
        };
        Rect r = OnScreen(o.transform, pWidget->Area());
        auto* pLabel = dynamic_cast<UILabel*>(pWidget);
        auto* pButton = o.Get<UIButton>();
        if (pLabel) {
            const std::string& szText = pLabel->text;
            auto* pField = o.GetInParents<UIInput>();
            flaw(szText.empty() && !pField, "no text");
            // Without the closing brace, so that a placeholder with a format, such as "{0:N0}", is
            // found too.
            flaw(szText.find("{0") != szText.npos || szText.find("{1") != szText.npos, "not filled in: " + szText);
            if (pLabel->Shown().quads.empty()) continue;
            flaw(!pLabel->Block().complete, "cut off: " + szText);
            flaw(pLabel->Block().fontSize < kSmallestLetter,
                 Format("letters of {0}: {1}", pLabel->Block().fontSize, szText));
            // A label's area may be far larger than its letters, so overlap and screen edge are
            // judged by the drawn corners.
            Bounds ink;
            for (auto& quad : pLabel->Shown().quads)
                for (auto& corner : quad.corners) ink.Add(corner.at);
            r = OnScreen(o.transform, ink.Area());
            // Compared with earlier texts only, so each pair is reported once, under the later
            // one.
            for (auto& [pOther, other] : texts) flaw(Overlap(r, other, 8), "lies on " + PathOf(*pOther));
            texts.push_back({&o, r});
        }
        if (auto* pPicture = dynamic_cast<UITexture*>(pWidget)) flaw(!*pPicture->mainTexture, "no picture");
        if (auto* pSprite = dynamic_cast<UISprite*>(pWidget); pSprite && !pSprite->spriteName->empty())
            flaw(!*pSprite->atlas || !(*pSprite->atlas)->GetSprite(*pSprite->spriteName), "no picture");
        if (pButton && pButton->IsEnabled()) {
            flaw(pButton->onClick.Empty(), "does nothing");
            flaw(std::min(r.width, r.height) < kSmallestButton - 0.5f, Format("only {0} by {1}", r.width, r.height));
            auto* pTop = screen.ObjectAt(PixelOf(o)); // a lock over it is meant so
            const bool bLocked = pTop && pTop->transform.IsWithin(window.transform) && !pTop->Get<UIButton>();
            flaw(pTop != &o && !bLocked, "covered by " + (pTop ? PathOf(*pTop) : "nothing"));
            if (auto* pFrame = OverTheEdgeOf(o.transform, r)) flaw(true, "hangs over the edge of " + PathOf(*pFrame));
        }
        if (pLabel || pButton) flaw(!LiesWithin(r, whole), "off the screen");
    }
    return flaws;
}

// Those that LANTERN_LANGUAGES names, as in "korean thai". Without it English and German, for a few windows also narrow, high
// and backward scripts, and in a long test whatever the game speaks.
static std::vector<const LanguageInfo*> LanguagesToSee(const std::string& szWindow) {
    static const std::set<std::string> few{"UI_Character_Select", "UI_Condition_Popup", "UI_Event", "UI_Gift",
                                           "UI_Inventory_Popup",  "UI_Option_Popup"};
    auto* szNamed = std::getenv("LANTERN_LANGUAGES");
    // The variable beats both lists. Names have to match szLangFileName exactly; others select
    // nothing.
    const auto names = Split(szNamed                  ? szNamed
                             : few.contains(szWindow) ? "english german korean thai arabic russian"
                                                      : "english german",
                             ' ');
    // There is a current test only while one runs, so this can't be called from outside a test.
    const std::string_view szTest = testing::UnitTest::GetInstance()->current_test_info()->file();
    const bool bIsOlder = szTest.find("older") != szTest.npos; // that game's texts are English and German
    const bool bAll = !szNamed && !bIsOlder && std::getenv("LANTERN_LONG_TESTS");
    std::vector<const LanguageInfo*> found;
    for (auto* pRow : InfozLib::Sheet<LanguageInfo>())
        if (bAll || std::ranges::find(names, std::string(pRow->szLangFileName)) != names.end()) found.push_back(pRow);
    return found;
}

void Player::ExpectFlawless(std::string_view path, const std::string& szPicture) {
    const bool bNamed = std::getenv("LANTERN_LANGUAGES");
    const double fUsual = std::exchange(fFrame, 0.001); // so that a battle behind the window does not go on meanwhile
    for (auto* pRow : LanguagesToSee(std::string(path))) {
        const LANG lang = LANG(pRow->nLangEnumIdx);
        const std::string szLanguage = pRow->szLangFileName;
        Speak(EnumName(lang));
        for (int height : {900, 720}) {
            Resize(1600, height);
            EXPECT_THAT(Flaws(path), IsEmpty()) << szLanguage << ", " << height << " high";
            // English, or any language named in the variable, is pictured at 900; otherwise only
            // German, at 720. With "korean" named, the picture "bag" becomes "bag_korean".
            const bool bIsShown = lang == LANG::ENG || bNamed ? height == 900 : lang == LANG::GER && height == 720;
            if (!szPicture.empty() && bIsShown) Picture(szPicture + (lang == LANG::ENG ? "" : "_" + szLanguage));
        }
    }
    Speak("ENG");
    Resize(1600, 900);
    fFrame = fUsual;
}

// -- The finger

void Player::Touch(vec2 from, vec2 to) {
    auto& input = client->engine.input;
    input.Press(from);
    Frame();
    constexpr int kSteps = 6;
    // A drag moves in six steps with a frame after each, 10 pixels at a time for 60, so that the
    // game sees movement, not a jump. Equal points skip this and make a tap.
    for (int i = 1; i <= kSteps && from != to; ++i) {
        input.Move(glm::mix(from, to, float(i) / kSteps));
        Frame();
    }
    input.Release(to);
    Wait();
}
void Player::Tap(std::string_view path) {
    auto& o = Find(path);
    auto* pTop = client->engine.screen.ObjectAt(PixelOf(o));
    // The tap counts if it hits the target, something inside it, or a button around it, as when
    // the path names the label on a button.
    const bool bOwn =
        pTop
        && (pTop->transform.IsWithin(o.transform) || (pTop->Get<UIButton>() && o.transform.IsWithin(pTop->transform)));
    if (!bOwn)
        throw std::runtime_error(
            Format("a tap on {0} reaches {1}", path, pTop ? PathOf(*pTop) + " " + pTop->name : "nothing"));
    TapAt(path);
}
void Player::TapAt(std::string_view path) { Drag(path, {0, 0}); }
void Player::Drag(std::string_view path, vec2 units) {
    const vec2 from = PixelOf(Find(path));
    // Units become pixels: on a screen 1600 units and 1280 pixels wide, 100 units are 80 pixels.
    Touch(from, from + units * (client->engine.world.screen.x / client->engine.screen.Area().width));
}
void Player::Type(std::string_view path, std::string_view text) {
    TapAt(path);
    EXPECT_TRUE(client->engine.input.wantsText) << path << " takes no text";
    // The tap gives the field the focus; forty backspaces then clear what it held, up to that
    // length.
    client->engine.input.Type(std::string(40, '\b') + std::string(text));
    Wait();
}
void Player::Back() {
    Wait(0.6); // the key rests after each window that closes
    client->engine.input.Back();
    Wait();
}

// -- Behind the scenes

UI_Base& Player::Load(const std::string& szWindow) {
    Ref<UI_Base> pWindow = UI_BaseAnyPopup::Find(szWindow);
    if (!pWindow) pWindow = ResourceMgr::LoadWindow(_UIMgr::GetTransform(), szWindow);
    // A window found already there is waited for as well. If time runs out the test fails but goes
    // on, with the window as it is.
    EXPECT_TRUE(WaitUntil([&] { return pWindow->m_bIsReady; }, 2)) << szWindow << " does not get ready";
    Wait();
    return *pWindow;
}
void Player::Open(const std::string& szPopup, PopupValues values) {
    Load(szPopup);
    OpenPopup(szPopup, values);
    Wait();
}
void Player::Cheat(const std::string& szLine) {
    _MsgMgr::ReqChat(szLine, CHAT_TYPE::NORMAL);
    Wait();
}

void Hero::Begin(int32_t nClass) {
    Launch([](Client&) {
        // Replaces the server selection by the little that is needed of it: the values are set up
        // and the fade is lifted. The hero is then fetched by direct requests.
        neighbours.scenes[ENUM_SCENE_MGR::SCENE_MGR_SELECT_SERVER] = [](int32_t, int32_t) {
            _gValueMgr::AdInit();
            UI_Common_FadeScreen::Instance()->Hide();
        };
    });
    Ptr<_VDL_SaveFileData> pHeroes;
    _MsgMgr::ReqVDLSaveDataLoad("a test's key", client->packs.GetSaveData(), pHeroes);
    ASSERT_TRUE(pHeroes);
    // Only an empty save makes a new hero of nClass. Otherwise the first saved one is taken and
    // nClass has no effect, which is how Restart gets its hero back.
    ASSERT_EQ(pHeroes->saveSlotz.empty() ? req().ReqVDLMakeCharacter("Anna", nClass)
                                         : req().ReqVDLSelectCharacter(pHeroes->saveSlotz[0]),
              ERRCODE::SUCCESS);
    Post<_Msg4Client_Enable_EscapeButton>([](auto& msg) { msg.bEnabled = true; });
    Wait(0.5);
}
void Hero::Grow(int32_t nStage) {
    // Stage by stage, so that each change takes effect as in play: from stage 1, Grow(3) reports 2
    // and then 3. A hero already that far only gets the cheats.
    for (int32_t n = my().nBattleStage() + 1; n <= nStage; ++n) my().OnBattleStageChange(n);
    for (auto& szLine : {Format("::level {0}", nStage), std::string("::ghem 1234567890"), std::string("::cash 54321")})
        Cheat(szLine);
}
