// Makes a message fit for another use. The game itself needs none of this: it makes a new one for every send.
#pragma once
#include "core/message.h"

namespace _Preset {

// Each class says which members start anew, and with what; the others keep their values.
void Init(const record::Info&, BasePacket&);
template <std::derived_from<BasePacket> M> void Init(M& msg) { Init(record::InfoOf<M>(), msg); }

}
