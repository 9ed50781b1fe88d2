// The red dots of the hero's screens.
#pragma once
#include "core/enums.h"

namespace InfozLib {
struct MercenaryInfo;
}

namespace K7DAzi::Util {
using namespace _Preset;

// Whether there is something to do or to get at that place. Never where the game isn't open yet.
bool IsVDLUINoti(VDL_UINOTI_POS);
bool IsMercenaryNoti(const InfozLib::MercenaryInfo&);     // in the list of all
bool IsMercenaryHireNoti(const InfozLib::MercenaryInfo&); // a place is free, the ghem is there, and it is news
}
