/*
 * Writes and reads values in the layout that their Type describes, recursing from record to member
 * to item. An object is its size, its last index, one offset per index and then the values, so a
 * reader finds members by index and can skip those it doesn't know. Texts and lists start with a
 * count, unions with a size and a key; -1 in place of the count or size means null. Writer fills
 * sizes in once the contents are out, and the readers check sizes and counts against the bytes
 * left before they use them.
 */
#include "record_bytes.h"
#include "record_forms.h"
#include "text.h"
#include <bit>

namespace record {
static_assert(std::endian::native == std::endian::little, "numbers are copied as they lie in memory");

namespace {
constexpr int32_t kMaxCount = 134'217'728;

// Lists of such items are copied as one block. A stored flag can be any byte, a bool only 0 or 1.
bool SameInMemory(const Type& t) { return t.stored == t.size && t.kind != Kind::Bool; }
}

void Writer::Count(size_t n) {
    // The same limit as in ReadCount, so no count is written that would be refused on reading.
    if (n > size_t(kMaxCount)) throw Error("more than " + std::to_string(kMaxCount) + " items cannot be stored");
    Int(int32_t(n));
}

// For last = 2 the header is 20 bytes: size, last and three offsets. It is zeroed first, so
// indices in a gap keep an offset of 0.
size_t Writer::Begin(int last) {
    size_t start = m_at, header = 12 + 4 * size_t(last);
    std::memset(Room(header), 0, header);
    Put(start + 4, last);
    return start;
}

void Writer::End(size_t start) {
    if (m_at - start > INT32_MAX) throw Error("a record of more than 2 GB cannot be stored");
    Put(start, int32_t(m_at - start));
}

void Writer::Object(const Info& info, const Record& r) {
    auto start = Begin(info.last);
    for (auto& m : info.members) {
        // Has to come before Value, while the writer still stands where the value will begin.
        Offset(start, m.index);
        Value(*m.type, At(r, m));
    }
    End(start);
}

void Writer::Value(const Type& t, const void* value) {
    switch (t.kind) {
    case Kind::Text: {
        auto& text = *static_cast<const Text*>(value);
        if (text.isNull()) return Null();
        Count(text.size());
        return Copy(text.data(), text.size());
    }
    case Kind::Record: {
        auto* r = static_cast<const PtrBase*>(value)->record();
        return r ? Object(t.info(), *r) : Null();
    }
    case Kind::Union: {
        auto* r = static_cast<const PtrBase*>(value)->record();
        if (!r) return Null();
        // The case decides the table, so an object of a derived class without a case of its own is
        // written with only the members of the case that holds it.
        auto& info = t.cases().Of(*r);
        Text key = t.cases().key ? t.cases().key(*r) : std::string(info.name);
        auto start = m_at;
        // Room for the size, which End fills in and which counts these four bytes too.
        Int(0);
        Value(TypeOf<Text>(), &key);
        Object(info, *r);
        return End(start);
    }
    case Kind::List:
    case Kind::Dict: {
        auto& list = *static_cast<const ListBase*>(value);
        if (list.isNull()) return Null();
        Count(list.size());
        auto* item = static_cast<const char*>(list.data());
        if (SameInMemory(*t.item)) return Copy(item, list.size() * t.item->size);
        for (size_t i = 0; i < list.size(); ++i, item += t.item->size) Value(*t.item, item);
        return;
    }
    case Kind::Pair: Value(*t.key, value); return Value(*t.item, static_cast<const char*>(value) + t.valueAt);
    // By stored, not size: a DateTime goes out as 12 bytes, 8 of seconds and 4 of nanoseconds.
    default: return Copy(value, t.stored);
    }
}

void Write(Bytes& out, const Type& t, const void* value) { Writer(out).Value(t, value); }
void Write(Bytes& out, const Info& info, const Record& r) { Writer(out).Object(info, r); }

// Replaces what is not UTF-8 by U+FFFD. Sound stretches are copied only when a broken place turns
// up, from `kept` up to it, and the rest at the end.
std::string Utf8(std::string_view s) {
    uint8_t bits = 0;
    for (uint8_t c : s) bits |= c;
    if (bits < 0x80) return std::string(s); // nearly all are ASCII

    std::string mended;
    size_t kept = 0; // up to here all is in `mended`
    for (auto rest = s; !rest.empty();) {
        if (uint8_t(rest[0]) < 0x80) {
            rest.remove_prefix(1);
            continue;
        }
        auto at = s.size() - rest.size();
        if (TakeChar(rest) != 0xFFFD) continue;
        mended.append(s, kept, at - kept).append("\uFFFD");
        kept = s.size() - rest.size();
    }
    return mended.append(s, kept);
}

StoredObject::StoredObject(const Info& info, Input from, Input stop) : begin(from) {
    auto room = size_t(stop - from);
    if (room < 12) throw Error(std::string(info.name) + " ends within its header");
    int32_t size = ReadInt(from);
    last = ReadInt(from + 4);
    // With a size of 20, last can be at most (20 - 12) / 4 = 2. Dividing avoids an overflow of 4 *
    // last, and the offsets are sure to lie within the object.
    if (size < 12 || size_t(size) > room || last < 0 || last > (size - 12) / 4)
        throw Error(std::string(info.name) + " has a size of " + std::to_string(size) + " and a last index of "
                    + std::to_string(last) + " where " + std::to_string(room) + " bytes are left");
    end = from + size;
    values = from + 12 + 4 * last;
}

void StoredObject::Outside() { throw Error("lies outside its record"); }

namespace {
// A type of its own, so that ReadObject can let it pass without putting the path of members before
// its message.
struct UnknownKey : Error {
    UnknownKey(const Text& key) : Error("Unknown unionKey type of Union: " + key) {}
};

Input ReadObject(const Info& info, Record& to, Input from, Input end, int depth) {
    if (depth > kMaxDepth) throw Error(std::string(info.name) + " is nested too deeply");
    StoredObject o(info, from, end);
    Input free = o.values; // where the next value can begin
    for (auto& m : info.members) {
        try {
            if (auto* at = o.Find(m.index)) {
                // Values have to lie in index order. Gaps between them are allowed, but no two
                // members can share bytes.
                if (at < free) throw Error("overlaps the value before it");
                free = ReadValue(*m.type, At(to, m), at, o.end, depth);
            } else {
                // The record may hold old values, so a member that was not stored is cleared, not
                // left alone.
                Reset(*m.type, At(to, m));
            }
        } catch (const UnknownKey&) { throw; } catch (const Error& e) {
            // Each level puts its name in front: "A.b C.d is cut off".
            throw Error(std::string(info.name) + "." + m.name + " " + e.what());
        }
    }
    // Not the end of the last value: what this table has no member for is skipped.
    return o.end;
}

// The count of a text, list or dictionary whose items take at least `least` bytes each; -1 for null.
int32_t ReadCount(Input& from, Input end, size_t least) {
    if (end - from < 4) throw Error("is cut off");
    int32_t n = ReadInt(from);
    from += 4;
    // Divides instead of multiplying: with 30 bytes left and at least 12 for each item, a count of
    // 3 is refused before memory is taken for it.
    if (n < -1 || n > kMaxCount || (n > 0 && size_t(n) > size_t(end - from) / least))
        throw Error("has a count of " + std::to_string(n) + " where " + std::to_string(end - from)
                    + " bytes are left (at most " + std::to_string(kMaxCount) + " items can be read)");
    return n;
}
}

Input ReadValue(const Type& t, void* to, Input from, Input end, int depth) {
    // Covers the kinds of fixed size; for the others stored is 0, and they check for themselves.
    if (end - from < t.stored) throw Error("is cut off");
    switch (t.kind) {
    case Kind::Bool: *static_cast<bool*>(to) = *from; return from + 1;
    case Kind::DateTime: {
        DateTime d;
        std::memcpy(&d.seconds, from, 8);
        std::memcpy(&d.nanoseconds, from + 8, 4);
        // As unsigned numbers, negative nanoseconds are above the limit too. The seconds run from
        // the start of year 1 to the end of 9999.
        if (d.seconds < -62'135'596'800 || d.seconds >= 253'402'300'800 || uint32_t(d.nanoseconds) > 999'999'999)
            throw Error("is no time: " + std::to_string(d.seconds) + " s and " + std::to_string(d.nanoseconds) + " ns");
        *static_cast<DateTime*>(to) = d;
        return from + 12;
    }
    case Kind::Text: {
        auto count = ReadCount(from, end, 1);
        auto& text = *static_cast<Text*>(to);
        if (count < 0) {
            text = nullptr;
            return from;
        }
        text = Utf8({reinterpret_cast<const char*>(from), size_t(count)});
        return from + count;
    }
    case Kind::Record:
    case Kind::Union: {
        if (end - from < 4) throw Error("is cut off");
        auto size = ReadInt(from);
        auto& r = *static_cast<PtrBase*>(to);
        r = {};
        if (size == -1) return from + 4;
        const Info* info = nullptr;
        if (t.kind == Kind::Union) {
            if (size < 4 || size > end - from)
                throw Error("has a size of " + std::to_string(size) + " where " + std::to_string(end - from)
                            + " bytes are left");
            end = from + size;
            Text key;
            from = ReadValue(TypeOf<Text>(), &key, from + 4, end);
            auto& cases = t.cases();
            info = cases.Find(key);
            if (!info && !cases.other) throw UnknownKey(key);
            if (!info) {
                r = PtrBase(cases.other->create());
                return end;
            }
        } else {
            // Here `from` still stands at the size, which ReadObject reads again as part of the
            // header.
            info = &t.info();
        }
        r = PtrBase(info->create());
        auto* behind = ReadObject(*info, *r.record(), from, end, depth + 1);
        return t.kind == Kind::Union ? end : behind;
    }
    case Kind::List:
    case Kind::Dict: {
        auto count = ReadCount(from, end, LeastSize(*t.item));
        auto& list = *static_cast<ListBase*>(to);
        list.reset();
        if (count < 0) return from;
        list.resize(*t.item, size_t(count));
        auto* item = static_cast<char*>(list.data());
        if (SameInMemory(*t.item)) {
            std::memcpy(item, from, size_t(count) * t.item->size);
            return from + size_t(count) * t.item->size;
        }
        for (size_t i = 0; i < size_t(count); ++i, item += t.item->size) {
            from = ReadValue(*t.item, item, from, end, depth);
            // Linked only after the item was read, since its key has to be there by then.
            if (t.kind == Kind::Dict && !list.link(i)) throw Error("has a key twice");
        }
        return from;
    }
    case Kind::Pair:
        from = ReadValue(*t.key, to, from, end, depth);
        return ReadValue(*t.item, static_cast<char*>(to) + t.valueAt, from, end, depth);
    default: std::memcpy(to, from, t.size); return from + t.size;
    }
}

void Read(ByteView b, const Type& t, void* value) { ReadValue(t, value, b.data(), b.data() + b.size()); }
void Read(ByteView b, const Info& info, Record& r) { ReadObject(info, r, b.data(), b.data() + b.size(), 0); }
}
