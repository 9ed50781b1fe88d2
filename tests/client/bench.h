// For widgets, which have no window of their own: a plain popup, "Bench", to put them on.
#pragma once
#include "player.h"
#include "tables/items.h"
#include "ui/resource_mgr.h"
#include "ui/ui_mgr.h"

// The base depends on a template parameter, so its members are found only through this->, as in
// this->Wait().
template <class Fixture> class WithBench : public Fixture {
protected:
    // Ready and shown, with its middle there.
    template <class T> T& Put(vec2 at, vec2 size, const std::string& szTemplate = ClassName(typeid(T))) {
        auto& place = Child("Place", Top()).template Add<UIWidget>();
        place.width = int(size.x);
        place.height = int(size.y);
        place.GetTransform().SetLocalPosition({at, 0});
        // UI_Base says nothing about which class is wanted, so for it the template's name serves
        // as the class name too. For any other T the class is T's own, whichever template is
        // given, and the static_cast at the end relies on that.
        const std::string szClass = std::is_same_v<T, UI_Base> ? szTemplate : ClassName(typeid(T));
        Ref<UI_Base> pWidget = ResourceMgr::LoadUIPrefab(&place, szTemplate, szClass);
        EXPECT_TRUE(this->WaitUntil([&] { return pWidget->m_bIsReady; }, 2));
        pWidget->Show();
        this->Wait();
        return static_cast<T&>(*pWidget);
    }
    // The first fitting row wins, so the order of the table decides which weapon the tests get.
    static const ItemInfo& Gear() { // a weapon for the hero
        for (auto* pRow : InfozLib::Sheet<ItemInfo>())
            if (ItemData::Create(pRow->nIdx, 1).isWeaponItem() && pRow->nItemEquipType == 0) return *pRow;
        throw std::runtime_error("the tables have no weapon");
    }

    static GameObject& Child(const char* szName, Transform& parent) {
        auto& o = parent.GetWorld().Create(szName, &parent);
        o.layer = parent.GetGameObject().layer;
        return o;
    }
    // Built at the first call and kept in m_pTop, so further widgets share one panel. The depth of
    // -20 keeps the back behind widgets of a higher depth.
    Transform& Top() {
        if (!m_pTop) {
            m_pTop = &Child("Bench", *_UIMgr::GetTransform());
            m_pTop->template Add<UIPanel>().sortingOrder = 20;
            auto& back = Child("Back", m_pTop->transform).template Add<UISprite>();
            back.atlas = ResourceMgr::GetUIAtlas("Atlas_UI");
            back.spriteName = "panel";
            back.type = SpriteType::Sliced;
            back.width = 1580;
            back.height = 716;
            back.depth = -20;
        }
        return m_pTop->transform;
    }

private:
    Ref<GameObject> m_pTop;
};
using Bench = WithBench<Hero>;
