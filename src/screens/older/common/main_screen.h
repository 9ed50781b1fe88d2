// The lobby's screens, which fill the window. They open and close behind a click block, and most end when they close.
#pragma once
#include "app/messages/windows.h"
#include "app/singleton.h"
#include "recycled_list.h"

namespace KVR7 {

class UI_BaseMain : public UI_Base {
public:
    bool m_bAnimationPlaying = false; // it opens or closes
    int32_t m_nCurMainTabIdx = -1;

    void Show(bool bIsViewLobbyRTT = false) override; // true: the lobby's models were switched off for it
    void Hide() override;
    void SetViewState(bool) override;
    virtual void SelectMainTab(int32_t /*nTheMainTabIdx*/) {}
    void OnDestroy() override;

    // -- One recycled list for each main tab
    // Or fills it anew, from its top. It waits until the screen is ready; then the widgets of that object stay in place.
    Routine MakeScrollView(UI_ScrollViewSetupInfo, Ref<Transform> pTheTrn = {});
    UI_ScrollViewInfo* m_ScrollView() const; // of the present tab; null: it has none

protected:
    virtual void SetupListItem(UI_BaseItem& /*theItem*/, int32_t /*nInfoOrderIdx*/) {} // fills a row from that entry

    // A page that is loaded when it is first wanted. The spinner of that number goes.
    template <class T>
    void LoadSubUI(UIWidget* pTheParent, Ref<T>& pTheSubUI, const std::string& szTemplateName,
                   int32_t nTheSpinnerIdx = 0, bool bTheShow = false) {
        pTheSubUI = static_cast<T*>(LoadPage(pTheParent, szTemplateName, ClassName(typeid(T)), nTheSpinnerIdx));
        if (pTheSubUI && bTheShow) pTheSubUI->Show();
    }

private:
    UI_Base* LoadPage(UIWidget*, const std::string& szTemplateName, std::string_view szClass, int32_t nTheSpinnerIdx);
    Routine CloseAnim();
    void SetAnimationPlaying(bool);
    bool m_bIsViewLobbyRTT = false;
    std::map<int32_t, Ref<UI_ScrollViewInfo>> m_ScrollViewz;
};

// A recycled list for a popup, on the popup's own object. The popup says once what it lists; after that
// _Msg4Client_Make_ScrollView_Popup of its type builds the list.
class UI_PopupScrollViewMain : public UI_BaseMain {
public:
    template <class Row, class Entries>
    static UI_PopupScrollViewMain& Serve(UI_Base& popup, PopupType nType, const SubList<Row>& rows,
                                         const Entries& entries, auto fill) { // fill(row, entry)
        auto& list = popup.GetGameObject().Add<UI_PopupScrollViewMain>();
        list.m_PopupType = nType;
        list.m_rows = {rows.begin(), rows.end()};
        list.m_count = [&entries] { return int32_t(std::size(entries)); };
        list.m_fill = [&entries, fill](UI_BaseItem& row, int32_t i) { fill(static_cast<Row&>(row), entries[i]); };
        return list;
    }
    bool m_bListenMsg = true; // for one build; the popup sets it again before the next

private:
    Routine Initialize() override;
    void DoMsg(const BasePacket*) override;
    void SetupListItem(UI_BaseItem&, int32_t nInfoOrderIdx) override;
    PopupType m_PopupType{};
    std::vector<UI_BaseItem*> m_rows;
    std::function<int32_t()> m_count;
    std::function<void(UI_BaseItem&, int32_t)> m_fill;
};
}
