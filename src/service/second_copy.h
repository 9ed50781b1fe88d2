// The second copy of the save, in the cloud: what the game knows of it, and so whether a copy may be written.
//
// Another saved game can lie there: that of the account which a guest has just linked, a newer one of another device, or
// the only one left when the save on this computer is gone. Nobody but the player gives it up. He does so by saving over
// it, once he has seen it, or by fetching it. The copies that the game makes by itself, after a stage or a purchase, go by
// this:
//
//            | what lies there             | the game's own copy
//    Ours    | our last copy, or nothing   | is written
//    Unknown | nobody has looked yet       | looks first. Finds it ours, and is written; or finds another game, and the
//            |                             | player is asked
//    Asked   | the player has heard of it  | looks first, and asks no more
//
// A copy names the one that it replaces (nLastUpdateServerEpoch), and the web refuses it if another lies there. That may
// still be ours, if the answer to it was lost: it is known by its szUpload.
#pragma once
#include "save_file.h"

namespace Link {

class SecondCopy {
public:
    bool IsOurs() const { return m_state == Ours; }

    void OnSaveOpened(const _SaveFile& save) {
        m_state = save.bIsUploadHeld || save.saveSlotz.empty() ? Unknown : Ours;
    }
    void OnLinked(bool bIsOtherAccount) { // whoever links one looks there at once, and asks
        if (bIsOtherAccount || m_state == Unknown) m_state = Asked;
    }
    void OnRefused() { m_state = Unknown; }
    bool OnAnotherFound() { return std::exchange(m_state, Asked) == Unknown; } // true: the player is to be asked
    void OnOurs() { m_state = Ours; }                                          // written, found there, or fetched

private:
    enum { Ours, Unknown, Asked } m_state = Unknown;
};
}
