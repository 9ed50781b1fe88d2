// The lobby's advertisement for itself: pictures that take turns, from the content or from the web.
#pragma once
#include "ui/ui_base.h"

namespace KVR7 {

class UI_Lobby_Banner : public UI_Base {
    BOUND(UIButton, btn_Lobby_Banner);
    BOUND(UITexture, txr_Lobby_BannerTexture);
    BOUND_LIST(Transform, m_lstCirclez, "trn_Lobby_Banner_CircleEable00..02");

public:
    Routine SetBannerImg(); // fetches those that the list at szBannerUrl names; if that fails, the others go on

private:
    void InitSetting() override;
    static bool HasAny(const std::vector<TexturePtr>& banners); // null: its picture is missing
    Routine Timer_Banner(std::vector<TexturePtr> banners);
    int32_t m_nCurrentBannerIdx = 0;
};
}
