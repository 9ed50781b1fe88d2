// Records as JSON and as text for logs, and what else walks over members by their names.
#pragma once
#include "record.h"
#include <variant>

namespace record {

// A JSON value. Whole numbers stay exact up to 64 bits; members keep their order.
struct Node;
using Nodes = std::vector<Node>;
using Fields = std::vector<std::pair<std::string, Node>>;
struct Node : std::variant<std::nullptr_t, bool, int64_t, double, std::string, Nodes, Fields> {
    using variant::variant;
    template <class T> const T* as() const { return std::get_if<T>(this); }
    const Node* Find(std::string_view name) const; // null if this is no object or has no such member
};
Node ParseJson(std::string_view); // throws Error
std::string ToJson(const Node&);  // without blanks

// Members stand under their JSON keys. Reading skips unknown ones and leaves missing ones as they are.
Node ToNode(const Info&, const Record&);
void FromNode(const Info&, Record&, const Node&); // throws Error
template <std::derived_from<Record> R> std::string ToJson(const R& r) { return ToJson(ToNode(InfoOf<R>(), r)); }
template <class R> Ptr<R> FromJson(std::string_view s) {
    auto r = Make<R>();
    FromNode(InfoOf<R>(), *r, ParseJson(s));
    return r;
}

// For logs: the name, then a line for each member that is not secret.
std::string ToText(const Info&, const Record&);
template <std::derived_from<Record> R> std::string ToText(const R& r) { return ToText(InfoOf<R>(), r); }

// Copies the members that both have with one name and type.
void CopyByName(const Info& toInfo, Record& to, const Info& fromInfo, const Record& from);
template <class To, class From> void CopyByName(To& to, const From& from) {
    CopyByName(InfoOf<To>(), to, InfoOf<From>(), from);
}
void Reset(const Info&, Record&); // all stored members to zero or null
// Takes the null records out of its lists and dictionaries, at any depth. False: there were none.
bool DropNulls(const Info&, Record&);

std::string Utf8(std::string_view);       // with U+FFFD for damaged characters
std::string ToText(const Decimal&);       // "-12.50"
Decimal ParseDecimal(std::string_view);   // throws Error
std::string ToText(const DateTime&);      // "2024-01-31T09:00:00Z"
DateTime ParseDateTime(std::string_view); // throws Error
}
