// The start of the game: brings up its parts one after the other, and shows what keeps one of them from it. The program
// makes an object with this script; what lies below it is the start screen, and its first label tells what is wrong.
//
// Before that, the program fills in `neighbours` and provides its world with Settings, PackerMgr, ServiceSettings,
// Device, Input and Speakers.
#pragma once
#include "engine/scene/scene.h"
#include "neighbours.h"

namespace KVR7 {

class InitScript : public Component {
public:
    void Awake() override;
    void Start() override;

    // Until the part is ready. If it can't be, the player is told, and a tap lets it try again.
    Routine WaitFor(std::string szName, Neighbours::Part, bool bBegin = true);
    const std::string& szProblem() const { return m_szProblem; } // what the player sees now; empty: nothing is wrong

private:
    Routine WaitForPatch();
    Routine Tell(std::string szProblem); // until the player has read it
    std::string m_szProblem;
};
}
