/*
 * Holds the record tables for the envelope's records and for BasePacket.
 */
#include "envelope.h"
#include "record_tables.h"

namespace _Preset {

RECORD_TABLES(BasePacket, _PacketBox, _MSGHeader, Test_Msg_Packet);

}
