// The envelope in which messages travel between game, service and battle rooms.
#pragma once
#include "message.h"

namespace _Preset {

// A message and its number: as an object, or as bytes in the by-name form. Each message gets a new one.
RECORD(_PacketBox) {
    int32_t FIELD(nCmd);
    List<uint8_t> FIELD(packetBuffer);
    Ptr<BasePacket> FIELD(packet);

    _PacketBox() = default;
    explicit _PacketBox(const Ptr<BasePacket>& thePacket) {
        nCmd = thePacket->CMD();
        packet = thePacket;
    }
    template <class T> Ptr<T> GetData() const { return Cast<T>(packet); } // null for bytes and other classes
};

// What stood before each message of the older game's connection.
RECORD(_MSGHeader) {
    int32_t FIELDS(nMajorVersion, nMinorVersion, n64Account);
    Text FIELD(szSession0, "szSession0", record::Secret);
    Text FIELD(szSession1, "szSession1", record::Secret);
    int32_t FIELD(nTimeStamp);
    Text FIELDS(szChannelName, szAppName);
    Text FIELD(szLoginKey, "szLoginKey", record::Secret);
    int32_t FIELD(nIdx);
    Text FIELD(szNickName);
    int32_t FIELD(nCmd);
    bool FIELD(bResult);
    Text FIELD(authKey, "authKey", record::Secret);

    std::string _id() const { return szChannelName + szAppName + szLoginKey; }
};

MESSAGE(Test_Msg_Packet, -999) { Text FIELDS(szCmd1, szCmd2, szCmd3); };

}
