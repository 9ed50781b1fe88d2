// Messages: records with a command number. Requests (CM_), answers and pushes (SM_) use 410001 to 989999, an answer its
// request's number plus one; the client's own messages use 990000 to 999900.
#pragma once
#include "record.h"

namespace _Preset {

RECORD(BasePacket) {
    static constexpr int32_t _CMD = -1;
    virtual int32_t CMD() const { return _CMD; }
};

template <int32_t N> struct Message : BasePacket {
    static constexpr int32_t _CMD = N;
    int32_t CMD() const override { return N; }
};

// A message as this type, or null. Two client messages can share a number, so the exact class decides.
template <class T> const T* As(const BasePacket* pThePacket) {
    const bool bFits = pThePacket && pThePacket->CMD() == T::_CMD && typeid(*pThePacket) == typeid(T);
    return bFits ? static_cast<const T*>(pThePacket) : nullptr;
}
}

#define MESSAGE(Name, cmd) RECORD(Name, ::_Preset::Message<cmd>)
