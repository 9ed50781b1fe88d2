// One value among others in a buffer: a record, or anything that a record can hold.
//     at += Formatter<_PCInfo>::Serialize(buffer, at, player);
//     at += Formatter<NATION>::Serialize(buffer, at, player->nNationCode);
#pragma once
#include "core/record_bytes.h"
#include "core/record_view.h"
#include <optional>

template <class T> struct Formatter {
    using Value = typename record::Alone<T>::Value;
    static constexpr auto& form = record::Alone<T>::form;

    static std::optional<size_t> GetLength() { // none if it depends on the value
        return form.stored ? std::optional<size_t>(form.stored) : std::nullopt;
    }
    // Both count the bytes that the value takes. The buffer grows as needed.
    static size_t Serialize(Bytes& buffer, size_t offset, const Value& value) {
        Bytes bytes;
        record::Write(bytes, form, &value);
        buffer.resize(std::max(buffer.size(), offset + bytes.size()));
        std::copy(bytes.begin(), bytes.end(), &buffer[offset]);
        return bytes.size();
    }
    static Value Deserialize(ByteView buffer, size_t offset, size_t& byteSize) { // throws record::Error
        Value value{};
        auto from = buffer.subspan(std::min(offset, buffer.size()));
        auto* end = record::ReadValue(form, &value, from.data(), from.data() + from.size());
        byteSize = size_t(end - from.data());
        return value;
    }
};

template <class R> using ObjectSegment = record::RecordView<R>; // a record that is still bytes
