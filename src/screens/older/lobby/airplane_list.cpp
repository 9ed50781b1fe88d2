/*
 * Builds the row of airplanes when _Msg4Client_Make_ScrollView_Lobby arrives, provided the view is
 * ready and listening. The planes are read anew for each build.
 */
#include "airplane_list.h"
#include "app/messages/windows.h"

namespace KVR7 {
WINDOW(UI_Lobby_Bottom_AirplaneList)

void UI_Lobby_Bottom_AirplaneList::FrameWorkInit() {
    for (auto& pRow : m_lstListItemz) SetActive(pRow.pref(), false); // until it has an airplane
}

void UI_Lobby_Bottom_AirplaneList::DoMsg(const BasePacket* pThePacket) {
    if (auto* p = As<_Msg4Client_Make_ScrollView_Lobby>(pThePacket); p && m_bIsReady && m_bListenMsg)
        MakeScrollView_Lobby(p->onFinished);
}

void UI_Lobby_Bottom_AirplaneList::MakeScrollView_Lobby(Dele_VoidCallback onFinished) {
    const UI_ScrollViewSetupInfo setup{.m_ListItemz = {m_lstListItemz.begin(), m_lstListItemz.end()},
                                       .m_nInfoCount = int32_t(MyReadyPlanes().size()),
                                       .m_onSetupFinished = std::move(onFinished),
                                       .m_eDirScroll = UIScrollView::Movement::Horizontal};
    // Made once and used again; later builds only hand it a new setup.
    if (!m_ScrollViewMain) m_ScrollViewMain = UI_ScrollViewInfo::Make(setup);
    m_ScrollViewMain->Build(setup, [](UI_BaseItem& row, int32_t i) {
        // The planes are fetched again for each row, as there may be fewer than at the build: with
        // 5 left of 6, i = 5 is skipped.
        if (const auto planes = MyReadyPlanes(); i < std::ssize(planes))
            static_cast<UI_Bottom_AirplaneList_ListItem&>(row).SetData(planes[i]);
    });
}
}
