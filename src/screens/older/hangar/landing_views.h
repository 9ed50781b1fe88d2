// The factory's two views of the airplane that is selected.
#pragma once
#include "state/item_data.h"
#include "ui/widgets/model_view.h"

namespace KVR7 {

class UI_BaseLandingView : public UI_ModelView {
public:
    bool m_bRefreshModel = false, m_bRefreshDecal = false;
    void SetViewState(bool) override;

protected:
    void Draw(const AirplaneInfo*); // nothing without a row, or without a figure for it
    void DoMsg(const BasePacket*) override;
};

class UI_AirplaneStorage_Factory_RTT : public UI_BaseLandingView {
public:
    const AirplaneInfo* m_pAirplaneInfo = nullptr;

private:
    int32_t m_nTextureWidth() const override { return 512; }
    int32_t m_nTextureHeight() const override { return 328; }
    void DoMsg(const BasePacket*) override;
    void UpdateView_Main() override;
    void SetAirplane(const AirplaneInfo*);
};

class UI_AirplaneStorage_Upgrade_RTT : public UI_BaseLandingView { // of the remodel popup
public:
    void SetViewState(bool) override;
    void SetPlaneData(const PlaneData&);

private:
    PlaneData m_pPlaneData;
};
}
