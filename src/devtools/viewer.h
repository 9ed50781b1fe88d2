// The console on the screen. It takes down the log from its first moment; F12 or the Menu key shows it, Escape hides it.
// Only a developer's game has one.
#pragma once
#include "console.h"
#include "engine/scene/scene.h"

namespace KVR7 {
class UI_Console;
}

namespace QorvDevConsole {

class ConsoleViewer : public engine::Component {
public:
    Console console{true};
    ConsoleHistory history{7};

    void ShowConsole();            // nothing before the game has windows
    void SwitchPause(bool pause) { // true lets the game go on: the console opens over it and closes without a pause
        if (pause)
            console.UnPause();
        else
            console.Pause();
    }
    void EnterText();

    void Awake() override;
    void Update() override;
    void OnDestroy() override;

private:
    engine::Ref<KVR7::UI_Console> m_pWindow; // from the first time that it is shown
    bool showConsole = false;
    bool m_bWasTyping = false;
    double timePressed = 0; // of the last line that was taken
};
}
