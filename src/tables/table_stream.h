// The form in which packs hold tables: sheet after sheet, each a header and a dictionary of its rows.
#pragma once
#include "core/by_name.h"

namespace InfozLib {

RECORD(_InfozBinaryHeader) {
    int32_t FIELD(nSize); // bytes of the rows that follow
    Text FIELD(strClassName);
};

struct StoredSheet {
    const record::Info* info; // of the rows
    std::vector<record::Row> rows;
};

// Only the sheets that are wanted; those of unknown classes belong to a newer version. Throws record::Error.
std::vector<StoredSheet> ReadTableStream(ByteView stream, const std::function<bool(const record::Info&)>& wanted);
void WriteTableStream(Bytes& stream, const StoredSheet&); // one more at its end

}
