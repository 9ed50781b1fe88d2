// Generic trees of named values: what JSON texts and the by-name form are read into and written from.
#pragma once
#include "record.h"
#include <variant>

namespace record {

struct Node;
using Nodes = std::vector<Node>;
using Fields = std::vector<std::pair<std::string, Node>>; // in order
struct Node : std::variant<std::nullptr_t, bool, int64_t, double, std::string, Nodes, Fields> {
    using variant::variant;
    template <class T> const T* as() const { return std::get_if<T>(this); }
    const Node* Find(std::string_view name) const;
};
Node ParseJson(std::string_view); // throws Error
std::string ToJson(const Node&);  // no blanks; whole numbers stay exact

std::string Utf8(std::string_view); // with U+FFFD for damaged characters
void Assign(const Type&, void* to, const void* from);
void Reset(const Type&, void* value); // to zero or null

enum class Form { Json, ByName }; // short keys, null stays null | member names, null lists are empty ones
Node ToNode(const Info&, const Record&, Form);
void FromNode(const Info&, Record&, const Node&, Form); // unknown names are skipped, missing ones keep their value
std::string ToText(const Info&, const Record&);         // for logs: a line per member
void CopyByName(const Info& toInfo, Record& to, const Info& fromInfo,
                const Record& from); // members of one name and type
void Reset(const Info&, Record&);

template <class R> std::string ToJson(const R& r) { return ToJson(ToNode(InfoOf<R>(), r, Form::Json)); }
template <class R> Ptr<R> FromJson(std::string_view s) {
    auto r = Make<R>();
    FromNode(InfoOf<R>(), *r, ParseJson(s), Form::Json);
    return r;
}
}
