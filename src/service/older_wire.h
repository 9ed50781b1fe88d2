// The line to the servers of the older game. They are gone, so only a test ever holds its other end.
#pragma once
#include "core/message.h"
#include <functional>

namespace Link {

struct OlderWire {
    using End = std::function<void(const Ptr<_Preset::BasePacket>&)>;
    static inline End OnSent;  // hears what the game asks
    static inline End Receive; // takes an answer, while there is a service
};
}
