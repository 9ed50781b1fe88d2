// What a window fetches from the web while the game goes on.
#pragma once
#include "engine/drawing/draw.h"
#include "engine/platform/beside.h"
#include "engine/scene/routine.h"
#include "service/web_exchange.h"

namespace KVR7 {

// Leaves the body as it is if the request fails.
inline engine::Routine Fetch(std::string szUrl, std::string& szBody) {
    const Link::WebExchange exchange{.address = szUrl};
    Link::WebDownload download(exchange);
    do co_await engine::NextFrame();
    while (!download.IsDone());
    if (auto answer = download.Take(); answer.nStatus == 200) szBody = std::move(answer.body);
}

// Leaves the picture as it is if none comes, or a damaged one.
inline engine::Routine FetchPicture(std::string szUrl, engine::TexturePtr& pPicture) {
    std::string szBody;
    co_await Fetch(szUrl, szBody);
    auto image = engine::Beside([szBody] { return engine::ReadImage(szBody); });
    while (image.wait_for(std::chrono::seconds(0)) != std::future_status::ready) co_await engine::NextFrame();
    if (auto whole = image.get(); !whole.empty()) pPicture = std::make_shared<engine::Texture>(std::move(whole));
}
}
