// What the start brings up of the rooms above this one: patcher, resources, windows, scenes. Each fills in its part
// before. What nobody has filled in is missing: the start says so and goes no further.
#pragma once
#include "messages/scenes.h"
#include <map>

namespace KVR7 {

struct Neighbours {
    // One after the other.
    struct Part {
        std::function<void()> Begin;   // makes it; called again when the player wants another try
        std::function<bool()> IsReady; // throws what keeps it from getting ready, in words for the player
    };
    Part patches;   // PatchMgr
    Part resources; // ResourceMgr
    Part windows;   // _UIMgr: the game goes on while it loads, and waits for it before the first scene
    std::vector<Dele_VoidCallback> managers; // made when the game begins: signing in, advertisements, purchases ...
    Dele_VoidCallback LoadTouchEffect;       // what answers a touch beside all windows; null: nothing does

    // Each makes the manager of its scene.
    std::map<ENUM_SCENE_MGR, std::function<void(int32_t nOptionValue1, int32_t nOptionValue2)>> scenes;
};
inline Neighbours neighbours;
}
