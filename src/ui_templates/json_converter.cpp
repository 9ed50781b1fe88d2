/*
 * Turns parsed JSON of layouts and atlases into records, and these into bytes. Each Convert method
 * runs its Load method through Converted, which then serializes the member that was filled. Fill
 * copies plain members by the description of their record, while lists and nested records are read
 * by code of their own. Absent values become 0, false or empty text, but doubled names and values
 * where an object is needed throw, and the conversion then gives no result.
 */
#include "json_converter.h"
#include "core/numbers.h"
#include "core/record_registry.h"
#include "core/text.h"
#include <iostream>

namespace UITemplate {

using record::Error, record::Fields, record::Info, record::Kind, record::Node, record::Nodes;

// ---- Reading leniently. A null Node stands for what is absent.
namespace {

const Node* Member(const Node* n, std::string_view name) {
    // An absent node passes through as null, so lookups can be chained. A number, a text or a JSON
    // null in place of an object throws.
    if (n && !n->as<Fields>() && !n->as<Nodes>())
        throw Error("no object where " + std::string(name) + " is looked for");
    return n ? n->Find(name) : nullptr;
}

// The values of an object or the items of a list; the keys of an object are lost. The pointers
// lead into the tree, which must outlive them.
std::vector<const Node*> Children(const Node* n) {
    std::vector<const Node*> all;
    if (auto* fields = n ? n->as<Fields>() : nullptr)
        for (auto& f : *fields) all.push_back(&f.second);
    if (auto* nodes = n ? n->as<Nodes>() : nullptr)
        for (auto& i : *nodes) all.push_back(&i);
    return all;
}

std::string ToString(const Node* n) {
    if (!n || n->as<Fields>() || n->as<Nodes>()) return "";
    auto* s = n->as<std::string>();
    // Texts come without quotes, other values as JSON writes them, so that 5 gives "5".
    return s ? *s : record::ToJson(*n);
}

double ToNumber(const Node* n) {
    // as<bool>() gives a pointer, so true and false both count as 0. A number written as a text is
    // still read.
    if (!n || n->as<bool>()) return 0;
    return ParseNumber<double>(ToString(n)).value_or(0);
}

bool ToBool(const Node* n) { // anything but false, null and nothing: 0 is true
    auto s = ToLower(ToString(n));
    // An absent node has an empty text, which ends the test before n is dereferenced. Case doesn't
    // matter, so "False" is false.
    return !s.empty() && s != "false" && !n->as<std::nullptr_t>();
}

// Numbers, flags and texts; the caller knows how lists are to be read.
void Fill(const Info& info, Record& to, const Node* from) {
    // Each member of these four kinds is written, so an absent one loses the default that its
    // record was made with. Members of other kinds are left to the caller.
    for (auto& m : info.members) {
        auto* value = record::At(to, m);
        switch (m.type->kind) {
        case Kind::Bool: *static_cast<bool*>(value) = ToBool(Member(from, m.key)); break;
        case Kind::Int32: *static_cast<int32_t*>(value) = Trunc(ToNumber(Member(from, m.key))); break;
        case Kind::Float: *static_cast<float*>(value) = float(ToNumber(Member(from, m.key))); break;
        case Kind::Text: *static_cast<Text*>(value) = ToString(Member(from, m.key)); break;
        default: break;
        }
    }
}

template <class R> Ptr<R> Read(const Node* from) {
    auto r = Make<R>();
    Fill(record::InfoOf<R>(), *r, from);
    if constexpr (std::derived_from<R, UIScript>) r->szNameSpace = r->szType = nullptr; // no component of its own
    return r;
}

// Entries that are called "0", "1", "2" ...
template <class R> void ReadNumbered(Dict<int32_t, Ptr<R>>& to, const Node* from, size_t count) {
    to.clear();
    // The count decides, not the entries: with a count of 3 and only "0" and "2" present, 1 gets a
    // record of zeros and empty texts. The keys thus have no gaps.
    for (size_t i = 0; i < count; ++i) to[int32_t(i)] = Read<R>(Member(from, std::to_string(i)));
}
template <class R> void ReadNumbered(Dict<int32_t, Ptr<R>>& to, const Node* from) {
    ReadNumbered(to, from, Children(from).size());
}

template <class R> void AddNew(Dict<Text, Ptr<R>>& to, const std::string& key, const Ptr<R>& r) {
    // Throws rather than letting the later entry replace the earlier one.
    if (to.contains(key)) throw Error("there are two called " + key);
    to[key] = r;
}

// ---- Components

Ptr<UIScript> ReadComponent(const Info& info, const Node* from) {
    auto component = Cast<UIScript>(Ptr<Record>(info.create()));
    auto* c = component.get();
    // A registered record need not be a component, so the cast can give null.
    if (!c) throw Error(std::string(info.name) + " is no component");

    // What is a part of other components keeps nothing but its names when it stands by itself.
    bool part = Cast<DataSprite>(component) || Cast<UIDataKeyframe>(component) || Cast<UIDataWaypoint>(component);
    // With the description of UIScript only the members of that base are read; the rest stay as
    // they were created.
    Fill(part ? record::InfoOf<UIScript>() : info, *c, from);

    if (auto* tween = dynamic_cast<UITweener*>(c)) {
        ReadNumbered(tween->Keyframe, Member(from, "Keyframe"));
    } else if (auto* path = dynamic_cast<Wayglide*>(c)) {
        ReadNumbered(path->Waypoints, Member(from, "Waypoints"));
    } else if (auto* animation = dynamic_cast<UI2DSpriteAnimation*>(c)) {
        // nFrame tells how many frames there are, so Fill must have run before. A negative number
        // counts as none.
        ReadNumbered(animation->Frame, Member(from, "Frame"), size_t(std::max(animation->nFrame, 0)));
    } else if (auto* stick = dynamic_cast<TouchStickControl*>(c)) {
        ReadNumbered(stick->Keyframe, Member(from, "Keyframe"));
        stick->Ring = Read<DataSprite>(Member(from, "Ring"));
        stick->Knob = Read<DataSprite>(Member(from, "Knob"));
    } else if (auto* button = dynamic_cast<TouchButtonControl*>(c)) {
        button->Button = Read<DataSprite>(Member(from, "Button"));
    }
    // Apart from the chain above, so that a component which was handled there can be handled here
    // as well.
    if (auto* tween = dynamic_cast<TweenColor*>(c)) { // the only texts that can be null
        auto given = [&](const char* name) {
            auto* n = Member(from, name);
            return n && !n->as<std::nullptr_t>();
        };
        // Fill has already made a text of it, empty if it was absent, so null has to be put back.
        if (!given("szFromColor")) tween->szFromColor = nullptr;
        if (!given("szToColor")) tween->szToColor = nullptr;
    }
    return component;
}

// The value is taken by reference because load() fills or replaces it before it is serialized. Any
// standard exception gives an empty result, with a message only if there is a log.
template <class T> std::optional<Bytes> Converted(const T& value, auto load, std::ostream* log) {
    try {
        load();
        return UISerializer::Serialize(value);
    } catch (const std::exception& e) {
        if (log) *log << e.what() << std::endl;
        return {};
    }
}
}

void UIJsonConverter::Load(const Node& root) {
    // Emptied first, so a Load that throws leaves only the objects read before the error.
    m_listUIObject.clear();
    for (auto* group : Children(&root))
        for (auto* entry : Children(group)) {
            auto object = Read<UIObject>(entry);
            // Adds the prefab and item to an error, so that the log shows where it arose.
            try {
                object->ScriptList.clear();
                for (auto* component : Children(Member(entry, "ScriptList"))) {
                    auto type = ToString(Member(component, "szType"));
                    // The type is the key, so a second component of the same type on one object
                    // throws.
                    if (auto* info = RecordFormatterInitializer::Register().Find(type)) // others have no settings
                        AddNew(object->ScriptList, "UITemplate." + type, ReadComponent(*info, component));
                }
                // All groups go into one list, so a name must be unique across them.
                AddNew(m_listUIObject, object->szItemName, object);
            } catch (const Error& e) { throw Error(object->szPrefabName + "/" + object->szItemName + ": " + e.what()); }
        }
}

void UIJsonConverter::LoadAtlas(const Node& root) {
    m_UIAtlas = Make<UIAtlas>();
    for (auto* atlas : Children(&root)) {
        Fill(record::InfoOf<UIAtlas>(), *m_UIAtlas, atlas);
        m_UIAtlas->spriteList.clear();
        for (auto* entry : Children(Member(atlas, "spriteList"))) {
            auto sprite = Read<UISpriteData>(entry);
            AddNew(m_UIAtlas->spriteList, sprite->szSpriteName, sprite);
        }
    }
}

void UIJsonConverter::LoadDecalAtlas(const Node& root) {
    m_DecalTextureAtlas = Read<DecalTextureAtlas>(&root);
    auto& regions = m_DecalTextureAtlas->Region;
    regions.clear();
    // Regions are named by their order, "0", "1" and so on; keys in the source are not used.
    for (auto* entry : Children(Member(&root, "Region")))
        regions[std::to_string(regions.size())] = Read<AtlasRegion>(entry);
}

std::optional<Bytes> UIJsonConverter::Convert(const Node& root) {
    return Converted(
        m_listUIObject, [&] { Load(root); }, &std::cout);
}
// No log here, unlike for layouts: an empty result is the only sign of a failure.
std::optional<Bytes> UIJsonConverter::ConvertAtlas(const Node& root) {
    return Converted(
        m_UIAtlas, [&] { LoadAtlas(root); }, nullptr);
}
std::optional<Bytes> UIJsonConverter::ConvertDecalAtlas(const Node& root) {
    return Converted(
        m_DecalTextureAtlas, [&] { LoadDecalAtlas(root); }, nullptr);
}

}
