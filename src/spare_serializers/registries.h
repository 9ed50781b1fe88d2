// Closed lists of records by class name. Where stored data or a peer names a class, nothing else is ever made:
//     auto box = _Preset::Util::FromBinary<_PacketBox>(bytes, &_Preset::FormatterInitializer::Register());
// Widget settings have theirs in ui_templates/templates.h.
#pragma once
#include "core/record_registry.h"

namespace _Preset {
struct FormatterInitializer {
    static const record::Registry& Register(); // messages, and the records in messages and saves
};
}

namespace InfozLib {
struct FormatterInitializer {
    static const record::Registry& Register(); // table rows
};
}
