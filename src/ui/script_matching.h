// A script that binds itself to the objects it sits on: windows, units, effects. The moment it is made, its object gets
// the widgets of its template and its BOUND fields are filled; a frame later its Initialize begins.
#pragma once
#include "app/custom_behaviour.h"
#include "engine/ui/bound.h"

namespace KVR7 {

class ScriptMatching : public Custom_Behaviour, public Bindable {
public:
    void Awake() override;
    void OnDestroy() override; // its routines end with it

protected:
    virtual Routine Initialize() { co_return; }
    void Restart(const std::string& szTag, Routine); // in place of what it runs under this tag; never touches another's
    void StopRoutine(std::string_view szTag);

private:
    Routine DoInit();
};
}
