// The test player: starts the whole client on a clock that moves when told, and does what a finger can.
//
// Things are named by the end of their path, with any steps left out: "UI_Dungeon/btn_Close". Only what is shown counts;
// none or several fail the test. So does a warning in the log that the test has not taken.
#pragma once
#include "app/k7dazi_mgr.h"
#include "client/client.h"
#include "core/clock.h"
#include "core/result_codes.h"
#include "service/request.h"
#include "state/user_data.h"
#include "ui/popup.h"
#include <gmock/gmock.h>

using namespace KVR7;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

// With an empty folder, and nothing started yet.
class Player : public testing::Test {
protected:
    Player();
    ~Player() override;

    // -- The game
    void Launch(const std::function<void(Client&)>& before = {}); // until its first scene is chosen
    void Quit();                                                  // as by closing its window
    void Wait(double seconds = 0); // and at least four frames: a message, its answer, the redraw
    bool WaitUntil(const std::function<bool()>&, double seconds = 60); // false: it did not come
    bool WaitForNotice(const std::string& szPopup); // that opens by itself. What comes before it is closed
    void Frame();
    static void WaitForTheWeb(); // each frame does
    void Skip(double seconds);   // the clock alone, as over a night: one long frame
    void Resize(int width, int height);
    void Speak(std::string_view szLanguage); // "ENG", "GER"

    // -- The finger
    // Its middle; fails if something else lies over that. A second tap there reaches no other window within half a second.
    void Tap(std::string_view path);
    void TapAt(std::string_view path); // its middle, whatever lies there
    void Drag(std::string_view path, vec2 units);
    void Type(std::string_view path, std::string_view text);
    void Back();
    void Touch(vec2 from, vec2 to); // pixels

    // -- The eye
    std::vector<GameObject*> FindAll(std::string_view path);
    GameObject& Find(std::string_view path);
    bool Sees(std::string_view path) { return !FindAll(path).empty(); }
    std::string TextOf(std::string_view path);             // all texts at and below it, without markup, joined by " | "
    std::string Message();                                 // of the message box, which is closed then; "" without one
    void Picture(const std::string& name);                 // samples/<name>.png, beside the test program
    std::vector<std::string> Flaws(std::string_view path); // of a window as it stands
    // Expects none, in English, German and what else the test asks for, 900 and 720 high. Takes a picture in English, and
    // of the flatter window in German.
    void ExpectFlawless(std::string_view path, const std::string& szPicture = {});
    static vec2 PixelOf(GameObject&); // its middle
    static std::string PathOf(const GameObject&);
    std::vector<std::string> TakeLog() { return std::exchange(m_log, {}); }

    // -- Behind the scenes
    UI_Base& Load(const std::string& szWindow); // ready and hidden; a popup that is there already is not loaded again
    template <class T> T& Load() { return static_cast<T&>(Load(ClassName(typeid(T)))); }
    void Open(const std::string& szPopup, PopupValues = {}); // loads it if need be
    void Cheat(const std::string& szLine);                   // a developer's word: "::cash 500"
    static Request& req() { return *K7DAziMgr::pRequest(); }
    static UserData& my() { return *K7DAziMgr::pUserData(); }
    template <class M> const M* Last() const { // that the bus has brought
        for (auto i = heard.rbegin(); i != heard.rend(); ++i)
            if (auto* p = As<M>(i->get())) return p;
        return nullptr;
    }

    ManualClock clock{1'700'000'000 / 86400 * 86400 + 20 * 3600, -8}; // a Tuesday, at noon, far in the west
    const std::filesystem::path folder;
    std::unique_ptr<Client> client;
    std::vector<Ptr<BasePacket>> heard; // the latest few thousand
    double fFrame = 1. / 30;            // seconds
    bool bOnline = true;                // with the home services, whose replies come in the frame after the call

private:
    void Hear(const BasePacket*);
    std::vector<std::string> m_log;
    int m_nListener;
};

// A new hero with the common frame, but without a scene: nothing moves, nothing is earned meanwhile.
class Hero : public Player {
protected:
    void SetUp() override { Begin(); }
    void Begin(int32_t nClass = 0); // also after Quit: then with the hero that was saved
    void Restart() {
        Quit();
        Begin();
    }
    void Grow(int32_t nStage); // has come so far, with the level and the purse of a rich one
};
