/*
 * Turns an object stream into values in two passes. Graph's constructor runs Scanner over the
 * bytes from the header to the end mark; it checks lengths, ids and nesting, lists classes and
 * objects, and fills a table from id to place. Values are decoded only afterwards: Graph::Find
 * looks an id up in that table, and Items reads members or items straight from the stream, both
 * relying on what the first pass has checked. Texts and names are views into the stream, which has
 * to outlive them.
 */
#include "nrbf.h"
#include "record.h"

namespace nrbf {
namespace {

constexpr int kMaxDepth = 200;              // of objects written within objects
constexpr uint32_t kArray = 1u << 31;       // marks the type of an array
constexpr uint32_t kAwaited = 1, kUsed = 2; // entries of ids: referred to, but not there yet; where it is, from here on

[[noreturn]] void Damaged(const char* what) { throw record::Error(std::string("damaged object stream: ") + what); }

// Throws for None and for bytes that name no type, so callers also use it to check a type byte.
size_t SizeOf(Plain type) { // 0 if it varies
    switch (type) {
    case Plain::Bool:
    case Plain::Byte:
    case Plain::Int8: return 1;
    case Plain::Int16:
    case Plain::UInt16: return 2;
    case Plain::Int32:
    case Plain::UInt32:
    case Plain::Float: return 4;
    case Plain::Double:
    case Plain::Int64:
    case Plain::UInt64:
    case Plain::TimeSpan:
    case Plain::DateTime: return 8;
    case Plain::Char:
    case Plain::Decimal:
    case Plain::Text: return 0;
    case Plain::None: break;
    }
    Damaged("unknown type");
}

Value Whole(int64_t n, Value::Kind kind = Value::Kind::Whole) {
    Value v;
    v.kind = kind;
    v.whole = n;
    return v;
}
Value Fraction(double f) {
    Value v;
    v.kind = Value::Kind::Fraction;
    v.fraction = f;
    return v;
}
Value ToValue(std::string_view text) {
    Value v;
    v.kind = Value::Kind::Text;
    v.size = static_cast<uint32_t>(text.size());
    v.bytes = text.data();
    return v;
}
}

const uint8_t* Input::Take(size_t size) {
    // Compares with what is left before m_at moves, so a huge size can't wrap the pointer round.
    if (size > static_cast<size_t>(m_end - m_at)) Damaged("cut off");
    m_at += size;
    return m_at - size;
}
template <class T> T Input::Take() {
    T value;
    std::memcpy(&value, Take(sizeof value), sizeof value);
    return value;
}
// The length comes first, seven bits to a byte, lowest first, with the high bit set while more
// follow. The bytes AC 02 give 0x2c + (2 << 7) = 300.
std::string_view Input::TakeText() {
    size_t size = 0;
    for (int bits = 0;; bits += 7) {
        auto b = Take<uint8_t>();
        size |= size_t(b & 0x7f) << bits;
        if (b < 0x80) break;
        if (bits == 28) Damaged("unending count");
    }
    return {reinterpret_cast<const char*>(Take(size)), size};
}
Tag Input::TakeTag() {
    for (;;) {
        auto tag = Take<Tag>();
        if (tag != Tag::Library) return tag;
        Take<int32_t>();
        TakeText();
    }
}
Value Input::TakePlain(Plain type) {
    switch (type) {
    case Plain::Bool: return Whole(Take<uint8_t>() != 0, Value::Kind::Bool);
    case Plain::Byte: return Whole(Take<uint8_t>());
    case Plain::Int8: return Whole(Take<int8_t>());
    case Plain::Int16: return Whole(Take<int16_t>());
    case Plain::UInt16: return Whole(Take<uint16_t>());
    case Plain::Int32: return Whole(Take<int32_t>());
    case Plain::UInt32: return Whole(Take<uint32_t>());
    case Plain::Int64:
    case Plain::TimeSpan: return Whole(Take<int64_t>());
    case Plain::UInt64: {
        auto n = Take<uint64_t>();
        return n > INT64_MAX ? Fraction(static_cast<double>(n)) : Whole(static_cast<int64_t>(n));
    }
    case Plain::Float: return Fraction(Take<float>());
    case Plain::Double: return Fraction(Take<double>());
    case Plain::DateTime: return Whole(Take<int64_t>() & 0x3fffffffffffffff, Value::Kind::Time);
    case Plain::Decimal:
    case Plain::Text: return ToValue(TakeText());
    case Plain::Char: {
        // The first byte gives the length in UTF-8: E2 is below F0, so three bytes are taken. At
        // the end of the stream lead is 0, and Take(1) reports the damage.
        auto lead = m_at < m_end ? *m_at : 0;
        size_t size = lead < 0xc0 ? 1 : lead < 0xe0 ? 2 : lead < 0xf0 ? 3 : 4;
        return ToValue({reinterpret_cast<const char*>(Take(size)), size});
    }
    case Plain::None: break;
    }
    Damaged("unknown type");
}

// The first walk through a stream: checks everything, notes where the objects are.
class Scanner : Input {
public:
    explicit Scanner(Graph& graph)
        : Input(graph.m_stream.data(), graph.m_stream.data() + graph.m_stream.size()), m_graph(graph), m_begin(m_at) {}

