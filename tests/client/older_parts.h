// For pages and widgets of the older game that no screen loads: a panel to put them on, where taps reach them.
#pragma once
#include "older.h"
#include "ui/resource_mgr.h"
#include "ui/ui_mgr.h"

class OlderParts : public Older {
protected:
    UI_Base& Put(const std::string& szWindow, vec2 at = {0, 0}, vec2 size = {1600, 720}) { // ready and shown
        Transform* pParent = _UIMgr::GetTransform();
        for (auto* szName : {"Panel", "Place"}) {
            auto& o = pParent->GetWorld().Create(szName, pParent);
            o.layer = pParent->GetGameObject().layer;
            pParent = &o.transform;
        }
        pParent->Parent()->GetGameObject().Add<UIPanel>().sortingOrder = 5;
        pParent->SetLocalPosition({at, 0});
        auto& place = pParent->GetGameObject().Add<UIWidget>();
        place.width = int(size.x);
        place.height = int(size.y);
        Ref<UI_Base> pWindow = ResourceMgr::LoadUIPrefab(&place, szWindow);
        EXPECT_TRUE(WaitUntil([&] { return pWindow->m_bIsReady; }, 2)) << szWindow << " does not get ready";
        pWindow->Show();
        Wait();
        return *pWindow;
    }
};
