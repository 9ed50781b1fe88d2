// The sheets that are made of others: the same rows by another key, or in groups. Packs hold them ready made; tables
// that come without them get them here.
#pragma once
#include "infoz_mgr.h"

namespace InfozLib {

void Derive(InfozMgr&);

}