    void Run() {
        if (Take<Tag>() != Tag::Header) Damaged("no header");
        m_graph.m_root = Take<int32_t>();
        Take<int32_t>();
        if (Take<int32_t>() != 1 || Take<int32_t>() != 0) Damaged("unknown version");
        // The root counts as referred to from the start, so a stream that never defines it fails
        // the check below.
        Refer(m_graph.m_root);
        m_graph.m_objects.reserve(m_graph.m_stream.size() / 9); // more there can't be
        for (Tag tag; (tag = TakeTag()) != Tag::End;) Scan(tag, 0);
        bool missing = false;
        for (auto& ids : m_graph.m_ids) missing |= std::find(ids.begin(), ids.end(), kAwaited) != ids.end();
        for (auto& [id, entry] : m_graph.m_farIds) missing |= entry == kAwaited;
        if (missing) Damaged("reference to a missing object");
    }

private:
    uint32_t Here() const { return static_cast<uint32_t>(m_at - m_begin); }
    uint32_t TakeCount() {
        auto n = Take<int32_t>();
        if (n < 0) Damaged("negative count");
        return static_cast<uint32_t>(n);
    }

    // Finds or makes the entry of an id, 0 if new. Small ids lie in a vector by their absolute
    // value, one vector per sign; those from m_mostIds up go to the map, so that a single id of
    // two billion doesn't ask for gigabytes. The absolute value of INT32_MIN needs the 64 bits.
    uint32_t& Entry(int32_t id) {
        auto& ids = m_graph.m_ids[id < 0];
        auto i = static_cast<size_t>(std::abs(int64_t(id)));
        if (i >= m_mostIds) return m_graph.m_farIds[id];
        if (i >= ids.size()) {
            ids.reserve(m_mostIds); // memory that nobody touches costs nothing
            // Must not grow past m_mostIds: Graph::Find takes ids beyond the vector's size for far
            // ones.
            ids.resize(std::min(m_mostIds, i + 1024));
        }
        return ids[i];
    }
    void Refer(int32_t id) {
        auto& entry = Entry(id);
        if (!entry) entry = kAwaited;
    }
    void Define(int32_t id, uint32_t place, bool text) {
        auto& entry = Entry(id);
        if (entry >= kUsed) Damaged("two objects with one id");
        // The lowest bit marks a text, whose place is a byte position; the place of an object or
        // array is its index in m_objects. A text at byte 100 gets 2 + 200 + 1 = 203, object 7
        // gets 16. As the stream is shorter than INT32_MAX, this fits 32 bits.
        entry = kUsed + place * 2 + text;
    }

    MemberType TakeAddition(MemberKind kind) {
        switch (kind) {
        case MemberKind::Plain:
        case MemberKind::PlainArray: {
            auto plain = Take<Plain>();
            SizeOf(plain); // known?
            return {kind, plain};
        }
        case MemberKind::Class:
            TakeText();
            Take<int32_t>();
            break;
        case MemberKind::SystemClass: TakeText(); break;
        default:
            if (kind > MemberKind::PlainArray) Damaged("unknown kind of member");
        }
        return {kind, Plain::None};
    }
    // Reads a class description, which stands before the members of the first object of that
    // class, and returns its index in m_classes. Names, all kinds, all additions and the library
    // id follow in this order.
    uint32_t TakeClass(Tag tag, int32_t id) {
        Class c;
        c.name = TakeText();
        auto count = TakeCount();
        // Each name takes at least one byte, so a false count is caught before memory is taken for
        // it.
        if (count > static_cast<size_t>(m_end - m_at)) Damaged("more members than there is room for");
        for (uint32_t i = 0; i < count; ++i) {
            // A property's own field is called "<nIdx>k__BackingField", an inherited one "BaseStringInfo+...".
            auto name = TakeText();
            name.remove_prefix(name.rfind('+') + 1);
            // In "<nIdx>k__BackingField" the '>' is at 5, which leaves the 4 characters from 1 on.
            if (name.starts_with('<')) name = name.substr(1, name.find('>') - 1);
            c.members.push_back(name);
        }
        c.types.resize(count, {MemberKind::Object, Plain::None});
        if (tag == Tag::Class || tag == Tag::SystemClass) {
            for (auto& type : c.types) type.kind = Take<MemberKind>();
            for (auto& type : c.types) type = TakeAddition(type.kind);
        }
        if (tag == Tag::Class || tag == Tag::ClassUntyped) Take<int32_t>(); // the library
        m_graph.m_classes.push_back(std::move(c));
        // Later objects name their class by the id of this object. The entry is made before the
        // members are scanned, so objects within this one can already use it.
        return m_classOf[id] = static_cast<uint32_t>(m_graph.m_classes.size() - 1);
    }

