// Turns what the UI editor exports into the records of the template file. One export holds the objects of one window,
// one atlas or one decal atlas:
//     {"any group": [{"szPrefabName": "UI_Demo", "szItemName": "btn_Close", "fPosX": 360, "fScaleX": 1, ...,
//                     "ScriptList": [{"szType": "UIButton", "szNameSpace": "-", "szDefaultColor": "FFFFFFFF"}]}]}
// Settings stand under the names of the members that take them. What is absent is 0, false or "": scales and fRotW must
// be given as 1, a colour as "FFFFFFFF".
#pragma once
#include "core/record_forms.h"
#include "templates.h"
#include <optional>

namespace UITemplate {

class UIJsonConverter {
public:
    // The bytes for the template file. None if the export is broken; for a window, standard output says why.
    std::optional<Bytes> Convert(const record::Node& root);
    std::optional<Bytes> ConvertAtlas(const record::Node& root);
    std::optional<Bytes> ConvertDecalAtlas(const record::Node& root);
    static UIObjects Deserialize(ByteView bytes) { return UISerializer::Descrialize<UIObjects>(bytes); }

    // The first halves of these: they fill the members below, and throw record::Error.
    void Load(const record::Node& root);
    void LoadAtlas(const record::Node& root); // of several atlases the last one counts
    void LoadDecalAtlas(const record::Node& root);

    UIObjects m_listUIObject;
    Ptr<UIAtlas> m_UIAtlas;
    Ptr<DecalTextureAtlas> m_DecalTextureAtlas;
};

}
