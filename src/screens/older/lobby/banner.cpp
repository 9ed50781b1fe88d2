/*
 * Shows banner pictures in turn, ten seconds each, and opens a screen that depends on the one in
 * view. It starts with pictures from the resources, and SetBannerImg can replace them with fetched
 * ones by restarting the same named timer. A picture's position is its identity, so missing ones
 * stay in the list as null.
 */
#include "banner.h"
#include "buttons.h"
#include "screens/contents/event_board.h"
#include "tables/global_value.h"
#include "ui/download.h"
#include "ui/resource_mgr.h"
#include <nlohmann/json.hpp>

namespace KVR7 {
WINDOW(UI_Lobby_Banner)

void UI_Lobby_Banner::InitSetting() {
    SetButtonEvent(btn_Lobby_Banner, [this] {
        if (m_nCurrentBannerIdx == 0) UI_Event::SetPopup(3010034);
        if (m_nCurrentBannerIdx == 1) OpenLobbyScreen("UI_Shop", 2);
        if (m_nCurrentBannerIdx == 2) OpenLobbyScreen("UI_RVR");
    });
    std::vector<TexturePtr> banners;
    for (auto& szName : Split(GlobalValue::szBannerImgz, ','))
        if (std::ssize(banners) < GlobalValue::nBannerCount)
            banners.push_back(ResourceMgr::GetResource<Texture>(szName));
    Restart("Timer_Banner", Timer_Banner(std::move(banners)));
}

bool UI_Lobby_Banner::HasAny(const std::vector<TexturePtr>& banners) {
    return std::ranges::any_of(banners, [](auto& p) { return bool(p); });
}
Routine UI_Lobby_Banner::Timer_Banner(std::vector<TexturePtr> banners) {
    SetActive(btn_Lobby_Banner, HasAny(banners));
    // With no picture the loop below would never reach its wait, and an empty list would mean a
    // division by zero.
    if (!HasAny(banners)) co_return;
    for (size_t i = 0;; i = (i + 1) % banners.size()) {
        if (!banners[i]) continue;
        m_nCurrentBannerIdx = int32_t(i);
        SetTexture(txr_Lobby_BannerTexture, banners[i]);
        for (size_t k = 0; k < m_lstCirclez.size(); ++k) SetActive(m_lstCirclez[k], k == i);
        co_await Seconds(10);
    }
}

Routine UI_Lobby_Banner::SetBannerImg() {
    std::string szList;
    co_await Fetch(std::string(GlobalValue::szBannerUrl), szList);
    // With false, a parse error throws nothing but gives a value that is no object, which the next
    // line turns away.
    auto list = nlohmann::json::parse(szList, nullptr, false);
    if (!list.is_object() || !list["nBannerCount"].is_number_integer()) co_return;
    std::vector<TexturePtr> banners;
    const int64_t nCount =
        std::min<int64_t>(list["nBannerCount"].get<int64_t>(), std::ssize(list)); // it has no more addresses
    for (int64_t i = 0; i < nCount; ++i) {
        // Added before the address is checked, so a missing picture 1 leaves null there and
        // picture 2 keeps its place.
        TexturePtr& pBanner = banners.emplace_back();
        if (auto& address = list[Format("szBannerImg{0}", i)]; address.is_string())
            co_await FetchPicture(address.get<std::string>(), pBanner);
    }
    if (HasAny(banners)) Restart("Timer_Banner", Timer_Banner(std::move(banners)));
}
}