    // Enters an object or array before its contents are scanned, so Here() is its first member or
    // item and those within it get higher numbers. The caller sets the end once it has walked
    // through.
    size_t Open(int32_t id, uint32_t type, uint32_t count, int depth) {
        if (depth > kMaxDepth) Damaged("nested too deeply");
        auto number = m_graph.m_objects.size();
        Define(id, static_cast<uint32_t>(number), false);
        m_graph.m_objects.push_back({Here(), 0, type, count});
        return number;
    }
    void ScanObject(int32_t id, uint32_t type, int depth) {
        auto number = Open(id, type, 0, depth);
        auto* types = m_graph.m_classes[type].types.data(); // stays where it is when classes come
        auto count = m_graph.m_classes[type].types.size();
        for (size_t i = 0; i < count; ++i) ScanMember(types[i], depth);
        m_graph.m_objects[number].end = Here();
    }
    void ScanArray(int32_t id, uint32_t count, MemberType type, int depth) {
        auto number =
            Open(id, kArray | static_cast<uint32_t>(type.kind) << 8 | static_cast<uint32_t>(type.plain), count, depth);
        // Items of fixed size are skipped as one block: 1000 of Int32 are 4000 bytes. The loop
        // below then has nothing to do.
        if (auto size = type.kind == MemberKind::Plain ? SizeOf(type.plain) : 0) {
            Take(count * size);
            count = 0;
        }
        for (uint32_t i = 0; i < count; ++i) {
            if (type.kind == MemberKind::Plain) {
                TakePlain(type.plain);
                continue;
            }
            auto tag = TakeTag();
            if (tag == Tag::FewNulls || tag == Tag::ManyNulls) {
                auto nulls = tag == Tag::FewNulls ? Take<uint8_t>() : TakeCount();
                if (!nulls || nulls > count - i) Damaged("more nulls than items");
                // The loop adds the last one: at i = 3, five nulls lead to 7, then 8.
                i += nulls - 1;
            } else {
                Scan(tag, depth);
            }
        }
        m_graph.m_objects[number].end = Here();
    }
    // Treats arrays of any rank as flat: 3 by 4 is 12 items in a row. Lengths and lower bounds are
    // not kept.
    void ScanAnyArray(int depth) {
        auto id = Take<int32_t>();
        auto kind = Take<uint8_t>();
        auto rank = TakeCount();
        uint64_t count = 1;
        if (kind > 5 || !rank || rank > 32) Damaged("unknown kind of array");
        for (uint32_t i = 0; i < rank; ++i) {
            // Checked after each factor, the product stays below 2^62 and can't overflow before it
            // is refused.
            count *= TakeCount();
            if (count > INT32_MAX) Damaged("too large an array");
        }
        if (kind > 2) Take(rank * 4); // lower bounds
        auto type = TakeAddition(Take<MemberKind>());
        ScanArray(id, static_cast<uint32_t>(count), type, depth);
    }

