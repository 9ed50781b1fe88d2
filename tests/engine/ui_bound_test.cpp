/*
 * Builds a small tree of objects by hand, binds a component's declared fields to it by name, and
 * checks which object each field ended up with. The fields come from a class and its base, and
 * BindFields fills them in one go. Afterwards an object is destroyed to see its field turn empty.
 */
#include "engine/scene/app.h"
#include "engine/ui/bound.h"
#include <gmock/gmock.h>

using namespace engine;

namespace {

struct Base : Component, Bindable {
    BOUND(Transform, trn_UIObj);
};
struct Popup : Base {
    BOUND(UILabel, lbl_Context_Text, lbl_Missing);
    BOUND(UIButton, btn_MoreGame);
    BOUND(UISprite, spr_Frame);
    BOUND(UITexture, txr_Npc);
    BOUND(UIWidget, pref_Close);
};

TEST(Bound, FieldsFindTheirObjects) {
    App app;
    World& world = app.world;
    GameObject& root = world.Create("UI_Popup(Clone)");
    auto make = [&](const char* name, GameObject& parent) -> GameObject& {
        return world.Create(name, &parent.transform);
    };
    GameObject& visible = make("trn_UIObj", root);
    // The search has to go through inactive objects as well, since everything that is bound lies
    // below this one.
    visible.SetActive(false);
    GameObject& inner = make("Inner", visible);
    // This one lies deeper than its namesake but comes first when the tree is walked depth first.
    // A walk level by level would choose the other.
    GameObject& first = make("btn_MoreGame", inner);
    make("btn_MoreGame", visible);
    GameObject& text = make("LBL_CONTEXT_TEXT", visible);
    auto& frame = make("spr_frame", visible).Add<UISprite>();
    make("txr_npc", visible);
    auto& place = make("Pref_Close", visible).Add<UITexture>();
    // No field asks for it, yet binding still gives it a UIButton because of its name.
    GameObject& unasked = make("btn_Nobody", visible);

    Popup& popup = root.Add<Popup>();
    // One field from the base and six from the class itself.
    EXPECT_EQ(popup.Fields().size(), 7u);
    popup.BindFields(root);
    EXPECT_EQ(popup.trn_UIObj, &visible.transform) << "of the base class, inactive";
    EXPECT_EQ(popup.btn_MoreGame, first.Get<UIButton>()) << "the first in the tree";
    EXPECT_EQ(popup.lbl_Context_Text, text.Get<UILabel>()) << "letter case does not count";
    EXPECT_TRUE(popup.lbl_Context_Text) << "its object had no label before";
    EXPECT_EQ(popup.spr_Frame, &frame);
    EXPECT_TRUE(popup.txr_Npc);
    EXPECT_EQ(popup.pref_Close, &place) << "any widget is a place";
    EXPECT_FALSE(popup.lbl_Missing);
    EXPECT_TRUE(unasked.Get<UIButton>());
    EXPECT_TRUE(popup.Fields().empty());

    // The field must notice that its target is gone and read as empty after the step.
    world.Destroy(&first);
    app.Step(0.02);
    EXPECT_FALSE(popup.btn_MoreGame);
    // The call also renames the object, so the next check depends on this one running first.
    EXPECT_EQ(TemplateName(root), "UI_Popup");
    EXPECT_EQ(root.name, "UI_Popup");
}
}
