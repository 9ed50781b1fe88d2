// All sheets by the class of their rows, listed in type_hint.cpp. The table manager and the names in table streams know
// these and no others.
#pragma once
#include "core/record.h"

namespace InfozLib {

struct TypeHint;
struct After_TypeHint; // those that are made of others
const record::Info& info_(const TypeHint*);
const record::Info& info_(const After_TypeHint*);

}