    void ScanMember(MemberType type, int depth) {
        if (type.kind != MemberKind::Plain)
            Scan(TakeTag(), depth);
        else if (auto size = SizeOf(type.plain))
            Take(size);
        else
            TakePlain(type.plain);
    }
    void Scan(Tag tag, int depth) {
        switch (tag) {
        case Tag::SameClass: {
            auto id = Take<int32_t>();
            auto c = m_classOf.find(Take<int32_t>());
            if (c == m_classOf.end()) Damaged("object of a missing class");
            return ScanObject(id, c->second, depth + 1);
        }
        case Tag::SystemClassUntyped:
        case Tag::ClassUntyped:
        case Tag::SystemClass:
        case Tag::Class: {
            auto id = Take<int32_t>();
            return ScanObject(id, TakeClass(tag, id), depth + 1);
        }
        case Tag::Text: {
            auto id = Take<int32_t>();
            Define(id, Here(), true);
            TakeText();
            return;
        }
        case Tag::Array: return ScanAnyArray(depth + 1);
        case Tag::PlainArray: {
            auto id = Take<int32_t>();
            // Taken in a statement of its own, since the order in which arguments are evaluated is
            // not fixed.
            auto count = TakeCount();
            return ScanArray(id, count, {MemberKind::Plain, Take<Plain>()}, depth + 1);
        }
        case Tag::ObjectArray:
        case Tag::TextArray: {
            auto id = Take<int32_t>();
            return ScanArray(id, TakeCount(), {MemberKind::Object, Plain::None}, depth + 1);
        }
        case Tag::Plain: TakePlain(Take<Plain>()); return;
        case Tag::Reference: return Refer(Take<int32_t>());
        case Tag::Null: return;
        // Runs of nulls end up here too: they are allowed only in arrays, where ScanArray takes
        // them itself.
        default: Damaged("unexpected record");
        }
    }

    Graph& m_graph;
    const uint8_t* m_begin;
    const size_t m_mostIds = m_graph.m_stream.size() / 6 + 2; // the smallest object with an id takes 6 bytes
    std::unordered_map<int32_t, uint32_t> m_classOf;          // the objects that describe theirs
};

Graph::Graph(ByteView stream) : m_stream(stream) {
    if (stream.size() >= INT32_MAX) Damaged("too large");
    Scanner(*this).Run();
}

// Undoes what Define packed: 203 - 2 is 201, which is odd, so a text at byte 100; 16 - 2 is 14, so
// object 7. The id has to be one that the scan has seen.
Value Graph::Find(int32_t id) const {
    auto& ids = m_ids[id < 0];
    auto i = static_cast<size_t>(std::abs(int64_t(id)));
    auto place = (i < ids.size() ? ids[i] : m_farIds.at(id)) - kUsed;
    if (place % 2) return ToValue(Input(m_stream.data() + place / 2, m_stream.data() + m_stream.size()).TakeText());
    auto& object = m_objects[place / 2];
    auto v = Whole(place / 2, object.type & kArray ? Value::Kind::Array : Value::Kind::Object);
    v.size = object.count;
    return v;
}

// The value has to be an object or array of this very graph, since its number is used as an index
// unchecked.
Items::Items(const Graph& graph, const Value& value)
    : Input(graph.m_stream.data(), graph.m_stream.data() + graph.m_stream.size()), m_graph(graph) {
    auto& object = graph.m_objects[static_cast<size_t>(value.whole)];
    m_at += object.begin;
    m_bArray = value.kind == Value::Kind::Array;
    if (m_bArray)
        m_arrayType = {static_cast<MemberKind>(object.type >> 8 & 0xff), static_cast<Plain>(object.type & 0xff)};
    else
        m_type = graph.m_classes[object.type].types.data();
}

// Gives one member or item and moves on. It doesn't notice the end: callers may ask at most once
// per member of the class, or value.size times for an array.
Value Items::Next() {
    if (m_nulls) {
        --m_nulls;
        return Value();
    }
    auto type = m_bArray ? m_arrayType : *m_type++;
    if (type.kind == MemberKind::Plain) return TakePlain(type.plain);
    switch (TakeTag()) {
    case Tag::Null: return {};
    // The null returned now is one of them: of 5, 4 are left.
    case Tag::FewNulls: m_nulls = Take<uint8_t>() - 1u; return {};
    case Tag::ManyNulls: m_nulls = Take<uint32_t>() - 1; return {};
    case Tag::Plain: return TakePlain(Take<Plain>());
    case Tag::Reference: return m_graph.Find(Take<int32_t>());
    case Tag::Text: Take<int32_t>(); return ToValue(TakeText());
    default: // an object or array, written in place
        // All these records begin with their id. The jump to the end passes over the contents,
        // which need an Items of their own.
        auto value = m_graph.Find(Take<int32_t>());
        m_at = m_graph.m_stream.data() + m_graph.m_objects[static_cast<size_t>(value.whole)].end;
        return value;
    }
}

// Cuts at '[' first, since the type arguments of a generic class contain dots too:
// "A.List`1[[B.C]]" gives "List`1". Without a dot or '+' the whole name stays.
std::string_view ShortName(std::string_view className) {
    className = className.substr(0, className.find('['));
    return className.substr(className.find_last_of(".+") + 1);
}
}
