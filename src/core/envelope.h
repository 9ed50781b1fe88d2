// The envelope in which messages travel, and the header of the older online protocol.
#pragma once
#include "enums.h"
#include "message.h"

namespace _Preset {

struct BasePacket;

RECORD(_PacketBox) {
    int32_t FIELD(nCmd);
    List<uint8_t> FIELD(packetBuffer);
    Ptr<BasePacket> FIELD(packet);
};

RECORD(_MSGHeader) {
    int32_t FIELDS(nMajorVersion, nMinorVersion, n64Account);
    Text FIELDS(szSession0, szSession1);
    int32_t FIELD(nTimeStamp);
    Text FIELDS(szChannelName, szAppName, szLoginKey);
    int32_t FIELD(nIdx);
    Text FIELD(szNickName);
    int32_t FIELD(nCmd);
    bool FIELD(bResult);
    Text FIELD(authKey);
};

MESSAGE(Test_Msg_Packet, -999) { Text FIELDS(szCmd1, szCmd2, szCmd3); };

}
