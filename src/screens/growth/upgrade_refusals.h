// What both weapon labs do when the older server refuses to raise an item.
#pragma once
#include "core/codes.h"

namespace KVR7 {

void TellUpgradeRefusal(_Preset::ERRCODE); // a try that merely failed is none
}
