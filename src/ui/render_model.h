// Windows whose own cameras draw into a texture, which a picture of any window can show.
#pragma once
#include "popup.h"

namespace KVR7 {

class UI_BaseRenderModel : public UI_Base {
public:
    TexturePtr GetRenderTexture() const { return m_bIsReady ? m_pRenderTexture : nullptr; }
    void OnDestroy() override;

protected:
    virtual int32_t m_nTextureWidth() const = 0; // pixels
    virtual int32_t m_nTextureHeight() const = 0;
    void SettingRenderTexture(); // makes it, as the target of all cameras below the window
    TexturePtr m_pRenderTexture;
};

template <class T> using UI_BaseSingleRenderModel = UI_BaseSingleObject<T, UI_BaseRenderModel>;
}
