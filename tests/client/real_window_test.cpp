// ./test --window: the program itself on an X server of its own, under a real pointer and real keys. The test player
// walks the same way beside it, and so knows where to tap and what has to be seen there first.
#include "../engine/picture.h"
#include "../screens/account/road.h"
#include <csignal>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <thread>

namespace {
namespace fs = std::filesystem;
using namespace std::chrono_literals;

class Process {
public:
    explicit Process(const std::string& szLine) : m_pid(fork()) {
        if (m_pid) return;
        prctl(PR_SET_PDEATHSIG, SIGTERM);
        _exit(execl("/bin/sh", "sh", "-c", ("exec " + szLine).c_str(), nullptr));
    }
    ~Process() { Stop(); }
    int Stop() { // its exit code
        int nStatus = 0;
        if (m_pid) {
            kill(m_pid, SIGTERM);
            waitpid(std::exchange(m_pid, 0), &nStatus, 0);
        }
        return WIFEXITED(nStatus) ? WEXITSTATUS(nStatus) : -1;
    }

private:
    pid_t m_pid;
};

class RealWindow : public Road {
protected:
    // The screen is smaller than the game's own size: the window fills it, but for the room that a title bar would need.
    static constexpr int kWidth = 1280, kHeight = 660, kScreenHeight = 700;
    const fs::path place = folder.string() + ".real";
    std::optional<Process> server, game;
    std::string szDisplay;

    ~RealWindow() override {
        game.reset();
        server.reset();
        fs::remove_all(place);
    }
    std::string Read(const char* szFile) {
        return std::string(ByteView(ReadFile(place / szFile).value_or(Bytes())).text());
    }
    static bool Soon(const std::function<bool()>& done, std::chrono::milliseconds pause = 200ms) {
        for (int i = 0; i < 300; ++i, std::this_thread::sleep_for(pause))
            if (done()) return true;
        return false;
    }

    void SetUp() override {
        fs::create_directories(place);
        server.emplace(Format("Xvfb -displayfd 1 -screen 0 {0}x{1}x24 -fbdir '{2}' >'{2}/display'", kWidth,
                              kScreenHeight, place.string()));
        ASSERT_TRUE(Soon([&] { return Read("display").ends_with('\n'); })) << "there is no X server";
        szDisplay = Format("env -u SDL_VIDEODRIVER -u WAYLAND_DISPLAY DISPLAY=:{0} ", Trim(Read("display")));
        game.emplace(szDisplay
                     + Format("'{0}/../lanternguard' --data '{1}/data' 2>'{1}/said'", CONTENT, place.string()));
    }

    Image Screen() { // the server keeps it in a file, behind a head; blue comes first
        const std::string bytes = Read("Xvfb_screen0");
        Image image(kWidth, kHeight);
        const char* p = bytes.data() + bytes.size() - 4 * kWidth * kScreenHeight;
        for (Pixel& pixel : image.pixels) {
            pixel = Pixel(p[2], p[1], p[0]);
            p += 4;
        }
        return image;
    }
    void Keep(const char* szName) { WriteFile(fs::path(CONTENT) / "../samples" / szName, WritePng(Screen())); }
    void Hand(const std::string& szWhat) { ASSERT_EQ(std::system((szDisplay + "xdotool " + szWhat).c_str()), 0); }

    void Click(const char* szPath) {
        ASSERT_TRUE(Comes(szPath)) << szPath;
        Wait(1);
        const int x = int(PixelOf(Find(szPath)).x), y = kHeight - int(PixelOf(Find(szPath)).y);
        const Image button = PictureTaker({kWidth, kHeight}).Take("window_expected", client->engine.Look());
        auto isThere = [&](const Image& seen) { // and nothing darkens it
            float fDifference = 0;
            for (int i = 0; i < 41 * 41; ++i)
                fDifference += glm::distance(Color(seen.at(x - 20 + i % 41, y - 20 + i / 41)),
                                             Color(button.at(x - 20 + i % 41, y - 20 + i / 41)));
            return fDifference / (41 * 41) < 0.1f;
        };
        if (!Soon([&] { return isThere(Screen()); })) {
            Keep("window_seen.png");
            throw std::runtime_error(Format("{0} does not come", szPath));
        }
        Tap(szPath);
        Wait(1);
        // A button that goes with the click is clicked until it does: on a slow machine a fade may still lie over it.
        for (int i = 0; i < 5; ++i) {
            Hand(Format("sleep 1 mousemove {0} {1} click 1", x, y));
            if (Sees(szPath) || Soon([&] { return !isThere(Screen()); }, 30ms)) return;
        }
    }

    int32_t SavedStage() {
        Quit();
        fs::remove_all(folder);
        std::error_code passing; // a file that the game was writing
        fs::copy(place / "data", folder, fs::copy_options::recursive, passing);
        if (passing) return 0;
        bOnline = false;
        Restart();
        GoOn();
        return my().nBattleStage();
    }
};

TEST_F(RealWindow, FromAnEmptyFolderToAClearedStage) {
    bWithBattle = true;
    Start();
    Resize(kWidth, kHeight);
    for (auto* szPath : {"UI_Condition_Popup/pref_FrameWork_Button_TypeD_Apply_All", "UI_Save_Notice_Popup/btn_Check",
                         "UI_Save_Notice_Popup/pref_FrameWork_Button_TypeD_Apply", "btn_IntroSkip",
                         "btn_Character_Create01", "btn_Character_Paladin"})
        Click(szPath);
    const vec2 field = PixelOf(Find("spr_NicKname_Bar"));
    Hand(Format("mousemove {0} {1} click 1 sleep 1 search --name Lanternguard windowfocus", int(field.x),
                kHeight - int(field.y)));
    Hand("key --repeat 20 BackSpace sleep 0.5 type Anna");
    Click("UI_Character_Create/pref_FrameWork_Button_TypeD");
    Click("UI_Event/btn_Close");

    bWithBattle = false;
    EXPECT_TRUE(Soon([&] { return SavedStage() >= 2; }, 2s));
    Keep("window.png");
    EXPECT_EQ(my().pcinfo->szNickName, "Anna");
    EXPECT_EQ(game->Stop(), 0);
    EXPECT_THAT(Read("said"), Not(testing::ContainsRegex("(warning|error|exception): ")));
}
}
