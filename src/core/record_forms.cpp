/*
 * Turns records into JSON, back again and into text for logs. JSON passes through a tree of nodes
 * both ways: ParseJson builds the tree from the library's events and FromNode writes it into an
 * object, while ToNode makes the tree and ToJson writes it out. The walks over records pair a Type
 * with an untyped pointer, so the two must belong together; there is no check at run time. For
 * JSON, the functions for a value and those for a record with its Info call one another down to
 * the leaves. The texts of decimals and times made at the end serve both JSON and logs.
 */
#include "record_forms.h"
#include "clock.h"
#include "message.h"
#include "numbers.h"
#include "text.h"
#include <charconv>
#include <ctime>
#include <nlohmann/json.hpp>

namespace record {

// The search is linear and the result points into this node, so it lasts no longer than the node
// stays unchanged.
const Node* Node::Find(std::string_view name) const {
    auto* fields = as<Fields>();
    if (!fields) return nullptr;
    for (auto i = fields->rbegin(); i != fields->rend(); ++i) // the last one counts, as when reading a record
        if (i->first == name) return &i->second;
    return nullptr;
}

// JSON texts, by way of the library.
namespace {

// Builds the tree while the library parses. m_open points into the tree itself, which works
// because a list or object grows only while it is the innermost open one: its children have then
// been closed and popped, so no kept pointer is left dangling when the vector moves its items.
class Builder : public nlohmann::json_sax<nlohmann::json> {
public:
    Node root;

