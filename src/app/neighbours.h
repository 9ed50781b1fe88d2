// What this room asks of those above it: scenes, windows, the patcher, stores. Each fills in its part before the game
// starts. What nobody has filled in is missing: the start says so and goes no further, other calls end in the log.
#pragma once
#include "engine/platform/sound.h"
#include "messages/scenes.h"
#include "messages/windows.h"
#include <map>

namespace KVR7 {

struct Neighbours {
    // The start brings these up one after the other.
    struct Part {
        std::function<void()> Begin;   // makes it; called again when the player wants another try
        std::function<bool()> IsReady; // throws what keeps it from getting ready, in words for the player
    };
    Part patches;   // PatchMgr
    Part resources; // ResourceMgr
    Part windows;   // _UIMgr: the game goes on while it loads, and waits for it before the first scene
    std::vector<Dele_VoidCallback> managers; // made when the game begins: signing in, advertisements, purchases ...

    // Each makes the manager of its scene.
    std::map<ENUM_SCENE_MGR, std::function<void(int32_t nOptionValue1, int32_t nOptionValue2)>> scenes;

    std::function<SoundClipPtr(const std::string& szName)> GetSound; // null: there is none of that name

    // Windows
    std::function<bool()> IsWindowOpen;
    Dele_VoidCallback LoadTouchEffect; // what answers a touch beside all windows; null: nothing does
    std::function<void(int32_t nTheTitleIdx, int32_t nTheTextIdx, Dele_VoidCallback apply, Dele_VoidCallback cancel)>
        ShowCommonPopup; // rows of "StringInfo"
    std::function<void(int32_t nTheTitleIdx, int32_t nTheTextIdx, ENUM_VACATION_TYPE, Dele_VoidCallback apply)>
        ShowDisconnectPopup;

    Dele_VoidCallback StartAdvertisements; // null: there are none

    // Stores are told when the hero has what was bought.
    std::function<void(const std::string& szOrderId)> ConfirmPurchase;
    std::function<void(const std::string& szReceipt)> ConsumeOneStorePurchase;
};
inline Neighbours neighbours;

}
