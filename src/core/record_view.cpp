/*
 * Reads, changes and writes back a stored record while decoding only what is asked for. The
 * constructor finds the place of each member and opens views of the records inside, so nesting and
 * overlaps are checked before the first read. Numbers that have a place in the bytes are changed
 * there. Everything else goes to m_values or to an inner view, and what may differ from the bytes
 * then marks this view and those around it. Write goes by these marks: it copies the bytes whole
 * or puts the record together again.
 */
#include "record_view.h"
#include "record_bytes.h"

namespace record {

namespace {
// Where a stored value ends, by its sizes and counts alone. One that is damaged has all the room there is.
Input EndOf(const Type& t, Input from, Input end) {
    auto behind = [&](int64_t count) { return from + std::min<int64_t>(count, end - from); };
    if (t.stored) return behind(t.stored);
    if (t.kind == Kind::Pair) return EndOf(*t.item, EndOf(*t.key, from, end), end);
    if (end - from < 4) return end;
    int64_t n = ReadInt(from);
    // -1 is a null and takes just its four bytes. Another negative count is damage, so the value
    // takes all up to end.
    if (n < 0) return n == -1 ? from + 4 : end;
    if (t.kind == Kind::Text) return behind(4 + n);
    // A record's size counts its own four bytes, a text's does not: 10 ends a record after 10
    // bytes and a text after 14.
    if (t.kind == Kind::Record || t.kind == Kind::Union) return n < 4 ? end : behind(n);
    for (from += 4; n > 0 && from < end; --n) from = EndOf(*t.item, from, end);
    return from;
}
}

std::unique_ptr<View> View::Open(const Info& info, std::span<uint8_t> stored, View* outer) {
    if (stored.size() >= 4 && ReadInt(stored.data()) == -1) return nullptr;
    return std::unique_ptr<View>(new View(info, stored, outer));
}

View::View(const Info& info, std::span<uint8_t> stored, View* outer)
    : m_info(info), m_pOuter(outer), m_nDepth(outer ? outer->m_nDepth + 1 : 0), m_slots(info.members.size()) {
    // The outermost view has depth 0. The check comes before inner views are opened, so it bounds
    // the recursion through Open.
    if (m_nDepth > kMaxDepth) throw Error(std::string(info.name) + " is nested too deeply");
    StoredObject o(info, stored.data(), stored.data() + stored.size());
    m_bytes = stored.first(size_t(o.end - o.begin));
    m_bIncomplete = o.last < info.last;

    // From the last value to the first, each ends before the next one, or a few bytes could stand for many records.
    auto end = uint32_t(m_bytes.size());
    // With values at 12 and 20 in 30 bytes, the later one gets 20 to 30 and the earlier one 12 to
    // 20.
    for (auto i = m_slots.size(); i-- > 0;) {
        auto& m = info.members[i];
        auto* at = o.Find(m.index);
        if (!at) continue;
        auto& s = m_slots[i];
        s.at = uint32_t(at - o.begin);
        s.end = end;
        if (s.at + LeastSize(*m.type) > end)
            throw Error(std::string(info.name) + "." + m.name + " reaches into the next value");
        end = s.at;
        if (m.type->kind == Kind::Record) s.inner = Open(m.type->info(), m_bytes.subspan(s.at, s.end - s.at), this);
    }
}

void* View::value(int slot) const {
    if (!m_values) {
        m_values = PtrBase(m_info.create());
        for (auto& m : m_info.members) Reset(*m.type, At(*m_values.record(), m)); // a record can begin with others
    }
    return At(*m_values.record(), m_info.members[size_t(slot)]);
}

int View::slot(size_t offset) const {
    for (size_t i = 0; i < m_slots.size(); ++i)
        if (m_info.members[i].offset == offset) return int(i);
    throw std::logic_error(std::string(m_info.name) + " does not store this member");
}

void View::get(int slot, void* fixed) const {
    auto& s = m_slots[size_t(slot)];
    auto& t = *m_info.members[size_t(slot)].type;
    if (s.at)
        ReadValue(t, fixed, &m_bytes[s.at], &m_bytes[s.at] + t.stored);
    else
        Assign(t, fixed, value(slot));
}

void View::set(int slot, const void* fixed) {
    auto& s = m_slots[size_t(slot)];
    auto& t = *m_info.members[size_t(slot)].type;
    if (s.at) {
        // No mark is needed: an inner view shares these bytes with the outer one, or place has
        // marked that already.
        std::memcpy(&m_bytes[s.at], fixed, t.stored);
    } else { // the bytes have no room for it
        Assign(t, value(slot), fixed);
        // This makes Write rebuild the record itself. Those around it need the mark, or they would
        // copy their old bytes.
        m_bIncomplete = true;
        if (m_pOuter) m_pOuter->mark();
    }
}

const void* View::decoded(int slot) {
    auto& s = m_slots[size_t(slot)];
    auto& t = *m_info.members[size_t(slot)].type;
    if (s.at && !s.held) {
        if (t.kind != Kind::Text) mark(); // who holds its records can change them
        ReadValue(t, value(slot), &m_bytes[s.at], m_bytes.data() + s.end);
        s.held = true;
    }
    return value(slot);
}

void View::assign(int slot, const void* value) {
    auto& t = *m_info.members[size_t(slot)].type;
    if (t.kind == Kind::Record) {
        Bytes b;
        record::Write(b, t, value);
        return place(slot, std::move(b));
    }
    mark();
    Assign(t, this->value(slot), value);
    m_slots[size_t(slot)].held = true;
}

void View::place(int slot, Bytes stored) {
    auto& inner = m_slots[size_t(slot)].inner;
    auto fresh = Open(m_info.members[size_t(slot)].type->info(), stored, this);
    if (fresh) fresh->m_own = std::move(stored); // the span stays good: moving a vector keeps its buffer
    mark();
    if (inner) m_replaced.push_back(std::move(inner));
    inner = std::move(fresh);
}

void View::Write(Writer& w) const {
    if (!m_bChanged && !m_bIncomplete) return w.Copy(m_bytes.data(), m_bytes.size());
    auto start = w.Begin(m_info.last);
    for (size_t i = 0; i < m_slots.size(); ++i) {
        auto& s = m_slots[i];
        auto& m = m_info.members[i];
        w.Offset(start, m.index);
        if (s.inner) {
            s.inner->Write(w);
        } else if (m.type->kind == Kind::Record) {
            w.Null();
        } else if (s.held || !s.at) {
            // A member that the bytes lack comes from m_values too, with what Reset gave it unless
            // a value was set.
            w.Value(*m.type, value(int(i)));
        } else { // its own bytes, undecoded; what may lie behind them is not carried along
            auto* at = &m_bytes[s.at];
            w.Copy(at, size_t(EndOf(*m.type, at, m_bytes.data() + s.end) - at));
        }
    }
    w.End(start);
}

Bytes ToBytes(const View& v) {
    Bytes b;
    {
        Writer w(b);
        v.Write(w);
    }
    return b;
}
}
