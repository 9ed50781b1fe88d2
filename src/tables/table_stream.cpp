/*
 * Reads and writes sheets laid end to end: four bytes with the size of the header, the header,
 * then as many bytes of rows as the header says. Reading passes over sheets of unknown or unwanted
 * classes. Writing appends one sheet.
 */
#include "table_stream.h"
#include "core/record_tables.h"
#include "infoz_mgr.h"

namespace InfozLib {

RECORD_TABLES(_InfozBinaryHeader);

std::vector<StoredSheet> ReadTableStream(ByteView stream, const std::function<bool(const record::Info&)>& wanted) {
    // Cuts the next part off the front of the stream. A negative size is refused before the cast,
    // which would make it huge.
    auto take = [&](int32_t size) {
        if (size < 0 || size_t(size) > stream.size()) throw record::Error("the tables end in the middle of a sheet");
        auto part = stream.first(size_t(size));
        stream = stream.subspan(size_t(size));
        return part;
    };
    std::vector<StoredSheet> sheets;
    while (!stream.empty()) {
        int32_t size;
        std::memcpy(&size, take(sizeof size).data(), sizeof size);
        auto header = _Preset::Util::FromBinary<_InfozBinaryHeader>(take(size));
        if (!header) throw record::Error("a sheet of the tables has no header");
        // Taken before the class is looked up, so that a skipped sheet still moves the stream on
        // to the next one.
        auto rows = take(header->nSize);
        std::string_view name = header->strClassName;
        // "InfozLib.Preset.Infoz.SkillInfo" becomes "SkillInfo". Without a dot rfind gives npos,
        // and npos + 1 is 0, so the name stays whole.
        name.remove_prefix(name.rfind('.') + 1);
        auto* info = InfozMgr::Class(name);
        if (info && wanted(*info)) sheets.push_back({info, record::ReadRows(rows, *info)});
    }
    return sheets;
}

void WriteTableStream(Bytes& stream, const StoredSheet& sheet) {
    // The rows are made first, though they go last into the stream, since the header needs their
    // size.
    auto rows = record::WriteRows(sheet.rows, *sheet.info);
    auto header = Make<_InfozBinaryHeader>();
    header->nSize = int32_t(rows.size());
    header->strClassName = "InfozLib.Preset.Infoz." + std::string(sheet.info->name);
    auto bytes = _Preset::Util::ToBinary(header);
    auto size = int32_t(bytes.size());
    auto* p = reinterpret_cast<const uint8_t*>(&size);
    stream.insert(stream.end(), p, p + sizeof size);
    stream.insert(stream.end(), bytes.begin(), bytes.end());
    stream.insert(stream.end(), rows.begin(), rows.end());
}

}
