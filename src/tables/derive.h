#pragma once
#include "infoz_mgr.h"

namespace InfozLib {

// Makes the After_ sheets that did not come with the tables.
void Derive(InfozMgr&);

}
