// One value among others in a buffer: a record, or anything that a record can hold.
//     at += Formatter<_PCInfo>::Serialize(buffer, at, player);
//     at += Formatter<NATION>::Serialize(buffer, at, player->nNationCode);
#pragma once
#include "core/record_bytes.h"
#include "core/record_view.h"
#include <optional>

template <class T> struct Formatter {
    using Value = std::conditional_t<std::derived_from<T, Record>, Ptr<T>, T>;

    static std::optional<size_t> GetLength() { // none if it depends on the value
        auto& type = record::TypeOf<Value>();
        return type.stored ? std::optional<size_t>(type.stored) : std::nullopt;
    }
    // Both count the bytes that the value takes. The buffer grows as needed.
    static size_t Serialize(Bytes& buffer, size_t offset, const Value& value) {
        auto bytes = record::ToBytes(value);
        buffer.resize(std::max(buffer.size(), offset + bytes.size()));
        std::copy(bytes.begin(), bytes.end(), &buffer[offset]);
        return bytes.size();
    }
    static Value Deserialize(ByteView buffer, size_t offset, size_t& byteSize) { // throws record::Error
        Value value{};
        auto from = buffer.subspan(std::min(offset, buffer.size()));
        byteSize = size_t(record::ReadValue(record::TypeOf<Value>(), &value, from.data(), from.data() + from.size())
                          - from.data());
        return value;
    }
};

template <class R> using ObjectSegment = record::RecordView<R>; // a record that is still bytes
