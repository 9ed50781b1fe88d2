// Records by the names of their members, as object streams (nrbf.h) hold them. Reading is lenient: unknown names are
// skipped, missing ones leave the member as it is, and what can't be converted to the member's type gives zero or null.
// Only a stream that is damaged, or sheet rows of another class, are an Error.
#pragma once
#include "record.h"

namespace record {
class Registry;

// False if the root is something else. Members hold objects of their own class; for classes derived from it, hand in
// the list of those that may be made.
bool ReadByName(ByteView stream, const Type&, void* value, const Registry* derived = nullptr);
Bytes WriteByName(const Type&, const void* value, const Registry* derived = nullptr);

// A sheet: a dictionary whose rows are all of one class.
struct Row {
    Text key;
    Ptr<::Record> row;
};
std::vector<Row> ReadRows(ByteView stream, const Info&);
Bytes WriteRows(const std::vector<Row>&, const Info&);
}

namespace _Preset::Util {
template <class T> Bytes ToBinary(const Ptr<T>& data, const record::Registry* derived = nullptr) {
    return record::WriteByName(record::TypeOf<Ptr<T>>(), &data, derived);
}
template <class T> Ptr<T> FromBinary(ByteView buffer, const record::Registry* derived = nullptr) {
    Ptr<T> data;
    record::ReadByName(buffer, record::TypeOf<Ptr<T>>(), &data, derived);
    return data;
}
}
