// A figure that lives in a window: SUB(UI_ModelView, m_pModelView), then m_pModelView->SetModel("Hero_Warrior").
// It stands on nothing and fills its place, whatever the size of either. Hidden, it costs nothing.
#pragma once
#include "ui/render_model.h"

namespace KVR7 {
class Studio;

class UI_ModelView : public UI_BaseRenderModel {
    BOUND(UITexture, txr_Model);

public:
    void SetModel(const std::string& szTheTemplate); // "": none. The one that stands there already goes on as it is
    void SetTrigger(std::string_view szTheState);    // "Attack_01": once, then it rests again
    GameObject* Model() const;                       // null: none

    void Awake() override;

protected:
    int32_t m_nTextureWidth() const override { return Pixels(txr_Model->width); }
    int32_t m_nTextureHeight() const override { return Pixels(txr_Model->height); }

private:
    friend class Studio;
    int32_t Pixels(int32_t nTheUnits) const;
    void FitTexture();
    Ref<Studio> m_pStudio;
};
}
