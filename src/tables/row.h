// What every table row needs. A row is a record; its sheet is named like its class.
#pragma once
#include "core/enums.h"
#include "core/record.h"

namespace InfozLib {
using namespace _Preset;
}