    bool null() override { return Add(nullptr); }
    bool boolean(bool b) override { return Add(b); }
    bool number_integer(int64_t n) override { return Add(n); }
    // The library reports whole numbers without a minus sign here. Up to 9223372036854775807 they
    // stay exact; 9223372036854775808 and above become a double and may lose their last digits.
    bool number_unsigned(uint64_t n) override { return n <= INT64_MAX ? Add(int64_t(n)) : Add(double(n)); }
    bool number_float(double f, const std::string&) override { return Add(f); }
    bool string(std::string& s) override { return Add(std::move(s)); }
    bool binary(binary_t&) override { return false; }
    bool start_array(size_t) override { return Open(Nodes()); }
    bool start_object(size_t) override { return Open(Fields()); }
    bool end_array() override { return Close(); }
    bool end_object() override { return Close(); }
    // Adds the member with a null value at once; the next Add from this object overwrites it. A
    // repeated key gets a second entry, and the readers decide what that means.
    bool key(std::string& s) override {
        std::get<Fields>(*m_open.back()).emplace_back(std::move(s), Node());
        return true;
    }
    // Throwing ends the parse at once, which is why ParseJson needs no look at the result of
    // sax_parse.
    bool parse_error(size_t at, const std::string&, const nlohmann::detail::exception&) override {
        throw Error("broken JSON near byte " + std::to_string(at));
    }

private:
    // Puts the value where the parse stands: as the root, as a new list item, or as the value of
    // the latest key. The returned address is what Open keeps for the values that follow.
    Node* Add(Node n) {
        if (m_open.empty()) return &(root = std::move(n));
        if (auto* list = std::get_if<Nodes>(m_open.back())) return &list->emplace_back(std::move(n));
        return &(std::get<Fields>(*m_open.back()).back().second = std::move(n));
    }
    bool Open(Node n) {
        // The 201st open level is refused. The limit also bounds the recursion of whatever walks a
        // parsed tree later, such as Append and FromNode.
        if (m_open.size() == 200) throw Error("JSON nested too deeply");
        m_open.push_back(Add(std::move(n)));
        return true;
    }
    bool Close() {
        m_open.pop_back();
        return true;
    }
    std::vector<Node*> m_open; // the arrays and objects that have not ended
};

void Append(std::string& out, const nlohmann::json& leaf) {
    // With the replace handler, broken UTF-8 comes out as U+FFFD; the library's default would
    // throw. A double that is infinite or not a number is written as null.
    out += leaf.dump(-1, ' ', false, nlohmann::json::error_handler_t::replace);
}
void Append(std::string& out, const std::string& s) {
    // Bytes from 0x80 up fail this test whether char is signed or not, so text beyond ASCII goes
    // to the library, which checks its encoding.
    auto plain = [](char c) { return c >= ' ' && c <= '~' && c != '"' && c != '\\'; };
    if (!std::all_of(s.begin(), s.end(), plain)) return Append(out, nlohmann::json(s)); // slower
    out.append("\"").append(s).append("\"");
}
void Append(std::string& out, const Node& n) {
    if (auto* list = n.as<Nodes>()) {
        out += '[';
        for (auto& i : *list) {
            if (&i != list->data()) out += ',';
            Append(out, i);
        }
        out += ']';
    } else if (auto* fields = n.as<Fields>()) {
        out += '{';
        for (auto& i : *fields) {
            if (&i != fields->data()) out += ',';
            Append(out, i.first);
            out += ':';
            Append(out, i.second);
        }
        out += '}';
    } else if (auto* i = n.as<int64_t>()) {
        out += std::to_string(*i);
    } else if (auto* b = n.as<bool>()) {
        out += *b ? "true" : "false";
    } else if (auto* f = n.as<double>()) {
        Append(out, nlohmann::json(*f));
    } else if (auto* s = n.as<std::string>()) {
        Append(out, *s);
    } else {
        out += "null";
    }
}
}

Node ParseJson(std::string_view s) {
    Builder b;
    nlohmann::json::sax_parse(s, &b);
    // A member is not moved implicitly on return; without std::move the whole tree would be
    // copied.
    return std::move(b.root);
}

std::string ToJson(const Node& n) {
    std::string out;
    Append(out, n);
    return out;
}

// Records as trees of nodes.
namespace {

const Info& InfoFor(const Type& t, const Record& r) { return t.kind == Kind::Union ? t.cases().Of(r) : t.info(); }

// Kinds not named here are read as eight bytes, so callers must deal with floats, texts, records
// and the like before they get here.
int64_t Whole(const Type& t, const void* v) {
    switch (t.kind) {
    case Kind::Bool: return *static_cast<const bool*>(v);
    case Kind::Byte: return *static_cast<const uint8_t*>(v);
    case Kind::Int16: return *static_cast<const int16_t*>(v);
    case Kind::Int32: return *static_cast<const int32_t*>(v);
    default: return *static_cast<const int64_t*>(v);
    }
}

Node ToNode(const Type& t, const void* v) {
    switch (t.kind) {
    case Kind::Bool: return *static_cast<const bool*>(v);
    case Kind::Float: { // 0.1f as 0.1, not 0.10000000149
        char buffer[32];
        // to_chars gives the shortest digits that lead back to the same float, and reading those
        // as a double keeps them short in JSON too.
        auto* end = std::to_chars(buffer, buffer + sizeof buffer, *static_cast<const float*>(v)).ptr;
        return ParseNumber<double>({buffer, end}).value_or(0);
    }
    case Kind::DateTime: return ToText(*static_cast<const DateTime*>(v));
    // Parsing the text yields a JSON number, not a quoted one: 12.50 becomes the double 12.5, and
    // 12 stays a whole number.
    case Kind::Decimal: return ParseJson(ToText(*static_cast<const Decimal*>(v)));
    case Kind::Text: {
        auto& text = *static_cast<const Text*>(v);
        return text.isNull() ? Node() : Node(text);
    }
    case Kind::Record:
    case Kind::Union: {
        auto* r = static_cast<const PtrBase*>(v)->record();
        return r ? ToNode(InfoFor(t, *r), *r) : Node();
    }
    case Kind::List:
    case Kind::Dict: {
        auto& list = *static_cast<const ListBase*>(v);
        // A null list becomes null, while an empty one goes on to become [] or {}.
        if (list.isNull()) return {};
        auto *item = static_cast<const char*>(list.data()), *end = item + list.size() * t.item->size;
        if (t.kind == Kind::List) {
            Nodes out;
            for (; item != end; item += t.item->size) out.push_back(ToNode(*t.item, item));
            return out;
        }
        Fields out;
        auto& pair = *t.item;
        for (; item != end; item += pair.size) {
            // JSON keys have to be texts, so a whole-number key 7 is written as "7". FromNode
            // turns it back, since ToNumber also accepts texts.
            Text key = pair.key->kind == Kind::Text ? *reinterpret_cast<const Text*>(item)
                                                    : Text(std::to_string(Whole(*pair.key, item)));
            out.emplace_back(std::move(key), ToNode(*pair.item, item + pair.valueAt));
        }
        return out;
    }
    default: return Whole(t, v);
    }
}

// Numbers are also taken from texts, as some services send them.
template <class T> T ToNumber(const Node& n) {
    if (auto* i = n.as<int64_t>()) return T(*i);
    if (auto* f = n.as<double>()) return std::is_same_v<T, double> ? T(*f) : Trunc<T>(*f);
    if (auto* b = n.as<bool>()) return *b;
    // A text that does not parse falls through to the error below, as do lists and objects. Null
    // counts as 0.
    if (auto* s = n.as<std::string>())
        if (auto x = ParseNumber<T>(*s)) return *x;
    if (n.as<std::nullptr_t>()) return 0;
    throw Error("is no number");
}

template <class T> void SetWhole(const Node& n, void* v) {
    auto i = ToNumber<int64_t>(n);
    // Converting there and back shows whether the value fits: for a byte, 300 would turn into 44
    // and -1 into 255, so both are refused.
    if (i != T(i)) throw Error("cannot hold " + std::to_string(i));
    *static_cast<T*>(v) = T(i);
}

// Writes a node into an existing value. Booleans and numbers come before the test for null because
// ToNumber makes null a zero for them; the other kinds are reset by it. After an error, a list or
// dictionary may be left partly filled.
void FromNode(const Type& t, void* v, const Node& n) {
    switch (t.kind) {
    case Kind::Bool:
        *static_cast<bool*>(v) =
            n.as<std::string>() ? ToLower(*n.as<std::string>()) == "true" : ToNumber<int64_t>(n) != 0;
        return;
    case Kind::Byte: return SetWhole<uint8_t>(n, v);
    case Kind::Int16: return SetWhole<int16_t>(n, v);
    case Kind::Int32: return SetWhole<int32_t>(n, v);
    case Kind::Int64: return SetWhole<int64_t>(n, v);
    case Kind::Float: *static_cast<float*>(v) = float(ToNumber<double>(n)); return;
    default: break;
    }
    if (n.as<std::nullptr_t>()) return Reset(t, v);
    auto* text = n.as<std::string>();
    switch (t.kind) {
    case Kind::DateTime:
        if (!text) throw Error("is no time");
        *static_cast<DateTime*>(v) = ParseDateTime(*text);
        return;
    // A quoted decimal is read digit by digit and keeps its exact value and trailing zeros; a
    // number with a fraction has already been through a double.
    case Kind::Decimal: *static_cast<Decimal*>(v) = ParseDecimal(text ? *text : ToJson(n)); return;
    // A member that is a text takes other values as their JSON: 5 becomes "5" and [1,2] becomes
    // "[1,2]".
    case Kind::Text: *static_cast<Text*>(v) = text ? *text : ToJson(n); return;
    case Kind::Record:
    case Kind::Union: {
        auto* info = t.kind == Kind::Record ? &t.info() : t.cases().other; // JSON has no place for the class
        if (!info) throw Error("cannot be read from JSON");
        // The new object is filled before it replaces the old one, so an error leaves the old one
        // in place. It also means that nested records are replaced, not merged: members missing
        // from the JSON have the values of a fresh object.
        PtrBase r(info->create());
        FromNode(*info, *r.record(), n);
        *static_cast<PtrBase*>(v) = std::move(r);
        return;
    }
    case Kind::List: {
        auto* nodes = n.as<Nodes>();
        if (!nodes) throw Error("is no list");
        auto& list = *static_cast<ListBase*>(v);
        list.reset();
        list.resize(*t.item, nodes->size());
        for (size_t i = 0; i < nodes->size(); ++i)
            FromNode(*t.item, static_cast<char*>(list.data()) + i * t.item->size, (*nodes)[i]);
        return;
    }
    default: {
        auto* fields = n.as<Fields>();
        if (!fields) throw Error("is no dictionary");
        auto& list = *static_cast<ListBase*>(v);
        auto& pair = *t.item;
        list.reset();
        list.resize(pair, 0);
        for (auto& [key, value] : *fields) {
            // The order matters: the new item needs its key before link can look for a duplicate.
            // The address is taken after resize, which may move the items.
            auto at = list.size();
            list.resize(pair, at + 1);
            auto* item = static_cast<char*>(list.data()) + at * pair.size;
            FromNode(*pair.key, item, Node(key));
            if (!list.link(at)) throw Error("has the key " + key + " twice");
            FromNode(*pair.item, item + pair.valueAt, value);
        }
    }
    }
}
}

Node ToNode(const Info& info, const Record& r) {
    Fields out;
    out.reserve(info.members.size());
    for (auto& m : info.members)
        if (m.key) out.emplace_back(m.key, ToNode(*m.type, At(r, m)));
    return out;
}

void FromNode(const Info& info, Record& r, const Node& n) {
    auto* fields = n.as<Fields>();
    if (!fields) throw Error(std::string(info.name) + " is no object");
    // The search starts behind the last hit and wraps around, so keys in member order match at the
    // first try. With three members and the third one's key first, next becomes 3, and 3 % 3
    // starts again at the first. Unknown keys cost a full round and leave next alone.
    size_t next = 0; // members mostly come in their own order
    for (auto& [key, value] : *fields)
        for (size_t i = 0; i < info.members.size(); ++i) {
            auto& m = info.members[(next + i) % info.members.size()];
            if (!m.key || key != m.key) continue;
            // Each level puts its own place in front, so an error from deep inside reads like
            // "Outer.item Inner.count cannot hold 300".
            try {
                FromNode(*m.type, At(r, m), value);
            } catch (const Error& e) { throw Error(std::string(info.name) + "." + m.name + " " + e.what()); }
            next += i + 1;
            break;
        }
}

// For a dictionary's pair, the value decides. Null texts and null lists do not count as null
// records.
static bool IsNullRecord(const Type& t, const void* v) {
    if (t.kind == Kind::Pair) return IsNullRecord(*t.item, static_cast<const char*>(v) + t.valueAt);
    return (t.kind == Kind::Record || t.kind == Kind::Union) && !*static_cast<const PtrBase*>(v);
}

static bool DropNulls(const Type& t, void* v) {
    switch (t.kind) {
    case Kind::Record:
    case Kind::Union: {
        auto* r = static_cast<PtrBase*>(v)->record();
        return r && DropNulls(InfoFor(t, *r), *r);
    }
    case Kind::Pair: return DropNulls(*t.item, static_cast<char*>(v) + t.valueAt);
    case Kind::List:
    case Kind::Dict: {
        auto& list = *static_cast<ListBase*>(v);
        bool dropped = false;
        // Runs from the back, so that cutting an item does not shift those still to be visited.
        for (auto i = list.size(); i--;) {
            auto* item = static_cast<char*>(list.data()) + i * t.item->size;
            bool isNull = IsNullRecord(*t.item, item);
            if (isNull) list.cut(i, 1);
            // After a cut, item points at the following item or past the end; the || keeps
            // DropNulls from going into it.
            dropped |= isNull || DropNulls(*t.item, item);
        }
        return dropped;
    }
    default: return false;
    }
}

bool DropNulls(const Info& info, Record& r) {
    bool dropped = false;
    // |= calls DropNulls for every member; || would stop at the first one that dropped something.
    for (auto& m : info.members) dropped |= DropNulls(*m.type, At(r, m));
    return dropped;
}

// Texts for logs.
namespace {
void Print(std::string& out, const Type& t, const void* v) {
    switch (t.kind) {
    case Kind::Bool: out += Format("{0}", *static_cast<const bool*>(v)); return;
    case Kind::Float: out += Format("{0}", *static_cast<const float*>(v)); return;
    case Kind::DateTime: out += ToText(*static_cast<const DateTime*>(v)); return;
    case Kind::Decimal: out += ToText(*static_cast<const Decimal*>(v)); return;
    case Kind::Text: out += *static_cast<const Text*>(v); return;
    case Kind::Record:
    case Kind::Union: {
        auto* r = static_cast<const PtrBase*>(v)->record();
        if (!r) {
            out += "null";
            return;
        }
        // Stays "{" until a member has been printed, so at the end it tells whether "{}" or just
        // the closing brace is due, even if all members were secret.
        const char* before = "{";
        for (auto& m : InfoFor(t, *r).members) {
            if (m.secret) continue;
            out.append(before).append(m.name) += " : ";
            Print(out, *m.type, At(*r, m));
            before = ", ";
        }
        out += before[0] == '{' ? "{}" : "}";
        return;
    }
    case Kind::Pair:
        Print(out, *t.key, v);
        out += " : ";
        return Print(out, *t.item, static_cast<const char*>(v) + t.valueAt);
    case Kind::List:
    case Kind::Dict: {
        auto& list = *static_cast<const ListBase*>(v);
        if (list.isNull()) {
            out += "null";
            return;
        }
        out += "[";
        for (size_t i = 0; i < list.size(); ++i) {
            if (i) out += ", ";
            Print(out, *t.item, static_cast<const char*>(list.data()) + i * t.item->size);
        }
        out += "]";
        return;
    }
    default: out += std::to_string(Whole(t, v));
    }
}

// Whether a value of type from may be assigned to a member of type to. A record must be of the
// target's class or derived from it. The last line relies on the order of Kind: up to Text an
// equal kind is enough, and later kinds need the very same Type object.
bool Fits(const Type& to, const Type& from) {
    if (&to == &from) return true;
    if (to.kind != from.kind) return false;
    if (to.kind == Kind::Record) return from.info().Is(to.info());
    return to.kind <= Kind::Text; // an enumeration and its number
}
}

std::string ToText(const Info& info, const Record& r) {
    auto* packet = dynamic_cast<const _Preset::BasePacket*>(&r);
    auto out = packet ? Format("{0}\nCMD : {1}\n", info.name, packet->CMD()) : Format("* {0} *\n", info.name);
    for (auto& m : info.members) {
        if (m.secret) continue;
        // Inside a packet, a record that is not null gets its own block under its class name,
        // without the member's name. Null ones and those of a union take the ordinary line below.
        auto* inner = m.type->kind == Kind::Record ? static_cast<const PtrBase*>(At(r, m))->record() : nullptr;
        if (packet && inner) { // what a message carries speaks for itself
            out += ToText(m.type->info(), *inner);
            continue;
        }
        out.append(m.name) += " : ";
        Print(out, *m.type, At(r, m));
        out += "\n";
    }
    return out;
}

// Matches by member name, not by JSON key. Members without a fitting partner are skipped and keep
// their value in the target.
void CopyByName(const Info& toInfo, Record& to, const Info& fromInfo, const Record& from) {
    for (auto& m : fromInfo.members)
        if (auto* own = toInfo.Find(m.name); own && Fits(*own->type, *m.type))
            Assign(*m.type, At(to, *own), At(from, m));
}

void Reset(const Info& info, Record& r) {
    for (auto& m : info.members) Reset(*m.type, At(r, m));
}

// A decimal is a whole number of 96 bits, its sign and how many of its digits lie behind the point.
using Magnitude = unsigned __int128;

std::string ToText(const Decimal& d) {
    auto n = Magnitude(d.high) << 64 | Magnitude(d.middle) << 32 | d.low;
    auto scale = d.flags >> 16 & 0xFF;
    std::string out;
    // Makes the digits from last to first and turns them round at the end. Running on to i ==
    // scale supplies the zeros: 5 with scale 2 gives "50.0", reversed "0.05". Zero with scale 0
    // still gets its one digit.
    for (size_t i = 0; n || i <= scale; ++i, n /= 10) {
        if (i && i == scale) out += '.';
        out += char('0' + int(n % 10));
    }
    if (d.flags >> 31) out += '-';
    return {out.rbegin(), out.rend()};
}

// Takes an optional minus, digits and one point; exponents and a plus sign are errors. Trailing
// zeros count towards the scale, so "12.50" becomes 1250 with scale 2 and is printed the same way
// again.
Decimal ParseDecimal(std::string_view s) {
    auto digits = Trim(s);
    bool negative = digits.starts_with('-'), point = false;
    Magnitude n = 0;
    uint32_t scale = 0;
    if (negative) digits.remove_prefix(1);
    if (digits.empty()) throw Error("is no decimal number: " + std::string(s));
    for (char c : digits) {
        if (c == '.' && !point) {
            point = true;
        } else if (c < '0' || c > '9') {
            throw Error("is no decimal number: " + std::string(s));
        } else if (scale < 28) {
            // Decimal places after the 28th must still be digits but are cut off without rounding.
            // Since n is below 2^96 before this step, the product fits into 128 bits and the check
            // behind it sees each overflow.
            n = n * 10 + unsigned(c - '0');
            scale += point;
            if (n >> 96) throw Error("is too large for a decimal number: " + std::string(s));
        }
    }
    return {uint32_t(negative) << 31 | scale << 16, uint32_t(n >> 64), uint32_t(n), uint32_t(n >> 32)};
}

std::string ToText(const DateTime& t) {
    Calendar c(t);
    auto text = Format("{0:D4}-{1:D2}-{2:D2}T{3:D2}:{4:D2}:{5:D2}", c.year, c.month, c.day, c.hour, c.minute, c.second);
    // All nine digits are needed to keep the leading zeros: 5 nanoseconds are ".000000005".
    if (t.nanoseconds) text += Format(".{0:D9}", t.nanoseconds);
    return text + "Z";
}

DateTime ParseDateTime(std::string_view s) {
    // strptime needs a terminated string, which a string_view does not promise.
    std::string text(s);
    tm t{};
    // strptime returns null if the text does not match, otherwise the place where it stopped. A
    // date alone is accepted and means midnight, as the tm starts out as zeros.
    auto* rest = strptime(text.c_str(), "%Y-%m-%d", &t);
    if (rest && (*rest == 'T' || *rest == ' ')) rest = strptime(rest + 1, "%H:%M:%S", &t);
    int32_t nanoseconds = 0;
    // ".25" gives 2 * 100000000 + 5 * 10000000 = 250000000. After nine digits the factor is 0, so
    // further ones are read but add nothing.
    if (rest && *rest == '.')
        for (int32_t digit = 100'000'000; *++rest >= '0' && *rest <= '9'; digit /= 10)
            nanoseconds += (*rest - '0') * digit;
    // Only the end or a single "Z" may follow, so a time with an offset such as "+02:00" is
    // refused.
    if (!rest || (*rest && std::string_view(rest) != "Z")) throw Error("is no time: " + text);
    // tm counts years from 1900 and months from 0.
    DateTime time = Calendar(t.tm_year + 1900, t.tm_mon + 1, t.tm_mday, t.tm_hour, t.tm_min, t.tm_sec);
    time.nanoseconds = nanoseconds;
    return time;
}
}
