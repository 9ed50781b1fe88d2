// Where "Go there" leads: from a goal to the window in which it is worked on.
#pragma once
#include "core/enums.h"

namespace KVR7 {

// Opens it, or says that it is still locked. The battlefield needs no opening: the caller closes itself in any case.
void FollowShortcut(_Preset::VDL_UI);
}
